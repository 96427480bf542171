/*
 * Shows the arena fights stored in the account on two tabs, newest first, together with the wins,
 * defeats and win rate of that side. It asks the server for nothing: RefreshListView rebuilds rows
 * and labels from the account on each press of a tab, and init calls it once for the attacks.
 */
#include "screens/pvp/UIChallengeRecord.h"

#include "app/TimeUtil.h"
#include "state/Shorthand.h"

#include <algorithm>

// Days and seconds, or hours, minutes and seconds.
static std::string timeSince(int64_t time) {
    // A fight dated ahead of the server's clock counts as zero seconds ago.
    const int64_t seconds = std::max<int64_t>(0, TimeUtil::getServerSeconds() - time);
    const int64_t hours = seconds / 3600, minutes = seconds / 60 % 60;
    const auto part = [](int64_t count, int unit) { return std::to_string(count) + words(unit); };
    std::string text;
    // From a day on, hours and minutes are left out: 90061 seconds become 1 day and 1 second,
    // while 3725 become 1 hour, 2 minutes and 5 seconds.
    if (hours >= 24) text = part(hours / 24, 10023);
    else text = (hours ? part(hours, 10024) : "") + (minutes ? part(minutes, 10025) : "");
    return text + part(seconds % 60, 10026) + words(10027);
}

bool UIChallengeRecord::init() {
    if (!openLayout("ChallengeRecord", {.comesBack = false})) return false;
    closeOn("buttonClose", backSound);
    press("Button_35_0", [this] { RefreshListView(Attack); });
    press("Button_35", [this] { RefreshListView(Defence); });
    follow("Slider_3", "ListView_7");
    m_rows.takePattern(at("Image_2"));
    RefreshListView(Attack);
    return true;
}

void UIChallengeRecord::RefreshListView(Tab tab) {
    const AccountDataManger& player = account();
    const bool attack = tab == Attack;
    at("Button_35_0").setPicture(attack ? "button_23.png" : "button_24.png");
    at("Button_35").setPicture(attack ? "button_24.png" : "button_23.png");

    // This is a copy, so filtering and sorting leave the account's records as they were.
    auto records = player.m_arenaRecords;
    // The tab is compared with the stored type as a number, so the values of Tab must stay 1 and
    // 2.
    std::erase_if(records, [tab](const ArenaRecordDataST& record) { return record.m_type != tab; });
    std::ranges::stable_sort(records, std::greater<>(), &ArenaRecordDataST::m_time);
    m_rows.fill(at("ListView_7"), records, [](Widget& row, const ArenaRecordDataST& record, int) {
        row.at("txt_1").setText(record.m_roleName);
        row.at("Image_13").setPicture(QvCommon::getIconStr(record.m_figure));
        row.at("txt_clip").setText(record.m_level);
        row.at("Image_3_1").setPicture(record.m_win ? "image_shengli.png" : "image_shibai.png");
        row.at("txt_2").setText(timeSince(record.m_time));
    });
    at("Slider_3").visible = m_rows.count() > 4;
    at("Slider_3").percent = 0;

    at("Label_94").setText(words(10018));
    at("txt_1_1_2_3_4").setText(words(attack ? 10019 : 10020));
    at("txt_1_1_2").setText(words(attack ? 10021 : 10022));
    at("txt_1_2_3").setText(attack ? player.m_attackWin : player.m_defenseWin);
    // Looked up inside its parent label, because the rows also have a child named txt_1.
    at("txt_1_1_2").at("txt_1").setText(attack ? player.m_attackFail : player.m_defenseFail);
    at("txt_1_2").setText("%d%%", attack ? player.m_attackWinRate : player.m_defenseWinRate);
}
