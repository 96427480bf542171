// Texts by number, names, heads, and the tables that the game only carries.
#include "Output.h"
#include "Sheet.h"

#include <filesystem>
#include <fstream>

// "10213 发件人：" a line. Each number stands in one file only.
static void readTexts(const std::filesystem::path& file, std::map<int, std::string>& texts) {
    // The map is shared by all calls, which is how a number used in two files is noticed.
    std::ifstream stream(file);
    for (std::string line; std::getline(stream, line);) {
        if (line.empty() || line[0] == '#') continue;
        const size_t blank = line.find(' ');
        // Reads the digits up to the blank and gives 0 where there are none, so a line without a
        // number is reported below.
        const int id = std::atoi(line.c_str());
        if (id <= 0 || blank == std::string::npos) wrong(file.filename().string() + ": \"" + line + "\"");
        // emplace leaves an existing entry alone and says so in second. Blanks after the first
        // belong to the text.
        if (!texts.emplace(id, line.substr(blank + 1)).second) wrong(file.filename().string() + ": text " + std::to_string(id) + " stands elsewhere, too");
    }
}

void makeTexts() {
    std::map<int, std::string> texts;
    readTexts(DATA "texts.txt", texts);
    // The directory comes in no fixed order, but the map sorts by number, so the table comes out
    // the same.
    for (const auto& entry : std::filesystem::directory_iterator(content.layouts))
        if (entry.path().extension() == ".texts") readTexts(entry.path(), texts);
    std::vector<tab_language_DataStruct> language;
    for (const auto& [id, text] : texts) language.push_back({id, text});
    write("language_data", language);

    std::vector<tab_role_name_sysDataStruct> names;
    const auto parts = sheet("names");
    for (const Line& from : parts) {
        // All three count columns hold the number of rows, as each row gives one first, one second
        // and one third part.
        const int count = int(parts.size());
        names.push_back({800000 + int(names.size()), from.text("first"), from.text("second"), from.text("third"), count, count, count});
    }
    write("role_name_sys", names);

    // The ids count the heads taken so far, not the rows of the sheet, so skipped monsters leave
    // no gap. The first eight get places 1 to 8, the others 0.
    std::vector<tab_role_icon_dataDataStruct> heads;
    for (const Line& hero : sheet("heroes"))
        if (hero.number("id") < 1500)
            heads.push_back({12400 + int(heads.size()), hero.text("id") + "_touxiang.png", hero.number("id"), 0,
                             heads.size() < 8 ? int(heads.size()) + 1 : 0});  // the places for a new player
    write("role_icon_data", heads);

    write("server_configuration", std::vector<tab_server_configurationDataStruct>{{1, 1, 1, "本地服务器", "127.0.0.1", 18760, true}});
    write("chanel_id", std::vector<tab_chanel_idDataStruct>{{1, "本地", "local"}});
    write("announcement", std::vector<tab_announcementDataStruct>{});
    std::vector<tab_shield_databaseDataStruct> shields;
    for (const char* word : {"外挂", "代练", "刷金", "卖号", "私服"}) shields.push_back({1 + int(shields.size()), word, 1, 1, 1, 1});
    write("shield_database", shields);

    // Where the player starts.
    write("player_initial_data",
          std::vector<tab_player_initial_dataDataStruct>{
              {1, 1, "1001,1002", "100101,10;100107,5;104001,4;104011,4", "300002,1", 20000, 300, 0, 60, 1, 1}});
}
