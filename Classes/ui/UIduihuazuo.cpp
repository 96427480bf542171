/*
 * Shows one spoken line with the speaker's picture and name. init() reads the row of the id into a
 * Line and fills the layout, but keeps bubble and text hidden; onEnter() lets the bubble grow, and
 * the text appears when it has arrived. UIMaskLayer::m_s_zOrder is shared with other code: init()
 * raises it by one and a tap lowers it again.
 */
#include "ui/UIduihuazuo.h"

#include "state/Shorthand.h"
#include "ui/UIMaskLayer.h"

#include <algorithm>

UIduihuazuo::UIduihuazuo(int id, Callback callback, bool isStory) : m_callback(std::move(callback)), m_isStory(isStory) { m_number = id; }

// The picture and name "-1" are those of the player, who shows the first hero of the line-up.
static std::string pictureOf(const std::string& name) {
    if (name != "-1") return "skill/effect/" + name;
    const auto heroes = account().getNomalLineupVector();
    // A seat with "0" is empty and passed over: {"0", "1004"} gives half_1004.png, and a line-up
    // without heroes gives half_-1.png.
    const auto lead = std::ranges::find_if(heroes, [](const std::string& hero) { return hero != "0"; });
    return "skill/effect/half_" + (lead == heroes.end() ? "-1" : *lead) + ".png";
}
static std::string nameOf(const std::string& name) { return name == "-1" ? account().m_name : name; }

UIduihuazuo::Line UIduihuazuo::lessonLine() const {
    const auto row = tables().getConfigtab_pupilguide_dataDataST(m_number);
    return {pictureOf(row.guide_half_icon), nameOf(row.guide_npc_name), row.guide_dialogue, row.left_or_right, row.guide_operate_type};
}
UIduihuazuo::Line UIduihuazuo::storyLine() const {
    const auto row = tables().getConfigtab_synopsis_dataDataST(m_number);
    std::string text = row.dialogue_data;
    // Only the first '#' becomes the player's name.
    if (const size_t at = text.find('#'); at != text.npos) text.replace(at, 1, account().m_name);
    return {pictureOf(row.hero_half_icon), nameOf(row.dialogue_npc_name), text, row.left_or_right, row.left_or_right};
}

bool UIduihuazuo::init() {
    if (!openLayout("duihuayou", {.comesBack = false})) return false;
    z = ++UIMaskLayer::m_s_zOrder;
    m_layout->touchable = true;
    m_layout->onTouch = [this](Widget&, TouchPhase phase) {
        if (phase == TouchPhase::Ended) tapped();
    };
    for (const char* above : {"text_btn", "text_tocity"}) at(above).z = 2;

    const Line line = m_isStory ? storyLine() : lessonLine();
    at("Image_4").setPicture(line.picture);
    at("text_name").setText(line.name);
    at("text_story").setText(line.text);
    m_promptMode = line.prompt;
    showHeroIcon(line.onRight);
    for (const char* later : {"text_btn", "text_tocity", "text_story", "Image_8"}) at(later).visible = false;
    return true;
}

// The layout is drawn for a speaker on the left.
void UIduihuazuo::showHeroIcon(bool onRight) {
    m_onRight = onRight;
    at("Image_4").position += Point{50, -30};
    if (onRight) {
        // Mirrors about the middle of a width of 720: x = 200 becomes 520. Image_4 was moved by 50
        // before this, so its shift is mirrored with it.
        for (const char* mirrored : {"Image_3", "Image_4", "Image_8", "text_name"}) at(mirrored).position.x = 720 - at(mirrored).position.x;
        at("Image_7").position.x += 350;
        for (const char* turned : {"Image_4", "Image_7"}) at<Image>(turned).flipX = true;  // towards what is said
        for (const char* prompt : {"text_tocity", "text_btn"}) at(prompt).position.x -= 240;
        at("text_story").position.x -= 220;
    }
    // Kept after the mirroring, because showAction() moves the bubble away and needs the place to
    // lead it back to.
    m_bubblePlace = at("Image_8").position;
}

void UIduihuazuo::onEnter() {
    LayoutScreen::onEnter();
    showAction();
}

void UIduihuazuo::showAction() {
    Widget& bubble = at("Image_8");
    bubble.visible = true;
    bubble.scale = 0.1f;
    bubble.position = at("Image_4").position + Point{m_onRight ? -50.f : 50.f, 100};
    bubble.run(together(goTo(m_bubblePlace, 0.2f), growTo(1, 0.2f)), [this] {
        enum { Tap, None, ToCity, Labelled };
        // A mode outside 0 to 3 leaves both prompts hidden, as init() left them.
        if (m_promptMode >= Tap && m_promptMode <= Labelled) {
            at("text_btn").visible = m_promptMode == Tap;
            at("text_tocity").visible = m_promptMode == ToCity || m_promptMode == Labelled;
        }
        if (m_promptMode == Labelled) at("text_tocity").setText(words(10009));
        at("text_story").visible = true;
    });
}

void UIduihuazuo::tapped() {
    // A further tap on a closed screen would lower the shared order twice and call back twice.
    if (m_isClosed) return;
    --UIMaskLayer::m_s_zOrder;
    close();  // before the call, which may show the next one
    m_callback(m_number);
}
