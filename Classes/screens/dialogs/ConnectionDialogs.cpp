// What the player sees of the connection: waiting, errors, and that it is lost or back.
#include "engine/stage.h"
#include "net/ClientSocketManger.h"
#include "screens/dialogs/UIerroMsg.h"
#include "screens/dialogs/UIPrompt.h"
#include "screens/hero/UIHeroSkill.h"
#include "state/Shorthand.h"
#include "ui/UIJiaZaiEmpty.h"
#include "ui/UIlianjieshibai.h"
#include "ui/UIShowMsg.h"

namespace {

// Ascending on purpose: the waiting overlay covers an error, the dialog of a lost connection
// covers both, and the toast of a restored one comes on top.
constexpr int errorZ = 2001, waitingZ = 3000, failedZ = 3001, reconnectedZ = 3002;
constexpr const char* waitingName = "UIJiaZaiEmpty";

// These four codes also lie in the rows of UIerroMsg, but this switch catches them first. Their
// neighbours still get the plain dialog: 11005 goes to UIerroMsg.
BaseUILayer* dialogOf(int eno) {
    switch (eno) {
    case 11002: return UIPrompt::create_coin();
    case 11003: return UIPrompt::create_diamond();
    case 11004: return UIPrompt::create_energy();
    case 11501: return UIPrompt::create_mop_up();
    default: return UIerroMsg::create(eno);
    }
}

void toast(int text, int z) { Stage::add(UIShowMsg::showMsg(words(text), 1.5f), z); }

}  // namespace

// The coin hook runs even without a scene; just the dialog needs one.
void ClientSocketManger::showError(int eno) {
    if (eno == ERROR_NO_COIN) UIHeroSkill::ActionWhenCoinError();
    if (Stage::scene()) Stage::add(dialogOf(eno), errorZ);
}

void ClientSocketManger::showLost() {
    if (Stage::scene()) Stage::add(UIlianjieshibai::create(0), failedZ);
}

// isBack counts only once the state is Connected. In every other state the dialog of the lost
// connection appears, and Failed adds a toast at the same height, after it.
void ClientSocketManger::showState(bool isBack) {
    if (m_state != EventType::Connected) {
        showLost();
        if (m_state == EventType::Failed && Stage::scene()) toast(10393, failedZ);
        return;
    }
    if (Stage::scene())
        for (Node* one : Stage::scene()->children())  // pressed now, they would cut the new connection
            if (auto* dialog = as<UIlianjieshibai>(one)) dialog->close();
    if (isBack && Stage::scene()) toast(10394, reconnectedZ);
    removeJiaZaiAction();
}

void ClientSocketManger::showJiaZaiAction() {
    Scene* const scene = Stage::scene();
    if (!scene) return log("[ ClientSocketManger::showJiaZaiAction ]error : no runningScene..");
    // The name given below is what makes the overlay unique: a second call finds it and adds
    // nothing, and removeJiaZaiAction() looks for the same name.
    if (scene->child(waitingName)) return;
    BaseUILayer* const overlay = UIJiaZaiEmpty::create(0.5f, false);
    if (overlay) overlay->name = waitingName;
    scene->add(overlay, waitingZ);
}
// Does nothing when no overlay is up, so showState() may call it without knowing whether one was
// shown.
void ClientSocketManger::removeJiaZaiAction() {
    Scene* const scene = Stage::scene();
    if (!scene) return log("[ ClientSocketManger::removeJiaZaiAction ]error : no runningScene..");
    if (auto* const overlay = scene->child<BaseUILayer>(waitingName)) overlay->close();
}
