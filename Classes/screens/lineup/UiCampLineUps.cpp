// The saved line-ups of the editor: their tabs, names and buttons, and what happens when the editor leaves.
#include "app/ObserverManger.h"
#include "engine/files.h"
#include "screens/lineup/UiCamp.h"
#include "screens/pve/UICopyMain.h"
#include "screens/pvp/UICompetitive.h"
#include "state/Shorthand.h"
#include "ui/NewHandManger.h"

#include <algorithm>

using namespace client_protocol;

namespace {

void showChosen(Button& button, bool chosen) {
    button.setPictures(chosen ? "button_23.png" : "button_24.png", chosen ? "button_24.png" : "button_23.png");
}

// An empty place is "" when it comes from getCamp and "0" when it comes from a saved line-up.
bool isHero(const std::string& id) { return !id.empty() && id != "0"; }

}  // namespace

BaseUILayer* UiCamp::createFromManger(Object* mode) {
    UiCamp* const editor = create();
    // setCamp needs the tab pattern that init has taken, so it can only follow create.
    if (editor) editor->setCamp(lineUpModeOf(textOf(mode)));
    return editor;
}

void UiCamp::setCamp(LineUpMode mode) {
    m_mode = mode;
    // The main team and the arena team count as stored only after serverHasTeam has found the
    // server's copy equal to the camp.
    m_isStored = mode != LineUpMode::MainTeam && mode != LineUpMode::Arena;
    GetAllCampInfo();
    // A stored choice is an id, firstId plus the slot: firstId + 3 opens slot 3. Anything outside
    // the line-ups read, such as the id of one since deleted, opens slot 0.
    const int chosen = mode == LineUpMode::None ? 0 : LineUpData::chosenId(mode) - LineUpData::firstId;
    m_slot = chosen >= 0 && chosen < int(m_lineUps.size()) ? chosen : 0;
    scrollViewInitLineUp();
    SetCurIndex(m_slot);
}

// Up to the first that is missing.
void UiCamp::GetAllCampInfo() {
    m_lineUps.clear();
    while (const auto next = LineUpData::read(int(m_lineUps.size()))) m_lineUps.push_back(*next);
    // There is always at least one line-up, so m_slot has something to point at; DoDelete keeps to
    // this as well.
    if (m_lineUps.empty()) m_lineUps.push_back(LineUpData::ofMainTeam());
}

// --- buttons

void UiCamp::buttonInit() {
    press("Button_back", [this] { onStartClosedUIEvent(); }, backSound);
    press("Button_all", [this] { setFilter(All); });
    press("Button_jz", [this] { setFilter(Melee); });
    press("Button_yg", [this] { setFilter(Ranged); });
    press("Btn_onekey", [this] { LineupOneKey(); });
    press("Button_lineup_add", [this] { DoAdd(); });
    press("Button_del", [this] { DoDelete(); });
    reply<Cmd::ArenaInfo>(CP_ARENA_TEAM, "CP_ARENA_TEAM:\n%s", [this](const auto&) { serverHasTeam(); });
    reply<Cmd::Team>(CP_REFRESH_TEAM, "CP_REFRESH_TEAM:\n%s", [this](const auto&) { serverHasTeam(); });

    m_tabs.takePattern(at("Button_lineup"));
    at<ScrollArea>("ScrollView_lineup").onScroll = [this](ScrollArea& tabs) {
        // The distance the strip can travel. With 900 inside a view of 600 it is 300, and a strip
        // moved by -150 puts the slider at 50. The ends stop at 5 and 95.
        const float way = tabs.innerSize().width - tabs.size().width;
        at("slider_lineup").percent = std::clamp(way > 0 ? std::abs(tabs.innerPosition().x) * 100 / way : 0, 5.f, 95.f);
    };

    Widget& button = at("Button_rename");
    // The field lies over the rename button with the same size and place. The button's label is
    // hidden while the player types and comes back at the end.
    auto& field = make<AskField>(button.size());
    field.name = "name_field";
    field.position = button.position;
    field.fontSize = 26;
    field.alignX = 0.5f;
    field.onBegin = [&button](AskField& typed) {
        typed.setText("");
        button.at("Label_rename").visible = false;
        button.run(growTo(1.1f, 0.05f), growTo(1, 0.05f));
    };
    // The name is taken over with each change, so the end of typing has nothing left to store and
    // just empties the field.
    field.onChange = [this](AskField& typed) { DoRename(typed.text()); };
    field.onEnd = [&button](AskField& typed) {
        typed.setText("");
        button.at("Label_rename").visible = true;
    };
    m_layout->add(field);
}

void UiCamp::setFilter(Filter filter) {
    if (filter == m_filter) return;
    m_filter = filter;
    showChosen(at<Button>("Button_all"), filter == All);
    showChosen(at<Button>("Button_jz"), filter == Melee);
    showChosen(at<Button>("Button_yg"), filter == Ranged);
    scrollViewInit();
}

