/*
 * Shows a won battle as a chain in which one step starts the next. init() fills the layout and
 * plays the victory figure; its attackEnd event brings the rays and, for a Level win, the stars.
 * The last star starts four repeating timers, which count up experience and gold, add the goods
 * and fill the heroes' bars; each cancels itself at its goal. A Duel or Throne win stops after the
 * rays. The counters and m_fighters carry the progress between calls, so the heroes have to be
 * added before the timers start.
 */
#include "battle/scene/UICopyWin.h"

#include "app/TableTypeUtil.h"
#include "engine/sound.h"
#include "state/Shorthand.h"
#include "ui/NewHandManger.h"

namespace {

constexpr int teamSize = 5;
constexpr float step = 112;  // from one hero or item to the next
constexpr const char *levelUpSound = "sound/skillsound/level_up.mp3", *light = "ui/tx/Tavern/tx_xiangzhi0xin.png";
constexpr Point emblem{360, 1030};

// Share of the way to the next level, read from the row of level + 1: 150 of 600 gives 25. A
// requirement of 0 or less gives an empty bar instead of a division by zero, and the clamp keeps
// surplus experience at 100.
float percentOf(int experience, int level) {
    const int whole = rules::levelRow(level + 1).hero_up_grade;
    return whole > 0 ? std::clamp(float(experience) / float(whole) * 100, 0.f, 100.f) : 0;
}

}  // namespace

bool UICopyWin::init() {
    if (!openLayout("CopyWin", {.comesBack = false, .uiopen = false})) return false;
    as<Panel>(m_layout)->clips = false;
    press("button2", [this] {
        if (!std::exchange(m_isLeaving, true)) QvCommon::LoadingScene(SceneMainCity, 0, 0, true);
    });
    for (const char* effect : {"tx_zhandoushengli", "tx_sheshshe"})
        QvCommon::AddArmatureResToOpenUi(m_uiName, effect, 2);
    NewHandManger::sharedNewHandManger()->prloadEffectName(levelUpSound);

    if (m_number == Level) m_result = account().getCopyWinData();
    // Hidden until onStarSetEnd(), which a Level win reaches after its last star; the other kinds
    // leave them hidden.
    for (const char* later : {"text1", "text2", "Image_27"}) at(later).visible = false;
    const bool hasGoods = !m_result.m_resultItems.empty();
    for (const char* part : {"Panel_gain", "Image_line"}) at(part).visible = m_number == Level;
    for (const char* part : {"Image_goods", "ScrollView"}) at(part).visible = hasGoods;
    if (m_number == Level)
        for (const char* star : {"Image_24", "Image_25", "Image_26"}) at(star).visible = false;
    if (m_number == Throne) showThrone();
    if (!hasGoods) {  // a shorter paper
        at("Image_paper").setSize({620, 470});
        at("Image_paper").position.y = 555;
        at("button2").position.y = 396;
        at("Panel_throne").position.y += 220;
    }
    for (const HeroData_ST& hero : fighters()) addFighter(hero);

    auto& strip = at<ScrollArea>("ScrollView");
    strip.setInnerSize({step * float(m_result.m_resultItems.size()), strip.size().height});
    showWinActionStart();
    return true;
}

std::span<const GuideStep> UICopyWin::guideSteps() const {
    static constexpr auto back = [](int step) { return GuideStep{.id = step, .press = "button2", .pointer = NoPointer}; };
    static constexpr GuideStep steps[] = {back(8721), back(8745), back(8759), back(8765), back(8793),
                                          back(8797), back(8818), back(8835), back(8839)};
    return steps;
}

void UICopyWin::showThrone() {
    at("Panel_throne").visible = true;
    at("Label_honor").setText(tables().getConfigtab_reward_rank_sysDataST(account().m_throneHonor).name_limit);
    at("Label_gem").setText(account().m_throneGainToken);
    at("Label_gold").setText(account().m_throneGainGold);
}

