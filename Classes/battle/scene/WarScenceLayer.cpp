/*
 * Builds a battle and brings it on and off the stage. init() picks the stage data and music, lays
 * out the screen, backgrounds and counters, then places both sides and appoints the script that
 * leads. onEnter() plays a waiting story first, then the introduction, where a tap leads to
 * gameWarStart(); battles without an introduction start directly. onExit() undoes what would
 * outlive the layer, such as the stage's speed and the physics world.
 */
#include "battle/scene/WarScenceLayer.h"

#include "app/ObserverManger.h"
#include "battle/scene/AStarMap6SideManger.h"
#include "battle/scene/Box2dWordManger.h"
#include "battle/scene/PlayerHand.h"
#include "battle/scene/SkillEffectAction.h"
#include "battle/scene/StoryScript.h"
#include "battle/scene/WarLesson.h"
#include "battle/units/BaseSprite.h"
#include "battle/units/skills/SkillActionManger.h"
#include "config/StrSplit.h"
#include "engine/layout.h"
#include "engine/sound.h"
#include "engine/stage.h"
#include "ui/NewHandManger.h"
#include "ui/UIObjectManger.h"
#include "ui/UIOpenManager.h"

// Serves as the node's name, set in onEnter(), and as the key under which the battle's resources
// are registered.
static const std::string layerName = "WarScenceLayer";

// Behind the field, on it, and in front of it. Units and what flies stand between.
enum Depth { Background = -50, ShakingBackground, Mask = 1, WarScreen = 2000, CutIn = 2002, Borders = 100000 };

// Null comes from initScreen() failing to load its layout, the one step at which init() gives up.
WarScenceLayer* WarScenceLayer::createWarWithMapID(int id, int warType, LineUpMode team) {
    auto& layer = make<WarScenceLayer>(id, warType, team);
    return layer.init() ? &layer : nullptr;
}

bool WarScenceLayer::init() {
    UIOpenManager::shareUIOpenManager()->m_s_currentTypeToLoadRes = SceneWar;
    if (m_warType == StageWar) m_checkpointData = tables().getConfigtab_checkpoints_sysDataST(m_mapID);
    m_checkpointType = m_checkpointData.checkpoint_type;
    chooseMusic();
    AStarMap6SideManger::sharedAStarMap6SideManger()->initMapArrWithMapID(m_mapID);

    for (const char* effect : {"tx_faguang", "tx_zhandoukaishi"})
        QvCommon::AddArmatureResToOpenUi(layerName, effect, 2);
    SkillActionManger::loadEffectWhenWarStart();
    QvCommon::AddSpriteFramesWithFile("skill/skillPlist.plist", true);
    if (!initScreen()) return false;
    takeReplies();
    if (m_warType == StoryWar) m_script = make<StoryScript>(*this);
    initWaves();
    initBackground();
    initCounters();

    if (m_warType == StageWar && m_checkpointType != WorldBossStage && m_checkpointType != ThroneStage) takeRoom();
    if (m_warType == ArenaWar) initPvpHero();
    else if (m_warType == PrisonWar || m_warType == RevoltWar) initPrisonHero();
    else initEnemyHero(m_checkpointData.checkpoint_monsters);
    m_checkpointType == ThroneStage ? initThroneHero() : initSpriteHero();
    // Comes last, because WarLesson expects the sides to stand already. A StoryWar got its
    // StoryScript further up and keeps it. One of the two must be there in the end:
    // pauseAllSprite() calls the script without a check.
    if (!m_script) m_script = make<WarLesson>(*this);
    return true;
}

// Just picks the file name. The last case takes in every stage type that is neither normal nor
// tower, so the throne shares the world boss's music.
void WarScenceLayer::chooseMusic() {
    if (m_warType != StageWar) m_bgMusic = "sound/jjc_bgm.mp3";
    else if (m_checkpointType == NormalStage) m_bgMusic = "sound/warBgmusic.mp3";
    else if (m_checkpointType == TowerStage) m_bgMusic = "sound/tower_bgm.mp3";
    else m_bgMusic = "sound/world_boss_bgm.mp3";
}

// Each wave has one background, and more than three names are cut off: "a.jpg,b.jpg,c.jpg,d.jpg"
// becomes a.png, b.png and c.png. With no names given there is a single wave on map_0301.png.
void WarScenceLayer::initWaves() {
    const std::string& all = m_checkpointData.checkpoint_resource;
    StrSplit::split(all.empty() ? "map_0301.jpg" : all, ",", m_waveBgNames);
    m_waveBgNames.resize(std::min<size_t>(m_waveBgNames.size(), 3));
    for (std::string& name : m_waveBgNames)
        if (const size_t end = name.find(".jpg"); end != name.npos) name.replace(end, 4, ".png");
}

