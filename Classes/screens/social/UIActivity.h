#pragma once

#include "ui/Screen.h"
#include "ui/ServerTalk.h"

// The activities that are open now: a strip to choose from, what each is about, and its goals with their rewards.
class UIActivity : public Screen<UIActivity>, public ServerTalk {
public:
    bool init() override;
    void close() override;
    void load() override;

private:
    void turnPage(int by);
    void initActivityScrollView();
    void onSelectShow(int activityId, Point position);
    void initListView();
    void taken();

    Copies m_buttons, m_goals, m_rewards;
    int m_selected = 0;
};
