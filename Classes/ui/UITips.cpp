/*
 * Builds a question box around a line the caller supplies; the confirming button first calls
 * confirmed(), then closes the box.
 */
#include "ui/UITips.h"

#include "app/ObserverManger.h"
#include "state/Shorthand.h"

Object* LineQuestion::getUIConfData() { return m_line ? &m_line->copy() : nullptr; }

bool LineQuestion::init() {
    if (!openLayout("HeroAscending")) return false;
    const float middle = at("text1").position.y;
    for (const char* unused : {"text1", "Image_42_0"}) at(unused).leave();
    at("Label_9_0_0_1").setText(words(10220));
    closeOn("buttonClose_0_0_1", m_closing);
    closeOn("button1", clickSound);
    press("button2", [this] {
        confirmed();
        close();
    });
    // Without a line the box still opens, with its buttons working; the steps below would go
    // through a null pointer.
    if (!m_line) return true;
    m_line->setSize({450, 100});
    m_line->anchor = {0.25f, 0.5f};
    m_line->position = {146, middle};
    m_layout->add(m_line);
    return true;
}

void UITips::confirmed() { ObserverManger::shareObserverManger()->callBackEvent("Refresh", this); }
