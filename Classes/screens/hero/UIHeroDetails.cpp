#include "screens/hero/UIHeroDetails.h"

#include "app/ObjectMassageManger.h"
#include "app/ObserverManger.h"
#include "app/TableTypeUtil.h"
#include "engine/sound.h"
#include "ui/NewHandManger.h"
#include "ui/Shorthand.h"
#include "ui/UIObjectManger.h"
#include "ui/UIOpenManager.h"

#include <algorithm>

namespace {

constexpr int slots = 6;

tab_card_attribute_sysDataStruct cardOf(int heroId) { return tables().getConfigtab_card_attribute_sysDataST(heroId); }

std::string voiceOf(int heroId) { return "sound/hero_voice/" + cardOf(heroId).click_voice_resource; }

const char* pictureOfKind(int kind) {
    constexpr const char* pictures[] = {"", "zy5.png", "zy2.png", "zy3.png", "zy4.png", "zy6.png"};
    return kind >= 1 && kind <= 5 ? pictures[kind] : "";
}

// Something for this place that nobody wears and the hero could.
bool hasSpare(int heroId, int slot) {
    return std::ranges::any_of(account().getPowerEquipVectorForHero(heroId, slot), [](int id) {
        return id > 0 && account().getEquipDataWithIntID(id).holderId < 1;
    });
}

}  // namespace

const AccountHero_ST& UIHeroDetails::hero() const { return account().getHeroDataWithStringID(m_heroId); }

bool UIHeroDetails::init() {
    if (!openLayout("HeroDetails", {.uiopen = false})) return false;
    closeOn("btn_back", backSound);
    press("Button_sj_0", [this] { HeroUpLeve(); });
    press("Button_sx", [this] { askForStar(); });
    press("Button_sj", [this] { askForQuality(); });
    press("Button_jia", [this] {
        const int chip = account().m_starNeeds[m_heroId].m_fragmentId;
        if (chip) UIObjectManger::GotoAssignUi("UIWarehouseC01", dataOf(chip), this);
    });
    press("Button_jn", [this] { UIObjectManger::GotoAssignUi("UIHeroSkill", dataOf(m_heroId), this); });
    press("Button_shx", [this] { UIObjectManger::GotoAssignUi("UIHeroProperty", dataOf(m_heroId), this); });
    for (int i = 0; i < slots; ++i) {
        Widget& button = at("panel_equip_" + std::to_string(i)).at("btn_fram");
        button.tag = i;
        press(button, [this](Widget& slot) { openEquipment(slot.tag); });
    }
    m_namePlace = at("txt_name").position;
    m_itemCells.takePattern(at("panel_item"));
    listenToGrowth();
    setUIWithHeroID(m_heroId);

    for (const std::string& sound : {std::string("sound/soundLeveUp.wav"), std::string("sound/soundStarUp.wav"), voiceOf(m_heroId)})
        NewHandManger::sharedNewHandManger()->prloadEffectName(sound);
    ObserverManger::shareObserverManger()->registerCallBackEvent("userDataChange", this, &UIHeroDetails::onUserDataChange);
    return true;
}

void UIHeroDetails::setUIWithHeroID(int heroId) {
    m_heroId = heroId;
    showFigure();
    showName();
    at("image_htype").setPicture(pictureOfKind(cardOf(heroId).hero_type));
    setHeroEquip();
    refreshUI();
}

void UIHeroDetails::refreshUI() {
    initUIHeroLeve();
    initAscendingStar();
    initAscendingQuality();
    setRedPoint();
}

void UIHeroDetails::onUserDataChange(std::string, Object*) {
    if (!QvCommon::GetIsMopUp()) setUIWithHeroID(m_heroId);
}

// The name with its "+1", both in the middle of the plate.
void UIHeroDetails::showName() {
    at("mingzi_01").setPicture(TableTypeUtil::getQualityFrameForStr(hero().m_quality));
    auto& name = at<Text>("txt_name");
    name.setText(cardOf(m_heroId).hero_name);
    name.position = m_namePlace;
    name.parent()->remove("HeroQuaAdd");
    const std::string suffix = TableTypeUtil::getQualityAddString(hero().m_quality);
    if (suffix.empty()) return;
    auto& label = make<Text>(suffix, name.fontSize, name.font);
    label.name = "HeroQuaAdd";
    label.colour = TableTypeUtil::getQualitColor(hero().m_quality);
    label.outline = name.outline;
    label.anchor = {0, 0.5f};
    name.position.x -= label.size().width / 2;
    label.position = name.position + Point{name.size().width / 2 + 2, 0};
    name.parent()->add(label);
}

// --- the figure

