#pragma once

#include "engine/widget.h"
#include "net/SocketReciveDelegate.h"

#include <functional>
#include <map>

class BaseUILayer;

// A feature that opens at a level or after a stage, with the lessons about it.
struct OpenNewHandST {
    int id = 0, open_num = 0, pupilguide_id1 = 0, pupilguide_id2 = 0, index = 0;
};

// The new player's guide: its step, the features that have opened, and the conversations that are due. What a step shows is
// the business of its screen, which asks for the step here and says what follows.
class NewHandManger : public engine::Object, public SocketReciveDelegate {
public:
    using TouchCallback = engine::Handler<void(engine::Widget* sender, engine::TouchPhase phase)>;
    using DialogCallback = engine::Handler<void(int id)>;
    static NewHandManger* sharedNewHandManger();
    static void destroyInstance();
    bool init();

    // --- steps. Each is told to the server
    int m_tid = 0;             // the present one
    int m_subStep = 0;
    bool m_isNewHand = true;
    bool m_isIgnoreGuide = false;
    bool m_isSkipStory = false;  // nothing sets it
    void gotoNewHandStepWithNull(int step);
    void gotoNewHandStep(int step, DialogCallback callback);                                       // says something
    void gotoNewHandStepWithBtn(int step, engine::Widget* button, TouchCallback callback, bool handMode,
                                engine::Node* layer = nullptr);                                    // points at a button
    void gotoNewHandStepWithBtnNoAll(int step, engine::Widget* button, TouchCallback callback, engine::Node* layer, bool,
                                     bool noAll);
    void gotoNewHandStepWithBtnNoMake(int step, engine::Widget* button, TouchCallback callback);
    void gotoNewHandStepWithRect(int step, const engine::Box& rect, TouchCallback callback, bool handMode);
    void SendMsgSyncMoudule(int step);
    void setStepFromNet(int newbies, int module, bool);
    bool getIgnoreForceGuide() const;
    void reciveDataHandler(std::string& body, int cmd, bool isPush) override;

    // --- features: bit i stands for row 8100 + i
    int moudle = 0;            // those whose lessons are done
    void setNewHandOpenCondition(int module);
    bool getNewHandOpenCondition(int module) const;
    void setNewHandCompleteType(int module, bool done);

    // --- conversations. Who plays them clears m_hasStory first
    bool m_hasStory = false;
    int m_storyFirstId = 0, m_storyLastId = 0;
    void CheckOpenStoryDialog(int stageId, int trigger);            // 0: the battle begins, 1: it is won
    void CheckOpenStoryDialogByOpenId(int conversationId, int trigger);
    void gotoNewStoryStep(int lineId, DialogCallback callback);
    void tellStory(engine::Node& screen);                           // the one that is due, if any

    // --- entering the game
    void GotoMainCity();       // or the opening story, for who comes for the first time
    bool IsGotoStoryScene();
    void beginLessons();

    static void closeAllSenceUI();
    static void closeUIWithUIName(const std::vector<std::string>& names);
    void prloadEffectName(const std::string& file);

private:
    void onUiClose(std::string name, engine::Object* screen);
    void onCopyWin(std::string name, engine::Object* stage);
    void onCityLeveUpEvent();
    static void goOnAt(const std::string& screen);
    bool isActive() const;
    void stepTo(int step);
    void show(int step, const std::function<BaseUILayer*()>& create, engine::Node* layer = nullptr);

    std::map<int, OpenNewHandST> m_levelOpenMap, m_stageOpenMap;
    int m_openCondition = 0;   // the bit of the feature that opened last
    std::string m_pupil;       // the account that entered the game last
    engine::Link<BaseUILayer> m_shown;  // the present mask or dialogue
    std::vector<std::string> m_effectList;
};
