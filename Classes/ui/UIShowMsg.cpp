/*
 * Builds toasts whose size follows their text and stacks up to three of them round the middle of
 * the screen. showMsg() clears out dead links, makes room, adds the new toast, places all of them
 * and restarts their time through runAutoRemove(). The caller still has to add the result to the
 * stage.
 */
#include "ui/UIShowMsg.h"

#include "engine/stage.h"

#include <algorithm>

std::vector<Link<UIShowMsg>> UIShowMsg::s_vecMsgs;

bool UIShowMsg::init() {
    if (!openLayout("ShowMsg", {.darkens = false, .comesBack = false, .uiopen = false, .uiclose = false})) return false;
    as<Panel>(m_layout)->clips = false;  // it lies round the toast's own place
    m_layout->position = {};
    const int length = characters(m_text);
    // Ten characters give 450 by 85. Forty give 600 by 165, as 40 / 16 is cut to 2 further lines
    // of 40.
    m_size = length < 16 ? Size{float(length * 35 + 100), 85} : Size{600, float(85 + length / 16 * 40)};
    m_size.width = std::min(m_size.width, Stage::visible().width - 16);
    at("Image_BG").setSize(m_size);
    at("Label_txt").setSize({m_size.width - 80, m_size.height - 20});
    at("Label_txt").setText(m_text);
    at("Label_txt").position.y = at("Image_BG").position.y;
    return true;
}

UIShowMsg* UIShowMsg::showMsg(const std::string& text, float seconds) {
    const auto existing = [] { std::erase_if(s_vecMsgs, [](UIShowMsg* one) { return !one; }); };
    existing();
    if (s_vecMsgs.size() >= 3) s_vecMsgs.back()->close();
    existing();
    UIShowMsg* const toast = create(text);
    if (!toast) return nullptr;
    s_vecMsgs.push_back(toast);

    const Point middle{Stage::visible().width / 2, 640};
    const auto& all = s_vecMsgs;
    // From centre to centre: half of both heights and a gap of 8. Heights of 85 and 125 lie 113
    // apart.
    const auto apart = [&](size_t upper) {
        return Point{0, float(int((all[upper]->m_size.height + all[upper + 1]->m_size.height) / 2 + 8))};
    };
    toast->position = middle;
    if (all.size() > 1) {
        all[0]->position = middle + apart(0);
        all[1]->position = middle;
    }
    if (all.size() > 2) all[2]->position = middle - apart(1);
    for (UIShowMsg* one : all) one->runAutoRemove(seconds);
    return toast;
}

// A newer toast gives the others its time, unless they fade already.
void UIShowMsg::runAutoRemove(float delay) {
    if (m_isLeaving) return;
    // Otherwise the earlier countdown would go on and close the toast before its new time.
    m_layout->stop(m_removal);
    // The flag is set as the fade begins, so a newer toast cannot restart it. With 1.5 seconds the
    // toast closes after 2.5.
    m_removal = m_layout->run(engine::delay(delay), [this] { m_isLeaving = true; },
                              together(opacityTo(0, 1), goBy({0, 150}, 1)), [this] { close(); });
}
