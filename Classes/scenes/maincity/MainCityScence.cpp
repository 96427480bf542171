/*
 * Builds the city screen and keeps what it shows up to date. init lays out map, buildings and
 * walkers, sets up the replies and asks for the status half a second later; onEnter starts the
 * timers, registers for pushes and fills the player's block, and onExit ends the registration.
 * Timers and data changes lead to setUserDataText, which reads everything afresh from the account
 * and keeps no copy. As the layout can be taken away while timers still run, the methods that
 * write to widgets on such a call first ask isLeft.
 */
#include "scenes/maincity/MainCityScence.h"

#include "app/LocalUserDataManger.h"
#include "app/ObserverManger.h"
#include "app/TimeUtil.h"
#include "engine/clock.h"
#include "engine/sound.h"
#include "engine/stage.h"
#include "scenes/maincity/UICityLeveUp.h"
#include "state/Shorthand.h"
#include "ui/UIIgnoreNewHand.h"
#include "ui/UIObjectManger.h"

// Static, so that it outlives the scene: a city that is created again after midnight still notices
// the change. Zero stands for "no day seen yet", which no day of a month can be.
int MainCityScence::m_lastDay = 0;

bool MainCityScence::init() {
    m_uiName = name = "MainCityScence";
    log("MainCityScence::init..");
    // Comes before buttonLoad, which makes figures from the effects named there.
    loadRes();
    if (!openLayout("MainCity", {.darkens = false, .comesBack = false, .uiopen = false, .uiclose = false})) return false;
    initWidgets();
    initHeroWalk();
    buttonLoad();
    takeReplies();
    listenKeys({.released = [](int) { QvCommon::sdkExit(); }});

    ObserverManger& events = *ObserverManger::shareObserverManger();
    events.registerCallBackEvent("userDataChange", this, &MainCityScence::onUserDataChange);
    events.registerCallBackEvent("mainTeamChange", this, &MainCityScence::onMainTeamChange);
    // Whether the city has been left is asked when the time is up, not when the timer is set,
    // since a battle may begin in between.
    after(0.5f, [this] {
        if (!isLeft()) load();
    });
    return true;
}

// Only sends the question. The answer arrives at the CP_LOAD_STATUS reply that takeReplies has set
// up, and that one refreshes all red points.
void MainCityScence::load() { ask(client_protocol::CP_LOAD_STATUS); }

void MainCityScence::loadRes() {
    QvCommon::AddSpriteFramesWithFile("main_extra_extra", false);
    for (const char* effect : {"tx_zchuoyan", "tx_zczhengzan", "tx_zcgonghui", "tx_jinyuqi", "tx_zctouying", "tx_zfire"})
        QvCommon::AddArmatureResToOpenUi(m_uiName, effect, 2);
}

void MainCityScence::initWidgets() {
    QvCommon::AddSpriteResNameToOpenUi(m_uiName, "bg/bg_zcj.png");
    // Holds for windows more than 1.6 times as high as wide: 720 by 1280 is about 1.78 and
    // qualifies, 800 by 1280 is just 1.6 and does not.
    if (Stage::window().height > Stage::window().width * 1.6f) {
        as<Panel>(m_layout)->clips = false;  // or its edges would show
        m_layout->position.x += 1;
        m_layout->setSize({m_layout->size().width - 2, m_layout->size().height});
    }
    auto& city = at<ScrollArea>("ScrollView_43");
    // The middle copy has to come first, because the break below ends the loop after it on narrow
    // displays. With an inner width and a picture width of 1000 the copies are placed at x 500,
    // -500 and 1500; the outer two are flipped so that equal edges meet at the seams.
    for (const int side : {0, -1, 1}) {  // beyond its edges, which wide displays show, it goes on mirrored
        auto& ground = make<Image>("bg/bg_zcj.png");
        ground.name = "test_bg";
        ground.position = {city.innerSize().width / 2 + float(side) * ground.size().width, 800};
        ground.flipX = side != 0;
        city.add(ground, -1);
        if (Stage::visible().width < 720) break;
    }
    city.scrollTo(30);  // so that no building begins behind a bar
    setCloudy();
}

