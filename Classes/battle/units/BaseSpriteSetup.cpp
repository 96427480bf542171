// How a unit comes to be: from its card and its hero's record, or from what a monster or a summon is given.
#include "battle/units/BaseSprite.h"
#include "battle/units/skills/SkillAction.h"
#include "battle/units/skills/SkillActionManger.h"
#include "config/StrSplit.h"
#include "engine/sound.h"

// Runs last, because init reads the card, the layer, the side and the summon's values that the two
// factories have filled in.
static BaseSprite* setUp(BaseSprite& unit) {
    unit.init();
    return &unit;
}

BaseSprite* BaseSprite::createWithID(int cardId, WarScenceLayer* layer, bool isOurSide, int index, bool isSummon,
                                     int attributeKind, int attributeValue, int hp, int level) {
    auto& unit = make<BaseSprite>();
    unit.m_cardId = cardId;
    unit.m_warLayer = layer;
    unit.m_isOurSide = isOurSide;
    unit.m_index = index;
    unit.m_isSummon = isSummon;
    // Kind 1 makes the value physicsAttack, kind 2 magicStrength; with another kind neither is set
    // (see initOwnWarData).
    unit.m_summonAttrType = attributeKind;
    unit.m_summonAttrValue = attributeValue;
    unit.m_summonHp = hp;
    unit.m_heroData.m_level = level;
    unit.m_isUseHeroData = !isOurSide;
    return setUp(unit);
}

BaseSprite* BaseSprite::createWithID(int cardId, WarScenceLayer* layer, bool isOurSide, int index,
                                     const CheckPoint_monsters_struct& monster) {
    auto& unit = make<BaseSprite>();
    unit.m_cardId = cardId;
    unit.m_warLayer = layer;
    unit.m_isOurSide = isOurSide;
    unit.m_index = index;
    unit.m_isBoss = monster.isBoss;
    unit.m_heroData.m_quality = monster.quality;
    unit.m_heroData.m_star = monster.star;
    unit.m_heroData.m_level = monster.level;
    unit.m_scale = monster.scale;
    return setUp(unit);
}

// The order matters. The record feeds the values and the skills, initBaseAction sets the head
// point that initBloodBar needs together with the hp, and face may mirror the blood bar, so that
// must exist by then.
bool BaseSprite::init() {
    m_cardData = tables().getConfigtab_card_attribute_sysDataST(m_cardId);
    m_resId = m_cardData.hero_resources;
    boundField(1090 - m_scale * float(m_cardData.hero_heigth) - 80);  // before some figures shrink

    initHeroRecord();
    initOwnWarData();
    initALLSkill();
    initHeroSkillAttackList();
    initBaseAction();
    initBloodBar();
    m_angerBar = make<AngerBar>(*this);
    // First the way the art looks, then the way the unit must look: face turns it only if the two
    // differ.
    m_isFaceRight = m_cardData.hero_faceto == 1;
    face(m_isOurSide);
    return true;
}

void BaseSprite::boundField(float height) {
    // A layer at x = -40 hides 40 on either side: at scale 1 the field then starts at 100 and is
    // 520 wide.
    const float unseen = std::max(0.f, -m_warLayer->position.x);  // on either side of a narrow phone
    m_warRect = {60 * m_scale + unseen, 190, 600 - 2 * unseen, height};
}

void BaseSprite::initHeroRecord() {
    if (m_isSummon) return;
    // Where no branch fills this list, the search below finds nothing and m_heroData keeps what
    // createWithID gave it.
    std::vector<AccountHero_ST> foreign;
    if (m_isOurSide && m_warLayer->m_warType == StageWar && m_warLayer->m_checkpointType == ThroneStage) {
        // This sends the hero's values through initEnemyHeroWarData instead of taking them from
        // the player state.
        m_isUseHeroData = true;
        foreign = account().getThroneEnterData().m_heroList;
    } else if (m_isOurSide && !isScripted()) {
        m_heroData = account().getHeroDataWithStringID(m_cardId);
        return;
    } else if (m_isUseHeroData && m_warLayer->m_warType == PrisonWar) {
        foreign = account().getPrisonEnterData().m_heroList;
    } else if (m_isUseHeroData && m_warLayer->m_warType == ArenaWar) {
        foreign = m_warLayer->m_opponent.m_heroList;
    }
    const auto hero = std::ranges::find(foreign, m_cardId, &AccountHero_ST::m_cardId);
    if (hero != foreign.end()) m_heroData = *hero;
}

// --- Skills

std::array<int, 7> BaseSprite::skillIds() const {
    const auto& card = m_cardData;
    return {card.hero_skill_id1, card.hero_skill_id2, card.hero_skill_id3, card.hero_skill_id4,
            card.hero_skill_id5, card.hero_skill_id6, card.hero_skill_id7};
}

void BaseSprite::initALLSkill() {
    const auto ids = skillIds();
    for (size_t slot = 0; slot < 7; ++slot) {
        if (ids[slot] < 1) continue;
        const auto skill = tables().getConfigtab_skill_visual_effectDataST(ids[slot]);
        if (m_heroData.m_quality < skill.quality_demand) continue;
        // Must come before skillLevel, which reads level_demand from this entry. A slot passed
        // over above gets no action, which is why users of m_skillActions test it first.
        m_skillDatas[slot] = skill;
        SkillActionManger::loadSkill(skill.id);
        m_skillActions[slot] = SkillAction::createWithID(ids[slot]);
        m_skillActions[slot]->setSkillData(this, m_warLayer, skillLevel(int(slot)));
    }
}

