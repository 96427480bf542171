/*
 * Moves chat messages between the stored settings, the player's account data and the screens, and
 * cuts the lists it hands on to the newest 50. A world message goes straight into the account
 * data. A private one is first added to the stored list, from which the account data is then
 * filled again. The rest asks the server for the chat list and keeps the friend applications and
 * red points up to date.
 */
#include "app/QvCommon.h"

#include "engine/files.h"
#include "net/ClientSocketManger.h"
#include "net/QvGlobalReciveData.h"
#include "scenes/maincity/MainCityScence.h"
#include "screens/social/UIChatscreen.h"
#include "state/Shorthand.h"
#include "ui/UIObjectManger.h"

namespace {

constexpr const char *privateKey = "key_chat_private_list", *worldKey = "key_chat_world_list", *applyKey = "key_friend_apply_list";
// These are the kinds under which the account data files its lists, not the types of a message: a
// private message arrives with type 2 and is filed under kind 3.
constexpr int worldChat = 1, privateChat = 3, newest = 50;

// Copies the tail in its old order: of 60 messages it takes those from index 10 on, of 50 or fewer
// all.
template <class Messages> std::vector<Cmd::TalkBroad> newestOf(const Messages& messages) {
    const auto from = messages.size() > newest ? messages.end() - newest : messages.begin();
    return {from, messages.end()};
}

AccountDataManger& player() { return *AccountDataManger::sharedAccountDataManger(); }
MainCityScence* city() { return as<MainCityScence>(UIObjectManger::sharedUIObjectManger()->m_curMainCity); }

}  // namespace

void QvCommon::HandleChatMsg(const Cmd::TalkBroad& message) {
    if (message.type() == 1) {
        auto list = player().getChatData(worldChat);
        list.push_back(message);
        return player().setChatData(newestOf(list), worldChat);
    }
    if (message.type() != 2) return;
    Cmd::TalkBroad_List list;
    list.ParseFromString(Settings::text(privateKey));
    *list.add_list() = message;
    log("保存聊天列表: %d", list.list_size());
    Settings::setText(privateKey, list.SerializeAsString());
    // The stored list may have 51 messages at this point. This call cuts it to 50, stores it again
    // and fills the account data from it.
    CovertChatFileToCache(privateChat);
}

void QvCommon::HandleChatMsg(const Cmd::TalkBroad_List& list, const int& kind) {
    // The list replaces what is there instead of adding to it. Other kinds are ignored.
    if (kind == worldChat) player().setChatData(newestOf(list.list()), worldChat);
}

void QvCommon::CovertChatFileToCache(const int& kind) {
    if (kind != worldChat && kind != privateChat) return;
    const char* const key = kind == worldChat ? worldKey : privateKey;
    Cmd::TalkBroad_List stored;
    stored.ParseFromString(Settings::text(key));
    // With nothing stored, the list in the account data stays as it is.
    if (stored.list().empty()) return;
    const auto kept = newestOf(stored.list());
    player().setChatData(kept, kind);
    // kept holds copies, so the stored list can be emptied and refilled from it.
    stored.clear_list();
    for (const Cmd::TalkBroad& one : kept) *stored.add_list() = one;
    Settings::setText(key, stored.SerializeAsString());
}

void QvCommon::RefreshChatView() {
    if (auto* chat = as<UIChatscreen>(getUiPtrByName("UIChatscreen"))) chat->showMessages();
}

void QvCommon::SendMsgPullChatList() {
    Cmd::TemplateIdx_Request request;
    request.set_tid(1);
    ClientSocketManger::sharedClientSocketManger()->send(request.SerializeAsString(), client_protocol::CP_LOAD_TALK,
                                                         QvGlobalReciveData::Instance());
}

std::string QvCommon::GetFiendApllyStringFromFile() { return Settings::text(applyKey); }
void QvCommon::SetFiendApllyStringToFile(const std::string& text) {
    Settings::setText(applyKey, text);
    if (city()) city()->updateRedPoint(FriendRedPoint);
    if (auto* chat = as<UIChatscreen>(getUiPtrByName("UIChatscreen"))) chat->refreshFriend();
}

void QvCommon::UpdateMainCityRedPoint(const int& kind) {
    if (kind < MailRedPoint || kind > AllRedPoints) return;
    // Without a city nothing is noted for later; the call simply has no effect.
    if (city()) city()->updateRedPoint(kind);
}
