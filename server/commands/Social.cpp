// Friends and chat.
#include "config/rules/Talk.h"
#include "config/StrSplit.h"
#include "engine/words.h"
#include "server/Commands.h"
#include "server/Facts.h"
#include "server/Social.h"

#include <algorithm>

namespace server {

namespace {

// Keeps friendships and chat between real and made-up players. A friendship stands in both
// accounts, but a made-up player has none, so only the real side is written. Talk to all is kept
// in the realm; a private line goes straight to a player who is present and otherwise waits in his
// account until loadStatus in Role.cpp sends it. If no real player is there to answer, talk lets a
// made-up one reply. The limits are 100 friends per account and 50 lines for each list of talk.
constexpr int mostFriends = 100, keptTalk = 50;
enum Channel { World = 1, Private = 2 };

bool has(const google::protobuf::RepeatedPtrField<std::string>& list, const std::string& uid) {
    return std::ranges::find(list, uid) != list.end();
}
void drop(google::protobuf::RepeatedPtrField<std::string>& list, const std::string& uid) {
    list.erase(std::remove(list.begin(), list.end(), uid), list.end());
}
// Turns a missing player into a refusal, so callers can use the result without testing it.
Person known(Turn& turn, const std::string& uid) {
    const auto one = person(turn, uid);
    require(one.has_value(), NotYours);
    return *one;
}

// Numbers that no longer lead to a player are skipped, so the answer can be shorter than the list.
Cmd::Simple_RoleList rolesOf(Turn& turn, const google::protobuf::RepeatedPtrField<std::string>& uids) {
    Cmd::Simple_RoleList list;
    for (const std::string& uid : uids)
        if (const auto one = person(turn, uid)) *list.add_list() = simpleRole(*one);
    return list;
}
Cmd::Simple_RoleList loadFriends(Turn& turn) { return rolesOf(turn, turn.see().friends()); }

void befriend(Turn& turn, const std::string& one, const std::string& other) {
    // Goes through both directions, each time writing to uid's account and adding the other one.
    for (const auto& [uid, added] : {std::pair(one, other), {other, one}}) {
        if (!turn.see(uid)) continue;
        Account& account = turn.of(uid);
        // Applications are dropped before the test for an existing friendship, so accepting twice
        // still clears what is left over.
        drop(*account.mutable_applications(), added);
        drop(*account.mutable_undelivered(), added);
        if (has(account.friends(), added)) continue;
        // Asked only for a new friend; with a full list an existing friendship is no error.
        require(account.friends_size() < mostFriends, UsedUp);
        account.add_friends(added);
    }
}

// Made-up players accept at once.
void apply(Turn& turn, const std::string& uid) {
    known(turn, uid);
    require(uid != turn.uid(), Malformed);
    // Applying to a friend does nothing and gives no error.
    if (has(turn.see().friends(), uid)) return;
    if (numberOfMadeUp(uid) >= 0) return befriend(turn, turn.uid(), uid);
    addApplication(turn, uid, known(turn, turn.uid()));
}

void endFriendship(Turn& turn, const std::string& uid) {
    drop(*turn.me().mutable_friends(), uid);
    // The other side has to go too, or he would keep a friend who no longer has him.
    if (turn.see(uid)) drop(*turn.of(uid).mutable_friends(), turn.uid());
}

// Sends only what has not been delivered yet. The applications themselves stay in the account,
// because accept looks for them there.
Cmd::Simple_RoleList loadApplications(Turn& turn) {
    const auto reply = rolesOf(turn, turn.see().undelivered());
    turn.me().clear_undelivered();
    return reply;
}

Cmd::Simple_Role accept(Turn& turn, const std::string& uid) {
    require(has(turn.see().applications(), uid) || has(turn.see().friends(), uid), NotYours);  // both may have applied
    befriend(turn, turn.uid(), uid);
    return simpleRole(known(turn, uid));
}

Cmd::TalkBroad_List loadTalk(Turn& turn, int) {
    Cmd::TalkBroad_List list;
    *list.mutable_list() = turn.realm().talk();
    return list;
}

std::string cut(std::string text) {
    // Shortening by bytes first keeps the loop below small, however long the text is. It may cut
    // through the last character, so the exact limit is left to that loop.
    text.resize(std::min(text.size(), size_t(rules::longestTalk) * 4));  // no character has more bytes
    while (rules::unitsOf(text) > rules::longestTalk) engine::dropLastCharacter(text);
    // Read as unsigned, because the bytes of characters beyond ASCII could be negative as plain
    // char and would be removed as control characters. The text may end up empty, and talk then
    // sends nothing.
    std::erase_if(text, [](unsigned char letter) { return letter < 32 || letter == 127; });
    return text;
}

std::string wordsOf(const Person& person) {
    // Needs at least one hero, as the words come from the card of the first.
    const auto card = tables().getConfigtab_card_attribute_sysDataST(person.heroes.front().tid());
    const auto lines = StrSplit::split(card.hero_dialoge, ";");
    return lines.empty() ? "" : lines[size_t(Turn::dice(int(lines.size())))];
}

// Whether another player has said something in the last minutes.
bool inCompany(Turn& turn) {
    return std::ranges::any_of(turn.realm().talk(), [&](const Cmd::TalkBroad& line) {
        // The player's own lines and those of made-up players do not count, and a line exactly 300
        // seconds old is too old.
        return line.uid() != turn.uid() && numberOfMadeUp(line.uid()) < 0 && line.timestamp() > turn.now() - 300;
    });
}

// Where no other player is to answer, a made-up one does; the first one of a day wants to be a friend.
void talk(Turn& turn, const Cmd::Talk_Request& wanted) {
    const std::string text = cut(wanted.text());
    if (text.empty()) return;
    const Person me = known(turn, turn.uid());
    const bool isPrivate = wanted.type() == Private;
    // A private line counts as heard if the receiver has an account, even when he is away, for it
    // waits for him there.
    const bool isHeard = isPrivate ? turn.see(wanted.uid()) != nullptr : inCompany(turn);
    const auto say = [&](const Person& speaker, const std::string& words) {
        // In private the line goes to the player who is talking, so he sees both his own words and
        // the reply. The receiver's copy is sent separately below.
        isPrivate ? sayTo(turn, turn.uid(), speaker, words) : sayToAll(turn, speaker, words);
    };
    say(me, text);
    if (isPrivate && isHeard) sayTo(turn, wanted.uid(), me, text);
    if (isHeard) return;
    // A made-up player who was addressed answers himself; otherwise chance picks one.
    const Person other = known(turn, numberOfMadeUp(wanted.uid()) >= 0 ? wanted.uid() : madeUp(turn.dice(madeUpPeople)));
    say(other, wordsOf(other));
    // If the one who answered is a friend already, the day's application is not used up and may
    // come with a later line.
    if (turn.see().talked_today() || has(turn.see().friends(), other.uid)) return;
    turn.me().set_talked_today(true);
    addApplication(turn, turn.uid(), other);
}

Cmd::Simple_ArenaRole lookUp(Turn& turn, const std::string& uid) { return rankedRole(known(turn, uid), Facts::placeOf(turn.realm(), uid)); }

Cmd::TalkBroad said(const Person& speaker, Channel channel, const std::string& text) {
    Cmd::TalkBroad talk;
    talk.set_type(channel);
    talk.set_uid(speaker.uid);
    talk.set_name(speaker.name);
    talk.set_figure(speaker.figure);
    talk.set_text(text);
    talk.set_timestamp(int(Turn::now()));
    return talk;
}

void keep(google::protobuf::RepeatedPtrField<Cmd::TalkBroad>& kept, const Cmd::TalkBroad& talk) {
    *kept.Add() = talk;
    // The oldest lines go first: with 51 kept, one is removed from the front.
    if (kept.size() > keptTalk) kept.DeleteSubrange(0, kept.size() - keptTalk);
}

}  // namespace

void sayToAll(Turn& turn, const Person& speaker, const std::string& text) {
    const Cmd::TalkBroad talk = said(speaker, World, text);
    turn.push("", CP_TALK_RESPONSE_BC, talk);
    keep(*turn.changeRealm().mutable_talk(), talk);
}

void sayTo(Turn& turn, const std::string& uid, const Person& speaker, const std::string& text) {
    const Cmd::TalkBroad talk = said(speaker, Private, text);
    // Sent directly only if nothing is waiting, since a new line would otherwise overtake the
    // older ones.
    if (turn.isHere(uid) && turn.see(uid)->unheard().empty()) turn.push(uid, CP_TALK_RESPONSE_BC, talk);
    else keep(*turn.of(uid).mutable_unheard(), talk);  // behind what waits already
}

// applications holds what may be accepted, undelivered what the player has yet to be told. Neither
// takes the same applicant twice, but a player who is present is told again each time.
void addApplication(Turn& turn, const std::string& uid, const Person& from) {
    Account& account = turn.of(uid);
    if (!has(account.applications(), from.uid)) account.add_applications(from.uid);
    if (turn.isHere(uid)) turn.push(uid, CP_FRIEND_APPLY, simpleRole(from));
    else if (!has(account.undelivered(), from.uid)) account.add_undelivered(from.uid);
}

const std::vector<Command> socialCommands = {
    {CP_LOAD_TALK, run<loadTalk>}, {CP_TALK, run<talk>}, {CP_LOAD_PLAYER, run<lookUp>}, {CP_LOAD_FRIEND, run<loadFriends>},
    {CP_ADD_FRIEND, run<apply>}, {CP_DELETE_FRIEND, run<endFriendship>}, {CP_LOAD_FRIEND_APPLY, run<loadApplications>},
    {CP_ACCEPT_FRIEND, run<accept>},
};

}  // namespace server
