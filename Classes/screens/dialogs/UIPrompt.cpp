/*
 * Fills one dialog layout with the texts of many kinds of question and carries out what "OK" means
 * for each. A factory picks the lines from the account, the VIP row and the price rules; make()
 * creates the dialog with the mode as its m_number, and refresh() lays the lines out. Some
 * factories then store what "OK" will need, such as a price, a user id or a request. do_event()
 * switches on the same m_number and opens a shop, calls another screen, sends a command or raises
 * an observer event, then closes the dialog. Energy is the exception: its dialog waits for the
 * reply.
 */
#include "screens/dialogs/UIPrompt.h"

#include "app/ObserverManger.h"
#include "config/rules/Prices.h"
#include "net/QvGlobalReciveData.h"
#include "screens/pve/UICopyMain.h"
#include "screens/shop/UIGemForGold.h"
#include "screens/shop/UIRecharge.h"
#include "screens/shop/UITavernThree.h"
#include "screens/social/UIGoodfriend.h"
#include "state/Shorthand.h"

using namespace client_protocol;

namespace {

std::string number(int value) { return std::to_string(value); }

// "Free: 2/3"
std::string left(int uses, int all) { return words(10263) + number(uses) + "/" + number(all) + words(10261); }

// A label of 0 stands for no caption; refresh() then leaves the text beside the amount empty.
struct Icon { const char* picture; int label = 0; };
// Asked just when the top line is empty, which the factories leave so for mop-up, coins, diamonds
// and paid energy. The other kinds hide the icon, so their picture does not show.
Icon iconOf(int mode) {
    switch (mode) {
    case PromptMopUp: return {"image_sdq.png", 10301};
    case PromptCoin: return {"icon_goldstar.png", 10302};
    case PromptTowerReset: return {"icon_gem1.png"};
    case PromptDiamond: return {"icon_gem1.png", 10303};
    case PromptSmeltCoin: return {"icon_goldstar.png"};
    case PromptEnergy: return {"icon_nengliang.png", 10300};
    default: return {"icon_nengliang.png"};
    }
}

}  // namespace

int UIPrompt::getPayGem(int paidBefore) { return rules::payGem(paidBefore); }
// Worked out from the account at each call and not stored, so do_event_energy() checks the price
// as it stands at the press, not as it stood when the text was made.
int UIPrompt::energyPrice() {
    const int free = vipRow().free_energy_buy_times, bought = account().m_buyEnergyCount;
    return rules::priceAfter(free, bought);
}

// True is the answer for whatever cannot be assigned: another payload, another dialog, or one
// without a parent screen. False comes only when the dialog stands on a different screen from the
// list. A prompt on UIPrison is thus refused by UIThrone and accepted by UIPrison, while a prompt
// on an unlisted screen is accepted by each that asks.
bool UIPrompt::isMeantFor(Object* payload, Node* screen) {
    auto* const dialog = as<BaseUILayer>(payload);
    static const std::string_view askers[] = {"UICompetitive", "UICopyMain", "UIDevilTower", "UIPrison", "UIShijieBoss", "UIThrone"};
    if (!dialog || (dialog->m_uiName != "UIPrompt" && dialog->m_uiName != "UITips")) return true;
    const auto* const below = as<BaseUILayer>(dialog->parent());
    return !below || below == screen || std::find(std::begin(askers), std::end(askers), below->m_uiName) == std::end(askers);
}

bool UIPrompt::init() {
    if (!openLayout("ui_prompt", {.comesBack = false, .uiopen = false, .uiclose = false})) return false;
    closeOn("btn_close", closeSound);
    press("button2", [this] { do_event(); });
    for (const char* line : {"text_top", "text_middle", "text_bottom"}) at(line).setText("");
    // Answers the request of do_event_energy(). The event goes out before close(), so that
    // listeners get a dialog that is still in place.
    reply<Cmd::RoleEnergy>(CP_TAKE_ENERGY, "------------CP_TAKE_ENERGY debugstr is:\n%s", [this](const Cmd::RoleEnergy&) {
        ObserverManger::shareObserverManger()->callBackEvent("updateMopUpNum", this);
        close();
    });
    return true;
}

