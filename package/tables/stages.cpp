// Stages of every kind, and how their monsters grow.
#include "Output.h"
#include "Sheet.h"

#include <algorithm>
#include <cmath>

namespace {

using Stage = tab_checkpoints_sysDataStruct;

std::string text(int number) { return std::to_string(number); }

// One stage's fight as setFight reads it. More than three waves cannot be held, since a stage has
// three strings for them. The scale is the boss's own, and others may stay empty if the boss is
// the sole enemy of a sole wave.
struct Fight {
    int level, quality, waves, enemies;
    double hp, attack;
    int boss;
    std::vector<int> others;
    float scale = 1.1f;
};

// An entry that does not begin with a number makes std::stoi throw.
std::vector<int> numbers(const std::string& list) {
    std::vector<int> all;
    for (const std::string& one : split(list, ',')) all.push_back(std::stoi(one));
    return all;
}
// From another one on for each turn.
std::vector<int> cardsOf(const std::string& role, int turn = 1) {
    std::vector<int> cards = numbers(sheetBy("monsters", "role").at(role).text("cards"));
    // Turn 1 keeps the order of the sheet. With three cards a, b, c, turn 2 gives b, c, a and turn
    // 4 is back at a, b, c. The remainder needs a list of at least one card.
    std::ranges::rotate(cards, cards.begin() + (turn - 1) % int(cards.size()));
    return cards;
}

// card, boss, quality, star, level, place, scale
std::string monster(int card, bool boss, const Fight& fight, int place) {
    char end[80];
    // The scale counts for a boss alone, the others get 1.0. Boss 1530 of quality 2 and level 7 at
    // place 1 with scale 1.1 becomes "1530,1,2,0,7,1,1.1".
    std::snprintf(end, sizeof end, ",%d,%d,0,%d,%d,%.1f", boss, fight.quality, fight.level, place, boss ? double(fight.scale) : 1.0);
    return text(card) + end;
}

constexpr const char *forest = "map_0101.png", *desert = "map_0201.png", *volcano = "map_0302.png";

// Appends to the strings of the stage, so it wants one fresh from plainStage and runs once for it.
// It also sets all four ratios: a caller who wants others for the boss must change them
// afterwards.
void setFight(Stage& stage, const Fight& fight, const char* land) {
    std::string* const waves[] = {&stage.checkpoint_monsters, &stage.checkpoint_monsters2, &stage.checkpoint_monsters3};
    for (int wave = 1; wave <= fight.waves; ++wave) {
        stage.checkpoint_resource += (wave > 1 ? "," : "") + std::string(land);
        for (int place = 1; place <= fight.enemies; ++place) {
            // The boss takes the first place of the last wave. Elsewhere the others follow in
            // turn, and as wave / 3 is 1 in wave 3, that one begins a card later: with two others,
            // its place 2 gets index (1 + 1) % 2 = 0.
            const bool boss = wave == fight.waves && place == 1;
            *waves[wave - 1] += (place > 1 ? ";" : "") +
                                monster(boss ? fight.boss : fight.others[size_t(place - 1 + wave / 3) % fight.others.size()], boss, fight, place);
        }
    }
    stage.checkpoint_hp_ratio = float(fight.hp);
    stage.checkpoint_act_ratio = float(fight.attack);
    // The boss gets 0.1 on top, not a tenth more: 0.9 becomes 1.0.
    stage.checkpoint_boss_hp_ratio = float(fight.hp + 0.1);
    stage.checkpoint_boss_act_ratio = float(fight.attack + 0.1);
    stage.checkpoint_progress = 1;
}

Stage plainStage(int id, int type, int level, int energy, int tries, const std::string& chapter, const std::string& name) {
    Stage stage;
    stage.id = id;
    stage.checkpoint_type = type;
    stage.chapter_name = chapter;
    stage.checkpoint_name = name;
    stage.checkpoint_description = chapter + "：" + name;
    stage.checkpoint_story_trigger_type = "-1";
    stage.level_demand = level;
    stage.energy_expend = energy;
    stage.through_times = tries;
    stage.min_people = 1;
    stage.max_people = 5;
    // "-1" marks a text field without a value. showDrops relies on it for the drop lists, so a
    // list that stays unused must keep this mark and not become empty.
    stage.start_date = stage.end_date = stage.reward_12_star = stage.reward_24_star = stage.reward_36_star = "-1";
    stage.first_blood_drop = stage.drop_items = stage.boss_drop_items = stage.drop_show = "-1";
    return stage;
}

// The list of what may be won, in the order of the lists and without doubles.
void showDrops(Stage& stage) {
    // The drop lists must be complete by now. Those of the boss come first, so they are the last
    // to fall to the cut at eight.
    std::vector<std::string> shown;
    for (const std::string& list : {stage.boss_drop_items, stage.drop_items, stage.first_blood_drop})
        for (const std::string& pair : split(list, ';'))
            if (const std::string id = split(pair, ',')[0]; id != "-1" && std::ranges::find(shown, id) == shown.end()) shown.push_back(id);
    if (shown.size() > 8) shown.resize(8);
    // Until here drop_show holds the "-1" of plainStage. It is emptied only if something follows,
    // so a stage without drops keeps the mark.
    if (!shown.empty()) stage.drop_show.clear();
    for (const std::string& id : shown) stage.drop_show += (stage.drop_show.empty() ? "" : ",") + id;
}

// A row of the stages sheet gives what is special to one stage, its chapter gives what grows with
// n. Besides the stages this fills content.sources, which tells where an item is won.
void addCampaign(std::vector<Stage>& stages) {
    const auto chapters = sheetBy("chapters", "chapter");
    for (const Line& from : sheet("stages")) {
        // The id holds both numbers: 400306 is stage 6 of chapter 3, from 400306 % 100 and 4003 %
        // 100.
        const int id = from.number("id"), n = id % 100, number = id / 100 % 100;
        const Line& chapter = chapters.at(text(number));
        // Rounds up, so 2.5 gives level 3. The small subtraction keeps a sum such as 5.0000001,
        // which is 5 but for rounding, from becoming 6.
        const int level = int(std::ceil(chapter.number("from") + chapter.real("per") * n - 1e-3));
        const double ratio = chapter.real("ratio") + chapter.real("step") * n;
        // The level asked of the player is the same for the whole chapter; the one computed above
        // belongs to the monsters.
        Stage stage = plainStage(id, 1, chapter.number("level"), chapter.number("energy"), 10, chapter.text("name"), from.text("name"));
        stage.checkpoint_description = from.text("words");
        if (from.has("story")) stage.checkpoint_story_trigger_type = from.text("story");
        // "2x3" means two waves of three enemies. The first two stages of the game have one wave
        // of two, whatever their chapter says; after them stages 1 to 6 use the early form and the
        // rest the late one.
        const std::vector<std::string> waves = split(id <= 400102 ? "1x2" : chapter.text(n <= 6 ? "early" : "late"), 'x');
        Fight fight{level, chapter.number("quality"), std::stoi(waves.at(0)), std::stoi(waves.at(1)), ratio, ratio,
                    from.number("boss"), numbers(from.text("others"))};
        if (id == 400101) fight.hp = 0.9, fight.attack = 0.15;  // long enough for its lesson, and nobody dies
        if (fight.boss == 1530 || fight.boss == 1531) fight.hp = fight.attack = ratio - 0.15;  // those whom it summons count, too
        if (id == 400312) fight.scale = 1, fight.hp = fight.attack = ratio + 0.03;
        if (fight.boss == 1016 || fight.boss == 1026) fight.quality = 2;  // what they learn next makes them immune for ever
        // Cards below 1500 are heroes; this also decides the scale, the blood of the boss and
        // whose chip is won.
        const bool isHero = fight.boss < 1500;
        if (isHero) fight.scale = 1.3f;  // heroes are smaller than monsters
        setFight(stage, fight, chapter.text("map").c_str());
        // Has to follow setFight, which would overwrite it. With a ratio of 1.0 the boss has 1.1
        // there and 1.54 here; his attack stays.
        if (isHero) stage.checkpoint_boss_hp_ratio *= 1.4f;
        // setFight has added its 0.1 to the boss here, too; this takes 1.0 and 0.25 back to the
        // values of the lesson.
        if (id == 400101) stage.checkpoint_boss_hp_ratio = 0.9f, stage.checkpoint_boss_act_ratio = 0.15f;
        stage.blood_bar_is = n == 6 || n == 12;
        if (id == 400306) stage.checkpoint_special_skill = 206804;

        stage.checkpoint_group_last_id = 400000 + number * 100 + 12;
        // The stage to be won before this one. The first of a chapter follows the 12th of the
        // chapter before, so 400201 asks for 400112; the very first has none.
        stage.propose_checkpoint_id = n == 1 ? (number == 1 ? -1 : 400000 + (number - 1) * 100 + 12) : id - 1;
        stage.city_exp_reward = chapter.number("exp");
        stage.hero_exp_reward = chapter.number("heroExp");
        // The second part grows within the chapter and from one to the next: stage 6 of chapter 3
        // adds 10 * 3 * 6 = 180.
        stage.gold_reward = chapter.number("gold") + 10 * number * n;
        const auto heroes = split(chapter.text("chips"), ',');
        if (heroes.size() > 12) wrong("data/chapters.txt: a chapter has 12 stages, the chips after the 12th hero are never won");
        // A hero as boss gives his own chip, 1016 that of number 101016. Otherwise the heroes of
        // the chapter take turns: with five of them, stage 7 has index 6 % 5 = 1, the second.
        const std::string chip = text(100000 + (isHero ? fight.boss : std::stoi(heroes[size_t(n - 1) % heroes.size()])));
        // In chapter 1 stages 1 to 6 give 300001 to 300006 and stages 7 to 12 give 300011 to
        // 300016. Later chapters go once round 103001 to 103012, beginning at 103008 in stage 1
        // and reaching 103001 in stage 6.
        const std::string piece = number == 1 ? text(300001 + (n - 1) / 6 * 10 + (n - 1) % 6) : text(103001 + (n + 6) % 12);
        stage.drop_items = chip + ",1;100101,1;" + chapter.text("crystal") + ",1";
        stage.boss_drop_items = chip + ",2;" + piece + (number == 1 ? ",1;" : ",4;") + chapter.text("ore") + ",1";
        for (const std::string& item : {chip, piece, chapter.text("crystal"), chapter.text("ore")})
            content.sources[std::stoi(item)].push_back(id);
        stage.first_blood_drop = from.text("first");
        // Must run before the ticket is added below, or the ticket could be listed.
        showDrops(stage);
        stage.first_blood_drop += ";100107,1";  // and a ticket to sweep it, for which the list has no room
        stages.push_back(stage);
    }
}

void addTower(std::vector<Stage>& stages) {
    for (int n = 1; n <= 15; ++n) {
        Stage stage = plainStage(405600 + n, 10, 9 + 3 * n, 1, 1, "恶魔塔", "第" + text(n) + "层");
        // From 0.73 on the first floor to 2.55 on the 15th. The monsters' levels go from 10 to 66,
        // and their quality rises from 1 to 2 at floor 8.
        const double ratio = 0.6 + 0.13 * n;
        setFight(stage, {6 + 4 * n, 1 + n / 8, 2, 3, ratio, ratio, cardsOf("boss", n)[0], cardsOf("ordinary", n)}, volcano);
        stage.checkpoint_group_last_id = 405615;
        stage.propose_checkpoint_id = n == 1 ? -1 : stage.id - 1;
        stage.gold_reward = 500 + 100 * n;
        // The number after 100112 is a count, 25 to 95. The second item changes at floors 4, 8 and
        // 12, from 104001 up to 104004. Nothing but gold is set for later wins.
        stage.first_blood_drop = "100112," + text(20 + 5 * n) + ";" + text(104001 + n / 4) + ",2";
        stage.drop_show = "100112," + text(104001 + n / 4);
        stages.push_back(stage);
    }
}

void addSpecial(std::vector<Stage>& stages) {
    const struct { int first, type; const char *name, *words; } copies[] = {
        {406801, 6, "黄金洞窟", "洞里堆满了金器，守卫可舍不得放手。"},
        {406901, 11, "修炼之地", "打赢这里的陪练，就能带走经验药水。"},
        {407001, 12, "矿石峡谷", "峡谷里的晶石和矿石，谁打赢就归谁。"}};
    for (const auto& copy : copies)
        for (int n = 1; n <= 5; ++n) {
            // Levels 8 to 24 are asked of the player, and the monsters stand two above. Their
            // quality n / 2 runs 0, 1, 1, 2, 2.
            const int level = 4 + 4 * n;
            Stage stage = plainStage(copy.first + n - 1, copy.type, level, 6, 2, copy.name, "难度" + text(n));
            stage.checkpoint_description = copy.words;
            setFight(stage, {level + 2, n / 2, 1, 3, 0.9, 0.9, cardsOf("boss", n)[0], cardsOf("ordinary", n)},
                     copy.type == 6 ? desert : copy.type == 11 ? forest : volcano);
            stage.checkpoint_group_last_id = copy.first + 4;
            const std::string many = text(n + 1);
            if (copy.type == 6) {
                stage.gold_reward = 3000 * n;
                stage.drop_items = stage.boss_drop_items = "100104," + many;
            } else if (copy.type == 11) stage.drop_items = stage.boss_drop_items = "100101," + text(3 * n) + ";100102," + many + (n > 2 ? ";100103,1" : "");
            else {
                // Difficulties 1 and 2, 3 and 4, and 5 alone share a treasure. The last item below
                // changes at the same steps, 104011 to 104013, while the middle one changes each
                // time, 104001 to 104005.
                const char* const treasure = n < 3 ? "100104,2;" : n < 5 ? "100105,1;" : "100106,1;";
                stage.drop_items = stage.boss_drop_items = treasure + text(104000 + n) + ",2;" + text(104010 + (n + 1) / 2) + ",2";
            }
            showDrops(stage);
            stages.push_back(stage);
        }
}

void addThroneAndBoss(std::vector<Stage>& stages) {
    const std::vector<int> world = cardsOf("world");
    for (int n = 1; n <= 20; ++n) {
        // Titles begin with the second stage, so throneTitles must hold at least 19.
        Stage stage = plainStage(408000 + n, 13, 27, 1, 1, n == 1 ? "平民" : throneTitles[n - 2], "魔王宝座");
        const double ratio = 0.46 + 0.025 * n;
        setFight(stage, {24 + n, 3 + n / 7, 1, 4, ratio, ratio, cardsOf("boss", n)[0], cardsOf("ordinary", n)}, volcano);
        stage.checkpoint_group_last_id = 408020;
        stages.push_back(stage);
    }
    const auto cards = sheetBy("heroes", "id");
    for (int n = 1; n <= 7; ++n) {
        // Bosses keep the order of the sheet, as cardsOf was called for turn 1. The list must have
        // seven cards, and each needs a row among the heroes.
        const Line& boss = cards.at(text(world[size_t(n - 1)]));
        Stage stage = plainStage(409000 + n, 8, 15, 1, 3, "世界首领", boss.text("name"));
        stage.checkpoint_description = boss.text("words");
        // The list of others is empty, which works because the one place of the one wave is the
        // boss's.
        Fight fight{30, 2, 1, 1, 1, 0.5, world[size_t(n - 1)], {}};
        fight.scale = 1;
        setFight(stage, fight, volcano);
        stage.checkpoint_group_last_id = stage.id;
        stage.cd_time = 300;  // from the beginning of a fight
        stage.blood_bar_is = true;
        stages.push_back(stage);
    }
}

void writeGrowth() {
    std::vector<tab_monster_additionDataStruct> rows;
    for (const int boss : {0, 1})
        for (int kind = 1; kind <= 5; ++kind)
            for (int i = 0; i < 7; ++i) {
                // attack, armour, magic, resistance, blood, critical, evade
                const struct { double grow, base; } plain[] = {{0.3, 0}, {0.2, 0}, {0.3, 0}, {0.2, 0}, {6, 0}, {0, 0}, {0, 0}};
                const decltype(plain) large = {{1.5, 8}, {0.8, 10}, {1.5, 8}, {0.8, 10}, {60, 300}, {0, 0}, {0, 0}};
                tab_monster_additionDataStruct row;
                // Unique because i stays below 10: blood (i = 4) of kind 3 for a boss is 410001 +
                // 100 + 30 + 4 = 410135.
                row.id = 410001 + boss * 100 + kind * 10 + i;
                row.monster_type = boss;
                row.type = kind;
                row.sub_type = i + 1;
                // The kind does not matter for the values: all five get the same rows, only a boss
                // has larger ones.
                const auto& [grow, base] = boss ? large[i] : plain[i];
                row.base_value = float(base);
                // The growth is the same at each stage, so it goes into all eleven columns.
                row.stage0 = row.stage1 = row.stage2 = row.stage10 = row.stage3 = row.stage4 = row.stage5 = row.stage6 =
                    row.stage7 = row.stage8 = row.stage9 = float(grow);
                rows.push_back(row);
            }
    write("monster_addition", rows);
}

}  // namespace

