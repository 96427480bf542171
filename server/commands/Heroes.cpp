// Heroes: cards that are turned, stars, quality, experience, skills, equipment worn, the two teams.
#include "config/rules/Growth.h"
#include "server/Commands.h"

#include <algorithm>

namespace server {

namespace {

// Changes heroes and what hangs on them: cards become heroes or fragments, and stars, quality,
// experience and skills are raised for items or gold. Raising follows one path: find the hero
// through Holdings, check the limits, take the cost, change the hero, then copy him into the
// reply. turnCard serves both a card turned on request and those still waiting when the heroes are
// loaded. storeTeam filters the team here and the arena's defence alike.
void turnCard(Account& me, int cardItem, Cmd::TakeHero& reply) {
    auto& waiting = *me.mutable_cards();
    const auto found = std::find(waiting.begin(), waiting.end(), cardItem);
    require(found != waiting.end(), NotYours);
    waiting.erase(found);
    Holdings own(me);
    const int heroId = tables().getConfigtab_item_base_sysDataST(cardItem).item_use_effect;
    const auto card = tables().getConfigtab_card_attribute_sysDataST(heroId);
    // Asked before addHero, after which the answer would be 1 for a new hero too.
    reply.set_type(own.findHero(heroId) ? 1 : 0);
    if (!own.findHero(heroId)) {
        *reply.mutable_hero() = own.addHero(heroId);
        return;
    }
    Items list;
    own.give(rules::starNeeds(card).m_fragmentId, rules::chipsOfSecondHero(card), &list);
    if (!list.empty()) *reply.mutable_item() = list[0];
}

Cmd::HeroList loadHeroes(Turn& turn) {
    if (turn.see().cards_size() > 0) {
        Account& me = turn.me();
        Cmd::TakeHero unread;
        // A copy, because turnCard erases from me.cards() while the loop runs.
        const std::vector<int> waiting(me.cards().begin(), me.cards().end());
        for (const int card : waiting)  // what the tables do not know waits for others
            if (tables().card_attribute_sys.has(tables().getConfigtab_item_base_sysDataST(card).item_use_effect)) turnCard(me, card, unread);
    }
    Cmd::HeroList list;
    *list.mutable_list() = turn.see().heroes();
    return list;
}

Cmd::TakeHero takeHero(Turn& turn, int cardItem) {
    Cmd::TakeHero reply;
    turnCard(turn.me(), cardItem, reply);
    reply.set_id(0);
    reply.set_final(Holdings(turn.me()).balance(Gold));
    return reply;
}

// Copies the hero and reads the balance as they are now, so call it after the payment and the
// change. The gold passed in is just told to the client; nothing is paid here.
Cmd::BuHero paidReply(Holdings& own, const Cmd::Hero& hero, int gold) {
    Cmd::BuHero reply;
    reply.set_id(Gold);
    reply.set_num(gold);
    reply.set_final(own.balance(Gold));
    *reply.mutable_target() = hero;
    return reply;
}

Cmd::BuHero composeHero(Turn& turn, int heroId) {
    Holdings own(turn.me());
    const auto card = tables().getConfigtab_card_attribute_sysDataST(heroId);
    require(card.id == heroId && heroId < 1500, Malformed);
    require(!own.findHero(heroId), DoneAlready);
    const auto needs = rules::starNeeds(card);
    Items list;
    // No fragments to ask for means that the hero cannot be made this way; without the check he
    // would cost nothing.
    require(needs.total(card.hero_star) > 0, NotYetOpen);
    own.take(needs.m_fragmentId, needs.total(card.hero_star), &list);
    Cmd::BuHero reply = paidReply(own, own.addHero(heroId), 0);
    *reply.mutable_list() = list;
    return reply;
}

Cmd::BuHero raiseStar(Turn& turn, int heroId) {
    Holdings own(turn.me());
    Cmd::Hero& hero = own.hero(heroId);
    const int star = hero.advlv();
    const auto card = tables().getConfigtab_card_attribute_sysDataST(hero.tid());
    const int gold = rules::starGold(card, star);
    const auto needs = rules::starNeeds(card);
    require(needs.next(star) > 0, NotYetOpen);
    Items list;
    own.take(needs.m_fragmentId, needs.next(star), &list);
    own.pay(Gold, gold);
    hero.set_advlv(star + 1);
    Cmd::BuHero reply = paidReply(own, hero, gold);
    *reply.mutable_list() = list;
    return reply;
}

Cmd::BuHero raiseQuality(Turn& turn, int heroId) {
    Holdings own(turn.me());
    Cmd::Hero& hero = own.hero(heroId);
    require(hero.qualv() < 13, NotYetOpen);
    // The row of the quality to come holds the price and the level needed: a hero at 4 is judged
    // by the row for 5, and 13 is the end.
    const auto row = rules::qualityRow(hero.tid(), hero.qualv() + 1);
    require(row.id > 0 && hero.level() >= row.hero_advance_level, NotYetOpen);
    Items list;
    for (const auto& [item, count] : pairsOf(row.hero_advance_materials)) own.take(item, count, &list);
    own.pay(Gold, row.gold_expend);
    hero.set_qualv(hero.qualv() + 1);
    own.openSkills(hero);
    Cmd::BuHero reply = paidReply(own, hero, row.gold_expend);
    *reply.mutable_list() = list;
    return reply;
}

Cmd::ItemList wear(Turn& turn, const Cmd::AdornHero& wanted) {
    Holdings own(turn.me());
    const Cmd::Hero& hero = own.hero(wanted.hid());
    Cmd::ItemList reply;
    // A minus before the hero's id marks a piece that came off; one that goes on is shown with the
    // id itself.
    const auto takeOff = [&](Piece& piece) {
        piece.set_wearer(0);
        Holdings::show(piece, reply.mutable_list(), -hero.id());
    };
    // Without a piece to put on, down names the one to take off, and it must be worn by this very
    // hero.
    if (wanted.up() == 0) {
        Piece& worn = own.piece(wanted.down());
        require(worn.wearer() == hero.id(), NotYours);
        takeOff(worn);
        return reply;
    }
    Piece& piece = own.piece(wanted.up());
    const auto row = tables().getConfigtab_equipbase_sysDataST(piece.tid());
    const auto card = tables().getConfigtab_card_attribute_sysDataST(hero.tid());
    require(piece.wearer() == 0, DoneAlready);
    require(row.equip_type == int(card.hero_sub_type) && row.equip_apparel_level <= hero.level(), NotYetOpen);
    // A hero wears one piece of a subtype, so the old one comes off first. The new piece still has
    // wearer 0 and is not caught by this loop.
    for (Piece& worn : *turn.me().mutable_pieces())
        if (worn.wearer() == hero.id() &&
            tables().getConfigtab_equipbase_sysDataST(worn.tid()).equip_subtype == row.equip_subtype)
            takeOff(worn);
    piece.set_wearer(hero.id());
    Holdings::show(piece, reply.mutable_list(), hero.id());
    return reply;
}

Cmd::TrainHero_Response train(Turn& turn, const Cmd::TrainHero_Request& wanted) {
    Holdings own(turn.me());
    Cmd::Hero& hero = own.hero(wanted.hid());
    require(hero.level() < own.level().hero_level_limit, NotYetOpen);
    Cmd::TrainHero_Response reply;
    // 64 bits, since a single entry may multiply an effect by up to 99,999; the sum is cut to a
    // billion before it goes into an int.
    int64_t experience = 0;
    for (const Cmd::SimpleItem& item : wanted.list()) {
        require(item.tid() >= 100101 && item.tid() <= 100103 && item.num() > 0 && item.num() < 100000, Malformed);
        own.take(item.tid(), item.num(), reply.mutable_list());
        experience += int64_t(tables().getConfigtab_item_base_sysDataST(item.tid()).item_use_effect) * item.num();
    }
    own.gainExperience(hero, int(std::min<int64_t>(experience, 1'000'000'000)));  // more than all levels take
    *reply.mutable_target() = hero;
    return reply;
}

Cmd::BuHero raiseSkill(Turn& turn, const Cmd::HeroSkill_Request& wanted) {
    Holdings own(turn.me());
    Cmd::Hero& hero = own.hero(wanted.hid());
    const auto card = tables().getConfigtab_card_attribute_sysDataST(hero.tid());
    // place is the index both in the card's skills and in the hero's list, so the two must keep
    // one order. It ends at 6 when the card has no such skill.
    int place = 0;
    while (place < 6 && skillOf(card, place) != wanted.skillid()) ++place;
    require(place < 6 && wanted.count() >= 1 && wanted.count() <= 100, Malformed);
    Cmd::SkillInfo& skill = *hero.mutable_list(place);
    const int demand = tables().getConfigtab_skill_visual_effectDataST(wanted.skillid()).level_demand;
    // A skill lags behind the hero by its demand: at hero level 30 and demand 10 it may reach 21,
    // so from 18 three more are allowed.
    require(skill.level() > 0 && skill.level() + wanted.count() <= hero.level() + 1 - demand, NotYetOpen);
    int gold = 0;
    // Adds the price of each level that is left behind: from 18 to 21 with demand 10 these are
    // rows 230027, 230028 and 230029.
    for (int level = skill.level(); level < skill.level() + wanted.count(); ++level)
        gold += tables().getConfigtab_skill_upgradeDataST(229999 + demand + level).skill_upgrade_gold;
    own.pay(Gold, gold);
    skill.set_level(skill.level() + wanted.count());
    own.count(rules::SkillRaised, wanted.count());
    return paidReply(own, hero, gold);
}

Cmd::Team loadTeam(Turn& turn) {
    Cmd::Team team;
    *team.mutable_list() = turn.see().team();
    return team;
}

}  // namespace

// Five heroes of the account, each once; whatever else is asked for becomes an empty place.
void storeTeam(Account& me, const Cmd::Team& wanted, google::protobuf::RepeatedField<int32_t>& team) {
    Holdings own(me);
    // wanted must not share its storage with team, which is emptied before wanted is read.
    team.Clear();
    for (int place = 0; place < 5; ++place) {
        const int id = place < wanted.list_size() ? wanted.list(place) : 0;
        // The team so far is searched, so a repeat turns into 0: with heroes 7 and 9, a wish for
        // 7, 7, 9 is stored as 7, 0, 9, 0, 0.
        const bool again = std::find(team.begin(), team.end(), id) != team.end();
        team.Add(own.findHero(id) && !again ? id : 0);
    }
}

// Answers with the team as stored, so the client sees which places were emptied.
static Cmd::Team changeTeam(Turn& turn, const Cmd::Team& wanted) {
    storeTeam(turn.me(), wanted, *turn.me().mutable_team());
    return loadTeam(turn);
}

const std::vector<Command> heroCommands = {
    {CP_LOAD_HERO, run<loadHeroes>}, {CP_TAKE_HERO, run<takeHero>}, {CP_COMBINE_HERO, run<composeHero>},
    {CP_STAR_HERO, run<raiseStar>}, {CP_QUALITY_HERO, run<raiseQuality>}, {CP_ADORN_HERO, run<wear>},
    {CP_TRAIN_HERO, run<train>}, {CP_SKILL_HERO, run<raiseSkill>}, {CP_LOAD_TEAM, run<loadTeam>},
    {CP_REFRESH_TEAM, run<changeTeam>},
};

}  // namespace server
