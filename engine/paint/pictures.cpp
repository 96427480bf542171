/*
 * Keeps pictures under their names: frames cut from sheets, and whole files loaded by themselves.
 * addSheet() turns a sheet's JSON and texture into frames and enters them in an index across the
 * sheets; removeSheet() takes them out and lets another sheet's frame of the same name step in.
 * find() asks that index, then the loaded files, and loads a file as the last resort. They share
 * one store without a lock, so calls from several threads must not overlap.
 */
#include "engine/pictures.h"

#include "engine/files.h"
#include "engine/paint/forget.h"
#include "engine/paint/picture_file.h"
#include "engine/paint/sheet.h"
#include "engine/words.h"

#include <algorithm>
#include <nlohmann/json.hpp>
#include <set>

namespace engine {

namespace {

using Frames = std::map<std::string, Hold<Frame>, std::less<>>;

struct Store {
    std::vector<std::pair<std::string, Frames>> sheets;  // in order of adding: of two equal names the first counts
    Frames byName;                                       // of all sheets
    Frames files;
    std::set<std::string, std::less<>> unknown;          // each is logged once
};
Store& store() {
    static Store& one = *new Store;  // frames may be held to the very end
    return one;
}

// Null stands for a sheet that is missing or malformed, which readSheet() tells apart from an
// empty one. framesOf() can loop over null as well: it has no items.
nlohmann::json framesIn(const std::string& plist) {
    const auto bytes = Files::read(plist);
    const auto sheet = bytes ? nlohmann::json::parse(*bytes, nullptr, false) : nlohmann::json();
    return sheet.is_object() && sheet.contains("frames") && sheet["frames"].is_object() ? sheet["frames"]
                                                                                        : nlohmann::json();
}

// -1 when the member is missing or not a number.
int number(const nlohmann::json& frame, const char* member) {
    const auto found = frame.find(member);
    return found != frame.end() && found->is_number() ? found->get<int>() : -1;
}

auto sheetNamed(const std::string& plist) {
    return std::ranges::find(store().sheets, plist, [](auto& one) { return one.first; });
}

Frame* loadFile(std::string_view file) {
    Hold<Frame>& held = store().files[std::string(file)];
    if (!held)
        if (Patch whole = wholeOf(readPicture(std::string(file))))
            held = make<Frame>(std::string(file), std::move(whole));
    if (held) return held;
    // The empty slot made above must go again, because find() takes an entry in `files` for a
    // loaded picture.
    store().files.erase(std::string(file));
    return nullptr;
}

}  // namespace

std::map<std::string, Patch, std::less<>> readSheet(const std::string& plist, const std::string& texture) {
    std::map<std::string, Patch, std::less<>> patches;
    const auto frames = framesIn(plist);
    if (!frames.is_object()) {
        log("[ Pictures ] no sheet %s", plist);
        return patches;
    }
    if (frames.empty()) return patches;
    const std::string bare = plist.substr(0, plist.rfind('.'));
    // "ui/a.plist" without a texture tries "ui/a.pvr.ccz", then "ui/a.png". A texture that was
    // named but cannot be read falls back to the same .png.
    auto page = readPicture(texture.empty() ? bare + ".pvr.ccz" : texture);
    if (!page) page = readPicture(bare + ".png");
    if (!page) log("[ Pictures ] no texture for %s", plist);
    for (const auto& [name, at] : frames.items()) {
        Patch patch = patchOf(page, number(at, "x"), number(at, "y"), number(at, "w"), number(at, "h"));
        // Without a page the one message above is enough, so the single frames are not logged.
        if (patch) patches.emplace(name, std::move(patch));
        else if (page) log("[ Pictures ] %s lies outside its sheet %s", name, plist);
    }
    return patches;
}

void Pictures::addSheet(const std::string& plist) {
    // A sheet that gave no frames was not entered, so adding it again reads it again.
    if (sheetNamed(plist) != store().sheets.end()) return;
    Frames frames;
    for (auto& [name, patch] : readSheet(plist)) frames.emplace(name, make<Frame>(name, std::move(patch)));
    std::string twice;
    for (const auto& [name, frame] : frames)
        if (!store().byName.emplace(name, frame).second) twice += " " + name;
    if (!twice.empty()) log("[ Pictures ] %s: on another sheet already:%s", plist, twice);
    if (!frames.empty()) store().sheets.emplace_back(plist, std::move(frames));
    // The new sheet may hold names that were looked for in vain before.
    store().unknown.clear();
}

// If sheets A and B both have "x", A's is in the index when A came first. Removing B changes
// nothing for "x"; removing A puts B's in its place.
void Pictures::removeSheet(const std::string& plist) {
    const auto found = sheetNamed(plist);
    if (found == store().sheets.end()) return;
    // Holds the frames while their addresses are compared with those in the index.
    const Frames leaving = std::move(found->second);
    store().sheets.erase(found);
    for (const auto& [name, frame] : leaving) {
        const auto shown = store().byName.find(name);
        // Each name of an entered sheet is in the index, so `shown` is never the end. Another
        // frame there belongs to an earlier sheet and stays.
        if (shown->second != frame.get()) continue;
        store().byName.erase(shown);
        // The sheets are in order of adding, so the first hit is the one that now counts.
        for (const auto& [other, frames] : store().sheets)
            if (const auto next = frames.find(name); next != frames.end()) {
                store().byName.emplace(name, next->second);
                break;
            }
    }
}

void Pictures::addTexture(const std::string& file) {
    if (!loadFile(file)) log("[ Pictures ] no picture %s", file);
}
void Pictures::removeTexture(const std::string& file) { store().files.erase(file); }

// Asks the sheets only: it loads nothing and logs nothing.
Frame* Pictures::frame(std::string_view name) {
    const auto found = store().byName.find(name);
    return found == store().byName.end() ? nullptr : found->second.get();
}
Frame* Pictures::find(std::string_view name) {
    if (name.empty()) return nullptr;
    if (Frame* found = frame(name)) return found;
    // Files come before the unknown names, so a picture that addTexture() loaded after a vain
    // search is found all the same.
    if (const auto found = store().files.find(name); found != store().files.end()) return found->second;
    // A name that failed once is not looked for on disk again until a sheet is added or everything
    // is forgotten.
    if (store().unknown.contains(name)) return nullptr;
    if (Frame* file = loadFile(name)) return file;
    store().unknown.emplace(name);
    log("[ Pictures ] no frame or file %s", name);
    return nullptr;
}

std::vector<std::string> Pictures::framesOf(const std::string& plist) {
    std::vector<std::string> names;
    const auto frames = framesIn(plist);
    for (const auto& [name, at] : frames.items()) names.push_back(name);
    return names;
}

void forgetPictures() {
    store().sheets.clear();
    store().byName.clear();
    store().files.clear();
    store().unknown.clear();
}

}  // namespace engine
