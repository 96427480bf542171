// What a unit is made of: values, skills and the order of its attacks.
#include "tests/units/Field.h"

namespace {

constexpr int card = 801;

// A card with two skills in its order: the second one needs quality 2 and level 3.
tab_card_attribute_sysDataStruct plainCard() {
    // The card names its skills by id, so their records are stored along with it. The card itself
    // is only returned: the caller may change it and has to store it before making a unit.
    tables().skill_visual_effect.store({.id = 200001, .skill_sound_effect = "-1", .skill_hit_sound = "-1"});
    tables().skill_visual_effect.store(
        {.id = 200002, .level_demand = 3, .quality_demand = 2, .skill_sound_effect = "-1", .skill_hit_sound = "-1"});
    return {.id = card, .hero_resources = Field::figure, .hero_type = 1, .hero_heigth = 100, .hero_faceto = 1,
            .hero_skill_id2 = 200001, .hero_skill_id3 = 200002, .hero_skillrelease_rule = "3,2;2,2,3,9",
            .hero_hp = 1000, .physics_act = 100, .armor = 50, .voice_resource = "-1", .star_quene = card};
}

}  // namespace

// Blood and attack are sums of the card's value, growth by star times level, an addition for
// quality and one for the kind of monster. At level 5 the star gives 5 * 10 blood and 5 * 2
// attack.
TEST(Monster, GrowsByLevelKindAndStage) {
    struct Case { int level; bool boss; int hp, attack; };
    Field field(ArenaWar);
    tables().card_attribute_sys.store(plainCard());
    tables().card_star_sys.store({.id = card, .two_star_hp_grow = 10, .two_star_act_grow = 2});
    // The key is made of card and quality: 1000000 + 801 * 100 + 2 = 1080102.
    tables().card_quality_sys.store({.id = 1000000 + card * 100 + 2, .hero_add_4 = 7});
    // The rate of the level's stage counts for each level after the first, and the fraction is
    // cut: 12.9 + 4 * 1.5 = 18.9 gives 18, and 12.9 + 22 * 3 = 78.9 gives 78. At level 101 neither
    // rate applies, which leaves 12.
    tables().monster_addition.store({.id = 410011, .sub_type = 5, .base_value = 12.9f, .stage0 = 1.5f, .stage10 = 3});
    // A boss takes this record in place of the one above: 1000 more attack, and no 18 more blood.
    tables().monster_addition.store({.id = 410111, .sub_type = 1, .base_value = 1000});
    for (const auto& [level, boss, hp, attack] : {Case{5, false, 1000 + 50 + 18, 100 + 10 + 7},
                                                  {23, false, 1000 + 230 + 78, 100 + 46 + 7},
                                                  {101, false, 1000 + 1010 + 12, 100 + 202 + 7},
                                                  {5, true, 1000 + 50, 100 + 10 + 7 + 1000}}) {
        const auto& monster = *BaseSprite::createWithID(card, field.layer, false, 0,
                                                        {.isBoss = boss, .quality = 2, .star = 1, .level = level});
        EXPECT_EQ(monster.m_warData.hp, hp) << level;
        EXPECT_EQ(monster.m_warData.physicsAttack, attack) << level;
        EXPECT_EQ(monster.m_bloodBar->m_maximum, hp);
    }
}

TEST(Monster, IsAsStrongAsItsStageSays) {
    Field field(StageWar);
    tables().card_attribute_sys.store(plainCard());
    auto& stage = field.layer->m_checkpointData;
    stage.checkpoint_progress = 1;
    // Four different ratios, so that a mix-up of blood with attack or of boss with common monster
    // shows in the result. They are set before the units, whose values are reckoned when they are
    // made.
    stage.checkpoint_hp_ratio = 2, stage.checkpoint_act_ratio = 3;
    stage.checkpoint_boss_hp_ratio = 4, stage.checkpoint_boss_act_ratio = 5;
    for (const auto& [boss, hp, attack] : {std::tuple(false, 2000, 300), {true, 4000, 500}}) {
        const auto& monster = *BaseSprite::createWithID(card, field.layer, false, 0, {.isBoss = boss, .level = 1});
        EXPECT_EQ(monster.m_warData.hp, hp);
        EXPECT_EQ(monster.m_warData.physicsAttack, attack);
    }
}

