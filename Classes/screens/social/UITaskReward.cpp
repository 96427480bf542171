/*
 * Shows a set of rewards from one of several sources: a list given to it, a task, a chest, the
 * tower's box or the stacks of an exchange. init() first gathers them into one list, then lays out
 * up to ten round the middle and puts more on a scrolling shelf. Both ways go through addItem(),
 * which also opens a screen for each hero card.
 */
#include "screens/social/UITaskReward.h"

#include "app/TableTypeUtil.h"
#include "config/rules/Items.h"
#include "screens/shop/UITavernShowHero.h"
#include "state/Purse.h"
#include "state/Shorthand.h"

namespace {

constexpr int energy = 100218, experience = 100217, diamonds = 100109, gold = 100110;
constexpr int columns = 5;

std::vector<SimpleItemData_ST> rewardsIn(const std::string& text) {
    std::vector<SimpleItemData_ST> rewards;
    for (const auto& [item, count] : rules::pairsOf(text)) rewards.push_back({item, count});
    return rewards;
}

// An honour item reports the new count as owned, so its gain comes out as 0 and it is dropped.
// Money is looked up in the purse, anything else by the id of its stack.
int ownedOf(const AccountStageProp_ST& stack) {
    const int sort = tables().getConfigtab_item_base_sysDataST(stack.m_configId).item_sub_item;
    if (sort == rules::HonourItem) return stack.m_count;  // never shown here
    const int* const money = purse(rules::balanceOf(sort));
    return money ? *money : account().getItemDataWithIntID(stack.m_itemId).m_count;
}

}  // namespace

// The number 0 sets m_isTold, so initView() returns this list instead of the tower's box.
UITaskReward::UITaskReward(const std::string& pairs) : UITaskReward(rewardsIn(pairs), 0) {}

bool UITaskReward::init() {
    if (!openLayout("TaskReward", {.popsIn = true, .comesBack = !m_isTold && !m_isExchange, .uiopen = false})) return false;
    press("Button_qd_0", [this] { close(); });
    m_icons.takePattern(at("Image_icon"));
    at("text2").visible = false;

    const Rewards rewards = m_isExchange ? initExchangeView() : initView();
    at("Image_126").visible = rewards.size() == 1;
    if (rewards.size() > 2 * columns) fillShelf(rewards);
    else spread(rewards);
    return true;
}

// From the middle outwards; a second row when there are more than five.
void UITaskReward::spread(const Rewards& rewards) {
    // With 7 rewards and a step of 100, the upper row stands at 0, -100, 100, -200 and 200. The
    // lower one has two, an even number, so it is shifted by half a step to 50 and -50. The rows
    // lie 50 above and 50 below the pattern's place.
    const int count = int(rewards.size());
    const float step = m_icons.pattern().size().width + (count < columns ? 30 : 10);
    for (int i = 0; i < count; ++i) {
        const int inRow = std::min(count - i / columns * columns, columns), k = i % columns;
        const float aside = (k % 2 ? -step : step) * float((k + 1) / 2) + (inRow % 2 ? 0 : step / 2);
        const float up = count <= columns ? 0 : i < columns ? step / 2 : -step / 2;
        addItem(rewards[size_t(i)], *m_layout).position += {aside, up};
    }
}

// More than two rows scroll; the third one shows its edge, to tell so.
void UITaskReward::fillShelf(const Rewards& rewards) {
    Widget& icon = m_icons.pattern();
    const float step = icon.size().width + 10;
    auto& shelf = make<ScrollArea>(Size{columns * step, 212});
    shelf.anchor = {0.5f, 0.5f};
    // This has to come before the pattern moves: below, its position is set anew within the shelf,
    // for the copies to start from the upper left corner.
    shelf.position = icon.position;
    m_layout->add(shelf, 100);
    icon.position = {step / 2, shelf.size().height - step / 2 + 4};
    for (const SimpleItemData_ST& reward : rewards) addItem(reward, shelf);
    m_icons.placeInRows(columns, {10, 4});
}

UITaskReward::Rewards UITaskReward::initView() {
    if (m_isTold) {
        at("Label_title").setText(words(10323));
        return m_rewards;
    }
    if (m_number == 0) {
        // Ten fill two rows of five, so the tower's box does not reach the scrolling shelf.
        constexpr size_t most = 10;
        Rewards rewards;
        for (const AccountStageProp_ST& stack : account().getTowerBoxReward())
            if (rewards.size() < most) rewards.push_back({stack.m_configId, stack.m_count});
        return rewards;
    }
    constexpr int lastChest = 599999;  // above it a number means a task, known or not
    const auto task = tables().getConfigtab_task_sysDataST(m_number);
    // A task with this id goes first. Without one, 14002 is read as a chest, while a number above
    // 599999 is still shown as a task.
    if (task.id != m_number && m_number <= lastChest) {
        at("Label_title").setText(words(10324));
        return rewardsIn(tables().getConfigtab_task_integral_reward_dataDataST(m_number).integral_reward_items);
    }
    at("text2").visible = true;
    at("text2").setText(words(10325) + task.task_name + words(10326));
    Rewards rewards;
    // Kinds of money with an amount of 0 get no icon.
    for (const SimpleItemData_ST& money : {SimpleItemData_ST{gold, task.task_gold_reward}, {diamonds, task.task_diamond_reward},
                                           {energy, task.task_energy_reward}, {experience, task.task_exp_reward}})
        if (money.count != 0) rewards.push_back(money);
    for (const std::string& text : {task.task_item_reward, task.task_equip_reward})
        for (const SimpleItemData_ST& reward : rewardsIn(text)) rewards.push_back(reward);
    return rewards;
}

UITaskReward::Rewards UITaskReward::initExchangeView() {
    Rewards rewards;
    // A stack that will hold 30 while the player has 25 shows 5. The account must still have its
    // old counts here, or nothing would be left to show.
    for (const AccountStageProp_ST& stack : m_stacks)
        if (const int gained = stack.m_count - ownedOf(stack); gained > 0) rewards.push_back({stack.m_configId, gained});
    if (rewards.empty()) {
        at("text2").visible = true;
        at("text2").setText(words(10327));
    }
    return rewards;
}

Widget& UITaskReward::addItem(const SimpleItemData_ST& reward, Node& on) {
    Widget& icon = m_icons.addTo(on);
    icon.name = "RewardItem";
    icon.tag = reward.itemId;
    icon.z = 100;
    icon.at("Label_num").setText(TableTypeUtil::shortCount(reward.count));
    tipOn(icon, 250);
    const auto row = tables().getConfigtab_item_base_sysDataST(reward.itemId);
    const bool isCard = row.item_sub_item == rules::HeroCard;
    // For a hero card item_use_effect is the hero's id, by which the account's heroes are looked
    // up. A new hero is shown as himself; for one already owned the card stays and its label gives
    // the chips instead of the count.
    const bool isNew = isCard && !account().m_heroCardToId.contains(row.item_use_effect);  // the card is turned later
    TableTypeUtil::showGoods(icon, icon.at("Image_qua"), isNew ? row.item_use_effect : reward.itemId);
    if (!isCard) return icon;
    if (!isNew) icon.at("Label_num").setText(TableTypeUtil::getHeroChipCount(reward.itemId));
    add(UITavernShowHero::create(reward.itemId, !isNew), 2000);
    return icon;
}
