/*
 * Lists the heroes the player owns together with those still missing, and lets enough chips be
 * turned into a new hero. setHeroSet gathers and sorts them into m_heroes, scrollViewInit picks
 * those of the current tab into m_shown, and addNextItem builds one row for each, first for the
 * visible part and then bit by bit. Rows come from two patterns, and the number of both together
 * tells which hero is next. The server's answers and a hero's new star start again from
 * setHeroSet, a change of tab from scrollViewInit.
 */
#include "screens/lineup/UiHeroSet.h"

#include "app/ObserverManger.h"
#include "app/TableTypeUtil.h"
#include "engine/stage.h"
#include "screens/shop/UITavernShowHero.h"
#include "state/ObjectMassageManger.h"
#include "state/Shorthand.h"

#include <algorithm>

using namespace client_protocol;

namespace {

// In the order of Tab, as the index is cast to it and m_tab is used to find the button.
constexpr const char* tabs[] = {"Button_qb", "Button_jz", "Button_yg"};
constexpr float gap = 2;

auto cardOf(int hero) { return tables().getConfigtab_card_attribute_sysDataST(hero); }

// First those who can be called, then the owned ones, the best in front, then the rest.
auto rankOf(const HeroSetData_ST& hero) {
    // The tuple is compared from left to right, larger first. An owned hero with five stars and
    // quality 2 comes before one with four stars and quality 9. Heroes who are not owned have
    // zeros there and are ordered by id alone.
    const bool isOwned = hero.state == HeroSetData_ST::Owned;
    const int group = hero.state == HeroSetData_ST::CanBeCalled ? 2 : isOwned ? 1 : 0;
    return std::tuple(group, isOwned ? hero.star : 0, isOwned ? hero.quality : 0, hero.heroId);
}

}  // namespace

bool UiHeroSet::init() {
    if (!openLayout("HallOfHeroes")) return false;
    closeOn("Button_back_0_0", backSound);
    for (int i = 0; i < 3; ++i) press(tabs[i], [this, i] { setTab(Tab(i)); });
    // Both handlers go onto the items before they are taken as patterns below, because the rows
    // get none of their own later.
    for (const char* item : {"Panel_heave", "Panel_get"})
        press(at(item).at("Button_panels"), [this](Widget& panel) { heroButtonEvent(panel.tag); });
    // The tag is the hero's id, set by fillMissing for each row.
    press("Button_hc", [this](Widget& button) { ask(CP_COMBINE_HERO, button.tag); });
    reply<Cmd::BuHero>(CP_COMBINE_HERO, "CP_COMBINE_HERO debugstr is:\n%s", [this](const Cmd::BuHero& reply) { called(reply); });
    reply<Cmd::HeroList>(CP_LOAD_HERO, "heroes:\n%s", [this](const auto&) { reSetScrollView(); });
    follow("Slider_55", "ScrollView_26");
    m_ownedItems.takePattern(at("Panel_heave"));
    m_missingItems.takePattern(at("Panel_get"));
    after(0, &UiHeroSet::reSetScrollView);
    return true;
}

void UiHeroSet::onEnter() {
    Screen::onEnter();
    ObserverManger::shareObserverManger()->registerCallBackEvent("heroStarUp", this, &UiHeroSet::onHeroStarUp);
}
void UiHeroSet::onExit() {
    // Mirrors onEnter, so a screen that has left is not called for a hero's new star.
    ObserverManger::shareObserverManger()->unregisterCallBackEvent("heroStarUp", this, &UiHeroSet::onHeroStarUp);
    Screen::onExit();
}
void UiHeroSet::load() { ask(CP_LOAD_HERO); }
void UiHeroSet::onHeroStarUp(std::string, Object*) { reSetScrollView(); }

void UiHeroSet::close() {
    Screen::close();
    ObjectMassageManger::userDataChange();
}

// --- who is in the list

void UiHeroSet::reSetScrollView() {
    setHeroSet();
    scrollViewInit();
}

void UiHeroSet::setHeroSet() {
    m_heroes.clear();
    // A negative id stands for a hero the player does not own: -1004 is hero 1004, still missing.
    // The values then come from the card table instead of the account.
    for (const int id : account().getOwnerAndNotOwnerHeroVector()) {
        HeroSetData_ST one{std::abs(id)};
        one.chips = account().countOf(account().m_starNeeds[one.heroId].m_fragmentId);
        if (id > 0) {
            const AccountHero_ST& hero = account().getHeroDataWithStringID(id);
            one.star = hero.m_star;
            one.level = hero.m_level;
            one.quality = hero.m_quality;
        } else {
            const auto card = cardOf(one.heroId);
            one.star = card.hero_star;
            one.level = card.hero_level;
            one.quality = card.hero_quality;
            one.chipsNeeded = account().getHeroNeedStarCount(one.heroId, card.hero_star);
            // With 30 chips needed, 30 are enough and 29 are not. The state is set just here;
            // owned heroes keep the one they start with.
            one.state = one.chips > 0 && one.chips >= one.chipsNeeded ? HeroSetData_ST::CanBeCalled : HeroSetData_ST::ChipsShort;
        }
        m_heroes.push_back(one);
    }
    std::ranges::sort(m_heroes, std::greater<>(), rankOf);
}