// --- the team

std::vector<HeroData_ST> UICopyWin::fighters() const {
    // For a Duel the heroes come from the line-up instead, with level and experience given twice,
    // as the new and the old values, so no growth is shown.
    std::vector<HeroData_ST> heroes = m_result.m_changedHeroes;
    if (m_number == Duel)
        for (const std::string& id : account().getFightLineupVector()) {
            // An id that is no number, or is 0, stands for no hero: atoi gives 0 for both.
            if (std::atoi(id.c_str()) == 0) continue;
            const AccountHero_ST& hero = account().getHeroDataWithStringID(std::atoi(id.c_str()));
            heroes.push_back({hero.m_heroId, hero.m_cardId, hero.m_level, hero.m_exp, hero.m_star, hero.m_quality,
                              hero.m_level, hero.m_exp});
        }
    if (heroes.size() > teamSize) heroes.resize(teamSize);
    return heroes;
}

void UICopyWin::addFighter(const HeroData_ST& hero) {
    Button& head = *ImageUtil::getHeroImageWithId(hero.m_cardId, hero.m_quality, hero.m_star, -1);
    head.touchable = false;
    // m_fighters still counts the heroes before this one, which gives 56, 168, 280 and so on. The
    // push_back at the end must therefore stay last.
    head.position = {step * (float(m_fighters.size()) + 0.5f), 140};
    at("Panel_team").add(head);

    const auto place = [&](Widget& part, float below, Size size = {}) {
        part.anchor = {0.5f, 0.5f};
        part.position = {head.size().width / 2, head.size().height / 2 - below};
        if (size != Size()) part.setSize(size);
        head.add(part, 5);
    };
    auto& label = make<Text>("LV" + std::to_string(hero.m_oldLevel), 20, "title.ttf");
    label.outline = 2;
    place(label, 34);
    auto& groove = make<Image>("slider_bg5.png");
    groove.nineSlice = true;
    place(groove, 107, {100, 20});
    auto& bar = make<Bar>("slider_gree4.png");
    bar.percent = percentOf(hero.m_oldExp, hero.m_oldLevel);
    place(bar, 107, {92, 12});
    m_fighters.push_back({bar, label, hero.m_oldLevel, hero.m_level, percentOf(hero.m_exp, hero.m_level)});
}

// Moves each bar by 2 percent a call until level and percentage reach their goal. From level 3 at
// 95 to level 4 at 10: 97, 99, then 101 turns into level 4 at 1, then 3 to 9 and, held by the min,
// 10.
void UICopyWin::loadingbarAction() {
    bool moves = false;
    for (int i = 0; i < int(m_fighters.size()); ++i) {
        Fighter& hero = m_fighters[size_t(i)];
        const float percent = hero.bar->percent + 2;
        // Read before the level goes up, so the call that reaches the last level still counts as
        // movement and the timer lives on to fill the rest.
        const bool rises = hero.level < hero.newLevel;
        if (rises && percent > 100) {
            ++hero.level;
            hero.bar->percent = percent - 100;
            showLevelUp(i);
        } else {
            hero.bar->percent = rises ? percent : std::min(percent, hero.percent);
        }
        moves |= rises || percent < hero.percent;
    }
    if (!moves) cancel(&UICopyWin::loadingbarAction);
}

void UICopyWin::showLevelUp(int fighter) {
    const Fighter& hero = m_fighters[size_t(fighter)];
    hero.label->setText("LV%d", hero.level);
    auto& effect = make<Figure>("tx_sheshshe");
    // The bar's parent is the head, which lies in Panel_team like the effect, so both positions
    // use the same coordinates.
    effect.position = hero.bar->parent()->position - Point{0, 50};
    effect.onEvent = [](const Figure::Event& event) {
        if (event.name == "attackEnd") event.figure.leave();
    };
    effect.play("play");
    at("Panel_team").add(effect, 30);
    Sound::play(levelUpSound);
}

