#pragma once

#include "state/Records.h"
#include "ui/Screen.h"

// A row of rewards: of a finished task, of a chest, of the tower's box, of an exchange code, or what the server has granted.
class UITaskReward : public Screen<UITaskReward> {
public:
    UITaskReward() = default;  // create(n): of a task, of a chest (14000 to 14004), or of the tower's box (0)
    UITaskReward(const std::vector<SimpleItemData_ST>& rewards, int number) : m_rewards(rewards), m_isTold(number == 0) {
        m_number = number;
    }
    explicit UITaskReward(const std::string& pairs);  // "id,count;id,count"
    // Stacks as they will be: what the player has of them already is taken off.
    explicit UITaskReward(const std::vector<AccountStageProp_ST>& stacks) : m_stacks(stacks), m_isExchange(true) {}

    bool init() override;
    std::span<const GuideStep> guideSteps() const override {
        static constexpr GuideStep steps[] = {{8774, "Button_qd_0", 0, false, NoPointer}, {8845, "Button_qd_0", 0, false, NoPointer}};
        return steps;
    }

private:
    using Rewards = std::vector<SimpleItemData_ST>;
    Rewards initView();
    Rewards initExchangeView();
    void spread(const Rewards& rewards);
    void fillShelf(const Rewards& rewards);
    Widget& addItem(const SimpleItemData_ST& reward, Node& on);

    Rewards m_rewards;
    std::vector<AccountStageProp_ST> m_stacks;
    bool m_isTold = false, m_isExchange = false;  // by m_rewards, by m_stacks; else by the number
    engine::Copies m_icons;
};