void UiHeroSet::setTab(Tab tab) {
    if (tab == m_tab) return;
    at(tabs[m_tab]).setPicture("button_24.png");
    at(tabs[tab]).setPicture("button_23.png");
    m_tab = tab;
    // Back to the top before the rows are made, since scrollViewInit works out from the list's
    // position how many are needed at once.
    at<ScrollArea>("ScrollView_26").scrollTo(0);
    scrollViewInit();
}

void UiHeroSet::scrollViewInit() {
    m_ownedItems.clear();
    m_missingItems.clear();
    m_shown.clear();
    // Outside the All tab the comparison with Magic gives 1 or 0, which is matched with the sub
    // type: Magic shows sub type 1, the other tab 0.
    for (const HeroSetData_ST& hero : m_heroes)
        if (m_tab == All || cardOf(hero.heroId).hero_sub_type == (m_tab == Magic)) m_shown.push_back(hero);
    ObjectMassageManger::sharedObjectMassageManger()->UpdateUnuseEquipl();
    // Collected once for the whole list, after the update above; fillSlot looks through them for
    // every row.
    for (int place = 0; place < 6; ++place) m_freeEquipment[place] = account().getOwnerEquipVectorSpace(place);

    auto& list = at<ScrollArea>("ScrollView_26");
    // Taken from the owned pattern, while addNextItem places each row by its own height. Both
    // patterns must be equally high for the rows to fit the inner size.
    const float rowHeight = m_ownedItems.pattern().size().height + gap;
    list.setInnerSize({list.size().width, rowHeight * float(m_shown.size())});
    at("Slider_55").visible = list.innerSize().height > list.size().height;
    at("Slider_55").percent = float(list.sliderPercent());
    // The rows out of view follow one at a time, so a long list does not hold up the opening.
    every(0, &UiHeroSet::addNextItem);
    // At the top of 1500 in a view of 500 the inner position is -1000, which leaves 500. With rows
    // of 150 the loop then builds four at once, starting at 0, 150, 300 and 450.
    const float seen = list.innerSize().height + list.innerPosition().y;  // down to the end of the view
    for (float filled = 0; filled < seen; filled += rowHeight) addNextItem();
}

void UiHeroSet::addNextItem() {
    // Each row is in exactly one of the two sets, so their sum is the index of the next hero.
    // After the last one the timer is cancelled, and further calls do no harm.
    const size_t index = size_t(m_ownedItems.count() + m_missingItems.count());
    if (index >= m_shown.size()) return cancel(&UiHeroSet::addNextItem);
    const HeroSetData_ST& hero = m_shown[index];
    const bool isOwned = hero.state == HeroSetData_ST::Owned;
    auto& list = at<ScrollArea>("ScrollView_26");
    Widget& item = (isOwned ? m_ownedItems : m_missingItems).addTo(list);
    // Missing heroes have the negative id as their name; guided looks for them by it.
    item.name = std::to_string(isOwned ? hero.heroId : -hero.heroId);
    // Rows hang from the top: with 1500 inside, a height of 148 and a gap of 2, the first lies at
    // 1352 and ends exactly at 1500, the second at 1202.
    item.position = {0, list.innerSize().height - (item.size().height + gap) * float(index + 1) + gap};
    item.at("yingxiong_01").setPicture(cardOf(hero.heroId).hero_icon);
    item.at("Image_16").setPicture(TableTypeUtil::getQualityFrameForGood(hero.quality));
    item.at("Label_type").setText(cardOf(hero.heroId).hero_name);
    if (isOwned) fillOwned(item, hero);
    else fillMissing(item, hero);
}

// --- one hero

static bool canImprove(const AccountHero_ST& hero) {
    const ObjectMassageManger& could = *ObjectMassageManger::sharedObjectMassageManger();
    const int id = hero.m_cardId;
    return could.testHeroCanQuUp(id) || could.testHeroCanStarUp(id) || could.testHeroSkillUp(id) ||
           std::ranges::any_of(hero.m_equip, [&](int worn) {
               // An empty place is 0 and is passed over, so only worn pieces are asked about.
               return worn && (could.testEquipCanChange(worn) || could.testEquipCanQuUp(worn) || could.testEquipLvUp(worn));
           });
}

