// The game in its window: game [--server HOST:PORT] [--package DIR] [--data DIR] [--width N]
// Without --server it plays on a server of its own, which ends with it.
#include "app/AppDelegate.h"
#include "app/LocalServer.h"
#include "app/QvCommon.h"
#include "app/U8SDKInterface.h"
#include "engine/host.h"
#include "engine/threads.h"
#include "engine/widget.h"

#include <filesystem>
#include <iostream>

namespace {

// Until the next attempt to start it.
void tellWhy(const std::string& why) {
    // The task runs later, so it holds its own copy of the reason; the text leaves the stage after
    // 5 seconds.
    engine::onMainThread([why] {
        auto& text = engine::make<engine::Text>("本机服务器无法启动，正在重试。\n" + why, 24);
        text.area = {600, 0};
        text.alignX = 0.5f;
        text.outline = 2;
        text.position = {engine::Stage::visible().width / 2, 200};
        text.run(engine::delay(5), engine::leaveParent());
        engine::Stage::add(text, 4000);
    });
}

struct Options {
    std::string server{}, package{}, data{};
    int width = 0;  // of the window; 0: as large as the display allows
};

// Takes names and values in pairs; a name without a value, an empty value or an unknown name makes
// it answer false.
bool read(int argc, char** argv, Options& options) {
    for (int i = 1; i < argc; i += 2) {
        const std::string name = argv[i], value = i + 1 < argc ? argv[i + 1] : "";
        if (value.empty()) return false;
        if (name == "--server") options.server = value;
        else if (name == "--package") options.package = value;
        else if (name == "--data") options.data = value;
        else if (name == "--width") options.width = std::atoi(value.c_str());
        else return false;
    }
    return options.width == 0 || (options.width >= 180 && options.width <= 4320);
}

}  // namespace

int main(int argc, char** argv) {
    // The folder of the program, not the working directory, so the defaults hold wherever it is
    // started from.
    const auto folder = std::filesystem::canonical("/proc/self/exe").parent_path();
    Options options{.package = folder / "package", .data = folder / "data"};
    if (!read(argc, argv, options)) {
        std::cerr << "game [--server HOST:PORT] [--package DIR] [--data DIR] [--width N]\n";
        return 2;
    }
    // Tested before the server and the window start, so a wrong folder ends at once with a
    // message.
    if (!std::filesystem::exists(options.package + "/uiplist"))
        return std::cerr << "no pictures below " << options.package << "; --package names the folder\n", 1;
    std::error_code wrong;
    // A folder that exists already is no error.
    std::filesystem::create_directories(options.data, wrong);
    if (wrong) return std::cerr << options.data << " cannot be made: " << wrong.message() << '\n', 1;

    // Declared before game and host, so it is destroyed after them and the server outlasts the
    // game.
    std::unique_ptr<LocalServer> server;
    if (options.server.empty()) {
        auto program = folder / "server";
        // A second place is tried if no server lies beside the program.
        if (!std::filesystem::is_regular_file(program)) program = folder / "make/server/server";
        server = std::make_unique<LocalServer>(program, options.package, options.data + "/server.save", tellWhy);
        if (server->address().empty())
            return std::cerr << "the local server did not start; --server names another\n", 1;
        options.server = server->address();
        // Set only with an own server; with --server, pay() writes the order to the log. The
        // handler refers to the local variable server, so it may be called only while main runs.
        U8SDKInterface::getInstance()->onPay = [&server](const U8PayParams& order) {
            server->command("pay " + QvCommon::getAccountName() + " " + order.productId);
        };
    }
    QvCommon::setCurrentServerIp(options.server);

    AppDelegate game;
    // Rounded down to a multiple of 9, so that the 9:16 window has a whole height: 1000 becomes
    // 999 by 1776, and 0 stays 0.
    const float width = float(options.width / 9 * 9);
    engine::Host host(game, {.packageFolder = options.package, .writableFolder = options.data, .title = "晨光谷",
                             .window = {width, width / 9 * 16}});
    return host.play();
}