TEST(Skills, UnlockByQualityAndGrowWithTheUnit) {
    Field field;
    tables().card_attribute_sys.store(plainCard());
    // Level 8 is enough for both skills, so quality alone decides whether slot 2 is filled.
    const auto made = [&](int quality) -> BaseSprite& {
        return *BaseSprite::createWithID(card, field.layer, false, 0, {.quality = quality, .level = 8});
    };
    EXPECT_TRUE(made(1).m_skillActions[1] && !made(1).m_skillActions[2]);
    EXPECT_TRUE(made(2).m_skillActions[2]);

    // Its level counts in the damage: 8 + 1 - 3.
    tables().skill_effect.store({.id = 70, .skill_demage_type = 1, .skill_effect_type = Damage,
                                 .skill_add_parameter = 1, .skill_upgrade_effect = 10});
    // This takes the place of the record that plainCard stored under the same id, and has to be
    // there before the monster is made.
    tables().skill_visual_effect.store({.id = 200002, .level_demand = 3, .target_type = 3, .skill_range = -1,
                                        .skill_sound_effect = "-1", .skill_hit_sound = "-1",
                                        .skill_effect_id = "70"});
    auto& target = field.ours();
    auto& monster = made(2);
    field.layer->add(monster);
    // The draws are fixed just before the blow, so that chance cannot change the damage.
    field.dice({9999, 0});
    monster.m_skillActions[2]->runSkill(&target);
    // Skill level 6 times 10.
    EXPECT_EQ(target.m_bloodBar->m_hp, 1000 - 60);
}

// Their records name none.
TEST(Skills, OfTheTutorialsHeroesHaveNoLevel) {
    Field field(StoryWar);
    tables().card_attribute_sys.store(plainCard());
    // With a level of its own the skill would add 100 for each one. Only the base damage of 5 may
    // arrive, although the hero is at level 8.
    tables().skill_effect.store({.id = 70, .skill_demage_type = 1, .skill_effect_type = Damage, .skill_base_damage = 5,
                                 .skill_add_parameter = 1, .skill_upgrade_effect = 100});
    tables().skill_visual_effect.store({.id = 200001, .target_type = 3, .skill_range = -1, .skill_sound_effect = "-1",
                                        .skill_hit_sound = "-1", .skill_effect_id = "70"});
    auto& target = field.enemy();
    auto& hero = *BaseSprite::createWithID(card, field.layer, true, 0, {.level = 8});
    field.layer->add(hero);
    field.dice({9999, 0});
    hero.m_skillActions[1]->runSkill(&target);
    EXPECT_EQ(target.m_bloodBar->m_hp, 1000 - 5);
}

TEST(Opponent, WearsItsOwnEquipment) {
    Field field;
    tables().card_attribute_sys.store(plainCard());
    AccountHero_ST hero;
    hero.m_cardId = card;
    hero.m_level = 10;
    // Attack, blood, and something that fights know nothing of.
    tables().equipbase_sys.store({.id = 300001, .equip_attribute = "4;6;7", .equip_4 = "20,1.5", .equip_6 = "100,0",
                                  .equip_7 = "5,1"});
    AccountEquip_ST sword;
    sword.configId = 300001;
    sword.level = 3;
    hero.m_equipList = {sword, sword};
    // The unit below is made without values of its own, so level and equipment come from this
    // list, found by the card.
    field.layer->m_opponent.m_heroList = {hero};
    const auto& unit = *BaseSprite::createWithID(card, field.layer, false, 0);
    EXPECT_EQ(unit.m_warData.level, 10);
    // The fraction is cut after each sword: 24.5 becomes 24, and 24 + 24.5 = 48.5 becomes 48.
    // Adding both first would give 49.
    EXPECT_EQ(unit.m_warData.physicsAttack, 100 + 48);  // 24.5, then 48.5
    EXPECT_EQ(unit.m_warData.hp, 1200);
}

TEST(Summon, HasWhatItIsGiven) {
    Field field;
    tables().card_attribute_sys.store(plainCard());
    const auto& unit = *BaseSprite::createWithID(card, field.layer, true, 5, true, 2, 70, 400, 3);
    // The blood and magic given in the call replace those of the card, and the card's attack of
    // 100 does not count.
    EXPECT_EQ(unit.m_warData.hp, 400);
    EXPECT_EQ(unit.m_warData.magicStrength, 70);
    EXPECT_EQ(unit.m_warData.physicsAttack, 0);
}

// Armour for its side by the skill's level, and less attack for all opponents.
static tab_card_attribute_sysDataStruct cardWithAuras() {
    constexpr int passive = 2, ownSide = 2, opponents = 3;
    tables().skill_effect.store({.id = 71, .skill_sub_type = passive, .skill_effect_type = Armour, .skill_add_parameter = 1,
                                 .skill_upgrade_effect = 10});
    tables().skill_effect.store({.id = 72, .skill_sub_type = passive, .skill_effect_type = PhysicalAttack,
                                 .skill_base_damage = 30, .skill_add_parameter = 1});
    // From here on the local card hides the constant of the same name.
    auto card = plainCard();
    card.hero_skill_id3 = 200003;
    card.hero_skill_id4 = 200004;
    // Both skills are open from level 1, so the level of the aura equals that of its owner: 2 + 1
    // - 1 = 2 at level 2.
    for (const auto& [id, target, effect] : {std::tuple(200003, ownSide, "71"), {200004, opponents, "72"}})
        tables().skill_visual_effect.store({.id = id, .level_demand = 1, .target_type = target, .skill_sound_effect = "-1",
                                            .skill_hit_sound = "-1", .skill_effect_id = effect});
    return card;
}

