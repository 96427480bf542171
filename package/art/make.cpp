// Writes the pictures, figures and effects of the application package: make_art PACKAGE part...
// Parts: figures, icons, frames, effects, grounds, loose. What belongs to a part is a line in its function.
#include <algorithm>
#include <atomic>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <nlohmann/json.hpp>
#include <thread>

#include "kit.h"
#include "town.h"

namespace {

// Set once by main before any part runs. The threads of onAllCores read it without a lock, so
// nothing may change it while they work.
std::string package;

void save(const Art& art, const std::string& file) {
    makeRoom(package + "/" + file);
    art.save(package + "/" + file);
}

// The path comes without an extension, because the frame list and the texture share it and differ
// only in their endings.
void writeSheet(const Sheet& sheet, const std::string& path) {
    sheet.write(package + "/" + path + ".plist", package + "/" + path + ".pvr.ccz");
}

// Calls work once for each index below count and returns when all calls are done, so work may
// refer to the caller's locals. The threads take indices from one shared counter, so the order is
// open and calls overlap: work must not write to anything that two indices share.
void onAllCores(size_t count, const std::function<void(size_t)>& work) {
    std::atomic<size_t> next = 0;
    std::vector<std::thread> threads;
    // hardware_concurrency may answer 0 when the number is unknown; one thread must still start,
    // or no work would be done.
    for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); ++i)
        threads.emplace_back([&] { for (size_t at; (at = next++) < count;) work(at); });
    for (std::thread& thread : threads) thread.join();
}

void figuresPart() {
    for (const Figure& f : figures) {
        const std::string id = std::to_string(f.id);
        writeFigure(f, package);
        save(halfPicture(f), "skill/effect/half_" + id + ".png");
    }
}

// A chip or a card shows its hero.
Art withHero(const Figure& f, bool card) {
    // The card's icon is 94 * 0.87 = 82 points wide, which leaves a rim of 6 on each side. The
    // chip's icon is cut to a jagged outline instead.
    Art a(94, 94);
    tile(a, card ? colour::amber : colour::haze);
    if (card) a.picture(heroIcon(f), 6, 6, 0.87);
    else a.lines({{8, 30}, {40, 30}, {44, 10}, {62, 14}, {60, 32}, {86, 34}, {84, 84}, {12, 86}}, 8)
        .inside([&] { a.picture(heroIcon(f), 4, 8, 0.9); });
    return a;
}

void iconsPart() {
    Sheet heads, items, equipment, skills, all;
    for (const Figure& f : figures) {
        const std::string id = std::to_string(f.id);
        heads.add(id + "_touxiang", heroIcon(f));
        // Only ids below 1500 get a chip and a card; loosePart draws skill titles up to the same
        // limit.
        if (f.id < 1500) {
            items.add("chip_" + id, withHero(f, false));
            items.add("card_" + id, withHero(f, true));
        }
    }
    // The second name is the picture to show again under the first, so this line must follow the
    // loop that adds the heads.
    heads.again("1101_touxiang", "1002_touxiang");
    writeSheet(heads, "plist/HeroIconPlist");
    addItemIcons(all);
    addSymbolIcons(items);
    // Drawn once into one sheet, then dealt out by name: what starts with equip_ goes to the
    // equipment sheet, the rest joins the chips and cards.
    all.each([&](const std::string& name, const Art&) { (name.starts_with("equip_") ? equipment : items).again(name, all, name); });
    addSkillIcons(skills);
    writeSheet(items, "plist/itemIconPlist"), writeSheet(equipment, "plist/equipPlist");
    writeSheet(skills, "plist/skill_iconPlist");
}

// Draws a new sheet on each call, so the frames, effects and loose parts can add to theirs without
// touching one another's.
Sheet allPieces() {
    Sheet sheet;
    addPanels(sheet), addMenuIcons(sheet), addQualityFrames(sheet), addPieces(sheet), addBuildings(sheet), addMapMarks(sheet);
    return sheet;
}

