#include "ui/UIObjectManger.h"

#include "app/notYet.h"
#include "screens/lineup/UiCamp.h"
#include "screens/pve/UICopyMain.h"
#include "screens/pve/UIshijieditu1.h"
#include "ui/Shorthand.h"
#include "ui/UIShowMsg.h"

#include <map>

namespace {

constexpr BaseUILayer::Creator later = nullptr;  // does not stand yet

const std::map<std::string, BaseUILayer::Creator> screens = {
    {"UICompetitive", later},  {"UICopyMain", &UICopyMain::createFromManger},    {"UIDevilExchange", later}, {"UITask2", later},
    {"UIxiangqing", later},    {"UIshouliedadian1", later}, {"UICompExchange", later}, {"UIDevilTower", later},
    {"UITavernThree", later},  {"UIShijieBoss", later},  {"UIHeroEquipIntensify", later}, {"UITask", later},
    {"UIPrison", later},       {"UiHeroSet", later},     {"UIWarehouse", later},     {"UiCamp", &UiCamp::createFromManger},
    {"UIThrone", later},       {"UIshijieditu1", &UIshijieditu1::createFromManger}, {"UIWarehouseC06", later},  {"UIWarehouseC01", later},
    {"UIHeroDetails", later},
    // Only the main city opens these.
    {"UIActivity", later},     {"UIChatscreen", later},  {"UIGemForGold", later},    {"UILv2Cope01", later},
    {"UILv2Cope02", later},    {"UIMailBox", later},     {"UIMarket01", later},      {"UIRecharge", later},
    {"UIRegister", later},     {"UIUserDetails", later}, {"UIyingxiongpu", later},
};

}  // namespace

UIObjectManger* UIObjectManger::sharedUIObjectManger() {
    static UIObjectManger& one = *new UIObjectManger;
    return &one;
}

void UIObjectManger::GotoAssignUi(const std::string& name, Object* conf, Node* parent) {
    const auto found = screens.find(name);
    if (found == screens.end()) return;
    BaseUILayer* screen = nullptr;
    const int arenaLevel = tables().getConfigtab_system_open_sysDataST(8110).open_num;
    if (name == "UICompetitive" && arenaLevel > account().getUserLeve())
        screen = UIShowMsg::showMsg(words(10010) + std::to_string(arenaLevel) + words(10011), 1.5f);
    else if (found->second) screen = found->second(conf);
    else notYet(name, true);
    if (parent) parent->add(screen);
}