// The screen around the field: buttons, counters, the cards of the heroes.
bool WarScenceLayer::initScreen() {
    for (const char* sheet : {"WarInterface0", "WarInterface_extra"}) QvCommon::AddSpriteFramesWithFile(sheet, false);
    m_warUI = loadLayout("ui/WarInterface.ExportJson");
    if (!m_warUI) return false;
    const Size view = Stage::visible();
    // The design is 720 wide. In a view of 800 this is 40: the layer moves 40 to the right, and
    // the borders start 40 to its left to cover the whole view, with a hole over the field. In a
    // view of 640 it is -40, both sides are cut off, and no borders are needed.
    const float aside = (view.width - 720) / 2;
    if (auto* panel = as<Panel>(m_warUI)) panel->clips = true;
    m_warUI->touchable = false;
    position.x = aside;  // the design's middle is the view's
    add(m_warUI, WarScreen);
    if (aside > 0) {
        auto& borders = make<Shade>(black, 255, view);
        borders.hole = {aside, 0, 720, view.height};
        borders.position.x = -aside;
        add(borders, Borders);
    }

    at("Button_2").tag = 10;
    at("Button_18").tag = 11;
    for (const char* button : {"Button_2", "Button_18", "Button_37"})
        at(button).onTouch = {this, &WarScenceLayer::buttonHeroEvent};

    m_heroCards.takePattern(at("Panel_11"));
    at("Image_61").visible = false;  // the blood of a boss

    m_maskLayer = make<Shade>(black, 178, Size{720, view.height});
    // isCutIn() reads this visibility, so the mask has to start hidden.
    m_maskLayer->visible = false;
    add(m_maskLayer, Mask);
    m_hand = make<PlayerHand>(*this);
    add(m_hand);
    m_skillEffect = make<SkillEffectAction>();
    m_skillEffect->visible = false;
    m_skillEffect->position = {360, 1024};
    // Shrinks in narrow views but never grows: a width of 640 gives about 0.89, a width of 800
    // gives 1.
    m_skillEffect->scale = std::min(1.f, view.width / 720);
    add(m_skillEffect, CutIn);
    return true;
}

void WarScenceLayer::initBackground() {
    for (Link<Image>* const picture : {&m_bgSprite, &m_shockBgSprite}) {
        *picture = make<Image>();
        (*picture)->position = {360, 640};
        // ShakingBackground follows Background in the enum, so it is -49 against -50: when shown,
        // it covers the picture that stands still.
        add(*picture, picture == &m_bgSprite ? Background : ShakingBackground);
    }
    m_shockBgSprite->visible = false;
    showBackground(0);
}
// Counts waves from 0, while m_waveIndex counts from 1. A wave without a picture of its own keeps
// the present one. Both pictures get the same file, so that the shaking one can stand in for the
// other.
void WarScenceLayer::showBackground(size_t wave) {
    if (wave >= m_waveBgNames.size() || m_waveBgNames[wave].empty()) return;
    const std::string file = "map/" + m_waveBgNames[wave];
    QvCommon::AddSpriteResNameToOpenUi(layerName, file);
    for (Image* picture : {m_bgSprite.get(), m_shockBgSprite.get()}) picture->setPicture(file);
}

// What the kind of battle shows, and what the player may do in it.
void WarScenceLayer::initCounters() {
    const bool isStage = m_warType == StageWar;
    at("Image_30_1").visible = isStage && m_checkpointType != WorldBossStage;  // boxes
    at("Image_30_1").at("BitmapLabel_27").setText(0);
    if (m_checkpointType == WorldBossStage) {
        auto& label = make<Text>(words(10385), 28, "mnjzy.ttf");
        label.position = {270, 1130};  // below the bar
        m_bossDamageText = make<Text>("0", 28, "mnjzy.ttf");
        m_bossDamageText->position = {360, 1130};
        m_bossDamageText->colour = {254, 212, 13};
        for (Text* text : {&label, m_bossDamageText.get()}) {
            text->anchor = {0, 0.5f};
            text->outline = 2;
            add(text, 200);
        }
        // Has to be set before showWarTime() below, or the first display would still show the
        // default of 180 seconds.
        m_warTime = 120;
    }
    showWarTime();

    at("Button_2").visible = isStage;
    m_isAutoFight = m_warType == PrisonWar || m_warType == RevoltWar;
    // A stage is locked while its record has fewer than 3 stars: 2 locks it, 3 does not. Of the
    // other battles just the arena is unlocked, so prison and revolt begin in auto fight with the
    // lock on.
    m_isAutoLocked = isStage ? account().getCopyDataWithId(m_mapID).m_stars < 3 : m_warType != ArenaWar;
    showAutoFight();
}

