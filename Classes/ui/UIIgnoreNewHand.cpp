#include "ui/UIIgnoreNewHand.h"

#include "engine/files.h"
#include "state/Shorthand.h"
#include "ui/NewHandManger.h"

bool UIIgnoreNewHand::init() {
    m_uiName = "IgnoreNewHand";
    if (!openLayout("Lv2Interface02")) return false;
    press("Button_qd_1", [this] { answer(true); });
    press("Button_qx_2", [this] { answer(false); });
    at("text1").setText(words(10417));
    return true;
}

void UIIgnoreNewHand::answer(bool ignore) {
    constexpr int firstStage = 400101;
    NewHandManger& guide = *NewHandManger::sharedNewHandManger();
    guide.m_isIgnoreGuide = ignore;
    Settings::setFlag("ignore_newhand", ignore);
    close();
    // Not only the end of the story leads here: the game may have been closed in the middle of it.
    if (!ignore && account().getCopyDataWithId(firstStage).m_stars == 0) guide.beginLessons();
    if (auto* const city = as<LayoutScreen>(QvCommon::getUiPtrByName("MainCityScence"))) city->showNewHandUI();
}