void UIHeroDetails::showFigure() {
    const std::string made = std::to_string(m_heroId);
    if (m_heroArmature && m_heroArmature->madeAs() == made) return;
    if (m_heroArmature) m_heroArmature->leave();
    QvCommon::AddArmatureResToOpenUi(m_uiName, made);
    auto& figure = make<Figure>(made);
    figure.position = at("Panel_hero").position;
    figure.scale = figure.size().height > 300 ? 1.3f : 1.5f;
    figure.onEvent = [this](const Figure::Event& event) {
        if (event.name != "magic01End" && event.name != "attackEnd") return;
        m_isPlayingSkill = false;
        rest();
        event.figure.play("Stand");
    };
    figure.listen({
        .began = [this](Node& node, const Touch& touch) {
            const Size size = node.size();
            return !m_isPlayingSkill && Box{-size.width / 2, 0, size.width, size.height}.contains(node.toLocal(touch.point));
        },
        .ended = [this] { tapped(); },
    });
    figure.play(0);
    m_layout->add(figure, 3);
    m_heroArmature = figure;
    m_isPlayingSkill = false;
}

// First it speaks, then it shows its skills in turn.
void UIHeroDetails::tapped() {
    if (std::exchange(m_voicePending, false)) {
        Sound::play(voiceOf(m_heroId));
        return;
    }
    const auto card = cardOf(m_heroId);
    const int skills[] = {card.hero_skill_id1, card.hero_skill_id3, card.hero_skill_id4};
    const auto skill = tables().getConfigtab_skill_visual_effectDataST(skills[m_tapStep]);
    m_tapStep = (m_tapStep + 1) % 3;
    if (skill.skill_animation_resource.empty() || skill.skill_animation_resource == "-1") return rest();
    m_isPlayingSkill = true;
    m_heroArmature->play(skill.skill_animation_resource);
}

// --- equipment and red points

void UIHeroDetails::setHeroEquip() {
    for (int i = 0; i < slots; ++i) {
        Widget& slot = at("panel_equip_" + std::to_string(i));
        const int id = hero().m_equip[i];
        const bool worn = id > 0;
        const AccountEquip_ST piece = worn ? account().getEquipDataWithIntID(id) : AccountEquip_ST();
        slot.at("image_icon").setPicture(worn ? tables().getConfigtab_equipbase_sysDataST(piece.configId).equip_icon
                                              : formatted("frame_quq_zhuangbei%d.png", i));
        slot.at("btn_fram").setPicture(TableTypeUtil::getQualityFrameForGood(piece.quality));
        slot.at("Label_count").setText("LV%d", std::max(1, piece.level));
        slot.at("Image_cbg").visible = slot.at("Label_count").visible = worn;
        slot.at("image_add").visible = !worn && hasSpare(m_heroId, i);
    }
}

void UIHeroDetails::openEquipment(int slot) {
    const std::vector<std::string> conf{m_uiName, std::to_string(m_heroId), std::to_string(slot), "1"};
    UIObjectManger::GotoAssignUi("UIHeroEquipIntensify", dataOf(conf), parent());
}

void UIHeroDetails::setRedPoint() {
    ObjectMassageManger& hints = *ObjectMassageManger::sharedObjectMassageManger();
    const bool skills = hints.testHeroSkillUp(m_heroId);
    at("red_qu").visible = hints.testHeroCanQuUp(m_heroId);
    at("red_star").visible = hints.testHeroCanStarUp(m_heroId);
    at("red_01_0").visible = skills;
    at("red_01_0").z = 3;
    at("Button_jn").setPicture(skills ? "button_23.png" : "button_24.png");
    hints.UpdateUnuseEquipl();
    for (int i = 0; i < slots; ++i) {
        const int id = hero().m_equip[i];
        at("red_equip" + std::to_string(i)).visible =
            id > 0 && (hints.testEquipCanChange(id) || hints.testEquipCanQuUp(id) || hints.testEquipLvUp(id));
    }
}

// --- coming and going

void UIHeroDetails::onEnter() { Screen::onEnter(); }

void UIHeroDetails::onExit() {
    constexpr int hallOfHeroes = 88888;
    ObserverManger::shareObserverManger()->unregisterCallBackEvent("userDataChange", this, &UIHeroDetails::onUserDataChange);
    Node* const city = UIObjectManger::sharedUIObjectManger()->m_curMainCity;
    if (city && parent() == city && !UIOpenManager::shareUIOpenManager()->m_s_isUnloadMaincityRes)
        if (auto* hall = city->child<BaseUILayer>(hallOfHeroes)) hall->refreshUI();
    Screen::onExit();
}
