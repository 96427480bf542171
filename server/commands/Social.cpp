// Friends and chat.
#include "app/StrSplit.h"
#include "server/Commands.h"
#include "server/Facts.h"
#include "server/People.h"

#include <algorithm>

namespace server {

namespace {

constexpr int mostFriends = 100, keptTalk = 50;
enum Channel { World = 1, Private = 2 };

bool has(const google::protobuf::RepeatedPtrField<std::string>& list, const std::string& uid) {
    return std::ranges::find(list, uid) != list.end();
}
void drop(google::protobuf::RepeatedPtrField<std::string>& list, const std::string& uid) {
    list.erase(std::remove(list.begin(), list.end(), uid), list.end());
}
Person known(Turn& turn, const std::string& uid) {
    const auto one = person(turn, uid);
    require(one.has_value(), NotYours);
    return *one;
}

Cmd::Simple_RoleList rolesOf(Turn& turn, const google::protobuf::RepeatedPtrField<std::string>& uids) {
    Cmd::Simple_RoleList list;
    for (const std::string& uid : uids)
        if (const auto one = person(turn, uid)) *list.add_list() = simpleRole(*one);
    return list;
}
Cmd::Simple_RoleList loadFriends(Turn& turn) { return rolesOf(turn, turn.see().friends()); }

void befriend(Turn& turn, const std::string& one, const std::string& other) {
    for (const auto& [uid, added] : {std::pair(one, other), {other, one}}) {
        if (!turn.see(uid)) continue;
        Account& account = turn.of(uid);
        if (!has(account.friends(), added) && account.friends_size() < mostFriends) account.add_friends(added);
        drop(*account.mutable_applications(), added);
        drop(*account.mutable_undelivered(), added);
    }
}

// Made-up players accept at once.
void apply(Turn& turn, const std::string& uid) {
    known(turn, uid);
    require(uid != turn.uid(), Malformed);
    require(!has(turn.see().friends(), uid), DoneAlready);
    if (numberOfMadeUp(uid) >= 0) return befriend(turn, turn.uid(), uid);
    Account& other = turn.of(uid);
    if (has(other.applications(), turn.uid())) return;
    other.add_applications(turn.uid());
    other.add_undelivered(turn.uid());
    turn.push(uid, 23003, simpleRole(known(turn, turn.uid())));
}

void endFriendship(Turn& turn, const std::string& uid) {
    require(has(turn.see().friends(), uid), NotYours);
    drop(*turn.me().mutable_friends(), uid);
    if (turn.see(uid)) drop(*turn.of(uid).mutable_friends(), turn.uid());
}

Cmd::Simple_RoleList loadApplications(Turn& turn) {
    const auto reply = rolesOf(turn, turn.see().undelivered());
    turn.me().clear_undelivered();
    return reply;
}

Cmd::Simple_Role accept(Turn& turn, const std::string& uid) {
    require(has(turn.see().applications(), uid), NotYours);
    befriend(turn, turn.uid(), uid);
    return simpleRole(known(turn, uid));
}

Cmd::TalkBroad_List loadTalk(Turn& turn, int) {
    Cmd::TalkBroad_List list;
    *list.mutable_list() = turn.realm().talk();
    return list;
}

// 144 units at most; a letter that takes three bytes counts two.
std::string cut(const std::string& text) {
    std::string kept;
    int units = 0;
    for (size_t i = 0; i < text.size();) {
        const bool wide = static_cast<unsigned char>(text[i]) >= 128;
        const size_t bytes = wide ? std::min<size_t>(3, text.size() - i) : 1;
        if ((units += wide ? 2 : 1) > 144) break;
        if (wide || static_cast<unsigned char>(text[i]) >= 32) kept += text.substr(i, bytes);
        i += bytes;
    }
    return kept;
}

Cmd::TalkBroad said(const Person& speaker, int channel, const std::string& text) {
    Cmd::TalkBroad talk;
    talk.set_type(channel);
    talk.set_uid(speaker.uid);
    talk.set_name(speaker.name);
    talk.set_figure(speaker.figure);
    talk.set_text(text);
    talk.set_timestamp(int(Turn::now()));
    return talk;
}

void say(Turn& turn, const Cmd::Talk_Request& wanted) {
    const std::string text = cut(wanted.text());
    if (text.empty()) return;
    const Person me = known(turn, turn.uid());
    const auto talk = said(me, wanted.type() == Private ? Private : World, text);
    if (talk.type() == Private) {
        turn.push(turn.uid(), 12604, talk);
        if (turn.see(wanted.uid())) turn.push(wanted.uid(), 12604, talk);
    } else {
        turn.push("", 12604, talk);
        Realm& realm = turn.changeRealm();
        *realm.add_talk() = talk;
        if (realm.talk_size() > keptTalk) realm.mutable_talk()->DeleteSubrange(0, realm.talk_size() - keptTalk);
    }
    const Person answering = known(turn, numberOfMadeUp(wanted.uid()) >= 0 ? wanted.uid() : madeUp(turn.dice(madeUpPeople)));
    const auto lines = StrSplit::split(tables().getConfigtab_card_attribute_sysDataST(answering.heroes.front().tid()).hero_dialoge, ";");
    if (!lines.empty()) turn.push(talk.type() == Private ? turn.uid() : "", 12604, said(answering, talk.type(), lines[size_t(turn.dice(int(lines.size())))]));
    if (turn.see().talked_today() || has(turn.see().friends(), answering.uid)) return;
    turn.me().set_talked_today(true);  // the first words of a day make a friend
    turn.me().add_applications(answering.uid);
    turn.push(turn.uid(), 23003, simpleRole(answering));
}

Cmd::Simple_ArenaRole lookUp(Turn& turn, const std::string& uid) { return rankedRole(known(turn, uid), Facts::placeOf(turn.realm(), uid)); }

}  // namespace

const std::vector<Command> socialCommands = {
    {12601, run<loadTalk>},      {12603, run<say>},    {12605, run<lookUp>},           {23001, run<loadFriends>},
    {23002, run<apply>},         {23004, run<endFriendship>}, {23005, run<loadApplications>}, {23006, run<accept>},
};

}  // namespace server
