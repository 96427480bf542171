/*
 * Always logs, adds the message to the stage only on request, and answers false either way.
 */
#include "app/notYet.h"

#include "engine/stage.h"
#include "ui/Shorthand.h"
#include "ui/UIShowMsg.h"

bool notYet(const std::string& what, bool wouldOpenScreen) {
    log("[ notYet ] %s", what);
    if (wouldOpenScreen) Stage::add(UIShowMsg::showMsg(words(10030), 1.5f), 3001);
    return false;
}