// The sheet that stays loaded: all that layouts and code use by name.
void framesPart() {
    // Only `sheet` is written to fram0. `others` is a store: a picture from it gets into the file
    // only when a line of NAMES asks for it.
    Sheet sheet = allPieces(), others;
    addItemIcons(others), addEffects(others);
    Art mark(36, 36);  // on the icon of a hero's or a piece's chips
    mark.picture(others["item_chip"], 0, 0, 36 / 94.0);
    others.add("chip_mark", std::move(mark));
    sheet.add("nothing", Art(94, 94));  // for goods that no table knows
    std::ifstream names(NAMES);
    // Each pair is the frame's name, then the picture it shows, parted by white space, so neither
    // may contain a blank. Where both sheets have the picture, the one already in `sheet` is
    // taken.
    for (std::string frame, picture; names >> frame >> picture;)
        if (sheet.has(picture)) sheet.again(frame, sheet, picture);
        else sheet.again(frame, others, picture);
    writeSheet(sheet, "uiplist/fram0");
    Sheet faces, activities;
    addFaces(faces), writeSheet(faces, "uiplist/expression_extra");
    addActivityNames(activities), writeSheet(activities, "uiplist/Activity_extra");
}

void effectsPart() {
    Sheet sheet = allPieces(), battle;
    addEffects(sheet), addElements(sheet), addItemIcons(sheet);
    writeEffects(sheet, package);
    // Left the name of the frame in the battle's sheet, right the drawn picture; two frames may
    // show the same one, as both 1030 frames do.
    for (const auto& [frame, picture] : std::vector<std::pair<const char*, const char*>>{{"1022_xuying", "fx_shadow_aura"},
             {"1030_dian01", "fx_chain"}, {"1030_dian02", "fx_chain"}, {"bullet_arrow", "fx_arrow"}, {"bullet_bolt", "fx_bolt"}})
        battle.again(frame, sheet, picture);
    writeSheet(battle, "skill/skillPlist");
    sheet.each([&](const std::string& name, const Art& art) {
        if (name.starts_with("text_")) save(art, "ui/WarUI/" + name);
    });
    // Digits for the fonts: a font is a sheet with one frame a character.
    const auto digits = [&](const char* font, const char* prefix, const char* letters) {
        Sheet sheetOfFont;
        nlohmann::json glyphs;
        for (const char* letter = letters; *letter; ++letter) {
            // The picture is found by prefix and character, the frame is named by the character's
            // code: "hurt" and '0' give picture hurt0 and frame glyph_48. Every character in
            // `letters` therefore needs a picture of that name in the sheet.
            const std::string picture = prefix + std::string(1, *letter), name = "glyph_" + std::to_string(int(*letter));
            sheetOfFont.again(name, sheet, picture);
            glyphs[std::string(1, *letter)] = frameName(name);
        }
        // Cuts off the four characters of ".fnt": ui/gold.fnt gives ui/gold, from which the names
        // of sheet and page are made.
        const std::string path = std::string(font).substr(0, std::string(font).size() - 4);
        sheetOfFont.write(package + "/" + path + ".sheet", package + "/" + path + ".png");
        // The font file is JSON. It names its sheet and page relative to the package and maps each
        // character to its frame.
        std::ofstream(package + "/" + font) << nlohmann::json{{"sheet", path + ".sheet"}, {"page", path + ".png"},
            {"overlap", 7}, {"letters", glyphs}}.dump(1);
    };
    digits("ui/WarUI/bloodFont.fnt", "hurt", "0123456789-");
    digits("ui/WarUI/bloodsub.fnt", "hurt", "0123456789-");
    digits("ui/WarUI/bloodadd.fnt", "heal", "0123456789+");
    digits("ui/gold.fnt", "gold", "0123456789/:+-");
}

// The file's name ends in a 0 after the page: page 1 goes to uiplist/map10.
void writeWorld(int page) {
    Sheet sheet;
    addChapterPlaces(sheet, page);
    sheet.add("world_" + std::to_string(page), worldPage(page));
    writeSheet(sheet, "uiplist/map" + std::to_string(page) + "0");
}

void writeHalls() {
    Sheet tower, boss, throne;
    tower.add("tower_wall", towerWall()), tower.add("tower_floor", towerFloor()), tower.add("tower_ladder", towerLadder());
    boss.add("stage_lair", lairStage(576, 470));
    throne.add("stage_throne", throneStage(576, 340));
    writeSheet(tower, "uiplist/DevilTower0"), writeSheet(boss, "uiplist/ShijieBoss0"), writeSheet(throne, "uiplist/mowangbaozuo0");
}