TEST(Auras, LastAsLongAsTheirOwner) {
    Field field;
    tables().card_attribute_sys.store(cardWithAuras());
    auto& friendly = field.enemy({.armor = 100});
    auto& foe = field.ours({.physicsAttack = 100});
    auto& owner = *BaseSprite::createWithID(card, field.layer, false, 0, {.level = 2});
    field.layer->add(owner);
    // The auras begin with this call and reach those already on the field. The owner fights on the
    // enemy's side, so field.enemy() made its friend and field.ours() its foe.
    owner.warStart();
    // 100 + 2 * 10 for the friend; the foe loses the fixed 30.
    EXPECT_EQ(friendly.m_warData.armor, 120);
    EXPECT_EQ(foe.m_warData.physicsAttack, 70);

    // Who comes back with new values gets them again.
    field.effect(friendly, friendly, {.skill_effect_type = Relive, .skill_effect_time = 1000});
    // The revived one starts with an armour of 0, and the 20 of the aura come on top.
    EXPECT_EQ(friendly.m_warData.armor, 20);
    owner.warBloodEmpty();
    EXPECT_EQ(foe.m_warData.physicsAttack, 100);
}

// Whoever came, went or was under another effect meanwhile.
TEST(Auras, TakeOnlyWhatTheyGave) {
    Field field;
    tables().card_attribute_sys.store(cardWithAuras());
    auto& friendly = field.enemy({.armor = 100});
    auto& banished = field.ours({.physicsAttack = 100});
    auto& owner = *BaseSprite::createWithID(card, field.layer, false, 0, {.level = 2});
    field.layer->add(owner);
    owner.warStart();
    // It enters after the auras have begun and must get its share all the same.
    field.layer->initSummonHero(friendly.m_cardId, false, 1000, 1, 50, 400, {360, 700}, 1);
    const BaseSprite& summon = *field.enemies().back();
    EXPECT_EQ(summon.m_warData.armor, 20);
    constexpr int harm = 3;
    field.effect(owner, friendly, {.skill_sub_type = harm, .skill_effect_type = Armour, .skill_effect_time = 1000,
                                   .self_act_parameter = 0.5f});
    // The factor works on the sum: (100 + 20) * 0.5 = 60.
    EXPECT_EQ(friendly.m_warData.armor, 60);
    field.effect(owner, banished, {.skill_effect_type = Banishment, .skill_effect_time = 1000});

    owner.warBloodEmpty();
    // The aura is taken out from under the factor: 100 * 0.5 = 50. Taking 20 from the 60 would
    // leave 40, and too much armour once the harm ends.
    EXPECT_EQ(friendly.m_warData.armor, 50);
    // Harm and banishment both end after 1000 ms. Then each must have its first value again, also
    // the one that was away when the owner died.
    field.wait(1.1f);
    EXPECT_EQ(summon.m_warData.armor, 0);
    EXPECT_EQ(friendly.m_warData.armor, 100);
    EXPECT_EQ(banished.m_warData.physicsAttack, 100);
}

TEST(Auras, AreThoseOfTheUnitItself) {
    Field field(StageWar);
    tables().card_attribute_sys.store(cardWithAuras());
    auto& monster = *BaseSprite::createWithID(card, field.layer, false, 0, {.level = 1});
    BaseSprite::createWithID(card, field.layer, false, 1, {.level = 50});  // its like, and stronger
    auto& friendly = field.enemy();
    field.layer->add(monster);
    monster.warStart();
    // Its own level 1 gives 10. If the level were looked up by the card, the other unit could make
    // it 500.
    EXPECT_EQ(friendly.m_warData.armor, 10);

    Cmd::EnterDevil_Response team;
    Cmd::Hero& hired = *team.add_hlist();
    hired.set_id(card);
    hired.set_tid(card);
    // Here the skill levels come from the team's record. It must be in the account, and the stage
    // type set, before the hero is made.
    for (int skill = 0; skill < 6; ++skill) hired.add_list()->set_level(4);
    account().initThroneEnterDataFromNet(team);
    field.layer->m_checkpointType = ThroneStage;
    auto& hero = *BaseSprite::createWithID(card, field.layer, true, 0);
    auto& ally = field.ours();
    field.layer->add(hero);
    hero.warStart();
    // Skill level 4 times 10, on an armour of 0.
    EXPECT_EQ(ally.m_warData.armor, 40);
}
