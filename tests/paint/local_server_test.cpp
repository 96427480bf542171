/*
 * Starts a server program through LocalServer and checks its address, the commands it takes, its
 * log, and its return on the same port after it has ended. The callbacks lock a mutex around what
 * they write, so they may run on a thread other than the test's.
 */
#include "album.h"

#include "app/LocalServer.h"

#include <netinet/in.h>
#include <sys/socket.h>

using namespace engine;

TEST(LocalServer, ListensTakesCommandsAndEnds) {
    const Album album;
    std::vector<std::string> lines;
    std::mutex mutex;
    outside().onLog = [&](const std::string& line) {
        const std::lock_guard lock(mutex);
        lines.push_back(line);
    };
    {
        LocalServer server(SERVER_PROGRAM, PACKAGE_FOLDER, album.folder / "server.save");
        EXPECT_TRUE(server.address().starts_with("127.0.0.1:")) << server.address();
        server.command("pay nobody 1\nquit");  // one line only
    }
    {
        // A program that does not exist leaves the address empty, and a command sent to it is
        // simply lost.
        LocalServer none("/no/such/server", PACKAGE_FOLDER, album.folder / "other.save");
        EXPECT_EQ(none.address(), "");
        none.command("quit");
    }
    outside().onLog = nullptr;
    ASSERT_EQ(lines.size(), 2u);
    EXPECT_NE(lines[0].find("error: no such account"), std::string::npos) << lines[0];
}

TEST(LocalServer, ComesBackOnItsPortWhenItWasKilled) {
    const Album album;
    const auto save = album.folder / "server.save", program = album.folder / "server";
    // A link can be removed later to make the next start fail, while the real program stays.
    std::filesystem::create_symlink(SERVER_PROGRAM, program);
    std::mutex mutex;
    std::string failed;
    LocalServer server(program, PACKAGE_FOLDER, save, [&](const std::string& why) {
        const std::lock_guard lock(mutex);
        failed = why;
    });
    const std::string port = server.address().substr(server.address().find(':') + 1);
    // Tries to connect up to 200 times, 50 milliseconds apart, until the port is open or closed as
    // wanted; false after some ten seconds.
    const auto answers = [&](bool wanted) {
        for (int i = 0; i < 200; ++i, std::this_thread::sleep_for(std::chrono::milliseconds(50))) {
            sockaddr_in place{AF_INET, htons(uint16_t(std::stoi(port))), {htonl(INADDR_LOOPBACK)}, {}};
            const int door = socket(AF_INET, SOCK_STREAM, 0);
            const bool open = connect(door, reinterpret_cast<sockaddr*>(&place), sizeof place) == 0;
            close(door);
            if (open == wanted) return true;
        }
        return false;
    };
    server.command("quit");
    // The closed port has to be seen first, or the old server could be taken for the new one.
    EXPECT_TRUE(answers(false));
    EXPECT_TRUE(answers(true));

    std::filesystem::remove(program);
    server.command("quit");
    // The lock is held only for the check and released before each sleep, so the callback can get
    // in.
    for (int i = 0; i < 200; ++i, std::this_thread::sleep_for(std::chrono::milliseconds(50)))
        if (const std::lock_guard lock(mutex); !failed.empty()) break;
    EXPECT_NE(failed.find("cannot be run"), std::string::npos) << failed;
}
