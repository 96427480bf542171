#pragma once

#include "Cmds.pb.h"
#include "config/LocalDataManger.h"
#include "engine/clock.h"
#include "net/client_protocol.h"
#include "server/Store.h"

#include <functional>
#include <vector>

namespace server {

using namespace client_protocol;

// Thrown by a command that cannot be done: nothing has changed, and the client gets the status.
struct Refusal {
    int status;
};
enum Status : int {
    Malformed = 102, UsedUp = 103, NotYetOpen = 104, DoneAlready = 106, NameTaken = 113, NameUnseen = 114, NothingToReset = 208,
    NoGold = 11002, NoDiamonds = 11003, NoEnergy = 11004, NoBalance = 11005, NoMaterials = 11006,
    NotYours = 11401, NoTickets = 11501, BadResult = 12001, BadCode = 30001
};
inline void require(bool holds, int status) {
    if (!holds) throw Refusal{status};
}

struct Push {
    std::string uid;   // empty: to everyone
    int command;
    std::string body;
    // In place of the body: waits until the client stands in the main city, and tells what the account holds then.
    std::function<std::string(Account me)> write{};
};

using Presence = std::function<bool(const std::string& uid)>;  // has the account a client at the moment?

// One command at work: it changes copies, and what it changed is kept only when it succeeds.
class Turn {
public:
    Turn(Store& store, const std::string& uid, const Presence& presence);
    Account& me() { return of(m_uid); }
    const Account& see() {
        const Account* const me = see(m_uid);
        require(me, NotYours);
        return *me;
    }
    const Account* see(const std::string& uid);  // null: no such account
    Account& of(const std::string& uid);         // of another, to change it
    const Realm& realm() const { return m_changes.realm ? *m_changes.realm : m_store.realm(); }
    Realm& changeRealm();

    static int64_t now() { return engine::Clock::seconds(); }
    static int dice(int sides) { return sides > 0 ? int(engine::randomNumber() % uint32_t(sides)) : 0; }
    template <class Message> void push(const std::string& uid, int command, const Message& message) {
        pushes.push_back({uid, command, message.SerializeAsString()});
    }
    bool isHere(const std::string& uid) const { return m_presence(uid); }
    void keep() { m_store.save(std::move(m_changes)); }

    std::vector<Push> pushes;
    const std::string& uid() const { return m_uid; }
    std::vector<std::string> everyone() { return m_store.everyone(); }

private:
    Store& m_store;
    std::string m_uid;
    const Presence& m_presence;
    Store::Changes m_changes;
};

}  // namespace server
