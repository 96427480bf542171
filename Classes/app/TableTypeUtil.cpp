/*
 * Tells from the number of an id what kind of thing it is, and builds names, icons, frames and
 * stars for it. getTableTypeWithID() picks the kind, shown() reads name, icon and quality from the
 * matching table, and the icon builders and showGoods() work from that. ImageUtil builds its
 * buttons separately, from the hero's number or straight from the tables. A quality counts from 0
 * and selects frame, colour, suffix and name.
 */
#include "app/TableTypeUtil.h"

#include "app/QvCommon.h"
#include "config/rules/Growth.h"
#include "config/rules/Items.h"
#include "config/StrSplit.h"

using namespace engine;

namespace {

// Both ends belong to the range. No two ranges overlap, so their order does not matter; an id in a
// gap, such as 8150, is TypeNone.
struct Range { int first, last, type; };
constexpr Range ranges[] = {
    {100001, 199999, 1},  {240000, 240999, 2},  {241000, 241100, 3},  {241101, 241199, 4},  {242000, 242999, 5},
    {400001, 409999, 6},  {410000, 419999, 7},  {200001, 209999, 8},  {210001, 219999, 9},  {220001, 229999, 10},
    {230001, 239999, 11}, {600001, 609999, 12}, {610001, 610099, 13}, {610100, 610200, 14}, {610201, 612999, 15},
    {613000, 613999, 16}, {420000, 450000, 17}, {1001, 6999, 18},     {7000, 7999, 19},     {8000, 8099, 20},
    {8200, 8499, 21},     {300001, 309999, 22}, {310000, 310199, 23}, {8500, 8699, 24},     {450001, 600000, 25},
    {614000, 620000, 26},
};

struct Quality { Colour colour; const char* suffix; };
// Indexed by quality, 0 to 15; isQuality() has to be asked before an access.
constexpr Quality qualities[] = {
    {{255, 255, 255}, ""}, {{196, 255, 0}, ""},   {{196, 255, 0}, "+1"},  {{0, 205, 255}, ""},
    {{0, 205, 255}, "+1"}, {{0, 205, 255}, "+2"}, {{234, 0, 255}, ""},    {{234, 0, 255}, "+1"},
    {{234, 0, 255}, "+2"}, {{121, 0, 189}, "+3"}, {{255, 126, 0}, ""},    {{242, 202, 24}, "+1"},
    {{244, 183, 39}, "+2"}, {{244, 150, 42}, "+3"}, {{226, 74, 32}, "+4"}, {{255, 0, 0}, ""},
};
bool isQuality(int quality) { return quality >= 0 && quality < int(std::size(qualities)); }

// An id of a kind that shown() does not read leaves the texts empty and the quality at -1, which
// is outside every range of qualities.
struct Shown { std::string name, icon; int quality = -1; };
Shown shown(int id) {
    switch (TableTypeUtil::getTableTypeWithID(id)) {
    case TypeItem: {
        const auto row = tables().getConfigtab_item_base_sysDataST(id);
        return {row.item_name, row.item_icon, row.item_quality};
    }
    case TypeSkill: {
        const auto row = tables().getConfigtab_skill_visual_effectDataST(id);
        return {row.skill_name, row.skill_icon, row.quality_demand};
    }
    case TypeCard: {
        const auto row = tables().getConfigtab_card_attribute_sysDataST(id);
        return {row.hero_name, row.hero_icon, row.hero_quality};
    }
    case TypeEquipment: {
        const auto row = tables().getConfigtab_equipbase_sysDataST(id);
        return {row.equip_name, row.equip_icon, row.equip_quality};
    }
    default: return {};
    }
}

// A frameQuality within 0 to 19 wins over that of the row; if neither is in range, the icon gets
// no frame. With frameQuality -1 and a row of quality 4 the frame is frame_quh_touxiang5.png.
template <class Kind> Kind* iconOf(int id, int frameQuality) {
    const auto framed = [](int quality) { return quality >= 0 && quality <= 19; };
    const Shown it = shown(id);
    // Too short to be the name of a picture, so the caller gets null.
    if (it.icon.size() < 3) return nullptr;
    Kind& icon = make<Kind>(it.icon);
    icon.name = "icon";
    const int quality = framed(frameQuality) ? frameQuality : it.quality;
    if (framed(quality)) {
        auto& frame = make<Image>(TableTypeUtil::getQualityFrameForGood(quality));
        frame.name = "fram";
        frame.position = {icon.size().width / 2, icon.size().height / 2};
        icon.add(frame);
    }
    return &icon;
}

Image& addImage(Node& parent, const std::string& picture, Point place, int z) {
    auto& image = make<Image>(picture);
    image.position = place;
    parent.add(image, z);
    return image;
}

void addNumber(Node& icon, const std::string& text, Point middle) {  // over the frame, in its lower right corner
    auto& label = make<Text>(text, 21, "title.ttf");
    label.name = "numText";
    label.colour = {255, 245, 219};
    label.outline = 2;
    // Held at its right edge, so that longer numbers grow to the left.
    label.anchor = {1, 0.5f};
    label.position = middle + Point{38, -30};
    icon.add(label, 4);
}

Point middleOf(const Widget& widget) { return {widget.size().width / 2, widget.size().height / 2}; }

}  // namespace