void makeStages() {
    std::vector<Stage> stages;
    addCampaign(stages);
    addTower(stages);
    addSpecial(stages);
    addThroneAndBoss(stages);
    write("checkpoints_sys", stages);
    writeGrowth();

    std::vector<tab_harm_rank_dateDataStruct> bands;
    // The upper ends of the bands, which must rise. The loop, these entries and the ids 250000 to
    // 250013 that payPlaces in server/Day.cpp searches have to agree in number.
    const int limits[] = {1, 2, 3, 5, 10, 20, 30, 50, 100, 200, 300, 500, 1000, 100000};
    for (int i = 0; i < 14; ++i) {
        tab_harm_rank_dateDataStruct band;
        band.id = 250000 + i;
        // Begins right after the band before, so no rank falls between two: the fourth band goes
        // from 4 to 5.
        band.low_limit = i ? limits[i - 1] + 1 : 1;
        band.hight_limit = limits[i];
        band.fix_reward_num = i ? 4 : 2;  // of each
        // By rank: the first, then 2 to 10, 11 to 50, and from 51 on.
        band.item_id = i < 1 ? "100106,104005,104013" : i < 5 ? "100105,104004,104013"
                     : i < 8 ? "100105,104003,104012" : "100105,104002,104011";
        bands.push_back(band);
    }
    write("harm_rank_date", bands);
    write("harm_rank_sys", std::vector<tab_harm_rank_sysDataStruct>{{1, 1, 104001, 1, 100}});
    write("harm_times", std::vector<tab_harm_timesDataStruct>{{1, 3, 60, 50}});
}
