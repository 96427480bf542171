/*
 * Offers places where the team can be strengthened, and the way back to the city. Whichever button
 * is pressed first sets m_isLeaving, so a second press, on the same or another button, starts no
 * second scene change.
 */
#include "battle/scene/UICopyLose.h"

#include "app/QvCommon.h"

bool UICopyLose::init() {
    if (!openLayout("CopyLose", {.comesBack = false})) return false;
    const auto leadTo = [this](const char* button, Handler<void()> place, std::string_view sound = clickSound) {
        press(button, [this, place] {
            if (!std::exchange(m_isLeaving, true)) place();
        }, sound);
    };
    for (const char* heroes : {"Button_140_0", "Button_140_1", "Button_140_2"})
        leadTo(heroes, &QvCommon::ShowMainCityAndHeroSet);
    leadTo("Button_140_3", [team = m_team] { QvCommon::ShowMainCityAndCopyCamp(team); });
    leadTo("button2", [] { QvCommon::LoadingScene(SceneMainCity, 0, 0, true); }, closeSound);
    return true;
}
