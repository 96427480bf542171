#pragma once

#include "battle/scene/WarScript.h"

class UITouchMoveLayer;

// What the new player's guide teaches in the battles of the campaign: in the first one, to send a hero and to cast.
class WarLesson : public WarScript {
public:
    explicit WarLesson(WarScenceLayer& war);  // whose sides stand there
    void onStart() override;
    void onWaveEnd(bool win) override;
    void onPause(bool pause) override;

    // Called by nobody: another hero to teach, and an older way into the lesson.
    void setNewHandSprite(BaseSprite& unit);
    void showNewHandWithStep(int step);

private:
    void showNewHand();
    void showDrag();
    void onEnageMoreHalf(engine::Point from, engine::Point to);
    void onAngerChange2();
    void teachSkill(int step, BaseSprite* hero, engine::Call<void()> then);
    void pointAtSkill(int step, BaseSprite* hero, engine::Call<void()> then);

    engine::Link<BaseSprite> m_newHandSprite, m_newHandSprite2;
    engine::Link<UITouchMoveLayer> m_newHandGuideNode;
};
