/*
 * Builds a screen from a layout file and runs its touches and its part of the guide. openLayout
 * loads and places the layout; entering and leaving post events that others, such as the guide,
 * listen to. press, closeOn and tipOn file an answer under a widget's name, and the touch methods
 * look it up by that name. showNewHandUI enters the screen's chain of guide steps, and
 * gotoNextNewHandStep follows it until a step has no next.
 */
#include "ui/Screen.h"

#include "app/hash.h"
#include "app/ObserverManger.h"
#include "app/QvCommon.h"
#include "app/TableTypeUtil.h"
#include "engine/figure.h"
#include "engine/layout.h"
#include "engine/sound.h"
#include "engine/stage.h"
#include "ui/Dark.h"
#include "ui/NewHandManger.h"
#include "ui/UIItemTps.h"
#include "ui/UIShowMsg.h"

#include <algorithm>

bool LayoutScreen::openLayout(const std::string& layout, const Opening& opening) {
    m_opening = opening;
    if (!BaseUILayer::init(getUIConfData())) return false;
    if (opening.comesBack) setStaticCallFun(m_uiName, creator());

    QvCommon::AddSpriteFramesWithFile(layout + "0", false);
    m_layout = loadLayout("ui/" + layout + ".ExportJson");
    if (!m_layout) return false;
    if (auto* panel = as<Panel>(m_layout)) panel->clips = true;
    add(m_layout);

    if (opening.darkens && m_layout->touchable) {  // beside the layout, too, and while it is still growing
        Panel& shield = make<Panel>(Stage::visible());
        shield.touchable = true;
        add(shield, -2);
    }
    // Half of what the display has beyond 720: 40 at width 800, -40 at 640. Both ways below put
    // the dark at 0 on the wide display and at -40 on the narrow one, as it is at least 720 wide.
    const float aside = (Stage::visible().width - 720) / 2;
    Node* const dark = opening.darkens ? &make<Dark>() : nullptr;
    if (opening.popsIn) {
        const Size size = m_layout->size();
        add(dark, -1);
        if (dark) dark->position.x = std::min(0.f, aside);
        // Anchored in the middle, so it grows from there: 720 wide with 40 aside, its centre lies
        // at 400.
        m_layout->anchor = {0.5f, 0.5f};
        m_layout->position = {size.width / 2 + aside, size.height / 2};
        m_layout->scale = 0.3f;
        m_layout->run(growTo(1.1f, 0.1f), growTo(1, 0.05f));
    } else {
        if (auto* panel = as<Panel>(m_layout)) panel->clips = aside <= 0;  // else the dark beside it would be cut off
        m_layout->add(dark, -1);
        if (dark) dark->position.x = std::min(0.f, -aside);
        m_layout->position.x = aside;
    }
    return true;
}

void LayoutScreen::onEnter() {
    BaseUILayer::onEnter();
    if (m_opening.uiopen) post("uiopen");
    // The pop-in takes 0.15 seconds; the guide waits 0.25, until the widgets have their final size
    // and place.
    if (!guideSteps().empty()) after(m_opening.popsIn ? 0.25f : 0, [this] { showNewHandUI(); });
}

void LayoutScreen::onExit() {
    if (m_opening.uiclose) post("uiclose");
    BaseUILayer::onExit();
}

void LayoutScreen::post(const char* event) { ObserverManger::shareObserverManger()->callBackEvent(event, this); }

void LayoutScreen::onTouchEvent(Widget& sender, TouchPhase phase) {
    switch (phase) {
    case TouchPhase::Began: return onWidgetTouchBeigen(sender);
    case TouchPhase::Moved: return onWidgetTouchMove(sender);
    case TouchPhase::Ended: return onWidgetTouchEnd(sender);
    case TouchPhase::Cancelled: return onWidgetTouchCanceled(sender);
    }
}

LayoutScreen::Answer& LayoutScreen::answerOf(Widget& widget) {
    widget.touchable = true;
    widget.onTouch = {this, &LayoutScreen::onTouchEvent};
    // Filed by name: widgets of one name share one answer, and a widget renamed later loses its
    // own.
    return m_answers[hash_(widget.name.c_str())];
}

void LayoutScreen::press(Widget& widget, Press action, std::string_view sound) {
    Answer& answer = answerOf(widget);
    answer.action = action;
    answer.sound = sound;
}

void LayoutScreen::closeOn(std::string_view widget, std::string_view sound) {
    press(widget, [this] { close(); }, sound);
}

void LayoutScreen::tipOn(Widget& widget, int z) {
    Answer& answer = answerOf(widget);
    answer.sound = clickSound;
    answer.tipZ = z;
}

Button& LayoutScreen::addGoods(Widget& row, int id, int count, float x, float scale) {
    Button& icon = *ImageUtil::getGoodImageWithId(id, count);
    // The name has to be set before tipOn, which files by it. All these icons share the answer of
    // "good"; the tag tells the tip which goods to show.
    icon.name = "good";
    icon.tag = id;
    icon.position = {x, row.size().height / 2};
    icon.scale = scale;
    tipOn(icon);
    row.add(icon);
    return icon;
}

