/*
 * Makes the whole layout one button that closes the screen.
 */
#include "screens/pve/UICopyPrompt.h"

bool UICopyPrompt::init() {
    if (!openLayout("CopyPrompt", {.uiopen = false})) return false;
    press(*m_layout, [this] { close(); }, closeSound);
    return true;
}