// --- the kinds

UIPrompt* UIPrompt::make(UIPromptMode mode, const Lines& lines) {
    // The mode becomes m_number, which iconOf() and do_event() read later. A failed creation is
    // handed on as null, hence the checks in the factories that store more.
    UIPrompt* const prompt = create(int(mode));
    if (prompt) prompt->refresh(lines);
    return prompt;
}

// An empty top line makes room for the amount that the player has; without any, the lower row stands alone.
void UIPrompt::refresh(const Lines& lines) {
    // Blank covers both empty and only spaces. For the top line the two differ: empty brings the
    // icon row, while spaces mean neither text nor icon.
    const auto blank = [](const std::string& line) { return line.find_first_not_of(' ') == std::string::npos; };
    Widget &icon = at("icon"), &amount = icon.at("icon_num"), &top = at("text_top");
    Widget &middle = at("text_middle"), &bottom = at("text_bottom");
    top.setText(lines.top);
    middle.setText(lines.middle);
    bottom.setText(lines.bottom);
    // A single line goes into the middle widget, halfway between the two places: with y at 200 and
    // 140 it lands at 170. These moves start from the current positions, so a second refresh() of
    // the same dialog would shift the text again.
    if (blank(lines.middle) || blank(lines.bottom)) {
        middle.setText(blank(lines.middle) ? lines.bottom : lines.middle);
        middle.position.y = (middle.position.y + bottom.position.y) / 2;
        bottom.setText("");
    }
    // Reached by a top line of spaces, as for deleting a friend: the first panel is hidden and the
    // rest moves by 50 into its room.
    if (!lines.top.empty() && blank(lines.top)) {
        at("Image_1").visible = false;
        for (Widget* widget : {&at("Image_2"), &middle, &bottom}) widget->position.y += 50;
    }
    icon.visible = lines.top.empty();
    if (!icon.visible) return;
    const Icon look = iconOf(m_number);
    icon.setPicture(look.picture);
    amount.setText(lines.amount);
    top.setText(look.label ? words(look.label) : "");
    // Icon, amount and caption are centred as one row around the old place of the top text. With
    // widths 40, 60 and 80 the row is 204 wide; around x = 300 the icon's centre comes to 218 and
    // the caption's to 362. The amount is a child of the icon, so its x of 52 counts from the
    // icon's edge. The texts must be set before this, because their widths enter the sum.
    constexpr float gap = 12;
    const float wide = icon.size().width + amount.size().width + top.size().width + 2 * gap, middleOfRow = top.position.x;
    icon.position.x = middleOfRow - wide / 2 + icon.size().width / 2;
    amount.anchor = {0, 0.5f};
    amount.position = {icon.size().width + gap, icon.size().height / 2};
    top.position.x = middleOfRow + wide / 2 - top.size().width / 2;
}

UIPrompt* UIPrompt::create_mop_up() {
    return make(PromptMopUp, {.bottom = words(10273), .amount = number(account().getItemDataWithIntID(100107).m_count)});
}
UIPrompt* UIPrompt::create_coin() { return make(PromptCoin, {.middle = words(10288), .amount = number(account().m_gold)}); }
UIPrompt* UIPrompt::create_diamond() {
    return make(PromptDiamond, {.middle = words(10258), .bottom = " ", .amount = number(account().m_diamond)});
}
UIPrompt* UIPrompt::create_fight() { return make(PromptFight, {.top = words(10274), .bottom = words(10275)}); }

UIPrompt* UIPrompt::create_energy() {
    const AccountDataManger& player = account();
    const int free = vipRow().free_energy_buy_times, bought = player.m_buyEnergyCount;
    const std::string amount = number(player.m_energy) + "/" + number(player.m_energyLimit);
    // The purchase that follows the last free one is already paid: with 3 free, a count of 2 still
    // shows 1/3 and a count of 3 shows the price. Just the paid form leaves the top empty and so
    // shows the energy amount.
    if (bought < free)
        return make(PromptEnergy, {words(10259) + number(account().getUserVipLevel()) + words(10260) + number(free) + words(10261),
                                   words(10262) + words(10210), left(free - bought, free), amount});
    return make(PromptEnergy, {"", words(10264) + number(energyPrice()) + words(10265), words(10266), amount});
}

