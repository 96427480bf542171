#pragma once

#include "ui/Screen.h"

// The hall of the special copies, each with stages and a line-up of its own.
class UIshouliedadian1 : public Screen<UIshouliedadian1> {
public:
    explicit UIshouliedadian1(const std::string& opened = "0,$") : m_opened(opened) {}
    static BaseUILayer* createFromManger(Object* conf) { return create(textOf(conf)); }
    bool init() override;
    Object* getUIConfData() override { return dataOf(m_opened); }

private:
    std::span<const GuideStep> guideSteps() const override;
    std::string m_opened;  // last: copy type and line-up key, "11,rw08"
};
