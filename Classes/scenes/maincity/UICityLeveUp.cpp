/*
 * Shows what a rise in level has changed, as pairs of a value before and a value now. The present
 * values come from the account; the former ones come from the table row of the previous level,
 * except energy, which is reckoned back from what the player has. For the guide, the popup also
 * ties its lessons to Button_16, the button that closes it.
 */
#include "scenes/maincity/UICityLeveUp.h"

#include "engine/sound.h"
#include "state/Shorthand.h"
#include "ui/NewHandManger.h"

#include <algorithm>

// Without what the levels since then have given.
static int energyBefore(int previousLevel) {
    int64_t energy = account().getUserEnergy();
    // The reward for leaving a level stands in that level's own row, so the new level's row is not
    // counted. From level 7 to 9 with 100 energy, and 20 in each of the rows 7 and 8, the result
    // is 60. A row without a positive id ends the loop, as there is nothing more to take off.
    for (int level = previousLevel; level < account().getUserLeve() && rules::levelRow(level).id > 0; ++level)
        energy -= rules::levelRow(level).power_reward;
    // Energy may have been spent since the rise, which would bring the sum below zero.
    return int(std::max<int64_t>(0, energy));
}

bool UICityLeveUp::init() {
    if (!openLayout("CityLeveUp", {.popsIn = true})) return false;
    closeOn("Button_16", clickSound);
    const AccountDataManger& player = account();
    const auto before = rules::levelRow(m_previousLevel);
    const std::string level = words(10033);
    // The order of the rows decides their place: the first goes to text1_0 and text1, the second
    // to text2_0 and text2, and so on. The unit is added only to the present value.
    const struct { int before, now; std::string unit = {}; } rows[] = {{m_previousLevel, player.getUserLeve(), level},
                                                                  {energyBefore(m_previousLevel), player.getUserEnergy()},
                                                                  {before.energy_limit, player.m_energyLimit},
                                                                  {before.hero_level_limit, player.m_heroLevelLimit, level},
                                                                  {before.equip_strength_limit, player.m_equipStrengthLimit, level}};
    for (int i = 1; const auto& row : rows) {
        const std::string text = "text" + std::to_string(i++);
        at(text + "_0").setText(row.before);
        at(text).setText(std::to_string(row.now) + row.unit);
    }

    QvCommon::AddSpriteResNameToOpenUi(m_uiName, "ui/tx/Tavern/tx_xiangzhi0xin.png");
    auto& glow = make<Image>("ui/tx/Tavern/tx_xiangzhi0xin.png");
    glow.position = {m_layout->position.x, 920};
    glow.scale = 1.5f;
    glow.run(forEver(turnBy(360, 5)));
    add(glow, -1);
    Sound::play("sound/soundLeveUp.wav");
    return true;
}

// The span only points at the steps, so the array has to be static to outlive the call.
std::span<const GuideStep> UICityLeveUp::guideSteps() const {
    static constexpr GuideStep steps[] = {{8722}, {8760}, {8794}, {8819}, {8836}};
    return steps;
}

// The lesson counts when the button is touched, the first one whatever becomes of the touch.
void UICityLeveUp::gotoNextNewHandStep(int step) {
    if (std::ranges::find(guideSteps(), step, &GuideStep::id) == guideSteps().end()) return;
    // Runs long after this method has returned, hence the copy of step.
    const auto touched = [step](Widget* button, TouchPhase phase) {
        if (step == 8722 || phase == TouchPhase::Ended) NewHandManger::sharedNewHandManger()->gotoNewHandStepWithNull(step);
        // Hands the touch on to the button's own handler, so that the lesson does not swallow the
        // press.
        button->onTouch(*button, phase);
    };
    NewHandManger::sharedNewHandManger()->gotoNewHandStepWithBtnNoAll(step - 1, &at("Button_16"), {this, touched}, nullptr, false, true);
}
