/*
 * Carries a skill from the chosen targets to the effects that land on them. createWithID sorts the
 * effects, and setSkillData must attach the skill to its caster before runSkill. From there
 * deliver sends bullets or plays hit pictures, and both ways lead through playHitedSkillAction to
 * playSkillEffect and landOn. Bullets, shells and figures go on after the call that made them, so
 * their next steps are tied to the skill by links and are dropped with it.
 */
#include "battle/units/skills/SkillAction.h"

#include "battle/units/BaseSprite.h"
#include "battle/units/skills/SkillRules.h"
#include "config/rules/EffectKind.h"
#include "config/StrSplit.h"
#include "engine/sound.h"

#include <ranges>

static void playSound(const std::string& name) {
    if (name != "-1") Sound::play("sound/skillsound/" + name);
}

SkillAction* SkillAction::createWithID(int skillId) {
    SkillAction& skill = skillRule(skillId).skill();
    skill.m_data = tables().getConfigtab_skill_visual_effectDataST(skillId);

    const auto effects = StrSplit::split(skill.m_data.skill_effect_id, ",");
    for (const std::string& text : std::views::reverse(effects)) {  // the last one lands first
        constexpr int passive = 2, own = 4, atOpponents = 3;
        const int id = std::atoi(text.c_str());
        const int type = tables().getConfigtab_skill_effectDataST(id).skill_sub_type;
        // Passive effects never enter the lists. A skill that has nothing else is left without
        // target effects, and runSkill then does nothing.
        if (type == passive) continue;
        // An effect of the type own is set apart for the caster only if the skill aims at
        // opponents; otherwise it lands on the targets like the rest.
        const bool forCaster = type == own && skill.m_data.target_type == atOpponents;
        (forCaster ? skill.m_selfEffects : skill.m_targetEffects).push_back(id);
    }
    return &skill;
}

void SkillAction::setSkillData(BaseSprite* caster, WarScenceLayer* layer, int skillLevel) {
    m_caster = caster;
    m_layer = layer;
    m_skillLevel = skillLevel;
    caster->add(this);
}

// A skill without target effects stops here, even if it has some for its caster. The damage sum
// starts from zero with each cast, as landOn hands it to every effect.
void SkillAction::runSkill(BaseSprite* target) {
    m_target = target;
    if (m_targetEffects.empty()) return;
    m_damageSum = 0;
    deliver(skillRule(m_data.id).whom(*this));
}

void SkillAction::deliver(const Units& targets) {
    // The caster's own effects land through strike or land; the bullets sent here bring only the
    // target effects.
    if (m_data.track_id < 1) strike(targets);
    else for (BaseSprite* unit : targets) createBullet(unit);
    playShockEffect();
}

// --- Landing

static bool takesEffects(const BaseSprite* unit) {
    // A banished unit counts even when it is not fighting, so effects can still reach it.
    return unit && (unit->isFighting() || unit->m_skillEffectState[Banishment]);
}

void SkillAction::strike(const Units& targets) {
    hitEach(targets);
    landOn(caster(), m_selfEffects, {});
}

void SkillAction::land(const Units& targets, Point place) {
    for (BaseSprite* unit : targets) playSkillEffect(unit, place);
    landOn(caster(), m_selfEffects, place);
}

void SkillAction::hitEach(const Units& targets) {
    for (BaseSprite* unit : targets)
        if (takesEffects(unit)) playHitedSkillAction(unit);
}

void SkillAction::playHitedSkillAction(BaseSprite* unit) {
    if (!unit) return;
    // A name this short is no figure, so there is no strike to wait for and the effects land at
    // once.
    if (m_data.skill_hit_resource.size() < 3) return playSkillEffect(unit);
    auto& figure = make<Figure>(m_data.skill_hit_resource);
    // The comparison flips the unit's own mirroring for DashBlow when the caster faces left: a
    // mirrored unit then gets an unmirrored picture, and an unmirrored one a mirrored picture.
    const bool mirrored = unit->isMirrored() != (m_data.id == DashBlow && !caster().m_isFaceRight);
    figure.scale = {mirrored ? -unit->m_scale : unit->m_scale, unit->m_scale};
    figure.position = m_data.skill_effect_location == 0 ? unit->m_headPoint
                    : m_data.skill_effect_location == 1 ? unit->m_middlePoint : Point();
    figure.onEvent = [skill = Link(this), unit = Link(unit)](const Figure::Event& event) {  // it may outlive the skill
        if (event.name == "attackStart" && skill) skill->playSkillEffect(unit);
        if (event.name == "attackEnd") event.figure.leave();
    };
    m_lastHit = figure;
    unit->add(figure, 10);
    unit->m_pictures.add(figure);
    figure.play("play");
}

void SkillAction::playSkillEffect(BaseSprite* unit, Point place) {
    // Asked again at the moment of landing, because a bullet or hit picture takes time and the
    // caster may have fallen, or the field been locked, since the cast.
    if (!takesEffects(unit) || !m_caster || !m_caster->isFighting() || !m_layer || m_layer->m_isWarLocked) return;
    playSound(m_data.skill_hit_sound);
    landOn(*unit, m_targetEffects, place);
}

void SkillAction::landOn(BaseSprite& unit, const std::vector<int>& effects, Point place) {
    // The zero point stands for no place given, and the caster's position takes its part.
    if (place == Point()) place = caster().position;
    for (int id : effects) unit.skillEffect(m_caster, id, m_skillLevel, m_data, place, m_damageSum);
}

