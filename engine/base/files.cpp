/*
 * Reads whole files, from the package or by absolute path, and writes whole files below the
 * writable folder. Failure is told by an empty answer or false. A single filter, shared by all
 * reads, may change the bytes before the caller gets them.
 */
#include "engine/files.h"

#include "engine/outside.h"
#include "engine/words.h"

#include <filesystem>
#include <fstream>

namespace engine {

namespace {

std::function<void(const std::string&, std::string&)>& filter() {
    static auto& one = *new std::function<void(const std::string&, std::string&)>;
    return one;
}

// Compares whole parts of the path: "a/../b" climbs, "a..b" doesn't.
bool climbs(const std::filesystem::path& path) {
    for (const auto& part : path)
        if (part == "..") return true;
    return false;
}

}  // namespace

std::optional<std::string> Files::read(const std::string& name) {
    const bool absolute = std::filesystem::path(name).is_absolute();
    if (name.empty() || (!absolute && climbs(name))) return {};
    const std::string path = absolute ? name : packagePath(name);
    std::error_code wrong;
    // A folder can be opened as a stream too, but has no sensible length.
    if (!std::filesystem::is_regular_file(path, wrong)) return {};
    // Opened at its end, so that tellg() tells the size.
    std::ifstream in(path, std::ios::binary | std::ios::ate);
    if (!in) return {};
    std::string bytes(size_t(in.tellg()), '\0');
    in.seekg(0).read(bytes.data(), std::streamsize(bytes.size()));
    if (!in) return {};
    // The filter gets the name as the caller gave it, not the full path.
    if (filter()) filter()(name, bytes);
    return bytes;
}
void Files::setFilter(std::function<void(const std::string&, std::string&)> step) { filter() = std::move(step); }

bool Files::write(const std::string& name, const std::string& bytes) {
    if (name.empty() || std::filesystem::path(name).is_absolute() || climbs(name)) {
        log("[ Files::write ] refused a name outside the writable folder");
        return false;
    }
    const std::filesystem::path path = writableFolder() + name;
    std::error_code wrong;
    std::filesystem::create_directories(path.parent_path(), wrong);
    std::ofstream out(path, std::ios::binary | std::ios::trunc);
    out.write(bytes.data(), std::streamsize(bytes.size()));
    // Flushed here, so that a full disk still shows in the answer.
    return bool(out.flush());
}
std::string Files::writableFolder() { return outside().writableFolder + "/"; }
std::string Files::packagePath(const std::string& name) { return outside().packageFolder + "/" + name; }

}  // namespace engine
