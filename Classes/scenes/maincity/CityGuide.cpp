// Where the new player's guide leads from the main city, and between the lessons of other screens.
#include "scenes/maincity/MainCityScence.h"
#include "state/Shorthand.h"
#include "ui/NewHandManger.h"

#include <algorithm>

// The steps of the guide that belong to the city. say and sayAndClear pass the following number
// along, so 8700 to 8703 run on to 8704, where enter names the building to press. The table is
// static because the returned span only points into it.
std::span<const GuideStep> MainCityScence::guideSteps() const {
    static constexpr auto say = [](int step) { return GuideStep{step, {}, step + 1}; };
    static constexpr auto sayAndClear = [](int step) { return GuideStep{step, {}, step + 1, true}; };
    static constexpr auto enter = [](int step, std::string_view building, GuideStep::Pointer pointer = Arrow) {
        return GuideStep{.id = step, .press = building, .pointer = pointer};
    };
    static constexpr std::string_view heroes = "Button_26", lineUp = "Button_27", tasks = "Button_29", world = "Button_39";
    // Each step that showNewHandUI can lead to must be listed here. The numbers have gaps, such as
    // 8728 to 8733, and the ways there pick the guide up again behind them. 8864 and 8873 are bare
    // ids because gotoNextNewHandStep handles them itself.
    static constexpr GuideStep steps[] = {
        say(8700), say(8701), say(8702), say(8703), enter(8704, world),
        say(8723), say(8724), say(8725), say(8726), sayAndClear(8727), enter(8728, "Button_40", Hand),
        enter(8733, lineUp, Hand), enter(8741, world),
        say(8746), sayAndClear(8747), enter(8748, heroes), enter(8755, world),
        say(8766), say(8767), say(8768), say(8769), say(8770), sayAndClear(8771), enter(8772, tasks),
        enter(8776, heroes), enter(8785, lineUp, Hand), enter(8789, world),
        say(8798), say(8799), say(8800), say(8801), sayAndClear(8802), enter(8803, heroes), enter(8814, world),
        sayAndClear(8823), enter(8824, heroes), enter(8831, world),
        say(8840), say(8841), sayAndClear(8842), enter(8843, tasks), enter(8848, heroes), enter(8857, world),
        say(8860), say(8861), say(8862), say(8863), {8864},
        say(8876), enter(8877, "Button_37"), say(8880), enter(8881, "Button_31"),
        say(8902), enter(8903, "Button_31_0"), say(8906), enter(8907, "Button_38"),
        // Nothing leads to these yet.
        say(8867), say(8868), say(8869), say(8870), say(8871), say(8872), {8873}, say(8909), enter(8910, "Button_54")};
    return steps;
}

// Into view: the city is higher than the screen.
Widget* MainCityScence::guided(const GuideStep& step) {
    Widget* const building = Screen::guided(step);
    auto& city = at<ScrollArea>("ScrollView_43");
    const float room = city.innerSize().height - city.size().height;
    // Only a building directly in Panel_45 is scrolled to, and only if the city is higher than its
    // view, which also keeps the division from zero. Positions count from the bottom, the
    // percentage from the top: with a city of 1000, a view of 600 and a building at 500, (1000 -
    // 500 - 300) / 400 gives 50. The clamp serves buildings near either edge.
    if (building && building->parent() == &at("Panel_45") && room > 0)
        city.scrollTo(std::clamp((city.innerSize().height - building->position.y - city.size().height / 2) / room * 100, 0.f, 100.f));
    return building;
}

void MainCityScence::showNewHandUI() {
    enum { always = 0, evenWhenIgnored = 9 };
    // Each row reads: feature needed, first and last step at which the guide may stand, step to go
    // to. With feature 1 open, 8732 leads to 8733. The first fitting row wins, so order matters:
    // the wide ranges that start at 0 also cover steps of the "always" rows and have to stand
    // before them.
    static constexpr struct { int feature, from, to, step; } ways[] = {  // of the feature that opened last
        {1, 8700, 8700, 8700}, {1, 8883, 8901, 8700}, {1, 8722, 8723, 8723}, {1, 8727, 8727, 8728}, {1, 8732, 8732, 8733},
        {1, 8740, 8740, 8741}, {2, 0, 8745, 8746},    {3, 8765, 8765, 8766}, {4, 8797, 8797, 8798}, {5, 8822, 8823, 8823},
        {6, 8839, 8840, 8840}, {7, 8860, 8860, 8860}, {9, 8875, 8876, 8876}, {10, 8879, 8880, 8880}, {11, 0, 8902, 8902},
        {13, 0, 8906, 8906},
        {always, 8747, 8747, 8748}, {always, 8754, 8755, 8755}, {always, 8771, 8771, 8772}, {always, 8775, 8775, 8776},
        {always, 8784, 8784, 8785}, {always, 8788, 8788, 8789}, {always, 8799, 8802, 8803}, {always, 8813, 8813, 8814},
        {always, 8830, 8830, 8831}, {always, 8841, 8842, 8843}, {always, 8847, 8847, 8848}, {always, 8856, 8856, 8857}};
    const NewHandManger& guide = *NewHandManger::sharedNewHandManger();
    // Drops a retry that is still pending, so a direct call and the timer never run side by side.
    cancel(&MainCityScence::showNewHandUI);
    if (isLeft() || !guide.m_isNewHand || QvCommon::getUiPtrByName("IgnoreNewHand")) return;
    // While the level has just risen or its screen is open, the whole check is put off and
    // repeated every tenth of a second.
    const bool hasRisen = account().m_prevLevel < account().getUserLeve() || QvCommon::getUiPtrByName("UICityLeveUp");
    if (hasRisen) return after(0.1f, &MainCityScence::showNewHandUI);  // when the player has read about it
    const bool isIgnored = guide.getIgnoreForceGuide();
    const auto way = std::ranges::find_if(ways, [&](const auto& one) {
        // A player who ignores the guide still gets the rows of features 9, 10, 11 and 13. The
        // "always" rows, being 0, fall away along with features 1 to 7.
        return guide.m_tid >= one.from && guide.m_tid <= one.to && (!isIgnored || one.feature >= evenWhenIgnored) &&
               (one.feature == always || guide.getNewHandOpenCondition(one.feature));
    });
    if (way == std::end(ways)) return;
    // Called only once a way is found; otherwise the open screens are left alone.
    NewHandManger::closeAllSenceUI();
    gotoNextNewHandStep(way->step);
}

void MainCityScence::gotoNextNewHandStep(int step) {
    // These two steps end in an action of their own; the others take the common path.
    if (step != 8864 && step != 8873) return Screen::gotoNextNewHandStep(step);
    const auto said = [this, step] {
        // Goes through openUI like a press on the building, so the new-day reset applies here too.
        if (step == 8864) return openUI("Button_39");  // to the next chapter
        QvCommon::CloseUiByName("UICityLeveUp");
        // The guide is handed to the map's own lessons; if the map isn't open, nothing follows.
        if (auto* const map = as<LayoutScreen>(QvCommon::getUiPtrByName("UIshijieditu1"))) map->showNewHandUI();
    };
    NewHandManger::sharedNewHandManger()->gotoNewHandStep(step, {this, said});
}
