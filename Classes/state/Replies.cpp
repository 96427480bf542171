// What each reply changes in the account: whoever adds a command that gives or takes something adds its row here.
#include "config/rules/Stages.h"
#include "net/client_protocol.h"
#include "net/SocketReciveDelegate.h"
#include "app/QvCommon.h"
#include "engine/files.h"
#include "state/ActiveManage.h"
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
    // Both messages are parsed afresh for each reply, so an effect carries nothing over from one
    // to the next. An empty request parses to default values, which means that a tid() read from
    // it is 0.
    return [take](const std::string& body, const std::string& request) {
        Reply message;
        Request asked;
        asked.ParseFromString(request);
        if (!message.ParseFromString(body)) return log("a reply cannot be read: %d bytes", body.size());
        take(message, asked);
    };
}

// Turns an account method into a row when the reply alone is enough. The reply type is deduced
// from the method's parameter, so a row cannot parse a message other than the one its method
// expects. The request is ignored.
template <class Reply> Effect into(void (AccountDataManger::*take)(const Reply&)) {
    return row<Reply>([take](const Reply& reply, const auto&) { (account().*take)(reply); });
}

using Action = UserActionManage::UserAction;
// Reports a player's action to the task counters. A row that also changes the account does that
// first, so whatever reads the account because of the action finds the new state.
void count(Action kind, int amount = 1) { UserActionManage::sharedUserActionManage()->onUserAction(kind, amount); }

// The type of a stage decides how its result is booked, which kind of task it counts for and, on a
// reset, which counter is cleared.
int typeOf(int stage) { return tables().getConfigtab_checkpoints_sysDataST(stage).checkpoint_type; }

// For fights that were really fought. The two mop-up rows report through count instead.
void countFight(rules::TaskKind kind) { UserActionManage::sharedUserActionManage()->onFight(kind); }

// The action kind is a template argument, so raise<kind> is a plain function with the two
// parameters that row passes on. That lets the star and quality rows share it without a lambda
// each.
template <Action kind> void raise(const Cmd::BuHero& hero, const Number&) {
    account().updataHeroFromNet(hero);
    count(kind);
}

// Adds up how far each piece rose: its level in the reply minus the level that the account still
// holds. Two pieces going from 3 to 5 and from 10 to 11 give 2 + 1 = 3. An empty reply gives 0.
int levelsOf(const Cmd::BuItem& pieces) {
    int levels = 0;
    for (const Cmd::Item& piece : pieces.list()) levels += piece.level() - account().getItemDataWithIntID(piece.id()).m_level;
    return levels;
}

// The application methods take lists; this lets a reply with a single role use them too.
Cmd::Simple_RoleList listOf(const Cmd::Simple_Role& role) {
    Cmd::Simple_RoleList list;
    *list.add_list() = role;
    return list;
}

