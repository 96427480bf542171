#pragma once

#include "state/Records.h"

struct UIActiveDataST {  // one goal of an activity
    int m_goalId = 0;
    std::string m_text;
    bool m_claimed = false, m_reached = false;
    std::vector<SimpleItemData_ST> m_rewards;
};

// The activities that are open, their goals, and which of them are reached.
class ActiveManage {
public:
    static ActiveManage* shareActiveManage();
    void initActive();                                      // once the tables are loaded
    std::vector<UIActiveDataST> getTypeActive(int activityId);
    bool isTypeFinish(int activityId);                      // a reward waits there
    bool isFinish();                                        // or anywhere
    std::vector<int> getAllType() const;                    // the open ones
    bool IsHaveMarketHalf() const;                          // half prices
    bool IsHaveTavernHalf() const;

private:
    std::map<int, std::vector<int>> m_goalsOfActivity;
};
