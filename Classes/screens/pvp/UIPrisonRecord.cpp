/*
 * Fills a list with a row for each stored prison record. whatHappened picks the sentence by the
 * record's type and result, and timeSince turns its time into an age. Both run once, when init
 * fills the rows, so the ages stand still while the screen is open.
 */
#include "screens/pvp/UIPrisonRecord.h"

#include "app/TimeUtil.h"
#include "state/Shorthand.h"

#include <map>

// The words before and after the other player's name.
static std::string whatHappened(const ArenaRecordDataST& record) {
    struct Words { int before, after, end = 0; };
    struct Kind { Words won, lost; };
    static const std::map<int, Kind> kinds = {{2, {{0, 10241}, {0, 10242}}},
                                              {3, {{10243, 10244}, {10245, 10246}}},
                                              {4, {{0, 10247}, {0, 10248}}},
                                              {5, {{0, 10249}, {0, 10250, 10251}}}};
    // Type 3 won gives text 10243, the name and text 10244; type 5 lost gives the name, 10250 and
    // 10251. A zero means no text, and an unknown type yields an empty sentence.
    const auto kind = kinds.find(record.m_type);
    if (kind == kinds.end()) return "";
    const auto [before, after, end] = record.m_win ? kind->second.won : kind->second.lost;
    return (before ? words(before) : "") + record.m_roleName + words(after) + (end ? words(end) : "");
}

// In the largest unit; below a day in hours and minutes.
static std::string timeSince(int64_t time) {
    const int64_t seconds = std::max<int64_t>(0, TimeUtil::getServerSeconds() - time);
    const int64_t hours = seconds / 3600, minutes = seconds / 60 % 60;
    const auto part = [](int64_t count, int unit) { return std::to_string(count) + words(unit); };
    std::string text;
    // 200 hours show as 1 of the largest unit, 50 hours as 2 of the next, 3725 seconds as 1 hour
    // and 2 minutes. The last branch is not empty, since from 60 seconds on hours or minutes is
    // above zero.
    if (hours >= 168) text = part(hours / 168, 10252);
    else if (hours >= 24) text = part(hours / 24, 10253);
    else if (seconds < 60) text = part(seconds, 10254);
    else text = (hours ? part(hours, 10255) : "") + (minutes ? part(minutes, 10256) : "");
    return text + words(10257);
}

bool UIPrisonRecord::init() {
    if (!openLayout("prison02", {.uiopen = false, .uiclose = false})) return false;
    closeOn("buttonClose", closeSound);
    follow("Slider_0", "ListView_4");
    m_rows.takePattern(at("Image_7"));
    m_rows.fill(at("ListView_4"), account().getPrisonRecord(), [](Widget& row, const ArenaRecordDataST& record, int) {
        // Otherwise the pattern's own picture stays.
        if (record.m_figure > 12399) row.at("Image_13").setPicture(QvCommon::getIconStr(record.m_figure));
        row.at("Image_22").visible = record.m_win;
        row.at("Image_23").visible = !record.m_win;
        row.at("txt_clip_0").setText(record.m_level);
        row.at("text2_1").setText(whatHappened(record));
        row.at("text2_2").setText(timeSince(record.m_time));
    });
    return true;
}
