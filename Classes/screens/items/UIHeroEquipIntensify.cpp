/*
 * Drives the equipment screen of one hero, where the piece in a chosen place is strengthened,
 * advanced or exchanged on three tabs. A change of hero or an answer from the server goes through
 * initUIForHero, which redraws the hero and passes to selectEquip; markTabs then works out what
 * can be done with the piece, and selectUI shows a tab and fills it from the account. The tabs
 * share m_heroId, m_nowselectEquip and m_tab, the same three values that are saved for reopening
 * the screen.
 */
#include "screens/items/UIHeroEquipIntensify.h"

#include "app/TableTypeUtil.h"
#include "screens/hero/UIHeroDetails.h"
#include "state/ObjectMassageManger.h"
#include "state/Shorthand.h"
#include "ui/NewHandManger.h"

#include <algorithm>
#include <ranges>

namespace {

std::string emptySlot(int slot) { return formatted("frame_quq_zhuangbei%d.png", slot); }

std::vector<int> ownedHeroes() {  // the newest cards first
    auto all = account().m_ownedHeroIds;
    std::ranges::sort(all, std::greater());
    return all;
}

}  // namespace

// Reads hero, place and tab as items 1 to 3, in the order in which getUIConfData writes them
// behind the name. The place is clamped because worn uses it as an index without a check.
BaseUILayer* UIHeroEquipIntensify::createFromManger(Object* conf) {
    return create(numberOf(itemOf(conf, 1)), std::clamp(numberOf(itemOf(conf, 2)), 0, slots - 1), numberOf(itemOf(conf, 3)));
}

Object* UIHeroEquipIntensify::getUIConfData() {
    return dataOf({"UIHeroDetails", std::to_string(m_heroId), std::to_string(m_nowselectEquip), std::to_string(m_tab)});
}

bool UIHeroEquipIntensify::init() {
    if (!openLayout("HeroEquipIntensify")) return false;
    // Strengthening and advancing need a worn piece, so an empty place is refused with a message.
    // The button for wearing goes straight to selectUI, since an empty place is just what that tab
    // can fill.
    const auto open = [this](int tab, int refusal) {
        if (worn(m_nowselectEquip) < 1) toast(words(refusal));
        else selectUI(tab);
    };
    press("Button_qh", [open] { open(Strengthen, 10176); });
    press("Button_sj", [open] { open(Advance, 10177); });
    press("Button_th", [this] { selectUI(Wear); });
    press("Button_z", [this] { otherHero(-1); });
    press("Button_y", [this] { otherHero(1); });
    closeOn("btn_back", backSound);
    for (int i = 0; i < slots; ++i) {
        Widget& frame = slotPanel(i).at("Button_fram");
        frame.tag = i;
        press(frame, [this](Widget& sender) { selectEquip(sender.tag); });
    }
    // The patterns must be taken before initUIForHero at the end, because that call already fills
    // a tab with copies of them.
    m_strengthenLines.takePattern(at("Panel_qh").at("equip_val"));
    m_advanceLines.takePattern(at("Panel_sj").at("equip_val"));
    m_materials.takePattern(at("Panel_sj").at("panel_item"));
    m_candidates.takePattern(at("ScrollView_equip").at("panel_item"));
    m_sources.takePattern(at("panel_unitem"));
    listenToStrengthening();
    listenToAdvancing();
    listenToWearing();
    initUIForHero(m_heroId);
    return true;
}

// The place must lie within 0 to slots - 1. A result below 1 means that nothing is worn there.
int UIHeroEquipIntensify::worn(int slot) { return account().getHeroDataWithStringID(m_heroId).m_equip[slot]; }

// Joins what the account knows of a piece with its table row. The shown level is raised to at
// least 1, so a piece stored at level 0 appears as LV1, while prices and requests go by
// data.level.
UIHeroEquipIntensify::Piece UIHeroEquipIntensify::pieceOf(int id) {
    const AccountEquip_ST data = account().getEquipDataWithIntID(id);
    return {data, tables().getConfigtab_equipbase_sysDataST(data.configId), std::max(1, data.level)};
}

// Walks the account's list for this place from the back and keeps what no hero holds. An id is
// repeated once per piece: a count of 3 yields three entries, a count of 0 none.
std::vector<int> UIHeroEquipIntensify::spares(int slot) {
    std::vector<int> ids;
    for (const int id : std::views::reverse(account().getPowerEquipVectorForHero(m_heroId, slot))) {
        if (id < 1) continue;  // the hero's level is too low
        const AccountStageProp_ST& piece = account().getItemDataWithIntID(id);
        if (piece.m_holderId < 1) ids.insert(ids.end(), size_t(std::max(0, piece.m_count)), id);
    }
    return ids;
}

// --- the hero and the six places