void MainCityScence::setCloudy() {
    QvCommon::AddSpriteResNameToOpenUi(m_uiName, "ui/tx/cloudy.png");
    auto& cloud = make<Image>("ui/tx/cloudy.png");
    cloud.position = {-300, 1200};
    m_layout->add(cloud, 1281);
    // Four legs of 20 seconds make a round of 80. The last leg ends where the cloud was first
    // placed, so the next round begins without a jump.
    cloud.run(times(1000, goTo({1000, 1000}, 20), goTo({-300, 600}, 20), goTo({1000, 300}, 20), goTo({-300, 1200}, 20)));
}

// The figure becomes a child of the building: it moves and hides with it, place is in the
// building's own coordinates, and z orders it only among the building's children.
Figure& MainCityScence::effect(const char* name, Node& building, Point place, int z, float scale) {
    auto& figure = make<Figure>(name);
    figure.position = place;
    figure.scale = scale;
    figure.play(0);
    building.add(figure, z);
    return figure;
}

// Lower buildings stand in front of higher ones.
void MainCityScence::buttonLoad() {
    // The negative values are codes and not depths. Kept leaves the z from the layout as it is,
    // the other three have it worked out from the building's position, and a value from zero up in
    // the table is used as it stands.
    enum Depth { Kept = -1, ByFoot = -2, ByMiddle = -3, ByRoof = -4 };
    static const struct { const char* name; int z; } buildings[] = {
        {"Button_34", 1600},     {"Button_34_0", 1600},   {"Button_31_0", ByFoot}, {"Button_31_0_1", ByFoot}, {"Button_35", ByFoot},
        {"Button_31", ByFoot},   {"Button_40", ByRoof},   {"Button_33", ByMiddle}, {"Button_39", ByFoot},     {"Button_38", Kept},
        {"Button_37", 1600},     {"Button_26", Kept},     {"Button_30", 2000},     {"Button_29", Kept},       {"Button_28", Kept},
        {"Button_27", 1600},     {"jingbi", 20001},       {"zhuansji", 20001},     {"Button_17", Kept},       {"tili", 20001},
        {"Button_24", 2000},     {"Button_23", 2000},     {"Button_25", 2000},     {"Button_54", 1600},       {"Button_36", 2000},
        {"Button_41", 2000}};
    for (const auto& [name, z] : buildings) {
        Widget& building = at(name);
        // A building at y 600 with a height of 200 has half 100 and foot 1000, which gives 1100
        // for ByFoot, 1000 for ByMiddle and 900 for ByRoof. A greater y makes z smaller, so what
        // stands higher on the map is drawn behind. The 1600 is also what sortByDepth counts from
        // for the heroes; change both together.
        const float half = building.size().height / 2, foot = 1600 - building.position.y;
        if (z >= 0) building.z = z;
        else if (z != Kept) building.z = int(z == ByFoot ? foot + half : z == ByRoof ? foot - half : foot);
        building.touchable = true;
        building.onTouch = {this, &MainCityScence::buttonEvent};
    }
    at("Button_24_0").z = 20001;
    at("Button_25").visible = false;

    effect("tx_jinyuqi", at("Button_40"), {140, 132}, 0);
    effect("tx_zcgonghui", at("Button_33"), {85, 0}, 0);
    effect("tx_zchuoyan", at("Button_39"), {150, 255}, 0);
    effect("tx_zfire", at("Button_31_0"), {128, 180}, 422220);
    effect("tx_zczhengzan", at("Button_37"), {85, 93}, 0);
    const std::pair<const char*, float> shadows[] = {{"Button_39", 1.2f}, {"Button_37", 1.3f}, {"Button_54", 1}};
    for (const auto& [name, scale] : shadows) effect("tx_zctouying", at(name), {at(name).size().width / 2, -30}, 0, scale);
}

