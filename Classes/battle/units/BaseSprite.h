#pragma once

#include "battle/scene/Box2dSprite.h"
#include "battle/scene/WarScenceLayer.h"
#include "battle/units/AngerBar.h"
#include "battle/units/AttackOrder.h"
#include "battle/units/BloodBar.h"
#include "battle/units/EffectStates.h"
#include "battle/units/PlayerOrder.h"
#include "battle/units/Specials.h"
#include "battle/units/StandingPlace.h"
#include "battle/units/UnitPictures.h"
#include "config/LocalDataManger.h"
#include "config/rules/PassiveSkills.h"
#include "engine/figure.h"
#include "state/Records.h"
#include "state/Shorthand.h"

#include <array>
#include <map>
#include <variant>

class b2Fixture;
class SkillAction;

using PassiveExtraAttrDataST = rules::PassiveSums;

// One effect of a skill as it reaches a unit.
struct SkillEffect {
    BaseSprite* caster;  // Link<BaseSprite> in whatever works on after this call
    tab_skill_effectDataStruct row;
    int level;  // of the skill
    tab_skill_visual_effectDataStruct skill;
    Point position;  // where the skill struck
    int damageTotal;

    float seconds() const { return float(row.skill_effect_time) / 1000; }
};

// One fighter: a hero, an opponent, a monster or a summon. Once started it fights by itself.
//
// The battle creates it, places it, adds it to the field and to a side, listens to its death, and starts it.
class BaseSprite : public Box2dSprite {
public:
    // A hero of the player, an opponent with a hero's record, or a summon. The summon's value is its physical attack
    // (kind 1) or its magic strength (2).
    static BaseSprite* createWithID(int cardId, WarScenceLayer* layer, bool isOurSide, int index, bool isSummon = false,
                                    int attributeKind = 0, int attributeValue = 0, int hp = 0, int level = 1);
    // A monster of a stage.
    static BaseSprite* createWithID(int cardId, WarScenceLayer* layer, bool isOurSide, int index,
                                    const CheckPoint_monsters_struct& monster);
    bool init() override;

    // --- where it is, and whether it fights
    bool isFighting() const { return !m_isDie; }
    Point targetPoint() const { return position - Point{0, m_resId == LargeBoss ? 180.f : 0.f}; }  // where others aim
    Point middle() const { return position + m_middlePoint; }
    bool isHeldStill() const { return m_isPauseState || m_isDash || m_isPauseGrey || paused; }  // its figure is
    void setFaceByX(float x);
    void setFaceRight() { face(true); }
    void setFaceLeft() { face(false); }

    // --- the fight (BaseSpriteFight.cpp)
    void warStart();  // also at the start of each further wave
    void warEnd();    // called again until it takes effect
    void fightFromHere();  // in a new physics world, where it stands
    void playRunActionWhenWarEnd() { playRunAction(); }
    void playStandActionWhenWarEnd();
    void Attack() override;  // its range sensor has met the target
    void onEnemyDie(const std::string& name, Object* unit);
    void playStandAction();
    bool isScripted() const { return m_warLayer && m_warLayer->m_warType == StoryWar; }  // no hero of the player
    bool isPlayingMagicSkill() const { return m_attackState == Casting && m_actionState == Magic; }

    // --- orders of the player (BaseSpriteWalk.cpp)
    void touchMoveToPosition(Point point);
    void touchMoveToSprite(BaseSprite* unit);
    PlayerOrder m_order;

    // --- its card on the screen and the anger skill (BaseSpriteMagic.cpp)
    void setAngerSliderUI(Widget* bar);
    void setBloodSliderUI(Widget* bar) { m_bloodBar->setBloodSlider(bar); }
    void setBossBloodSliderUI(Widget* bar) { m_bloodBar->setBossBloodSlider(bar); }
    void setMagic01Button(Button* button);  // m_skillButtonStars and m_skillButtonFrame come first
    void showSkillBtnUsedplayStart();       // the anger skill is ready
    void unShowSkillBtnUsed();
    void playSkill(bool fromButton);
    void playMagic01Action();               // in any case
    void initSpecialResouce();              // the aura of a boss

    // --- death (BaseSpriteDeath.cpp). Who listens again is called once, by the later call
    template <class T>
    void registerBloodEmptyEventListen(T* listener, void (T::*died)(const std::string& name, Object* unit)) {
        listenToDeath(listener, {listener, died});
    }
    void unRegisterBloodEmptyEventListen(Object* listener);
    void warBloodEmpty();
    void cleanUnusualState(bool reload);    // ends all that effects have done to it; reload: its values, too

    // --- standing still (BaseSpritePause.cpp), with its skills and all pictures on it
    void pauseHero(int casterCardId);       // greys all but that hero and those who cast; 0: stops everything
    void resumeHero();

