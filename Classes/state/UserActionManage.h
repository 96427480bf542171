#pragma once

#include "engine/object.h"
#include "state/Records.h"

// Screens and battles tell here what the player has done; the task that counts it moves on at once.
class UserActionManage {
public:
    enum UserAction : int {  // the kinds of tasks
        StageWon = 1, BossFought = 5, TowerWon, ArenaFought, EquipmentStrengthened, SkillRaised, HeroGained = 12, CityLevel,
        GoldMade, GoldStage = 17, ExperienceStage, MaterialStage = 22, SpecialStage = 25, HeroStar, HeroQuality, StageStars,
        LineupPower = 30, EquipmentQuality, ThroneFought
    };
    // An open screen that shows tasks; it hears which of them changed.
    class TaskScreen {
    public:
        virtual void updateTaskItem(int taskId) = 0;

    protected:
        ~TaskScreen() = default;
    };

    static UserActionManage* sharedUserActionManage();
    void initActionStatus(const std::vector<TaskItem_ST>& items);
    void onUserAction(UserAction kind, int amount);
    void onFight(int warType, int stageType);                // all that one battle counts for
    void setTask(TaskScreen* screen) { m_task = screen; }    // of main tasks
    void setTask2(TaskScreen* screen) { m_task2 = screen; }  // of daily ones

private:
    struct ActionTask { int count, taskId, taskType; };
    std::map<int, ActionTask> m_actionMap;
    engine::Link<TaskScreen> m_task, m_task2;
};