// --- tabs

void UiCamp::scrollViewInitLineUp() {
    constexpr float step = 155;
    const int count = int(m_lineUps.size());
    const bool hasRoom = count < LineUpData::most;
    auto& strip = at<ScrollArea>("ScrollView_lineup");
    // One step more while the add button is shown: three line-ups take 4 * 155 = 620. A strip
    // narrower than the view is made 50 wider than the view instead.
    float width = step * float(hasRoom ? count + 1 : count);
    if (width < strip.size().width) width = strip.size().width + 50;
    strip.setInnerSize({width, 95});
    m_tabs.fill(strip, m_lineUps, [&](Widget& tab, const LineUpData& lineUp, int i) {
        tab.name = std::to_string(i);
        tab.position = {78 + step * float(i), 45};
        tab.at("Label_18").setText(lineUp.name);
        // The tab keeps its slot number by value. DoAdd and DoDelete therefore fill the strip
        // anew, or the tabs would open the wrong line-ups.
        press(tab, [this, i] { SetCurIndex(i); });
    });
    at("Button_lineup_add").visible = hasRoom;
    at("Button_lineup_add").position = {78 + step * float(count), 45};
    at("slider_lineup").visible = count >= 3;
    scrollToCurrent();
}

void UiCamp::scrollToCurrent() {
    const int count = int(m_lineUps.size());
    // The first three slots need no scrolling. Slot 3 of five line-ups gives 4 / 5 * 100 = 80, and
    // the last slot gives 100.
    const float percent = count >= 4 && m_slot >= 3 ? float(m_slot + 1) / float(count) * 100 : 0;
    at<ScrollArea>("ScrollView_lineup").scrollTo(percent);
    at("slider_lineup").percent = percent;
}

void UiCamp::ClearCurCamp() {
    // Goes through a copy, because getCamp hands out m_camp, which any further call refills. With
    // m_byPlayer set the places in the current line-up become "0" too; without it just the figures
    // go.
    for (const std::string& id : std::vector(getCamp()))
        if (!id.empty()) delStandHero(id);
}

// Shows a line-up without changing it: m_byPlayer is not set here, so neither the clearing nor the
// placing writes anything back. The tabs must exist already, since the chosen one is marked at the
// end.
void UiCamp::SetCurIndex(int slot) {
    if (slot < 0 || slot >= int(m_lineUps.size())) return;
    ClearCurCamp();
    m_slot = slot;
    at("Label_68").visible = slot == 0;
    // The first line-up cannot be deleted.
    at("Button_del").visible = slot > 0;
    m_quiet = true;
    const auto& heroes = m_lineUps[size_t(slot)].heroIds;
    for (int i = 0; i < 5; ++i)
        if (isHero(heroes[size_t(i)])) setStandHero(i, heroes[size_t(i)]);
    // Voices start from here on: m_quiet begins as true, so nobody speaks while the editor is
    // being opened.
    m_quiet = false;
    for (int i = 0; i < m_tabs.count(); ++i) showChosen(*as<Button>(&m_tabs[i]), i == slot);
    updateFightStrengthTotal();
}

void UiCamp::DoAdd() {
    const int count = int(m_lineUps.size());
    if (count >= LineUpData::most) return;
    const auto& camp = getCamp();
    const auto first = std::ranges::find_if(camp, isHero);
    // The new line-up starts with the first hero now standing, put in the middle: a camp of "",
    // 1004, "", 1018, "" gives 0, 0, 1004, 0, 0. Its slot is the old count, the next free one.
    m_lineUps.push_back({words(10418), {"0", "0", first == camp.end() ? "0" : *first, "0", "0"}, count});
    m_slot = count;
    scrollViewInitLineUp();
    SetCurIndex(count);
}

void UiCamp::DoDelete() {
    if (m_lineUps.size() < 2) return;
    // Copied before the erase, since its slot is the one left over in the end. Deleting slot 1 of
    // three saves the third line-up as slot 1 and then destroys slot 2.
    const LineUpData last = m_lineUps.back();
    m_lineUps.erase(m_lineUps.begin() + m_slot);
    for (int i = m_slot; i < int(m_lineUps.size()); ++i) {  // before the last place is emptied: none is ever lost
        m_lineUps[size_t(i)].slot = i;
        m_lineUps[size_t(i)].Save();
    }
    last.Destroy();
    m_slot = std::max(0, m_slot - 1);
    scrollViewInitLineUp();
    SetCurIndex(m_slot);
}

void UiCamp::DoRename(const std::string& name) {
    // A name that is not allowed is ignored, and the tab keeps the last one that was.
    if (!LineUpData::canBeCalled(name)) return;
    m_lineUps[size_t(m_slot)].name = name;
    m_tabs[m_slot].at("Label_18").setText(name);
}

