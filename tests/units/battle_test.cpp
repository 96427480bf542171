// Whole battles of five against five, with skills and effects by chance.
#include "battle/units/skills/SkillRules.h"
#include "engine/clock.h"
#include "engine/stage.h"
#include "tests/units/Field.h"
#include "ui/UIOpenManager.h"

namespace {

// Gives 0 to count - 1. The count must be above zero, as it is a divisor.
int any(int count) { return int(randomNumber() % unsigned(count)); }

// Cards 951 to 955 are ours and 956 to 960 the opponent's. 961 is what a Summon effect calls and
// 962 what a ChangeBody effect turns a unit into.
constexpr int firstCard = 951, calledCard = 961, otherBody = 962;
constexpr int rises = 1009, revival = 202009;  // the figure that comes back from death, and how
constexpr int traps = 202013;                  // as many as its range says

tab_skill_effectDataStruct anyEffect(int id, bool normalAttack) {
    tab_skill_effectDataStruct effect{.id = id, .skill_demage_type = 1 + any(2), .skill_effect_type = Damage,
                                      .skill_effect_probability = 10000, .skill_base_damage = 20,
                                      .self_act_parameter = 0.4f, .skill_add_parameter = 1};
    // Normal attacks leave here with a plain blow, and so does one in three of the other effects,
    // so that blood keeps falling in a battle full of states.
    if (normalAttack || any(3) == 0) return effect;
    effect.skill_effect_type = 1 + any(46);  // the last two would make a unit immune for good
    effect.skill_main_type = any(2);
    effect.skill_sub_type = 3 + any(2);  // with others, values that go down stay down: in the end nobody would strike
    // Lasts 500 to 4499 ms, which is never shorter than the interval below.
    effect.skill_effect_time = 500 + any(4000);
    effect.skill_effect_interval = 500;
    effect.specil_effect_resource = effect.skill_effect_type == TimedBlows ? "fx_fire_blows" : "fx_fire_aura";
    // For these two kinds a field means something else: the base damage or the buff position holds
    // a card id, and that card must have a row.
    if (effect.skill_effect_type == ChangeBody) effect.skill_base_damage = otherBody;
    if (effect.skill_effect_type == Summon) effect.skill_buff_position = calledCard;
    return effect;
}

// A row of a skill that has rules of its own, with one to three effects.
int anySkill(int id, bool normalAttack) {
    constexpr int ranges[] = {-1, 0, 3, 250};
    // The fields of a brace list are worked out from left to right, so the rolls come in a fixed
    // order. Moving one or adding a roll gives each seed a different battle. A track_id of 1 or 2
    // refers to the rows that fight() stores, and 0 comes up two times in three.
    tab_skill_visual_effectDataStruct skill{.id = id, .skill_animation_resource = "Attack01",
                                            .skill_middle = "fx_fire_field",
                                            .skill_hit_resource = any(2) ? "fx_fire_hit" : "-1",
                                            .track_id = any(3) ? 0 : 1 + any(2),
                                            .target_type = normalAttack || any(4) ? 3 : 2,
                                            .skill_attact_distance = 1 + any(3),
                                            .skill_range = normalAttack ? -1 : id == traps ? any(4) : ranges[any(4)],
                                            .skill_sound_effect = "-1", .skill_hit_sound = "-1",
                                            .shock_effect = true};
    for (int i = normalAttack ? 1 : 1 + any(3); i > 0; --i) {
        // Skill 200031 gets effects 2000311 to 2000313 at most. One digit is enough for three, and
        // the ids stay clear of rows 1 and 2, which belong to the revival.
        const int effect = id * 10 + i;
        tables().skill_effect.store(anyEffect(effect, normalAttack));
        skill.skill_effect_id += std::to_string(effect) + ",";
    }
    tables().skill_visual_effect.store(skill);
    return id;
}

void storeCard(int id, std::vector<int>& free) {
    // Draws a skill and takes it off the list, so no two cards share one and no row is written
    // over by another card's. The list must not run out: eleven cards may draw three each, 33 in
    // all.
    const auto scripted = [&] {
        const auto place = free.begin() + any(int(free.size()));
        const int skill = *place;
        free.erase(place);
        return anySkill(skill, false);
    };
    // Each card has two neighbouring entries in the list of rule 200001: card 953 has numbers 4
    // and 5. Card 962 reaches number 23, so the list needs at least 24.
    const auto plain = [&](int which) { return skillRule(200001).skills[size_t(2 * (id - firstCard) + which)]; };
    const auto mine = [&] { return id == calledCard ? 0 : scripted(); };  // or those it calls would call more
    constexpr int figures[] = {1002, 1003, 1004, 1022, rises};
    const int figure = id == calledCard || id == otherBody ? 1010 : figures[any(5)];
    // The figure that rises again has the revival in its third place. mine() is not called then,
    // and no skill is drawn from the list for it.
    tables().card_attribute_sys.store({.id = id, .hero_resources = figure, .hero_heigth = 130, .hero_faceto = any(2),
                                       .hero_skill_id2 = anySkill(plain(0), true), .hero_skill_id1 = mine(),
                                       .hero_skill_id3 = figure == rises ? revival : mine(), .hero_skill_id4 = mine(),
                                       .hero_skill_id7 = anySkill(plain(1), true),
                                       .hero_skillrelease_rule = "4,2;2,2,4", .energy_pool = 400,
                                       .injured_conversion_factor = 0.5f, .attack_conversion_factor = 0.25f,
                                       .hero_hp = 1200, .physics_act = 60 + any(60), .magic_strength = 60 + any(60),
                                       .armor = any(60), .magic_resist = any(60), .physics_crit = any(30),
                                       .hero_evade = any(30), .move_speed = 120 + any(150),
                                       .attact_interval = 700 + any(900), .voice_resource = "-1",
                                       .skill_track_coor = "30,60;40,60;30,60"});
}

// What a player does meanwhile: sends somebody somewhere, lets them fight alone, pauses.
void play(Player& player, WarScenceLayer& layer) {
    const Units own = layer.getOurHeroVectorNoSpace(), enemies = layer.getEnemyHeroVectorNoSpace();
    // Without this, any(0) below would divide by zero once a side has nobody left.
    if (own.empty() || enemies.empty()) return;
    BaseSprite& hero = *own[size_t(any(int(own.size())))];
    // Rolls of 5 to 7 match no case, so in three seconds out of eight the player does nothing.
    switch (any(8)) {
    case 0: return hero.touchMoveToPosition({float(any(720)), float(any(1280))});
    case 1: return hero.touchMoveToSprite(enemies[size_t(any(int(enemies.size())))]);
    case 2: return hero.playSkill(true);
    case 3: layer.m_isAutoFight = !layer.m_isAutoFight; return;
    case 4:
        // Passes either 0 or the card of the chosen hero. The half second that follows runs while
        // the battle is paused, and it does not count towards the seconds of fight().
        layer.pause(any(2) * hero.m_cardId);
        player.wait(0.5f);
        layer.resume();
    }
}

// Who still has how much blood, second by second, until the battle ends.
std::string fight(uint32_t seed, int seconds) {
    Player player({.packageFolder = PACKAGE_FOLDER, .writableFolder = Field::folder()});
    // A fixed clock, so that the hour at which the tests run cannot make two battles of one seed
    // differ.
    player.setClock(1'000'000);
    tables().skill_trajectory.store({.id = 1, .track_type = 1, .bullet_texture = "fx_fire_shot", .speed = 700});
    tables().skill_trajectory.store({.id = 2, .track_sub_type = 1, .bullet_texture = "bullet_arrow.png", .speed = 900});
    tables().skill_effect.store(
        {.id = 1, .skill_effect_type = Relive, .skill_effect_probability = 10000, .skill_effect_time = 2000});
    tables().skill_effect.store({.id = 2, .skill_main_type = 1, .skill_effect_type = Heal,
                                 .skill_effect_probability = 10000, .skill_base_damage = 300,
                                 .skill_add_parameter = 1});
    tables().skill_visual_effect.store({.id = revival, .skill_animation_resource = "Stand", .target_type = 1,
                                        .skill_range = -1, .skill_sound_effect = "-1", .skill_hit_sound = "-1",
                                        .skill_effect_id = "1,2"});
    std::vector<int> skills;
    for (int id = 200000; id < 210000; ++id)
        if (id > 200030 && id != revival && !skillRule(id).skills.empty()) skills.push_back(id);

    player.seed(seed);  // the tables have rolled for a secret of their own
    std::vector<std::string> own;
    ArenaOpponentST opponent;
    for (int card = firstCard; card <= otherBody; ++card) {
        // The row comes before the hero, as updateHeroWarData() below works for a card that should
        // be in the table by then. Cards 961 and 962 get a row but join no team.
        storeCard(card, skills);
        AccountHero_ST hero;
        hero.m_cardId = hero.m_heroId = card;
        hero.m_level = 5 + any(10);
        std::ranges::fill(hero.m_skillLevel, 1);
        if (card < firstCard + 5) {
            account().m_heroes[card] = hero;
            account().m_heroCardToId[card] = card;
            account().updateHeroWarData(card);
            own.push_back(std::to_string(card));
        } else if (card < calledCard) {
            // The seat is the size of the list before the hero is added, so the first opponent
            // sits at 0. Swapping the two lines would shift everyone by one.
            opponent.m_seats[opponent.m_heroList.size()] = card;
            opponent.m_heroList.push_back(hero);
        }
    }
    account().setFightLineup(own);
    account().m_arenaOpponents = {opponent};

    std::string told;
    const Link<WarScenceLayer> layer = WarScenceLayer::createWarWithMapID(0, ArenaWar);
    layer->m_isAutoFight = true;
    Stage::add(layer.get());
    player.wait(1);
    std::map<BaseSprite*, std::pair<int, int>> states;  // and for how many seconds
    for (int i = 0; i < seconds && !layer->m_isWarLocked; ++i) {
        for (const Units& side : {layer->getOurHeroVector(), layer->getEnemyHeroVector()})
            for (BaseSprite* unit : side) {
                told += unit ? formatted("%d/%d ", unit->m_bloodBar->m_hp, unit->m_actionState) : "- ";
                auto& [state, time] = states[unit];
                const bool isFree = unit && !unit->m_skillEffectState.hindered();  // else others may hold it again and again
                // Counts the seconds in which a unit that nothing hinders stays in the same
                // action, and starts again from 0 at any change. An empty place counts as not
                // free, so it stays at 0.
                time = isFree && state == unit->m_actionState ? time + 1 : 0;
                if (unit) state = unit->m_actionState;
                // Said once for each standstill, since the count goes on to 26. The exclamation
                // mark is what ComesToAnEnd searches for, so nothing else in this text may contain
                // one.
                if (time == 25) told += "does nothing any more! ";
            }
        told += "\n";
        play(player, *layer);
        player.wait(1);
    }
    told += layer->m_isWarLocked ? "over" : "goes on";
    layer->leave();
    UIOpenManager::shareUIOpenManager()->UnloadSceneRes(SceneWar);
    return told;
}

}  // namespace

TEST(Battle, SameSeedSameBlows) {
    EXPECT_EQ(fight(7, 60), fight(7, 60));
    // Shows that the text depends on the seed at all. Without it, a fight that told the same story
    // each time would pass the line above.
    EXPECT_NE(fight(7, 60), fight(8, 60));
}

TEST(Battle, ComesToAnEnd) {
    // With FIRST=57 and BATTLES=1 only seed 57 is fought, to repeat a battle that failed. A value
    // that is not a number reads as 0.
    const int battles = std::getenv("BATTLES") ? std::atoi(std::getenv("BATTLES")) : 20;
    const int first = std::getenv("FIRST") ? std::atoi(std::getenv("FIRST")) : 1;
    for (int seed = first; seed < first + battles; ++seed) {
        const std::string told = fight(uint32_t(seed), 160);
        // Fails on a unit that stood idle for 25 seconds, even if the battle ended. The next check
        // fails if 160 seconds were not enough, and then shows only the last 400 characters.
        EXPECT_FALSE(told.find('!') != told.npos) << "seed " << seed << ": " << told;
        EXPECT_TRUE(told.ends_with("over"))
            << "seed " << seed << ": " << told.substr(told.size() - std::min<size_t>(told.size(), 400));
    }
}
