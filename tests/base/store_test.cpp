// What outlives the program: files, settings, and what only this device can read.
#include "engine/files.h"
#include "engine/outside.h"

#include <gtest/gtest.h>

#include <csignal>
#include <filesystem>
#include <sqlite3.h>
#include <sys/wait.h>
#include <unistd.h>

using namespace engine;
namespace fs = std::filesystem;

namespace {

// Gives each process a folder of its own. Inside it, use() switches between subfolders that stand
// for different players or devices.
struct Folder : testing::Test {
    const fs::path folder = fs::temp_directory_path() / ("store_" + std::to_string(::getpid()));
    void SetUp() override {
        // An earlier process with the same number may have left files here.
        fs::remove_all(folder);
        use("first");
    }
    void TearDown() override {
        outside() = {};
        fs::remove_all(folder);
    }
    void use(const std::string& name) {
        fs::create_directories(folder / name);
        outside().writableFolder = folder / name;
    }
};
// The length is given because the text holds zero bytes. The space ends the hex number before it;
// otherwise the "a" would be read as one more digit of it.
const std::string anyBytes("\0\xff\xfe a\0b", 7);

TEST_F(Folder, SettingsComeBackWithEveryByte) {
    EXPECT_EQ(Settings::text("missing"), "");
    EXPECT_EQ(Settings::number("missing"), 0);
    EXPECT_FALSE(Settings::flag("missing"));
    EXPECT_EQ(Settings::decimal("missing"), 0.f);

    Settings::setText("text", anyBytes);
    Settings::setText("empty", "");
    // The smallest int, written as a difference because 2147483648 does not fit into an int.
    Settings::setNumber("number", -2147483647 - 1);
    Settings::setDecimal("decimal", 0.7f);
    Settings::setFlag("flag", true);
    const auto expectAll = [] {
        EXPECT_EQ(Settings::text("text"), anyBytes);
        EXPECT_EQ(Settings::text("empty"), "");
        EXPECT_EQ(Settings::number("number"), -2147483647 - 1);
        EXPECT_EQ(Settings::decimal("decimal"), 0.7f);
        EXPECT_TRUE(Settings::flag("flag"));
    };
    expectAll();
    use("second");  // another player's
    EXPECT_EQ(Settings::text("text"), "");
    Settings::setText("text", "other");
    // Going to the other folder and back shows that the values come from this folder's file and
    // were not mixed with the other's.
    use("first");
    expectAll();
    Settings::clear();
    EXPECT_EQ(Settings::text("text"), "");
    use("second");
    EXPECT_EQ(Settings::text("text"), "other");
}

// Killed while it writes: all that was set before is there, and nothing is half there.
TEST_F(Folder, SettingsSurviveAKill) {
    // Through this pipe the child reports each step once both settings are written, so the parent
    // knows what must have been saved.
    int steps[2];
    ASSERT_EQ(::pipe(steps), 0);
    const pid_t child = ::fork();
    if (child == 0) {
        for (int i = 1;; ++i) {
            // The value is written before the step, so a kill between the two leaves the value
            // exactly one step ahead.
            Settings::setText("value", std::string(5000, char('a' + i % 26)));
            Settings::setNumber("step", i);
            static_cast<void>(!::write(steps[1], &i, sizeof i));
        }
    }
    // Waits for 200 finished steps, so the kill falls in the middle of steady writing.
    int last = 0;
    while (last < 200) ASSERT_EQ(::read(steps[0], &last, sizeof last), ssize_t(sizeof last));
    ::kill(child, SIGKILL);
    ::waitpid(child, nullptr, 0);
    ::close(steps[1]);
    // Takes in the reports still in the pipe. The parent's own writing end had to be closed first,
    // or the last read would wait forever.
    for (int told; ::read(steps[0], &told, sizeof told) == ssize_t(sizeof told);) last = told;
    ::close(steps[0]);

    const int step = Settings::number("step");
    // The saved step may be higher than the last report, if the kill came after saving and before
    // reporting.
    EXPECT_GE(step, last);
    const std::string value = Settings::text("value");
    EXPECT_EQ(value.size(), 5000u);
    // One letter throughout means that no two values were mixed.
    EXPECT_EQ(value.find_first_not_of(value[0]), std::string::npos);
    // With step 200 the letter is "s", as 200 % 26 is 18. If the next value was already saved but
    // not its step, it is "t".
    EXPECT_TRUE(value[0] == char('a' + step % 26) || value[0] == char('a' + (step + 1) % 26));
}

// Tries two kinds of damage: a file that is no database at all, and one that begins like a
// database and is broken further on.
TEST_F(Folder, ADamagedSettingsFileIsPutAsideAndANewOneKeepsWhatIsSet) {
    use("whole");
    Settings::setText("long", std::string(50'000, 'a'));
    use("second");
    Settings::setNumber("closes", 1);  // the other file, with all that was written
    std::string malformed = Files::read((folder / "whole/settings.db").string()).value();
    // The long text makes the file larger than 4096 bytes. The start with the SQLite header is
    // kept, so the damage shows only behind it.
    std::fill(malformed.begin() + 4096, malformed.end(), '\xee');
    int number = 0;
    for (const std::string& bytes : {std::string(5000, 'x'), malformed}) {
        use("damaged");
        ASSERT_TRUE(Files::write("settings.db", bytes));
        // The log must move away with its file, since it does not belong to the new database.
        ASSERT_TRUE(Files::write("settings.db-wal", "its log"));
        Settings::setNumber("number", 5);
        use("second");
        EXPECT_EQ(Settings::number("closes"), 1);
        use("damaged");
        EXPECT_EQ(Settings::number("number"), 5);
        // The number rises with each damaged file, so the second does not overwrite the first.
        const std::string aside = Settings::file() + ".damaged" + std::to_string(++number);
        EXPECT_EQ(Files::read(aside), bytes);
        EXPECT_EQ(Files::read(aside + "-wal"), "its log");
        use("second");
        EXPECT_EQ(Settings::number("closes"), 1);
    }
}

TEST_F(Folder, ALockedSettingsFileStaysWhereItIs) {
    Settings::setNumber("number", 5);
    // Leaves the first file, so that the other connection can get its exclusive lock on it.
    use("second");
    Settings::setNumber("closes", 1);
    sqlite3* other = nullptr;
    sqlite3_open((folder / "first/settings.db").c_str(), &other);
    ASSERT_EQ(sqlite3_exec(other, "pragma locking_mode=exclusive; begin exclusive", nullptr, nullptr, nullptr), SQLITE_OK);
    use("first");
    // A lock is not damage: the new value can be read while the program stays with this file, but
    // it does not reach the file. After the lock is gone, the old 5 is there.
    Settings::setNumber("number", 6);
    EXPECT_EQ(Settings::number("number"), 6);
    sqlite3_close(other);
    use("second");
    EXPECT_EQ(Settings::number("closes"), 1);
    use("first");
    EXPECT_EQ(Settings::number("number"), 5);
}

TEST_F(Folder, OnlyThisDeviceOpensWhatItLocked) {
    const std::string locked = Safe::lock(anyBytes);
    EXPECT_EQ(locked.find(anyBytes), std::string::npos);
    // Locking the same text twice gives different results, so equal secrets cannot be told by
    // comparing them.
    EXPECT_NE(locked, Safe::lock(anyBytes));
    // Clearing the settings must not take the key away, which lies in a file of its own.
    Settings::clear();
    EXPECT_EQ(Safe::unlock(locked), anyBytes);
    // Changes one bit in each byte in turn: no place may be altered unnoticed.
    for (size_t i = 0; i < locked.size(); ++i) {
        std::string damaged = locked;
        damaged[i] = char(damaged[i] ^ 1);
        EXPECT_EQ(Safe::unlock(damaged), "");
    }
    EXPECT_EQ(Safe::unlock(locked.substr(0, 10)), "");
    EXPECT_EQ(Safe::unlock(""), "");
    EXPECT_EQ(fs::status(folder / "first/device.key").permissions(), fs::perms::owner_read | fs::perms::owner_write);

    // Another folder has no such key and stands for another device.
    use("second");
    EXPECT_EQ(Safe::unlock(locked), "");
}

TEST_F(Folder, NamesFromOutsideReachNoOtherFile) {
    outside().packageFolder = folder / "first";
    ASSERT_TRUE(Files::write("xml/new/a.txt", anyBytes));
    EXPECT_EQ(Files::read("xml/new/a.txt"), anyBytes);
    EXPECT_EQ(Files::read((folder / "first/xml/new/a.txt").string()), anyBytes);
    EXPECT_EQ(Files::read("xml"), std::nullopt);
    EXPECT_EQ(Files::read("xml/none"), std::nullopt);

    // Dots within a name are no step upwards, so this one is allowed.
    ASSERT_TRUE(Files::write("..dots..", "fine"));
    outside().packageFolder = folder / "first/xml";
    // The file just written lies exactly there, so it is the step upwards that is refused and not
    // a missing file.
    EXPECT_EQ(Files::read("../..dots.."), std::nullopt);
    const std::string absolute = folder / "a";
    // The first three names would all lead to the same file outside the folder, which the last
    // line looks for. The empty one names no file.
    for (const char* name : {"../a", "xml/../../a", absolute.c_str(), ""}) EXPECT_FALSE(Files::write(name, "x")) << name;
    EXPECT_FALSE(fs::exists(folder / "a"));
}

}  // namespace
