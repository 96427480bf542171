#include "scenes/maincity/UICityLeveUp.h"

#include "engine/sound.h"
#include "state/Shorthand.h"

bool UICityLeveUp::init() {
    if (!openLayout("CityLeveUp", {.popsIn = true})) return false;
    closeOn("Button_16", clickSound);
    const AccountDataManger& player = account();
    const auto before = rules::levelRow(m_previousLevel);
    const std::string level = words(10033);
    const auto show = [&](const char* widget, int value, bool isLevel) { at(widget).setText(std::to_string(value) + (isLevel ? level : "")); };
    show("text1", player.getUserLeve(), true);
    show("text2", player.getUserEnergy(), false);
    show("text3", player.m_energyLimit, false);
    show("text4", player.m_heroLevelLimit, true);
    show("text5", player.m_equipStrengthLimit, true);
    show("text1_0", m_previousLevel, true);
    show("text2_0", m_previousEnergy, false);
    show("text3_0", before.energy_limit, false);
    show("text4_0", before.hero_level_limit, true);
    show("text5_0", before.equip_strength_limit, true);

    QvCommon::AddSpriteResNameToOpenUi(m_uiName, "ui/tx/Tavern/tx_xiangzhi0xin.png");
    auto& glow = make<Image>("ui/tx/Tavern/tx_xiangzhi0xin.png");
    glow.position = {m_layout->position.x, 920};
    glow.scale = 1.5f;
    glow.run(forEver(turnBy(360, 5)));
    add(glow, -1);
    Sound::play("sound/soundLeveUp.wav");
    return true;
}

std::span<const GuideStep> UICityLeveUp::guideSteps() const {
    static constexpr auto read = [](int step) { return GuideStep{.id = step, .press = "Button_16", .pointer = NoPointer}; };
    static constexpr GuideStep steps[] = {read(8722), read(8760), read(8794), read(8819), read(8836)};
    return steps;
}
