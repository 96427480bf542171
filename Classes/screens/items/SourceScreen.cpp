/*
 * Tells where an item can be obtained, going by a source string from the tables: "-1" for nowhere,
 * one digit for a building, or stage ids with commas between them. showSources chooses among
 * these, and addStage or showGetBuild fills the matching part of the layout. A way that the player
 * may take ends in leaveFor, which opens the target and closes this screen.
 */
#include "screens/items/SourceScreen.h"

#include "config/rules/Stages.h"
#include "config/StrSplit.h"
#include "state/Shorthand.h"
#include "ui/UIObjectManger.h"

namespace {

struct Building {
    int title;
    const char* picture;
    int gate;            // the row of system_open_sys that says from which level it is open
    const char* screen;  // opened by name, or
    const char* door;    // by this button of the city, which asks the server first. Neither: it is still to come
};
// The order is fixed: a source string of "1" means the first entry, so the index is the building's
// number minus one.
constexpr Building buildings[] = {
    {10369, "button_zjmjjc1.png", 8110, "UICompExchange", nullptr},
    {10370, "button_zjmsmt1.png", 8113, "UIDevilExchange", nullptr},
    {10371, "button_zjmhh.png", 0, nullptr, nullptr},
    {10372, "button_zjmsc.png", 0, nullptr, "Button_35"},
    {10373, "button_zjmjg1.png", 0, nullptr, "Button_40"},
};

int stars(int stage) { return account().getCopyDataWithId(stage).m_stars; }

}  // namespace

// A stage needs at least one star in the one before it: 400312 asks for 400311. The first of a
// chapter, such as 400301, has no neighbour to ask; its row names the stage to be won, and the
// player's level must suffice too.
bool isStageReached(int stage) {
    // This has to come first, since 400101 also ends in 01 and would otherwise be held to the
    // conditions in its row.
    if (stage == 400101) return true;
    if (stage % 100 != 1) return stars(stage - 1) >= 1;
    const auto row = tables().getConfigtab_checkpoints_sysDataST(stage);
    return stars(row.propose_checkpoint_id) >= 1 && account().getUserLeve() >= row.level_demand;
}

void SourceScreen::showSources(const std::string& sources) {
    m_stages.takePattern(at("Panel_copy"));
    // Stage ids have six digits, so only a string of a single character is tried as a building.
    const int building = sources.size() == 1 ? std::atoi(sources.c_str()) : 0;
    at("Image_Building").visible = building >= 1 && building <= 5;
    at("text_nosource").visible = sources == "-1";
    at("text_nosource").setText(words(10361));
    if (sources == "-1") return;
    // The visibility set above stands for the range 1 to 5 and keeps the index into buildings
    // within its bounds.
    if (at("Image_Building").visible) return showGetBuild(building);
    for (const std::string& stage : StrSplit::split(sources, ",")) addStage(std::atoi(stage.c_str()));
}

void SourceScreen::addStage(int stage) {
    const auto row = tables().getConfigtab_checkpoints_sysDataST(stage);
    const auto boss = tables().getConfigtab_card_attribute_sysDataST(rules::bossOf(row));
    Widget& item = m_stages.addTo(at("ListView_copys"));
    Widget& button = item.at("Button_22");
    item.at("text2_5").setText(row.checkpoint_name);
    // The chapter is in the digits after the leading 4: 400312 gives 312 / 100 = 3.
    button.at("Label_24").setText(words(10221) + std::to_string((stage - 400000) / 100) + words(10362));
    button.at("Image_28").setPicture("skill/effect/" + boss.hero_half_image);
    button.tag = stage;
    button.enabled = isStageReached(stage);
    item.at("Image_27").visible = !button.enabled;
    button.at("Image_next").visible = button.enabled;
    button.at("Image_28").grey = !button.enabled;
    // A stage not yet reached stays in the list, grey and disabled, and gets no handler.
    if (!button.enabled) return;
    press(button, [this](Widget& sender) {
        const std::string chapter = std::to_string((sender.tag - 400000) / 100);
        leaveFor("UICopyMain", dataOf({"1", chapter, std::to_string(sender.tag)}));
    });
}

void SourceScreen::showGetBuild(int building) {
    const Building& it = buildings[building - 1];
    // A gate of 0 skips the table and requires level 0.
    const int gate = it.gate ? tables().getConfigtab_system_open_sysDataST(it.gate).open_num : 0;
    at("build_title").setText(words(it.title));
    at("Button_build").setPicture(it.picture);
    at("Button_build").enabled = gate <= account().getUserLeve();
    at("Image_lock").visible = !at("Button_build").enabled;
    at("text_lock").setText(std::to_string(gate) + words(10014));
    press("Button_build", [this, building] { enterBuild(building); });
}

// Expects 1 to 5. A screen is opened by name, while a door works only when the main city is
// present. In the remaining cases a message appears and this screen stays open.
void SourceScreen::enterBuild(int building) {
    const Building& it = buildings[building - 1];
    if (it.screen) return leaveFor(it.screen, dataOf("0"));
    if (!it.door || !UIObjectManger::sharedUIObjectManger()->m_curMainCity) return toast(words(10030));
    leaveFor(it.door, nullptr);
}

void SourceScreen::leaveFor(const std::string& screen, Object* data) {
    // The target hangs on the parent, so it does not depend on this screen, which closes next.
    QvCommon::GotoAssignUi(screen, data, parent());
    close();
}
