/*
 * Keeps accounts, the realm and sessions in one SQLite file, with the realm and the accounts read
 * so far also held in memory. open() has to succeed before the file is used. An account is looked
 * for in memory first and then in the file, while save() writes the file first and memory after
 * it, so that memory does not run ahead of the disk. Sessions are asked from the file each time.
 * Query and run() throw when a statement fails; open() catches that and gives the reason.
 */
#include "server/Store.h"

#include <google/protobuf/io/coded_stream.h>
#include <google/protobuf/io/zero_copy_stream_impl_lite.h>
#include <sqlite3.h>
#include <stdexcept>
#include <sys/stat.h>

namespace server {

namespace {

constexpr int ours = 0x51764763;  // marks the file

// One prepared statement; texts and blobs are bound, never pasted.
class Query {
public:
    Query(sqlite3* file, const char* sql) : m_file(file) {
        // If this throws, the destructor does not run, but a failed prepare leaves no statement to
        // finalize.
        if (sqlite3_prepare_v2(file, sql, -1, &m_query, nullptr) != SQLITE_OK) fail();
    }
    ~Query() { sqlite3_finalize(m_query); }
    Query& operator<<(const std::string& value) {
        // Parameters count from 1, hence the raise before use. SQLite takes its own copy, so a
        // temporary may be gone by the time of next().
        sqlite3_bind_blob(m_query, ++m_bound, value.data(), int(value.size()), SQLITE_TRANSIENT);
        return *this;
    }
    Query& operator<<(int value) {
        sqlite3_bind_int(m_query, ++m_bound, value);
        return *this;
    }
    bool next() {
        const int got = sqlite3_step(m_query);
        // A statement without rows, such as an INSERT, is carried out by this step as well and
        // gives false.
        if (got != SQLITE_ROW && got != SQLITE_DONE) fail();
        return got == SQLITE_ROW;
    }
    std::string text(int column) const {
        // SQLite gives null for an empty blob as well as for NULL; both become an empty string.
        const auto* bytes = static_cast<const char*>(sqlite3_column_blob(m_query, column));
        return bytes ? std::string(bytes, size_t(sqlite3_column_bytes(m_query, column))) : "";
    }
    int number(int column) const { return sqlite3_column_int(m_query, column); }

private:
    [[noreturn]] void fail() const { throw std::runtime_error(std::string("save file: ") + sqlite3_errmsg(m_file)); }
    sqlite3* m_file;
    sqlite3_stmt* m_query = nullptr;
    int m_bound = 0;
};

// The same for equal accounts: maps in order.
std::string bytesOf(const Account& account) {
    std::string bytes;
    google::protobuf::io::StringOutputStream stream(&bytes);
    google::protobuf::io::CodedOutputStream out(&stream);
    out.SetSerializationDeterministic(true);
    account.SerializeToCodedStream(&out);
    out.Trim();
    return bytes;
}

}  // namespace

Store::~Store() { sqlite3_close(m_file); }

void Store::run(const char* sql) {
    char* wrong = nullptr;
    if (sqlite3_exec(m_file, sql, nullptr, nullptr, &wrong) == SQLITE_OK) return;
    // Copied first, since the message has to be given back to SQLite before the throw.
    const std::string why = wrong ? wrong : "unknown";
    sqlite3_free(wrong);
    throw std::runtime_error("save file: " + why);
}

bool Store::open(const std::string& file, std::string& why) try {
    // A file made here is for the owner alone from its first moment. The mask belongs to the whole
    // process, so it is put back before the check that can throw.
    const mode_t before = umask(0077);
    const int opened = sqlite3_open(file.c_str(), &m_file);
    if (opened == SQLITE_OK)  // makes the file; a second server finds it locked
        sqlite3_exec(m_file, "PRAGMA locking_mode = EXCLUSIVE; PRAGMA user_version", nullptr, nullptr, nullptr);
    umask(before);
    if (opened != SQLITE_OK) throw std::runtime_error(sqlite3_errmsg(m_file));
    const auto ask = [this](const char* sql) {
        Query query(m_file, sql);
        return query.next() ? query.number(0) : 0;
    };
    // A new file has no mark but no tables either, so it passes. This has to come before the first
    // write, which is the mark itself.
    if (ask("PRAGMA application_id") != ours && ask("SELECT count(*) FROM sqlite_master") != 0) throw std::runtime_error("is a database of another program");
    run(("PRAGMA application_id = " + std::to_string(ours)).c_str());
    run("PRAGMA journal_mode = WAL; PRAGMA synchronous = FULL;"
        "CREATE TABLE IF NOT EXISTS account (uid BLOB PRIMARY KEY, login BLOB UNIQUE, data BLOB);"
        "CREATE TABLE IF NOT EXISTS realm (id INTEGER PRIMARY KEY, data BLOB);"
        "CREATE TABLE IF NOT EXISTS session (digest BLOB PRIMARY KEY, uid BLOB, used INTEGER);");
    Query realm(m_file, "SELECT data FROM realm WHERE id = 1");
    if (realm.next() && !m_realm.ParseFromString(realm.text(0))) throw std::runtime_error("is damaged");
    // For a file that was there before, perhaps with wider rights.
    chmod(file.c_str(), 0600);
    return true;
} catch (const std::exception& wrong) {
    why = wrong.what();
    return false;
}

const Account* Store::account(const std::string& uid) {
    if (const auto found = m_accounts.find(uid); found != m_accounts.end()) return &found->second;
    Query query(m_file, "SELECT data FROM account WHERE uid = ?");
    query << uid;
    Account& kept = m_accounts[uid];
    // A missing row and data that does not parse both give null, and the entry made above goes
    // again, so that a later call asks the file anew.
    if (!query.next() || !kept.ParseFromString(query.text(0))) {
        m_accounts.erase(uid);
        return nullptr;
    }
    return &kept;
}

std::string Store::uidOf(const std::string& login) {
    Query query(m_file, "SELECT uid FROM account WHERE login = ?");
    query << login;
    return query.next() ? query.text(0) : "";
}

std::vector<std::string> Store::everyone() {
    std::vector<std::string> all;
    for (Query query(m_file, "SELECT uid FROM account ORDER BY uid"); query.next();) all.push_back(query.text(0));
    return all;
}

void Store::save(Changes changes) {
    std::erase_if(changes.accounts, [this](const auto& one) {  // most commands only ask
        const Account* const kept = account(one.first);
        return kept && bytesOf(*kept) == bytesOf(one.second);
    });
    // The realm is not compared: once it was copied to be changed, it is written.
    if (changes.accounts.empty() && !changes.realm) return;
    run("BEGIN IMMEDIATE");
    try {
        for (const auto& [uid, account] : changes.accounts) {
            // REPLACE also removes another account's row with the same login, so logins must be
            // unique before they come here.
            Query query(m_file, "INSERT OR REPLACE INTO account (uid, login, data) VALUES (?, ?, ?)");
            query << uid << account.login() << account.SerializeAsString();
            query.next();
        }
        if (changes.realm) {
            Query query(m_file, "INSERT OR REPLACE INTO realm (id, data) VALUES (1, ?)");
            query << changes.realm->SerializeAsString();
            query.next();
        }
        run("COMMIT");
    } catch (...) {
        // Its own failure is ignored, so that the first error is the one that goes on.
        sqlite3_exec(m_file, "ROLLBACK", nullptr, nullptr, nullptr);
        throw;
    }
    for (auto& [uid, account] : changes.accounts) m_accounts[uid] = std::move(account);
    if (changes.realm) m_realm = std::move(*changes.realm);
}

std::optional<Store::Session> Store::session(const std::string& digest) {
    Query query(m_file, "SELECT uid, used FROM session WHERE digest = ?");
    query << digest;
    if (!query.next()) return {};
    return Session{query.text(0), query.number(1) != 0};
}

void Store::addSession(const std::string& digest, const std::string& uid) {
    run("BEGIN IMMEDIATE");
    // Leaves a used session alone: a new login does not end the one in play until useSession() is
    // called for the new one.
    Query(m_file, "DELETE FROM session WHERE uid = ? AND used = 0").operator<<(uid).next();
    Query(m_file, "INSERT INTO session (digest, uid, used) VALUES (?, ?, 0)").operator<<(digest).operator<<(uid).next();
    run("COMMIT");
}
void Store::useSession(const std::string& digest, const std::string& uid) {
    run("BEGIN IMMEDIATE");
    Query(m_file, "DELETE FROM session WHERE uid = ? AND digest <> ?").operator<<(uid).operator<<(digest).next();
    Query(m_file, "UPDATE session SET used = 1 WHERE digest = ?").operator<<(digest).next();
    run("COMMIT");
}
void Store::endSessions(const std::string& uid) {
    Query(m_file, "DELETE FROM session WHERE uid = ?").operator<<(uid).next();
}

}  // namespace server
