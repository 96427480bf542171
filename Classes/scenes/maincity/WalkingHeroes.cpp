// The heroes of the line-up walk about the city, each on a way of its own, turn round at its ends and stop to talk.
#include "config/StrSplit.h"
#include "engine/clock.h"
#include "engine/files.h"
#include "engine/layout.h"
#include "scenes/maincity/MainCityScence.h"
#include "state/LineUpData.h"
#include "state/Shorthand.h"

static constexpr float heroScale = 0.75f, walkingSpeed = 64 * heroScale;  // for which the figures' "Walk" is made

void MainCityScence::initHeroWalk() {
    const bool isChosen = Settings::number(keyOf(LineUpMode::MainTeam)) != 0;  // else the team that the server knows walks
    initHeroST(isChosen ? LineUpData::chosenHeroes(LineUpMode::MainTeam) : account().getNomalLineupVector());
    heroLoad();
    // Differing first delays and intervals keep the walkers from stepping all at once. The
    // interval also serves as the length of a step, as walk receives it as its duration.
    struct Pace { const char* key; float first, interval; };
    static constexpr Pace paces[] = {{"walker 1", 0.5f, 8}, {"walker 2", 6, 6}, {"walker 3", 1, 7}, {"walker 4", 5, 5}, {"walker 5", 0.4f, 9}};
    // The five timers run however many heroes there are; walk passes over an index that has no
    // walker. They also stay when the team changes, so only the walkers are built anew.
    for (int i = 0; i < 5; ++i)
        every(paces[i].interval, {paces[i].key, [this, i](float seconds) { walk(i, seconds); }}, {.first = paces[i].first});
    // The figures glide between places, so their depth has to be renewed during a step and not
    // just at its end.
    every(0.1f, &MainCityScence::sortByDepth);
}

void MainCityScence::onMainTeamChange(std::string, Object*) {
    initHeroST(account().getNomalLineupVector());
    heroLoad();
}

Figure& MainCityScence::getArmature(const std::string& heroId) {
    QvCommon::AddArmatureResToOpenUi(m_uiName, heroId);
    auto& figure = make<Figure>(heroId);
    figure.play("Stand");
    figure.scale = {-heroScale, heroScale};
    at("Panel_45").add(figure);
    return figure;
}

void MainCityScence::initHeroST(std::vector<std::string> heroIds) {
    if (isLeft()) return;
    QvCommon::AddSpriteResNameToOpenUi(m_uiName, "ui/tx/duihua.png");
    // The list is emptied first and the old nodes are then taken off the stage. The links are
    // tested because a node may already be gone.
    for (const HERO& gone : std::exchange(m_walkers, {})) {
        if (gone.armature) gone.armature->leave();
        if (gone.bubble) gone.bubble->leave();
    }
    for (size_t slot = 0; slot < heroIds.size(); ++slot) {
        HERO hero;
        hero.heroId = std::atoi(heroIds[slot].c_str());
        // An empty slot adds no walker but still uses up its number. With slots 0 and 2 filled,
        // the heroes become walkers 0 and 1, with the first two paces, but go the ways ob1 and
        // ob3.
        if (hero.heroId == 0) continue;
        hero.armature = getArmature(heroIds[slot]);
        auto& bubble = make<Image>("ui/tx/duihua.png");
        bubble.visible = false;
        auto& line = make<Text>("", 20, "mnjzy.ttf");
        line.name = "labelDialog";
        line.area = {143, 56};
        line.colour = {77, 51, 102};
        line.position = {88, 53};
        bubble.add(line);
        at("Panel_talk").add(bubble);
        hero.bubble = bubble;
        for (const Point place : mapPlaces("ui/tt.tmx", "ob" + std::to_string(slot + 1))) hero.path.push_back(place + Point{0, 320});
        StrSplit::split(tables().getConfigtab_card_attribute_sysDataST(hero.heroId).hero_dialoge, ";", hero.lines);
        m_walkers.push_back(hero);
    }
}