UIPrompt* UIPrompt::create_energy_max() {
    const int vip = account().getUserVipLevel();
    const std::string level = words(10267) + number(vip) + words(10268), amount = number(account().m_diamond);
    // 15 is treated as the highest level, so no next one is named; below it the text speaks of vip
    // + 1.
    if (vip >= 15) return make(PromptEnergyMax, {words(10272), level, "", amount});
    return make(PromptEnergyMax, {level, words(10269) + number(vip + 1) + words(10270), words(10271), amount});
}

UIPrompt* UIPrompt::create_smelt_coin() {
    const AccountDataManger& player = account();
    const int used = player.m_alchemyCount, free = vipRow().free_golden_times;
    const int row = rules::alchemyRow(account().getUserLeve(), used);
    log("vip:%d alcid:%d alchemy:%d", account().getUserVipLevel(), row, used);
    const int gold = tables().getConfigtab_alchemy_databaseDataST(row).gold_num;
    const int price = rules::alchemyGem(free, used);
    const bool isFree = free - used >= 1;
    // Once the free uses are gone and the diamonds do not reach, the caller gets the diamond
    // prompt instead, whose "OK" leads to recharging.
    if (!isFree && player.m_diamond < price) return create_diamond();
    const std::string gain = words(10279) + number(gold) + "？", vip = number(account().getUserVipLevel());
    // The lines of a free use; a paid one replaces top and middle below and keeps the bottom. The
    // lower bound of 0 matters then: 5 used of 3 free shows 0/3, not -2/3.
    Lines lines{words(10262), gain, left(std::max(free - used, 0), free), number(player.m_gold)};
    if (!isFree) {
        lines.top = words(10259) + vip + words(10260) + number(free) + words(10261);
        lines.middle = gold < 1 ? words(10281) : words(10280) + number(price) + gain;
    }
    UIPrompt* const prompt = make(PromptSmeltCoin, lines);
    // 1 is free, 2 is paid, and -1 means that the row yields no gold, in which case do_event()
    // sends nothing and just closes.
    if (prompt) prompt->m_smeltKind = isFree ? 1 : gold < 1 ? -1 : 2;
    return prompt;
}

// The price is stored for do_event_tower_reset(), which compares it with the player's diamonds for
// the kind Paid alone.
UIPrompt* UIPrompt::makeReset(UIPromptMode mode, ResetKind kind, int price, const Lines& lines) {
    UIPrompt* const prompt = make(mode, lines);
    if (!prompt) return nullptr;
    prompt->m_resetKind = kind;
    prompt->m_costGem = price;
    return prompt;
}

// Free at first, then paid without end.
UIPrompt* UIPrompt::makeFreeReset(UIPromptMode mode, Allowance allowed, int used, int paidText) {
    // The member pointer selects which column of the VIP row counts. payGem() gets the paid uses
    // so far: with 2 free and 3 used that is 1. While free uses remain the argument is negative,
    // and the result is dropped.
    const int free = vipRow().*allowed, price = getPayGem(used - free);
    if (used < free) return makeReset(mode, Free, 0, {words(10276), words(10262), left(free - used, free)});
    return makeReset(mode, Paid, price, {words(10276), words(10264) + number(price) + words(10278), words(paidText)});
}
UIPrompt* UIPrompt::create_tower_reset(const int& used) {
    return makeFreeReset(PromptTowerReset, &tab_vip_sysDataStruct::free_reset_elite_checkpoints_times, used, 10277);
}
UIPrompt* UIPrompt::create_arena_reset(const int& used) {
    return makeFreeReset(PromptArenaReset, &tab_vip_sysDataStruct::free_reset_pvp_times, used, 10296);
}

