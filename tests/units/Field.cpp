/*
 * Builds a battlefield that a test controls to the frame. The constructor starts the engine,
 * empties the skill tables, opens a battle with no heroes and replaces the figures by ones with
 * known events. Units then come in through the game's own summoning. Blows and skills become table
 * rows with fresh ids before the game's code is called with those ids, so a test describes a row
 * and the real rules carry it out. The destructor leaves the battle before it unloads the scene.
 */
#include "tests/units/Field.h"

#include "battle/units/skills/SkillActionManger.h"
#include "engine/files.h"
#include "engine/stage.h"
#include "ui/UIOpenManager.h"

#include <filesystem>
#include <unistd.h>

const tab_skill_effectDataStruct Field::tenPoints{
    .skill_demage_type = 1, .skill_effect_type = Damage, .skill_base_damage = 10, .skill_add_parameter = 1};

// Figures whose events come when the tests expect them, whatever the package shows.
static void loadFigures() {
    // The number before an event is its place within the movement, so in Magic01 playEnd (54)
    // comes before magic01End (104). Tests wait for these moments: change a number here and their
    // waits may fall on the wrong side of it.
    const std::pair<const char*, const char*> files[] = {
        {"blade.json",
         R"({"names": ["blade"], "size": [100, 100], "movements": [{"name": "play", "length": 60, "events":
            [[12, "attackStart"], [24, "attackStart"], [36, "attackStart"], [48, "attackEnd"]]}]})"},
        {"effect.json", R"({"names": ["field", "struck", "aura"], "size": [100, 100], "movements": [
            {"name": "play", "length": 30, "events": [[7, "attackStart"], [28, "attackEnd"]]},
            {"name": "play2", "length": 30, "events": [[7, "attackStart"], [28, "attackEnd"]]},
            {"name": "play01", "length": 30, "events": [[7, "attackStart"], [28, "attackEnd"]]},
            {"name": "play02", "length": 30, "loop": true, "events": [[7, "attackStart"], [28, "attackEnd"]]}]})"},
        {"fighter.json", R"({"names": ["1002", "1501"], "size": [100, 150], "movements": [
            {"name": "Stand", "length": 80, "loop": true}, {"name": "Run", "length": 32, "loop": true},
            {"name": "Hited", "length": 20, "events": [[18, "hitedEnd"]]},
            {"name": "Magic01", "length": 108, "events": [[54, "playEnd"], [104, "magic01End"]]},
            {"name": "Attack", "length": 42, "events": [[24, "attackStart"], [40, "attackEnd"]]},
            {"name": "Die", "length": 48, "events": [[46, "dieEnd"]]}, {"name": "Character", "length": 60, "loop": true}]})"}};
    for (const auto& [name, text] : files) {
        // The same bare name is written here and read back below behind the writable folder, with
        // no separator added between the two.
        Files::write(name, text);
        Figure::load("", "", Files::writableFolder() + name);
    }
}

std::string Field::folder() {
    // The process id keeps test programs that run side by side out of each other's files. Fields
    // within one process share the folder, and creating it again does no harm.
    const auto path = std::filesystem::temp_directory_path() / ("field" + std::to_string(getpid()));
    std::filesystem::create_directories(path);
    return path;
}

Field::Field(int warType, uint32_t seed) : player({.packageFolder = PACKAGE_FOLDER, .writableFolder = folder()}) {
    player.seed(seed);
    tables().skill_effect.clear();
    tables().skill_visual_effect.clear();
    tables().skill_trajectory.clear();
    tables().monster_addition.clear();
    tables().skill_trajectory.store({.id = 1, .bullet_texture = "field", .speed = 900});
    // One opponent without heroes and a lineup of zeros, set before the battle is created from
    // them, leave both sides empty. The units come later through unit().
    account().m_arenaOpponents = {ArenaOpponentST()};
    std::ranges::fill(account().m_fightLineup, 0);
    layer = WarScenceLayer::createWarWithMapID(0, warType);
    Stage::add(layer.get());
    wait(0.2f);          // it starts
    layer->cancel("a team of nobody");
    // At speed 1 the waits of the tests agree with the times in the rows: an effect of 1000 ms is
    // over after wait(1.1f).
    Stage::setSpeed(1);  // it would run faster
    // The game's own loading has to come first. Done later, it could bring back figures with other
    // event times.
    for (int sprite : {figure, 1501}) SkillActionManger::loadSprite(sprite);
    loadFigures();       // over those
}
Field::~Field() {
    if (layer) layer->leave();
    UIOpenManager::shareUIOpenManager()->UnloadSceneRes(SceneWar);
    std::filesystem::remove_all(folder());
}

