/*
 * Counts a unit's blood and shows it on the bar over its head and on up to two sliders lent from
 * outside. Damage and healing change m_hp, setBloodPercent then brings the bars into line, and a
 * number rises on a free line of m_lines. A new number restarts the clock that hides the bar over
 * the head. When the blood runs out, the owner is told through warBloodEmpty, except for the world
 * boss, which starts again at its maximum.
 */
#include "battle/units/BloodBar.h"

#include "battle/units/BaseSprite.h"
#include "battle/units/skills/SkillAction.h"
#include "battle/units/Whole.h"

static constexpr int hiding = 1;  // tag of the action that hides the bar

BloodBar::BloodBar(BaseSprite& owner, int maximum) : m_hp(maximum), m_maximum(maximum), m_owner(owner) {
    auto& background = make<Image>("bar/bloodbarbg.png");
    auto& bar = make<Bar>(owner.m_isOurSide ? "bar/ourbloodbar.png" : "bar/enemybloodbar.png");
    bar.setSize(background.size());
    bar.percent = 100;
    add(background);
    add(bar);
    m_background = background;
    m_bar = bar;
    setBloodBarVisible(false);
}

void BloodBar::setBloodSlider(Widget* bar) {
    m_slider = bar;
    if (bar) bar->percent = 100;
}

void BloodBar::setBossBloodSlider(Widget* bar) {
    m_bossSlider = bar;
    m_bossFill = 0;
    if (!bar) return;
    bar->percent = 0;
    every(0.01f, &BloodBar::updateBloodPercent);
}
void BloodBar::updateBloodPercent() {
    // The cap makes the last step land on 100 exactly, 99 + 3 included, and the test that cancels
    // the timer relies on that.
    m_bossFill = std::min(100, m_bossFill + 3);
    if (m_bossSlider) m_bossSlider->percent = float(m_bossFill);
    if (m_bossFill == 100) cancel(&BloodBar::updateBloodPercent);
}

// --- Blood

void BloodBar::attackBloodSub(int damage, bool critical) {
    WarScenceLayer* const layer = m_owner->m_warLayer;
    const bool bossStage = layer && layer->m_checkpointType == WorldBossStage && !m_owner->m_isOurSide;
    // Counted in full before the subtraction, even where the blow exceeds the blood that is left.
    if (bossStage) layer->addWorldBossDamage(damage);

    m_hp -= damage;
    if (m_hp < 1 && bossStage && m_owner->m_isBoss) m_hp = m_maximum;  // it cannot be killed, only hurt
    else if (m_hp < 1) {
        m_hp = 0;
        m_owner->warBloodEmpty();
    }
    setBloodPercent();

    if (!critical) return playAction(make<Text>(std::to_string(damage), 20, "ui/WarUI/bloodFont.fnt"), 1.1f);
    auto& both = make<Node>();
    auto& word = make<Image>("ui/WarUI/text_baoji.png");
    auto& number = make<Text>(std::to_string(damage), 20, "ui/WarUI/bloodsub.fnt");
    // The centres lie half the summed widths apart: widths of 80 and 40 give -30 and 30.
    const float quarter = (word.size().width + number.size().width) / 4;
    word.position.x = -quarter;
    number.position.x = quarter;
    for (Widget* part : std::initializer_list<Widget*>{&word, &number}) {
        both.add(part);
        part->run(delay(0.5f), opacityTo(0, 0.5f));
    }
    playAction(both, 1.4f);
}

void BloodBar::addBloodValue(int amount) {
    // At 90 of 100, healing by 30 stops at 100, while the rising number still reads 30.
    m_hp = std::min(m_maximum, m_hp + amount);
    setBloodPercent();
    playAction(make<Text>(std::to_string(amount), 20, "ui/WarUI/bloodadd.fnt"), 1.1f);
}

void BloodBar::setMaximum(int maximum) {
    // The share must be taken before m_maximum changes: 50 of 200 becomes 100 of 400.
    m_hp = whole(float(maximum) * fraction());
    m_maximum = maximum;
}

void BloodBar::setBloodPercent() {
    const float percent = float(whole(fraction() * 100));
    for (Widget* bar : {m_slider.get(), m_bossSlider.get(), m_bar.get()})
        if (bar) bar->percent = percent;
    setBloodBarVisible(m_hp > 0);
}

void BloodBar::setBloodBarVisible(bool visible) { m_background->visible = m_bar->visible = visible; }

void BloodBar::hideBloodBar() {
    stopTagged(hiding);
    setBloodBarVisible(false);
}

// --- What rises from the bar

// To the nearest line that is free, so that none covers another: above the bar as far as the screen allows, then below.
// The last line shows the latest. In front of all units: whoever fights the large boss stands before its bar.
void BloodBar::rise(Node& picture, float scale) {
    constexpr float lineHeight = 42, highest = 1050;  // the damage to the world boss is counted above
    const Point bar = m_owner->position + position;
    const int above = std::max(0, int((highest - bar.y) / lineHeight));
    int line = 0;
    while (line < int(m_lines.size()) - 1 && m_lines[size_t(line)]) ++line;
    Link<Node>& place = m_lines[size_t(line)];
    if (place) place->leave();
    place = picture;
    picture.position = {bar.x, std::min(bar.y, highest) + lineHeight * float(line <= above ? line : above - line)};
    picture.scale = 0.01f;
    m_owner->m_warLayer->add(picture, AboveAll);
    picture.run(together(goBy({0, 35}, 0.2f), growTo(scale, 0.2f)), growTo(1, 0.1f), delay(0.2f), opacityTo(0, 0.5f),
               leaveParent());
}
void BloodBar::playAction(Node& number, float scale) {
    rise(number, scale);
    // Without this an earlier clock would hide the bar too soon: numbers at 0 and 2 seconds keep
    // it until 5.
    stopTagged(hiding);
    runTagged(hiding, delay(3), [this] { setBloodBarVisible(false); });
}

void BloodBar::showText(const std::string& name) {
    auto& word = make<Image>("ui/WarUI/text_" + name + ".png");
    word.name = name;
    rise(word, 1);
}
