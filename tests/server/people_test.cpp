// What players have to do with each other.
#include "tests/server/Rules.h"

#include <set>

namespace {

// Adds a second real player to the one from Rules. Requests of the first go through ask, those of
// the second through otherAsks. With change, either account is altered directly, so a scene can be
// set without playing it.
class People : public Rules {
protected:
    void SetUp() override {
        Rules::SetUp();
        m_other = m_game.enter("other");
    }
    // Works on raw bytes, unlike ask: the request comes serialized and the body goes back
    // unparsed. A wrong status fails the test but does not stop it, so the caller still gets the
    // body, whatever it holds.
    std::string otherAsks(int command, const std::string& request = "", int status = 0) {
        const Answer answer = m_game.answer(m_other, command, request);
        EXPECT_EQ(answer.status, status) << command;
        return answer.body;
    }
    const Account& other() { return *m_store.account(m_other); }
    // Writes the target straight into the account instead of searching for one, then enters and
    // reports a win (1). The target has to stand there before CP_ENTER_PRISON, since that request
    // names nobody.
    Cmd::PrisonRole_Response capture(const std::string& uid) {
        change([&](Account& me) { me.mutable_prison_target()->set_uid(uid); });
        ask<Cmd::PrisonEnter_Response>(CP_ENTER_PRISON);
        return ask<Cmd::PrisonResult_Response>(CP_RESULT_PRISON, 1).target();
    }
    std::string m_other;
};

TEST_F(People, TheFirstOfTheArenaStaysFirstByWinning) {
    Store::Changes changes;
    changes.realm = m_store.realm();
    auto& ladder = *changes.realm->mutable_ladder();
    // Both leave the ladder first, or putting them in front would list them twice.
    ladder.erase(std::remove_if(ladder.begin(), ladder.end(), [&](const auto& uid) { return uid == m_uid || uid == m_other; }), ladder.end());
    // Whoever is put in front last is first: m_other takes the head, then m_uid pushes him to the
    // second place.
    for (const std::string& uid : {m_other, m_uid}) {
        *ladder.Add() = uid;
        // A repeated field has no insertion at the front, so the new last entry is swapped
        // forward: a b x becomes a x b, then x a b.
        for (int i = ladder.size() - 1; i > 0; --i) ladder.SwapElements(i, i - 1);
    }
    m_store.save(std::move(changes));
    change(m_other, [](Account& one) { one.add_defence(one.team(0)); });
    change([](Account& me) { me.set_level(30); });
    const auto below = ask<Cmd::ArenaRole_List>(CP_LOAD_ARENAROLE).list(0);
    EXPECT_EQ(below.uid(), m_other);
    EXPECT_EQ(below.hlist_size(), 1) << "the team for defence";
    Cmd::TemplateStr_Request opponent;
    opponent.set_id(m_other);
    ask<Cmd::EnterArena_Response>(CP_ENTER_ARENA, opponent);
    Cmd::ResultArena_Request result;
    result.set_uid(m_other);
    result.set_result(1);
    // A plain exchange of places would send the winner from 1 down to 2.
    EXPECT_EQ(ask<Cmd::ArenaInfo>(CP_RESULT_ARENA, result).rank(), 1);
}

TEST_F(People, TheNightPaysThePlacesOfTheEvening) {
    ask<Cmd::Role>(CP_LOAD_ROLE);
    change([](Account& me) { me.set_boss_damage(100'000'000); });
    otherAsks(CP_LOAD_ROLE);
    change(m_other, [&](Account& one) { one.set_boss_damage(200'000'000), one.set_level(30), one.add_arena_offered(m_uid); });
    const int mails = account().mails_size();
    m_now += 24 * 3600;
    otherAsks(CP_ENTER_ARENA, text(m_uid));  // the first of the morning takes the place of whoever still sleeps
    otherAsks(CP_RESULT_ARENA, bytesOf<Cmd::ResultArena_Request>([&](auto& won) { won.set_uid(m_uid), won.set_result(1); }));
    m_now += 24 * 3600;
    ask<Cmd::Role>(CP_LOAD_ROLE);
    // Two nights have passed, but the day between, on which he asked for nothing, brings him no
    // mail of its own.
    ASSERT_EQ(account().mails_size(), mails + 2);
    // The place he held on the first evening, before the fight of the next morning took it from
    // him.
    EXPECT_EQ(account().mails(mails).text(), "你在竞技场的排名：第101名。");
    EXPECT_EQ(account().mails(mails + 1).text(), "你的伤害排名：第2名。");
}

// Each day that somebody began is paid once, in whatever order they come.
TEST_F(People, AClockThatIsSetBackCostsNoReward) {
    ask<Cmd::Role>(CP_LOAD_ROLE);
    change([](Account& me) { me.set_boss_damage(100'000'000); });
    const int mails = account().mails_size();
    m_now -= 24 * 3600;
    ask<Cmd::Role>(CP_LOAD_ROLE);
    EXPECT_EQ(account().mails_size(), mails + 2) << "of the arena and of the boss";
    // Call the first day 0. The clock stands at -1 and goes to 0, -1, 0 and 1. The first step
    // closes day -1, which had no damage and so brings one mail; the other three close days that
    // are paid already.
    for (const int days : {1, -1, 1, 1}) {
        m_now += days * 24 * 3600;
        otherAsks(CP_LOAD_ROLE);
        EXPECT_EQ(account().mails_size(), mails + 3) << "of the arena alone";
    }
}

// By what a player does on the first day, on the fifth and after a month.
TEST_F(People, TheFirstPlaceAgainstTheBossTakesWeeks) {
    ask<Cmd::Role>(CP_LOAD_ROLE);
    // Damage, then the best and the worst rank allowed: 130'000 has to land between 20 and 60.
    for (const auto& [damage, best, last] : {std::tuple(33'000, 60, 100), {130'000, 20, 60}, {300'000, 1, 1}}) {
        change([&, damage = damage](Account& me) { me.set_boss_damage(damage); });
        const int rank = ask<Cmd::WorldBossRole>(CP_LOAD_WORLDBOSS).rank();
        EXPECT_TRUE(best <= rank && rank <= last) << damage << ": " << rank;
    }
}

// The client keeps what it hears, and never tells of a refusal: who was refused may apply again.
TEST_F(People, EachApplicationIsToldOnce) {
    const std::string friendly = m_game.enter("friendly"), shy = m_game.enter("shy");
    m_game.answer(friendly, CP_ADD_FRIEND, text(m_uid));
    EXPECT_EQ(ask<Cmd::Simple_RoleList>(CP_LOAD_FRIEND_APPLY).list_size(), 1) << "it came while the client was away";
    EXPECT_EQ(ask<Cmd::Simple_RoleList>(CP_LOAD_FRIEND_APPLY).list_size(), 0);
    // From here on everybody counts as present, so an application is pushed at once instead of
    // waiting for the list.
    m_game.isHere = [](const std::string&) { return true; };
    for (int again = 0; again < 2; ++again) EXPECT_EQ(m_game.answer(shy, CP_ADD_FRIEND, text(m_uid)).pushes.size(), 1u);
    EXPECT_EQ(ask<Cmd::Simple_RoleList>(CP_LOAD_FRIEND_APPLY).list_size(), 0);
    // The list is empty by now, yet the application itself has to be there still, or there would
    // be nothing to accept.
    EXPECT_EQ(m_game.answer(m_uid, CP_ACCEPT_FRIEND, text(shy)).status, 0);
    EXPECT_EQ(m_store.account(shy)->friends_size(), 3) << "on both sides";
}

// What the made-up players do leaves two real ones alone.
TEST_F(People, TwoWhoKnowEachOther) {
    Cmd::Talk_Request talk;
    talk.set_type(2);
    talk.set_uid(m_uid);
    talk.set_text("hello");
    for (const bool isHere : {false, true}) {  // back, but not yet in the city
        m_game.isHere = [isHere](const std::string&) { return isHere; };
        otherAsks(CP_TALK, talk.SerializeAsString());
    }
    EXPECT_EQ(other().applications_size(), 0);
    for (const size_t told : {2, 0}) EXPECT_EQ(m_game.answer(m_uid, CP_LOAD_STATUS, "").pushes.size(), told) << "each once";
    otherAsks(CP_ADD_FRIEND, text(m_uid));
    EXPECT_EQ(m_game.answer(m_uid, CP_ADD_FRIEND, text(m_other)).status, 0);
    for (const int command : {CP_ACCEPT_FRIEND, CP_DELETE_FRIEND}) {  // both may have asked, and both may end it
        EXPECT_EQ(m_game.answer(m_uid, command, text(m_other)).status, 0);
        otherAsks(command, text(m_uid));
        // The count is compared with a bool: after both accepted it has to be exactly 1, so a
        // friend entered twice fails, and after both ended it 0.
        EXPECT_EQ(std::ranges::count(other().friends(), m_uid), command == CP_ACCEPT_FRIEND);
    }

    change(m_other, [](Account& one) { one.set_level(30); });
    capture(m_other);
    otherAsks(CP_LOAD_PRISON);
    EXPECT_EQ(other().prison_master(), m_uid) << "the day's first look changes no hands";

    m_now += 24 * 3600;
    for (const std::string& one : {m_uid, m_other}) {
        m_game.answer(one, CP_LOAD_ROLE, "");
        Cmd::ArenaRecord_List records;
        records.ParseFromString(m_game.answer(one, CP_ARENA_RECORD, "").body);
        EXPECT_EQ(records.attackwin() + records.attackfail(), 0) << "nobody fights in his sleep";
    }
}

TEST_F(People, ACaptureIsBookedOnBothSides) {
    EXPECT_EQ(capture(m_other).uid(), m_other);
    EXPECT_EQ(other().prison_master(), m_uid);
    const int mails = account().mails_size();
    m_now += 1800;
    otherAsks(CP_REVOLT_PRISON);
    otherAsks(CP_REVOLT_RESULT, number(1));
    EXPECT_EQ(account().prison_size(), 0);
    EXPECT_EQ(m_game.answer(m_uid, CP_RELEASE_PRISON, text(m_other)).status, 0) << "his master's game still shows him";
    // One mail for two endings: the revolt has paid, and the late release adds nothing.
    EXPECT_EQ(account().mails_size(), mails + 1) << "what he earned until then";
}

// The arena's team fights in the prison, on both sides.
TEST_F(People, AnOpponentStandsAsHeIsArranged) {
    change([&](Account& me) { me.mutable_prison_target()->set_uid(m_other); });
    // The order matters: the main team is told first and shows as long as no other is chosen for
    // the arena; the arena's team then takes its place.
    for (const int command : {CP_REFRESH_TEAM, CP_ARENA_TEAM}) {
        Cmd::Team team;
        // A 0 is an empty seat. The main team has heroes on the second and the fourth, the arena's
        // on the second alone.
        for (const int hero : {0, account().team(0), 0, command == CP_REFRESH_TEAM ? account().team(1) : 0, 0}) team.add_list(hero);
        otherAsks(command, team.SerializeAsString());
        const auto opponent = ask<Cmd::PrisonEnter_Response>(CP_ENTER_PRISON);
        // Seats come back with their gaps, while hlist has an entry only for a hero who is there.
        EXPECT_TRUE(std::ranges::equal(opponent.seat(), team.list())) << opponent.DebugString();
        EXPECT_EQ(opponent.hlist_size(), command == CP_REFRESH_TEAM ? 2 : 1);
    }
}

// Whoever looks, and however late his master does.
TEST_F(People, APrisonerIsHeldForAnHour) {
    const int income = capture(m_other).income(), mails = account().mails_size();
    // Asked by the prisoner himself, so his look alone has to notice that the hour is over: 2
    // while he is held, 0 once he is free.
    const auto state = [&] {
        Cmd::Prison_Response prison;
        prison.ParseFromString(otherAsks(CP_LOAD_PRISON));
        return prison.state();
    };
    m_now += 3599;
    EXPECT_EQ(state(), 2);
    m_now += 1;
    EXPECT_EQ(state(), 0);
    otherAsks(CP_REVOLT_PRISON, "", NotYours);
    for (int again = 0; again < 2; ++again) ask<Cmd::Role>(CP_LOAD_ROLE);
    EXPECT_EQ(account().prison_size(), 0);
    ASSERT_EQ(account().mails_size(), mails + 1);
    EXPECT_EQ(account().mails(mails).attached(0).count(), income);
}

TEST_F(People, EveryThirdSearchFindsARealPlayer) {
    const std::string strong = m_game.enter("strong");
    change(strong, [](Account& one) { one.set_level(40); });
    std::map<std::string, int> found;
    for (int i = 0; i < 150; ++i) ++found[ask<Cmd::PrisonSearch_Response>(CP_SEARCH_PRISON).target().uid()];
    // A third of 150 searches is 50, and as chance plays a part, 25 to 75 pass. The strong one at
    // level 40 is out of reach, which leaves m_other as the real player to be found.
    EXPECT_NEAR(found[m_other], 50, 25);
    EXPECT_EQ(found[strong], 0);
}

// A new prisoner takes a free cell. In a full prison the first one goes, with what he earned.
TEST_F(People, FullCellsMakeRoom) {
    const int vip = 15, seats = tables().getConfigtab_vip_sysDataST(242000 + vip).prison_seats;
    // With a single cell the first and the last prisoner would be the same, and nothing would tell
    // which of them has to go.
    ASSERT_GT(seats, 1);
    const int mails = account().mails_size();
    for (int captured = 1; captured <= seats + 1; ++captured) {
        change([&](Account& me) { me.set_vip(vip), me.set_captures(0); });
        capture(std::to_string(900000 + captured));
        // Ten minutes let each earn something. The oldest has been held for 600 seconds times the
        // number of cells when he is replaced, which has to stay below the hour that would free
        // him: five cells give 3000.
        m_now += 600;
        EXPECT_EQ(account().prison_size(), std::min(seats, captured));
        EXPECT_EQ(account().mails_size() - mails, captured > seats);
    }
    EXPECT_EQ(account().prison(0).uid(), "900002");
}

TEST_F(People, TheArenaSeesTheMainTeamUntilAnotherIsChosen) {
    Cmd::Team one;
    one.add_list(1002);
    ask<Cmd::Team>(CP_REFRESH_TEAM, one);
    EXPECT_EQ(ask<Cmd::ArenaInfo>(CP_LOAD_ARENA).list(0), 1002);
    one.set_list(0, 1001);
    EXPECT_EQ(ask<Cmd::ArenaInfo>(CP_ARENA_TEAM, one).list(0), 1001);
    EXPECT_EQ(account().team(0), 1002);
}

TEST_F(People, TheRankingsKnowWhatAHeroHasBecome) {
    ask<Cmd::Role>(CP_LOAD_ROLE);
    change([](Account& me) { me.set_boss_damage(100'000'000); });
    const auto power = [&] { return ask<Cmd::Simple_ArenaRole_List>(CP_RANK_WORLDBOSS).list(0).ftcapacity(); };
    const int before = power();
    // The hero grows after the damage was done, so the ranking has to reckon his power now and not
    // keep an old figure.
    change([](Account& me) { Holdings(me).hero(1001).set_advlv(4); });
    EXPECT_GT(power(), before);
}

// Until a fight has brought its result, nobody is paid twice.
TEST_F(People, HiredHeroesStayUntilTheyHaveFought) {
    const std::string friendly = m_game.enter("friendly");
    change([&](Account& me) {
        me.set_level(30), me.set_balances(Gold, 1'000'000);
        me.add_friends(friendly);
    });
    // Enters with the given heroes and returns what was charged for them. Hero 1001 is borrowed
    // from friendly and any other from the first friend, so the hero's number alone decides who
    // lends.
    const auto enter = [&](std::vector<int> heroes) {
        Cmd::EnterDevil_Request request;
        for (const int hero : heroes) {
            Cmd::Teammate_Hero& hired = *request.add_tlist();
            hired.set_uid(hero == 1001 ? friendly : account().friends(0));
            hired.set_heroid(hero);
        }
        const auto entered = ask<Cmd::EnterDevil_Response>(CP_ENTER_DEVIL, request);
        EXPECT_EQ(entered.hlist_size(), int(heroes.size()));
        EXPECT_EQ(entered.finalgold(), account().balances(Gold));
        return entered.gold();
    };
    const auto owed = [&] { return ask<Cmd::DevilInfo>(CP_LOAD_DEVIL).state(); };
    const auto teams = ask<Cmd::Teammate_list>(CP_LOAD_TEAMMATE);
    const int other = teams.list(0).teams().list(0);
    ASSERT_NE(other, 1001);
    const int price = enter({1001});
    EXPECT_GT(price, 0);
    EXPECT_EQ(owed(), price);
    EXPECT_EQ(enter({1001}), 0) << "the connection was lost";
    // A stage is entered in between; the hire that was paid before has to outlast it.
    ask<Cmd::EnterTower_Response>(CP_TOWER_ENTER, 400101);
    EXPECT_GT(enter({1001, other}), 0);
    EXPECT_EQ(enter({other, 1001}), 0);
    EXPECT_EQ(m_store.account(friendly)->hires_size(), 1);
    Cmd::ResultArena_Request lost;
    // An empty result counts as lost. It ends the hire too, so nothing is owed and the next entry
    // costs the full price again.
    ask<Cmd::ResultDevil_Response>(CP_RESULT_DEVIL, lost);
    EXPECT_EQ(owed(), 0);
    change([](Account& me) { me.set_throne_tries(0); });
    EXPECT_EQ(enter({1001}), price);
}

// Nobody meets an account name, nor two neighbours with one name; nor can anybody take another's.
TEST_F(People, EverybodyHasANameOfHisOwn) {
    std::set<std::string> names;
    EXPECT_NE(account().name(), "tester");
    change([](Account& me) { me.set_level(30); });
    std::string before;
    const auto first = ask<Cmd::Simple_ArenaRole_List>(CP_RANK_ARENA);
    for (const auto& one : first.list()) {
        names.insert(one.rolename());
        // A Chinese character takes three bytes in UTF-8, so substr(3) drops the first one and
        // compares the rest. On the first round before is empty and std::min cuts at 0, since
        // substr past the end throws.
        EXPECT_NE(one.rolename().substr(3), before.substr(std::min<size_t>(3, before.size())));
        before = one.rolename();
    }
    EXPECT_EQ(names.size(), 50u);

    // Each wish with the status it has to get. A trailing blank does not make a taken name new,
    // and blanks with a soft hyphen leave nothing to see. The player's own name comes before the
    // new one, while it is still his.
    const std::pair<std::string, int> wishes[] = {
        {before, NameTaken}, {other().name(), NameTaken}, {other().name() + " ", NameTaken}, {" \u00a0\u00ad\u3000", NameUnseen},
        {account().name(), 0}, {"晨风", 0}};
    for (const auto& [name, status] : wishes) {
        Cmd::CreateRole_Request role;
        role.set_name(name);
        role.set_figure(12401);
        ask<Cmd::CreateRole_Request>(CP_UPDATE_ROLE, role, status);
        EXPECT_EQ(account().name() == name, status == 0);
    }
}

TEST_F(People, AWinInTheArenaSwapsThePlaces) {
    change([](Account& me) { me.set_level(10); });
    const auto found = ask<Cmd::ArenaRole_List>(CP_LOAD_ARENAROLE);
    ASSERT_EQ(found.list_size(), 3);
    const int place = found.list(0).rank();
    Cmd::TemplateStr_Request opponent;
    opponent.set_id(found.list(0).uid());
    ask<Cmd::EnterArena_Response>(CP_ENTER_ARENA, opponent);
    Cmd::ResultArena_Request won;
    won.set_uid(found.list(0).uid());
    won.set_result(1);
    EXPECT_EQ(ask<Cmd::ArenaInfo>(CP_RESULT_ARENA, won).rank(), place);
    EXPECT_EQ(ask<Cmd::ArenaRecord_List>(CP_ARENA_RECORD).attackwin(), 1);
    ask<Cmd::EnterArena_Response>(CP_ENTER_ARENA, opponent, NotYours);  // who was beaten is none above
}

}  // namespace
