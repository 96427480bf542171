#pragma once

#include "screens/hero/UIHeroDetails.h"
#include "ui/UITips.h"

// Asks before a hero's next star or quality is paid for; "OK" lets the hero's screen send it. Without that there is nothing to
// ask, and "OK" only closes.
class UIHeroAscending : public Screen<UIHeroAscending, LineQuestion> {
public:
    enum Mode { Star = 1, Quality = 2 };

    UIHeroAscending(UIHeroDetails* details, int mode);
    static BaseUILayer* createFromManger(Object* conf) {  // name of the hero's screen, mode
        return create(as<UIHeroDetails>(QvCommon::getUiPtrByName(textOf(itemOf(conf, 0)))), numberOf(itemOf(conf, 1)));
    }
    Object* getUIConfData() override { return dataOf({"UIHeroDetails", std::to_string(m_mode)}); }

protected:
    std::span<const GuideStep> guideSteps() const override {
        static constexpr GuideStep steps[] = {{8806, "button2"}, {8854, "button2"}};
        return steps;
    }

private:
    void confirmed() override;

    Link<UIHeroDetails> m_details;
    const int m_mode;
};