void MainCityScence::onEnter() {
    Screen::onEnter();
    account().growEnergy();  // time in battles counts as well
    every(1, &MainCityScence::updateEnergy);
    every(0.5f, &MainCityScence::tellOfNewLevel);
    // With first at 0 the day is compared on arrival and not a second later.
    every(1, &MainCityScence::noticeNewDay, {.first = 0});
    QvCommon::submit_extend_data(3);
    // Set while the city is on stage and cleared in onExit, so that others who use the pointer
    // must expect null in between.
    UIObjectManger::sharedUIObjectManger()->m_curMainCity = this;
    ClientSocketManger::sharedClientSocketManger()->registerFromServerPushDataCallBack(this);
    Music::play("sound/maincitymusic.mp3");
    if (LocalUserDataManger& user = *LocalUserDataManger::shareLocalUserDataManger(); user.isFirstStart()) {
        user.setFirstStart();
        add(UIIgnoreNewHand::create(), 2000);
    }
    // Needed here because updateEnergy writes the texts only when growEnergy reports a change.
    setUserDataText();
}

// Goes by the server's clock, so changing the time on the device does not make a new day. Days are
// compared for being different, not greater, so the step from 31 to 1 counts too.
void MainCityScence::noticeNewDay() {
    const int today = Clock::local(TimeUtil::getServerSeconds()).day;
    if (m_lastDay && m_lastDay != today) QvCommon::UpdateDataWhenTimeout();
    m_lastDay = today;
}

void MainCityScence::onExit() {
    ClientSocketManger::sharedClientSocketManger()->unregisterFromServerPushDataCallBack(this);
    ObserverManger& events = *ObserverManger::shareObserverManger();
    events.unregisterCallBackEvent("userDataChange", this, &MainCityScence::onUserDataChange);
    events.unregisterCallBackEvent("mainTeamChange", this, &MainCityScence::onMainTeamChange);
    UIObjectManger::sharedUIObjectManger()->m_curMainCity = nullptr;
    Screen::onExit();
}

void MainCityScence::updateEnergy() {
    if (account().growEnergy()) setUserDataText();
}

void MainCityScence::setUserDataText() {
    if (isLeft()) return;
    const AccountDataManger& player = account();
    at("Image_19").setPicture(QvCommon::getIconStr(player.m_figure));
    showVip(at("Image_30"), player.getUserVipLevel());
    at("Label_56").setText(player.m_name);
    at("Label_58_0").setText(player.getUserLeve());
    // BitmapLabel_6 exists under tili and under zhuansji, so the label has to be looked up within
    // its own parent.
    at("tili").at("BitmapLabel_6").setText("%d/%d", player.getUserEnergy(), player.m_energyLimit);
    at("jingbi").at("BitmapLabel_6_0").setText(player.m_gold);
    at("zhuansji").at("BitmapLabel_6").setText(player.m_diamond);
}

void MainCityScence::onUserDataChange(std::string, Object* payload) {
    if (isLeft()) return;
    setRedPoint();
    const int kind = numberOf(payload);
    // The red points follow each change that is reported, the texts only these four kinds.
    if (kind == 1 || kind == 2 || kind == 3 || kind == 10) setUserDataText();
}

// Once the player has looked at what he has won.
void MainCityScence::tellOfNewLevel() {
    // m_prevLevel is the level the player was last told of. While one of the popups below is open
    // nothing is changed, so the next call, half a second later, tries again. Two levels gained
    // meanwhile, say from 7 to 9, give one popup that covers both.
    AccountDataManger& player = account();
    if (isLeft() || player.m_prevLevel >= player.getUserLeve()) return;
    // UICityLeveUp is in the list itself, so that a further rise waits until the player has closed
    // the first popup.
    for (const char* popup : {"UIMopUpResults", "UITaskReward", "UITavernShowHero", "UICityLeveUp"})
        if (isOpen(popup)) return;
    // Must come before m_prevLevel is moved up: the popup is given the old level and would
    // otherwise compare the new one with itself.
    scene()->add(UICityLeveUp::create(player.m_prevLevel), 2000);
    player.m_prevLevel = player.getUserLeve();
}
