/*
 * Reports a finished battle to the server and shows how it ended. sendWarResult() picks the
 * command by the kind of battle; the reply comes back through reciveDataHandler(), which lets the
 * handlers of takeReplies() work and then opens the result screen. A lost stage that is neither
 * world boss nor throne skips the server and shows its screen at once.
 */
#include "battle/scene/WarScenceLayer.h"

#include "app/ObserverManger.h"
#include "battle/scene/UICopyLose.h"
#include "battle/scene/UICopyWin.h"
#include "battle/scene/UIShijieBossResult.h"
#include "engine/sound.h"
#include "state/Shorthand.h"
#include "ui/UIOpenManager.h"

using namespace client_protocol;

// What the team was worth when it went into battle.
template <class Request> static Request withHeroes(const std::vector<int>& cards) {
    Request request;
    for (const int card : cards) {
        // The line-up keeps 0 for an empty place. The request lists just the heroes, so an entry's
        // position in it does not tell the place.
        if (!card) continue;
        const HeroWarData_ST& values = account().getHeroWarDataWithID(card);
        Cmd::HeroAttribute& hero = *request.add_list();
        hero.set_hid(values.cardId);
        hero.set_blood(values.hp);
        hero.set_attack(values.physicsAttack);
        hero.set_defense(values.armor);
        hero.set_magicattack(values.magicStrength);
        hero.set_magicdefense(values.magicResist);
        hero.set_critgrade(int(values.crit));
        hero.set_evade(values.evade);
        hero.set_attackinterval(values.attackInterval);
        hero.set_fighting(values.power);
    }
    return request;
}

// --- The command of each kind of battle

void WarScenceLayer::sendWarResult(std::string, Object*) {
    // Keeps the button dead while the answer is awaited; unanswered() gives it back.
    at("Button_2").touchable = false;
    if (m_warType == StageWar) return sendStageResult();
    if (m_warType == ArenaWar) {
        auto result = withHeroes<Cmd::ResultArena_Request>(m_ourHeroIds);
        result.set_uid(m_opponent.m_uid);
        result.set_result(m_isWin);
        ask(CP_RESULT_ARENA, result);
    }
    if (m_warType == PrisonWar) ask(CP_RESULT_PRISON, int(m_isWin));
    if (m_warType == RevoltWar) ask(CP_REVOLT_RESULT, int(m_isWin));
}

void WarScenceLayer::sendStageResult() {
    if (m_checkpointType == WorldBossStage) {
        auto result = withHeroes<Cmd::Worldboss_Request>(m_ourHeroIds);
        result.set_uid(account().m_uid);
        result.set_damage(m_worldBossDamage);
        ask(CP_RESULT_WORLDBOSS, result);
    } else if (m_checkpointType == ThroneStage) {
        Cmd::ResultArena_Request result;
        result.set_uid(account().m_uid);
        result.set_result(m_isWin);
        ask(CP_RESULT_DEVIL, result);
    } else if (m_isWin) {
        const bool isTower = m_checkpointType == TowerStage;
        auto result = withHeroes<Cmd::TowerResult_Request>(m_ourHeroIds);
        result.set_tid(m_mapID);
        // Each dead own hero lowers the mark, but not below 1: none dead gives 3, one gives 2, two
        // or more give 1. A tower stage reports 3 whatever the losses.
        result.set_appraise(isTower ? 3 : std::max(1, 3 - m_ourDeadCount));
        // The names read crosswise: a tower stage goes out as CP_RESULT_LEVEL, the other stages
        // won here as CP_TOWER_RESULT. takeReplies() and the "copywin" event rely on the same
        // pairing.
        ask(isTower ? CP_RESULT_LEVEL : CP_TOWER_RESULT, result);
    } else {
        showResultScreen();
    }
}

// The server refuses the result, or says nothing: the player can still quit.
void WarScenceLayer::unanswered(int) {
    // Outside a StageWar initCounters() has hidden this button, so it has to be shown as well as
    // made touchable.
    at("Button_2").visible = at("Button_2").touchable = true;
    m_isPauseForbidden = false;
}

// --- The replies

void WarScenceLayer::takeReplies() {
    const auto nothing = [](const auto&) {};
    compare<Cmd::TowerResult_Response>(CP_TOWER_RESULT, "CP_TOWER_RESULT bug item:%s", [this](const auto&) {
        // Stage 312 ends a chapter, as 312 % 100 is 12; stage 311 does not. The stars are read
        // ahead of applyReply(), because the question is whether the stage had none before this
        // win.
        const bool endsChapter = m_checkpointType == NormalStage && m_mapID % 100 == 12;
        UIOpenManager::shareUIOpenManager()->m_isOpenWorldMap = endsChapter && account().getCopyDataWithId(m_mapID).m_stars < 1;
        applyReply();
    });
    reply<Cmd::TowerResult_Response>(CP_RESULT_LEVEL, "CP_RESULT_LEVEL bug item:%s", nothing);
    reply<Cmd::ArenaInfo>(CP_RESULT_ARENA, "CP_RESULT_ARENA bug item:%s", nothing);
    reply<Cmd::PrisonResult_Response>(CP_RESULT_PRISON, "CP_RESULT_PRISON bug item:%s", nothing);
    reply<Cmd::Prison_Response>(CP_REVOLT_RESULT, "CP_REVOLT_RESULT bug item:%s", nothing);
    reply<Cmd::Worldboss_Response>(CP_RESULT_WORLDBOSS, "CP_RESULT_WORLDBOSS bug item:%s", nothing);
    reply<Cmd::ResultDevil_Response>(CP_RESULT_DEVIL, "CP_RESULT_DEVIL bug item:%s", nothing);
}

// One that is damaged changes nothing, but the battle ends all the same.
void WarScenceLayer::reciveDataHandler(std::string& body, int command, bool isPush) {
    if (isPush) return;
    // The handler goes first: it settles m_isOpenWorldMap before the win screen is created.
    ServerTalk::reciveDataHandler(body, command, isPush);
    at("Button_2").touchable = false;
    showResultScreen();
    if (command == CP_TOWER_RESULT) ObserverManger::shareObserverManger()->callBackEvent("copywin", dataOf(m_mapID));
}

void WarScenceLayer::showResultScreen() {
    // Once the result is shown, a further "sendWarResult" event must not reach this battle.
    ObserverManger::shareObserverManger()->unregisterCallBackEvent("sendWarResult", this, &WarScenceLayer::sendWarResult);
    constexpr int inFront = 2000;
    if (m_checkpointType == WorldBossStage) return Stage::add(UIShijieBossResult::create(m_worldBossDamage), inFront);
    Music::play(m_isWin ? "sound/Battle__Win.mp3" : "sound/Battle_Lose.mp3", Music::Once);
    const bool isStage = m_warType == StageWar, isThrone = m_checkpointType == ThroneStage;
    // A throne battle is a StageWar too, so isThrone is asked first. Among the defeats, 1 goes to
    // stages other than the throne, 2 to the throne and the duels.
    if (m_isWin)
        Stage::add(UICopyWin::create(isThrone ? UICopyWin::Throne : isStage ? UICopyWin::Level : UICopyWin::Duel), inFront);
    else Stage::add(UICopyLose::create(isStage && !isThrone ? 1 : 2, m_team), inFront);
}