void LayoutScreen::onWidgetTouchBeigen(Widget& sender) {
    const Answer& answer = m_answers[hash_(sender.name.c_str())];
    if (!answer.sound.empty()) Sound::play(answer.sound);
    if (answer.tipZ) showTip(UIItemTps::create(sender.tag), sender, answer.tipZ);
}

void LayoutScreen::showTip(UIItemTps* tip, const Widget& beside, int z) {
    if (!tip) return;
    tip->name = "taps";
    tip->initUIWithWorldPoint(beside.worldPosition(), beside.size().height, 2);
    add(tip, z);
}

void LayoutScreen::onWidgetTouchMove(Widget& sender) {
    // A finger may drift a little: 12 across and 16 up is exactly 20 and keeps the tip.
    if (sender.touch().point.distance(sender.touch().start) > 20) remove("taps");
}

void LayoutScreen::onWidgetTouchEnd(Widget& sender) {
    // The tip goes first, because the action may close the screen.
    remove("taps");
    m_answers[hash_(sender.name.c_str())].action(sender);
}

void LayoutScreen::onWidgetTouchCanceled(Widget&) { remove("taps"); }

AskField& LayoutScreen::typeAt(Text& look, int limit) {
    auto& field = make<AskField>(look.size());
    field.name = look.name;
    field.position = look.position;
    field.anchor = look.anchor;
    field.font = look.font;
    field.fontSize = look.fontSize;
    field.colour = look.colour;
    field.alignX = look.alignX;
    field.alignY = look.alignY;
    field.limit = limit;
    // The field has the old text's name, so lookups by name now find it. It is added before look
    // leaves, while look still knows its parent.
    look.parent()->add(field);
    look.leave();
    return field;
}

void LayoutScreen::follow(std::string_view slider, std::string_view list, float less) {
    // The name is copied, as the view's text may be gone when the list scrolls.
    at<ScrollArea>(list).onScroll = [this, slider = std::string(slider), less](ScrollArea& area) {
        at(slider).percent = area.sliderPercent(less);
    };
}

void LayoutScreen::showVip(Widget& badge, int level) {
    const std::string picture = QvCommon::getVipBadge(level);
    badge.visible = !picture.empty();
    badge.setPicture(picture);
    badge.at("BitmapLabel_3").setText(level);
}

void LayoutScreen::toast(const std::string& text, int z) { add(UIShowMsg::showMsg(text, 1.5f), z); }

void LayoutScreen::playOnce(const std::string& effect, Node& on, Point place, int z) {
    QvCommon::AddArmatureResToOpenUi(m_uiName, effect, 2);
    auto& figure = make<Figure>(effect);
    figure.position = place;
    // The figure removes itself at the event playEnd; an effect without that event would stay.
    figure.onEvent = [](const Figure::Event& event) {
        if (event.name == "playEnd") event.figure.leave();
    };
    figure.play(0);
    on.add(figure, z);
}

// --- the new player's guide

void LayoutScreen::guideTo(int step, Widget& widget, Pointer pointer, Press then) {
    NewHandManger& guide = *NewHandManger::sharedNewHandManger();
    const NewHandManger::TouchCallback touched{this, [then](Widget* target, TouchPhase phase) {
        // The widget's own handler runs first, so the button does its usual work before the guide
        // goes on.
        target->onTouch(*target, phase);
        if (phase == TouchPhase::Ended) then(*target);
    }};
    if (pointer == NoPointer) guide.gotoNewHandStepWithBtnNoAll(step, &widget, touched, nullptr, false, true);
    else guide.gotoNewHandStepWithBtn(step, &widget, touched, pointer == Hand);
}

void LayoutScreen::showNewHandUI() {
    const auto steps = guideSteps();
    const int next = NewHandManger::sharedNewHandManger()->m_tid + 1;
    // A step that another one here names as its next is reached from that one and not started
    // afresh: with 8701 leading to 8702, m_tid 8700 starts 8701, but 8701 starts nothing.
    if (std::ranges::find(steps, next, &GuideStep::next) == steps.end()) gotoNextNewHandStep(next);
}

void LayoutScreen::gotoNextNewHandStep(int id) {
    const auto steps = guideSteps();
    const auto step = std::ranges::find(steps, id, &GuideStep::id);
    if (step == steps.end()) return;
    // The step is copied, since the list it comes from ends with this call.
    const auto done = [this, step = *step] {
        if (step.clears) NewHandManger::closeAllSenceUI();
        if (step.next) gotoNextNewHandStep(step.next);
    };
    if (step->press.empty()) return NewHandManger::sharedNewHandManger()->gotoNewHandStep(id, {this, done});
    // Without the widget the step is only logged and m_tid stays as it is.
    if (Widget* const target = guided(*step)) guideTo(id, *target, step->pointer, {this, done});
    else log("step %d has no %s", id, step->press);
}