void writeStory() {
    // Three jobs: 0 writes pages 0 to 2, 1 writes pages 3 and 4, and 2 saves the single pictures.
    // Each job has a sheet of its own, so the threads share none.
    onAllCores(3, [](size_t i) {
        Sheet sheet;
        if (i < 2) {
            for (int page = int(i) * 3; page < (i ? 5 : 3); ++page) sheet.add("story_" + std::to_string(page), storyPage(page));
            writeSheet(sheet, "uiplist/story" + std::to_string(i));
        } else for (const auto& [name, art] : storyPictures()) save(art, "story/" + name + ".png");
    });
}

void groundsPart() {
    const std::vector<std::string> maps = {"0101", "0201", "0302", "0401", "0501", "0601", "0701", "0801"};  // by chapter
    const auto map = [](const std::string& name) { return "map/map_" + name + ".png"; };
    // The place in `maps` plus one is the chapter, so 0302 gets the ground of chapter 3. The two
    // indices after the maps stand for the city and the title picture.
    onAllCores(maps.size() + 2, [&](size_t i) {
        if (i < maps.size()) save(battleGround(int(i) + 1), map(maps[i]));
        else if (i == maps.size()) save(cityGround(), "bg/bg_zcj.png");
        else save(titlePicture(), "gamelog.png");
    });
    const std::string arena = package + "/" + map("0301");  // stands in the desert
    // The link can only be made once the threads above have finished and 0201 is on disk. An arena
    // left from an earlier run has to go first, since create_hard_link fails on a name that
    // exists.
    std::filesystem::remove(arena);
    std::filesystem::create_hard_link(package + "/" + map("0201"), arena);
    writeStory(), writeWorld(1), writeWorld(2), writeHalls();
    // This file is written directly and not through save, so makeRoom has to be called here.
    makeRoom(package + "/ui/tt.tmx");
    std::ofstream(package + "/ui/tt.tmx") << cityWays();
}

void loosePart() {
    // Serves only as a store to pick pictures from; the sheet itself is not written.
    Sheet sheet = allPieces();
    addEffects(sheet), addElements(sheet);
    for (const auto& [file, picture] : std::vector<std::pair<const char*, const char*>>{
             {"ui/tx/cloudy.png", "cloud"}, {"ui/tx/duihua.png", "bubble"}, {"ui/tx/tx_lodingzq.png", "fx_light_ground"},
             {"ui/tx/Tavern/tx_xiangzhi0xin.png", "fx_light_hit"}, {"ui/WarUI/war_roaddian.png", "road_dot"},
             {"bar/bloodbarbg.png", "blood_ground"}, {"bar/ourbloodbar.png", "blood_own"}, {"bar/enemybloodbar.png", "blood_enemy"}})
        save(sheet[picture], file);
    Art cell(144, 166);  // of the battle's grid
    // A hexagon standing on its point. The corners lie at a quarter and three quarters of the
    // height (41.5 and 124.5 of 166), so rows set 124.5 apart and shifted by half a cell fit
    // together without gaps.
    cell.lines({{72, 0}, {144, 41.5}, {144, 124.5}, {72, 166}, {0, 124.5}, {0, 41.5}}).fill(0xFFFFFF);
    save(cell, "test/tiled_wightbig.png");
    for (const Figure& f : figures)
        if (f.id < 1500) save(skillTitle(greatSkill(f.id), colour::gold, colour::red), "skill/effect/halftxt_" + std::to_string(f.id) + ".png");
}

}  // namespace

int main(int argc, char** argv) try {
    // Parts run in the order of this table, whatever the order of the arguments.
    const std::pair<const char*, void (*)()> parts[] = {{"figures", figuresPart}, {"icons", iconsPart}, {"frames", framesPart},
        {"effects", effectsPart}, {"grounds", groundsPart}, {"loose", loosePart}};
    if (argc < 2) return std::cerr << "make_art PACKAGE part...\n", 2;
    package = argv[1];
    // With the package alone every part is made. Otherwise a part runs if its name occurs among
    // the arguments, and only once even if it is given twice.
    for (const auto& [name, make] : parts)
        if (argc == 2 || std::count(argv + 2, argv + argc, std::string(name))) make();
} catch (const std::exception& wrong) {
    return std::cerr << "make_art: " << wrong.what() << '\n', 1;
}