// --- Introduction

void WarScenceLayer::ShowIntroduction() {
    if (m_checkpointType != NormalStage || account().m_skipStageIntro) return gameWarStart();
    auto& dark = make<Shade>(black, 178, Size{720, 1280});
    dark.name = "introduction";
    m_warUI->add(dark, -1);
    const auto cardsTakeTouches = [this](bool they) {
        for (int i = 0; i < m_heroCards.count(); ++i) m_heroCards[i].touchable = they;
    };
    cardsTakeTouches(false);  // a tap on them starts the battle as well
    dark.listen({.began = [] { return true; },
                 .ended = [this, cardsTakeTouches](Node& self, const Touch& touch) {
                     // A touch that ends outside the dark starts nothing, and the introduction
                     // goes on waiting.
                     if (!self.worldBox().contains(touch.point)) return;
                     cardsTakeTouches(true);
                     self.leave();
                     at("Label_tap").visible = false;
                     gameWarStart();
                 },
                 .swallows = false});
    auto& flash = make<Figure>("tx_shifangay");
    flash.position = {360, 640};
    dark.add(flash);
    flash.play("play");
    // After half a second the flash gives way to the boss. The lambda holds dark by reference, so
    // these steps must not outlive it; they run on its own child.
    flash.run(delay(0.5f), hide(), [this, &dark] { showBoss(dark); });
}

// The stage's boss, with a word about the stage.
void WarScenceLayer::showBoss(Node& dark) {
    auto& streak = make<Image>("war_extra_a9.png");
    streak.scale = {2.4f, 2};
    streak.position = {660, 590};
    dark.add(streak);
    auto& band = make<Shade>(black, 200, Size{1000, 200});
    band.position = {0, 560};
    dark.add(band, 1);
    auto& text = make<Text>(m_checkpointData.checkpoint_description, 30, "mnjyy.ttf");
    text.area = {290, 180};  // to the edge of the narrowest view
    text.alignY = 0.5f;
    text.anchor = {0, 0.5f};
    // The band spans 560 to 760, so 660 is its middle. From 350 on, with a width of 290, the text
    // ends at 640.
    text.position = {350, 660};
    dark.add(text, 2);
    // A tap counts even before this, from the moment ShowIntroduction() attached its listener; the
    // label just tells the player so.
    at("Label_tap").visible = true;

    const std::string file =
        "skill/effect/" + tables().getConfigtab_card_attribute_sysDataST(get_boos_id()).hero_half_image;
    QvCommon::AddSpriteResNameToOpenUi(layerName, file);
    auto& boss = make<Image>(file);
    boss.scale = 0.8f;
    boss.anchor = {0.5f, 0};
    boss.position = {175, 560};  // on the band's lower edge
    dark.add(boss, 2);
}

// --- On stage

void WarScenceLayer::onEnter() {
    Node::onEnter();
    UIObjectManger::sharedUIObjectManger()->m_curWarLayer = this;
    name = layerName;
    updateBtnSpeedTexture();  // not before: a battle that is left now sets the speed back
    NewHandManger& guide = *NewHandManger::sharedNewHandManger();
    guide.CheckOpenStoryDialog(m_mapID, 0);
    // The exchange clears the flag while reading it, so that the next battle does not find this
    // story waiting again.
    if (!std::exchange(guide.m_hasStory, false)) return ShowIntroduction();  // at once, or the field would flash before its dark
    gotoNextStoryDialog(guide.m_storyFirstId);
    after(0, &WarScenceLayer::ShowIntroduction);  // once the battle, which stands still meanwhile, goes on
}

void WarScenceLayer::onExit() {
    UIOpenManager::shareUIOpenManager()->m_s_currentTypeToLoadRes = SceneMainCity;
    UIObjectManger::sharedUIObjectManger()->m_curWarLayer = {};
    // showResultScreen() does this as well, but a battle can be left before it has a result, and
    // the event must not call a layer that is gone.
    ObserverManger::shareObserverManger()->unregisterCallBackEvent("sendWarResult", this,
                                                                   &WarScenceLayer::sendWarResult);
    // The speed belongs to the stage, not to the battle, and would otherwise carry over to the
    // next scene.
    Stage::setSpeed(1);
    Box2dWordManger::destroyInstance();
    Node::onExit();
}
