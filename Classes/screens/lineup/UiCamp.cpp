/*
 * Fills the hero list and the five positions, and turns touches into changes of who stands where.
 * The figures are themselves the record of the camp: getCamp reads their names back, while
 * setStandHero and delStandHero put them up and take them down, writing to the current line-up
 * only while m_byPlayer is set. Touches arrive by two ways, heroButtonEvent for the list and the
 * onTouch methods for standing figures. Both share m_pressedHero, m_touchStart and m_longPress,
 * whose end turns a press into a drag.
 */
#include "screens/lineup/UiCamp.h"

#include "app/TableTypeUtil.h"
#include "engine/sound.h"
#include "state/Shorthand.h"
#include "ui/NewHandManger.h"

#include <algorithm>

namespace {

// standing() finds a position's figure by figureTag, so a figure added without it would count as
// an empty place.
constexpr int figureTag = 60, starTag = 11;

// Both "" and "0" become 0, which updateFightStrengthTotal takes as no hero.
int cardId(const std::string& id) { return std::atoi(id.c_str()); }
auto cardOf(const std::string& id) { return tables().getConfigtab_card_attribute_sysDataST(cardId(id)); }
const AccountHero_ST& heroOf(const std::string& id) { return account().getHeroDataWithStringID(cardId(id)); }
int powerOf(const std::string& id) { return account().getHeroWarDataWithID(cardId(id)).power; }

// The main team first, then by level, then by power.
std::vector<std::string> sortedHeroes() {
    // The defaulted comparison goes through the fields in the order they are declared, so that
    // order is the sort order.
    struct Rank { bool inMainTeam; int level, power; auto operator<=>(const Rank&) const = default; };
    const auto mainTeam = account().getNomalLineupVector();
    const auto rank = [&](const std::string& id) {
        const bool inMainTeam = std::ranges::find(mainTeam, id) != mainTeam.end();
        // Main team heroes all rank equal and keep the account's order among themselves, thanks to
        // the stable sort. {true, 0, 0} still comes before {false, 90, 5000}.
        return inMainTeam ? Rank{true, 0, 0} : Rank{false, heroOf(id).m_level, powerOf(id)};
    };
    auto heroes = account().getOwnerHeroStringIDVector();
    std::ranges::stable_sort(heroes, std::greater<>(), rank);
    return heroes;
}

Point feetOn(Node& position) { return as<Widget>(&position)->at("textLevel").position + Point{5, 25}; }

}  // namespace

bool UiCamp::init() {
    if (!openLayout("Camp")) return false;
    m_heroes = sortedHeroes();
    // Each hero goes into one list by attack type, for LineupOneKey, and one by sub type, for the
    // filter. All four keep the order of m_heroes.
    for (const std::string& id : m_heroes) {
        (cardOf(id).hero_attack_type ? m_back : m_front).push_back(id);
        (cardOf(id).hero_sub_type ? m_ranged : m_melee).push_back(id);
    }

    follow("slider", "scrollViewHero");
    at<Slider>("slider").onSlide = [this](Slider& slider) {
        // The knob stays between 15 and 85, and that span is stretched to 0 to 100: 15 gives 0, 50
        // gives 50, 85 gives (8500 - 1500) / 70 = 100.
        slider.percent = std::clamp(slider.percent, 15.f, 85.f);
        at<ScrollArea>("scrollViewHero").scrollTo((slider.percent * 100 - 1500) / 70, 0.2f);
    };
    // Set before the pattern is taken, because setImageItem gives the copies no handler of their
    // own.
    at("heroItem").at("Button_42").onTouch = {this, &UiCamp::heroButtonEvent};
    m_items.takePattern(at("heroItem"));
    scrollViewInit();
    for (int i = 0; i < 5; ++i) setLevelAndStar(position(i), 0, -1);

    m_longPress = inTurn(delay(0.7f), [this] { buttonLongEvent(); });
    // Holds the figure of a hero dragged out of the list. heroButtonEvent and dropFloatingHero
    // find this layer by its name and count on it being there.
    auto& floating = make<Node>();
    floating.name = "listenerLayer";
    m_layout->add(floating, 100);
    buttonInit();
    return true;
}

