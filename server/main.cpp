// The local server: server [--port N] [--package DIR] [--save FILE] [--seed N] [--now SECONDS]
// It listens on this machine only. Its first line of output is "listening 127.0.0.1:<port>"; it reads commands, one a line.
#include "engine/outside.h"
#include "engine/words.h"
#include "server/Gate.h"

#include <chrono>
#include <iostream>
#include <random>
#include <sodium.h>

namespace {

// An absent seed leaves the source of random numbers as it is, and an absent time means the
// machine's own clock.
struct Options {
    int port = 7110;
    std::string package = ".", save = "server.save";
    std::optional<uint32_t> seed;
    std::optional<int64_t> now;
};

// Takes names and values in pairs. A name without a value, an empty value or an unknown name makes
// it fail, and a name given twice keeps the last value.
bool read(int argc, char** argv, Options& options) {
    for (int i = 1; i < argc; i += 2) {
        const std::string name = argv[i], value = i + 1 < argc ? argv[i + 1] : "";
        if (value.empty()) return false;
        if (name == "--port") options.port = std::atoi(value.c_str());
        else if (name == "--package") options.package = value;
        else if (name == "--save") options.save = value;
        else if (name == "--seed") options.seed = uint32_t(std::strtoul(value.c_str(), nullptr, 10));
        else if (name == "--now") options.now = std::atoll(value.c_str());
        else return false;
    }
    // Port 0 is allowed and asks for a free one; 65535 is the highest.
    return options.port >= 0 && options.port < 65536;
}

int64_t machineTime() {
    using namespace std::chrono;
    return duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
}

}  // namespace

int main(int argc, char** argv) {
    Options options;
    if (!read(argc, argv, options)) {
        std::cerr << "server [--port N] [--package DIR] [--save FILE] [--seed N] [--now SECONDS]\n";
        return 2;
    }
    // Must come before other uses of libsodium. It returns 1 if it was already set up, so only a
    // negative result is a failure.
    if (sodium_init() < 0) return std::cerr << "no random numbers on this machine\n", 1;
    // Set before the tables are read, since they lie below this folder.
    engine::outside().packageFolder = options.package;
    if (options.seed) {
        // Shared, so that copies of the function go on with one sequence instead of each repeating
        // it from the seed.
        auto dice = std::make_shared<std::mt19937>(*options.seed);
        engine::outside().random = [dice] { return uint32_t((*dice)()); };
    }
    auto& tables = *LocalDataManger::sharedLocalDataManger();
    tables.readAll();
    tables.readConfigtab_player_initial_dataData();
    tables.readConfigtab_gifts_dataData();
    // An empty card table is taken as the sign that the folder is wrong.
    if (tables.card_attribute_sys.count() == 0)
        return std::cerr << "no tables below " << options.package << "/xml; --package names the folder\n", 1;

    server::Store store;
    std::string why;
    if (!store.open(options.save, why)) return std::cerr << options.save << " cannot be used: " << why << '\n', 1;
    const int64_t start = machineTime(), begin = options.now ? *options.now * 1000 : start;
    // The clock starts at the chosen time and runs on with the machine's. With --now 100 and no
    // shift, it shows 105000 five seconds after the start. The shift is read from the store at
    // each call, so a change counts at once.
    engine::outside().milliseconds = [&store, start, begin] {
        return machineTime() - start + begin + store.realm().clock_shift() * 1000;
    };

    server::Game game(store);
    server::Gate gate(game, store);
    // The result is the port really in use, which matters when 0 was asked for; 0 as a result
    // means failure.
    const int port = gate.open(options.port);
    if (!port) return std::cerr << "port " << options.port << " is taken; --port 0 finds a free one\n", 1;
    // endl flushes, so a program that reads this through a pipe gets the line before run begins.
    std::cout << "listening 127.0.0.1:" << port << std::endl;
    try {
        gate.run();
    } catch (const std::exception& wrong) {  // what cannot be saved is not answered
        return std::cerr << wrong.what() << '\n', 1;
    }
}