// --- the victory

void UICopyWin::showWinActionStart() {
    auto& effect = make<Figure>("tx_zhandoushengli");
    effect.onEvent = {this, &UICopyWin::onFrameActionEvent};
    effect.position = emblem;
    effect.play("play");
    m_layout->add(effect, 2);
}

void UICopyWin::onFrameActionEvent(const Figure::Event& event) {
    if (event.name != "attackEnd") return;
    if (m_number == Level) onWinIconSetEnd();
    QvCommon::AddSpriteResNameToOpenUi(m_uiName, light);
    auto& rays = make<Image>(light);
    rays.position = emblem;
    rays.scale = 1.3f;
    rays.run(forEver(turnBy(360, 5)));
    m_layout->add(rays, 1);
}

// One after the other, each stamped from above; fewer than three stand in the middle.
void UICopyWin::onWinIconSetEnd() {
    const char* const order[] = {"Image_25", "Image_24", "Image_26"};
    // A rating other than 1 or 2 shows three stars.
    const int count = m_result.m_appraise == 1 || m_result.m_appraise == 2 ? m_result.m_appraise : 3;
    // Both places are read before the loop, which moves these stars.
    const Point middle = at("Image_24").position;
    const float apart = middle.x - at("Image_25").position.x;
    for (int i = 0; i < count; ++i) {
        Widget& star = at(order[i]);
        star.z = 1000;
        star.scale = 4;
        // With 100 between neighbours, two stars stand at -50 and +50 from the middle, a single
        // one at 0.
        if (count < 3) star.position = middle + Point{apart * (float(i) - float(count - 1) / 2), 0};
        star.run(delay(0.3f * float(i)), show(), growTo(0.8f, 0.2f), delay(0.2f), [this, last = i == count - 1] {
            if (last) onStarSetEnd();
        });
    }
}

void UICopyWin::onStarSetEnd() {
    for (const char* now : {"text1", "text2", "Image_27"}) at(now).visible = true;
    at("Image_27").run(turnBy(-30, 0.02f), turnBy(60, 0.04f), turnBy(-30, 0.02f));
    every(0.1f, &UICopyWin::setExpNumber);
    every(0, &UICopyWin::setGoldNumber);
    every(0.2f, &UICopyWin::setGoodActionTimer);
    every(0, &UICopyWin::loadingbarAction);
}

void UICopyWin::setExpNumber() {
    m_exp = std::min(m_exp + 2, m_result.m_tub);
    at("text1").setText(m_exp);
    if (m_exp >= m_result.m_tub) cancel(&UICopyWin::setExpNumber);
}

void UICopyWin::setGoldNumber() {
    // A tenth, rounded up, so ten calls at most: 95 goes up by 10 and the min ends it at 95.
    // Rounded down, less than 10 gold would never move and the timer would never stop.
    m_gold = std::min(m_gold + (m_result.m_gold + 9) / 10, m_result.m_gold);
    at("text2").setText(m_gold);
    if (m_gold >= m_result.m_gold) cancel(&UICopyWin::setGoldNumber);
}

void UICopyWin::setGoodActionTimer() {
    const int total = int(m_result.m_resultItems.size());
    if (m_goods >= total) return cancel(&UICopyWin::setGoodActionTimer);
    const ItemData_ST& item = m_result.m_resultItems[size_t(m_goods++)];
    auto& strip = at<ScrollArea>("ScrollView");
    addGoods(strip, item.m_configId, item.m_count, step * (float(m_goods) - 0.5f));
    // Scrolling starts with the sixth item, so total is above teamSize and the division holds. Of
    // 8 items the sixth scrolls to 33 percent, the eighth to 100.
    if (m_goods > teamSize) strip.scrollTo(float(m_goods - teamSize) / float(total - teamSize) * 100, 0.2f);
}