void UiHeroSet::fillOwned(Widget& item, const HeroSetData_ST& hero) {
    const AccountHero_ST& own = account().getHeroDataWithStringID(hero.heroId);
    const auto card = cardOf(hero.heroId);
    item.at("img_red").visible = canImprove(own);
    item.at("Button_panels").tag = hero.heroId;
    item.at("Label_numLeves_0").setText(hero.level);
    item.at("Label_17").setText(account().getHeroWarDataWithID(hero.heroId).power);
    item.at("Label_lvnames").setText(words(card.hero_sub_type ? 10002 : 10003) + words(10003 + card.hero_type));
    TableTypeUtil::setStarLeve(&item.at("Image_star"), hero.star, 11, true);

    Widget &name = item.at("Label_type"), &suffix = item.at("Label_add");
    suffix.setText(TableTypeUtil::getQualityAddString(hero.quality));
    suffix.colour = TableTypeUtil::getQualitColor(hero.quality);
    suffix.anchor = {0, 0.5f};
    // The suffix follows the name: a left edge of 100 and a text 80 wide give 182. This needs the
    // name's final text, which addNextItem has set before, and the left anchor from the line
    // above.
    suffix.position.x = name.box().x + as<Text>(&name)->textSize().width + 2;
    for (int place = 0; place < 6; ++place) fillSlot(item.at(formatted("zb_0%d", place + 1)), place, own);
}

void UiHeroSet::fillSlot(Widget& slot, int place, const AccountHero_ST& hero) {
    const int worn = hero.m_equip[place];
    Widget& frame = slot.at("equip_qua");
    frame.visible = worn != 0;
    if (worn) {
        const AccountEquip_ST piece = account().getEquipDataWithIntID(worn);
        slot.setPicture(tables().getConfigtab_equipbase_sysDataST(piece.configId).equip_icon);
        frame.setPicture(TableTypeUtil::getQualityFrameForGood(piece.quality));
    }
    const int type = cardOf(hero.m_cardId).hero_sub_type;
    const auto fits = [&](const AccountEquip_ST& piece) {
        // A piece needs the hero's kind and a level no higher than the hero's: at level 20 a piece
        // for 20 fits, one for 21 does not.
        return piece.type == type && piece.apparelLevel <= hero.m_level;
    };
    // The plus invites to fill a place, so it takes both an empty place and a free piece that
    // fits.
    slot.at("equip_add").visible = !worn && std::ranges::any_of(m_freeEquipment[place], fits);
}

void UiHeroSet::fillMissing(Widget& item, const HeroSetData_ST& hero) {
    const bool canBeCalled = hero.chips >= hero.chipsNeeded;
    item.at("Button_hc").visible = canBeCalled;
    item.at("Button_hc").tag = hero.heroId;
    // The minus sign tells heroButtonEvent that this hero is not owned. The panel takes presses
    // only as long as the chips are short; after that the combine button is there.
    item.at("Button_panels").tag = -hero.heroId;
    item.at("Button_panels").enabled = !canBeCalled;
    // Whole numbers: 7 of 30 gives 700 / 30 = 23. If no chips are needed, canBeCalled is true and
    // the division is never reached.
    item.at("ProgressBar_166_0").percent = canBeCalled ? 100 : float(hero.chips * 100 / hero.chipsNeeded);
    item.at("Label_168").setText("%d/%d", hero.chips, hero.chipsNeeded);
    if (hero.quality) item.at("Label_type").setText(item.at("Label_type").text() + "+" + std::to_string(hero.quality));
}

// --- presses

void UiHeroSet::heroButtonEvent(int hero) {
    // The sign of the tag chooses the screen, and the id is passed on without it: -1004 opens the
    // second one with 1004.
    if (hero > 0) QvCommon::GotoAssignUi("UIHeroDetails", dataOf(hero), parent());
    else QvCommon::GotoAssignUi("UIxiangqing", dataOf(-hero), this);
}

void UiHeroSet::called(const Cmd::BuHero& reply) {
    // An empty answer shows nobody, but the list is built anew in either case.
    if (reply.list_size() > 0) Stage::add(UITavernShowHero::create(reply.list(0).tid()), 2000);
    reSetScrollView();
}

// --- the guide

std::span<const GuideStep> UiHeroSet::guideSteps() const {
    static constexpr GuideStep steps[] = {
        {8749, "Button_panels"}, {8777, "Button_hc"},     {8779, "", 8780},       {8780, "Button_panels"},
        {8804, "Button_panels"}, {8825, "Button_panels"}, {8849, "Button_panels"}};
    return steps;
}

// The first hero who can be called, the one who has just been called, or the one whom every player owns.
Widget* UiHeroSet::guided(const GuideStep& step) {
    const bool calls = step.press == "Button_hc";
    const int wanted = step.id == 8780 ? 1004 : 1002;
    const auto found = std::ranges::find_if(m_shown, [&](const HeroSetData_ST& hero) {
        return calls ? hero.state == HeroSetData_ST::CanBeCalled
                     : hero.state == HeroSetData_ST::Owned && hero.heroId == wanted;
    });
    // The wanted hero may be absent from the current tab, and then there is nothing to point at.
    if (found == m_shown.end()) return nullptr;
    while (size_t(m_ownedItems.count() + m_missingItems.count()) < m_shown.size()) addNextItem();
    // The rows still to come were added just above, for the hero's own may not have been built
    // yet. Someone who can be called is not owned, hence the minus in the name.
    return at("ScrollView_26").child<Widget>(std::to_string(calls ? -found->heroId : wanted))->find(step.press);
}
