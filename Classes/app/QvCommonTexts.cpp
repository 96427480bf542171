#include "app/QvCommon.h"

#include "app/LocalFileManger.h"
#include "config/LocalDataManger.h"
#include "config/rules/Names.h"
#include "engine/clock.h"

std::string QvCommon::GetLGStr(int id) {
    return LocalDataManger::sharedLocalDataManger()->getConfigtab_language_Data(id).str.c_str();  // up to its first zero byte
}

std::string QvCommon::getIconStr(const int& figure) {
    if (figure <= 12399) return "1001_touxiang.png";
    return LocalDataManger::sharedLocalDataManger()->getConfigtab_role_icon_dataDataST(figure).icon_resources;
}

std::string QvCommon::getVipBadge(const int& level) {
    if (level < 1 || level > 15) return "";
    return level < 8 ? "icon_vip1.png" : level < 13 ? "icon_vip2.png" : "icon_vip3.png";
}

std::string QvCommon::getRandomName() {
    const unsigned surname = randomNumber(), name = randomNumber();
    return rules::playerName(surname, name, randomNumber());
}

bool QvCommon::isGBKCode(const std::string& text) {
    if (text.size() < 2) return false;
    const auto first = static_cast<unsigned char>(text[0]), second = static_cast<unsigned char>(text[1]);
    return first >= 0x81 && first <= 0xfe && second >= 0x40 && second <= 0xfe;
}

int QvCommon::isutf8(const char* bytes, unsigned count) {
    for (int length = 7; length >= 2; --length) {
        const int lead = 0xff << (8 - length) & 0xff;
        if (unsigned(length) <= count && (bytes[0] & lead) == lead) return length;
    }
    return 0;
}

void QvCommon::LogToFile(const std::string& text) { LocalFileManger::sharedLocalFileManger()->LogToFile(text); }
