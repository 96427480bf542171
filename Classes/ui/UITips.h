#pragma once

#include "engine/mixed_line.h"
#include "ui/Screen.h"

// Asks about a line that mixes texts and pictures, which the caller writes and this places.
class LineQuestion : public LayoutScreen {
public:
    Object* getUIConfData() override;  // a copy of the line
    bool init() override;

protected:
    explicit LineQuestion(MixedLine* line, std::string_view closing = closeSound) : m_line(line), m_closing(closing) {}
    template <class Self> static BaseUILayer* again(Object* conf) {
        const auto* const line = as<MixedLine>(conf);
        return line ? Self::create(&line->copy()) : nullptr;
    }

private:
    virtual void confirmed() = 0;
    Hold<MixedLine> m_line;
    const std::string_view m_closing;  // what its X sounds like
};

// "OK" posts the event "Refresh": the screen below then does what it asked about.
class UITips : public Screen<UITips, LineQuestion> {
public:
    explicit UITips(MixedLine* line) : Screen(line) {}
    static BaseUILayer* createFromManger(Object* conf) { return again<UITips>(conf); }

private:
    void confirmed() override;
};
