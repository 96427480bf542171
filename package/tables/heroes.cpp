// Cards, their qualities and stars.
#include "Output.h"
#include "Sheet.h"

// Builds the card of each hero and monster, a row for each quality it can reach, and the growth by
// stars. A row of the heroes sheet picks its kind, and the kind supplies the fighting values,
// while the card's own id yields the ids of its skills, pictures and shards. Stars depend on the
// kind alone, so they are made once for each kind after the cards. The skill ids have to agree
// with those that makeSkills gives out, and the shard ids with those of makeItems.
static std::string text(int number) { return std::to_string(number); }

// The same for every card, and nothing adds to them: more of them harms their owner, none at all means that no blow is ever
// critical or misses.
constexpr int criticalShare = 5, evadeShare = 1;

void makeHeroes() {
    const auto kinds = sheetBy("kinds", "kind");
    const auto skills = sheetBy("skills", "id");
    std::vector<tab_card_attribute_sysDataStruct> cards;
    std::vector<tab_card_quality_sysDataStruct> qualities;
    std::vector<tab_card_star_sysDataStruct> stars;

    for (const Line& from : sheet("heroes")) {
        // The last digits of the skill ids: 1003 gives 3 and so 200003, 201003 and so on.
        // makeSkills works out the same number, with the same exception for 1519; change both
        // together.
        const int id = from.number("id"), n = id == 1519 ? 516 : id - 1000;
        // Ids from 1500 up are bosses and monsters. They get no fifth or sixth skill, no shards of
        // their own and fewer qualities.
        const bool hero = id < 1500;
        const Line& kind = kinds.at(from.text("kind"));
        const bool magic = kind.number("magic");
        // Gives -1 for a skill missing from the sheet. makeSkills leaves out the same ones, so no
        // card points to a skill that was not written.
        const auto skill = [&](int series) {  // only what is listed
            const int wanted = series + n;
            return skills.contains(text(wanted)) ? wanted : -1;
        };
        tab_card_attribute_sysDataStruct card;
        card.id = card.hero_resources = id;
        card.hero_name = from.text("name");
        card.hero_icon = text(id) + "_touxiang.png";
        card.hero_half_image = "half_" + text(id) + ".png";
        card.hero_sub_type = magic;
        card.hero_type = from.number("kind");
        card.hero_attack_type = kind.number("far");
        card.hero_description = from.text("words");
        card.hero_heigth = from.number("tall");
        card.hero_faceto = 1;
        card.hero_level = 1;
        card.hero_star = from.number("star");
        card.hero_camp = card.group_hero_id = 1;
        card.hero_skill_id1 = skill(201000);
        // The plain attack is not looked up, because makeSkills adds one for each card whether the
        // sheet lists it or not. The same holds for the fifth and sixth skill of heroes, and for
        // 209003.
        card.hero_skill_id2 = 200000 + n;
        card.hero_skill_id3 = skill(202000);
        card.hero_skill_id4 = skill(203000);
        card.hero_skill_id5 = hero ? 204000 + n : -1;
        card.hero_skill_id6 = hero ? 205000 + n : -1;
        card.hero_skill_id7 = id == 1003 ? 209003 : -1;
        card.hero_skillrelease_rule = id == 1009 ? "2,2;2,2,4,2"
                                    : id == 1028 ? "2,3,3,3;2,4,2,3,3,3"  // leaps to the target, and strikes only while there
                                                 : "2,2,3;2,2,4,2,3";
        card.energy_pool = 1000;
        card.injured_conversion_factor = hero ? 0.5f : 1.0f;  // a boss shows its great skill before it falls
        card.attack_conversion_factor = 0.1f;
        card.energy_restore = 150;
        // The kind's attack below goes into one field only, magic_strength or physics_act,
        // depending on the kind's magic flag.
        card.hero_hp = kind.number("hp");
        (magic ? card.magic_strength : card.physics_act) = kind.number("attack");
        card.armor = kind.number("armour");
        card.magic_resist = kind.number("resist");
        card.hero_hp_grow = float(kind.real("hpGrow"));
        card.hero_act_grow = float(kind.real("attackGrow"));
        card.hero_defence_grow = float(kind.real("defenceGrow"));
        // Both shares count again in the fighting capacity below, 5 * 0.5 + 1 * 0.4 = 2.9 points,
        // so use the constants in both places.
        card.physics_crit = criticalShare;
        card.hero_evade = evadeShare;
        card.move_speed = 120;
        card.attact_interval = 1300;
        card.hero_dialoge = from.text("talk");
        const std::string voice = from.text("voice") + ".wav";
        card.voice_resource = hero ? "fall_" + voice : "fall_monster.wav";
        card.click_voice_resource = card.pitch_voice_resource = "cheer_" + voice;
        card.skill_track_coor = id == 1506 ? "85,140;85,140;85,140;85,140;0,0;0,0;85,140"  // the dragon's mouth
                                           : "0,90;40,80;40,80;40,80;0,0;0,0;40,80";
        // Equals the id of the star row for this kind, which is written further down.
        card.star_quene = card.hero_type;
        // Starts with the id of the shard item: hero 1003 gets "101003,10,30,80,180,330". The
        // first three amounts are also what makeItems asks for to summon a hero of 0, 1 or 2
        // stars.
        card.star_shard_needs = text(hero ? 100000 + id : 101002) + ",10,30,80,180,330";
        card.skill_capacity = "20,5;0,0;20,5;20,5;10,3;10,3;0,0";
        // As the game counts it at level 1: without what comes from quality.
        card.hero_fighting_capacity =
            int(card.energy_restore * 0.18 + (card.hero_hp + card.hero_hp_grow) * 0.09 + kind.number("attack") +
                card.hero_act_grow + (card.armor + card.magic_resist + card.hero_defence_grow * 1.3) * 0.4 +
                criticalShare * 0.5 + evadeShare * 0.4 + 25);
        cards.push_back(card);

        // Quality 0 is a row too, so a hero has 14 rows and the others 6.
        for (int q = 0; q <= (hero ? 13 : 5); ++q) {
            tab_card_quality_sysDataStruct row;
            // Two digits are left for the quality: hero 1003 at quality 4 is 1100304.
            row.id = 1000000 + id * 100 + q;
            row.hero_type = id;
            row.quality_id = q;
            // Quality 1 needs level 3 and quality 13 level 51, which stays below the limit of 60
            // that makeLevels sets.
            row.hero_advance_level = q ? 4 * q - 1 : 0;
            // The material changes after every three qualities and the amount goes 2, 3, 4 within
            // them: quality 5 takes "104002,3", quality 13 "104005,2". Quality 0 is where a card
            // begins and costs nothing.
            row.hero_advance_materials = q ? text(104001 + (q - 1) / 3) + "," + text(2 + (q - 1) % 3) : "-1";
            row.gold_expend = 500 * q * q;
            // The numbers match the hero_add columns filled below: 5 for magic, 4 for arms.
            // Whoever moves a bonus to another column must change this text as well.
            row.puality_addtion = magic ? "6;5;9" : "6;4;8";
            (magic ? row.hero_add_5 : row.hero_add_4) = 6 * q;
            row.hero_add_6 = 60 * q;
            row.hero_add_8 = row.hero_add_9 = 3 * q;
            qualities.push_back(row);
        }
    }
    for (const auto& [name, kind] : kinds) {
        tab_card_star_sysDataStruct row;
        row.id = kind.number("kind");
        // Fills one column for each star: a base of 10 becomes 10, 12, 14.5, 17.5 and 21. The
        // first repeats the growth on the card. There are five factors, so pass no more than five
        // fields.
        const auto grow = [&](const char* column, std::initializer_list<float*> fields) {
            const double base = kind.real(column), factors[] = {1, 1.2, 1.45, 1.75, 2.1};
            int star = 0;
            for (float* field : fields) *field = float(base * factors[star++]);
        };
        grow("hpGrow", {&row.one_star_hp_grow, &row.two_star_hp_grow, &row.three_star_hp_grow, &row.four_star_hp_grow,
                        &row.five_star_hp_grow});
        grow("attackGrow", {&row.one_star_act_grow, &row.two_star_act_grow, &row.three_star_act_grow,
                            &row.four_star_act_grow, &row.five_star_act_grow});
        grow("defenceGrow", {&row.one_star_defence_grow, &row.two_star_defence_grow, &row.three_star_defence_grow,
                             &row.four_star_defence_grow, &row.five_star_defence_grow});
        row.card_star_goldexpend = "1000,5000,20000,60000";
        stars.push_back(row);
    }
    write("card_attribute_sys", cards);
    write("card_quality_sys", qualities);
    write("card_star_sys", stars);

    tab_hero_group_sysDataStruct group;
    // The same 1 that the cards carry in group_hero_id.
    group.id = 1;
    group.group_name = "冒险者";
    group.group_describe = "踏上旅途的伙伴们。";
    write("hero_group_sys", std::vector{group});
}
