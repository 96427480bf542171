/*
 * Lists three ways to other screens; the one into a stage stays grey and disabled until the
 * player's level reaches the stage's demand.
 */
#include "ui/UIBreadGuide.h"

#include "state/Shorthand.h"

bool UIBreadGuide::init() {
    if (!openLayout("BreadGuide", {.comesBack = false})) return false;
    // go() passes the same id as text, so the two must change together.
    constexpr int training = 406901;
    const int level = tables().getConfigtab_checkpoints_sysDataST(training).level_demand;
    const bool isOpen = account().getUserLeve() >= level;
    closeOn("buttonClose", closeSound);
    for (const char* way : {"Image_7", "Image_8", "Image_9"})
        press(at(way).at("Button_9"), [this](Widget& button) { go(button.parent()->name); });
    at("Image_7").at("Button_9").enabled = isOpen;
    at("Image_7").at("Button_9").grey = !isOpen;
    at("Image_19").visible = at("text3_0").visible = !isOpen;
    at("text3_0").setText(std::to_string(level) + words(10014));
    return true;
}

void UIBreadGuide::go(const std::string& way) {
    // The keys are the parent names that init() reads off the buttons. The new screen hangs on
    // this one's parent, so it remains after close().
    if (way == "Image_7") QvCommon::GotoAssignUi("UICopyMain", dataOf({"11", "406901", "1"}), parent());
    else QvCommon::GotoAssignUi(way == "Image_8" ? "UIshijieditu1" : "UITavernThree", dataOf(0), parent());
    close();
}
