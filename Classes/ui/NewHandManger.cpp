/*
 * Leads a new player through numbered steps and decides which lesson or conversation comes next.
 * Screens display a step through show, which keeps one mask or dialogue at a time, stores the step
 * in m_tid and sends it to the server. The events "uiclose" and "copywin" move things on: a closed
 * screen hands over to another by goOnAt, and a new level or a won stage may open a feature with
 * its lessons. Screens look for step m_tid + 1, so a lesson is prepared by setting m_tid one below
 * it.
 */
#include "ui/NewHandManger.h"

#include "app/ObserverManger.h"
#include "config/StrSplit.h"
#include "engine/files.h"
#include "engine/sound.h"
#include "engine/stage.h"
#include "net/ClientSocketManger.h"
#include "state/Shorthand.h"
#include "ui/Scenes.h"
#include "ui/UIduihuazuo.h"
#include "ui/UIMaskLayer.h"

#include <algorithm>

namespace {

Hold<NewHandManger> s_instance;

// Only the low byte of the module counts, and places from 32 on get no bit: 3 gives 8, 259 gives 8
// too, 40 gives 0.
int bitOf(int module) {
    const int place = module & 0xff;
    return place < 32 ? int(1u << place) : 0;
}

}  // namespace

NewHandManger* NewHandManger::sharedNewHandManger() {
    if (!s_instance) {
        s_instance = make<NewHandManger>();
        s_instance->init();
    }
    return s_instance;
}
void NewHandManger::destroyInstance() { s_instance = nullptr; }

bool NewHandManger::init() {
    ObserverManger& events = *ObserverManger::shareObserverManger();
    events.registerCallBackEvent("uiclose", this, &NewHandManger::onUiClose);
    events.registerCallBackEvent("copywin", this, &NewHandManger::onCopyWin);
    for (int i = 0; i < tables().system_open_sys.count(); ++i) {
        const auto row = tables().getConfigtab_system_open_sysDataST(8100 + i);
        const OpenNewHandST opening{row.id, row.open_num, row.pupilguide_id1, row.pupilguide_id2, i};
        // A later row with the same open_num replaces the earlier one. Rows opened by level count
        // only if they have a second lesson id.
        if (row.open_type == 2) m_stageOpenMap[row.open_num] = opening;
        else if (row.open_type == 1 && row.pupilguide_id2 > 0) m_levelOpenMap[row.open_num] = opening;
    }
    return true;
}

// --- steps

bool NewHandManger::isActive() const {
    if (!m_isNewHand) log("m_isNewHand is false");
    return m_isNewHand;
}

void NewHandManger::stepTo(int step) {
    m_tid = step;
    SendMsgSyncMoudule(step);
}

void NewHandManger::gotoNewHandStepWithNull(int step) {
    if (isActive()) stepTo(step);
}
void NewHandManger::gotoNewHandStep(int step, DialogCallback callback) {
    log("NewHandManger::gotoNewHandStep() m_tid:%d", m_tid);
    show(step, [&] { return UIduihuazuo::create(step, callback); });
}
void NewHandManger::gotoNewHandStepWithBtn(int step, Widget* button, TouchCallback callback, bool handMode, Node* layer) {
    show(step, [&] { return UIMaskLayer::createWithButton(button, callback, handMode); }, layer);
}
void NewHandManger::gotoNewHandStepWithBtnNoAll(int step, Widget* button, TouchCallback callback, Node* layer, bool, bool noAll) {
    show(step, [&] { return UIMaskLayer::createWithButtonNoAll(button, callback, noAll); }, layer);
}
void NewHandManger::gotoNewHandStepWithBtnNoMake(int step, Widget* button, TouchCallback callback) {
    show(step, [&] { return UIMaskLayer::createWithButtonNoMask(button, callback); });
}
void NewHandManger::gotoNewHandStepWithRect(int step, const Box& rect, TouchCallback callback, bool handMode) {
    show(step, [&] { return UIMaskLayer::createWithRect(rect, callback, handMode); });
}

// One thing at a time: a second mask over the first would outlive the press that ends it.
void NewHandManger::show(int step, const std::function<BaseUILayer*()>& create, Node* layer) {
    if (!isActive()) return;
    const bool isShown = m_shown && m_shown->scene();
    if (isShown && m_tid == step) return;
    if (isShown) m_shown->close();
    m_shown = create();
    if (layer) layer->add(m_shown, 100);
    else if (m_shown) Stage::add(m_shown, m_shown->z);
    stepTo(step);
}

void NewHandManger::SendMsgSyncMoudule(int step) {
    Cmd::Newbies message;
    // The whole mask of finished features goes along with the step, so a change to moudle has to
    // come before the step that reports it.
    message.set_newbies(step);
    message.set_module(moudle);
    ClientSocketManger::sharedClientSocketManger()->send(message.SerializeAsString(), client_protocol::CP_NEWBIES, this);
    QvCommon::LogToFile("同步新手：: newbies = " + std::to_string(step) + " moudle = " + std::to_string(moudle));
}

