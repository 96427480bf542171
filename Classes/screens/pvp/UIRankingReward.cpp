/*
 * Shows the current and the best rank, then a row of rewards for the current one. initView finds
 * the band of the rank and passes its moneys and then its items to AddRewardItem, which sets each
 * beside the one before. The pattern has to be taken before initView runs, since the rewards are
 * copies of it.
 */
#include "screens/pvp/UIRankingReward.h"

#include "app/TableTypeUtil.h"
#include "config/rules/Items.h"
#include "state/Shorthand.h"

bool UIRankingReward::init() {
    if (!openLayout("RankingReward")) return false;
    closeOn("buttonClose", closeSound);
    closeOn("Button_qd", clickSound);
    m_items.takePattern(at("Image_item"));
    initView();
    return true;
}

// The band of ranks that holds this one; the last is for all beyond.
static tab_pvp_rank_sysDataStruct bandOf(int rank) {
    constexpr int firstBand = 240000, lastBand = 240027;
    // Both limits belong to the band. The last row is returned untested, so a rank that fits no
    // earlier band ends there too.
    for (int id = firstBand; id < lastBand; ++id) {
        const auto band = tables().getConfigtab_pvp_rank_sysDataST(id);
        if (band.low_limit <= rank && rank <= band.hight_limit) return band;
    }
    return tables().getConfigtab_pvp_rank_sysDataST(lastBand);
}

void UIRankingReward::initView() {
    constexpr int moneyQuality = 6;
    const int rank = account().m_arenaRank;
    at("text_currank").setText(rank);
    at("text_maxrank").setText(account().m_arenaMaxRank);

    const auto band = bandOf(rank);
    const std::pair<int, const char*> moneys[] = {{band.gold_reward, "daoju_2709.png"},
                                                  {band.pvp_currency_reward, "daoju_2712.png"},
                                                  {band.diamond_reward, "daoju_2708.png"}};
    // A zero amount is skipped before it takes a place, so it leaves no gap.
    for (const auto& [amount, icon] : moneys)
        if (amount != 0) AddRewardItem(icon, moneyQuality, amount);
    for (const auto& [item, count] : rules::pairsOf(band.item_reward)) {
        const auto [icon, quality] = TableTypeUtil::getIconNameWithID(item);
        AddRewardItem(icon, quality, count);
    }
}

void UIRankingReward::AddRewardItem(const std::string& icon, int quality, int count) {
    constexpr float gap = 12;
    // Read before the copy is added: the first stays at the pattern's place, and with a width of
    // 100 the third moves by 2 * 112 = 224.
    const int index = m_items.count();
    Widget& item = m_items.addTo(*m_layout);
    item.position.x += float(index) * (item.size().width + gap);
    item.setPicture(icon);
    item.at("Image_qua").setPicture(TableTypeUtil::getQualityFrameForGood(quality));
    item.at("Label_num").setText(count);
}