// Paid up to what the VIP level allows; then the next level that allows more is named.
UIPrompt* UIPrompt::makePaidReset(UIPromptMode mode, Allowance allowed, int used, int freeUses, int bottom) {
    // freeUses is taken off just for the price; the limit counts all uses. For the devil reset
    // with 1 used, payGem() gets 0, the first paid use, while 1 is compared with the allowance.
    const int vip = account().getUserVipLevel(), all = vipRow().*allowed, price = getPayGem(used - freeUses);
    if (used < all)
        return makeReset(mode, Paid, price, {words(10267) + number(vip) + words(10294) + number(all) + words(10261),
                                             words(10264) + number(price) + words(10278), words(bottom)});
    int next = 0;
    // Running downwards leaves the lowest fitting level in next. At VIP 3 with 2 used and
    // allowances of 2, 3 and 3 for levels 4 to 6, it ends at 5.
    for (int level = 15; level > vip; --level)
        if (vipRow(level).*allowed > used) next = level;
    return makeReset(mode, VipTooLow, 0, {words(10290) + number(vip), words(10291) + number(next) + words(10292), words(10293)});
}

UIPrompt* UIPrompt::create_devil_reset(const int& used) {
    // The first reset of this kind is free at every VIP level, so it skips the allowance; the 1
    // passed below keeps it out of the price.
    if (used == 0) return makeReset(PromptDevilReset, Free, 0, {words(10276), words(10262), words(10289)});
    return makePaidReset(PromptDevilReset, &tab_vip_sysDataStruct::reset_expedition_times, used, 1, 10295);
}
UIPrompt* UIPrompt::create_throne_reset(const int& used) {
    return makePaidReset(PromptThroneReset, &tab_vip_sysDataStruct::reset_throne_times, used, 0, 10297);
}
UIPrompt* UIPrompt::create_boss_reset(const int& used) {
    return makePaidReset(PromptBossReset, &tab_vip_sysDataStruct::reset_boss_times, used, 0, 10298);
}
UIPrompt* UIPrompt::create_hunting_reset(const int& used) {
    return makePaidReset(PromptHuntingReset, &tab_vip_sysDataStruct::reset_hunting_times, used, 0, 10299);
}

// The two spaces as top line hide the icon row. The id is copied into the dialog, because
// do_event() needs it long after the caller has returned.
UIPrompt* UIPrompt::create_delete_friend(const std::string& uid) {
    UIPrompt* const prompt = make(PromptDeleteFriend, {.top = "  ", .middle = words(10282)});
    if (prompt) prompt->m_friendUserId = uid;
    return prompt;
}

// A free request shows a fixed text, and costType and price then have no effect. The request is
// kept as a copy and goes to UITavernThree::pay() on "OK".
UIPrompt* UIPrompt::create_tavern_buy(const Cmd::Tavern_Request& request, const int& costType, const int& price) {
    const bool free = request.modle() == Cmd::Tavern_Request::FREE_BRONZE || request.modle() == Cmd::Tavern_Request::FREE_SILVER;
    const std::string currency = words(costType == 0 || costType == 2 ? 10283 : 10284);
    UIPrompt* const prompt = make(PromptTavernBuy,
        {.top = "  ", .middle = free ? words(10287) : words(10285) + currency + number(price) + words(10286)});
    if (prompt) prompt->m_tavernRequest = request;
    return prompt;
}

// --- how many sweeps

UIPrompt* UIPrompt::create_mop_up_count(const int& max) {
    UIPrompt* const prompt = make(PromptMopUpCount, {.top = words(10416)});
    if (prompt) prompt->InitMopUpCount(max);
    return prompt;
}