void NewHandManger::reciveDataHandler(std::string& body, int cmd, bool isPush) {
    Cmd::Newbies message;
    if (!isPush && cmd == client_protocol::CP_NEWBIES && readMessage(message, body, cmd))
        setStepFromNet(message.newbies(), message.module(), false);
}
void NewHandManger::setStepFromNet(int, int, bool) { log("[NewHandManger::setStepFromNet] .."); }

bool NewHandManger::getIgnoreForceGuide() const { return m_isIgnoreGuide || Settings::flag("ignore_newhand"); }

// --- features

void NewHandManger::setNewHandOpenCondition(int module) {
    m_openCondition = bitOf(module);
    log("%s:%x", "新手条件情况", m_openCondition);
}
bool NewHandManger::getNewHandOpenCondition(int module) const {
    // m_openCondition holds one feature at a time, since setNewHandOpenCondition replaces it; a
    // module without a bit is never open.
    return !(moudle & bitOf(module)) && (m_openCondition & bitOf(module));
}
void NewHandManger::setNewHandCompleteType(int module, bool done) {
    // A negative number could otherwise hit a bit: -256 has the low byte 0 and would stand for
    // module 0.
    if (module < 0) return;
    moudle = done ? moudle | bitOf(module) : moudle & ~bitOf(module);
    log("%s :%x", "【新手完成情况】", moudle);
}

// --- from one screen to the next

static const std::string mainCity = "MainCityScence";

// Once what is being closed has gone.
void NewHandManger::goOnAt(const std::string& name) {
    // Nothing happens if the screen is not open. If it is, showNewHandUI looks for step m_tid + 1
    // there.
    auto* const screen = as<LayoutScreen>(QvCommon::getUiPtrByName(name));
    if (screen) screen->run([screen] { screen->showNewHandUI(); });
}

void NewHandManger::onUiClose(std::string, Object* screen) {
    static const struct { std::string_view closed; int step; std::string next; } ways[] = {
        {"UITavernShowHero", 8778, "UiHeroSet"},  {"UITavernBuyTen", 8731, "UITavernThree"},   {"UITavernThree", 8732, mainCity},
        {"UiCamp", 8740, mainCity},               {"UiCamp", 8788, mainCity},                  {"UITask", 8847, mainCity},
        {"UIHeroStarUpOK", 8855, "UIHeroDetails"}, {"UIHeroStarUpOK2", 8807, "UIHeroDetails"}, {"UITaskReward", 8845, "UITask"},
        {"UIHeroSkill", 8813, mainCity}, {"UIHeroDetails", 8856, mainCity}};
    const auto* closed = as<BaseUILayer>(screen);
    if (!closed) return;
    const std::string& name = closed->m_uiName;
    if (name == "UIRecharge") log("%s", words(80001));
    if (name == "UITask") log("%s", words(80002));
    if (!m_isNewHand) return;
    // Screen and step must both fit: UiCamp closed at 8740 leads to the main city, at 8741 it
    // matches no row and the cases below are tried.
    for (const auto& way : ways)
        if (way.closed == name && way.step == m_tid) return goOnAt(way.next);

    if (name == "UICityLeveUp") onCityLeveUpEvent();
    else if (name == "UiCamp" && m_tid == 8882 && m_subStep == 2) {
        // The substep moves on first, so closing UiCamp again does not repeat this. The arena gets
        // m_tid itself, 8882, and not the step after it.
        m_subStep = 3;
        if (auto* const arena = as<LayoutScreen>(QvCommon::getUiPtrByName("UICompetitive"))) arena->gotoNextNewHandStep(m_tid);
    }
    else if (name == "UIHeroEquipIntensify") goOnAt(mainCity);
    else if (name == "UiHeroSet" && m_tid == 8754) {
        closeAllSenceUI();
        goOnAt(mainCity);
    } else if (name == "UIHeroDetails" && m_tid == 8783) {
        // Nothing is shown for 8784; it is passed over so that the main city looks for 8785.
        stepTo(8784);
        goOnAt(mainCity);
    } else if (name == "UITavernShowHero" && m_tid == 8730) {
        // Showing this sets m_tid to 8731, so when the callback closes UITavernBuyTen the table
        // above leads on to UITavernThree.
        gotoNewHandStep(8731, {this, [] { closeUIWithUIName({"UITavernBuyTen"}); }});
    } else if (name == "UITaskReward" && m_tid == 8774) {
        gotoNewHandStep(8775, {this, [] {
            closeAllSenceUI();
            goOnAt(mainCity);
        }});
    }
}

// A level may open a feature; else the lesson goes on that the popup has interrupted.
void NewHandManger::onCityLeveUpEvent() {
    const auto opened = m_levelOpenMap.find(account().getUserLeve());
    if (opened == m_levelOpenMap.end()) {
        if (m_tid == 8760 || m_tid == 8794 || m_tid == 8819 || m_tid == 8836) goOnAt("UICopyMain");
        if (m_tid == 8722) goOnAt(mainCity);
        return;
    }
    if (moudle & bitOf(opened->second.index)) return;
    // If pupilguide_id1 is 8800, m_tid becomes 8799 and the main city looks for 8800.
    m_tid = opened->second.pupilguide_id1 - 1;
    setNewHandOpenCondition(opened->second.index);
    closeAllSenceUI();
    goOnAt(mainCity);
}

