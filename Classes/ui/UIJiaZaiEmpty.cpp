/*
 * Shows a running figure on a dark ground while something is awaited. Light and figure are built
 * unseen, and delayShow() reveals them with the shade when the delay is over. Entering the stage
 * starts a separate time limit, except for the kind that waits for resources.
 */
#include "ui/UIJiaZaiEmpty.h"

#include "engine/figure.h"
#include "engine/stage.h"
#include "ui/UIlianjieshibai.h"

bool WaitingScreen::openWaiting(float delay) {
    if (!openLayout("JiaZaiEmpty", {.darkens = false, .comesBack = false, .uiopen = false, .uiclose = false})) return false;
    Figure::load("sprite/1022/10220.pvr.ccz", "sprite/1022/10220.plist", "sprite/1022/1022.ExportJson");
    const Point middle{Stage::visible().width / 2, 640};
    auto& light = make<Image>("ui/tx/tx_lodingzq.png");
    light.anchor = {0.5f, 0.22f};
    auto& runner = make<Figure>("1022");
    runner.scale = 0.8f;
    light.position = runner.position = middle;
    light.visible = runner.visible = false;
    add(light, 1);
    add(runner, 1);
    m_loadingSprite = light;
    m_loadingArmature = runner;
    // Without a delay delayShow() runs right here, so both links have to be set by now.
    if (delay > 0) after(delay, &WaitingScreen::delayShow);
    else delayShow();
    return true;
}

void WaitingScreen::delayShow() {
    const float width = std::max(720.f, Stage::visible().width);
    auto& dark = make<Shade>(black, 178, Size{width, 1280});
    // The shade is a child of the layout, so a layout moved 40 to the right needs it at -40 to
    // begin at the left edge.
    dark.position.x = -std::max(0.f, m_layout->position.x);
    m_layout->add(dark, -1);
    m_loadingSprite->visible = m_loadingArmature->visible = true;
    as<Figure>(m_loadingArmature)->play("Run");
}

UIJiaZaiEmpty::UIJiaZaiEmpty(float delay, bool isLoadRes) : m_delay(delay), m_isLoadRes(isLoadRes) {
    m_uiName = isLoadRes ? "UIJiaZaiEmptyLoadRes" : "UIJiaZaiEmpty";
}

void UIJiaZaiEmpty::onEnter() {
    WaitingScreen::onEnter();
    if (!m_isLoadRes) run(delay(5), [this] { giveUp(); });
}

void UIJiaZaiEmpty::giveUp() {
    Stage::add(UIlianjieshibai::create(0), 3001);
    close();
}
