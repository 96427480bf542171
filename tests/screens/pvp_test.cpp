// Arena and prison, as far as they need no server.
#include "screens/pvp/UIChallengeRecord.h"
#include "screens/pvp/UICompRanking.h"
#include "screens/pvp/UICompetitive.h"
#include "screens/pvp/UIPrison.h"
#include "screens/pvp/UIPrisonRecord.h"
#include "screens/pvp/UIRankingReward.h"
#include "tests/journeys/Rivals.h"
#include "tests/screens/OwnGame.h"

namespace {

// Tests the arena, prison and ranking screens with rivals and records that are put into the
// account. The clock is fixed before anything else, since ages and incomes are differences to it.
// Most tests run a table of cases: they change the account, create the screen, read its labels and
// close it again before the next case. Where a screen needs a reply, the message is handed to it
// directly.
class Pvp : public OwnGame {
protected:
    static constexpr int64_t now = 1'800'000'000;
    Pvp() {
        player.setClock(now);
        meetRivals();
    }
};

TEST_F(Pvp, TheArenaShowsTheOpponentsThereAreAndTheTriesLeft) {
    // A copy, because assign must not get a reference into the container that it refills.
    const ArenaOpponentST one = account().m_arenaOpponents[0];
    const int all = tables().getConfigtab_pvp_timesDataST(241000).pvp_free_times;
    // The screen has three places, so five opponents show three. Tries never go below zero: all +
    // 2 used ones leave 0, not -2.
    const struct { int opponents, used, shown, left; } cases[] = {
        {1, 0, 1, all}, {2, 3, 2, all - 3}, {5, all, 3, 0}, {3, all + 2, 3, 0}};
    for (const auto& [opponents, used, shown, left] : cases) {
        SCOPED_TRACE(opponents);
        account().m_arenaOpponents.assign(size_t(opponents), one);
        account().m_arenaOpponents.back().m_bestHeroId = 0;  // he has taken everybody off his team
        account().m_arenaCount = used;
        UICompetitive& arena = show(UICompetitive::create());
        for (int i = 0; i < 3; ++i) EXPECT_EQ(!!player.sees(formatted("Image_7%d", i)), i < shown) << i;
        EXPECT_EQ(player.reads("Label_daynum"), formatted("%d/%d", left, all));
        // The dialog for a challenge opens while a try is left, and stays away otherwise.
        player.press("Button_2");
        EXPECT_EQ(!!player.sees("btn_ok"), left > 0);
        arena.close();
    }
}

TEST_F(Pvp, AFingerChallengesTheOpponentOnWhomItIsLifted) {
    show(UICompetitive::create());
    const Point opponent = player.sees("Image_70")->worldBox().centre(), beside = opponent + Point{300, 0};
    // The failing direction comes first, since the other one opens the dialog. What counts is
    // where the finger leaves the screen, not where it came down.
    for (const bool ends : {false, true}) {
        player.touch(ends ? beside : opponent);
        player.drag(ends ? opponent : beside);
        player.lift();
        EXPECT_EQ(!!player.sees("btn_ok"), ends);
    }
}

// The editor changes the team while the arena is open. Empty places stay free.
TEST_F(Pvp, TheArenaShowsTheDefenceTeamByItsPlaces) {
    own({{1001, 10}, {1002, 20}});
    // The heroes stand on the first and the third place, so their icons are two steps of 95 apart,
    // which makes 190.
    account().setFightLineup({"1001", "0", "1002", "0", "0"});
    UICompetitive& arena = show(UICompetitive::create());
    const auto places = [&] {
        std::vector<int> x;
        for (Node* icon : player.sees("Panel_46")->children())
            if (icon->name == "image_ghero") x.push_back(int(icon->position.x));
        return x;
    };
    const auto before = places();
    ASSERT_EQ(before.size(), 2);
    EXPECT_EQ(before[1] - before[0], 190);
    account().setFightLineup({"0", "1002", "0", "0", "0"});
    // The hero on the second place has to appear one step to the right. Comparing the whole list
    // also shows that the old icons are gone.
    arena.initOwnerLineup();
    EXPECT_EQ(places(), std::vector{before[0] + 95});
}

TEST_F(Pvp, RecordsSayHowLongAgo) {
    // Builds the expected text from pairs of a number and the word for its unit, followed by the
    // closing word.
    const auto with = [](std::initializer_list<std::pair<int, int>> parts, int end) {
        std::string text;
        for (const auto& [count, unit] : parts) text += std::to_string(count) + words(unit);
        return text + words(end);
    };
    constexpr int hour = 3600, day = 24 * hour;
    // A record from the future counts as 0 seconds. The arena adds the seconds even when they are
    // 0 but leaves out 0 minutes; the prison stops at minutes once an hour is over, and at its
    // largest unit from a day on. 400 hours are 16 days for the arena, and for the prison two full
    // weeks.
    const struct { int age; std::string arena, prison; } cases[] = {
        {-5, with({{0, 10026}}, 10027), with({{0, 10254}}, 10257)},
        {59, with({{59, 10026}}, 10027), with({{59, 10254}}, 10257)},
        {hour, with({{1, 10024}, {0, 10026}}, 10027), with({{1, 10255}}, 10257)},
        {hour + 120, with({{1, 10024}, {2, 10025}, {0, 10026}}, 10027), with({{1, 10255}, {2, 10256}}, 10257)},
        {2 * day + 5, with({{2, 10023}, {5, 10026}}, 10027), with({{2, 10253}}, 10257)},
        {400 * hour, with({{16, 10023}, {0, 10026}}, 10027), with({{2, 10252}}, 10257)}};
    for (const auto& [age, arena, prison] : cases) {
        SCOPED_TRACE(age);
        // The age is taken off the server's time, which the screens compare with.
        const ArenaRecordDataST record{"", 12400, 1, true, int(TimeUtil::getServerSeconds()) - age, 1};
        account().m_arenaRecords = account().m_prisonRecords = {record};
        UIChallengeRecord& fights = show(UIChallengeRecord::create());
        EXPECT_EQ(player.reads("txt_2"), arena);
        fights.close();
        UIPrisonRecord& captures = show(UIPrisonRecord::create());
        EXPECT_EQ(player.reads("text2_2"), prison);
        captures.close();
    }
}

TEST_F(Pvp, RecordsSayWhatHappened) {
    // The numbers are words before the name, after it and at the end, with 0 for none. Type 5
    // reads differently when it is lost, and type 6 leaves the line empty.
    const struct { int type; bool won; int before, after, end; } cases[] = {
        {2, true, 0, 10241, 0}, {3, false, 10245, 10246, 0}, {5, true, 0, 10249, 0}, {5, false, 0, 10250, 10251}, {6, true, 0, 0, 0}};
    for (const auto& [type, won, before, after, end] : cases) {
        account().m_prisonRecords = {{"N", 12400, 1, won, 0, type}};
        UIPrisonRecord& records = show(UIPrisonRecord::create());
        const auto text = [](int id) { return id ? words(id) : ""; };
        EXPECT_EQ(player.reads("text2_1"), after ? text(before) + "N" + text(after) + text(end) : "") << type;
        records.close();
    }
}

TEST_F(Pvp, FightsStandUnderWhoBeganThemTheNewestFirst) {
    // The times 10, 30 and 20 are not in order. Type 1 stands in the first list, where 20 comes
    // before 10; type 2 appears after the button has changed the list.
    account().m_arenaRecords = {
        {"old", 12400, 1, true, 10, 1}, {"other", 12400, 1, true, 30, 2}, {"new", 12400, 1, false, 20, 1}};
    show(UIChallengeRecord::create());
    const auto names = [&] {
        std::vector<std::string> all;
        for (Node* row : player.sees("ListView_7")->children()) all.push_back(as<Widget>(row)->at("txt_1").text());
        return all;
    };
    EXPECT_EQ(names(), (std::vector<std::string>{"new", "old"}));
    player.press("Button_35");
    EXPECT_EQ(names(), std::vector<std::string>{"other"});
}

TEST_F(Pvp, ARankHasTheRewardsOfItsBand) {
    const auto band = [](int i) { return tables().getConfigtab_pvp_rank_sysDataST(240000 + i); };
    const int last = band(5).hight_limit;
    // The upper limit still belongs to its band, and the next rank begins the following one. Rank
    // 0, a player without a place, gets the last row used here, 240027.
    const struct { int rank, band; } cases[] = {{1, 0}, {last, 5}, {last + 1, 6}, {0, 27}};
    for (const auto& [rank, index] : cases) {
        SCOPED_TRACE(rank);
        account().m_arenaRank = rank;
        UIRankingReward& dialog = show(UIRankingReward::create());
        Widget& layout = *dialog.child<Widget>("RankingReward");
        EXPECT_EQ(layout.at("Label_num").text(), std::to_string(band(index).gold_reward));
        dialog.close();
    }
}

// The arena counts places, the others count what was reached.
TEST_F(Pvp, RankingsBeginWithTheBest) {
    Cmd::Simple_ArenaRole_List list;
    // Deliberately unsorted, with a 0 among them, so that the order on screen has to come from the
    // ranking.
    for (const int rank : {10300, 0, 10100, 10200}) {
        Cmd::Simple_ArenaRole& role = *list.add_list();
        role.set_rolename("N" + std::to_string(rank));
        role.set_rank(rank);
    }
    const auto titled = [](int rank) {
        return tables().getConfigtab_reward_rank_sysDataST(rank).name_limit + ":N" + std::to_string(rank);
    };
    // The same four roles turn round with the kind: 0 is first in the arena and last elsewhere.
    // The throne puts a title before the name, and a role with 0 gets a general word instead.
    const struct { int kind, command; std::string first, last; } cases[] = {
        {UICompRanking::Arena, 12007, "N0", "N10300"},
        {UICompRanking::WorldBoss, 12404, "N10300", "N0"},
        {UICompRanking::Throne, 12507, titled(10300), words(10046) + "N0"}};
    for (const auto& [kind, command, first, last] : cases) {
        SCOPED_TRACE(kind);
        UICompRanking& ranking = show(UICompRanking::create(int(kind)));
        std::string body = list.SerializeAsString();
        // The reply goes straight to the screen as serialized bytes, with the command that belongs
        // to its kind.
        ranking.reciveDataHandler(body, command, false);
        const auto rows = player.sees("ScrollView_22_0")->children();
        ASSERT_EQ(rows.size(), 4);
        const auto name = [&](size_t row) { return as<Widget>(rows[row])->at("text_name").text(); };
        EXPECT_EQ(name(0), first);
        EXPECT_EQ(name(3), last);
        ranking.close();
    }
}

TEST_F(Pvp, APrisonerEarnsInStepsUntilHisTimeIsOver) {
    PrisonRoleData_ST& prisoner = account().m_prisoners[0];
    prisoner.m_cycle = 3600;
    prisoner.m_income = 120;
    // 120 in 3600 seconds is paid as 10 for each full 300. After 890 seconds two steps are over,
    // which makes 20.
    prisoner.m_time = int(TimeUtil::getServerSeconds()) - 890;
    show(UIPrison::create());
    EXPECT_EQ(player.reads("Label_03"), "20");
    // 902 seconds: the third step is complete, so 30.
    player.wait(12);
    EXPECT_EQ(player.reads("Label_03"), "30");
    // 3597 seconds are eleven steps and 110. Ten seconds later the hour is over, and the prisoner
    // disappears without showing 120.
    player.wait(2695);
    EXPECT_EQ(player.reads("Label_03"), "110");
    player.wait(10);
    EXPECT_FALSE(player.sees("Panel_20"));
    EXPECT_EQ(account().getPrisonRealCount(), 0);
}

}  // namespace
