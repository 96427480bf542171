/*
 * Keeps chat and friends in memory and the applications for friendship in a file on the device.
 * The applications are not cached: each change reads the stored list, edits it and writes the
 * whole list back. People are told apart by uid throughout.
 */
#include "app/QvCommon.h"
#include "engine/words.h"
#include "state/AccountDataManger.h"

#include <algorithm>

void AccountDataManger::setChatData(const std::vector<Cmd::TalkBroad>& list, const int& channel) {
    if (channel == 1) m_worldChat = list;
    if (channel == 3) m_unionChat = list;
}

void AccountDataManger::DeleteFriendByUserid(const std::string& uid) {
    const auto found = std::ranges::find_if(m_friends, [&](const Cmd::Simple_Role& one) { return one.uid() == uid; });
    if (found != m_friends.end()) m_friends.erase(found);
}

// --- who wants to be a friend: the device keeps it, since the server tells of each application once

Cmd::Simple_RoleList AccountDataManger::applications() {
    Cmd::Simple_RoleList list;
    // After a failed parse the caller still gets a list, which may be empty or hold only part of
    // the entries.
    if (!list.ParseFromString(QvCommon::GetFiendApllyStringFromFile())) engine::log("the stored applications cannot be read");
    return list;
}

void AccountDataManger::addApplications(const Cmd::Simple_RoleList& list) {
    Cmd::Simple_RoleList all = applications();
    // The search runs over the growing list, so someone who appears twice in one message is also
    // added once. The entry stored first stays.
    for (const Cmd::Simple_Role& one : list.list())
        if (std::ranges::find(all.list(), one.uid(), &Cmd::Simple_Role::uid) == all.list().end()) *all.add_list() = one;
    if (list.list_size() > 0) QvCommon::SetFiendApllyStringToFile(all.SerializeAsString());
}

void AccountDataManger::dropApplications(const Cmd::Simple_RoleList& answered) {
    Cmd::Simple_RoleList left = applications();
    // remove_if moves the entries to keep to the front and returns the rest; the list only gets
    // shorter with the erase below.
    const auto gone = std::ranges::remove_if(*left.mutable_list(), [&](const Cmd::Simple_Role& one) {
        return std::ranges::find(answered.list(), one.uid(), &Cmd::Simple_Role::uid) != answered.list().end();
    });
    // No one in the answer was stored, so the file needs no writing.
    if (gone.empty()) return;
    left.mutable_list()->erase(gone.begin(), gone.end());
    QvCommon::SetFiendApllyStringToFile(left.SerializeAsString());
}

// Every channel other than 1 gives the union's chat.
const std::vector<Cmd::TalkBroad>& AccountDataManger::getChatData(int channel) const { return channel == 1 ? m_worldChat : m_unionChat; }
void AccountDataManger::AddFriendData(const Cmd::Simple_Role& role) {
    // Removing the old entry first keeps a friend in the list once, with the newest data and at
    // the end.
    DeleteFriendByUserid(role.uid());  // both may have asked
    m_friends.push_back(role);
}
