// What the server tells the city: replies that open the screen the player asked for, and pushes.
#include "app/TableTypeUtil.h"
#include "engine/stage.h"
#include "scenes/maincity/MainCityScence.h"
#include "screens/shop/UITavernShowHero.h"
#include "screens/shop/UITavernThree.h"
#include "screens/social/UITaskReward.h"
#include "state/Shorthand.h"
#include "ui/UIObjectManger.h"

using namespace client_protocol;

bool MainCityScence::isOpen(const std::string& screen) {
    const BaseUILayer* const open = QvCommon::getUiPtrByName(screen);
    return open && open->parent();
}

void MainCityScence::openScreen(const std::string& screen, int z, const std::string& told) {
    if (isOpen(screen)) return;  // the player has tapped twice while the reply was on its way
    const size_t before = children().size();
    UIObjectManger::GotoAssignUi(screen, dataOf(told), this);
    if (const auto all = children(); all.size() > before) all.back()->z = z;
}

void MainCityScence::takeReplies() {
    reply<Cmd::RoleStatus>(CP_LOAD_STATUS, "[CP_LOAD_STATUS]:\n%s", [this](const auto&) {
        if (!isLeft()) setRedPoint();
    });
    reply<Cmd::Sign>(CP_LOAD_SIGN, "sign: %s", [this](const auto&) { openScreen("UIRegister"); });
    reply<Cmd::EmailList>(CP_LOAD_EMAIL, "mail: %s", [this](const auto&) { openScreen("UIMailBox"); });
    reply<Cmd::ArenaInfo>(CP_LOAD_ARENA, "arena: %s", [this](const auto&) {
        account().m_arenaOpponents.clear();  // the arena asks for fresh ones
        openScreen("UICompetitive", 2000);
    });
    reply<Cmd::DevilInfo>(CP_LOAD_DEVIL, "throne: %s", [this](const auto&) { openScreen("UIThrone"); });
    reply<Cmd::Market>(CP_LOAD_MARKET, "market: %s", [this](const auto&) { openScreen("UIMarket01"); });
    reply<Cmd::Tavern_Response>(CP_LOAD_TAVERN, "tavern: %s", [this](const auto&) {
        if (!isOpen("UITavernThree")) add(UITavernThree::create());  // by its name it would be asked for again
    });
    reply<Cmd::TavernItem_Response>(CP_TAVERN_ITEM, "draw: %s", [this](const Cmd::TavernItem_Response&) {  // none is asked for here
        Stage::add(UITavernShowHero::create(100158, false, nullptr), 2000);
    });
}

void MainCityScence::reciveDataHandler(std::string& body, int cmd, bool isPush) {
    if (cmd != CP_GRANT_ITEM && cmd != CP_RECHARGE) return ServerTalk::reciveDataHandler(body, cmd, isPush);  // takes no push
    if (!isPush) return;
    if (Cmd::BuItem items; cmd == CP_GRANT_ITEM && readMessage(items, body, cmd)) granted(items);
    ::applyReply(cmd, body, {});
    if (Cmd::Recharge result; cmd == CP_RECHARGE && readMessage(result, body, cmd)) recharged(result);
}

void MainCityScence::recharged(const Cmd::Recharge& result) {
    log("%s： %s", "充值成功", result.DebugString());
    toast(words(10392));
    if (BaseUILayer* const open = QvCommon::getUiPtrByName("UIRecharge")) open->load();
}

// The push says what the player has now, of equipment piece by piece.
static int gainOf(const Cmd::Item& item) {
    const bool isPiece = TableTypeUtil::getTableTypeWithID(item.tid()) == TypeEquipment;
    return item.num() - account().getItemDataWithIntID(isPiece ? item.id() : item.tid()).m_count;
}

void MainCityScence::granted(const Cmd::BuItem& items) {
    log("GM %s = %s", "增加物品得到物品列表", items.DebugString());
    constexpr int addsItems = 101;
    if (items.id() == addsItems) {
        std::vector<SimpleItemData_ST> gains;
        for (const Cmd::Item& item : items.list()) gains.push_back({item.tid(), gainOf(item)});
        add(UITaskReward::create(gains, 0));
    }
}