// A zero counts as not given for these four values, so a unit cannot be asked for with 0 blood: it
// gets 1000. The values are a copy, and the caller's stay as they were.
BaseSprite& Field::unit(bool ours, HeroWarData_ST values, Point place) {
    if (values.hp == 0) values.hp = 1000;
    if (values.level == 0) values.level = 1;
    if (values.moveSpeed == 0) values.moveSpeed = 200;
    if (values.attackInterval == 0) values.attackInterval = 1000;
    // Each unit has a card row of its own, from 901 on, so the speed or interval of one does not
    // change another.
    const int card = ++m_lastCard;
    tables().card_attribute_sys.store({.id = card, .hero_resources = figure, .hero_heigth = 130, .hero_faceto = 1,
                                       .energy_pool = 1000, .injured_conversion_factor = 0.5f,
                                       .attack_conversion_factor = 0.1f, .move_speed = values.moveSpeed,
                                       .attact_interval = values.attackInterval, .voice_resource = "-1"});
    layer->m_isWarLocked = true;  // it must not begin to fight
    layer->initSummonHero(card, ours, 1e6f, 1, values.physicsAttack, values.hp, place, values.level);
    layer->m_isWarLocked = false;
    BaseSprite& unit = *(ours ? layer->getOurHeroVector() : layer->getEnemyHeroVector()).back();
    // Written after the summoning, which is told only attack, blood and level. reckonValues() must
    // follow, or the values in use would not yet show armour, evade and the rest.
    unit.m_ownData = values;
    unit.reckonValues();
    // Index 5 gives 61 on our side and 60 on the other, so no two units share a key.
    unit.m_positionKey = (unit.m_index + 1) * 10 + ours;
    unit.m_isHold = true;
    unit.m_attackRangeType = 1;
    unit.playStandAction();
    return unit;
}

void Field::effect(BaseSprite& caster, BaseSprite& unit, const tab_skill_effectDataStruct& row, int level,
                   int skillId) {
    auto stored = row;
    // A fresh id for each call lets a test lay the same row twice, and the rows it passes need no
    // id.
    stored.id = ++m_lastRow;
    tables().skill_effect.store(stored);
    unit.skillEffect(&caster, stored.id, level, {.id = skillId}, caster.position, 0);
}

SkillAction& Field::give(BaseSprite& caster, int slot, tab_skill_visual_effectDataStruct skill,
                         const std::vector<tab_skill_effectDataStruct>& effects) {
    for (auto effect : effects) {
        effect.id = ++m_lastRow;
        tables().skill_effect.store(effect);
        // Ids already in the list stay in front and must end with a comma, or "7" and a new 1
        // would run together as 71.
        skill.skill_effect_id += std::to_string(effect.id) + ",";
    }
    skill.skill_sound_effect = skill.skill_hit_sound = "-1";
    tables().skill_visual_effect.store(skill);
    caster.m_skillDatas[size_t(slot)] = skill;
    // The action is made from the id alone, so the row has to be in the table by now.
    caster.m_skillActions[size_t(slot)] = SkillAction::createWithID(skill.id);
    caster.m_skillActions[size_t(slot)]->setSkillData(&caster, layer, 1);
    return *caster.m_skillActions[size_t(slot)];
}

void Field::cast(BaseSprite& caster, BaseSprite& target, const tab_skill_visual_effectDataStruct& skill) {
    // A second cast with the same id uses the action in slot 0 again, and what the new row says
    // differently is ignored. Another id replaces that action.
    SkillAction* same = caster.m_skillActions[0];
    (same && same->data().id == skill.id ? *same : give(caster, 0, skill)).runSkill(&target);
}

Units Field::enemies() const {
    const Units side = layer->getEnemyHeroVector();
    return {side.begin() + 5, side.end()};  // the battle's own places are empty
}

std::string Field::words(const BaseSprite& unit) {
    std::string all;
    for (Node* line : unit.m_bloodBar->m_lines)
        if (line && !line->name.empty()) all += line->name + " ";
    return all;
}