    // --- what skills do to it
    // The door for every effect, and the table of all kinds (BaseSpriteEffects.cpp)
    void skillEffect(BaseSprite* caster, int effectId, int level, const tab_skill_visual_effectDataStruct& skill,
                     Point place, int damageTotal);

    // Damage (BaseSpriteDamage.cpp). All of it is computed by the unit that is hit
    float getAttackValue(const HeroWarData_ST& attacker, const tab_skill_effectDataStruct& row, int level) const;
    float getBaoJiRate(const HeroWarData_ST& attacker) const;             // chance of a critical hit, 0 to 1
    bool isMingZhong(const HeroWarData_ST& attacker, int skillId) const;  // does it hit? One roll
    bool isPlaySkillEffect(int probability, int baseLevel) const;         // does the effect work? One roll
    bool isNoAttack(int damageType) const;                                // immune
    int getOffsetAttackSub(int damage);                                   // what shield and protection let through

    enum ActionState { None = -1, Stand = 1, Run, AttackPlaying, Hited, Magic, Die, Character, WarOver };
    enum AttackState { Casting = 1, Landed, Waiting };  // Landed: its skill has struck, nothing can stop it any more
    enum Movement { Walk, KnockedBack };                // tags of the actions that move it

    // --- who it is
    Link<WarScenceLayer> m_warLayer;
    int m_cardId = 0, m_resId = 0;
    int m_index = 0;        // in its side
    int m_positionKey = 0;  // (index + 1) * 10 + side; 0 until it has fought, and of a summon
    bool m_isOurSide = true, m_isSummon = false, m_isBoss = false;
    tab_card_attribute_sysDataStruct m_cardData;  // of another card while it is transformed
    AccountHero_ST m_heroData;
    HeroWarData_ST m_ownData;  // what it is worth by itself
    HeroWarData_ST m_warData;  // in force: its own, with the auras of others and with all that effects change
    void reckonValues();       // after each change of its own

    // --- how it looks
    Link<Figure> m_armature;
    Link<BloodBar> m_bloodBar;
    Hold<AngerBar> m_angerBar;
    float m_scale = 1;
    Point m_headPoint, m_middlePoint;     // from its feet
    std::array<Point, 7> m_skillPoints;   // where each skill leaves it
    bool m_isFaceRight = true;
    bool isMirrored() const { return m_isFaceRight != (m_cardData.hero_faceto == 1); }
    void showWhoIsBehind();               // through its figure
    UnitPictures m_pictures{*this};
    Link<Widget> m_skillButton, m_skillButtonStars, m_skillButtonFrame;

    // --- what it does
    bool m_isDie = false;         // out of the fight: dead, or held out by an effect
    bool m_isCanAction = true;    // may take orders and cast
    bool m_isPauseState = false;  // frozen by an effect
    bool m_isHold = false;        // searches no new target
    bool m_isDash = false;        // a skill moves it, and its figure stands still
    bool m_isChangeBody = false;
    int m_actionState = None, m_attackState = -1;
    Link<BaseSprite> m_attackTarget;
    Point m_moveToPoint;
    Box m_warRect;                // where it may be sent
    EffectStates m_skillEffectState{*this};
    int m_shieldValue = 0;

    // --- its skills: 0 the anger skill, 1 the normal attack, 6 the attack of a transformed unit
    std::array<Link<SkillAction>, 7> m_skillActions;  // null: none, or locked
    std::array<tab_skill_visual_effectDataStruct, 7> m_skillDatas;
    int m_curSkillIndex = 1;
    int m_attackRangeType = 0;

    // --- in the physics world
    Link<b2Fixture> m_rangeFixture;
    std::map<const Box2dSprite*, Link<b2Fixture>> m_attackerFixtures;  // marks on it, by attacker
    void removeFixtureOf(const Box2dSprite* attacker);

private:
    // Set-up (BaseSpriteSetup.cpp)
    void boundField(float height);
    void initHeroRecord();
    std::array<int, 7> skillIds() const;
    void initALLSkill();
    int skillLevel(int slot) const;
    void initHeroSkillAttackList();
    void initBaseAction();
    Figure* makeFigure(int resource);
    void initAllPoint();
    void initBloodBar();
    void face(bool right);
    void turnRound(bool right);

    // Values (BaseSpriteValues.cpp)
    void initOwnWarData();
    void initEnemyHeroWarData();
    void addPassiveSkills();
    Units living(bool opponents) const;
    void reckonAllValues() const;
    void updateOtherHeroExtraPassiveAttr();