// --- On the way

Point SkillAction::launchPoint(bool mirrored) const {
    // Anger skills start from point 0 whatever the current index is. Mirroring turns only x round:
    // an offset of (30, 50) becomes (-30, 50).
    const Point offset = caster().m_skillPoints[size_t(isAngerSkill(m_data.id) ? 0 : caster().m_curSkillIndex)];
    return caster().position + Point{mirrored ? -offset.x : offset.x, offset.y};
}

Point SkillAction::launchPoint() const { return launchPoint(caster().isMirrored()); }

void SkillAction::createBullet(BaseSprite* target, std::function<void(BaseSprite*)> landed, Aim aim, Point start) {
    if (!target || !target->isFighting()) return;
    if (!landed) landed = [this](BaseSprite* unit) { playHitedSkillAction(unit); };
    auto& bullet = make<SkillBullet>(caster(), *target, m_data.track_id, aim, Call<void(BaseSprite*)>(this, landed));
    playSound(m_data.skill_sound_effect);
    // The position has to be set before the turn, since wayToTarget measures from it. The move
    // starts last, when the bullet is on the field and known to the layer.
    bullet.position = start == Point() ? launchPoint() : start;
    if (!bullet.keepsHeading()) bullet.turnTowards(bullet.wayToTarget());
    m_layer->add(bullet, AboveAll);
    m_layer->addWarBullet(&bullet);
    bullet.bulletStartMove();
}

void SkillAction::createShell(const SkillArea& area, std::function<void(Point)> landed) {
    if (m_layer->m_isWarLocked) return;  // a blow that outlives the wave
    // Waves and thrown areas leave from the caster's launch point; the other kinds keep the start
    // that they were given.
    const bool fromCaster = area.kind == SkillArea::Wave || area.kind == SkillArea::Thrown;
    SkillArea sent = area;
    if (fromCaster) sent.start = launchPoint(!caster().m_isFaceRight);
    // Reckoned from the launch point, so it must follow the line above. From (100, 100) to (400,
    // 500) the way is (300, 400) and the direction (0.6, 0.8).
    if (area.kind == SkillArea::Thrown) sent.direction = (area.end - sent.start).unit();
    const auto touched = [this](BaseSprite* unit) { playHitedSkillAction(unit); };
    auto& shell = make<SkillShell>(caster(), sent, m_data.track_id, Call<void(BaseSprite*)>(this, touched),
                                   landed ? Call<void(Point)>(this, landed) : nullptr);
    playSound(m_data.skill_sound_effect);
    const bool isTrap = area.kind == SkillArea::Trap;
    if (!isTrap) shell.turnTowards(sent.direction);
    m_layer->add(shell, isTrap ? 0 : int(AboveAll));
    m_layer->addWarShell(&shell);
    shell.shellStartMove();
}

// --- On the field

void SkillAction::playOnField(const FieldPicture& picture, std::function<void(Figure&)> struck,
                              std::function<void()> ended) {
    if (picture.name.size() < 3) return;
    auto& figure = make<Figure>(picture.name);
    figure.position = picture.place;
    figure.rotation = picture.rotation;
    figure.scale = {picture.mirrored ? -1.f : 1.f, 1.f};
    // The layer is captured by itself, so that the figure can still fade and be removed when the
    // skill is gone.
    figure.onEvent = [skill = Link(this), layer = m_layer, struck, ended,
                      stays = picture.stays](const Figure::Event& event) {
        const bool isCast = skill && skill->m_caster;  // which can go first, in the same frame
        if (event.name == "attackStart" && isCast && struck) struck(event.figure);
        // As long as `stays` answers true the end of the movement is passed over, and it is asked
        // again at the next one. Without the skill or its caster nobody is asked and the figure
        // fades.
        if (event.name != "attackEnd" || (isCast && stays && stays())) return;
        Figure& fading = event.figure;
        fading.onEvent = nullptr;  // it may go on moving meanwhile
        fading.run(opacityTo(0, 0.5f), [layer, &fading] { layer->removeWarSkillArm(&fading); });
        // Called when the fading begins, not half a second later when the figure is removed.
        if (isCast && ended) ended();
    };
    m_layer->add(figure, picture.z);
    m_layer->addWarSkillArm(&figure);
    std::erase_if(m_skillArms, [](Figure* gone) { return !gone; });
    m_skillArms.push_back(figure);
    figure.play(picture.movement);
}

void SkillAction::removeSkillArm(Figure& figure) { m_layer->removeWarSkillArm(&figure); }

void SkillAction::playShockEffect() {
    if (m_data.shock_effect) m_layer->playShockEffect();
}

void SkillAction::removeAllArm() {
    cancelTimers();
    // The list is emptied before the walk, so nothing that a removal sets off can change it under
    // the loop.
    for (Figure* figure : std::exchange(m_skillArms, {}))
        if (figure && m_layer) removeSkillArm(*figure);
}

void SkillAction::removeExtras() {
    for (Node* extra : std::exchange(m_extras, {}))
        if (extra) extra->leave();
}

void SkillAction::pauseSkill(bool pause) {
    paused = pause;
    for (Node* extra : m_extras)
        if (extra) extra->paused = pause;
}
