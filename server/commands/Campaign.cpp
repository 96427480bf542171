// Campaign stages and special copies; the tower.
#include "config/rules/Stages.h"
#include "server/Commands.h"
#include "server/Fights.h"
#include "server/Mail.h"

#include <map>

namespace server {

namespace {

// Runs two sorts of fights against stages: campaign stages with special copies, and the tower,
// whose floors are stages with consecutive ids. Entering checks the conditions and draws the drops
// into the open fight; the result must name that same stage before drops, gold and experience are
// paid. A sweep draws and pays at once, without an open fight. Campaign progress lies in the
// account's stage records, tower progress in the current floor, the best floor and the opened
// boxes.
constexpr int Chapter = 1;  // a `checkpoint_type`

// The id under whose record tries and resets are counted, which need not be the stage itself;
// stars stay under the stage's own id. Mixing up the two keys would break the limits.
int countedOn(const tab_checkpoints_sysDataStruct& stage) { return rules::countedOn(stage.id, stage.checkpoint_type); }

// No record, and a record that holds just tries, both give 0, so a value above 0 means that the
// stage was won.
int starsOf(const Account& me, int stage) {
    const auto found = me.stages().find(stage);
    return found == me.stages().end() ? 0 : found->second.stars();
}

Cmd::TowerList loadStages(Turn& turn) {
    Cmd::TowerList list;
    for (const auto& [stage, record] : turn.see().stages()) {
        Cmd::Tower& one = *list.add_list();
        one.set_tid(stage);
        one.set_appraise(record.stars());
        one.set_count(record.tries());
        one.set_reset(record.resets());
    }
    return list;
}

Cmd::SimpleItem resetStage(Turn& turn, int stageId) {
    Account& me = turn.me();
    Holdings own(me);
    const auto stage = stageRow(stageId);
    const bool copy = rules::isSpecialCopy(stage.checkpoint_type);
    require(copy || stage.checkpoint_type == Chapter, Malformed);
    StageRecord& record = (*me.mutable_stages())[countedOn(stage)];
    require(record.tries() > 0, NothingToReset);
    const int resets = record.resets();
    // Copies have a number of resets set by VIP and none of them free; chapter stages have no such
    // limit but some free ones, after which the price goes by the resets made.
    require(!copy || resets < own.vip().reset_hunting_times, UsedUp);
    own.pay(Diamonds, rules::priceAfter(copy ? 0 : own.vip().free_reset_elite_checkpoints_times, resets));
    record.set_tries(0);
    record.set_resets(resets + 1);
    Cmd::SimpleItem reply;
    reply.set_tid(stageId);
    reply.set_num(own.balance(Diamonds));
    return reply;
}

// Shared by entering and sweeping. It changes nothing: energy and tries are looked at here and
// booked later, by winStage or sweepStage.
void checkOpen(const Account& me, const tab_checkpoints_sysDataStruct& stage) {
    require(stage.checkpoint_type == Chapter || rules::isSpecialCopy(stage.checkpoint_type), Malformed);
    if (rules::isSpecialCopy(stage.checkpoint_type)) needLevel(me, 8109);
    require(me.level() >= stage.level_demand, NotYetOpen);
    const bool first = stage.id % 100 == 1;
    // A named predecessor counts first; otherwise it is the id before, except for an id ending in
    // 01. So 1205 needs 1204, and 1201 needs nothing.
    const int before = stage.propose_checkpoint_id > 0 ? stage.propose_checkpoint_id : first ? 0 : stage.id - 1;
    require(before <= 0 || starsOf(me, before) > 0, NotYetOpen);
    const auto counted = me.stages().find(countedOn(stage));
    require(counted == me.stages().end() || counted->second.tries() < stage.through_times, UsedUp);
    require(me.energy() >= stage.energy_expend, NoEnergy);
}

Cmd::EnterTower_Response enterStage(Turn& turn, int stageId) {
    const auto stage = stageRow(stageId);
    checkOpen(turn.see(), stage);
    // The drops are drawn now and kept in the fight, so that the win pays what was drawn here.
    // Stars still at 0 make it a first win.
    return drawDrops(openFight(turn.me(), CP_TOWER_RESULT, stageId), stage, starsOf(turn.see(), stageId) == 0);
}

// What a win pays besides items, told in the fields that win and sweep share.
template <class Reply> void payWin(Account& me, const tab_checkpoints_sysDataStruct& stage, Reply& reply) {
    Holdings own(me);
    own.earn(Gold, stage.gold_reward);
    own.gainExperience(stage.city_exp_reward);
    reply.set_gold(stage.gold_reward);
    reply.set_finalgold(own.balance(Gold));
    reply.set_tub(stage.city_exp_reward);
    reply.set_mclv(me.level());
    reply.set_mctub(me.experience());
    reply.set_engery(me.energy());
}

std::vector<rules::Pair> promised(const Fight& fight) {
    std::vector<rules::Pair> drops;
    for (const auto& one : fight.drops()) drops.push_back({one.tid(), one.count()});
    return drops;
}

// The victory screen compares the list with the bag, so money stays out of it.
void payDrops(Account& me, const Fight& fight, Items* list) {
    for (const auto& one : fight.drops())
        Holdings(me).give(one.tid(), one.count(), Holdings::isMoney(one.tid()) ? nullptr : list);
}

void payTeam(Account& me, const std::vector<Cmd::Hero*>& team, const tab_checkpoints_sysDataStruct& stage,
             Cmd::TowerResult_Response& reply) {
    reply.set_exp(stage.hero_exp_reward);
    for (Cmd::Hero* hero : team) {
        // The gain comes before the copy into the reply, so the client gets the hero as he is
        // afterwards.
        Holdings(me).gainExperience(*hero, stage.hero_exp_reward);
        *reply.add_hlist() = *hero;
    }
}

Cmd::TowerResult_Response winStage(Turn& turn, const Cmd::TowerResult_Request& told) {
    Account& me = turn.me();
    const Fight fight = fightOf(me, CP_TOWER_RESULT);
    require(fight.stage() == told.tid() && told.appraise() >= 1 && told.appraise() <= 3, BadResult);
    const auto stage = stageRow(told.tid());
    // Energy was checked on entering but not taken, and may have been spent since.
    require(me.energy() >= stage.energy_expend, NoEnergy);
    me.set_energy(me.energy() - stage.energy_expend);
    StageRecord& counted = (*me.mutable_stages())[countedOn(stage)];
    counted.set_tries(counted.tries() + 1);
    const int tries = counted.tries();
    StageRecord& record = (*me.mutable_stages())[stage.id];
    // A poorer win takes no stars away: with 3 stored and 1 told it stays 3.
    record.set_stars(std::max(record.stars(), told.appraise()));

    Cmd::TowerResult_Response reply;
    payTeam(me, fighters(me, told.list()), stage, reply);
    payDrops(me, fight, reply.mutable_ilist());
    // After the drops, because payWin reports the final gold, and money among the drops is left
    // out of the list.
    payWin(me, stage, reply);
    reply.set_count(tries);
    reply.set_appraise(told.appraise());
    Holdings(me).count(rules::taskOfFight(stage.checkpoint_type));
    return reply;
}

Cmd::MopupTower_Response sweepStage(Turn& turn, const Cmd::TowerMopup_Request& wanted) {
    Account& me = turn.me();
    Holdings own(me);
    const auto stage = stageRow(wanted.tid());
    // Three stars stand in for the fight that is skipped; checkOpen then applies the same limits
    // of level, tries and energy as for entering.
    require(starsOf(me, stage.id) == 3, NotYetOpen);
    checkOpen(me, stage);
    Cmd::MopupTower_Response reply;
    own.take(100107, 1, reply.mutable_ilist(), NoTickets);
    me.set_energy(me.energy() - stage.energy_expend);
    StageRecord& counted = (*me.mutable_stages())[countedOn(stage)];
    counted.set_tries(counted.tries() + 1);
    // A local Fight that just holds the draw and is not stored in the account. The draw gets
    // false, since a stage with three stars has had its first win.
    Fight drops;
    drawDrops(drops, stage, false);
    payWin(me, stage, reply);
    own.give(promised(drops), reply.mutable_tlist());
    reply.set_count(counted.tries());
    own.count(rules::taskOfFight(stage.checkpoint_type));
    return reply;
}

// --- the tower: floors are stages, each floor passed leaves a box

constexpr int firstFloor = 405601;
// The floor to fight next. Unset is 0 in the account and reads as the first floor.
int floorOf(const Account& me) { return std::max(me.tower_floor(), firstFloor); }
bool isOpened(const Account& me, int floor) { return std::ranges::find(me.tower_boxes(), floor) != me.tower_boxes().end(); }

Cmd::PataInfo loadTower(Turn& turn) {
    const Account& me = turn.see();
    Cmd::PataInfo info;
    info.set_curlevel(floorOf(me));
    // With no floor passed yet this is 405600, one below the first.
    info.set_maxlevel(std::max(me.tower_best(), firstFloor - 1));
    info.set_reset(me.tower_resets());
    for (int floor = firstFloor; floor < floorOf(me); ++floor) {
        Cmd::LevelInfo& box = *info.add_list();
        box.set_tid(floor);
        box.set_state(isOpened(me, floor));
    }
    return info;
}

// What lies in boxes that nobody has opened comes by mail.
void sendBoxes(Account& me) {
    // Counts of the same item are added up, so two boxes with 2 and 3 of an item become one gift
    // of 5.
    std::map<int, int> left;
    for (int floor = firstFloor; floor < floorOf(me); ++floor)
        if (!isOpened(me, floor))
            for (const auto& [item, count] : pairsOf(stageRow(floor).first_blood_drop)) left[item] += count;
    std::vector<rules::Pair> gifts;
    for (const auto& [item, count] : left) gifts.push_back({item, count});
    if (!gifts.empty()) sendMail(me, "恶魔塔宝箱", "重置前没有打开的宝箱，都替你收好了。", gifts);
}

Cmd::ResetArena_Response resetTower(Turn& turn) {
    Account& me = turn.me();
    Holdings own(me);
    const int resets = me.tower_resets();
    require(floorOf(me) > firstFloor, NothingToReset);
    // max leaves one reset even where the VIP row grants none.
    require(resets < std::max(1, own.vip().reset_expedition_times), UsedUp);
    // Must come before the floor and the list of boxes are set back: sendBoxes reads both to find
    // what is unopened.
    sendBoxes(me);
    me.set_tower_floor(firstFloor);
    me.clear_tower_boxes();
    me.set_tower_resets(resets + 1);
    return payReset(own, rules::priceAfter(1, resets), me.tower_resets(), firstFloor);
}

Cmd::EnterTower_Response enterTower(Turn& turn) {
    needLevel(turn.see(), 8113);
    const int floor = floorOf(turn.see());
    // Once the last floor is passed, floorOf is one beyond the group's end, and nothing is left to
    // fight until a reset.
    require(floor <= stageRow(firstFloor).checkpoint_group_last_id, UsedUp);
    const auto stage = stageRow(floor);
    require(turn.see().level() >= stage.level_demand, NotYetOpen);
    return drawDrops(openFight(turn.me(), CP_RESULT_LEVEL, floor), stage, false);  // the first win's reward lies in the box
}

void passFloor(Account& me, int floor) {
    me.set_tower_floor(floor + 1);
    // The best floor survives a reset, which is what lets sweepTower pass floors again.
    me.set_tower_best(std::max(me.tower_best(), floor));
    Holdings(me).count(rules::TowerWon);
}

Cmd::TowerResult_Response winTower(Turn& turn, const Cmd::TowerResult_Request& told) {
    Account& me = turn.me();
    const Fight fight = fightOf(me, CP_RESULT_LEVEL);
    require(fight.stage() == told.tid() && told.appraise() == 3, BadResult);
    const auto stage = stageRow(told.tid());
    Cmd::TowerResult_Response reply;
    payTeam(me, fighters(me, told.list()), stage, reply);
    payDrops(me, fight, reply.mutable_ilist());
    payWin(me, stage, reply);
    passFloor(me, stage.id);
    reply.set_count(me.tower_floor());
    reply.set_appraise(told.appraise());
    return reply;
}

Cmd::ItemList openBox(Turn& turn, int floor) {
    Account& me = turn.me();
    // Floors below the current one have been passed, so those have a box. The mark set below also
    // makes sendBoxes leave the box out.
    require(floor >= firstFloor && floor < floorOf(me), NotYetOpen);
    require(!isOpened(me, floor), DoneAlready);
    me.add_tower_boxes(floor);
    Cmd::ItemList reply;
    Holdings(me).give(pairsOf(stageRow(floor).first_blood_drop), reply.mutable_list());
    return reply;
}

Cmd::MopupTower_Response sweepTower(Turn& turn) {
    Account& me = turn.me();
    Holdings own(me);
    const int floor = floorOf(me);
    require(own.vip().expedition_onekey_times && floor <= me.tower_best(), NotYetOpen);
    auto stage = stageRow(floor);
    stage.city_exp_reward = 0;  // the client reads nothing here but the items
    Cmd::MopupTower_Response reply;
    payWin(me, stage, reply);
    Fight drops;
    drawDrops(drops, stage, true);  // with the box
    own.give(promised(drops), reply.mutable_tlist());
    // The draw above already had the box in it; without this mark openBox or sendBoxes would pay
    // it again.
    me.add_tower_boxes(floor);
    passFloor(me, floor);
    reply.set_count(me.tower_floor());
    // Gold goes in as an item whose number is the balance after the sweep, not the gain.
    Cmd::Item& gold = *reply.add_ilist();
    gold.set_id(Holdings::itemFor(rules::GoldItem));
    gold.set_tid(gold.id());
    gold.set_num(own.balance(Gold));
    return reply;
}

}  // namespace

const std::vector<Command> campaignCommands = {
    {CP_LOAD_TOWER, run<loadStages>}, {CP_TOWER_RESET, run<resetStage>}, {CP_TOWER_ENTER, run<enterStage>},
    {CP_TOWER_RESULT, run<winStage>, true}, {CP_TOWER_MOPUP, run<sweepStage>},
};
const std::vector<Command> towerCommands = {
    {CP_LOAD_PATA, run<loadTower>}, {CP_RESET_PATA, run<resetTower>}, {CP_ENTER_LEVEL, run<enterTower>},
    {CP_RESULT_LEVEL, run<winTower>, true}, {CP_BOX_LEVEL, run<openBox>}, {CC_MOPUP_LEVEL, run<sweepTower>},
};

}  // namespace server
