/*
 * Looks things up in the built package and in the sources it was made from, so that tests can
 * compare what the code names with what was packed. Sheets, the project folder and the source
 * texts are read on first use and kept for the whole run, so later changes on disk go unseen. The
 * way to the sources leads from the package to the CMake cache beside it.
 */
#pragma GCC diagnostic ignored "-Wmaybe-uninitialized"  // false alarms inside <regex>
#include "Package.h"

#include "engine/player.h"

#include <filesystem>
#include <fstream>
#include <regex>
#include <sstream>

namespace fs = std::filesystem;

bool packageHas(const std::string& file) { return fs::is_regular_file(fs::path(PACKAGE_FOLDER) / file); }

// The reference stays valid while other sheets are added, since a std::map does not move its
// entries.
const std::set<std::string>& framesOf(const std::string& sheet) {
    static std::map<std::string, std::set<std::string>> known;
    const auto [found, isNew] = known.try_emplace(sheet);
    if (isNew)
        for (const std::string& name : engine::namesIn(sheet + ".plist"))
            if (name.ends_with(".png")) found->second.insert(name);
    return found->second;
}

// The extension includes its dot, as in ".png". The order is that of the folder walk and not
// sorted.
std::vector<std::string> packageFiles(const std::string& extension) {
    std::vector<std::string> files;
    for (const auto& file : fs::recursive_directory_iterator(PACKAGE_FOLDER))
        if (file.path().extension() == extension) files.push_back(fs::relative(file.path(), PACKAGE_FOLDER).string());
    return files;
}

// A cache line "CMAKE_HOME_DIRECTORY:INTERNAL=/a/b" gives "/a/b"; without such a line the result
// is empty.
std::string projectFolder() {
    static const std::string folder = [] {
        std::ifstream cache(fs::path(PACKAGE_FOLDER).parent_path() / "CMakeCache.txt");
        const std::string key = "CMAKE_HOME_DIRECTORY:INTERNAL=";
        for (std::string line; std::getline(cache, line);)
            if (line.starts_with(key)) return line.substr(key.size());
        return std::string();
    }();
    return folder;
}

// The pattern needs a group, because only its text is returned. A name that occurs twice is listed
// twice.
std::vector<Mention> mentions(const std::string& pattern) {
    static const auto sources = [] {
        std::vector<Mention> all;  // a file's text and its name
        for (const auto& file : fs::recursive_directory_iterator(projectFolder() + "/Classes")) {
            if (file.path().extension() != ".cpp" && file.path().extension() != ".h") continue;
            std::ostringstream text;
            text << std::ifstream(file.path()).rdbuf();
            // Line comments go, so that a name mentioned only there does not count as used.
            all.push_back({std::regex_replace(text.str(), std::regex("//[^\n]*"), ""), file.path().string()});
        }
        return all;
    }();
    std::vector<Mention> found;
    const std::regex wanted(pattern);
    for (const auto& [text, file] : sources)
        for (std::sregex_iterator i(text.begin(), text.end(), wanted), end; i != end; ++i) found.push_back({(*i)[1],
            file});
    return found;
}
