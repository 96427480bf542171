// Skills, what they do, and what flies.
#include "Output.h"
#include "Sheet.h"

#include <algorithm>

namespace {

// Writes the skills, their effects, the things that fly and the prices of upgrades. Effects and
// Flights load their sheets once and turn names into ids; makeSkills uses them for each skill it
// adds and later writes their rows out. A skill's description is put together from the words of
// its effects, so both come from the same list of names. Skills arise from the cards: a plain
// attack for each, those the sheet lists, and two passive ones for heroes.
constexpr int plain = 210000;  // effect ids: 10 for each row of the data; 1 more strikes with arms, 2 more with magic

struct Effects {
    // The place of a row decides its id, so add new effects at the end; one in the middle
    // renumbers all that follow.
    std::vector<Line> rows = sheet("effects");
    // The ids of "stun,blow" as a unit of this sort uses them, and what they tell the player.
    std::string ids(const std::string& names, bool magic, std::string whom, std::string& words) const {
        // The ids keep the order of the names, while the words are told in reverse. The words are
        // appended, so the caller must pass an empty text or it would open with "，并".
        std::string all;
        std::vector<std::string> told;
        for (const std::string& name : split(names, ',')) {
            const auto found = std::ranges::find_if(rows, [&](const Line& row) { return row.text("name") == name; });
            // wrong must not return, because the next line reads the row that was found.
            if (found == rows.end()) wrong("data/skills.txt: no effect \"" + name + "\"");
            // The eighth row, number 7, gives 210070 if it does not strike, 210071 with arms and
            // 210072 with magic.
            const int number = plain + int(found - rows.begin()) * 10 + (found->text("strikes") != "yes" ? 0 : magic ? 2 : 1);
            all += (all.empty() ? "" : ",") + std::to_string(number);
            std::string text = found->text("words");
            // Only the first N becomes the number of seconds; a text without one stays as it is.
            if (const size_t at = text.find('N'); at != text.npos) text.replace(at, 1, found->text("seconds"));
            told.insert(told.begin(), text);  // the last one lands first
        }
        for (const std::string& text : told) {  // "降低三名敌人的护甲", after another effect "并降低其护甲"
            words += words.empty() ? "" : "，并";
            // The star marks where the target goes. A text without it is taken whole, and the
            // target is then still named in full by the next effect that has one.
            const size_t at = text.find('*');
            words += text.substr(0, at);
            if (at == text.npos) continue;
            const std::string of = "的", after = text.substr(at + 1);
            // "的" is dropped after "自身" and "其": "降低*的护甲" becomes "降低三名敌人的护甲" for three enemies
            // but "降低其护甲" once they have been named.
            const bool joins = (whom == "自身" || whom == "其") && after.starts_with(of);
            words += whom + (joins ? after.substr(of.size()) : after);
            if (whom != "自身") whom = "其";
        }
        return all;
    }
};

// The type is tested first, so the range matters only for enemies: below 0 the present target, 0
// everybody, 1 to 3 a count, above 10 a distance. 4 to 10 would read as three.
std::string whom(int type, int range) {
    if (type == 1) return "自身";
    if (type == 2) return "全体队友";
    if (range < 0) return "目标";
    if (range == 0) return "所有敌人";
    if (range > 10) return "范围内的敌人";
    return std::string(range == 1 ? "一" : range == 2 ? "两" : "三") + "名敌人";
}

struct Flights {
    std::map<std::string, Line> rows = sheetBy("flights", "name");
    // "shot" and "area" exist once for each element, so "shot" with "shadow" looks for
    // "shadow_shot"; other names are taken as they are. An empty name means that nothing flies,
    // which is -1.
    int id(const std::string& flight, const std::string& element) const {
        if (flight.empty()) return -1;
        const auto found = rows.find(flight == "shot" || flight == "area" ? element + "_" + flight : flight);
        if (found == rows.end()) wrong("no flight \"" + flight + "\"");
        return found->second.number("id");
    }
};

}  // namespace