int TableTypeUtil::getTableTypeWithID(int id) {
    for (const Range& range : ranges)
        if (id >= range.first && id <= range.last) return range.type;
    return TypeNone;
}

// The pictures count from 1, the qualities from 0.
std::string TableTypeUtil::getQualityFrameForGood(int quality) {
    return "frame_quh_touxiang" + std::to_string(quality + 1) + ".png";
}
std::string TableTypeUtil::getQualityFrameForStr(int quality) {
    return "frame_qut_mingzi" + std::to_string(quality + 1) + ".png";
}
std::string TableTypeUtil::getQualityAddString(int quality) { return isQuality(quality) ? qualities[quality].suffix : ""; }
// Qualities 0 to 15 have their names in texts 10400 to 10415.
std::string TableTypeUtil::getQualityStringName(int quality) {
    return isQuality(quality) ? QvCommon::GetLGStr(10400 + quality) : "";
}
Colour TableTypeUtil::getQualitColor(int quality) { return isQuality(quality) ? qualities[quality].colour : black; }

std::pair<std::string, int> TableTypeUtil::getIconNameWithID(int id) {
    const Shown it = shown(id);
    return {it.icon, it.quality};
}
std::string TableTypeUtil::getItemNameWithID(int id) { return shown(id).name; }
Button* TableTypeUtil::getIconBtnFromID(int id, int frameQuality) { return iconOf<Button>(id, frameQuality); }
Image* TableTypeUtil::getIconImageFromID(int id, int frameQuality) { return iconOf<Image>(id, frameQuality); }

Image* TableTypeUtil::getChipImage(int id) {
    if (getTableTypeWithID(id) != TypeItem) return nullptr;
    const int kind = tables().getConfigtab_item_base_sysDataST(id).item_sub_item;
    if (kind != 3 && kind != 10 && kind != 18) return nullptr;  // hero chips, hero cards, fragments
    auto& mark = make<Image>("icon_suipian.png");
    mark.position = {30, 90};
    return &mark;
}

void TableTypeUtil::showGoods(Widget& icon, Widget& frame, int id) {
    const auto [picture, quality] = getIconNameWithID(id);
    icon.setPicture(picture.empty() ? "nothing.png" : picture);
    // An id without a row here has quality -1 and would ask for picture 0; it gets the frame of
    // quality 0.
    frame.setPicture(getQualityFrameForGood(std::max(0, quality)));
    Image* const mark = getChipImage(id);
    if (!mark) return;
    const float scale = icon.size().width / 94;  // of the usual cell
    // The mark's place is meant for an icon 94 wide: at 47 the scale is 0.5, and {30, 90} becomes
    // {15, 45}.
    mark->scale = scale;
    mark->position = mark->position * scale;
    icon.add(mark);
}

