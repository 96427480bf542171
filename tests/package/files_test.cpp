// Pictures, sounds and letters that tables and code name.
#include "Package.h"

#include <SDL.h>
#include <SDL_ttf.h>

namespace {

using Files = Package;

// Loaded for the whole run, so that a table's icon shows on every screen.
const std::vector<std::string> always{"plist/skill_iconPlist", "plist/equipPlist", "plist/itemIconPlist",
    "plist/HeroIconPlist",
                                      "uiplist/fram0"};

// Each table keeps its icons in a field of its own, so each loop hands that field to expectIcon
// with a label for the failure message. A name passes when at least one of the sheets in `always`
// has a frame called that.
TEST_F(Files, IconsOfTablesAreAlwaysLoaded) {
    const auto expectIcon = [](const std::string& icon, const std::string& where) {
        const bool found = std::any_of(always.begin(), always.end(),
            [&](const std::string& sheet) { return framesOf(sheet).contains(icon); });
        // "-1" stands for no icon, so it is not held to the search above.
        if (icon != "-1") {
            EXPECT_TRUE(found) << where << " shows " << icon;
        }
    };
    for (const auto& row : rowsOf(tables.card_attribute_sys)) {
        expectIcon(row.hero_icon, "card " + std::to_string(row.id));
        EXPECT_EQ(row.hero_icon, std::to_string(row.id) + "_touxiang.png");  // some screens make the name from the card
    }
    for (const auto& row : rowsOf(tables.item_base_sys)) expectIcon(row.item_icon, "item " + std::to_string(row.id));
    for (const auto& row : rowsOf(tables.equipbase_sys)) expectIcon(row.equip_icon, "piece " + std::to_string(row.id));
    for (const auto& row : rowsOf(tables.skill_visual_effect)) expectIcon(row.skill_icon,
        "skill " + std::to_string(row.id));
    for (const auto& row : rowsOf(tables.charge_database)) expectIcon(row.charge_icon,
        "offer " + std::to_string(row.id));
    for (const auto& row : rowsOf(tables.task_sys)) expectIcon(row.task_icon, "task " + std::to_string(row.id));
    for (const auto& row : rowsOf(tables.role_icon_data)) expectIcon(row.icon_resources,
        "head " + std::to_string(row.id));
    for (const auto& row : rowsOf(tables.activity_manage_sys)) {
        expectIcon(row.activity_icon, "activity " + std::to_string(row.id));
        // Titles are looked up in a sheet of their own, not in those of `always`.
        EXPECT_TRUE(framesOf("uiplist/Activity_extra").contains(row.activity_title_ico)) << row.activity_title_ico;
    }
    for (const auto& row : rowsOf(tables.skill_trajectory))
        if (row.track_sub_type == 1) {
            // Only rows with sub type 1 name a frame of this sheet; the texture of other rows is
            // not looked up here.
            EXPECT_TRUE(framesOf("skill/skillPlist").contains(row.bullet_texture)) << row.bullet_texture;
        }
}

TEST_F(Files, PicturesAndSoundsOfTablesExist) {
    // An empty name and "-1" both mean that the row has no file. Other names are joined to the
    // folder as they stand, so the folder must end with a slash.
    const auto expectFile = [](const std::string& folder, const std::string& name) {
        if (name != "-1" && !name.empty()) {
            EXPECT_TRUE(packageHas(folder + name)) << folder << name;
        }
    };
    const auto expectMaps = [&](const std::string& names) {
        for (std::string name : StrSplit::split(names, ",")) {
            // Maps are looked up as .png even where the table says .jpg: "a.jpg,b.png" asks for
            // map/a.png and map/b.png. The loop takes each name by value so that it can be changed
            // here.
            if (const size_t at = name.find(".jpg"); at != name.npos) name.replace(at, 4, ".png");
            expectFile("map/", name);
        }
    };
    for (const auto& row : rowsOf(tables.card_attribute_sys)) {
        expectFile("skill/effect/", row.hero_half_image);
        expectFile("skill/effect/", "half_" + std::to_string(row.id) + ".png");
        if (row.id < 1500) expectFile("skill/effect/", "halftxt_" + std::to_string(row.id) + ".png");
        expectFile("sound/skillsound/", row.voice_resource);
        expectFile("sound/hero_voice/", row.click_voice_resource), expectFile("sound/hero_voice/",
            row.pitch_voice_resource);
    }
    for (const auto& row : rowsOf(tables.skill_visual_effect))
        expectFile("sound/skillsound/", row.skill_sound_effect), expectFile("sound/skillsound/", row.skill_hit_sound);
    for (const auto& row : rowsOf(tables.checkpoints_sys)) expectMaps(row.checkpoint_resource);
    for (const auto& row : rowsOf(tables.pupilguide_combat_darta))
        expectMaps(row.map_sences), expectFile("sound/", row.bgm_1), expectFile("sound/", row.bgm_2);
    for (const auto& row : rowsOf(tables.pupilguide_data)) expectFile("skill/effect/", row.guide_half_icon);
    for (const auto& row : rowsOf(tables.synopsis_data)) expectFile("skill/effect/", row.hero_half_icon);
}

TEST_F(Files, WhatTheCodeNamesExists) {
    std::set<std::string> frames;
    // framesOf wants the sheet without its ending, and ".plist" is six characters long.
    for (const std::string& sheet : packageFiles(".plist"))
        for (const std::string& frame : framesOf(sheet.substr(0, sheet.size() - 6))) frames.insert(frame);
    // The pattern takes whole string literals of letters, digits, underscores and slashes with one
    // of the six endings. A bare ending such as ".png", which code adds to a number, does not
    // match. A name may be a frame or a file of the package, and sources under /spare/ may name
    // what is in neither.
    for (const auto& [name, file] : mentions(R"re("([A-Za-z0-9][\w/]+\.(?:png|wav|mp3|fnt|ttf|tmx))")re"))
        EXPECT_TRUE(frames.contains(name) || packageHas(name) || file.find("/spare/") != file.npos) << file << " uses " << name;
}

// Frames are found by name alone, whatever sheet they are in.
TEST_F(Files, NoTwoSheetsHaveAFrameOfOneName) {
    std::map<std::string, std::string> sheetOf;
    for (const std::string& sheet : packageFiles(".plist"))
        for (const std::string& frame : framesOf(sheet.substr(0, sheet.size() - 6))) {
            // emplace leaves an existing entry alone, so on a clash `other` still points to the
            // sheet that had the frame first, and the message can name both.
            const auto [other, isNew] = sheetOf.emplace(frame, sheet);
            EXPECT_TRUE(isNew) << frame << " is in " << other->second << " and " << sheet;
        }
}

TEST_F(Files, SoundsCanBePlayed) {
    int sounds = 0;
    // Files called .mp3 go through SDL_LoadWAV too, so they must hold WAVE data whatever their
    // ending says.
    for (const char* kind : {".wav", ".mp3"})
        for (const std::string& file : packageFiles(kind)) {
            SDL_AudioSpec form;
            // Starts as null so that SDL_FreeWAV below has nothing to free when loading fails.
            Uint8* samples = nullptr;
            Uint32 length = 0;
            EXPECT_TRUE(SDL_LoadWAV((std::string(PACKAGE_FOLDER) + "/" + file).c_str(), &form, &samples, &length) &&
                length > 0) << file;
            SDL_FreeWAV(samples);
            ++sounds;
        }
    // Without this the test would pass on a package in which no sound was found.
    EXPECT_GT(sounds, 0);
}

TEST_F(Files, FontsHaveTheLettersOfAllTexts) {
    std::set<Uint32> letters;
    // Visits the fields of a row and splits its texts into code points; `if constexpr` leaves out
    // the fields that are not strings. The set keeps each letter once, however many rows use it.
    const auto take = [&](const auto& row) {
        std::decay_t<decltype(row)>::each(row, [&](const char*, const auto& value) {
            if constexpr (std::is_same_v<std::decay_t<decltype(value)>, std::string>)
                for (size_t i = 0; i < value.size();) {
                    const auto byte = static_cast<unsigned char>(value[i]);
                    // The first byte of a UTF-8 letter tells its length: below 0x80 one byte,
                    // below 0xE0 two, below 0xF0 three, otherwise four.
                    const int size = byte < 0x80 ? 1 : byte < 0xE0 ? 2 : byte < 0xF0 ? 3 : 4;
                    Uint32 letter = size == 1 ? byte : byte & (0x7F >> size);
                    // Each further byte adds its low six bits. For E5 8D 83 the first byte leaves
                    // 5, then 5 and 0D make 14D, then 14D and 03 make 5343, the letter 千. The
                    // second condition stops at the end of a text that breaks off inside a letter.
                    for (int k = 1; k < size && i + k < value.size(); ++k) letter = letter << 6 | (value[i + k] & 0x3F);
                    letters.insert(letter), i += size;
                }
        });
    };
#define TAKE(table) for (const auto& row : rowsOf(tables.table)) take(row);
    ALL_TABLES(TAKE)
    TAKE(language)
#undef TAKE
    ASSERT_EQ(TTF_Init(), 0);
    for (const char* name : {"mnjzy.ttf", "mnjzy1.ttf", "mnjyy.ttf"}) {
        TTF_Font* font = TTF_OpenFont((std::string(PACKAGE_FOLDER) + "/" + name).c_str(), 20);
        // An assertion that ends the test, because the calls below need an open font.
        ASSERT_TRUE(font) << name;
        // Line breaks and other control characters lie below the space and need no glyph.
        for (const Uint32 letter : letters)
            if (letter >= ' ') {
                EXPECT_TRUE(TTF_GlyphIsProvided32(font, letter)) << name << " lacks U+" << std::hex << letter;
            }
        TTF_CloseFont(font);
    }
    // Comes after the loop, as fonts have to be closed before the library shuts down.
    TTF_Quit();
}

}  // namespace