    // The fight
    void comeIn();
    void warStartCallBack();
    void castStageSkill();
    void findAttackTarget();
    void standAndSearch(int ms);
    void lockAttackTarget(BaseSprite* unit);
    void unLockAttackTarget();
    void stopCurAction();
    void pursueAttack();
    void attackTarget();
    void addFixtureToAttackTarget();
    void removeTargetFixture();
    void initBox2dBodyWithAttackRange();
    void changeAttackRange();
    void playAttackAction();
    void onFrameEvent(const Figure::Event& event);
    void frameAttackStart();
    void frameAttackEnd(int delay = -1);  // goes on with the fight: after its attack interval, or 0: at once
    void playRunAction();
    void playHitedAction();
    void playCharcterAction();
    void play(ActionState state, const std::string& movement);
    bool isWarOver() const { return !m_warLayer || m_warLayer->m_isWarLocked; }
    bool hasTarget() const { return m_attackTarget && m_attackTarget->isFighting(); }

    // Walking
    void walk(Point goal, int speed, Call<void()> arrived);
    void moveToPosition(Point point, Call<void()> arrived);
    void moveToCallBack();
    void moveToTiledPoint();
    void moveToTiledPointEnd();
    void obey(bool attack);
    void endOrder();

    // The anger skill
    void onFrameSkillBtnEvent(const Figure::Event& event);
    void showSkillBtnUsed();
    void magic01Start();
    void magic01End();
    void endCutIn();

    // Death
    void listenToDeath(Object* listener, Call<void(const std::string&, Object*)> died);
    void onSummonOwnerDie(const std::string& name, Object* unit);
    void playDieAction();
    void dieActionEnd();
    void removeSkillExtra();

    // Standing still
    void wakeFromGrey();
    void tint(Colour colour);

    // Damage
    void skillEffectNomal(const SkillEffect& effect);
    bool takeHit(BaseSprite* attacker, int damage, int damageType, bool critical);  // answers whether it lost blood
    void loseBlood(BaseSprite* attacker, int damage, bool critical);

    // Effects at once
    void skillEffect2Repelling(const SkillEffect& effect);
    void skillEffect10PhysicalBaoJi(const SkillEffect& effect);
    void skillEffect18Hemophagia(const SkillEffect& effect);
    void skillEffect41Summon(const SkillEffect& effect);
    void skillEffect42Relive(const SkillEffect& effect);
    void removeRelive();
    void rise();
    void skillEffect43ChangeBody(const SkillEffect& effect);
    void removeChangeBody();
    void cleanChangeBody();
    void initChangeBodyData(int cardId);

    // Effects for a time
    void lay(const SkillEffect& effect, int value, EffectEnds ends = {});
    void repeat(const SkillEffect& effect, int value, std::function<void()> step);
    using WarValue = std::variant<int HeroWarData_ST::*, float HeroWarData_ST::*>;
    void change(const SkillEffect& effect, WarValue value, const char* up = nullptr, const char* down = nullptr);
    void skillEffect3Poison(const SkillEffect& effect);
    void skillEffect9Life(const SkillEffect& effect);
    void skillEffect31SubAttack(const SkillEffect& effect);
    void skillEffect32SaintShield(const SkillEffect& effect);
    void skillEffect44TimeAttack(const SkillEffect& effect);
    void neverHarmed(const SkillEffect& effect);

    // Control (BaseSpriteControl.cpp)
    void skillEffect1Dizziness(const SkillEffect& effect);
    void skillEffect5Silence(const SkillEffect& effect);
    void skillEffect34Ice(const SkillEffect& effect);
    void skillEffect35Frightened(const SkillEffect& effect);
    void skillEffect39Fetter(const SkillEffect& effect);
    void updateFrightened(float seconds);
    bool seize();                     // answers whether a cast was lost
    bool breakSkillActionForSkill();  // the same

    struct ValueChange {
        WarValue value;
        float share;  // of the value: so much more
        void applyTo(HeroWarData_ST& values) const;
    };
    std::map<int, ValueChange> m_valueChanges;  // by kind of effect
    bool m_isRemade = false;                    // it has risen or changed its body since the wave began

    bool m_isUseHeroData = false;  // its values come from a hero's record
    bool m_isDead = false;         // for good, not only out of the fight
    bool m_isWarEnd = false;
    bool m_isPauseGrey = false;
    bool m_isSkillBtnAppear = false;
    int m_summonAttrType = 0, m_summonAttrValue = 0, m_summonHp = 0;
    Link<BaseSprite> m_summonOwner;
    int m_summonCardId = 0, m_summonTurn = 0;  // of the latest summon it called

    AttackOrder m_attackOrder;
    StandingPlace m_place;

    struct DeathListener {
        Link<Object> listener;
        Call<void(const std::string&, Object*)> died;
    };
    std::vector<DeathListener> m_bloodEmptyListeners;

    Link<Figure> m_skillButtonEffect, m_bossAura;

    float m_subAttackFactor = 1;
    int64_t m_lastRepelTime = 0;
    int m_lastRepelDistance = 0;
    enum ReliveState { NeverDied, PlaysDead, HasRisen } m_reliveState = NeverDied;
    tab_skill_effectDataStruct m_reliveLifeData;
    int m_reliveLevel = 0;
    std::string m_reliveAnimation;
    Link<Figure> m_originalArmature;  // while it is transformed
};
