/*
 * Turns the name of a screen into the screen itself and adds it to a parent node. A table maps the
 * names to creator functions, and GotoAssignUi() looks a name up there. Before it uses what it
 * found, it hands certain names over to the main city, if there is one, and checks whether the
 * player's level opens the arena. The single UIObjectManger also holds m_curMainCity, through
 * which other code finds the city and tells whether it is there at all.
 */
#include "ui/UIObjectManger.h"

#include "scenes/maincity/MainCityScence.h"
#include "scenes/maincity/UILv2Cope.h"
#include "scenes/maincity/UIUserDetails.h"
#include "screens/hero/UIHeroAscendingOK.h"
#include "screens/hero/UIHeroDetails.h"
#include "screens/hero/UIHeroProperty.h"
#include "screens/hero/UIHeroSkill.h"
#include "screens/hero/UIxiangqing.h"
#include "screens/hero/UIyingxiongpu.h"
#include "screens/items/UIHeroEquipIntensify.h"
#include "screens/items/UIWarehouse.h"
#include "screens/items/UIWarehouseC01.h"
#include "screens/items/UIWarehouseC06.h"
#include "screens/lineup/UiCamp.h"
#include "screens/lineup/UiHeroSet.h"
#include "screens/pve/UICopyMain.h"
#include "screens/pve/UICopyPrompt.h"
#include "screens/pve/UIDevilExchange.h"
#include "screens/pve/UIDevilTower.h"
#include "screens/pve/UIShijieBoss.h"
#include "screens/pve/UIshijieditu1.h"
#include "screens/pve/UIshouliedadian1.h"
#include "screens/pve/UIThrone.h"
#include "screens/pvp/UICompetitive.h"
#include "screens/pvp/UICompExchange.h"
#include "screens/pvp/UIPrison.h"
#include "screens/shop/UIGemForGold.h"
#include "screens/shop/UIMarket01.h"
#include "screens/shop/UIRecharge.h"
#include "screens/shop/UITavernThree.h"
#include "screens/social/UIActivity.h"
#include "screens/social/UIChatscreen.h"
#include "screens/social/UIGoodfriend.h"
#include "screens/social/UIMailBox.h"
#include "screens/social/UIRegister.h"
#include "screens/social/UITask.h"
#include "screens/social/UITask2.h"
#include "state/Shorthand.h"
#include "ui/UIShowMsg.h"

#include <map>

namespace {

// The keys are compared letter by letter, case included, so a caller has to write UiCamp but
// UIChatscreen, and UIshijieditu1 but UIShijieBoss. The map sorts itself, so the order of the
// entries has no effect. A new screen needs its header above and an entry here; its creator must
// take the conf object and return the layer. Names that begin with Button_ do not belong here,
// since the city opens those.
const std::map<std::string, BaseUILayer::Creator> screens = {
    {"UIActivity", &UIActivity::createFromManger},
    {"UiCamp", &UiCamp::createFromManger},
    {"UIChatscreen", &UIChatscreen::createFromManger},
    {"UICompetitive", &UICompetitive::createFromManger},
    {"UICompExchange", &UICompExchange::createFromManger},
    {"UICopyMain", &UICopyMain::createFromManger},
    {"UICopyPrompt", &UICopyPrompt::createFromManger},
    {"UIDevilExchange", &UIDevilExchange::createFromManger},
    {"UIDevilTower", &UIDevilTower::createFromManger},
    {"UIGemForGold", &UIGemForGold::createFromManger},
    {"UIGoodfriend", &UIGoodfriend::createFromManger},
    {"UIHeroAscendingOK", &UIHeroAscendingOK::createFromManger},
    {"UIHeroDetails", &UIHeroDetails::createFromManger},
    {"UIHeroEquipIntensify", &UIHeroEquipIntensify::createFromManger},
    {"UIHeroProperty", &UIHeroProperty::createFromManger},
    {"UiHeroSet", &UiHeroSet::createFromManger},
    {"UIHeroSkill", &UIHeroSkill::createFromManger},
    {"UILv2Cope01", &UILv2Cope01::createFromManger},
    {"UILv2Cope02", &UILv2Cope02::createFromManger},
    {"UIMailBox", &UIMailBox::createFromManger},
    {"UIMarket01", &UIMarket01::createFromManger},
    {"UIPrison", &UIPrison::createFromManger},
    {"UIRecharge", &UIRecharge::createFromManger},
    {"UIRegister", &UIRegister::createFromManger},
    {"UIShijieBoss", &UIShijieBoss::createFromManger},
    {"UIshijieditu1", &UIshijieditu1::createFromManger},
    {"UIshouliedadian1", &UIshouliedadian1::createFromManger},
    {"UITask", &UITask::createFromManger},
    {"UITask2", &UITask2::createFromManger},
    {"UITavernThree", &UITavernThree::createFromManger},
    {"UIThrone", &UIThrone::createFromManger},
    {"UIUserDetails", &UIUserDetails::createFromManger},
    {"UIWarehouse", &UIWarehouse::createFromManger},
    {"UIWarehouseC01", &UIWarehouseC01::createFromManger},
    {"UIWarehouseC06", &UIWarehouseC06::createFromManger},
    {"UIxiangqing", &UIxiangqing::createFromManger},
    {"UIyingxiongpu", &UIyingxiongpu::createFromManger},
};

}  // namespace

UIObjectManger* UIObjectManger::sharedUIObjectManger() {
    // Allocated once and never deleted, so the pointer stays valid up to the end of the program.
    static UIObjectManger& one = *new UIObjectManger;
    return &one;
}

void UIObjectManger::GotoAssignUi(const std::string& name, Object* conf, Node* parent) {
    const auto found = screens.find(name);
    BaseUILayer* screen = nullptr;
    // What is stored of the tavern is as old as the last visit, so the city asks the server first.
    auto* const city = as<MainCityScence>(sharedUIObjectManger()->m_curMainCity);
    // With no city, as during a battle, the name falls through to the table and the screen is made
    // at once.
    if (name == "UITavernThree" && city) return city->openUI("Button_40");
    // On this way and the one above, conf and parent are not used: the city alone decides what
    // opens and where. This is also why the end of the table lookup is not tested any earlier.
    if (name.starts_with("Button_") && city) return city->openUI(name);
    // The lowest level for the arena comes from the tables. With an open_num of 20, a player of
    // level 19 gets the message in place of the screen, and one of level 20 gets the screen.
    const int arenaLevel = tables().getConfigtab_system_open_sysDataST(8110).open_num;
    if (name == "UICompetitive" && arenaLevel > account().getUserLeve())
        screen = UIShowMsg::showMsg(words(10010) + std::to_string(arenaLevel) + words(10011), 1.5f);
    else if (found != screens.end()) screen = found->second(conf);
    // The message and a real screen are attached in the same way, and nothing is returned, so a
    // caller cannot tell which of the two has come.
    if (parent) parent->add(screen);
}