// Two strong ones in front, two at the back, and the best of the rest between them.
void UiCamp::LineupOneKey() {
    const auto power = [](const std::string& id) {
        return account().getHeroWarDataWithID(std::atoi(id.c_str())).power;
    };
    // Sorted as copies, so m_front and m_back keep their order. Equal powers stay in that order
    // too.
    auto front = m_front, back = m_back;
    std::ranges::stable_sort(front, std::greater<>(), power);
    std::ranges::stable_sort(back, std::greater<>(), power);
    const auto nth = [](const auto& heroes, size_t n) { return n < heroes.size() ? heroes[n] : std::string(); };
    const std::string thirdFront = nth(front, 2), thirdBack = nth(back, 2);
    // The middle goes to the stronger of the two third heroes, and to the one from the back when
    // they are equal. With one front hero and three at the back, place 1 stays empty and the third
    // from the back stands in the middle.
    const bool fromFront = thirdBack.empty() || (!thirdFront.empty() && power(thirdFront) > power(thirdBack));
    const std::string chosen[] = {nth(front, 0), nth(front, 1), fromFront ? thirdFront : thirdBack,
                                  nth(back, 0), nth(back, 1)};

    // Set before the clearing, so that places nobody fills are written as "0" in the line-up;
    // quiet, so that five voices do not follow each other.
    m_quiet = m_byPlayer = true;
    ClearCurCamp();
    for (int i = 0; i < 5; ++i)
        if (!chosen[i].empty()) setStandHero(i, chosen[i]);
    m_quiet = m_byPlayer = false;
    updateFightStrengthTotal();
}

// --- leaving

void UiCamp::onStartClosedUIEvent() {
    if (m_mode == LineUpMode::Arena) ask(CP_ARENA_TEAM, teamMessage(getCamp()));
    else if (m_mode == LineUpMode::MainTeam) ask(CP_REFRESH_TEAM, teamMessage(getCamp()));
    else close();
}

// Whoever has changed the team since stays here, and sends it again.
void UiCamp::serverHasTeam() {
    m_isStored = std::ranges::equal(asked<Cmd::Team>().list(), teamMessage(getCamp()).list());
    if (m_isStored) close();
}

// --- the new player's guide

std::span<const GuideStep> UiCamp::guideSteps() const {
    static constexpr GuideStep steps[] = {
        {8734, {}, 8735}, {8735, {}, 8736}, {8736, "1018", 8737}, {8737, {}, 8738}, {8738, {}, 8739}, {8739, {}, 8740},
        {8740, "Button_back"},
        {8786, "1004", 8787}, {8787, {}, 8788}, {8788, "Button_back"}};
    return steps;
}

Widget* UiCamp::guided(const GuideStep& step) {
    Widget* const item = Screen::guided(step);
    return item && std::isdigit(step.press[0]) ? item->find(step.press) : item;  // a hero's item has its button's name
}

// The team for the arena: filled by one press.
void UiCamp::showNewHandUI() {
    NewHandManger& guide = *NewHandManger::sharedNewHandManger();
    constexpr int arena = 8882;
    // The arena guide has two steps here: the first points at the one-key button, and pressing it
    // moves the hand on to the back button. Everything else is left to Screen.
    if (guide.m_tid != arena || guide.m_subStep != 1) return Screen::showNewHandUI();
    guideTo(arena, at("Btn_onekey"), Hand, [this, &guide] {
        guide.m_subStep = 2;
        guideTo(arena, at("Button_back"));
    });
}

// setCamp has usually run before the editor is added, so the total and the strip's place are set
// once more on entering.
void UiCamp::onEnter() {
    Screen::onEnter();
    updateFightStrengthTotal();
    scrollToCurrent();
}

void UiCamp::onExit() {
    // A main or arena team the server has not confirmed leaves no trace: no line-up is saved and
    // no other screen is told.
    if (!m_isStored) return Screen::onExit();
    // Saved before the other screens are told, so that what they read is already the new state.
    for (const LineUpData& lineUp : m_lineUps) lineUp.Save();
    // Stores the slot as an id, which setCamp turns back: slot 2 becomes firstId + 2.
    if (m_mode != LineUpMode::None) Settings::setNumber(keyOf(m_mode), m_slot + LineUpData::firstId);
    if (auto* stage = as<UICopyMain>(QvCommon::getUiPtrByName("UICopyMain"))) stage->ReturnFromCamp();
    if (m_mode == LineUpMode::Arena) {
        if (auto* arena = as<UICompetitive>(QvCommon::getUiPtrByName("UICompetitive"))) {
            arena->initOwnerInfo();
            arena->initOwnerLineup();
        }
    }
    if (m_mode == LineUpMode::MainTeam) ObserverManger::shareObserverManger()->callBackEvent("mainTeamChange", this);
    Screen::onExit();
}