// m_mopUpMax has to be set before the first setCount(), which clamps to it. The start is half the
// maximum, at least 1: 7 gives 3, and 1 gives 0, raised to 1.
void UIPrompt::InitMopUpCount(int max) {
    m_mopUpMax = max;
    for (const char* hidden : {"icon", "text_middle", "text_bottom", "Image_1", "Image_2"}) at(hidden).visible = false;
    Widget& panel = at("Panel_mop_up_count");
    panel.visible = true;
    panel.setSize({0, 0});  // so that it takes no touches itself
    press("Button_20", [this] { setCount(m_mopUpCount + 1); });
    press("Button_22", [this] { setCount(m_mopUpCount - 1); });
    press("Button_25", [this] { setCount(1); });
    press("Button_26", [this] { setCount(m_mopUpMax); });

    AskField& box = typeAt(at<Text>("TextField_33"), 2);
    // atoi() gives 0 for an empty or non-numeric text, which setCount() raises to 1. Typed numbers
    // thus pass the same limits as the buttons.
    box.onChange = box.onEnd = box.onReturn = [this](AskField& typed) { setCount(std::atoi(typed.text().c_str())); };
    setCount(max / 2);
}

// The maximum is applied last and wins over the 1: with a maximum of 0 the count is 0. The field
// shows two digits, so 3 appears as 03.
void UIPrompt::setCount(int count) {
    m_mopUpCount = std::min(m_mopUpMax, std::max(1, count));
    at("TextField_33").setText("%02d", m_mopUpCount);
}

void UIPrompt::set_text_title(const std::string& text) {
    if (Widget* const title = m_layout->find("title")) title->setText(text);
}

// --- "OK"

void UIPrompt::do_event() {
    // A break leads to close() at the end, a return skips it.
    switch (m_number) {
    case PromptEnergy: return do_event_energy();  // and stays until the server answers
    case PromptMopUp:
    case PromptDiamond:
    case PromptEnergyMax: goto_ui_recharge(); break;
    case PromptCoin: open(UIGemForGold::create()); break;
    case PromptFight: ObserverManger::shareObserverManger()->callBackEvent("openResetPrompt", this); break;
    case PromptSmeltCoin:
        // Works only while the dialog stands on UIGemForGold; on another parent "OK" just closes
        // it.
        if (auto* asker = as<UIGemForGold>(parent()); asker && m_smeltKind != -1) asker->send_msg_alchemy();
        break;
    case PromptDeleteFriend:
        // If the command cannot be sent, the friend stays in the local account too. The list is
        // refreshed after the removal, so that it is drawn without the friend.
        if (!QvGlobalReciveData::SendMsgDeleteFriend(m_friendUserId)) break;
        account().DeleteFriendByUserid(m_friendUserId);
        if (auto* friends = as<UIGoodfriend>(QvCommon::getUiPtrByName("UIGoodfriend"))) friends->RefreshPanel();
        break;
    case PromptTavernBuy:
        if (auto* const tavern = as<UITavernThree>(parent())) tavern->pay(m_tavernRequest);
        break;
    case PromptMopUpCount:
        // The screen is looked up by name, not taken as the parent, so the count arrives wherever
        // the prompt stands.
        if (auto* stages = as<UICopyMain>(QvCommon::getUiPtrByName("UICopyMain"))) stages->startmopup(m_mopUpCount);
        break;
    // What remains are the six reset modes, whose prompts all come from makeReset().
    default: do_event_tower_reset();
    }
    close();
}

// The screen becomes a sibling and not a child, since do_event() mostly closes this dialog right
// afterwards.
void UIPrompt::open(BaseUILayer* screen) {
    if (parent()) parent()->add(screen, z);  // not below this one, which may stay
}
void UIPrompt::goto_ui_recharge() { open(UIRecharge::create()); }

// A free reset passes both checks. Having exactly the price is enough. The event carries this
// dialog, and isMeantFor() reads its parent, so it must be raised before close().
void UIPrompt::do_event_tower_reset() {
    if (m_resetKind == VipTooLow) return goto_ui_recharge();
    if (m_resetKind == Paid && account().m_diamond < m_costGem) return open(create_diamond());
    ObserverManger::shareObserverManger()->callBackEvent("Refresh", this);
}

// A free purchase has the price 0 and so goes straight to the request. When diamonds are short,
// the prompt for them opens and this one stays.
void UIPrompt::do_event_energy() {
    if (account().m_diamond < energyPrice()) open(create_diamond());
    else ask(CP_TAKE_ENERGY);
}
