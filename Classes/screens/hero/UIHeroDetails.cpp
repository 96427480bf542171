/*
 * Shows one owned hero and opens the screens for its skills, values and equipment. init wires the
 * buttons once, and refreshUI then redraws everything from the account and the tables for the
 * current m_heroId. Since the buttons read that id when pressed, setUIWithHeroID can switch to
 * another hero without wiring them again. The figure is the exception in a redraw: it is replaced
 * only when the hero differs.
 */
#include "screens/hero/UIHeroDetails.h"

#include "app/TableTypeUtil.h"
#include "screens/hero/UIHeroProperty.h"
#include "screens/hero/UIHeroSkill.h"
#include "screens/items/UIHeroEquipIntensify.h"
#include "screens/items/UIWarehouseC01.h"
#include "screens/lineup/UiHeroSet.h"
#include "state/ObjectMassageManger.h"
#include "state/Shorthand.h"
#include "ui/NewHandManger.h"

#include <algorithm>

namespace {

constexpr int slots = 6;
constexpr int popups = 100;  // where they stand

tab_card_attribute_sysDataStruct cardOf(int heroId) { return tables().getConfigtab_card_attribute_sysDataST(heroId); }

const char* pictureOfKind(int kind) {
    constexpr const char* pictures[] = {"", "zy5.png", "zy2.png", "zy3.png", "zy4.png", "zy6.png"};
    // Entry 0 only fills the gap, so that kinds 1 to 5 index the array directly; other kinds get
    // no picture.
    return kind >= 1 && kind <= 5 ? pictures[kind] : "";
}

// Something for this place that nobody wears and the hero could.
bool hasSpare(int heroId, int slot) {
    return std::ranges::any_of(account().getPowerEquipVectorForHero(heroId, slot), [](int id) {
        // Ids of 0 or less stand for no item and are passed over before the account is asked; a
        // holder below 1 means that the piece is free.
        return id > 0 && account().getEquipDataWithIntID(id).holderId < 1;
    });
}

}  // namespace

// Looked up anew on each call, so it follows a change of m_heroId and of the account's data.
const AccountHero_ST& UIHeroDetails::hero() const { return account().getHeroDataWithStringID(m_heroId); }

bool UIHeroDetails::init() {
    if (!openLayout("HeroDetails", {.uiopen = false})) return false;
    closeOn("btn_back", backSound);
    press("Button_sj_0", [this] { HeroUpLeve(); });
    press("Button_sx", [this] { askForStar(); });
    press("Button_sj", [this] { askForQuality(); });
    press("Button_jia", [this] {
        const int chip = account().m_starNeeds[m_heroId].m_fragmentId;
        // A fragment id of 0 means there is nothing to look for in the warehouse.
        if (chip) add(UIWarehouseC01::create(chip));
    });
    press("Button_jn", [this] { add(UIHeroSkill::create(m_heroId), popups); });
    press("Button_shx", [this] { add(UIHeroProperty::create(m_heroId), popups); });
    for (int i = 0; i < slots; ++i) {
        Widget& button = at("panel_equip_" + std::to_string(i)).at("btn_fram");
        // The six buttons share one kind of handler, which learns its equipment slot from this
        // tag.
        button.tag = i;
        press(button, [this](Widget& slot) {
            parent()->add(UIHeroEquipIntensify::create(m_heroId, slot.tag, UIHeroEquipIntensify::Strengthen));
        });
    }
    // Must be stored before the first refreshUI, because showName moves the name away from this
    // place.
    m_namePlace = at("txt_name").position;
    m_itemCells.takePattern(at("panel_item"));
    listenToGrowth();
    refreshUI();

    NewHandManger& guide = *NewHandManger::sharedNewHandManger();
    for (const char* sound : {"sound/soundLeveUp.wav", "sound/soundStarUp.wav"}) guide.prloadEffectName(sound);
    return true;
}

void UIHeroDetails::setUIWithHeroID(int heroId) {
    // The exchange stores the new id before getUIConfData reads it, so the saved data name the new
    // hero. For the same hero only the redraw below is needed.
    if (std::exchange(m_heroId, heroId) != heroId) setUIConfData(getUIConfData());  // comes back after a battle
    refreshUI();
}

void UIHeroDetails::refreshUI() {
    showFigure();
    showName();
    at("image_htype").setPicture(pictureOfKind(cardOf(m_heroId).hero_type));
    setHeroEquip();
    initUIHeroLeve();
    initAscendingStar();
    initAscendingQuality();
    setRedPoint();
}

