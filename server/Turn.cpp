/*
 * Looks up accounts and the realm for a command: what this turn has already changed comes first,
 * else the store's state, which is copied before it is changed.
 */
#include "server/Turn.h"

namespace server {

Turn::Turn(Store& store, const std::string& uid, const Presence& presence) : m_store(store), m_uid(uid), m_presence(presence) {}

const Account* Turn::see(const std::string& uid) {
    const auto changed = m_changes.accounts.find(uid);
    return changed != m_changes.accounts.end() ? &changed->second : m_store.account(uid);
}

Account& Turn::of(const std::string& uid) {
    const auto changed = m_changes.accounts.find(uid);
    if (changed != m_changes.accounts.end()) return changed->second;
    const Account* kept = m_store.account(uid);
    require(kept, NotYours);
    // Copied once; later calls return this same copy, so changes add up.
    return m_changes.accounts[uid] = *kept;
}

Realm& Turn::changeRealm() {
    if (!m_changes.realm) m_changes.realm = m_store.realm();
    return *m_changes.realm;
}

}  // namespace server
