#pragma once

#include "ui/BaseUILayer.h"

// Opens screens by name, for callers that do not know their classes. Also knows the main city and the battle on show.
class UIObjectManger {
public:
    static UIObjectManger* sharedUIObjectManger();

    // With its creation data, on the parent when there is one. A name that cannot be opened does nothing; that of a button of
    // the main city presses it.
    static void GotoAssignUi(const std::string& name, Object* conf, Node* parent);

    Link<Node> m_curWarLayer, m_curMainCity;
};