// The name with its "+1", both in the middle of the plate.
void UIHeroDetails::showName() {
    at("mingzi_01").setPicture(TableTypeUtil::getQualityFrameForStr(hero().m_quality));
    auto& name = at<Text>("txt_name");
    name.setText(cardOf(m_heroId).hero_name);
    name.position = m_namePlace;
    // The old suffix goes before the early return; otherwise a hero without one would keep that of
    // the last hero or quality.
    name.parent()->remove("HeroQuaAdd");
    const std::string suffix = TableTypeUtil::getQualityAddString(hero().m_quality);
    if (suffix.empty()) return;
    auto& label = make<Text>(suffix, name.fontSize, name.font);
    label.name = "HeroQuaAdd";
    label.colour = TableTypeUtil::getQualitColor(hero().m_quality);
    label.outline = name.outline;
    label.anchor = {0, 0.5f};
    // Half the suffix's width shifts the name left: with a name 100 wide and a suffix 30 wide, the
    // name moves by 15 and the suffix starts 52 to the right of the name's new position.
    name.position.x -= label.size().width / 2;
    label.position = name.position + Point{name.size().width / 2 + 2, 0};
    name.parent()->add(label);
}

// --- the figure

void UIHeroDetails::showFigure() {
    const std::string made = std::to_string(m_heroId);
    // A refresh for the same hero keeps the figure, and with it a running animation and the place
    // in the order of skills.
    if (m_heroArmature && m_heroArmature->madeAs() == made) return;
    // The figure's resources have to be there before LivelyHero is made.
    QvCommon::AddArmatureResToOpenUi(m_uiName, made);
    auto& figure = make<LivelyHero>(m_heroId);
    // The flag is taken over before the old figure leaves, so a hero that follows one that has
    // spoken starts with its skills.
    if (m_heroArmature) {  // the screen speaks once
        figure.voicePending = m_heroArmature->voicePending;
        m_heroArmature->leave();
    }
    figure.position = at("Panel_hero").position;
    // A figure 320 high gets 1.3, one of exactly 300 still gets 1.5.
    figure.scale = figure.size().height > 300 ? 1.3f : 1.5f;
    m_layout->add(figure, 3);
    m_heroArmature = figure;
}

// --- equipment and red points

void UIHeroDetails::setHeroEquip() {
    for (int i = 0; i < slots; ++i) {
        Widget& slot = at("panel_equip_" + std::to_string(i));
        const int id = hero().m_equip[i];
        const bool worn = id > 0;
        // An empty slot works with a default piece, so the frame below needs no case of its own
        // and the account is not asked for an id that does not exist.
        const AccountEquip_ST piece = worn ? account().getEquipDataWithIntID(id) : AccountEquip_ST();
        slot.at("image_icon").setPicture(worn ? tables().getConfigtab_equipbase_sysDataST(piece.configId).equip_icon
                                              : formatted("frame_quq_zhuangbei%d.png", i));
        slot.at("btn_fram").setPicture(TableTypeUtil::getQualityFrameForGood(piece.quality));
        // Level 0 is shown as "LV1".
        slot.at("Label_count").setText("LV%d", std::max(1, piece.level));
        slot.at("Image_cbg").visible = slot.at("Label_count").visible = worn;
        // The search for spare pieces runs only for empty slots.
        slot.at("image_add").visible = !worn && hasSpare(m_heroId, i);
    }
}

void UIHeroDetails::setRedPoint() {
    ObjectMassageManger& hints = *ObjectMassageManger::sharedObjectMassageManger();
    const bool skills = hints.testHeroSkillUp(m_heroId);
    at("red_qu").visible = hints.testHeroCanQuUp(m_heroId);
    at("red_star").visible = hints.testHeroCanStarUp(m_heroId);
    at("red_01_0").visible = skills;
    at("Button_jn").setPicture(skills ? "button_23.png" : "button_24.png");
    hints.UpdateUnuseEquipl();
    for (int i = 0; i < slots; ++i) {
        const int id = hero().m_equip[i];
        // One possible improvement is enough for the point; an empty slot has none, as its hint is
        // image_add.
        at("red_equip" + std::to_string(i)).visible =
            id > 0 && (hints.testEquipCanChange(id) || hints.testEquipCanQuUp(id) || hints.testEquipLvUp(id));
    }
}

// --- the new player's guide

std::span<const GuideStep> UIHeroDetails::guideSteps() const {
    static constexpr GuideStep steps[] = {
        {8750, "btn_fram"},                                                             // something to wear
        {8781, "Button_sj_0", 8782}, {8782, {}, 8783}, {8783, "btn_back", 0, true},     // a level
        {8805, "Button_sj"},                                                            // a quality
        {8808, {}, 8809}, {8809, {}, 8810}, {8810, "Button_jn"},                        // skills
        {8826, "btn_fram"},                                                             // better equipment
        {8850, {}, 8851}, {8851, {}, 8852}, {8852, {}, 8853}, {8853, "Button_sx"},      // a star
        {8856, {}, 0, true}};
    return steps;
}

Widget* UIHeroDetails::guided(const GuideStep& step) {
    // Each of the six slots has its own "btn_fram", so the guide is pointed to the one in slot 1.
    // All other steps use the usual search.
    return step.press == "btn_fram" ? at("panel_equip_1").find(step.press) : Screen::guided(step);
}

// --- coming and going

void UIHeroDetails::onExit() {
    auto* const hall = as<UiHeroSet>(QvCommon::getUiPtrByName("UiHeroSet"));
    // The hall may not be open, so the lookup has to be checked as well.
    if (hall && m_isClosed) hall->reSetScrollView();  // else the whole city leaves
    Screen::onExit();
}
