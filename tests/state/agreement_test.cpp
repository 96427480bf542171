// The game and the server each keep an account of the player. Whatever is played, both say the same. SEED: in another order,
// which may leave a command out.
#include "engine/clock.h"
#include "engine/player.h"
#include "net/client_protocol.h"
#include "net/SocketReciveDelegate.h"
#include "server/Facts.h"
#include "server/Game.h"
#include "server/Holdings.h"
#include "state/Shorthand.h"
#include "tests/OwnFolder.h"
#include "tests/state/Books.h"

#include <filesystem>
#include <gtest/gtest.h>
#include <random>
#include <unistd.h>

using namespace client_protocol;

namespace {

// Several commands ask for nothing but one number, so their requests share this message. The
// result is raw protobuf bytes, not readable text.
std::string number(int tid) {
    Cmd::TemplateIdx_Request request;
    request.set_tid(tid);
    return request.SerializeAsString();
}
std::string name(const std::string& id) {
    Cmd::TemplateStr_Request request;
    request.set_id(id);
    return request.SerializeAsString();
}

// Both sides live in one process. `game` answers from `store`, `applyReply` feeds each accepted
// answer to the `account()` singleton, and the two states are then written out as lines and
// compared as text.
class Agreement : public testing::Test {
protected:
    Agreement() {
        tables().readAll();
        tables().readConfigtab_player_initial_dataData();
        tables().readConfigtab_gifts_dataData();
        player.setClock(1'700'010'000);
        player.seed(7);
        // The suffixes are those SQLite gives to its write-ahead log and shared memory. They go
        // together with the save, so that nothing of an earlier run reaches the new one.
        for (const char* rest : {"", "-wal", "-shm"}) std::filesystem::remove(file + rest);
        std::string why;
        // GoogleTest's fatal assertions cannot be used in a constructor, so a store that fails to
        // open is only recorded and the set-up goes on.
        if (!store.open(file, why)) ADD_FAILURE() << why;
        uid = game.enter("tester");
        // The account is a singleton and would otherwise carry over from an earlier test in the
        // same process.
        AccountDataManger::destroyInstance();
        account().m_uid = uid;
        account().initHeroWithConfig();
    }
    // A destructor's body runs before the members go, so the account is gone while `player` still
    // stands.
    ~Agreement() override { AccountDataManger::destroyInstance(); }

    // The reply takes the road of a screen that has closed. False: refused.
    bool ask(int command, const std::string& request = "") {
        // A refusal touches neither the game's account nor the count. The books are compared after
        // refused commands too, so the server must leave its account as it was.
        const server::Answer answer = game.answer(uid, command, request);
        if (answer.status != 0) return false;
        ++answered[command];
        applyReply(command, answer.body, request);
        return true;
    }
    // Only for looking: the reply skips `applyReply`, so the game's account does not learn of it
    // and `answered` does not count it. The status is not checked either.
    template <class Reply> Reply load(int command, const std::string& request = "") {
        Reply reply;
        reply.ParseFromString(game.answer(uid, command, request).body);
        return reply;
    }

    // Far enough for every command, and with some of everything.
    void makeRich() {
        server::Store::Changes changes;
        // This is a copy of the stored account. The changes below reach the store only with the
        // `save` at the end.
        server::Account& rich = changes.accounts[uid] = *store.account(uid);
        rich.set_level(40);
        rich.set_vip(15);
        rich.set_energy(500);
        server::Holdings own(rich);
        for (int balance = 0; balance <= server::FifthCurrency; ++balance) own.earn(balance, 1'000'000);
        for (const int item : tables().item_base_sys.ids())
            if (rules::classOf(item).kind != rules::NoKind) own.give(item, 40, nullptr);
        store.save(std::move(changes));
    }
    // Used at the start, on each new day and once more at the end, where loading everything again
    // must change nothing.
    void logIn() {
        for (const int load : {CP_LOAD_ROLE, CP_LOAD_HERO, CP_LOAD_ITEM, CP_LOAD_TEAM, CP_LOAD_TOWER, CP_LOAD_PATA, CP_LOAD_ACHIEVEMENT,
                               CP_LOAD_SIGN, CP_LOAD_ARENA, CP_LOAD_WORLDBOSS, CP_LOAD_DEVIL, CP_LOAD_TASK})
            ask(load);
    }

    // No sides gives 0 rather than a division by zero. Plain remainders also keep a seed's course
    // independent of how a standard library writes its distributions.
    int dice(size_t sides) { return sides ? int(random() % sides) : 0; }
    // Returns a copy, so it may be used on a temporary reply. The list must not be empty:
    // `dice(0)` is 0, and `list[0]` would then be read all the same.
    template <class List> auto any(const List& list) { return list[dice(list.size())]; }
    int anyHero() { return any(account().m_ownedHeroIds); }
    int anyPiece() {
        const auto pieces = account().getOwnerEquipVector();
        return pieces.empty() ? 0 : any(pieces);
    }
    int anyItem() { return any(account().m_ownedItemIds); }
    int anyOpenStage() {  // whose stage before, if any, is won
        // A copy of the ids, as the closed stages are erased from it. A stage stays if it names no
        // stage before it, or if that one is found in `m_copyData`.
        std::vector<int> stages = tables().checkpoints_sys.ids();
        std::erase_if(stages, [](int stage) {
            const int before = tables().getConfigtab_checkpoints_sysDataST(stage).propose_checkpoint_id;
            return before > 0 && !account().m_copyData.contains(before);
        });
        return any(stages);
    }

    std::string requestOf(int command);
    void fight(int enter, const std::string& whom, int result, const std::string& won);
    void play(int command);
    void turnCards();

    std::string theirs();

    // Members are built in this order and destroyed in reverse: `game` refers to `store`, so it
    // has to come after it.
    engine::Player player{{.packageFolder = PACKAGE_FOLDER, .writableFolder = ownFolder()}};
    std::string file = ownFolder() + "server.save", uid;
    server::Store store;
    server::Game game{store};
    // Without SEED the run is the same each time. With SEED=7 the generator starts from 7; a text
    // that is no number counts as 0.
    std::mt19937 random{std::getenv("SEED") ? unsigned(std::atoi(std::getenv("SEED"))) : 20};
    std::map<int, int> answered;  // by command
};

// The game asks for each card by itself, but has no connection here.
void Agreement::turnCards() {
    while (store.account(uid)->cards_size() > 0) ask(CP_TAKE_HERO, number(store.account(uid)->cards(0)));
}

// Picks at random from what the account holds now, or from the tables. The request may well be
// refused; `ask` allows for that.
std::string Agreement::requestOf(int command) {
    const AccountDataManger& me = account();
    switch (command) {
    case CP_COMBINE_HERO: return number(any(me.m_allHeroIds));
    case CP_STAR_HERO: case CP_QUALITY_HERO: return number(anyHero());
    case CP_QUALITY_ITEM: return number(anyPiece());
    // One of the markets 0 to 3 is loaded first, so that the number sent is of something on offer
    // there now.
    case CP_BUY_MARKET: return number(any(load<Cmd::Market>(CP_LOAD_MARKET, number(dice(4))).list()).tid());
    case CP_REFRESH_MARKET: return number(dice(4));
    case CP_TOWER_RESET:  // of one that was fought
        return number(me.m_copyData.empty() ? 0 : std::next(me.m_copyData.begin(), dice(me.m_copyData.size()))->first);
    // One of 405601 to 405605, whether or not the player has come that far.
    case CP_BOX_LEVEL: return number(405601 + dice(5));
    case CP_TAKE_TASK: return number(me.m_taskItemList.empty() ? 0 : any(me.m_taskItemList).m_taskId);
    case CP_TAKE_LIVENESS: return number(any(tables().task_integral_reward_data.ids()));
    case CP_TAKE_ACHIEVEMENT: return number(any(tables().activity_data_sys.ids()));
    case CP_ADORN_HERO: {
        Cmd::AdornHero wear;
        wear.set_hid(anyHero());
        const auto worn = me.getHeroEquipVector(wear.hid());
        // One time in four a worn piece is taken off, if the hero wears any; otherwise a piece is
        // put on, with 0 standing for none owned.
        if (dice(4) == 0 && !worn.empty()) wear.set_down(any(worn));
        else wear.set_up(anyPiece());
        return wear.SerializeAsString();
    }
    case CP_TRAIN_HERO: {
        Cmd::TrainHero_Request train;
        train.set_hid(anyHero());
        Cmd::SimpleItem& potion = *train.add_list();
        potion.set_tid(100101 + dice(3));
        potion.set_num(1 + dice(5));
        return train.SerializeAsString();
    }
    case CP_SKILL_HERO: {
        Cmd::HeroSkill_Request skill;
        skill.set_hid(anyHero());
        // Reads back the hero chosen on the line before, so that the skill belongs to the same
        // hero.
        skill.set_skillid(server::skillOf(tables().getConfigtab_card_attribute_sysDataST(skill.hid()), dice(5)));
        skill.set_count(1);
        return skill.SerializeAsString();
    }
    case CP_INTENSIFY_ITEM: {
        Cmd::IntensifyItem_Request more;
        more.set_tid(anyPiece());
        more.set_type(dice(2));
        return more.SerializeAsString();
    }
    case CP_COMBINE_ITEM: {
        Cmd::CombineItem_Request combine;
        combine.set_tid(anyItem());
        return combine.SerializeAsString();
    }
    case CP_SELL_ITEM: {
        Cmd::SellItem_Request sell;
        Cmd::SimpleItem& item = *sell.add_list();
        item.set_tid(anyItem());
        item.set_num(1);
        return sell.SerializeAsString();
    }
    case CP_TAVERN_ITEM: {
        Cmd::Tavern_Request draw;
        draw.set_modle(Cmd::Tavern_Request::TavernModle(1 + dice(7)));
        return draw.SerializeAsString();
    }
    case CP_TOWER_MOPUP: {
        Cmd::TowerMopup_Request sweep;
        // The first stage with three stars is always taken, and each later one replaces it one
        // time in three. Of three such stages the chances are 4/9, 2/9 and 3/9. With none, the
        // number stays 0.
        for (const auto& [id, stage] : me.m_copyData)
            if (stage.m_stars == 3 && (sweep.tid() == 0 || dice(3) == 0)) sweep.set_tid(id);
        sweep.set_num(1);
        return sweep.SerializeAsString();
    }
    case CP_TAKE_EMAIL: {
        // The log-in does not load the mails, so they are fetched here. `me` is the same account
        // and sees the new list at once.
        account().initMailItemList(load<Cmd::EmailList>(CP_LOAD_EMAIL));
        return name(me.m_mails.empty() ? "" : any(me.m_mails).m_mailId);
    }
    case CP_EXCHANGE_CODE: return name(tables().getConfigtab_gifts_dataDataST(any(tables().gifts_data.ids())).name);
    default: return "";
    }
}

// A result is sent only if the entry was accepted. `won` was written before entering, so it
// describes the state of that moment.
void Agreement::fight(int enter, const std::string& whom, int result, const std::string& won) {
    if (ask(enter, whom)) ask(result, won);
}

// Commands that report a result go through `fight` with their matching entry; the rest are asked
// directly.
void Agreement::play(int command) {
    const auto fighters = [](auto& result) {
        for (const int hero : account().m_nomalLineup)
            if (hero > 0) result.add_list()->set_hid(hero);
    };
    const auto stageWon = [&](int stage) {
        Cmd::TowerResult_Request won;
        won.set_tid(stage);
        won.set_appraise(3);
        fighters(won);
        return won.SerializeAsString();
    };
    const auto duelWon = [&](const std::string& opponent) {
        Cmd::ResultArena_Request won;
        won.set_uid(opponent);
        won.set_result(1);
        return won.SerializeAsString();
    };
    // Taken once, before anything is asked, so that the entry and the result name the same stage
    // or floor.
    const int stage = anyOpenStage(), floor = account().m_tower.m_curLevel;
    switch (command) {
    case CP_TOWER_RESULT: return fight(CP_TOWER_ENTER, number(stage), command, stageWon(stage));
    case CP_RESULT_LEVEL: return fight(CP_ENTER_LEVEL, number(floor), command, stageWon(floor));
    case CP_RESULT_DEVIL: return fight(CP_ENTER_DEVIL, "", command, duelWon(uid));
    case CP_RESULT_ARENA: {
        const auto opponents = load<Cmd::ArenaRole_List>(CP_LOAD_ARENAROLE);
        const std::string whom = opponents.list().empty() ? "" : any(opponents.list()).uid();
        return fight(CP_ENTER_ARENA, name(whom), command, duelWon(whom));
    }
    case CP_RESULT_WORLDBOSS: {
        Cmd::Worldboss_Request fought;
        fought.set_uid(uid);
        fought.set_damage(1000);
        fighters(fought);
        return fight(CP_ENTER_WORLDBOSS, "", command, fought.SerializeAsString());
    }
    case CC_MOPUP_LEVEL:  // of floors that were passed before the day's few resets
        // From floor 405604 up a reset is tried first; at 405603 it is not. If the reset is
        // refused, the sweep is asked for all the same.
        if (floor > 405603) ask(CP_RESET_PATA);
        [[fallthrough]];
    default: ask(command, requestOf(command));
    }
}

// The server's side of the comparison. Names, order and values of the lines have to match those of
// `ownBooks()`, so a change to one needs the same change in the other.
std::string Agreement::theirs() {
    Books books;
    server::Account me = *store.account(uid);
    // Energy grows with time, so it is brought up to now, on the copy only; the store stays as it
    // was.
    server::Holdings(me).tickEnergy(server::Turn::now());
    // The list may be shorter than the number of currencies; a missing balance counts as 0.
    const auto balance = [&](int kind) { return kind < me.balances_size() ? me.balances(kind) : 0; };
    books.line("role", me.level(), me.experience(), me.energy());
    books.line("money", balance(0), balance(1), balance(2));  // the tower's coins are told at the next log-in
    const server::Presence nobody = [](const std::string&) { return false; };
    server::Turn turn(store, uid, nobody);
    books.line("power", server::Facts(turn).teamPower());
    // An account with no floor yet has 0 here and is written as 405601, the lowest floor; 405604
    // stays as it is.
    books.line("tower", std::max(405601, me.tower_floor()), me.tower_resets());
    for (const int floor : me.tower_boxes()) books.line("box", floor);
    books.line("bought", me.alchemy(), me.energy_bought(), me.arena_bought(), me.boss_bought(), me.throne_resets());
    books.line("tries", me.arena_tries(), me.boss_tries(), me.throne_tries());
    books.line("signed", me.signed_days(), me.signed_today());
    for (const int task : me.tasks()) books.line("task", task);
    for (const int chest : me.chests()) books.line("chest", chest);
    for (const auto& [goal, when] : me.goals()) books.line("goal", goal);
    for (const Cmd::Hero& hero : me.heroes())
        books.line("hero", hero.id(), hero.level(), hero.exptub(), hero.advlv(), hero.qualv(), hero.list(0).level(), hero.list(1).level(),
                     hero.list(2).level(), hero.list(3).level(), hero.list(4).level(), hero.list(5).level());
    for (const auto& [id, count] : me.items())
        if (rules::classOf(id).kind != rules::NoKind) books.line("item", id, count);
    for (const server::Piece& piece : me.pieces()) {
        books.line("piece", piece.id(), piece.tid(), piece.level(), piece.wearer());
        // The same fact from the hero's side, so that a piece and its wearer are checked both
        // ways.
        if (piece.wearer()) books.line("wears", piece.wearer(), piece.id());
    }
    for (const auto& [id, stage] : me.stages())
        if (stage.stars() || stage.tries()) books.line("stage", id, stage.stars(), stage.tries(), stage.resets());
    return books.text();
}

TEST_F(Agreement, LastsThroughAnythingThatCanBePlayed) {
    makeRich();
    logIn();
    ASSERT_EQ(ownBooks().text(), theirs()) << "after the log-in";
    const std::vector<int> commands = {
        CP_COMBINE_HERO, CP_STAR_HERO, CP_QUALITY_HERO, CP_SKILL_HERO, CP_TRAIN_HERO, CP_ADORN_HERO, CP_INTENSIFY_ITEM, CP_QUALITY_ITEM,
        CP_COMBINE_ITEM, CP_SELL_ITEM, CP_EXCHANGE_CODE, CP_BUY_MARKET, CP_REFRESH_MARKET, CP_TAVERN_ITEM, CP_GOLD_ALCHEMY, CP_TAKE_ENERGY,
        CP_TOWER_RESET, CP_TOWER_RESULT, CP_TOWER_MOPUP, CP_RESULT_LEVEL, CP_BOX_LEVEL, CC_MOPUP_LEVEL, CP_RESULT_ARENA,
        CP_RESET_ARENA, CP_SEARCH_PRISON, CP_RESULT_WORLDBOSS, CP_RESET_WORLDBOSS, CP_RESULT_DEVIL, CP_RESET_DEVIL, CP_TAKE_TASK,
        CP_TAKE_LIVENESS, CP_TAKE_ACHIEVEMENT, CP_TAKE_EMAIL, CP_SIGN};
    for (int i = 0; i < 2500; ++i) {
        const bool isMorning = i >= 1500 && i % 30 == 0;  // now days pass, until the calendar has paid each of its kinds
        if (isMorning) {
            // Set from the start, not added up: step 1500 is one day on, step 1530 two, and step
            // 2490, the last morning, 34.
            player.setClock(1'700'010'000 + (i - 1470) / 30 * 24 * 3600);
            logIn();
        }
        player.setClock(engine::Clock::seconds() + dice(60));
        // The game's counterpart to `tickEnergy` in `theirs()`; without it the energies would
        // drift apart as the clock moves.
        account().growEnergy();
        const int command = isMorning ? int(CP_SIGN) : any(commands);
        play(command);
        // Before the comparison, as cards still waiting on the server are heroes the game has not
        // heard of.
        turnCards();
        ASSERT_EQ(ownBooks().text(), theirs()) << "after " << i << " steps, the last " << command;
    }
    const std::string played = ownBooks().text();
    logIn();
    EXPECT_EQ(ownBooks().text(), played) << "after another log-in";
    // Agreement about a command that was never accepted would prove nothing. For a fight, both the
    // entry and the result must have passed.
    for (const int command : commands) EXPECT_GT(answered[command], 0) << command << " was always refused";
}

}  // namespace
