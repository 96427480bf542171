#pragma once

#include "battle/scene/CheckPointMonsters.h"
#include "config/Tables.h"
#include "engine/copies.h"
#include "engine/figure.h"
#include "state/LineUpData.h"
#include "state/Records.h"
#include "ui/ServerTalk.h"

class BaseSprite;
class PlayerHand;
class SkillBullet;
class SkillEffectAction;
class SkillShell;
class WarScript;

// Kinds of stages that have rules of their own.
enum CheckpointType : int { NormalStage = 1, WorldBossStage = 8, TowerStage = 10, ThroneStage = 13 };

using Units = std::vector<engine::Link<BaseSprite>>;  // may be kept: who is destroyed reads null

// One battle, from the walk onto the field to its result. Units fight by themselves once gameWarStart() has started
// them, and report their deaths; the side that has nobody left has lost the wave.
class WarScenceLayer : public engine::Node, public ServerTalk {
public:
    // id: the stage, the number of the arena opponent, or the row of the tutorial battle. Null when it cannot be built.
    static WarScenceLayer* createWarWithMapID(int id, int warType, LineUpMode team = LineUpMode::MainTeam);
    WarScenceLayer(int id, int warType, LineUpMode team) : m_warType(warType), m_mapID(id), m_team(team) {}
    bool init() override;
    void onEnter() override;
    void onExit() override;

    // --- what it is about
    const int m_warType, m_mapID;
    const LineUpMode m_team;  // whose line-up fights the stage
    int m_checkpointType = 0;
    tab_checkpoints_sysDataStruct m_checkpointData;  // of a stage
    std::string m_bgMusic;
    bool m_isWarLocked = true;  // nobody fights: before a wave, after it, and when the battle is over
    bool m_isAutoFight = false;                      // own units cast by themselves and take no orders
    bool m_isHandHeld = false, m_isPauseForbidden = false;  // the player gives no orders, and may not pause
    bool m_isBossFromTop = false;                    // the large boss is in this wave
    int m_worldBossDamage = 0;                       // so far
    void addWorldBossDamage(int damage);
    ArenaOpponentST m_opponent;                      // in the arena
    engine::Link<PlayerHand> m_hand;
    template <class Kind = engine::Widget> Kind& at(std::string_view widget) { return m_warUI->at<Kind>(widget); }

    // --- the sides (WarSides.cpp): five places, some of them null, then the summoned
    Units getOurHeroVector() const { return m_ourHeros; }
    Units getEnemyHeroVector() const { return m_enemyHeros; }
    Units getOurHeroVectorNoSpace() const;  // who is there and fights
    Units getEnemyHeroVectorNoSpace() const;
    Units m_auraOwners;  // whose passive skills reach others now
    void initSummonHero(int cardId, bool isOurSide, float lifeTime, int attributeKind, int value, int hp,
                        engine::Point position, int level);
    int get_boos_id() const;  // the card of the stage's boss
    void replaceEnemies(const std::string& monsters);  // in a physics world of their own

    // --- the course (WarFlow.cpp)
    void warSpriteDieCallBack(const std::string& name, engine::Object* unit);  // listens to the death of every unit
    void clearTargetForDie(int positionKey);  // who aims at that unit looks for another
    void removeDieSprite(BaseSprite* unit);   // after its death was shown
    void playShockEffect();
    static int depthAt(engine::Point place);  // as z
    void spriteMoveTo(BaseSprite& unit, engine::Point point, engine::Call<void()> done);  // straight, at its speed
    void enemyHeroEnd();                      // they fight no more, once they are not busy
    void scenceBackToMainCity();

    // What flies and plays on the field. Adding only lists it; removing also takes it off the field.
    void addWarBullet(SkillBullet* bullet);
    void removeWarBullet(SkillBullet* bullet);
    void addWarShell(SkillShell* area);
    void removeWarShell(SkillShell* area);
    void addWarSkillArm(engine::Figure* figure);
    void removeWarSkillArm(engine::Figure* figure);

