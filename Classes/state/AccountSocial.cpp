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

const std::vector<Cmd::TalkBroad>& AccountDataManger::getChatData(int channel) const { return channel == 1 ? m_worldChat : m_unionChat; }
void AccountDataManger::AddFriendData(const Cmd::Simple_Role& role) { m_friends.push_back(role); }
