#pragma once

#include "ui/Screen.h"
#include "ui/ServerTalk.h"

// The skills of an owned hero. Each press raises one by a level on the screen at once; the server hears of all presses on a
// skill together, half a second after the last one.
class UIHeroSkill : public Screen<UIHeroSkill>, public ServerTalk {
public:
    explicit UIHeroSkill(int heroId) : m_heroId(heroId) {}
    bool init() override;
    void onExit() override;
    void refreshUI() override;
    void unanswered(int command) override;
    Object* getUIConfData() override { return dataOf(m_heroId); }
    static void ActionWhenCoinError();  // the server has refused something, whatever it was, for want of gold

private:
    std::span<const GuideStep> guideSteps() const override;
    struct UIHeroSkillData_ST {
        int slot, skillId, level, cost;
        bool isOpen, isAtMaximum;
        std::string effects;
    };
    UIHeroSkillData_ST rowOf(int slot, int level) const;
    void initUIData();
    void UpdateSkillItem(Widget& item, const UIHeroSkillData_ST& row);
    void raise(int index);
    void sendSkillNet();
    void endBatch();
    void askToClose();

    const int m_heroId;
    std::vector<UIHeroSkillData_ST> m_skillList;
    Copies m_items;

    // The levels that the server has not heard of or not confirmed yet.
    struct Batch { int index = -1, count = 0, gold = 0; bool isSent = false, closes = false; } m_batch;
};

// What a skill does at a level, as numbers: "附加102点物理伤害；".
std::string skillEffects(int skill, int level);
