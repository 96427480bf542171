#pragma once

#include "ui/Screen.h"

// The toast: a short message in the middle of the screen that fades by itself. The caller adds it where it shall stand.
//     Stage::add(UIShowMsg::showMsg(words(10030), 1.5f), 3001);
class UIShowMsg : public Screen<UIShowMsg> {
public:
    explicit UIShowMsg(const std::string& text) : m_text(text) {}
    static UIShowMsg* showMsg(const std::string& text, float seconds);  // with at most two others, above and below
    static BaseUILayer* createFromManger(Object* conf) { return create(textOf(conf)); }
    bool init() override;
    Object* getUIConfData() override { return dataOf(m_text); }

private:
    void runAutoRemove(float delay);
    static std::vector<Link<UIShowMsg>> s_vecMsgs;  // those that exist, the oldest first
    std::string m_text;
    Size m_size;
    Action m_removal;
    bool m_isLeaving = false;
};
