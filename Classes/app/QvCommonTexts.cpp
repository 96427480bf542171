/*
 * Supplies texts and picture names from the tables, random player names and a log line.
 */
#include "app/QvCommon.h"

#include "config/LocalDataManger.h"
#include "config/rules/Names.h"
#include "engine/clock.h"
#include "engine/words.h"

std::string QvCommon::GetLGStr(int id) {
    return LocalDataManger::sharedLocalDataManger()->getConfigtab_language_Data(id).str.c_str();  // up to its first zero byte
}

std::string QvCommon::getIconStr(const int& figure) {
    // Figures up to 12399 share one head without a look into the table.
    if (figure <= 12399) return "1001_touxiang.png";
    return LocalDataManger::sharedLocalDataManger()->getConfigtab_role_icon_dataDataST(figure).icon_resources;
}

std::string QvCommon::getVipBadge(const int& level) {
    if (level < 1 || level > 15) return "";
    // Levels 1 to 7, 8 to 12 and 13 to 15 share a badge each.
    return level < 8 ? "icon_vip1.png" : level < 13 ? "icon_vip2.png" : "icon_vip3.png";
}

std::string QvCommon::getRandomName() {
    // Drawn in a statement of their own, as the order in which arguments are evaluated is not
    // fixed.
    const unsigned surname = randomNumber(), name = randomNumber();
    return rules::playerName(surname, name, randomNumber());
}

void QvCommon::LogToFile(const std::string& text) { log("\n:%s\n", text); }
