/*
 * Opens the stage screen for one of three kinds of copy, each with its own line-up mode. Every
 * opening rewrites m_opened and hands it to setUIConfData, in the form from which createFromManger
 * makes the screen again.
 */
#include "screens/pve/UIshouliedadian1.h"

#include "app/UtilShader.h"
#include "screens/pve/UICopyMain.h"

bool UIshouliedadian1::init() {
    if (!openLayout("shouliedadian1")) return false;
    closeOn("Button_back_0_1_0", backSound);
    const struct { const char* button; UICopyMain::CopyType type; LineUpMode mode; } copies[] = {
        {"Button_01", UICopyMain::Gold, LineUpMode::GoldCopy},
        {"Button_02", UICopyMain::Training, LineUpMode::TrainingCopy},
        {"Button_03", UICopyMain::Ore, LineUpMode::OreCopy}};
    // The handlers capture copy by value, because the array is gone once init returns, long before
    // a button is pressed.
    for (const auto& copy : copies)
        press(copy.button, [this, copy] {
            UICopyMain* const stages = UICopyMain::create(copy.type, 1, 0);
            stages->UpdateHeroInfos(copy.mode);
            add(stages);
            m_opened = std::to_string(copy.type) + "," + keyOf(copy.mode);
            setUIConfData(getUIConfData());
        });
    at("Button_03_0").touchable = false;
    UtilShader::addWigetGray(&at("Button_03_0"));
    return true;
}

std::span<const GuideStep> UIshouliedadian1::guideSteps() const {
    static constexpr GuideStep steps[] = {{8878, "Button_01"}};
    return steps;
}