void UIHeroEquipIntensify::otherHero(int step) {
    const auto all = ownedHeroes();
    if (all.empty()) return;
    const int count = int(all.size()), present = int(std::ranges::find(all, m_heroId) - all.begin());
    // The count is added so that a step back from the first hero does not give a negative
    // remainder: with 4 heroes, (0 - 1 + 4) % 4 = 3.
    initUIForHero(all[size_t((present + step + count) % count)]);
}

// Also serves to redraw the present hero after an answer: the chosen place stays, but the tab is
// decided anew.
void UIHeroEquipIntensify::initUIForHero(int heroId) {
    m_heroId = heroId;
    showHero();
    selectEquip(m_nowselectEquip);
}

// Another piece in the chosen place leads to the tab where something can be done with it.
void UIHeroEquipIntensify::refreshUI() {
    showHero();
    // The order within this line matters: markTabs overwrites m_shownPiece, so the old value must
    // be saved first. While the piece is the same, the player stays on the present tab.
    const int before = m_shownPiece, due = markTabs();
    selectUI(m_shownPiece == before ? m_tab : due);
}

void UIHeroEquipIntensify::showHero() {
    const AccountHero_ST& hero = account().getHeroDataWithStringID(m_heroId);
    Widget& panel = at("panel_hero");
    panel.at("Button_fram").setPicture(TableTypeUtil::getQualityFrameForGood(hero.m_quality));
    panel.at("Image_item").setPicture(tables().getConfigtab_card_attribute_sysDataST(m_heroId).hero_icon);
    panel.at("Label_count").setText("LV%d", hero.m_level);
    TableTypeUtil::setStarLeve(&at("imageStar_0"), hero.m_star, 201, true);
    // Comes before the places are drawn, as showSlot asks the same object for its red points.
    ObjectMassageManger::sharedObjectMassageManger()->UpdateUnuseEquipl();
    for (int i = 0; i < slots; ++i) showSlot(i);
}

void UIHeroEquipIntensify::showSlot(int slot) {
    const int id = worn(slot);
    // An empty place works with a default Piece, whose fields must not be seen: the pictures fall
    // back to the empty frame and the level is hidden.
    const Piece piece = id > 0 ? pieceOf(id) : Piece();
    Widget& panel = slotPanel(slot);
    panel.at("Button_fram").setPicture(id > 0 ? TableTypeUtil::getQualityFrameForGood(piece.data.quality) : emptySlot(slot));
    panel.at("Image_item").setPicture(id > 0 ? piece.row.equip_icon : emptySlot(slot));
    panel.at("Label_count").setText("LV%d", piece.shownLevel);
    panel.at("Label_count").visible = panel.at("Image_cbg").visible = id > 0;
    // The sign needs both an empty place and a spare piece for it. showNewHandUI reads this
    // visibility as its own test, so a change here reaches the guide as well.
    panel.at("Image_add").visible = id < 1 && !spares(slot).empty();

    const ObjectMassageManger& hints = *ObjectMassageManger::sharedObjectMassageManger();
    at("red_equip" + std::to_string(slot)).visible =
        id > 0 && (hints.testEquipLvUp(id) || hints.testEquipCanQuUp(id) || hints.testEquipCanChange(id));
}

void UIHeroEquipIntensify::selectEquip(int slot) {
    // Stores the new place and compares it with the old one in a single step. The list returns to
    // its top only for another place; a redraw of the same one keeps the scroll position.
    if (std::exchange(m_nowselectEquip, slot) != slot) at<ScrollArea>("ScrollView_equip").scrollTo(0);
    selectUI(markTabs());
}

// Red points on what can be done with the chosen piece; returns the tab where.
int UIHeroEquipIntensify::markTabs() {
    at("image_select").position = slotPanel(m_nowselectEquip).position + Point{47, 47};
    const ObjectMassageManger& hints = *ObjectMassageManger::sharedObjectMassageManger();
    // Remembered so that refreshUI can tell whether another piece has come into the place.
    const int id = m_shownPiece = worn(m_nowselectEquip);
    const bool advances = id > 0 && hints.testEquipCanQuUp(id), rises = id > 0 && hints.testEquipLvUp(id),
               changes = id > 0 && hints.testEquipCanChange(id);
    at("red_qu").visible = advances;
    at("red_lvup").visible = rises;
    at("red_ch").visible = changes;
    // The first match wins: an empty place or a possible exchange leads to wearing, then comes
    // strengthening, then advancing. A piece that could both rise and advance opens Strengthen,
    // and one without any hint leaves the tab as it is.
    return id < 1 || changes ? Wear : rises ? Strengthen : advances ? Advance : m_tab;
}

