#pragma once

#include "ui/NewHandManger.h"
#include "ui/Screen.h"

// One line that somebody says, in a lesson of the guide or in a conversation of the campaign. A tap calls back with its id and
// closes it; what comes next is the caller's business.
class UIduihuazuo : public Screen<UIduihuazuo> {
public:
    using Callback = NewHandManger::DialogCallback;
    UIduihuazuo() = default;
    UIduihuazuo(int id, Callback callback, bool isStory = false);
    static UIduihuazuo* createStoryDialog(int id, Callback callback) { return create(id, callback, true); }
    bool init() override;
    void onEnter() override;

private:
    struct Line {
        std::string picture, name, text;
        bool onRight = false;
        int prompt = 0;
    };
    Line lessonLine() const;
    Line storyLine() const;
    void showHeroIcon(bool onRight);
    void showAction();
    void tapped();

    Callback m_callback;
    bool m_isStory = false, m_onRight = false;
    int m_promptMode = 0;
    Point m_bubblePlace;
};
