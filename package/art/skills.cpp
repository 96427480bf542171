// Skill icons by recipe, in the colours of their hero, named by skill ("skill_201002"). The tile tells the kind: rays for
// the great skill, plain for blows and spells, a medal for what always works.
// New hero: a row with four symbols: great skill, normal attack, second and third spell.
#include "kit.h"

namespace {

struct Row { int hero; const char *great, *attack, *second, *third; };
const Row rows[] = {
    {1001, "⛨", "🔨", "🛡", "👑"}, {1002, "🔥", "🗡", "💨", "⭐"}, {1003, "🐺", "🐾", "🌕", "💢"}, {1004, "☄", "🔥", "♨", "💥"},
    {1005, "💖", "✨", "🌸", "⛪"}, {1006, "💥", "⛏", "⛰", "🍺"}, {1008, "🌠", "⭐", "🌀", "🔮"}, {1009, "☀", "🗡", "🐣", "💫"},
    {1010, "☣", "📖", "🐦", "👥"}, {1011, "🕊", "🔱", "☀", "⛨"}, {1012, "☠", "🗡", "💣", "⛵"}, {1013, "⚙", "🏹", "💣", "🔧"},
    {1014, "🌙", "💧", "🍷", "🕷"}, {1015, "🌻", "⚗", "🌿", "🍯"}, {1016, "🌊", "⚓", "🐙", "🐟"}, {1017, "❄", "💎", "⛄", "👑"},
    {1018, "🎯", "🏹", "🍀", "🌲"}, {1019, "💥", "🌠", "🎩", "🎖"}, {1020, "🎶", "🎵", "🕊", "☁"}, {1022, "🌀", "🗡", "👣", "👤"},
    {1023, "🐻", "🌿", "🌳", "🍄"}, {1024, "🌟", "🏹", "🌙", "🌸"}, {1025, "🐈", "☸", "🐾", "🐟"}, {1026, "🌳", "👊", "🌰", "♻"},
    {1027, "🎭", "🃏", "🎲", "🎈"}, {1028, "☯", "👊", "✋", "⛰"}, {1029, "⛄", "🔱", "🐺", "❄"}, {1030, "⚡", "🔔", "☁", "🌩"},
};
// always at work: the hero's own strength by kind, then what reaches others
const char* const strength[] = {"", "mdi:shield", "mdi:sword", "mdi:eye", "mdi:star", "mdi:heart"};
const char* const reach[] = {"mdi:account-multiple", "mdi:arrow-up-bold", "mdi:heart-broken"};

const std::pair<int, const char*> names[] = {
    {1001, "圣盾守护"}, {1002, "烈焰斩"}, {1003, "狼王怒嚎"}, {1004, "天火陨落"}, {1005, "治愈之光"}, {1006, "震地重击"}, {1008, "星辰坠落"},
    {1009, "凤凰涅槃"}, {1010, "瘟疫之书"}, {1011, "女武神枪"}, {1012, "海盗狂袭"}, {1013, "机关连弩"}, {1014, "血月收割"}, {1015, "百花生机"},
    {1016, "深海巨浪"}, {1017, "冰封王座"}, {1018, "百步穿杨"}, {1019, "流星火枪"}, {1020, "天使之歌"}, {1022, "暗影突袭"}, {1023, "森林之怒"},
    {1024, "精灵星雨"}, {1025, "灵猫飞轮"}, {1026, "古树缠绕"}, {1027, "命运纸牌"}, {1028, "金刚连拳"}, {1029, "极地飞叉"}, {1030, "雷霆万钧"}};

}  // namespace

std::string greatSkill(int hero) {
    for (const auto& [id, name] : names)
        if (id == hero) return name;
    return "奥义";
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
