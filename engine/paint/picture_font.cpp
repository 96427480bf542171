/*
 * Reads picture fonts from their JSON descriptions and hands them out under negative numbers.
 * number() looks a name up in one shared store and reads the font through readSheet() the first
 * time; get() turns the number back into a place in the font list. So get() takes only numbers
 * that number() has given since the last forgetPictureFonts().
 */
#include "engine/paint/picture_font.h"

#include "engine/files.h"
#include "engine/paint/forget.h"
#include "engine/paint/letters.h"
#include "engine/paint/sheet.h"
#include "engine/words.h"

#include <algorithm>
#include <nlohmann/json.hpp>
#include <vector>

namespace engine {

namespace {

struct Store {
    std::map<std::string, int, std::less<>> numbers;
    std::vector<PictureFont> fonts;
};
Store& store() {
    static Store& one = *new Store;
    return one;
}

// {"sheet": FILE, "page": its texture, "overlap": 7, "letters": {"0": FRAME, ...}}
PictureFont readFont(const std::string& file) {
    PictureFont font;
    const auto bytes = Files::read(file);
    const auto plan = bytes ? nlohmann::json::parse(*bytes, nullptr, false) : nlohmann::json();
    if (!plan.is_object() || !plan.contains("sheet") || !plan.contains("letters")) {
        log("[ Text ] no picture font %s", file);
        return font;
    }
    try {
        font.overlap = plan.value("overlap", 0.f);
        const auto patches = readSheet(plan["sheet"], plan.value("page", ""));
        for (const auto& [letter, frame] : plan["letters"].items()) {
            const auto patch = patches.find(frame.get<std::string>());
            const auto code = readUtf8(letter);
            // A letter is left out when its frame is not on the sheet or its key is not exactly
            // one code point.
            if (patch == patches.end() || code.size() != 1) continue;
            font.letters.emplace(code[0], patch->second);
            font.height = std::max(font.height, float(patch->second.height));
        }
    } catch (const nlohmann::json::exception& wrong) {
        log("[ Text ] %s: %s", file, wrong.what());
    }
    return font;
}

}  // namespace

int PictureFont::number(std::string_view font) {
    if (const auto known = store().numbers.find(font); known != store().numbers.end()) return known->second;
    // A font that could not be read is stored too, empty, so it is neither read nor logged again.
    store().fonts.push_back(readFont(std::string(font)));
    // The third font gets -3, and get() reads index 3 - 1 = 2 for it.
    return store().numbers[std::string(font)] = -int(store().fonts.size());
}
// The reference points into a vector, so a later number() that adds a font may invalidate it.
const PictureFont& PictureFont::get(int number) { return store().fonts[size_t(-number - 1)]; }

void forgetPictureFonts() { store() = {}; }

}  // namespace engine
