// The game and the server each keep an account of the player. Whatever is played, both say the same.
#include "engine/player.h"
#include "server/Game.h"
#include "server/Holdings.h"
#include "state/Shorthand.h"
#include "state/TaskManage.h"
#include "tests/OwnFolder.h"

#include <filesystem>
#include <gtest/gtest.h>
#include <random>
#include <sstream>
#include <unistd.h>

namespace {

class Agreement : public testing::Test {
protected:
    Agreement() {
        tables().readAll();
        tables().readConfigtab_player_initial_dataData();
        player.setClock(1'700'000'000);
        player.seed(7);
        for (const char* rest : {"", "-wal", "-shm"}) std::filesystem::remove(file + rest);
        std::string why;
        if (!store.open(file, why)) ADD_FAILURE() << why;
        uid = game.enter("tester");
        AccountDataManger::destroyInstance();
        account().m_uid = uid;
        account().initHeroWithConfig();
    }
    ~Agreement() override { AccountDataManger::destroyInstance(); }

    // What the reply holds, or nothing when the server refused.
    template <class Reply, class Request> std::optional<Reply> ask(int command, const Request& request) {
        const server::Answer answer = game.answer(uid, command, request.SerializeAsString());
        if (answer.status != 0) return {};
        Reply reply;
        EXPECT_TRUE(reply.ParseFromString(answer.body));
        ++answered[command];
        return reply;
    }
    template <class Reply> std::optional<Reply> ask(int command, int tid = 0) {
        Cmd::TemplateIdx_Request request;
        request.set_tid(tid);
        return ask<Reply>(command, request);
    }

    // Far enough for every command, and with some of everything.
    void makeRich() {
        server::Store::Changes changes;
        server::Account& rich = changes.accounts[uid] = *store.account(uid);
        rich.set_level(40);
        rich.set_vip(10);
        rich.set_energy(5000);
        server::Holdings own(rich);
        for (int balance = 0; balance <= server::FifthCurrency; ++balance) own.earn(balance, 1'000'000);
        for (const int item : tables().item_base_sys.ids())
            if (rules::classOf(item).kind != rules::NoKind) own.give(item, 40, nullptr);
        store.save(std::move(changes));
    }
    void logIn() {
        account().initUserBaseData(*ask<Cmd::Role>(11101));
        account().initHeroList(*ask<Cmd::HeroList>(11201));
        account().initItemList(*ask<Cmd::ItemList>(11401));
        account().initCopyDataFromNet(*ask<Cmd::TowerList>(11701));
        account().initTowerDataFromNet(*ask<Cmd::PataInfo>(12101));
        std::string tasks = ask<Cmd::TaskList_Response>(11901)->SerializeAsString();
        TaskManage::shareTaskManage()->reciveDataHandler(tasks, 11901, false);
    }

    int dice(size_t sides) { return sides ? int(random() % sides) : 0; }
    template <class List> auto any(const List& list) { return list[dice(list.size())]; }
    int anyHero() { return any(account().m_ownedHeroIds); }
    int anyPiece() {
        const auto pieces = account().getOwnerEquipVector();
        return pieces.empty() ? 0 : any(pieces);
    }
    int anyItem() { return any(account().m_ownedItemIds); }

    void play(int what);
    void fight(int enter, int result, int stage);
    void turnCards();

    std::string ours();
    std::string theirs();

    engine::Player player{{.packageFolder = PACKAGE_FOLDER, .writableFolder = ownFolder()}};
    std::string file = ownFolder() + "server.save", uid;
    server::Store store;
    server::Game game{store};
    std::mt19937 random{20};
    std::map<int, int> answered;  // by command
};

void Agreement::fight(int enter, int result, int stage) {
    if (!ask<Cmd::EnterTower_Response>(enter, stage)) return;
    Cmd::TowerResult_Request won;
    won.set_tid(stage);
    won.set_appraise(3);
    if (const auto reply = ask<Cmd::TowerResult_Response>(result, won))
        account().initCopyWinDataFromNet(*reply, stage, tables().getConfigtab_checkpoints_sysDataST(stage).checkpoint_type);
}

// The game asks for each card by itself, but has no connection here.
void Agreement::turnCards() {
    while (store.account(uid)->cards_size() > 0) {
        std::string reply = ask<Cmd::TakeHero>(11202, store.account(uid)->cards(0))->SerializeAsString();
        account().reciveDataHandler(reply, 11202, false);
    }
}

void Agreement::play(int what) {
    AccountDataManger& me = account();
    const auto bought = [&](const auto& reply) { if (reply) me.addToolFromNet(*reply); };
    const auto worked = [&](const auto& reply) { if (reply) me.equipStreng(*reply, true); };
    const auto raised = [&](const auto& reply) { if (reply) me.updataHeroFromNet(*reply); };
    const auto given = [&](const auto& reply) { if (reply) me.addItemList(*reply, true); };
    switch (what) {
    case 0: return raised(ask<Cmd::BuHero>(11203, any(me.m_allHeroIds)));
    case 1: return raised(ask<Cmd::BuHero>(11204, anyHero()));
    case 2: return raised(ask<Cmd::BuHero>(11205, anyHero()));
    case 3: {
        Cmd::AdornHero wear;
        wear.set_hid(anyHero());
        const auto worn = me.getHeroEquipVector(wear.hid());
        if (dice(4) == 0 && !worn.empty()) wear.set_down(any(worn));
        else wear.set_up(anyPiece());
        return given(ask<Cmd::ItemList>(11206, wear));
    }
    case 4: {
        Cmd::TrainHero_Request train;
        train.set_hid(anyHero());
        Cmd::SimpleItem& potion = *train.add_list();
        potion.set_tid(100101 + dice(3));
        potion.set_num(1 + dice(5));
        if (const auto reply = ask<Cmd::TrainHero_Response>(11207, train)) me.updateHeroFromNet(*reply);
        return;
    }
    case 5: {
        Cmd::HeroSkill_Request skill;
        skill.set_hid(anyHero());
        skill.set_skillid(server::skillOf(tables().getConfigtab_card_attribute_sysDataST(skill.hid()), dice(5)));
        skill.set_count(1);
        return raised(ask<Cmd::BuHero>(11208, skill));
    }
    case 6: {
        Cmd::IntensifyItem_Request more;
        more.set_tid(anyPiece());
        more.set_type(dice(2));
        return worked(ask<Cmd::BuItem>(11404, more));
    }
    case 7: return worked(ask<Cmd::BuItem>(11405, anyPiece()));
    case 8: {
        Cmd::CombineItem_Request combine;
        combine.set_tid(anyItem());
        return bought(ask<Cmd::BuItem>(11407, combine));
    }
    case 9: {
        Cmd::SellItem_Request sell;
        Cmd::SimpleItem& item = *sell.add_list();
        item.set_tid(anyItem());
        item.set_num(1);
        return bought(ask<Cmd::BuItem>(11408, sell));
    }
    case 10: {
        const auto shop = ask<Cmd::Market>(11601, dice(4));
        return bought(ask<Cmd::BuItem>(11602, shop->list(dice(size_t(shop->list_size()))).tid()));
    }
    case 11: {
        Cmd::Tavern_Request draw;
        draw.set_modle(Cmd::Tavern_Request::TavernModle(1 + dice(7)));
        const auto reply = ask<Cmd::TavernItem_Response>(11502, draw);
        if (!reply) return;
        me.addTavernResponse(*reply);
        Cmd::ItemList extra;
        *extra.mutable_list() = reply->extra();
        return me.addItemList(extra, false);
    }
    case 12: return fight(11703, 11704, any(tables().checkpoints_sys.ids()));
    case 13: return fight(12103, 12104, me.m_tower.m_curLevel);
    case 14: {
        Cmd::TowerMopup_Request sweep;
        sweep.set_tid(any(tables().checkpoints_sys.ids()));
        sweep.set_num(1);
        const int type = tables().getConfigtab_checkpoints_sysDataST(sweep.tid()).checkpoint_type;
        if (const auto reply = ask<Cmd::MopupTower_Response>(11705, sweep)) me.initMopUpDataFromNet(*reply, sweep.tid(), type);
        return;
    }
    case 15:
        if (const auto box = ask<Cmd::ItemList>(12105, 405601 + dice(5))) me.initTowerBoxReward(*box);
        return;
    case 16:
        if (const auto signedIn = ask<Cmd::Sign_Response>(11802)) me.AddSignResponse(*signedIn);
        return;
    case 17: {
        Cmd::TemplateStr_Request mail;
        me.initMailItemList(*ask<Cmd::EmailList>(11811));
        if (!me.m_mails.empty()) mail.set_id(any(me.m_mails).m_mailId);
        return given(ask<Cmd::ItemList>(11812, mail));
    }
    case 18: return given(ask<Cmd::ItemList>(12302, any(tables().activity_data_sys.ids())));
    }
}

// One line for each thing, so that a difference shows where it is.
struct Picture {
    template <class... Values> void line(const char* what, const Values&... values) {
        std::ostringstream one;
        one << what;
        ((one << ' ' << values), ...);
        lines.insert(one.str());
    }
    std::string text() const {
        std::string all;
        for (const std::string& one : lines) all += one + '\n';
        return all;
    }
    std::multiset<std::string> lines;
};

std::string Agreement::ours() {
    Picture picture;
    const AccountDataManger& me = account();
    picture.line("role", me.m_level, me.m_exp, me.m_energy);
    picture.line("money", me.m_gold, me.m_diamond, me.m_honor);
    picture.line("tower", me.m_tower.m_curLevel);
    for (const int id : me.m_ownedHeroIds) {
        const AccountHero_ST& hero = me.m_heroes.at(id);
        const int* skill = hero.m_skillLevel;
        picture.line("hero", id, hero.m_level, hero.m_exp, hero.m_star, hero.m_quality, skill[0], skill[2], skill[3], skill[4], skill[5]);
        for (const int worn : hero.m_equip)
            if (worn) picture.line("wears", id, worn);
    }
    for (const int id : me.m_ownedItemIds) {
        const AccountStageProp_ST& item = me.m_items.at(id);
        if (item.m_kind == rules::Equipment) picture.line("piece", id, item.m_configId, item.m_level, item.m_holderId);
        else if (item.m_kind != rules::NoKind) picture.line("item", item.m_configId, item.m_count);
    }
    for (const auto& [id, stage] : me.m_copyData)
        if (stage.m_stars || stage.m_count) picture.line("stage", id, stage.m_stars, stage.m_count);
    return picture.text();
}

std::string Agreement::theirs() {
    Picture picture;
    const server::Account& me = *store.account(uid);
    const auto balance = [&](int kind) { return kind < me.balances_size() ? me.balances(kind) : 0; };
    picture.line("role", me.level(), me.experience(), me.energy());
    picture.line("money", balance(0), balance(1), balance(2));  // the tower's coins are told at the next log-in
    picture.line("tower", std::max(405601, me.tower_floor()));
    for (const Cmd::Hero& hero : me.heroes())
        picture.line("hero", hero.id(), hero.level(), hero.exptub(), hero.advlv(), hero.qualv(), hero.list(0).level(), hero.list(1).level(),
                     hero.list(2).level(), hero.list(3).level(), hero.list(4).level());
    for (const auto& [id, count] : me.items())
        if (rules::classOf(id).kind != rules::NoKind) picture.line("item", id, count);
    for (const server::Piece& piece : me.pieces()) {
        picture.line("piece", piece.id(), piece.tid(), piece.level(), piece.wearer());
        if (piece.wearer()) picture.line("wears", piece.wearer(), piece.id());
    }
    for (const auto& [id, stage] : me.stages())
        if (stage.stars() || stage.tries()) picture.line("stage", id, stage.stars(), stage.tries());
    return picture.text();
}

TEST_F(Agreement, LastsThroughAnythingThatCanBePlayed) {
    makeRich();
    logIn();
    ASSERT_EQ(ours(), theirs()) << "after the log-in";
    constexpr int kinds = 19;
    for (int i = 0; i < 1500; ++i) {
        const int what = dice(kinds);
        play(what);
        turnCards();
        ASSERT_EQ(ours(), theirs()) << "after " << i << " steps, the last of kind " << what;
    }
    const std::string played = ours();
    logIn();
    EXPECT_EQ(ours(), played) << "after another log-in";
    for (const int command : {11202, 11203, 11204, 11205, 11206, 11207, 11208, 11404, 11405, 11407, 11408, 11502, 11602, 11704, 11705,
                              11802, 11812, 12104, 12105, 12302})
        EXPECT_GT(answered[command], 0) << command << " was always refused";
}

}  // namespace
