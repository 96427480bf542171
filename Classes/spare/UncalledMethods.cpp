// Methods of classes in use that nothing in the game calls.
#include "app/LocalUserDataManger.h"
#include "app/ObserverManger.h"
#include "app/QvCommon.h"
#include "app/TableTypeUtil.h"
#include "app/TimeUtil.h"
#include "config/rules/Items.h"
#include "engine/clock.h"
#include "engine/files.h"
#include "engine/stage.h"
#include "engine/words.h"
#include "net/EngineIO.h"
#include "net/HttpManager.h"
#include "net/Packet.h"
#include "scenes/login/StorySceneLayer.h"
#include "scenes/login/UILv2Interface01.h"
#include "screens/lineup/UiCamp.h"
#include "state/LineUpData.h"
#include "state/ObjectMassageManger.h"
#include "state/Shorthand.h"

#include <algorithm>

// --- QvCommon

bool QvCommon::isGBKCode(const std::string& text) {
    if (text.size() < 2) return false;
    // Unsigned, because a plain char may be negative from 0x80 on and would fail the comparisons
    // below.
    const auto first = static_cast<unsigned char>(text[0]), second = static_cast<unsigned char>(text[1]);
    // Tests the first two bytes alone and by range, so other encodings can pass too: the UTF-8
    // bytes c3 a9 do.
    return first >= 0x81 && first <= 0xfe && second >= 0x40 && second <= 0xfe;
}

int QvCommon::isutf8(const char* bytes, unsigned count) {
    // Longest first, as a longer lead byte also has the bits of the shorter ones. For length 3 the
    // mask is 0xe0, so 0xe4 with three bytes at hand gives 3. ASCII gives 0, and the bytes that
    // follow the lead are not looked at.
    for (int length = 7; length >= 2; --length) {
        const int lead = 0xff << (8 - length) & 0xff;
        if (unsigned(length) <= count && (bytes[0] & lead) == lead) return length;
    }
    return 0;
}

std::string QvCommon::get_sdk_url_pay_callback() { return "http://" + getCurrentServerIp(); }

void QvCommon::ShowLoadingResUi(Node*) {
    auto& picture = make<Image>("bg_jjc0.png");
    // Goes on the stage itself; the node passed in plays no part.
    Stage::add(picture);
}

void QvCommon::PrintTextureCacheInfo(Node* node) {
    if (node) node->run([](Node& it) { log("%s", "[ QvCommon::PrintTextureCacheInfo :" + it.name + " ]:"); });
}

// --- TimeUtil

std::string TimeUtil::getlocalTime() {
    TimeUtil::logDate("", Clock::local(Clock::seconds()));
    return "";
}

int64_t TimeUtil::getServerTime() {
    // One reading serves both log lines and the result, so they agree.
    const int64_t now = Clock::seconds();
    TimeUtil::logDate("", Clock::local(now));
    TimeUtil::logDate("gl ", Clock::utc(now));
    return now;
}

// --- TableTypeUtil

Panel* TableTypeUtil::getHeroIconFromID(int hero, int frameQuality, int star) {
    auto& panel = make<Panel>();
    // Without an icon the panel still comes back, with its stars alone.
    if (Button* const icon = getIconBtnFromID(hero, frameQuality)) {
        icon->position = {59, 84};
        panel.add(icon);
    }
    if (star == -1) star = tables().getConfigtab_card_attribute_sysDataST(hero).hero_star;
    // Star values count from 0: 0 shows one star and 4 shows five. Outside that range the panel
    // has no stars.
    if (star < 0 || star > 4) return &panel;
    for (int i = 0; i <= star; ++i) {
        auto& image = make<Image>("image_star23.png");
        image.name = "star";
        image.tag = 0;
        // Stars are set alternately right and left of the first. Value 2 gives x = 59, 82, 36;
        // value 3 starts at 46 and gives 46, 69, 23, 92, so an even number of them stays near the
        // middle as well.
        image.position = {float((star % 2 ? 46 : 59) + (i % 2 ? 23 : -23) * ((i + 1) / 2)), 13};
        panel.add(image);
    }
    return &panel;
}

// --- UILv2Interface01

Widget& UILv2Interface01::AddIconItem(const std::string& picture, int index) {
    Widget& pattern = at("Panel_item_1");
    Widget& item = pattern.copy();
    const Size cell = pattern.size();
    // Four to a row, with rows going down: index 5 stands one cell to the right and one below the
    // pattern.
    item.position = pattern.position + Point{float(index % 4) * (cell.width + 1), float(-(index / 4)) * (cell.height + 4)};
    item.at("Button_icon").setPicture(picture);
    // The touch comes from the button, but what is selected is the item around it, so the button
    // must stay a direct child of the item.
    press(item.at("Button_icon"), [this](Widget& icon) { selectItem(*as<Widget>(icon.parent())); });
    return item;
}

// --- StorySceneLayer

