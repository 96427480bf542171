/*
 * Opens a layout whose only action is to close again.
 */
#include "screens/social/UIGongHuiCreate.h"

bool UIGongHuiCreate::init() {
    if (!openLayout("GongHuiCreate", {.uiopen = false, .uiclose = false})) return false;
    closeOn("Button_back", closeSound);
    return true;
}
