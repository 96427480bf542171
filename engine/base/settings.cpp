/*
 * Keeps settings as rows of a name and a value in an SQLite database. Each getter and setter goes
 * through read() or write(), which run one Statement on the connection that Store::open() hands
 * out. That connection is shared and follows the writable folder. A setting that was never stored
 * reads as 0, false or empty.
 */
#include "engine/files.h"
#include "engine/words.h"

#include <filesystem>
#include <sqlite3.h>

namespace engine {

namespace {

// The database of the present writable folder. Each value is stored once it is set; a crash leaves the old or the new.
class Store {
public:
    // Compares the file name at each call, so a change of the writable folder leads to another
    // database without further notice. A pointer from here is good only until then.
    static sqlite3* open() {
        static Store& one = *new Store;
        if (one.m_file != Settings::file()) one.reopen();
        return one.m_database;
    }

private:
    // Tries the file, then a new one in place of a damaged one, and at last a database in memory,
    // which lasts as long as the connection. m_file keeps the real name even then, so the file
    // isn't tried again until the folder changes.
    void reopen() {
        sqlite3_close(m_database);
        m_file = Settings::file();
        std::error_code wrong;
        std::filesystem::create_directories(Files::writableFolder(), wrong);
        if (tryFile(m_file)) return;
        const int wrongCode = sqlite3_errcode(m_database);
        // Only these two codes speak of damage; a file that is merely locked or not writable stays
        // where it is.
        if ((wrongCode == SQLITE_NOTADB || wrongCode == SQLITE_CORRUPT) && putAside() && tryFile(m_file)) return;
        log("[ Settings ] %s cannot be used: %s. Nothing will be remembered", m_file, sqlite3_errmsg(m_database));
        sqlite3_close(m_database);
        tryFile(":memory:");
    }
    // Damaged: what can still be saved from it stays beside the new one.
    bool putAside() {
        int number = 1;
        // Counts on to the first free name, so that an earlier damaged file isn't overwritten.
        const auto name = [&] { return m_file + ".damaged" + std::to_string(number); };
        while (std::filesystem::exists(name())) ++number;
        log("[ Settings ] %s is damaged; it is now %s, and a new one begins", m_file, name());
        std::error_code wrong, none;
        // SQLite finds its log by the name of the database, so the parts move along, as in
        // settings.db.damaged1-wal. They may well not exist, so their errors don't count.
        for (const char* part : {"-wal", "-shm"}) std::filesystem::rename(m_file + part, name() + part, none);
        std::filesystem::rename(m_file, name(), wrong);
        sqlite3_close(m_database);  // not before: it would empty the log
        m_database = nullptr;
        return !wrong;
    }
    bool tryFile(const std::string& name) {
        // Opening hardly touches the file; whether it can be used shows in the statements below.
        // Even a failed attempt leaves a connection, which the caller has to close.
        sqlite3_open(name.c_str(), &m_database);
        // Waits up to a second for another connection that holds the lock.
        sqlite3_busy_timeout(m_database, 1000);
        const char* prepare = "pragma journal_mode=wal; pragma synchronous=normal;"
                              "create table if not exists setting (name text primary key, value) without rowid;"
                              "select * from setting";  // damage inside shows only to who reads it
        return sqlite3_exec(m_database, prepare, nullptr, nullptr, nullptr) == SQLITE_OK;
    }
    sqlite3* m_database = nullptr;
    std::string m_file;
};

// One statement about one setting, from its preparation to its end.
class Statement {
public:
    Statement(const char* text, const std::string& name) {
        sqlite3_prepare_v2(Store::open(), text, -1, &m_statement, nullptr);
        // SQLite keeps only the pointer, so the name must outlive the statement; read() and
        // write() see to that with the caller's key.
        sqlite3_bind_text(m_statement, 1, name.data(), int(name.size()), SQLITE_STATIC);
    }
    ~Statement() { sqlite3_finalize(m_statement); }
    // A copy would finalize the same statement twice.
    Statement(const Statement&) = delete;
    operator sqlite3_stmt*() const { return m_statement; }

private:
    sqlite3_stmt* m_statement = nullptr;
};

// No row, or a statement that couldn't be prepared, gives Value(): 0 or an empty text.
template <class Value> Value read(const std::string& key, Value (*column)(sqlite3_stmt*)) {
    const Statement get("select value from setting where name = ?", key);
    return sqlite3_step(get) == SQLITE_ROW ? column(get) : Value();
}
// `bind` fills the second parameter, the value; the name is already bound. A row of the same name
// is replaced.
template <class Bind> void write(const std::string& key, Bind bind) {
    const Statement set("insert or replace into setting values (?, ?)", key);
    bind(set);
    if (sqlite3_step(set) != SQLITE_DONE) log("[ Settings ] %s was not stored: %s", key, sqlite3_errmsg(Store::open()));
}

}  // namespace

std::string Settings::file() { return Files::writableFolder() + "settings.db"; }

bool Settings::flag(const std::string& key) { return number(key) != 0; }
int Settings::number(const std::string& key) {
    return read<int>(key, [](sqlite3_stmt* row) { return sqlite3_column_int(row, 0); });
}
float Settings::decimal(const std::string& key) {
    return read<float>(key, [](sqlite3_stmt* row) { return float(sqlite3_column_double(row, 0)); });
}
// Read as bytes with their count, so that a zero byte inside, as in locked text, doesn't cut it
// short.
std::string Settings::text(const std::string& key) {
    return read<std::string>(key, [](sqlite3_stmt* row) {
        const void* bytes = sqlite3_column_blob(row, 0);
        return std::string(static_cast<const char*>(bytes), size_t(sqlite3_column_bytes(row, 0)));
    });
}

void Settings::setFlag(const std::string& key, bool value) { setNumber(key, value); }
void Settings::setNumber(const std::string& key, int value) {
    write(key, [&](sqlite3_stmt* set) { sqlite3_bind_int(set, 2, value); });
}
void Settings::setDecimal(const std::string& key, float value) {
    write(key, [&](sqlite3_stmt* set) { sqlite3_bind_double(set, 2, double(value)); });
}
void Settings::setText(const std::string& key, const std::string& value) {
    // The value isn't copied either; it lives until write() has taken its step.
    write(key, [&](sqlite3_stmt* set) { sqlite3_bind_blob(set, 2, value.data(), int(value.size()), SQLITE_STATIC); });
}

// Removes the rows only; file and table stay in use.
void Settings::clear() { sqlite3_exec(Store::open(), "delete from setting", nullptr, nullptr, nullptr); }

}  // namespace engine