int BaseSprite::skillLevel(int slot) const {
    // At level 30 with a level_demand of 21, the most is 10. An own hero's stored 8 stays 8, but a
    // stored 12 drops to 1. An opponent with a record keeps its stored level uncapped, and a
    // monster gets the 10.
    const int own = m_heroData.m_skillLevel[slot];
    const int most = m_heroData.m_level + 1 - m_skillDatas[size_t(slot)].level_demand;
    if (m_isSummon) return m_heroData.m_level;
    if (m_isOurSide) return own > most ? 1 : own;
    return m_isUseHeroData ? own : most;
}

void BaseSprite::initHeroSkillAttackList() {
    // The rule counts skills from 1, the slots count from 0: number 3 gives slot 2. A number out
    // of range, or a slot without an action, gives -1. A summon gets slot 1 whatever the number.
    m_attackOrder = {m_cardData.hero_skillrelease_rule, [this](int number) {
        if (m_isSummon) return 1;
        return number >= 1 && number <= 7 && m_skillActions[size_t(number - 1)] ? number - 1 : -1;
    }};
}

// --- Looks

void BaseSprite::initBaseAction() {
    if (m_cardData.voice_resource != "-1") Sound::preload("sound/skillsound/" + m_cardData.voice_resource);
    if (m_resId == LargeBoss) Sound::preload("sound/dragon_move.wav");
    // These sizes replace the scale a monster was given, and must be set before makeFigure and
    // initAllPoint use it.
    if (m_resId == BroodMother || m_resId == SmallOne) m_scale = 0.9f;
    if (m_resId == LargeBoss) m_scale = 1.3f;
    m_armature = makeFigure(m_resId);
    initAllPoint();
}

Figure* BaseSprite::makeFigure(int resource) {
    SkillActionManger::loadSprite(resource);
    auto& figure = make<Figure>(std::to_string(resource));
    figure.onEvent = [this](const Figure::Event& event) { onFrameEvent(event); };
    figure.scale = m_scale;
    if (resource == LargeBoss) figure.position.y = -320;  // it hangs below its place
    add(figure);
    return &figure;
}

void BaseSprite::initAllPoint() {
    // A card height of 200 at scale 0.9 puts the head at 180 and the middle at 65.
    const float height = float(m_cardData.hero_heigth) * m_scale;
    m_headPoint = {0, height};
    m_middlePoint = {0, height * 0.5f - 25};
    if (m_resId == LargeBoss) {
        m_headPoint = {};
        m_middlePoint = {0, -180};
    }
    size_t slot = 0;
    for (const std::string& piece : StrSplit::split(m_cardData.skill_track_coor, ";")) {
        const auto numbers = StrSplit::split(piece, ",");
        // "10,20;5;30,40" fills slots 0 and 2: a piece with fewer than two numbers leaves its slot
        // alone but still uses it up, so later points keep their places.
        if (slot < m_skillPoints.size() && numbers.size() >= 2)
            m_skillPoints[slot] = m_armature->position +
                Point{float(std::atoi(numbers[0].c_str())), float(std::atoi(numbers[1].c_str()))} * m_scale;
        ++slot;
    }
}

void BaseSprite::initBloodBar() {
    auto& bar = make<BloodBar>(*this, m_ownData.hp);
    bar.position = m_headPoint + Point{0, 15};
    add(bar);
    m_bloodBar = bar;
}

void BaseSprite::showWhoIsBehind() {
    const float height = m_headPoint.y;
    // With the head at 200 and the unit at (300, 250), the box spans x from 220 to 380 and y from
    // 250 to 450. An opponent with a greater y whose middle lies inside makes the unit fade to
    // 182.
    const Box figure{position.x - height * 0.4f, position.y, height * 0.8f, height};
    const bool hides = std::ranges::any_of(living(true), [&](BaseSprite* unit) {
        return unit->position.y > position.y && figure.contains(unit->middle());
    });
    const int opacity = hides ? 182 : 255;
    if (m_armature->opacity != opacity) m_armature->run(opacityTo(opacity, 0.2f));
}

void BaseSprite::initSpecialResouce() {
    if (m_resId == LargeBoss) return;
    auto& aura = make<Figure>("tx_bossgh");
    aura.scale = m_scale;
    add(aura, -2);
    aura.play("play");
    m_pictures.add(aura);
    m_bossAura = aura;
}

// --- Facing

void BaseSprite::setFaceByX(float x) { face(x > position.x || (x == position.x && m_isOurSide)); }

void BaseSprite::face(bool right) {
    if (m_isFaceRight != right) turnRound(right);
}

// Mirrors the unit where its art looks the other way. Its bar, and pictures with a right way round, are mirrored back.
void BaseSprite::turnRound(bool right) {
    m_isFaceRight = right;
    scale.x = m_bloodBar->scale.x = isMirrored() ? -1 : 1;
    m_pictures.mirrorBuffs(isMirrored());
}
