// What each reply changes in the account: whoever adds a command that gives or takes something adds its row here.
#include "app/TimeUtil.h"
#include "config/rules/Stages.h"
#include "net/client_protocol.h"
#include "net/SocketReciveDelegate.h"
#include "state/ObjectMassageManger.h"
#include "state/Shorthand.h"
#include "state/TaskManage.h"
#include "state/UserActionManage.h"

#include <algorithm>

using namespace client_protocol;

namespace {

using Number = Cmd::TemplateIdx_Request;
using Name = Cmd::TemplateStr_Request;
using Effect = std::function<void(const std::string& body, const std::string& request)>;

// A damaged reply changes nothing.
template <class Reply, class Request = Number, class Take> Effect row(Take take) {
    return [take](const std::string& body, const std::string& request) {
        Reply message;
        Request asked;
        asked.ParseFromString(request);
        if (!message.ParseFromString(body)) return log("a reply cannot be read: %d bytes", body.size());
        take(message, asked);
    };
}

using Action = UserActionManage::UserAction;
void count(Action kind, int amount = 1) { UserActionManage::sharedUserActionManage()->onUserAction(kind, amount); }

template <Action kind> void raise(const Cmd::BuHero& hero, const Number&) {
    account().updataHeroFromNet(hero);
    count(kind);
}

int levelsOf(const Cmd::BuItem& pieces) {
    int levels = 0;
    for (const Cmd::Item& piece : pieces.list()) levels += piece.level() - account().getItemDataWithIntID(piece.id()).m_level;
    return levels;
}

int typeOf(int stage) { return tables().getConfigtab_checkpoints_sysDataST(stage).checkpoint_type; }

const std::map<int, Effect>& effects() {
    const auto paid = row<Cmd::BuItem>([](const auto& items, const auto&) { account().addToolFromNet(items); });
    static const std::map<int, Effect> all = {
        // heroes
        {CP_COMBINE_HERO, row<Cmd::BuHero>([](const auto& called, const auto&) { account().updataHeroFromNet(called); })},
        {CP_STAR_HERO, row<Cmd::BuHero>(raise<UserActionManage::HeroStar>)},
        {CP_QUALITY_HERO, row<Cmd::BuHero>(raise<UserActionManage::HeroQuality>)},
        {CP_SKILL_HERO, row<Cmd::BuHero, Cmd::HeroSkill_Request>([](const auto& changed, const auto& skill) {
             account().updataHeroFromNet(changed);
             count(UserActionManage::SkillRaised, skill.count());
         })},
        {CP_TRAIN_HERO, row<Cmd::TrainHero_Response>([](const auto& trained, const auto&) { account().updateHeroFromNet(trained); })},

        // equipment and the bag
        {CP_ADORN_HERO, row<Cmd::ItemList>([](const auto& worn, const auto&) { account().addItemList(worn, false); })},
        {CP_INTENSIFY_ITEM, row<Cmd::BuItem>([](const auto& pieces, const auto&) {
             const int levels = levelsOf(pieces);
             account().equipStreng(pieces, false);
             count(UserActionManage::EquipmentStrengthened, levels);
         })},
        {CP_QUALITY_ITEM, row<Cmd::BuItem>([](const auto& pieces, const auto&) {
             account().equipStreng(pieces, false);
             count(UserActionManage::EquipmentQuality);
         })},
        {CP_COMBINE_ITEM, paid},
        {CP_SELL_ITEM, paid},
        {CP_EXCHANGE_CODE, row<Cmd::ItemList>([](const auto& gifts, const auto&) { account().addItemList(gifts, true); })},

        // shops, tavern, gold and energy
        {CP_BUY_MARKET, row<Cmd::BuItem>([](const auto& goods, const auto& offer) {
             AccountDataManger& me = account();
             for (MarketData_ST* shop : {&me.m_nomalMarket, &me.m_blackMarket, &me.m_arenaShop, &me.m_devilShop})
                 for (MarketItemData_ST& one : shop->m_goods)
                     if (one.m_configId == offer.tid()) one.m_sold = true;
             account().addToolFromNet(goods);
         })},
        {CP_REFRESH_MARKET, row<Cmd::RefeshMarket_Response>([](const auto& fresh, const auto& shop) {
             account().checkMoney(fresh.type(), fresh.count(), fresh.final(), true);
             account().initMarketFromNet(shop.tid(), fresh.market());
         })},
        {CP_TAVERN_ITEM, row<Cmd::TavernItem_Response>([](const auto& drawn, const auto&) {
             account().addTavernResponse(drawn);
             Cmd::ItemList extra;
             *extra.mutable_list() = drawn.extra();
             account().addItemList(extra, false);
         })},
        {CP_GOLD_ALCHEMY, row<Cmd::GoldAlchemy_Response>([](const auto& made, const auto&) {
             account().setUserGold(made.finalgold());
             account().setUserGem(made.finaltoken());
             account().m_alchemyCount = made.alchemy();
             count(UserActionManage::GoldMade);
         })},
        {CP_TAKE_ENERGY, row<Cmd::RoleEnergy>([](const auto& energy, const auto&) {
             account().m_energy = energy.energy();
             account().m_diamond = energy.finaltoken();
             account().m_energyTime = energy.energytime();
             account().m_buyEnergyCount = energy.buyenergy();
             account().m_energyElapsed = std::max(0, -TimeUtil::secondsUntil(energy.energytime()));
         })},

        // campaign
        {CP_TOWER_RESET, row<Cmd::SimpleItem>([](const auto& left, const auto& stage) {
             account().setUserGem(left.num());
             const int id = rules::countedOn(stage.tid(), typeOf(stage.tid()));
             account().updateCopyCountWithId(id, 0);
             account().updateCopyResetWithId(id, account().getCopyDataWithId(id).m_reset + 1);
         })},
        {CP_TOWER_RESULT, row<Cmd::TowerResult_Response, Cmd::TowerResult_Request>([](const auto& won, const auto& fight) {
             account().initCopyWinDataFromNet(won, fight.tid(), typeOf(fight.tid()));
             UserActionManage::sharedUserActionManage()->onFight(StageWar, typeOf(fight.tid()));
         })},
        {CP_TOWER_MOPUP, row<Cmd::MopupTower_Response, Cmd::TowerMopup_Request>([](const auto& pass, const auto& sweep) {
             constexpr int chapter = 1;
             const int type = typeOf(sweep.tid());
             account().initMopUpDataFromNet(pass, sweep.tid(), type);
             if (type == chapter) count(UserActionManage::StageWon);
         })},

        // tower
        {CP_RESET_PATA, row<Cmd::ResetArena_Response>([](const auto& reset, const auto&) {
             account().m_tower.m_reset = reset.buycount();
             account().m_tower.m_curLevel = reset.count();
             account().setUserGem(reset.finaltoken());
             account().resetBoxData();
         })},
        {CP_RESULT_LEVEL, row<Cmd::TowerResult_Response, Cmd::TowerResult_Request>([](const auto& won, const auto& fight) {
             account().initCopyWinDataFromNet(won, fight.tid(), typeOf(fight.tid()));
         })},
        {CP_BOX_LEVEL, row<Cmd::ItemList>([](const auto& items, const auto& floor) {
             account().setBoxDataWithId(floor.tid());
             account().initTowerBoxReward(items);
         })},
        {CC_MOPUP_LEVEL, row<Cmd::MopupTower_Response>([](const auto& pass, const auto&) {
             account().setBoxDataWithId(account().m_tower.m_curLevel++);  // its box was taken along
             account().initMopUpDataFromNet(pass, 0, 1);
         })},

        // arena and prison
        {CP_RESULT_ARENA, row<Cmd::ArenaInfo>([](const auto& info, const auto&) {
             account().initArenaFromNet(info);
             account().m_arenaOpponents.clear();
         })},
        {CP_RESET_ARENA, row<Cmd::ResetArena_Response>([](const auto& reset, const auto&) { account().resetOpponetFromNet(reset); })},
        {CP_SEARCH_PRISON, row<Cmd::PrisonSearch_Response>([](const auto& found, const auto&) {
             if (found.result()) account().updatePrisonTarget(found);
         })},
        {CP_RESULT_PRISON, row<Cmd::PrisonResult_Response>([](const auto& prison, const auto& won) {
             if (won.tid() == 1) account().updatePrisonList(prison);
         })},
        {CP_REVOLT_RESULT, row<Cmd::Prison_Response>([](const auto& prison, const auto& won) {
             if (won.tid() == 1) account().initPrisonDataFromNet(prison);
         })},
        {CP_RELEASE_PRISON, row<Cmd::PrisonList_Response, Name>([](const auto&, const auto& prisoner) {
             const auto& all = account().m_prisoners;
             const auto found = std::ranges::find(all, prisoner.id(), &PrisonRoleData_ST::m_uid);
             if (found != all.end()) account().releasePrisonRole(int(found - all.begin()));
         })},

        // world boss and throne
        {CP_ENTER_WORLDBOSS, row<Cmd::EnterArena_Response>([](const auto& tries, const auto&) { account().updateWorldBossData(tries); })},
        {CP_RESULT_WORLDBOSS, row<Cmd::Worldboss_Response>([](const auto& fight, const auto&) { account().initWorldBossResultFromNet(fight); })},
        {CP_RESET_WORLDBOSS, row<Cmd::ResetArena_Response>([](const auto& reset, const auto&) { account().resetBossFromNet(reset); })},
        {CP_ENTER_DEVIL, row<Cmd::EnterDevil_Response>([](const auto& team, const auto&) { account().initThroneEnterDataFromNet(team); })},
        {CP_RESULT_DEVIL, row<Cmd::ResultDevil_Response>([](const auto& fight, const auto&) { account().initThroneResultData(fight); })},
        {CP_RESET_DEVIL, row<Cmd::ResetArena_Response>([](const auto& reset, const auto&) { account().resetThroneFromNet(reset); })},
        {CP_RECEIVE_COMMISSION, row<Cmd::ConsumeItem>([](const auto& gold, const auto&) { account().setUserGold(gold.final()); })},

        // tasks, activities, mail, sign-in
        {CP_TAKE_TASK, row<Cmd::TaskTask_Response>([](const auto& reward, const auto& task) {
             account().DeleteTaskItem(task.tid());  // first: the server may give the same task out again
             account().addTaskReward(reward);
             TaskManage::shareTaskManage()->initTask();
         })},
        {CP_TAKE_LIVENESS, row<Cmd::ItemList>([](const auto& items, const auto& chest) {
             account().addItemList(items, true);
             TaskManage::shareTaskManage()->m_livenessRewardList.push_back(chest.tid());
         })},
        {CP_TAKE_ACHIEVEMENT, row<Cmd::ItemList>([](const auto& items, const auto& goal) {
             account().addItemList(items, true);
             account().AddAchievementID(goal.tid());
         })},
        {CP_TAKE_EMAIL, row<Cmd::ItemList, Name>([](const auto& gifts, const auto& mail) {
             std::erase_if(account().m_mails, [&](const MailItem_ST& one) { return one.m_mailId == mail.id(); });
             account().addItemList(gifts, true);
         })},
        {CP_SIGN, row<Cmd::Sign_Response>([](const auto& reward, const auto&) {
             account().AddSignResponse(reward);
             if (reward.state() != 1) return;
             account().m_signState = 1;
             account().m_signedDays = reward.index();
         })},

        // the player
        {CP_UPDATE_ROLE, row<Cmd::CreateRole_Request>([](const auto& role, const auto&) { account().setNameFigure(role.name(), role.figure()); })},
    };
    return all;
}

}  // namespace

void applyReply(int cmd, const std::string& body, const std::string& request) {
    const auto found = effects().find(cmd);
    if (found == effects().end()) return;
    found->second(body, request);
    ObjectMassageManger::userDataChange();
}