// --- the list

void UiCamp::scrollViewInit() {
    const auto& heroes = m_filter == Melee ? m_melee : m_filter == Ranged ? m_ranged : m_heroes;
    // Rounded up to whole rows of five: 11 heroes need (11 + 4) / 5 = 3. Even an empty list is
    // laid out for two rows, and the slider appears from the third.
    const int needed = (int(heroes.size()) + 4) / 5, rows = std::max(needed, 2);
    at("slider").visible = needed > 2;
    at("slider").percent = 0;

    auto& list = at<ScrollArea>("scrollViewHero");
    list.setInnerSize({650, float(rows * 160 + (needed > 2 ? 30 : 0))});
    const Size cell = m_items.pattern().size();
    m_items.fill(list, heroes, [&](Widget& item, const std::string& id, int i) {
        // Heights count from the bottom, so the first row is the highest: with three rows it lies
        // at 480 - 150 = 330, and each further row one cell lower.
        item.position = {11 + float(i % 5) * cell.width, float(rows * 160 - 150) - float(i / 5) * cell.height};
        item.name = id;
        setImageItem(item, id);
    });
    // New items start without the mark, so it has to be set again for everyone who is standing.
    for (const std::string& id : getCamp()) setSigned(id, true);
}

void UiCamp::setImageItem(Widget& item, const std::string& id) {
    item.at("Image_43").setPicture(cardOf(id).hero_icon);
    item.at("ImageSel").visible = false;
    item.at("Button_42").setPicture(TableTypeUtil::getQualityFrameForGood(heroOf(id).m_quality));
    // From here on the button is found by the hero's id, no longer as Button_42; heroButtonEvent
    // reads the id from this name.
    item.at("Button_42").name = id;
    setLevelAndStar(item, heroOf(id).m_level, heroOf(id).m_star);
}

// Level 0 hides the label and its background. Empty positions are shown this way, with -1 for the
// stars.
void UiCamp::setLevelAndStar(Widget& widget, int level, int star) {
    widget.at("textLevel").setText("LV%d", level);
    widget.at("textLevel").visible = level > 0;
    if (Widget* back = widget.find("imageLevelBK")) back->visible = level > 0;
    TableTypeUtil::setStarLeve(&widget.at("imageStar"), star, starTag, true);
}

// A hero the filter leaves out has no item, and nothing happens; scrollViewInit sets the mark once
// the item is back.
void UiCamp::setSigned(const std::string& id, bool on) {
    if (auto* item = at("scrollViewHero").child<Widget>(id)) item->at("ImageSel").visible = on;
}

// --- the positions

Figure* UiCamp::standing(int index) { return position(index).child<Figure>(figureTag); }
Figure* UiCamp::standing(const std::string& id) {
    for (int i = 0; i < 5; ++i)
        if (Figure* figure = standing(i); figure && figure->name == id) return figure;
    return nullptr;
}

// Gives out m_camp itself, always five entries, refilled by the next call. Copy it if it has to
// outlast that.
const std::vector<std::string>& UiCamp::getCamp() {
    m_camp.clear();
    for (int i = 0; i < 5; ++i) m_camp.push_back(standing(i) ? standing(i)->name : "");
    return m_camp;
}

Figure& UiCamp::figureOf(const std::string& id) {
    QvCommon::AddArmatureResToOpenUi(m_uiName, id);
    auto& figure = make<Figure>(id);
    figure.play(0);
    return figure;
}

