/*
 * Opens a screen from its name: a fixed table gives the function that creates it, which receives
 * the configuration unchanged. One name is first checked against the player's level and may yield
 * a toast in place of a screen. Names that the table lacks go to notYet(). What was created is
 * added to the parent, if the caller gave one.
 */
#include "ui/UIObjectManger.h"

#include "app/notYet.h"
#include "screens/hero/UIHeroProperty.h"
#include "screens/hero/UIHeroSkill.h"
#include "screens/hero/UIxiangqing.h"
#include "screens/hero/UIyingxiongpu.h"
#include "screens/items/UIWarehouseC01.h"
#include "screens/hero/UIHeroDetails.h"
#include "screens/items/UIHeroEquipIntensify.h"
#include "screens/items/UIWarehouse.h"
#include "screens/items/UIWarehouseC01.h"
#include "screens/items/UIWarehouseC06.h"
#include "screens/lineup/UiCamp.h"
#include "screens/lineup/UiHeroSet.h"
#include "screens/pve/UICopyMain.h"
#include "screens/pve/UIshijieditu1.h"
#include "screens/social/UITask.h"
#include "screens/social/UITask2.h"
#include "screens/shop/UIMarket01.h"
#include "ui/Shorthand.h"
#include "ui/UIShowMsg.h"

#include <map>

namespace {

// A screen needs an entry here to be opened by name. Upper and lower case count: "UiCamp" and
// "UICopyMain" begin differently.
const std::map<std::string, BaseUILayer::Creator> screens = {
    {"UICopyMain", &UICopyMain::createFromManger},
    {"UIWarehouse", &UIWarehouse::createFromManger},
    {"UIWarehouseC01", &UIWarehouseC01::createFromManger},
    {"UIHeroEquipIntensify", &UIHeroEquipIntensify::createFromManger},
    {"UIHeroProperty", &UIHeroProperty::createFromManger},
    {"UIHeroSkill", &UIHeroSkill::createFromManger},
    {"UIWarehouseC06", &UIWarehouseC06::createFromManger},
    {"UIshijieditu1", &UIshijieditu1::createFromManger},
    {"UITask", &UITask::createFromManger},
    {"UITask2", &UITask2::createFromManger},
    {"UIMarket01", &UIMarket01::createFromManger},
    {"UiCamp", &UiCamp::createFromManger},
    {"UIxiangqing", &UIxiangqing::createFromManger},
    {"UIyingxiongpu", &UIyingxiongpu::createFromManger},
    {"UIHeroDetails", &UIHeroDetails::createFromManger},
    {"UiHeroSet", &UiHeroSet::createFromManger},
};

}  // namespace

UIObjectManger* UIObjectManger::sharedUIObjectManger() {
    // Created at the first call and not deleted, so the pointer holds until the program ends.
    static UIObjectManger& one = *new UIObjectManger;
    return &one;
}

void UIObjectManger::GotoAssignUi(const std::string& name, Object* conf, Node* parent) {
    const auto found = screens.find(name);
    BaseUILayer* screen = nullptr;
    const int arenaLevel = tables().getConfigtab_system_open_sysDataST(8110).open_num;
    // Reaching the level is enough: if the table asks for 20, a player at 19 gets the toast for
    // 1.5 seconds, while one at 20 goes on to the lookup. This name has no entry there and ends in
    // notYet().
    if (name == "UICompetitive" && arenaLevel > account().getUserLeve())
        screen = UIShowMsg::showMsg(words(10010) + std::to_string(arenaLevel) + words(10011), 1.5f);
    else if (found != screens.end()) screen = found->second(conf);
    else notYet(name, true);
    if (parent) parent->add(screen);
}
