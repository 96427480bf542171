// What the buildings and panels of the city open.
#include "engine/sound.h"
#include "scenes/maincity/MainCityScence.h"
#include "state/Shorthand.h"
#include "ui/UIObjectManger.h"

#include <algorithm>
#include <map>

using namespace client_protocol;

namespace {

// What a button leads to and on which conditions. openUI goes through them in a fixed order: new
// day, gate, command, screen.
struct Feature {
    const char* screen = nullptr;  // none: it is still to come
    int gate = 0;                  // the level from which it is open, or the row of system_open_sys that says it
    int command = 0;               // asked first; the screen opens with the reply
    bool newDay = false;           // the campaign's state may be of yesterday
    int z = 0;
    const char* told = "0";        // its creation data
};

// The keys are the widgets' names. Entries without field names fill screen and then gate, so
// {"UIWarehouse", 8112} has the gate 8112. A widget that isn't listed does nothing when pressed.
const std::map<std::string, Feature> features = {
    {"Button_17", {"UIUserDetails"}},
    {"Button_23", {.command = CP_LOAD_SIGN}},
    {"Button_24", {"UIRecharge"}},
    {"zhuansji", {"UIRecharge"}},
    {"Button_26", {"UiHeroSet"}},
    {"Button_27", {.screen = "UiCamp", .told = "rw00"}},
    {"Button_28", {"UIWarehouse", 8112}},
    {"Button_29", {"UITask"}},
    {"Button_30", {.command = CP_LOAD_EMAIL}},
    {"Button_31", {.gate = 8110, .command = CP_LOAD_ARENA}},
    {"Button_31_0", {.screen = "UIShijieBoss", .gate = 8111, .z = 2000}},
    {"Button_31_0_1", {.gate = 27, .command = CP_LOAD_DEVIL}},
    {"Button_33", {}},
    {"Button_34", {"UIChatscreen"}},
    {"Button_34_0", {"UIyingxiongpu"}},
    {"Button_35", {.command = CP_LOAD_MARKET}},
    {"Button_36", {"UITask2"}},
    {"Button_37", {.screen = "UIshouliedadian1", .gate = 8109, .newDay = true}},
    {"Button_38", {.screen = "UIDevilTower", .gate = 8113, .newDay = true}},
    {"Button_39", {.screen = "UIshijieditu1", .newDay = true, .told = "-1"}},
    {"Button_40", {.command = CP_LOAD_TAVERN}},
    {"Button_41", {"UIActivity"}},
    {"Button_54", {}},
    {"jingbi", {"UIGemForGold", 10}},
    {"tili", {"UILv2Cope02"}},
};

bool isTinted(const std::string& name) {
    return name == "Button_33" || name == "Button_37" || name == "Button_39" || name == "Button_40";
}

}  // namespace

void MainCityScence::buttonEvent(Widget& sender, TouchPhase phase) {
    if (phase == TouchPhase::Began) Sound::play(std::string(clickSound));
    // A move keeps the tint; each phase other than Began and Moved gives white back.
    if (isTinted(sender.name) && phase != TouchPhase::Moved)
        sender.colour = phase == TouchPhase::Began ? Colour{160, 160, 160} : white;
    if (phase == TouchPhase::Ended) openUI(sender.name);
}

void MainCityScence::openUI(std::string widget) {
    const auto found = features.find(widget);
    if (found == features.end()) return;
    const Feature& feature = found->second;
    // Comes before anything is asked or opened, so that neither works with yesterday's state. It
    // also happens when the gate then turns the player away.
    if (feature.newDay) account().resetData();
    // Below 8100 the gate is itself the level, as 27 for Button_31_0_1; from 8100 on it is a row
    // whose open_num holds the level, as 8112 for the warehouse. The default 0 needs no row.
    const int gate = feature.gate < 8100 ? feature.gate : tables().getConfigtab_system_open_sysDataST(feature.gate).open_num;
    if (account().getUserLeve() < gate) return toast(words(10390) + std::to_string(gate) + words(10391));
    // This request carries an extra 0, so it has to be caught before the general line below.
    if (feature.command == CP_LOAD_MARKET) return void(ask(CP_LOAD_MARKET, 0));
    // No entry has both a command and a screen, so nothing is left to open here.
    if (feature.command) return void(ask(feature.command));
    if (!feature.screen) return toast(words(10030));
    std::string screen = feature.screen;
    // Below the energy limit the other screen opens: with a limit of 100, an energy of 99 leads to
    // UILv2Cope01 and 100 to UILv2Cope02.
    if (widget == "tili" && account().getUserEnergy() < account().m_energyLimit) screen = "UILv2Cope01";
    openScreen(screen, feature.z, feature.told);
}