void StorySceneLayer::showTxt(int line) {
    static constexpr int texts[] = {10381, 10382, 10383};
    if (line < 0) return;
    // Behind the third text the chain ends: the lines go after 1.9 s, and the next step follows at
    // 2.3 s, when they are gone.
    if (line > 3) {
        after(1.9f, {"stoptxt", [this] {
            // The list is emptied before its widgets leave, so it keeps none that has left.
            for (Widget* text : std::exchange(m_lines, {}))
                if (text) text->leave();
            LocalUserDataManger::shareLocalUserDataManger()->applyVolume();
        }});
        return after(2.3f, {"endtxt", [this] { nextStep(); }});
    }
    m_line = line;
    Widget& text = m_layout->at("story_label").copy();
    text.setText(line ? words(texts[line - 1]) : "");
    text.tag = line;
    m_layout->at("Panel_3").add(text, 2);
    m_lines.push_back(text);
    text.run(goBy({0, 200}, 3), [this, line] { showTxt(line + 1); }, goBy({0, 800}, 12));
}
void StorySceneLayer::showNext() { showTxt(m_line + 1); }

// --- ObjectMassageManger

template <class Question> static std::vector<int> lastFirst(std::vector<int> ids, Question question) {
    // Works on its own copy, so the account's list keeps its order. From {3, 5, 8}, with 5
    // refused, comes {8, 3}.
    std::ranges::reverse(ids);
    std::erase_if(ids, [&](int id) { return !question(id); });
    return ids;
}

std::vector<int> ObjectMassageManger::getCanQuUpHeros() const {
    return lastFirst(account().m_ownedHeroIds, [this](int hero) { return testHeroCanQuUp(hero); });
}
std::vector<int> ObjectMassageManger::getCanStarUpHeros() const {
    return lastFirst(account().m_ownedHeroIds, [this](int hero) { return testHeroCanStarUp(hero); });
}
std::vector<int> ObjectMassageManger::getCanSkillUpHeros() const {
    return lastFirst(account().m_ownedHeroIds, [this](int hero) { return testHeroSkillUp(hero); });
}
std::vector<int> ObjectMassageManger::getCanQuUpEquips() const {
    return lastFirst(account().getOwnerEquipVector(), [this](int piece) { return testEquipCanQuUp(piece); });
}
std::vector<int> ObjectMassageManger::getCanLvUpEquips() const {
    return lastFirst(account().getOwnerEquipVector(), [this](int piece) { return testEquipLvUp(piece); });
}
std::vector<int> ObjectMassageManger::getCanChangeEquip() const {
    return lastFirst(account().getOwnerEquipVector(), [this](int piece) {
        // The holder is tested first, so only pieces that somebody wears are asked whether they
        // can be changed.
        return account().getEquipDataWithIntID(piece).holderId >= 1 && testEquipCanChange(piece);
    });
}

std::vector<int> ObjectMassageManger::getCanCallHeros() const {
    std::vector<int> heroes;
    for (const int id : lastFirst(account().m_ownedItemIds, [](int) { return true; })) {
        const AccountStageProp_ST& chips = account().getItemDataWithIntID(id);
        const auto row = tables().getConfigtab_item_base_sysDataST(chips.m_configId);
        if (row.item_sub_item != rules::HeroChip) continue;
        const auto recipe = rules::recipeOf(row);
        // Without the test for needed > 0, a recipe that needs nothing would pass with any count.
        // Each hero is measured against the whole gold: with 1000 gold, two recipes at 600 are
        // both listed, though only one can be paid.
        if (recipe.needed > 0 && account().m_gold >= recipe.gold && chips.m_count >= recipe.needed &&
            !account().m_heroCardToId.contains(recipe.makes)) heroes.push_back(recipe.makes);
    }
    return heroes;
}

bool ObjectMassageManger::isEquipWillDress() const {
    return std::ranges::any_of(account().m_ownedHeroIds, [](int hero) {
        return std::ranges::any_of(account().getPowerEquipVectorForHero(hero, -1), [](int id) {
            // Ids below 1 stand for no piece and are sorted out before the lookup. One piece
            // without a holder, for any hero, is enough.
            return id >= 1 && account().getEquipDataWithIntID(id).holderId < 1;
        });
    });
}

// --- AccountDataManger

// The best pieces that nobody wears, by type x 6 + place.
std::vector<AccountStageProp_ST> AccountDataManger::getEquipQualityTop() {
    // Two types with six places each. A place for which nothing is found keeps its default entry,
    // so callers must expect those.
    std::vector<AccountStageProp_ST> best(12);
    std::vector<int> owned = getOwnerEquipVector();
    // Ascending ids make the result independent of the order in which the pieces are owned.
    std::ranges::sort(owned);
    for (const int id : owned) {
        const AccountStageProp_ST piece = getItemDataWithIntID(id);
        const auto row = tables().getConfigtab_equipbase_sysDataST(piece.m_configId);
        // The bounds also protect the index below: type 1 with place 5 gives 11, the last of the
        // twelve.
        if (piece.m_holderId != 0 || row.equip_type < 0 || row.equip_type > 1 || row.equip_subtype < 0 || row.equip_subtype > 5) continue;
        AccountStageProp_ST& top = best[size_t(row.equip_type * 6 + row.equip_subtype)];
        // An m_configId of 0 marks a place still empty. A later piece must have a higher table
        // quality than the m_quality of the one there; an equal one does not replace it.
        if (top.m_configId == 0 || top.m_quality < row.equip_quality) top = piece;
    }
    return best;
}