void UIHeroEquipIntensify::selectUI(int tab) {
    // Must be set before the next line, because getUIConfData writes m_tab into the saved data.
    m_tab = tab;
    setUIConfData(getUIConfData());  // comes back like this after a battle
    const struct { int tab; const char *panel, *button; } tabs[] = {
        {Strengthen, "Panel_qh", "Button_qh"}, {Advance, "Panel_sj", "Button_sj"}, {Wear, "Panel_equip", "Button_th"}};
    for (const auto& [one, panel, button] : tabs) {
        at(panel).visible = one == tab;
        at(button).setPicture(one == tab ? "button_23.png" : "button_24.png");
    }
    // Only the tab now shown is filled. A hidden one keeps its old content until it is selected,
    // so the account must be read afresh in each of these methods.
    if (tab == Strengthen) initQiangHuaUI();
    else if (tab == Advance) initShenJieUI();
    else if (tab == Wear) initEquipUI();
}

// --- what the tabs share

void UIHeroEquipIntensify::showPiece(Widget& cell, int configId, const std::string& level) {
    TableTypeUtil::showGoods(cell.at("Image_item"), cell.at("Button_fram"), configId);
    cell.at("Label_count").setText(level);
}

void UIHeroEquipIntensify::fillLines(Copies& lines, Widget& panel, const std::vector<Line>& all) {
    lines.fill(panel, all, [](Widget& line, const Line& from, int i) {
        // Each copy moves down from the pattern's place: the third line, i = 2, lies two line
        // heights plus 12 lower.
        line.position.y -= float(i) * (line.size().height + 6);
        // An empty name leaves the text of the pattern standing, which the tabs use for their
        // first line.
        if (!from.name.empty()) line.at("txt_1name").setText(from.name);
        line.at("txt_1val").setText(from.now);
        line.at("txt_10val").setText(from.next);
        line.at("Image_43").visible = !from.next.empty();
    });
}

void UIHeroEquipIntensify::missGold() {
    // The window is opened only if it is not there yet. Strengthening all places can be refused
    // several times in a row, and this keeps the windows from piling up; the message still comes
    // each time.
    if (!QvCommon::getUiPtrByName("UIGemForGold")) QvCommon::GotoAssignUi("UIGemForGold", dataOf("0"), this);
    toast(words(10098));
}

// --- leaving, and the new player's guide

// The hero's own screen, where there is one, goes on with the hero that the arrows have led to.
void UIHeroEquipIntensify::close() {
    if (auto* const details = as<UIHeroDetails>(QvCommon::getUiPtrByName("UIHeroDetails"))) details->setUIWithHeroID(m_heroId);
    Screen::close();
}

// Two lessons, each chained by the third value: 8751 to 8754, and 8827 on to 8829. Step 8829 names
// no successor here; the answer to the advance shows the guide again.
std::span<const GuideStep> UIHeroEquipIntensify::guideSteps() const {
    static constexpr GuideStep steps[] = {
        {8751, "panel_item", 8752}, {8752, {}, 8753}, {8753, "btn_yjqh", 8754},     {8754, {}, 0, true},
        {8827, "btn_yjqh", 8828},   {8828, "Button_sj", 8829}, {8829, "Button_sj_0"}, {8830, {}, 0, true}};
    return steps;
}

// The answers of the server may have led to another tab.
Widget* UIHeroEquipIntensify::guided(const GuideStep& step) {
    // The item to press is no fixed widget but the first copy in the list of spare pieces, and
    // there is none while the list is empty. For the two buttons below, the right tab is brought
    // up before the base class looks for them.
    if (step.press == "panel_item") return m_candidates.count() ? &m_candidates[0] : nullptr;
    if (step.press == "btn_yjqh") selectUI(Strengthen);
    if (step.press == "Button_sj_0") selectUI(Advance);
    return Screen::guided(step);
}

// Both lessons need the guided place as it was: one an empty place and a piece for it, the other a worn piece.
void UIHeroEquipIntensify::showNewHandUI() {
    constexpr int wearing = 8750, strengthening = 8826, guidedSlot = 1;
    NewHandManger& guide = *NewHandManger::sharedNewHandManger();
    // Goes by the sign that showSlot has set: visible means an empty place with a spare piece. The
    // lesson on wearing cannot go on without it and jumps to 8753 after a message. The one on
    // strengthening cannot go on with it, as no piece is worn, and shows only the message.
    const bool canWear = slotPanel(guidedSlot).at("Image_add").visible;
    if (guide.m_isNewHand && guide.m_tid == wearing && !canWear) {
        toast(words(10178));
        guide.gotoNewHandStepWithNull(8753);
    } else if (guide.m_isNewHand && guide.m_tid == strengthening && canWear) {
        toast(words(10179));
    } else {
        Screen::showNewHandUI();
    }
}
