/*
 * Reads and appends to files below the writable folder through one shared object. Names pass
 * staysInside() before a file is read or a folder made, and saving goes through
 * mkDirWithFilePath(), so the same rule holds there.
 */
#include "spare/LocalFileManger.h"

#include "app/QvCommon.h"
#include "config/StrSplit.h"
#include "engine/files.h"
#include "engine/words.h"

#include <algorithm>
#include <filesystem>
#include <fstream>

using engine::Files;

// The holder is on the heap and is not destroyed at exit, so code that runs late can still use it.
static engine::Hold<LocalFileManger>& instance() {
    static auto& one = *new engine::Hold<LocalFileManger>;
    return one;
}

LocalFileManger* LocalFileManger::sharedLocalFileManger() {
    // After destroyInstance() the next call makes a new object.
    if (!instance()) {
        instance() = engine::make<LocalFileManger>();
        instance()->m_userDataPath = Files::writableFolder() + "userdata.txt";
    }
    return instance();
}
void LocalFileManger::destroyInstance() { instance() = {}; }

// Whole pieces are compared: "a/../b" is refused, "a..b" is not.
static bool staysInside(const std::string& name) {
    const auto pieces = StrSplit::split(name, "/\\");
    return !name.empty() && name[0] != '/' && std::find(pieces.begin(), pieces.end(), "..") == pieces.end();
}

std::string LocalFileManger::getFileByName(const std::string& name) const {
    if (!staysInside(name)) return "";
    const std::string text = Files::read(Files::writableFolder() + name).value_or("");
    return text.c_str();  // up to its first zero byte
}

std::string LocalFileManger::getFileNameFromFilePath(const std::string& path) const {
    const auto pieces = StrSplit::split(path, "/\\");
    return pieces.empty() ? "" : pieces.back();
}

bool LocalFileManger::mkDirWithFilePath(const std::string& path) const {
    if (!staysInside(path)) return false;
    std::filesystem::path folder = Files::writableFolder();
    auto pieces = StrSplit::split(path, "/\\");
    // The last piece is the file: "save/a/log.txt" makes save and save/a.
    if (!pieces.empty()) pieces.pop_back();
    for (const std::string& piece : pieces) folder /= piece;
    std::error_code wrong;
    // With the error code a failure is returned instead of thrown, and folders that exist already
    // are no error.
    std::filesystem::create_directories(folder, wrong);
    if (wrong) engine::log("create dir eorr...");
    return !wrong;
}

int LocalFileManger::saveDataToFile(const std::string& text, const std::string& path) const {
    if (mkDirWithFilePath(path)) std::ofstream(Files::writableFolder() + path, std::ios::binary | std::ios::app) << text;
    return 0;
}

void LocalFileManger::LogToFile(const std::string& text) const { QvCommon::LogToFile(text); }
