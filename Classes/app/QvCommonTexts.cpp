#include "app/QvCommon.h"

#include "app/LocalFileManger.h"
#include "config/LocalDataManger.h"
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
    const auto row = [](unsigned drawn) {
        return LocalDataManger::sharedLocalDataManger()->getConfigtab_role_name_sysDataST(800000 + int(drawn));
    };
    const auto counts = row(0);
    if (std::min({counts.surname_num, counts.name_num, counts.last_num}) < 1) return "";
    const std::string surname = row(randomNumber() % unsigned(counts.surname_num)).surname;
    const std::string name = row(randomNumber() % unsigned(counts.name_num)).man_name;
    return surname + name + row(randomNumber() % unsigned(counts.last_num)).last_name;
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