// Front heroes try the places 0 to 4, those of the back 4 to 0. With 0 and 1 taken, a front hero
// lands on 2. When all are taken, a toast appears and nothing changes.
bool UiCamp::initStandHero(const std::string& id) {
    const bool fromTheBack = cardOf(id).hero_attack_type;
    for (int i = 0; i < 5; ++i) {
        const int place = fromTheBack ? 4 - i : i;
        if (standing(place)) continue;
        setStandHero(place, id);
        return true;
    }
    toast(words(10016), 100);
    return false;
}

// The position must be empty, since nothing here removes a figure already there. The callers look
// for a free place or clear it first.
void UiCamp::setStandHero(int index, const std::string& id) {
    if (m_byPlayer) m_lineUps[size_t(m_slot)].heroIds[size_t(index)] = id;
    Widget& place = position(index);
    setLevelAndStar(place, heroOf(id).m_level, heroOf(id).m_star);

    Figure& figure = figureOf(id);
    figure.name = id;
    figure.tag = figureTag;
    figure.position = feetOn(place);
    figure.listen({.began = {this, &UiCamp::onTouchBegan},
                   .moved = {this, &UiCamp::onTouchMoved},
                   .ended = {this, &UiCamp::onTouchEnded},
                   .cancelled = {this, &UiCamp::onTouchCancelled}});
    place.add(figure, 2);
    setSigned(id, true);

    if (m_quiet) return;
    const std::string voice = "sound/hero_voice/" + cardOf(id).pitch_voice_resource;
    Sound::stop(m_voice);
    NewHandManger::sharedNewHandManger()->prloadEffectName(voice);
    // The path is captured by value, because the local is gone when the half second is over.
    after(0.5f, {"voice", [this, voice] { m_voice = Sound::play(voice); }});
}

int UiCamp::delStandHero(const std::string& id) {
    for (int i = 0; i < 5; ++i) {
        Figure* const figure = standing(i);
        if (!figure || figure->name != id) continue;
        // A line-up marks an empty place with "0", whereas getCamp gives "".
        if (m_byPlayer) m_lineUps[size_t(m_slot)].heroIds[size_t(i)] = "0";
        figure->leave();
        setSigned(id, false);
        setLevelAndStar(position(i), 0, -1);
        return i;
    }
    return -1;
}

// Whoever stood there goes where the hero came from; a hero from the list sends them home.
void UiCamp::replaceStandHero(const std::string& id, Point drop, int from) {
    // Each position counts as 50 taller than it is when looking for the drop. A hero dragged from
    // 3 onto 1 sends the one at 1 to 3. Dropped outside all five, a hero already taken off its
    // place stays off.
    for (int i = 0; i < 5; ++i) {
        Box place = position(i).worldBox();
        place.height += 50;
        if (!place.contains(drop)) continue;
        if (Figure* const other = standing(i)) {
            delStandHero(other->name);
            if (from >= 0) setStandHero(from, other->name);
        }
        return setStandHero(i, id);
    }
}

void UiCamp::updateFightStrengthTotal() {
    int total = 0;
    for (const std::string& id : getCamp())
        if (cardId(id)) total += powerOf(id);
    at("label_campFightLevel").setText(total);
}

bool UiCamp::isLastStanding() {
    // Four empty places out of five mean that one hero is left.
    if (std::ranges::count(getCamp(), "") != 4) return false;
    toast(words(10017), 100);
    return true;
}

// --- fingers

void UiCamp::buttonLongEvent() {
    if (m_longPressBlocked || m_pressedHero.empty()) return;
    m_dragging = true;
    // A standing figure is nudged and then dragged itself; a hero from the list gets a second
    // figure that floats under the finger.
    if (Figure* figure = standing(m_pressedHero)) {
        figure->position += Point{10, 10};
    } else if (Node& layer = *m_layout->child("listenerLayer"); !layer.child("pressHero2")) {
        Figure& floating = figureOf(m_pressedHero);
        floating.name = "pressHero2";
        floating.position = layer.toLocal(m_touchStart);
        layer.add(floating, 101);
    }
}

