/*
 * Turns a configuration id into a small tip and places it beside a point. init() lets the id's
 * type choose a table, follows a shop offer to the goods behind it, collects the texts in a Tip
 * and hides lines that have none. initUIWithWorldPoint() comes after that, once for each tip,
 * since it shifts the arrow of the opened layout by adding to its place.
 */
#include "ui/UIItemTps.h"

#include "app/TableTypeUtil.h"
#include "state/Shorthand.h"

namespace {

struct Tip {
    std::string icon, name, description;
    int quality = -1;                // none: no frame
    std::string owned{}, price{};    // empty: not shown
};

std::string ownedCount(int id) { return std::to_string(account().countOf(id)); }

// The id ranges count only outside the shop: 100110 in the bag shows a count without a price,
// 100212 shows neither. As goods, both show the owned count and the buying price.
Tip tipOfItem(int id, bool asGoods) {
    const auto row = tables().getConfigtab_item_base_sysDataST(id);
    Tip tip{row.item_icon, row.item_name, row.item_desc, row.item_quality};
    if (!asGoods && id >= 100109 && id <= 100113) {
        tip.owned = std::to_string(account().getItemDataWithIntID(id).m_count);
    } else if (asGoods || id < 100210 || id > 100216) {  // else what only stands for a reward
        tip.owned = ownedCount(id);
        tip.price = std::to_string(asGoods ? row.item_gold_price : row.sell_gold_price);
    }
    return tip;
}

Tip tipOfEquipment(int id) {
    const auto row = tables().getConfigtab_equipbase_sysDataST(id);
    return {row.equip_icon, row.equip_name, row.equip_description, row.equip_quality, ownedCount(id),
            std::to_string(row.equip_sell_price)};
}

Tip tipOf(int id) {
    switch (TableTypeUtil::getTableTypeWithID(id)) {
    case TypeItem: return tipOfItem(id, false);
    case TypeEquipment: return tipOfEquipment(id);
    case TypeOffer: {
        const int goods = tables().getConfigtab_market_database_sysDataST(id).item_id;
        const int type = TableTypeUtil::getTableTypeWithID(goods);
        return type == TypeItem ? tipOfItem(goods, true) : type == TypeEquipment ? tipOfEquipment(goods) : Tip();
    }
    case TypeSkill: {
        const auto row = tables().getConfigtab_skill_visual_effectDataST(id);
        return {row.skill_icon, row.skill_name, row.skill_desc, 0};
    }
    case TypeCard: {
        const auto row = tables().getConfigtab_card_attribute_sysDataST(id);
        return {row.hero_icon, row.hero_name, row.hero_description, row.hero_quality};
    }
    // An unknown type still gives a tip: the texts are empty, so their lines are hidden, and
    // quality -1 leaves the frame's picture alone.
    default: return {};
    }
}

int goodsOf(int id) {
    const bool isOffer = TableTypeUtil::getTableTypeWithID(id) == TypeOffer;
    return isOffer ? tables().getConfigtab_market_database_sysDataST(id).item_id : id;
}

}  // namespace

bool UIItemTps::init() {
    if (!openLayout("ItemTps", {.darkens = false, .comesBack = false})) return false;
    m_layout->position = {};
    as<Panel>(m_layout)->clips = false;  // it hangs below its origin

    const Tip tip = tipOf(m_number);
    at("Image_icon").setPicture(tip.icon);
    if (tip.quality >= 0) at("Image_fram").setPicture(TableTypeUtil::getQualityFrameForGood(tip.quality));
    at("Image_fram").add(TableTypeUtil::getChipImage(goodsOf(m_number)));
    // The last name in the line takes the text; those before it are captions that appear and
    // vanish with it.
    const auto show = [this](std::initializer_list<const char*> line, const std::string& text) {
        for (const char* part : line) at(part).visible = !text.empty();
        at(*(line.end() - 1)).setText(text);
    };
    show({"text_name"}, tip.name);
    show({"text2_heavename", "text1_val1"}, tip.owned);
    show({"text2_cast", "text1_val2"}, tip.price);
    at("text2_des").setText(tip.description);
    return true;
}

// Moves from the middle to the edge that the tip shall touch. With y 500 and height 100, mode 1
// gives 450 and the other modes give 550.
void UIItemTps::initUIWithWorldPoint(Point point, float height, int mode) {
    InitUIWithWorldPoint(point + Point{0, mode == 1 ? -height / 2 : height / 2}, mode);
}

void UIItemTps::InitUIWithWorldPoint(Point edge, int mode) {
    const bool hangs = mode == 2 ? edge.y > 1000 : mode == 1 && edge.y >= 280;
    // The further right the point, the further left the tip starts. At x 350 it moves 200 to the
    // left, to 150, and the arrow below moves 200 to the right, so that it still points at 350.
    const float aside = edge.x > 400 ? 312 : edge.x > 300 ? 200 : edge.x > 200 ? 120 : 0;
    const float lift = hangs ? 0 : mode == 1 && edge.x <= 50 ? 138 : 276;
    position = edge + Point{-aside, lift};

    auto& arrow = at<Image>("Image_3");
    arrow.visible = edge.x > 50;
    arrow.position.x += aside;
    arrow.flipY = !hangs;
    if (!hangs) arrow.position.y = 0;
}
