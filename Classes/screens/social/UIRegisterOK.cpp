#include "screens/social/UIRegisterOK.h"

#include "app/TableTypeUtil.h"
#include "config/StrSplit.h"
#include "screens/shop/UITavernShowHero.h"
#include "state/Shorthand.h"

SignReward::SignReward(const tab_sign_data_sysDataStruct& day) {
    if (day.gold_reward > 0) itemId = 100110, count = day.gold_reward;
    else if (day.diamond_reward > 0) itemId = 100109, count = day.diamond_reward;
    else itemId = day.item_reward_id, count = day.item_num;
    const auto item = tables().getConfigtab_item_base_sysDataST(itemId);
    shownId = item.item_sub_item == 10 ? item.item_use_effect : itemId;
}

bool UIRegisterOK::init() {
    if (!openLayout("RegisterOK", {.popsIn = true})) return false;
    closeOn("Button_qd_1_0", clickSound);
    initView();
    return true;
}

void UIRegisterOK::initView() {
    const auto day = tables().getConfigtab_sign_data_sysDataST(m_number);
    const SignReward reward(day);
    const bool isMore = account().getUserVipLevel() >= day.vip_level;
    const int count = reward.count * (isMore ? std::max(1, day.vip_multiple) : 1);
    TableTypeUtil::showGoods(at("Button_icon"), at("Image_qua"), reward.shownId);
    at("text_story_1_1").setText(TableTypeUtil::getItemNameWithID(reward.shownId) + "×" + std::to_string(count));
    at("text1_0").visible = day.vip_level > 0;
    at("text1_0").setText("VIP" + std::to_string(day.vip_level) + words(10310) + StrSplit::numberToChinese(day.vip_multiple) +
                          words(10311));
    if (reward.shownId == reward.itemId) return;
    after(0.2f, [this, card = reward.itemId] {
        if (parent()) parent()->add(UITavernShowHero::create(card, !account().m_heroCardNewHero), 2000);
    });
}
