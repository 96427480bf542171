#pragma once

#include "Cmds.pb.h"
#include "battle/scene/CheckPointMonsters.h"
#include "config/Tables.h"
#include "engine/figure.h"
#include "engine/widget.h"
#include "net/SocketReciveDelegate.h"
#include "state/PassiveAttributes.h"
#include "state/Records.h"

#include <map>

class BaseSprite;
class SkillAction;
class SkillBullet;
class SkillEffectAction;
class SkillShell;

enum WarType : int { StageWar, ArenaWar, StoryWar, PrisonWar, RevoltWar };

// Kinds of stages that the battle knows; others are fought like these.
enum CheckpointType : int { NormalStage = 1, WorldBossStage = 8, TowerStage = 10, ThroneStage = 13 };

using Units = std::vector<engine::Link<BaseSprite>>;  // may be kept: who is destroyed reads null

// One battle, from the walk onto the field to its result.
class WarScenceLayer : public engine::Node, public SocketReciveDelegate {
public:
    // id: the stage, the number of the arena opponent, or the row of the tutorial battle. Null without its layout.
    static WarScenceLayer* createWarWithMapID(int id, int warType);
    WarScenceLayer(int id, int warType) : m_warType(warType), m_mapID(id) {}
    bool init() override;
    void onEnter() override;
    void onExit() override;

    // --- what it is about
    const int m_warType, m_mapID;
    int m_checkpointType = 0;
    tab_checkpoints_sysDataStruct m_checkpointData;  // of a stage
    bool m_isWarLocked = true;                       // nobody fights: before a wave, after it, and when the battle is over
    bool m_isAutoFight = false;                      // own units cast by themselves and take no orders
    bool m_isBossFromTop = false;                    // the large boss is in this wave
    bool m_isWin = false;
    int m_worldBossDamage = 0;
    float m_bgmVolume = 0;

    // --- the sides (WarSides.cpp): five places, some of them null, then the summoned
    Units getOurHeroVector() const { return m_ourHeros; }
    Units getEnemyHeroVector() const { return m_enemyHeros; }
    Units getOurHeroVectorNoSpace() const { return living(m_ourHeros); }
    Units getEnemyHeroVectorNoSpace() const { return living(m_enemyHeros); }
    std::map<int, PassiveExtraAttrDataST> m_ourPassiveAttrs, m_enemyPassiveAttrs;  // auras in force, by the giver's key
    void initSummonHero(int cardId, bool isOurSide, float lifeTime, int attributeKind, int value, int hp, engine::Point position,
                        int level);
    int get_boos_id() const;  // the card of the stage's boss

    // --- the course (WarFlow.cpp)
    void gameWarStart();
    void gameWarEnd(bool win);
    void warSpriteDieCallBack(const std::string& name, engine::Object* unit);  // listens to the death of every unit
    void clearTargetForDie(int positionKey);  // who aims at that unit looks for another
    void removeDieSprite(BaseSprite* unit);   // after its death was shown
    void addWarBullet(SkillBullet* bullet);   // the lists of what flies and plays; add() puts it on the field
    void removeWarBullet(SkillBullet* bullet);
    void addWarShell(SkillShell* area);
    void removeWarShell(SkillShell* area);
    void addWarSkillArm(engine::Figure* figure);
    void removeWarSkillArm(engine::Figure* figure);
    void playShockEffect();
    void scenceBackToMainCity();

    // --- the player's hand (WarControl.cpp)
    void hideSelectMoveToFlog(BaseSprite* unit);  // its walk is over
    void whenRunSkillStopMoveAction();            // a unit casts: the order in progress is forgotten

    // --- standing still (WarPause.cpp)
    void pause(int casterCardId);  // everything but the own hero of that card; 0: everything
    void resume();
    void storyStopGame() { pause(0); }
    void storyPlayGame() { resume(); }
    void showSkillRunForHero(int casterCardId, int pictureId);  // the cut-in of a hero who casts
    void hideMaskLayer(bool fromPopup);                         // the end of a cut-in, or of the pause popup
    void pauseAllSprite(int casterCardId);
    void resumeAllSprite();

    // --- conversations (WarStory.cpp)
    void gotoNextStoryDialog(int id);
    void spriteSkillPlayEnd(int index);  // tutorial battle: an own hero has cast

    // --- the result (WarResult.cpp)
    void sendWarResult(std::string, engine::Object*);
    void reciveDataHandler(std::string& body, int command, bool isPush) override;

private:
    Units living(const Units& side) const;

    Units m_ourHeros, m_enemyHeros;
};