bool UiCamp::onTouchBegan(Node& figure, const Touch& touch) {
    m_dragging = m_longPressBlocked = false;
    m_touchStart = touch.point;
    const Size size = figure.size();
    // The figure's origin is at the middle of its feet: with a width of 100 it reaches from -50 to
    // 50 sideways and from 0 upwards.
    if (!Box{-size.width / 2, 0, size.width, size.height}.contains(figure.toLocal(touch.point))) return false;
    m_pressedHero = figure.name;
    run(m_longPress);
    return true;
}

void UiCamp::onTouchMoved(Node& figure, const Touch& touch) {
    if (m_dragging) {
        figure.position += touch.movement();
        figure.parent()->z = 1;
    } else if (touch.point.distance(m_touchStart) > 20) {
        // Moving more than 20 before the 0.7 seconds are over ends the chance of a drag for this
        // touch.
        stop(m_longPress);
    }
}

void UiCamp::onTouchEnded(Node& figure, const Touch& touch) {
    stop(m_longPress);
    // Done while the figure still has its parent, for the lines below may take it off.
    figure.parent()->z = 0;
    m_byPlayer = true;
    // delStandHero runs first, as an argument, so the hero's old place is already free when
    // replaceStandHero looks for the drop, and its index tells where a displaced hero goes.
    if (m_dragging) replaceStandHero(m_pressedHero, touch.point, delStandHero(m_pressedHero));
    else if (touch.point.distance(m_touchStart) < 30 && !isLastStanding()) delStandHero(m_pressedHero);
    m_byPlayer = m_dragging = false;
    m_pressedHero.clear();
    updateFightStrengthTotal();
}

// Puts the figure back on its feet and leaves the line-up as it was.
void UiCamp::onTouchCancelled(Node& figure) {
    stop(m_longPress);
    figure.parent()->z = 0;
    figure.position = feetOn(*figure.parent());
    m_dragging = false;
    m_pressedHero.clear();
}

void UiCamp::heroButtonEvent(Widget& button, TouchPhase phase) {
    const Point finger = button.touch().point;
    switch (phase) {
    case TouchPhase::Began:
        m_longPressBlocked = false;
        m_pressedHero = button.name;
        m_isTap = true;
        m_touchStart = finger;
        // Only a hero who is not standing can be dragged from the list, so nobody is placed twice.
        if (!standing(button.name)) run(m_longPress);
        break;
    case TouchPhase::Moved:
        if (finger.distance(m_touchStart) > 60) {
            stop(m_longPress);
            m_isTap = false;
        }
        if (Node* floating = m_layout->child("listenerLayer")->child("pressHero2"))
            floating->position = floating->parent()->toLocal(finger);
        break;
    case TouchPhase::Ended:
        stop(m_longPress);
        // Comes before m_byPlayer is set, because dropFloatingHero clears that flag when it has
        // dropped someone.
        dropFloatingHero(finger);
        m_byPlayer = true;
        if (m_isTap && !standing(button.name)) initStandHero(button.name);
        else if (m_isTap && !isLastStanding()) delStandHero(button.name);
        m_byPlayer = false;
        updateFightStrengthTotal();
        break;
    case TouchPhase::Cancelled:
        // Keeps a long press that still fires from starting a drag after the touch has ended.
        m_longPressBlocked = true;
        stop(m_longPress);
        dropFloatingHero(finger);
        break;
    }
}

void UiCamp::dropFloatingHero(Point place) {
    Node& layer = *m_layout->child("listenerLayer");
    // Without a floating figure nothing is touched, so every end of a press may call this.
    if (!layer.child("pressHero2")) return;
    layer.remove("pressHero2");
    m_byPlayer = true;
    replaceStandHero(m_pressedHero, place);
    m_byPlayer = m_dragging = false;
    m_pressedHero.clear();
    updateFightStrengthTotal();
}
