/*
 * Shows what one signed day has brought, multiplied for players whose VIP level is high enough.
 * The table row comes in as m_number, and everything shown is worked out from it and the account,
 * with no request to the server. A hero card also opens the hero's own screen a moment later.
 */
#include "screens/social/UIRegisterOK.h"

#include "app/TableTypeUtil.h"
#include "config/rules/Items.h"
#include "config/StrSplit.h"
#include "screens/shop/UITavernShowHero.h"
#include "state/Shorthand.h"

bool UIRegisterOK::init() {
    if (!openLayout("RegisterOK", {.popsIn = true})) return false;
    closeOn("Button_qd_1_0", clickSound);
    initView();
    return true;
}

void UIRegisterOK::initView() {
    const auto day = tables().getConfigtab_sign_data_sysDataST(m_number);
    SimpleItemData_ST reward;  // of several things the item; the calendar names the gold
    if (day.item_reward_id != -1) reward = {day.item_reward_id, day.item_num};
    else if (day.diamond_reward != 0) reward = {100109, day.diamond_reward};
    else if (day.gold_reward != 0) reward = {100110, day.gold_reward};
    const int hero = rules::heroOf(reward.itemId), shown = hero ? hero : reward.itemId;
    const bool isMore = account().getUserVipLevel() >= day.vip_level;
    // A row with count 5, level 2 and multiple 2 gives 10 at VIP 3 and 5 at VIP 1. A multiple of 0
    // counts as 1.
    const int count = reward.count * (isMore ? std::max(1, day.vip_multiple) : 1);
    TableTypeUtil::showGoods(at("Button_icon"), at("Image_qua"), shown);
    at("text_story_1_1").setText(TableTypeUtil::getItemNameWithID(shown) + "×" + std::to_string(count));
    at("text1_0").visible = day.vip_level > 0;
    at("text1_0").setText("VIP" + std::to_string(day.vip_level) + words(10310) + StrSplit::numberToChinese(day.vip_multiple) +
                          words(10311));
    if (hero == 0) return;
    // The hero's screen goes on the parent, beside this one, so there must still be a parent when
    // the time is up.
    after(0.2f, [this, card = reward.itemId] {
        if (parent()) parent()->add(UITavernShowHero::create(card, !account().m_heroCardNewHero), 2000);
    });
}
