// A panel for testers, over the log-in: another name to log in with.
#include "app/QvCommon.h"
#include "engine/layout.h"
#include "engine/typing.h"
#include "scenes/login/UIDenglu.h"
#include "state/Shorthand.h"

// The panel is loaded once and stays hidden until ShowChangeUseIdForTest() finds it by its name.
void UIDenglu::AddTestUi() {
    QvCommon::AddSpriteFramesWithFile("changeuserid_forTest0", false);
    Widget* const panel = loadLayout("ui/changeuserid_forTest.ExportJson");
    if (!panel) return;
    panel->name = "Panel_test";
    panel->touchable = panel->visible = false;
    add(panel, 100);
    auto& name = panel->at<TypeField>("TextField_33");
    name.onType = [](TypeField& field, Typing what) {
        // The old name is cleared when typing starts; the other events are just logged.
        if (what == Typing::Attached) field.setText("");
        else if (what == Typing::Detached) log("%s", words(80015));
        else if (what == Typing::Inserted) log("%s:%s", words(80016), field.text());
        else log("%s", words(80017));
    };
    const auto hide = [panel] { panel->visible = false; };
    press(panel->at("btn_back"), hide);
    // The field is held by reference, which works because it belongs to the same panel as the
    // button.
    press(panel->at("btn_sure"), [this, hide, &name] {
        hide();
        logInAs(name.text());
    });
}

void UIDenglu::ShowChangeUseIdForTest() {
    // If the layout did not load there is no such child, and nothing happens.
    if (Node* const panel = child("Panel_test")) panel->visible = true;
}