// Maps a command to its effect. A map holds one entry for a command, so a second row for the same
// one would not add to the first: everything a reply does has to stand in a single row.
const std::map<int, Effect>& effects() {
    using Player = AccountDataManger;
    // Built on the first call and kept from then on. The effects ask for account() when they run
    // and store no pointer to it here.
    static const std::map<int, Effect> all = {
        // what the log-in loads, and screens ask for again
        {CP_LOAD_ROLE, row<Cmd::Role>([](const auto& role, const auto&) {
             account().initUserBaseData(role);
             // The key is made from the uid, for example "77_loginCount" for uid 77, so the role's
             // data has to be stored before this line.
             if (role.newbies() > 0) Settings::setNumber(account().m_uid + "_loginCount", 2);
         })},
        {CP_LOAD_STATUS, into(&Player::initroleStatusInfoFromNet)},
        {CP_LOAD_HERO, into(&Player::initHeroList)},
        {CP_LOAD_ITEM, into(&Player::initItemList)},
        {CP_LOAD_TEAM, into(&Player::setNomalLineUpWithNet)},
        {CP_LOAD_SIGN, into(&Player::initSignRecord)},
        {CP_LOAD_FRIEND, row<Cmd::Simple_RoleList>([](const auto& friends, const auto&) {
             // The reply is the whole list and replaces the old one. The same roles then go to
             // dropApplications, since somebody who is a friend by now needs no open application.
             account().m_friends.assign(friends.list().begin(), friends.list().end());
             account().dropApplications(friends);
         })},
        {CP_LOAD_TOWER, into(&Player::initCopyDataFromNet)},
        {CP_LOAD_ARENA, into(&Player::initArenaFromNet)},
        {CP_LOAD_TASK, row<Cmd::TaskList_Response>([](const auto& list, const auto&) { TaskManage::shareTaskManage()->initTaskList(list); })},
        {CP_LOAD_ACHIEVEMENT, row<Cmd::Achievement_List>([](const auto& goals, const auto&) {
             ActiveManage::shareActiveManage()->initActive();
             account().initAchievementList(goals);
         })},
        {CP_LOAD_PATA, into(&Player::initTowerDataFromNet)},
        {CP_LOAD_DEVIL, into(&Player::initThroneFromNet)},
        {CP_LOAD_TAVERN, into(&Player::setTavernST)},
        {CP_LOAD_MARKET, row<Cmd::Market>([](const auto& market, const auto& shop) { account().initMarketFromNet(shop.tid(), market); })},
        {CP_LOAD_EMAIL, row<Cmd::EmailList>([](const auto& mails, const auto&) {
             account().initMailItemList(mails);
             // Loading the list settles the notice, whatever the list contains.
             account().m_hasMail = false;
         })},
        {CP_LOAD_PRISON, into(&Player::initPrisonDataFromNet)},
        {CP_LOAD_WORLDBOSS, into(&Player::initWorldBossFromNet)},

        // heroes
        {CP_REFRESH_TEAM, row<Cmd::Team>([](const auto& team, const auto&) {
             account().setNomalLineUpWithNet(team);
             count(rules::LineupPower);
         })},
        {CP_TAKE_HERO, into(&Player::takeHeroCard)},
        {CP_COMBINE_HERO, into(&Player::updataHeroFromNet)},
        {CP_STAR_HERO, row<Cmd::BuHero>(raise<rules::HeroStar>)},
        {CP_QUALITY_HERO, row<Cmd::BuHero>(raise<rules::HeroQuality>)},
        {CP_SKILL_HERO, row<Cmd::BuHero, Cmd::HeroSkill_Request>([](const auto& changed, const auto& skill) {
             // The reply brings the changed hero and the request tells how many levels were asked
             // for. A request with a count of 5 moves the task by 5, not by 1.
             account().updataHeroFromNet(changed);
             count(rules::SkillRaised, skill.count());
         })},
        {CP_TRAIN_HERO, into(&Player::updateHeroFromNet)},

        // equipment and the bag
        {CP_ADORN_HERO, into(&Player::addItemList)},
        {CP_INTENSIFY_ITEM, row<Cmd::BuItem>([](const auto& pieces, const auto&) {
             // Must come before equipStreng: once the new levels are stored, the differences would
             // be 0 and the task would not move.
             const int levels = levelsOf(pieces);
             account().equipStreng(pieces);
             count(rules::EquipmentStrengthened, levels);
         })},
        {CP_QUALITY_ITEM, row<Cmd::BuItem>([](const auto& pieces, const auto&) {
             // Counts once for a reply, however many pieces it holds, whereas strengthening counts
             // levels.
             account().equipStreng(pieces);
             count(rules::EquipmentQuality);
         })},
        {CP_COMBINE_ITEM, into(&Player::addToolFromNet)},
        {CP_SELL_ITEM, into(&Player::addToolFromNet)},
        {CP_GRANT_ITEM, into(&Player::addToolFromNet)},
        {CP_EXCHANGE_CODE, into(&Player::addItemList)},
        {CP_RECHARGE, into(&Player::RechargeResult)},

        // shops, tavern, gold and energy
        {CP_BUY_MARKET, row<Cmd::BuItem>([](const auto& goods, const auto& offer) {
             // The request names the offer but not its shop, so all four shops are searched for
             // it. If none of them lists the offer, nothing is marked and the goods are still
             // added.
             AccountDataManger& me = account();
             for (MarketData_ST* shop : {&me.m_nomalMarket, &me.m_blackMarket, &me.m_arenaShop, &me.m_devilShop})
                 for (MarketItemData_ST& one : shop->m_goods)
                     if (one.m_configId == offer.tid()) one.m_sold = true;
             account().addToolFromNet(goods);
         })},
        {CP_REFRESH_MARKET, row<Cmd::RefeshMarket_Response>([](const auto& fresh, const auto& shop) {
             // The currency and its final balance come from the reply, but which shop is filled
             // anew is known from the request.
             account().checkMoney(fresh.type(), fresh.final());
             account().initMarketFromNet(shop.tid(), fresh.market());
         })},
        {CP_TAVERN_ITEM, row<Cmd::TavernItem_Response>([](const auto& drawn, const auto&) {
             account().addTavernResponse(drawn);
             // The extra items are a bare repeated field of the reply; they are copied into an
             // ItemList because addItemList takes nothing else.
             Cmd::ItemList extra;
             *extra.mutable_list() = drawn.extra();
             account().addItemList(extra);
         })},
        {CP_GOLD_ALCHEMY, row<Cmd::GoldAlchemy_Response>([](const auto& made, const auto&) {
             // These are final values, not differences, so they are set and not added. The same
             // reply applied twice would leave the same balances, though the action would count
             // twice.
             account().setUserGold(made.finalgold());
             account().setUserGem(made.finaltoken());
             account().m_alchemyCount = made.alchemy();
             count(rules::GoldMade);
         })},
        {CP_TAKE_ENERGY, row<Cmd::RoleEnergy>([](const auto& energy, const auto&) {
             account().takeEnergy(energy.energy(), energy.energytime());
             account().m_diamond = energy.finaltoken();
             account().m_buyEnergyCount = energy.buyenergy();
         })},
        {CP_LOAD_ENERGY, row<Cmd::RoleEnergy>([](const auto& energy, const auto&) {
             // The same message as for taking energy, but here only the energy and its time are
             // read; diamonds and the number of purchases stay as they were.
             account().takeEnergy(energy.energy(), energy.energytime());
         })},

        // campaign
        {CP_TOWER_ENTER, into(&Player::initCopyRoomDataFromNet)},
        {CP_TOWER_RESET, row<Cmd::SimpleItem>([](const auto& left, const auto& stage) {
             // The reply holds the diamonds that are left, not the price.
             account().setUserGem(left.num());
             // Tries and resets are kept under the id that countedOn gives for this stage and
             // type, which need not be the stage itself. Both updates below must use it. With 3
             // tries and 1 reset so far, they leave 0 tries and 2 resets.
             const int id = rules::countedOn(stage.tid(), typeOf(stage.tid()));
             account().updateCopyCountWithId(id, 0);
             account().updateCopyResetWithId(id, account().getCopyDataWithId(id).m_reset + 1);
         })},
        {CP_TOWER_RESULT, row<Cmd::TowerResult_Response, Cmd::TowerResult_Request>([](const auto& won, const auto& fight) {
             // The stage is taken from the request, and its type is looked up in the table.
             account().initCopyWinDataFromNet(won, fight.tid(), typeOf(fight.tid()));
             countFight(rules::taskOfFight(typeOf(fight.tid())));
         })},
        {CP_TOWER_MOPUP, row<Cmd::MopupTower_Response, Cmd::TowerMopup_Request>([](const auto& pass, const auto& sweep) {
             const int type = typeOf(sweep.tid());
             account().initMopUpDataFromNet(pass, sweep.tid(), type);
             count(rules::taskOfFight(type));
         })},

        // tower
        {CP_ENTER_LEVEL, into(&Player::initCopyRoomDataFromNet)},
        {CP_RESET_PATA, row<Cmd::ResetArena_Response>([](const auto& reset, const auto&) {
             // The server's numbers are taken over as they are: buycount becomes the resets and
             // count the current floor. The box records start over along with the climb.
             account().m_tower.m_reset = reset.buycount();
             account().m_tower.m_curLevel = reset.count();
             account().setUserGem(reset.finaltoken());
             account().resetBoxData();
         })},
        {CP_RESULT_LEVEL, row<Cmd::TowerResult_Response, Cmd::TowerResult_Request>([](const auto& won, const auto& fight) {
             account().initCopyWinDataFromNet(won, fight.tid(), typeOf(fight.tid()));
             countFight(rules::taskOfFight(typeOf(fight.tid())));
         })},
        {CP_BOX_LEVEL, row<Cmd::ItemList>([](const auto& items, const auto& floor) {
             account().setBoxDataWithId(floor.tid());
             account().initTowerBoxReward(items);
         })},
        {CC_MOPUP_LEVEL, row<Cmd::MopupTower_Response>([](const auto& pass, const auto&) {
             // The increment takes effect after the value is passed on: on floor 5, box 5 is
             // marked and the current floor becomes 6.
             account().setBoxDataWithId(account().m_tower.m_curLevel++);  // its box was taken along
             account().initMopUpDataFromNet(pass, 0, 1);
             count(rules::TowerWon);
         })},

        // arena and prison
        {CP_LOAD_ARENAROLE, into(&Player::initOpponentFromNet)},
        {CP_ARENA_TEAM, into(&Player::initArenaFromNet)},
        {CP_ARENA_RECORD, into(&Player::initArenaRecord)},
        {CP_ENTER_ARENA, row<Cmd::EnterArena_Response>([](const auto&, const auto&) { countFight(rules::Arena); })},
        {CP_RESULT_ARENA, row<Cmd::ArenaInfo>([](const auto& info, const auto&) {
             // Nothing is counted here because the arena fight was already counted on entering.
             // The opponents are dropped after the fight, so they have to be loaded again.
             account().initArenaFromNet(info);
             account().m_arenaOpponents.clear();
         })},
        {CP_RESET_ARENA, into(&Player::resetOpponetFromNet)},
        {CP_TEXT_PRISON, into(&Player::initPrisonRecordFromNet)},
        {CP_ENTER_PRISON, into(&Player::initPrisonEnterFromNet)},
        {CP_REVOLT_PRISON, into(&Player::initPrisonEnterFromNet)},
        {CP_SEARCH_PRISON, row<Cmd::PrisonSearch_Response>([](const auto& found, const auto&) {
             // A search without a result leaves the previous target in place.
             if (found.result()) account().updatePrisonTarget(found);
         })},
        {CP_RESULT_PRISON, row<Cmd::PrisonResult_Response>([](const auto& prison, const auto& won) {
             // The outcome of the fight was sent in the request's tid. With any value but 1 the
             // reply is not used and the prisoners stay as they are.
             if (won.tid() == 1) account().updatePrisonList(prison);
         })},
        {CP_REVOLT_RESULT, row<Cmd::Prison_Response>([](const auto& prison, const auto& won) {
             // The same test as above, but a successful revolt replaces the whole prison data and
             // not just the list of prisoners.
             if (won.tid() == 1) account().initPrisonDataFromNet(prison);
         })},
        {CP_RELEASE_PRISON, row<Cmd::PrisonList_Response, Name>([](const auto&, const auto& prisoner) {
             // The request names the prisoner by uid while releasePrisonRole wants a position, so
             // the uid is looked up first. With the uids a, b and c, releasing b passes 1. An
             // unknown uid releases nobody.
             const auto& all = account().m_prisoners;
             const auto found = std::ranges::find(all, prisoner.id(), &PrisonRoleData_ST::m_uid);
             if (found != all.end()) account().releasePrisonRole(int(found - all.begin()));
         })},

        // world boss and throne
        {CP_ENTER_WORLDBOSS, into(&Player::updateWorldBossData)},
        {CP_RESULT_WORLDBOSS, row<Cmd::Worldboss_Response>([](const auto& fight, const auto&) {
             account().initWorldBossResultFromNet(fight);
             countFight(rules::BossFought);
         })},
        {CP_RESET_WORLDBOSS, into(&Player::resetBossFromNet)},
        {CP_LOAD_TEAMMATE, into(&Player::initFriendTeamData)},
        {CP_ENTER_DEVIL, into(&Player::initThroneEnterDataFromNet)},
        {CP_RESULT_DEVIL, row<Cmd::ResultDevil_Response>([](const auto& fight, const auto&) {
             account().initThroneResultData(fight);
             countFight(rules::ThroneFought);
         })},
        {CP_RESET_DEVIL, into(&Player::resetThroneFromNet)},
        {CP_LOAD_COMMISSION, into(&Player::initThroneIncomeDataFromNet)},
        {CP_RECEIVE_COMMISSION, row<Cmd::ConsumeItem>([](const auto& gold, const auto&) { account().setUserGold(gold.final()); })},

        // tasks, activities, mail, sign-in
        {CP_TAKE_TASK, row<Cmd::TaskTask_Response>([](const auto& reward, const auto& task) {
             account().DeleteTaskItem(task.tid());  // first: the server may give the same task out again
             account().addTaskReward(reward);
             // The lists of TaskManage are copies made from the account, so they are rebuilt last;
             // otherwise the task just claimed would still be shown.
             TaskManage::shareTaskManage()->initTask();
         })},
        {CP_TAKE_LIVENESS, row<Cmd::ItemList>([](const auto& items, const auto& chest) {
             account().addItemList(items);
             // dueChest reads this list, so the entry both closes this chest and lets the next one
             // open.
             TaskManage::shareTaskManage()->m_livenessRewardList.push_back(chest.tid());
         })},
        {CP_TAKE_ACHIEVEMENT, row<Cmd::ItemList>([](const auto& items, const auto& goal) {
             account().addItemList(items);
             account().AddAchievementID(goal.tid());
         })},
        {CP_TAKE_EMAIL, row<Cmd::ItemList, Name>([](const auto& gifts, const auto& mail) {
             // The mail goes away as soon as its attachments are taken. An id that is not in the
             // list removes nothing, and the gifts are added all the same.
             std::erase_if(account().m_mails, [&](const MailItem_ST& one) { return one.m_mailId == mail.id(); });
             account().addItemList(gifts);
         })},
        {CP_SIGN, row<Cmd::Sign_Response>([](const auto& reward, const auto&) {
             account().AddSignResponse(reward);
             // The reward is handed on in any case, but only state 1 marks today as signed and
             // moves the number of signed days.
             if (reward.state() != 1) return;
             account().m_signState = 1;
             account().m_signedDays = reward.index();
         })},

        // friends
        {CP_FRIEND_APPLY, row<Cmd::Simple_Role>([](const auto& role, const auto&) { account().addApplications(listOf(role)); })},
        {CP_LOAD_FRIEND_APPLY, into(&Player::addApplications)},
        {CP_ACCEPT_FRIEND, row<Cmd::Simple_Role>([](const auto& role, const auto&) {
             // The application is withdrawn before the role joins the friends, so the same person
             // is not held in both lists.
             account().dropApplications(listOf(role));
             account().AddFriendData(role);
         })},

        // the player
        {CP_UPDATE_ROLE, row<Cmd::CreateRole_Request>([](const auto& role, const auto&) { account().setNameFigure(role.name(), role.figure()); })},
    };
    return all;
}

}  // namespace

// The request is the message sent with this command, still serialized. It is needed because many
// replies do not repeat which stage, shop or mail was asked about.
void applyReply(int cmd, const std::string& body, const std::string& request) {
    const auto found = effects().find(cmd);
    // A command without a row ends here, without a refresh of the screens.
    if (found == effects().end()) return;
    found->second(body, request);
    // The notices follow the effect, so that screens read the new values. They are also sent after
    // a reply that could not be read.
    ObjectMassageManger::userDataChange();
    ObjectMassageManger::layerRefreshUI();
}
