#pragma once

#include "accounts.pb.h"

#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>

struct sqlite3;

namespace server {

// The save file. What a command changed is on disk before its reply leaves.
class Store {
public:
    ~Store();
    // False, with the reason, when the file cannot be used. A file that is no save of ours is left as it is.
    bool open(const std::string& file, std::string& why);

    const Account* account(const std::string& uid);              // or null
    std::string uidOf(const std::string& login);                 // or ""
    std::vector<std::string> everyone();
    const Realm& realm() const { return m_realm; }

    struct Changes {
        std::map<std::string, Account> accounts;
        std::optional<Realm> realm;
    };
    void save(Changes changes);  // all or nothing

    // Sessions, by the digest of their token.
    struct Session {
        std::string uid;
        bool used = false;  // a game message came with it
    };
    std::optional<Session> session(const std::string& digest);
    void addSession(const std::string& digest, const std::string& uid);  // in place of one that was never used
    void useSession(const std::string& digest, const std::string& uid);  // ends all others of the account
    void endSessions(const std::string& uid);

private:
    void run(const char* sql);
    sqlite3* m_file = nullptr;
    std::map<std::string, Account> m_accounts;  // those read so far
    Realm m_realm;
};

}  // namespace server
