// Skill icons by recipe, in the colours of their hero, named by skill ("skill_201002"). The tile tells the kind: rays for
// the great skill, plain for blows and spells, a medal for what always works.
// New hero: a row with four symbols: great skill, normal attack, second and third spell.
#include <filesystem>
#include <fstream>
#include <sstream>

#include "kit.h"

namespace {

struct Row { int hero; const char *great, *attack, *second, *third; };
const Row rows[] = {
    {1001, "⛨", "🔨", "🛡", "💫"}, {1002, "🔥", "🗡", "💨", "⭐"}, {1003, "🐺", "🐾", "🌕", "💢"}, {1004, "☄", "🔥", "♨", "💥"},
    {1005, "💖", "✨", "🌸", "⛪"}, {1006, "💥", "⛏", "⛰", "🔨"}, {1008, "🌠", "⭐", "🌀", "🔮"}, {1009, "☀", "🗡", "🐣", "💫"},
    {1010, "☣", "📖", "🐦", "👥"}, {1011, "🕊", "🔱", "☀", "⛨"}, {1012, "☠", "🗡", "💣", "⛵"}, {1013, "⚙", "🏹", "💣", "🔧"},
    {1014, "🌙", "💧", "🐾", "🕷"}, {1015, "🌻", "⚗", "🌿", "🍯"}, {1016, "🌊", "⚓", "🐚", "🛡"}, {1017, "👑", "💎", "⛄", "❄"},
    {1018, "🎯", "🏹", "💥", "💔"}, {1019, "🌠", "💥", "🔫", "💣"}, {1020, "🎶", "🎵", "🕊", "☁"}, {1022, "🌀", "🗡", "⚔", "👣"},
    {1023, "🐻", "🌿", "🌵", "🍄"}, {1024, "🌟", "🏹", "✨", "🌙"}, {1025, "🐈", "☸", "🐾", "🐟"}, {1026, "🌳", "👊", "✊", "🌰"},
    {1027, "🎭", "🃏", "🎲", "🎁"}, {1028, "☯", "👊", "👣", "✋"}, {1029, "🔱", "🏹", "❄", "🐺"}, {1030, "⚡", "🔔", "🌩", "💥"},
};
// always at work: the hero's own strength by kind, then what reaches others
const char* const strength[] = {"", "mdi:shield", "mdi:sword", "mdi:eye", "mdi:star", "mdi:heart"};
const char* const reach[] = {"mdi:account-multiple", "mdi:arrow-up-bold", "mdi:heart-broken"};

}  // namespace

std::map<int, std::string> namesIn(const std::string& table, int column) {
    std::ifstream in(std::filesystem::path(NAMES).parent_path().parent_path() / "tables/data" / (table + ".txt"));
    std::map<int, std::string> all;
    for (std::string line; std::getline(in, line);) {
        std::istringstream words(line);
        int id = 0;
        std::string name;
        words >> id;
        for (int i = 1; i <= column; ++i) words >> name;
        if (words) all[id] = name;
    }
    return all;
}

std::string greatSkill(int hero) {
    static const auto names = namesIn("skills", 1);
    return names.at(200000 + hero);
}

void addSkillIcons(Sheet& sheet) {
    for (const Row& r : rows) {
        const Figure& f = figure(r.hero);
        const int n = r.hero - 1000;
        const double pale = f.cloth.r * 0.3 + f.cloth.g * 0.59 + f.cloth.b * 0.11;
        const Ink ground = pale > 0.75 ? darker(f.trim, 0.25) : f.cloth, i = pale > 0.75 ? f.cloth : lighter(f.trim, 0.35);
        const auto add = [&](int series, const char* symbol, Tile kind) {
            sheet.add("skill_" + std::to_string(series + n), symbolIcon(symbol, ground, i, kind));
        };
        add(200000, r.attack, Tile::plain);
        add(201000, r.great, Tile::rays);
        add(202000, r.second, Tile::plain);
        add(203000, r.third, Tile::plain);
        add(204000, strength[f.kind], Tile::medal);
        add(205000, reach[n % 3], Tile::medal);
    }
}
