#pragma once

#include "ui/Screen.h"

// What the player's place in the arena brings each day. The server sends it by mail.
class UIRankingReward : public Screen<UIRankingReward> {
public:
    bool init() override;

private:
    void initView();
    void AddRewardItem(const std::string& icon, int quality, int count);
    Copies m_items;
};
