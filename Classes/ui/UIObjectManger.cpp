#include "ui/UIObjectManger.h"

#include "app/notYet.h"
#include "screens/lineup/UiCamp.h"
#include "screens/pve/UICopyMain.h"
#include "screens/pve/UIshijieditu1.h"
#include "ui/Shorthand.h"
#include "ui/UIShowMsg.h"

#include <map>

namespace {

const std::map<std::string, BaseUILayer::Creator> screens = {
    {"UICopyMain", &UICopyMain::createFromManger},
    {"UIshijieditu1", &UIshijieditu1::createFromManger},
    {"UiCamp", &UiCamp::createFromManger},
};

}  // namespace

UIObjectManger* UIObjectManger::sharedUIObjectManger() {
    static UIObjectManger& one = *new UIObjectManger;
    return &one;
}

void UIObjectManger::GotoAssignUi(const std::string& name, Object* conf, Node* parent) {
    const auto found = screens.find(name);
    BaseUILayer* screen = nullptr;
    const int arenaLevel = tables().getConfigtab_system_open_sysDataST(8110).open_num;
    if (name == "UICompetitive" && arenaLevel > account().getUserLeve())
        screen = UIShowMsg::showMsg(words(10010) + std::to_string(arenaLevel) + words(10011), 1.5f);
    else if (found != screens.end()) screen = found->second(conf);
    else notYet(name, true);
    if (parent) parent->add(screen);
}
