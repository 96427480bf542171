#include "battle/scene/WarScenceLayer.h"

#include "app/ObserverManger.h"
#include "battle/scene/UICopyLose.h"
#include "battle/scene/UICopyWin.h"
#include "battle/scene/UIShijieBossResult.h"
#include "engine/sound.h"
#include "net/ClientSocketManger.h"
#include "state/Shorthand.h"
#include "state/UserActionManage.h"
#include "ui/UIOpenManager.h"

using namespace client_protocol;

// What the team was worth when it went into battle.
template <class Request> static Request withHeroes(const std::vector<int>& cards) {
    Request request;
    for (const int card : cards) {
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
    at("Button_2").touchable = false;
    cancel(&WarScenceLayer::offerWayOut);
    if (m_warType == StageWar) return sendStageResult();
    if (m_warType == ArenaWar) {
        auto result = withHeroes<Cmd::ResultArena_Request>(m_ourHeroIds);
        const auto& opponents = account().m_arenaOpponents;
        if (m_mapID >= 0 && size_t(m_mapID) < opponents.size()) result.set_uid(opponents[size_t(m_mapID)].m_uid);
        result.set_result(m_isWin);
        return request(CP_RESULT_ARENA, result);
    }
    if (m_warType == StoryWar) return;
    Cmd::TemplateIdx_Request result;
    result.set_tid(m_isWin);
    request(m_warType == PrisonWar ? CP_RESULT_PRISON : CP_REVOLT_RESULT, result);
}

void WarScenceLayer::sendStageResult() {
    if (m_checkpointType == WorldBossStage) {
        auto result = withHeroes<Cmd::Worldboss_Request>(m_ourHeroIds);
        result.set_uid(account().m_uid);
        result.set_damage(m_worldBossDamage);
        return request(CP_RESULT_WORLDBOSS, result);
    }
    if (m_checkpointType == ThroneStage) {
        Cmd::ResultArena_Request result;
        result.set_uid(account().m_uid);
        result.set_result(m_isWin);
        return request(CP_RESULT_DEVIL, result);
    }
    if (!m_isWin) return showResultScreen();
    const bool isTower = m_checkpointType == TowerStage;
    auto result = withHeroes<Cmd::TowerResult_Request>(m_ourHeroIds);
    result.set_tid(m_mapID);
    result.set_appraise(isTower ? 3 : std::max(1, 3 - m_ourDeadCount));
    request(isTower ? CP_RESULT_LEVEL : CP_TOWER_RESULT, result);
}

void WarScenceLayer::request(int command, const google::protobuf::Message& message) {
    ClientSocketManger::sharedClientSocketManger()->send(message.SerializeAsString(), command, this);
    after(5, &WarScenceLayer::offerWayOut);
}

// The server refuses the result, or says nothing: the player can still quit.
void WarScenceLayer::offerWayOut() {
    at("Button_2").visible = true;
    at("Button_2").touchable = true;
    m_isPauseForbidden = false;
}

// --- The replies

// One that is damaged changes nothing, but the battle ends all the same.
template <class Message, class Apply>
static void take(const std::string& body, int command, Format<std::string> logged, Apply apply) {
    Message message;
    if (!readMessage(message, body, command)) return;
    log(logged, message.DebugString());
    apply(message);
}

void WarScenceLayer::reciveDataHandler(std::string& body, int command, bool isPush) {
    ObserverManger::shareObserverManger()->unregisterCallBackEvent("sendWarResult", this,
                                                                   &WarScenceLayer::sendWarResult);
    if (isPush) return;
    switch (command) {
    case CP_TOWER_RESULT:
        take<Cmd::TowerResult_Response>(body, command, "CP_TOWER_RESULT bug item:%s", [this](const auto& reply) {
            const bool endsChapter = m_checkpointType == NormalStage && m_mapID % 100 == 12;
            UIOpenManager::shareUIOpenManager()->m_isOpenWorldMap =
                endsChapter && account().getCopyDataWithId(m_mapID).m_stars < 1;
            account().initCopyWinDataFromNet(reply, m_mapID, m_checkpointType);
            onUserAction();
        });
        break;
    case CP_RESULT_LEVEL:
        take<Cmd::TowerResult_Response>(body, command, "CP_RESULT_LEVEL bug item:%s", [this](const auto& reply) {
            account().initCopyWinDataFromNet(reply, m_mapID, m_checkpointType);
        });
        break;
    case CP_RESULT_ARENA:
        take<Cmd::ArenaInfo>(body, command, "CP_RESULT_ARENA bug item:%s", [](const auto& reply) {
            account().initArenaFromNet(reply);
            account().m_arenaOpponents.clear();
        });
        break;
    case CP_RESULT_PRISON:
        take<Cmd::PrisonResult_Response>(body, command, "CP_RESULT_PRISON bug item:%s", [this](const auto& reply) {
            if (m_isWin) account().updatePrisonList(reply);
        });
        break;
    case CP_REVOLT_RESULT:
        take<Cmd::Prison_Response>(body, command, "CP_REVOLT_RESULT bug item:%s", [this](const auto& reply) {
            if (m_isWin) account().initPrisonDataFromNet(reply);
        });
        break;
    case CP_RESULT_WORLDBOSS:
        take<Cmd::Worldboss_Response>(body, command, "CP_RESULT_WORLDBOSS bug item:%s",
                                      [](const auto& reply) { account().initWorldBossResultFromNet(reply); });
        break;
    case CP_RESULT_DEVIL:
        take<Cmd::ResultDevil_Response>(body, command, "CP_RESULT_DEVIL bug item:%s",
                                        [](const auto& reply) { account().initThroneResultData(reply); });
        break;
    default: return;
    }
    at("Button_2").touchable = false;
    cancel(&WarScenceLayer::offerWayOut);
    showResultScreen();
    if (command == CP_TOWER_RESULT) ObserverManger::shareObserverManger()->callBackEvent("copywin", dataOf(m_mapID));
}

void WarScenceLayer::showResultScreen() {
    constexpr int inFront = 2000;
    if (m_checkpointType == WorldBossStage) return add(UIShijieBossResult::create(m_worldBossDamage), inFront);
    Music::play(m_isWin ? "sound/Battle__Win.mp3" : "sound/Battle_Lose.mp3", Music::Once);
    const bool isStage = m_warType == StageWar, isThrone = m_checkpointType == ThroneStage;
    if (m_isWin)
        add(UICopyWin::create(isThrone ? UICopyWin::Throne : isStage ? UICopyWin::Level : UICopyWin::Duel), inFront);
    else add(UICopyLose::create(isStage && !isThrone ? 1 : 2), inFront);
}

void WarScenceLayer::onUserAction() { UserActionManage::sharedUserActionManage()->onFight(m_warType, m_checkpointType); }