    // --- standing still (WarPause.cpp). Not counted: one resume() ends any number of pauses
    void pause(int casterCardId);  // everything but the own hero of that card; 0: everything
    void resume();
    void storyStopGame() { pause(0); }
    void storyPlayGame() { resume(); }
    void showSkillRunForHero(int casterCardId, int pictureId);  // the cut-in of an own hero who casts
    void hideMaskLayer(bool fromPopup);                         // the end of a cut-in, or of the pause popup
    bool isCutIn() const { return m_maskLayer->visible; }
    void pauseAllSprite(int casterCardId);
    void resumeAllSprite();
    void resumeAllSpriteForNewHand();  // called by nobody: the skills of own units stay frozen

    // --- what is said (WarStory.cpp), and who leads the battle
    void gotoNextStoryDialog(int id);
    void spriteSkillPlayEnd(int index);  // an own hero has cast

    // --- the result (WarResult.cpp)
    void sendWarResult(std::string = {}, engine::Object* = nullptr);  // also after the connection was lost
    void reciveDataHandler(std::string& body, int command, bool isPush) override;
    void unanswered(int command) override;

private:
    // Set-up (WarScenceLayer.cpp)
    void chooseMusic();
    void initWaves();
    bool initScreen();
    void initBackground();
    void showBackground(size_t wave);
    void initCounters();
    void ShowIntroduction();
    void showBoss(engine::Node& dark);

    // The sides
    void takeRoom();
    void initEnemyHero(const std::string& monsters);  // see eachMonster
    void initPvpHero();
    void initPrisonHero();
    void initOpponents(const int* seats);  // five
    void initSpriteHero();
    void initThroneHero();
    void initOurHero(const std::vector<int>& cards);
    std::vector<int> chosenLineup() const;
    void refreshTeam();
    void addHeroCard(BaseSprite& unit);
    void enterSide(BaseSprite& unit, engine::Point place);
    void initWarEnemyData();
    void removeSummonHero(const BaseSprite& unit);
    void removeAllSummonHero();
    std::vector<engine::Hold<BaseSprite>> allUnits() const;  // on both sides, own ones first

    // The course
    void gameWarStart();
    void nextWarStart();
    void heroStart();
    void warUpdataZoder();
    void showTimeUpdate();
    void showWarTime();
    void loseByTime();
    void gameWarEnd(bool win);
    void endWave(bool win);
    void runToNextWave();
    void update();
    void ourHeroEnd();
    void removeAllDieSprite();
    void restoreTimeScale();
    void showResult();
    void enemyHeroDieShowBox(engine::Point place, int slot);
    void countBox();

    // The buttons (WarControl.cpp)
    void hideSkillBtnAnimation();
    void buttonHeroEvent(engine::Widget& button, engine::TouchPhase phase);
    void switchAutoFight();
    void showAutoFight();
    void switchSpeed();
    void updateBtnSpeedTexture();
    void openPausePopup();
    void toast(int text);
    void toastAboutAuto(int text);
    void pauseFlights(bool pause);
    std::vector<engine::Hold<BaseSprite>> casters() const;  // own heroes in their anger skill

    // The result
    void takeReplies();
    void sendStageResult();
    void showResultScreen();

    engine::Hold<WarScript> m_script;
    std::vector<std::string> m_waveBgNames;  // one for each wave
    int m_waveIndex = 0;                     // of the running wave, from 1
    bool m_isWin = false, m_isAutoLocked = false;
    int m_warTime = 180;                     // seconds left
    CheckPoint_monsters_struct m_monsters[5];
    CopyRoomData_ST m_room;                  // what the monsters of this wave drop
    int m_boxCount = 0;

    std::vector<int> m_ourHeroIds;           // as they were sent into battle; 0: an empty place
    Units m_ourHeros, m_enemyHeros;
    int m_ourAliveCount = 0, m_enemyAliveCount = 0, m_ourDeadCount = 0;
    Units m_dieSprites;                      // whose death is still shown
    std::vector<engine::Link<SkillBullet>> m_warBullets;
    std::vector<engine::Link<SkillShell>> m_warShells;
    std::vector<engine::Link<engine::Figure>> m_warSkillArms;

    engine::Link<engine::Widget> m_warUI;
    engine::Copies m_heroCards;
    engine::Link<engine::Image> m_bgSprite, m_shockBgSprite;  // the second one shakes
    engine::Link<engine::Shade> m_maskLayer;
    engine::Link<engine::Text> m_bossDamageText;
    engine::Link<SkillEffectAction> m_skillEffect;
};