// Registering, unregistering and calling all build their key here, so they meet on the same text:
// a kind of value 2 gives "userDataChange2".
static std::string eventOf(AccountDataManger::UserDataEventType_E kind) { return "userDataChange" + std::to_string(kind); }

void AccountDataManger::registerUserDataChangeEventListen(UserDataEventType_E kind, engine::Object* target, UserDataHandler handler) {
    ObserverManger::shareObserverManger()->registerCallBackEvent(eventOf(kind).c_str(), target, handler);
}
void AccountDataManger::unregisterUserDataChangeEventListen(UserDataEventType_E kind, engine::Object* target, UserDataHandler handler) {
    ObserverManger::shareObserverManger()->unregisterCallBackEvent(eventOf(kind).c_str(), target, handler);
}
void AccountDataManger::onUserDataChangeEvent(UserDataEventType_E kind) {
    // The values are gathered at the moment of the call, so the account must be updated before the
    // event is sent.
    ObserverManger::shareObserverManger()->callBackEvent(eventOf(kind).c_str(), getChangeUserDataDicWithType(kind));
}
engine::Object* AccountDataManger::getChangeUserDataDicWithType(UserDataEventType_E kind) const {
    // Entries are texts such as "level=12". Heroes and items give one entry per id under the same
    // name, so a reader must not treat the names as unique.
    std::vector<std::string> data;
    const auto add = [&](const char* name, int value) { data.push_back(formatted("%s=%d", name, value)); };
    switch (kind) {
    case RoleData: add("level", m_level), add("energy", m_energy), add("exp", m_exp), add("vip", m_vipLevel); break;
    case MoneyData: add("gold", m_gold), add("diamond", m_diamond), add("honor", m_honor), add("tower", m_towerCoin); break;
    case HeroData: for (const int id : m_ownedHeroIds) add("hero", id); break;
    case ItemData: for (const int id : m_ownedItemIds) add("item", id); break;
    }
    return dataOf(data);
}

// --- Packet and EIOClient

std::string Packet::Encode() const { return std::to_string(type) + data; }
// The type stays a readable digit before the encoded data; only the data is turned into base64.
std::string Packet::EncodeBase64Packet() const { return "b" + std::to_string(type) + base64(data); }

std::string Packet::Generate() const {
    const std::string packet = Encode();
    // Begins with a zero byte, built by count because a "\0" literal would give an empty string.
    std::string bytes(1, '\0');
    // The length goes out as decimal digits with their raw values, not as characters: a packet of
    // 12 bytes has 01 02 here, then ff, then the packet. The type counts towards the length.
    for (const char digit : std::to_string(packet.size())) bytes += char(digit - '0');
    return bytes + '\xff' + packet;
}

std::string Packet::EncodePayload(const std::vector<Packet>& packets) {
    std::string payload;
    // The frames carry their own lengths, so they need no separator; no packets give an empty
    // payload.
    for (const Packet& one : packets) payload += one.Generate();
    return payload;
}

void EIOClient::Polling() { Http::get(address("http", "polling") + "&sid=" + m_sid, "Polling", {this, &EIOClient::PollResponse}); }

void EIOClient::PollResponse(const HttpReply& reply) {
    const auto packets = Packet::DecodePayload(reply.body);
    // Hands on the first packet's data and drops any others. The test for empty must come before
    // packets[0].
    if (reply.succeeded && !packets.empty() && m_delegate) m_delegate->onMessage(this, packets[0].data);
}

// --- HttpManager

void HttpManager::sendPostRequest(const std::string& url, const std::vector<std::string>& pieces, const std::string& tag, CallBack callback) {
    // The log gets the address up to the question mark, so the query stays out of it; without one
    // the whole address is logged.
    log("sendPostRequest url:%s, tag:%s", url.substr(0, url.find('?')), tag);
    Http::post(url, pieces.empty() ? "" : pieces.back(), tag, expect(tag, callback));  // each takes the place of the one before
}

void HttpManager::getFormData(const std::string& text, const std::string& tag, CallBack callback) {
    log("getFormData tag:%s", tag);
    Http::post("", "parameter=" + text, "getFormData", expect(tag, callback));
}

bool HttpManager::writeFileFromRequest(const HttpReply& reply, const std::string& name) {
    log("将文件写入本地 %s", name);
    // Writes the body whatever the reply's state, so a caller who cares must test succeeded first.
    const bool written = Files::write(name, reply.body);
    if (!written) log("%s could not be written", name);
    return written;
}

// --- UiCamp

bool UiCamp::GetCampInfoByID(int id, std::string& name, std::vector<std::string>& heroIds) {
    // Camp ids start at firstId, while the line-ups are read by their distance from it.
    const auto found = LineUpData::read(id - LineUpData::firstId);
    // On failure both output arguments keep what the caller had in them.
    if (!found) return false;
    name = found->name;
    heroIds = found->heroIds;
    return true;
}