std::string TableTypeUtil::shortCount(int count) {
    return count > 999 ? StrSplit::numberToChina(count) : std::to_string(count);
}

// Copies of the template spread from the middle outwards, left before right. With width 20 at x
// 100, three stars stand at 100, 78 and 122; two begin half a width further right, at 110 and 88.
// The template must not carry the tag itself, or clearing the earlier row takes it away too.
void TableTypeUtil::setStarLeve(Widget* star, int stars, int tag, bool plusOne) {
    Node* const parent = star->parent();
    if (!parent) return;
    for (Node* child : parent->children())
        if (child->tag == tag) child->leave();
    const int count = stars + (plusOne ? 1 : 0);
    if (count == 0) return;
    // Hidden, as the copies stand in its place; each copy is made visible again below.
    star->visible = false;
    const float width = star->size().width;
    const float x = star->position.x + (count % 2 ? 0 : 0.5f * width);
    for (int i = 0; i < std::max(count, 1); ++i) {
        Widget& one = star->copy();
        one.visible = true;
        one.tag = tag;
        one.position.x = i == 0 ? x : i % 2 ? x - float((i + 1) / 2) * width - 2 : x + float(i / 2) * width + 2;
        parent->add(one, 1);
    }
}

// Attribute 1 reads text 10135, attribute 20 text 10154.
std::string TableTypeUtil::getEquipType(int attribute) {
    return attribute >= 1 && attribute <= 20 ? QvCommon::GetLGStr(10134 + attribute) : "";
}

std::vector<std::string> TableTypeUtil::getEquipAttriVal(int attribute, int equipment) {
    return rules::attributeOf(tables().getConfigtab_equipbase_sysDataST(equipment), attribute);
}

// The item's id is turned into that of its hero first, as the card table is asked by hero.
int TableTypeUtil::getHeroChipCount(int heroCardItem) {
    return rules::chipsOfSecondHero(tables().getConfigtab_card_attribute_sysDataST(rules::heroOf(heroCardItem)));
}

// Stars count from 0 here: star 2 draws three. Round a middle of 47 they stand at 47, 25 and 69;
// an even number begins 11 further right, so two stand at 58 and 36.
Button* ImageUtil::getHeroImageWithId(int hero, int quality, int star, int level) {
    auto& head = make<Button>(std::to_string(hero) + "_touxiang.png");
    const Point middle = middleOf(head);
    if (level != -1) addNumber(head, "LV" + std::to_string(level), middle);
    // At 3 the frame lies over the head but under the level and the stars, which are added at 4.
    addImage(head, TableTypeUtil::getQualityFrameForGood(quality), middle, 3);
    const int count = star == -1 ? 0 : star + 1;
    const int x = int(count % 2 ? middle.x : middle.x + 11);
    for (int i = 1; i <= count; ++i)
        addImage(head, "image_star23.png", {float(x + (i % 2 ? 1 : -1) * 22 * (i / 2)), middle.y - 72}, 4);
    return &head;
}

Button* ImageUtil::getGoodImageWithId(int id, int count) {
    // Decided by the number alone: from 300000 on the equipment row supplies icon and quality,
    // below that the item row.
    const bool isEquipment = id > 299999;
    const auto piece = tables().getConfigtab_equipbase_sysDataST(id);
    const auto item = tables().getConfigtab_item_base_sysDataST(id);
    auto& icon = make<Button>(isEquipment ? piece.equip_icon : item.item_icon);
    const Point middle = middleOf(icon);
    if (count != -1) addNumber(icon, TableTypeUtil::shortCount(count), middle);
    const int quality = isEquipment ? piece.equip_quality : item.item_quality;
    Image& frame = addImage(icon, TableTypeUtil::getQualityFrameForGood(quality), middle, 0);
    frame.name = "icomFrame";
    if (!isEquipment) frame.add(TableTypeUtil::getChipImage(id));
    return &icon;
}