void NewHandManger::onCopyWin(std::string, Object* payload) {
    constexpr int neverLed = 9;
    const int stage = numberOf(payload);
    const auto opened = m_stageOpenMap.find(stage);
    if (m_isNewHand && opened != m_stageOpenMap.end()) {
        const OpenNewHandST& it = opened->second;
        // A stage that opens a feature starts its lessons and skips its own story; row 8109 and
        // features already done fall through to the story.
        if (it.index != neverLed && !(moudle & bitOf(it.index))) {
            stepTo(it.pupilguide_id1 - 1);
            return setNewHandOpenCondition(it.index);
        }
    }
    CheckOpenStoryDialog(stage, 1);
}

// --- conversations

void NewHandManger::CheckOpenStoryDialog(int stageId, int trigger) {
    if (stageId < 400000) return;
    const std::string stories = tables().getConfigtab_checkpoints_sysDataST(stageId).checkpoint_story_trigger_type;
    // The column may list several ids, as in 8201,8203. A part that is no number becomes 0, which
    // the range check of the next method turns away.
    for (const std::string& story : StrSplit::split(stories, ",")) CheckOpenStoryDialogByOpenId(std::atoi(story.c_str()), trigger);
}

void NewHandManger::CheckOpenStoryDialogByOpenId(int id, int trigger) {
    if (id < 8200 || id >= 8200 + tables().synopsis_allocation.count()) return;
    const std::string key = account().m_uid + "_story";
    // Each account keeps one number whose bits tell the conversations already used: 8203 has bit
    // 3, value 8.
    const int shown = Settings::number(key), bit = bitOf(id - 8200);
    if (shown & bit) return;
    const auto story = tables().getConfigtab_synopsis_allocationDataST(id);
    // The trigger stands at the first line of the conversation. It is checked before the bit is
    // set, so that one meant for the victory is not used up when the battle begins.
    if (tables().getConfigtab_synopsis_dataDataST(story.dialogue_start_id).synopsis_trigger_type != trigger) return;
    Settings::setNumber(key, shown | bit);
    m_hasStory = true;
    m_storyFirstId = story.dialogue_start_id;
    m_storyLastId = story.dialogue_end_id;
}

void NewHandManger::gotoNewStoryStep(int lineId, DialogCallback callback) {
    Stage::add(UIduihuazuo::createStoryDialog(lineId, callback), 2001);
}

// Each dialogue's callback shows the next line, up to and including m_storyLastId: from 10 to 12
// makes three.
static void tellFrom(Node& screen, int line) {
    NewHandManger& guide = *NewHandManger::sharedNewHandManger();
    if (line <= guide.m_storyLastId) guide.gotoNewStoryStep(line, {&screen, [&screen, line] { tellFrom(screen, line + 1); }});
}
void NewHandManger::tellStory(Node& screen) {
    // The flag is cleared before the telling starts, so a second call does not play it again.
    if (std::exchange(m_hasStory, false)) screen.run([&screen, first = m_storyFirstId] { tellFrom(screen, first); });
}

// --- entering the game

bool NewHandManger::IsGotoStoryScene() {
    // Asking also counts: every call adds one login, so ask once per entry. The first finds 0,
    // returns true and keeps the guide; the second finds 1, returns false and has the guide
    // ignored.
    const std::string key = account().m_uid + "_loginCount";
    const int before = Settings::number(key);
    Settings::setNumber(key, before + 1);
    m_isIgnoreGuide = before > 0;
    return before < 1;
}

void NewHandManger::GotoMainCity() {
    log("NewHandManger::GotoMainCity..");
    if (std::exchange(m_pupil, account().m_uid) != account().m_uid) {  // the lessons of another account are over
        m_tid = m_subStep = moudle = m_openCondition = 0;
        m_hasStory = false;
    }
    QvCommon::ResetOpenedUiData();
    if (!IsGotoStoryScene()) return QvCommon::LoadingScene(SceneMainCity, 0, 0, true);
    auto& scene = make<Scene>();
    scene.add(Scenes::story());
    Stage::show(scene);
}

void NewHandManger::beginLessons() {
    // Module 0 is marked first because the step sent below carries the mask, here with bit 0 set.
    setNewHandCompleteType(0, true);
    setNewHandOpenCondition(1);
    gotoNewHandStepWithNull(8700);
}

// --- helpers of the screens

void NewHandManger::closeAllSenceUI() { QvCommon::CloseAllOpenedUi(""); }
void NewHandManger::closeUIWithUIName(const std::vector<std::string>& names) {
    for (const std::string& name : names) QvCommon::CloseUiByName(name);
}
void NewHandManger::prloadEffectName(const std::string& file) {
    if (std::ranges::find(m_effectList, file) != m_effectList.end()) return;
    m_effectList.push_back(file);
    Sound::preload(file);
}