// Follows initHeroST, which leaves each pathIndex at 0 and the figures without a place.
void MainCityScence::heroLoad() {
    if (isLeft()) return;
    for (HERO& hero : m_walkers)
        if (!hero.path.empty()) hero.armature->position = hero.path[size_t(hero.pathIndex)];
}

void MainCityScence::walk(int walker, float duration) {
    if (!isLeft() && walker < int(m_walkers.size())) heroMove(m_walkers[size_t(walker)], duration);
}

// One step: on to the next place, or a talk where it stands.
void MainCityScence::heroMove(HERO& hero, float duration) {
    // With fewer than two places there is no neighbour to look towards, and the index here + on
    // would be outside the path.
    if (hero.path.size() < 2 || !hero.armature || !hero.bubble) return;
    const int here = hero.pathIndex, on = hero.forward ? 1 : -1;
    // here + on stays within the path because the direction is turned round below as soon as an
    // end is chosen as the goal.
    const bool lookLeft = hero.path[size_t(here)].x > hero.path[size_t(here + on)].x;
    hero.armature->scale = {lookLeft ? -heroScale : heroScale, heroScale};
    // On the way out there is no talk at these three places; the hero walks straight on.
    if (hero.forward && (here == 1 || here == 5 || here == 8)) hero.talkNext = false;

    // Takes the present value and stores its opposite, so talks and walks take turns. From the
    // start of the way: talk at 0, walk to 1, no talk there but on to 2, talk at 2.
    const bool talks = std::exchange(hero.talkNext, !hero.talkNext);
    hero.bubble->visible = talks;
    if (talks && !hero.lines.empty()) {
        const size_t line = hero.forward ? randomNumber() : size_t(here);
        hero.bubble->at("labelDialog").setText(hero.lines[line % hero.lines.size()]);
    }
    // From here on pathIndex is the goal of the step, not the place the figure is leaving. In a
    // talk it stays, and the move below leads to where the hero already stands.
    if (!talks) hero.pathIndex += on;
    const Point next = hero.path[size_t(hero.pathIndex)];
    hero.armature->play(talks ? "Stand" : "Walk");
    // Matches the feet to the ground: walkingSpeed is 48, so 240 units in 5 seconds give a pace of
    // 1 and 480 units a pace of 2.
    hero.armature->pace = talks ? 1 : hero.armature->position.distance(next) / duration / walkingSpeed;
    hero.armature->run(goTo(next, duration));

    Image& bubble = *hero.bubble;
    // The bubble lies in a panel of its own and does not follow the figure, so it is placed anew
    // at each step.
    bubble.position = hero.armature->position + Point{0, hero.armature->size().height / 2};
    bubble.anchor = {0.3f, 0};
    bubble.scale = 0.1f;
    if (hero.forward) {
        bubble.visible = false;
        // On the way out the bubble appears after 1 to 3 seconds, and only for a talk. On the way
        // back it grows at once, and its visibility is the one set above.
        bubble.run(delay(float(randomNumber() % 3 + 1)), [talks](Node& it) { it.visible = talks; }, growTo(1, 0.3f));
    } else bubble.run(growTo(1, 0.3f));

    const int last = int(hero.path.size()) - 1;
    // Turns as soon as the walk to the end begins. On a path of 4 places the step from 2 to 3
    // clears forward and sets talkNext, so the next step is a talk at 3 and the one after leads
    // back to 2.
    if (hero.pathIndex == (hero.forward ? last : 0) && !talks) {
        hero.talkNext = true;
        hero.forward = !hero.forward;
    }
}

void MainCityScence::sortByDepth() {
    for (const HERO& hero : m_walkers) {
        if (!hero.armature || !hero.bubble) continue;
        // A lower hero gets a greater z and stands in front, at y 600 for instance 1000. The
        // bubble shares the value, so bubbles overlap in the same order as their heroes.
        hero.armature->z = hero.bubble->z = int(1600 - hero.armature->position.y);
    }
}
