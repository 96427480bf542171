#include "album.h"

#include "app/LocalServer.h"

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
        LocalServer none("/no/such/server", PACKAGE_FOLDER, album.folder / "other.save");
        EXPECT_EQ(none.address(), "");
        none.command("quit");
    }
    outside().onLog = nullptr;
    ASSERT_EQ(lines.size(), 2u);
    EXPECT_NE(lines[0].find("error: no such account"), std::string::npos) << lines[0];
}