// Must give out the ids that makeHeroes writes on the cards: 200000 for the plain attack, 201000
// to 203000 for listed skills, 204000 and 205000 for heroes only, each plus the card's number.
void makeSkills() {
    const auto kinds = sheetBy("kinds", "kind");
    const auto listed = sheetBy("skills", "id");
    const Effects effects;
    const Flights flights;
    std::vector<tab_skill_visual_effectDataStruct> skills;

    struct Look { bool magic = false; std::string element, flies; int reach = 1; };
    // Adds a skill with the usual values for the caller to adjust. The reference it returns ends
    // with the next call, since the vector may move. "reached" replaces the wording for the target
    // when type and range do not describe it.
    const auto add = [&](int id, const std::string& name, const std::string& icon, int type, int range,
                         const std::string& names, const std::string& flight, const Look& look,
                         const std::string& reached = "") -> auto& {
        tab_skill_visual_effectDataStruct skill;
        skill.id = id;
        skill.skill_name = name;
        skill.skill_icon = icon;
        skill.skill_level = skill.level_demand = 1;
        // Also fills skill_desc, which it receives by reference; the full stop is added only
        // afterwards.
        skill.skill_effect_id = effects.ids(names, look.magic, reached.empty() ? whom(type, range) : reached, skill.skill_desc);
        skill.skill_desc += "。";
        skill.skill_effect_enlarge = 1;
        skill.skill_prelude = skill.skill_middle = skill.conjure_interrupt = "-1";
        skill.skill_hit_resource = "fx_" + look.element + "_hit";
        skill.track_id = flights.id(flight, look.element);
        skill.target_type = type;
        skill.skill_attact_distance = look.reach;
        skill.skill_range = range;
        skill.skill_effect_location = 1;
        // The order counts: whatever is not aimed at enemies heals, arrows and bolts sound like
        // shots even from a magic unit, and any other flight sounds like magic.
        skill.skill_sound_effect = type != 3 ? "heal.wav" : flight == "arrow" || flight == "bolt" ? "shot.wav"
                                 : look.magic || !flight.empty() ? "magic.wav" : "slash.wav";
        skill.skill_hit_sound = type == 3 ? "hit.wav" : "-1";
        skills.push_back(skill);
        return skills.back();
    };
    // The id must be in the sheet, or the lookup throws. The loop over the cards checks that
    // first.
    const auto addListed = [&](int id, const std::string& icon, const Look& look) -> auto& {
        const Line& row = listed.at(std::to_string(id));
        // "foes:" with words after it aims at enemies but tells the player those words. Without a
        // colon, front and back are the same, and the wording comes from type and range.
        const auto reached = split(row.text("whom"), ':');
        const std::string side = reached[0], field = row.text("field");
        auto& skill = add(id, row.text("name"), icon, side == "foes" ? 3 : side == "own" ? 2 : 1, row.number("range"),
                          row.text("effects"), row.text("flight"), look, reached.back() == side ? "" : reached.back());
        // "field" stands for the field of the unit's element; any other name is used as written.
        if (!field.empty()) skill.skill_middle = field == "field" ? "fx_" + look.element + "_field" : field;
        if (row.has("hit")) skill.skill_hit_resource = "-1";
        skill.shock_effect = row.has("shakes");
        if (skill.shock_effect) skill.skill_sound_effect = "boom.wav";
        return skill;
    };

    for (const Line& card : sheet("heroes")) {
        const int id = card.number("id"), n = id == 1519 ? 516 : id - 1000;
        const bool hero = id < 1500;
        const Line& kind = kinds.at(card.text("kind"));
        const int distance = id == 1506 ? 5 : kind.number("reach");  // the dragon cannot walk: it reaches everybody
        const Look look{kind.number("magic") != 0, card.text("element"), card.text("flies"), distance};
        const auto icon = [&](int skill) { return hero ? "skill_" + std::to_string(skill) + ".png" : "icon_skull.png"; };
        const char* const attacks[] = {"", "重击", "斩击", "射击", "法球", "光弹"};
        // The lightning of 1030 needs nothing that flies; volleys are weaker blow by blow.
        const bool volley = id == 1507;
        // The name is picked by the card's kind, 1 to 5, as are the strengths below; the empty
        // first entry only keeps the numbers in step.
        auto& attack = add(200000 + n, attacks[card.number("kind")], icon(200000 + n), 3, -1, volley ? "volley" : "attack",
                           id == 1030 ? "" : id == 1531 ? "shot" : look.flies, look);
        attack.skill_animation_resource = "Attack01";
        attack.skill_hit_resource = "fx_" + look.element + "_spark";

        // Quality and level are demanded of heroes only. Monsters leave the loop before that and
        // keep level 1.
        const struct { int series, quality, level; const char* movement; } own[] = {
            {201000, 0, 1, "Magic01"}, {202000, 1, 1, "Attack02"}, {203000, 3, 5, "Attack03"}};
        for (const auto& [series, quality, level, movement] : own) {
            if (!listed.contains(std::to_string(series + n))) continue;
            auto& skill = addListed(series + n, icon(series + n), look);
            skill.skill_animation_resource = skill.id == 202009 ? "-1" : movement;
            if (!hero) continue;
            skill.quality_demand = quality;
            skill.level_demand = level;
        }
        if (!hero) continue;

        const char* const strengths[] = {"", "armourUp", "attackUp", "attackUp", "magicUp", "magicUp"};
        const char* const strengthNames[] = {"", "坚韧", "勇武", "鹰眼", "智慧", "仁心"};
        // Heroes take these in turn by the remainder of their number: 1003 gets the first, 1004
        // the second, 1005 the third.
        const struct { const char *name, *effects; int type, range; } reaches[] = {
            {"统帅光环", "armourUp", 2, 0}, {"破防", "pierceArmour,pierceResist", 3, -1}, {"威压", "weaken", 3, 0}};
        auto& strength = add(204000 + n, strengthNames[card.number("kind")], icon(204000 + n), 1, -1,
                             strengths[card.number("kind")], "", look);
        strength.quality_demand = 1;
        const auto& reach = reaches[n % 3];
        auto& others = add(205000 + n, reach.name, icon(205000 + n), reach.type, reach.range, reach.effects, "", look);
        others.quality_demand = 6;
        others.level_demand = 10;
        // The last two skills are the passive ones, which show and sound like nothing. They are
        // reached by index because the second add may have moved the first, so "strength" can no
        // longer be used here.
        for (size_t i = skills.size() - 2; i < skills.size(); ++i)
            skills[i].skill_animation_resource = skills[i].skill_hit_resource = skills[i].skill_sound_effect =
                skills[i].skill_hit_sound = "-1";
    }
    const Look wolf{false, "shadow", "", 1};
    // Only card 1003 carries this id, as its seventh skill.
    auto& claws = add(209003, "狼王利爪", "skill_202003.png", 3, -1, "claws", "", wolf);
    claws.skill_animation_resource = "Attack07";
    claws.level_demand = 61;  // nobody can raise it; monsters have it below level 1
    addListed(206804, "icon_shield.png", {false, "light", "", 1}).skill_animation_resource = "-1";
    write("skill_visual_effect", skills);

    std::vector<tab_skill_effectDataStruct> rows;
    for (size_t i = 0; i < effects.rows.size(); ++i) {
        const Line& from = effects.rows[i];
        const bool strikes = from.text("strikes") == "yes";
        // A striking effect is written twice, as 1 for arms and 2 for magic, whichever the units
        // use; any other gets a single row ending in 0.
        for (int type = strikes ? 1 : 0; type <= (strikes ? 2 : 0); ++type) {
            tab_skill_effectDataStruct row;
            // The same sum as in Effects::ids; if they part, skills point to effects that do not
            // exist.
            row.id = plain + int(i) * 10 + type;
            row.skill_demage_type = strikes ? type : -1;
            row.skill_main_type = from.number("main");
            row.skill_sub_type = from.number("sub");
            row.skill_effect_type = from.number("kind");
            row.skill_effect_probability = from.has("own") ? 10000 : -1;
            row.skill_base_damage = from.number("base");
            // Seconds become milliseconds: 2.5 is stored as 2500.
            row.skill_effect_time = int(from.real("seconds") * 1000);
            row.skill_effect_interval = int(from.real("every") * 1000);
            row.self_act_parameter = float(from.real("self"));
            row.skill_add_parameter = float(from.real("factor"));
            row.skill_upgrade_effect = from.number("grow");
            row.specil_effect_resource = from.has("picture") ? from.text("picture") : "-1";
            row.skill_buff_position = from.number("head");
            rows.push_back(row);
        }
    }
    write("skill_effect", rows);

    std::vector<tab_skill_trajectoryDataStruct> tracks;
    for (const auto& [name, from] : flights.rows) {
        tab_skill_trajectoryDataStruct row;
        row.id = from.number("id");
        row.track_type = from.text("way") == "curved";
        row.bullet_texture = from.text("picture");
        row.track_sub_type = row.bullet_texture.ends_with(".png");
        row.enlarge_multiple = 1;
        row.speed = from.number("speed");
        tracks.push_back(row);
    }
    write("skill_trajectory", tracks);

    std::vector<tab_skill_upgradeDataStruct> prices;
    // Prices rise from 50 to 3000 and stop at level 60, the highest a hero can have, so the claws
    // with their demand of 61 have none.
    for (int level = 1; level <= 60; ++level) {
        tab_skill_upgradeDataStruct row;
        row.id = 230000 + level;
        row.skill_level = level;
        row.skill_upgrade_gold = 50 * level;
        prices.push_back(row);
    }
    write("skill_upgrade", prices);
}
