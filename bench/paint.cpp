// How fast the main city and a battle of five against five are painted, at 720 x 1280 on one thread. Both are put
// together here from the pictures of the package, so that they stay the same whatever becomes of the screens.
#include "engine/figure.h"
#include "engine/host/view.h"
#include "engine/outside.h"
#include "engine/pictures.h"
#include "engine/player.h"

#include <chrono>
#include <cstdio>

using namespace engine;

namespace {

constexpr Colour cream{255, 245, 219}, gold{255, 210, 80};

// With no size given, the picture is added without nine slices; any other size turns them on, so
// that a small frame fills a larger box and keeps its corners whole.
Image& picture(Node& in, const std::string& name, Point place, float scale = 1, Size stretched = {}) {
    auto& image = make<Image>(name);
    image.position = place;
    image.scale = scale;
    image.nineSlice = stretched != Size();
    image.setSize(stretched);
    in.add(image);
    return image;
}
// Each text gets the same outline of 2, so a caller chooses only size, colour and font. The place
// is set as for a picture: a sign and its words can share one point.
void text(Node& in, const std::string& words, Point place, float size, Colour colour = cream,
          const char* font = "title.ttf") {
    auto& label = make<Text>(words, size, font);
    label.position = place;
    label.outline = 2;
    label.colour = colour;
    in.add(label);
}
// The groove goes in before the filling, so that it lies behind, and is 6 wider and higher: a bar
// of 76 by 9 gets a groove of 82 by 15. The share filled is in percent, from 0 to 100.
void bar(Node& in, const std::string& name, Point place, Size size, float percent) {
    picture(in, "groove.png", place, 1, {size.width + 6, size.height + 6});
    auto& filled = make<Bar>(name);
    filled.position = place;
    filled.setSize(size);
    filled.percent = percent;
    in.add(filled);
}
// The files follow from folder and name: "sprite" and "1002" give sprite/1002/10020.plist and
// sprite/1002/1002.ExportJson. They are loaded before the figure is made, which is given no more
// than the name. play() chooses the movement before playFrom() picks the place in it where the
// figure begins. The figure is returned so that a caller can still turn it or set its depth.
Figure& figure(Node& in, const std::string& name, const std::string& folder, const char* movement, int from,
               Point place, Scale scale) {
    const std::string path = folder + "/" + name + "/" + name;
    Figure::load("", path + "0.plist", path + ".ExportJson");
    auto& one = make<Figure>(name);
    one.position = place;
    one.scale = scale;
    in.add(one);
    one.play(movement, Loop::ForEver);
    one.playFrom(from);
    return one;
}

// Built from back to front, since later nodes cover earlier ones: the ground with all that stands
// on it, then the plates, purse and menus straight on the scene. Heights count from the bottom, so
// 1247 is near the upper edge of the 1280 and 42 near the lower.
void city(Node& scene) {
    auto& ground = make<Panel>(Size{720, 1280});
    scene.add(ground);
    picture(ground, "bg/bg_zcj.png", {360, 640});
    const struct {
        const char *picture, *name;
        Point place;
        float scale;
    } buildings[] = {{"tower", "恶魔塔", {112, 1120}, 0.9f},    {"gate", "世界征战", {350, 1050}, 0.94f},
                     {"throne", "魔王宝座", {604, 1130}, 0.9f}, {"guild", "公会大厅", {122, 850}, 1},
                     {"arena", "竞技场", {596, 870}, 1},        {"tavern", "酒馆", {132, 550}, 1},
                     {"market", "集市", {590, 560}, 1.04f},     {"lodge", "狩猎大殿", {372, 330}, 1},
                     {"lair", "世界首领", {122, 250}, 0.95f},   {"prison", "监狱", {604, 270}, 1}};
    for (const auto& one : buildings) picture(ground, std::string(one.picture) + ".png", one.place, one.scale);
    // The scale here is only the horizontal one, and a negative value mirrors: -0.75 becomes
    // {-0.75, 0.75}, a walker of the same size who looks the other way.
    const struct { const char *name, *movement; Point place; float scale; } walkers[] = {
        {"1002", "Run", {280, 738}, 0.75f}, {"1008", "Stand", {420, 712}, -0.75f}, {"1001", "Run", {362, 590}, 0.75f},
        {"1018", "Run", {260, 424}, 0.75f}, {"1005", "Run", {470, 450}, -0.75f}};
    for (const auto& one : walkers) figure(ground, one.name, "sprite", one.movement, 0, one.place, {one.scale, 0.75f});
    // A second round over the same buildings, after the walkers, so that a walker passes in front
    // of a house but not over its sign.
    for (const auto& one : buildings) {
        // The sign hangs 96 below the middle of its building: the tower at 1120 has it at 1024.
        const Point place = one.place - Point{0, 96};
        // Each character takes 25, the size of the text below, and 52 is left for both ends: three
        // characters make a sign 127 wide, four make one of 152. Whoever changes the text size
        // must change this 25 too.
        picture(ground, "sign.png", place, 1, {25.f * float(characters(one.name)) + 52, 40});
        text(ground, one.name, place, 25);
    }
    // The remainder gives each of the three a different start, 10, 40 and 90, so that they don't
    // move in step.
    for (float y : {610.f, 640.f, 690.f}) figure(ground, "tx_zchuoyan", "ui/tx", "play", int(y) % 100, {118, y}, 1);

    picture(scene, "plate.png", {403, 1247}, 1, {690, 62});
    const struct { const char *icon, *amount; float x, width; } purse[] = {
        {"energy", "58/86", 347, 122}, {"coin", "1,284,500", 503, 150}, {"gem", "3,260", 651, 106}};
    // Icon and plus are placed from the ends of the capsule, so a new width moves them along: for
    // the energy, 347 wide of the left edge and 122 broad, the icon stands at 300 and the plus at
    // 396.
    for (const auto& one : purse) {
        picture(scene, "capsule.png", {one.x, 1247}, 1, {one.width, 42});
        picture(scene, std::string(one.icon) + ".png", {one.x - one.width / 2 + 14, 1247}, 1.05f);
        text(scene, one.amount, {one.x + 4, 1247}, 21);
        picture(scene, "plus.png", {one.x + one.width / 2 - 12, 1247}, 0.9f);
    }
    picture(scene, "1002_touxiang.png", {61, 1219});
    picture(scene, "portrait.png", {61, 1219});
    text(scene, "晨星骑士团", {182, 1247}, 24, cream, "");
    const char* const features[][2] = {
        {"recharge", "充值"}, {"event", "活动"}, {"sign", "签到"}, {"daily", "日常"}, {"mail", "邮件"}};
    // The five stand 82 apart, from 338 to 666; a sixth would reach 748, beyond the right edge at
    // 720.
    for (float x = 338; const auto& [icon, name] : features) {
        picture(scene, "round_small.png", {x, 1160}, 1.06f);
        picture(scene, std::string("menu_") + icon + ".png", {x, 1164}, 0.8f);
        text(scene, name, {x, 1124}, 20, cream, "");
        picture(scene, "red_point.png", {x + 28, 1188}, 0.9f);
        x += 82;
    }
    picture(scene, "plate.png", {360, 42}, 1, {736, 112});
    const char* const menu[][2] = {{"hero", "英雄"}, {"lineup", "阵容"}, {"bag", "背包"},
                                   {"task", "任务"}, {"book", "图鉴"},   {"chat", "聊天"}};
    // Six places 118 apart, from 64 to 654, which fill the width.
    for (float x = 64; const auto& [icon, name] : menu) {
        picture(scene, "round.png", {x, 66}, 1.08f);
        picture(scene, std::string("menu_") + icon + ".png", {x, 70});
        text(scene, name, {x, 17}, 23, cream, "");
        x += 118;
    }
}

void battle(Node& scene) {
    picture(scene, "map/map_0101.png", {360, 640});
    // The five own units must come first and in this order: the cards at the bottom take units[0]
    // to units[4]. `from` starts each one inside its movement, so that the fight is already under
    // way in the first frame.
    const struct {
        const char* name;
        bool own, right;
        Point place;
        const char* movement;
        int from;
        float health;
    } units[] = {
        {"1001", true, true, {206, 690}, "Attack01", 26, 72},   {"1002", true, true, {428, 574}, "Attack01", 23, 55},
        {"1018", true, true, {144, 449}, "Attack01", 20, 90},   {"1008", true, true, {300, 330}, "Magic01", 50, 84},
        {"1005", true, true, {540, 360}, "Magic01", 46, 95},    {"1508", false, false, {366, 712}, "Hited", 4, 35},
        {"1501", false, false, {584, 574}, "Attack01", 16, 50}, {"1514", false, false, {540, 742}, "Run", 6, 80},
        {"1507", false, true, {216, 930}, "Attack01", 20, 66},  {"1517", false, false, {490, 940}, "Attack01", 22, 92}};
    // An effect is a figure at full scale that is turned afterwards; it goes straight on the
    // scene, not on the panel with the bars.
    const auto effect = [&](const char* name, const char* folder, Point place, float turn, int from) {
        figure(scene, name, std::string("skill/") + folder, "play", from, place, 1).rotation = turn;
    };
    effect("fx_storm_field", "skillmiddle", {300, 334}, 0, 20);
    picture(scene, "image_faguang.png", {428, 576});
    for (const auto& one : units) {
        // Those who don't look right are mirrored by a horizontal scale of -1.
        Figure& shown =
            figure(scene, one.name, "sprite", one.movement, one.from, one.place, {one.right ? 1.f : -1.f, 1});
        // The unit at height 330 gets 950 and the one at 940 gets 340. All of them stay below the
        // 2000 of the panel that follows, so no unit covers a bar or a number.
        shown.z = int(1280 - one.place.y);  // the lower ones in front
    }
    auto& above = make<Panel>(Size{720, 1280});
    scene.add(above, 2000);
    // The bars have a round of their own, on the upper panel: as part of the scene they would
    // vanish behind units that stand further in front. They float 140 above the place of their
    // unit.
    for (const auto& one : units)
        bar(above, one.own ? "bar_green.png" : "bar_red.png", one.place + Point{0, 140}, {76, 9}, one.health);
    effect("fx_light_hit", "skillsjtx", {290, 756}, 0, 12);
    effect("fx_storm_shot", "skillbullet", {334, 560}, -76, 3);
    effect("fx_leaf_aura", "skillbuff", {206, 690}, 0, 24);
    text(above, "-486", {380, 912}, 20, white, "ui/WarUI/bloodFont.fnt");
    text(above, "-127", {612, 788}, 20, white, "ui/WarUI/bloodFont.fnt");
    text(above, "+215", {128, 886}, 20, white, "ui/WarUI/bloodadd.fnt");
    picture(above, "plate.png", {360, 1237}, 1, {196, 62});
    picture(above, "mark_clock.png", {300, 1238}, 0.85f);
    text(above, "02:24", {376, 1238}, 36);
    // One card for each own unit, 116 apart from 66 to 530, which leaves the right end for the two
    // buttons.
    for (int i = 0; i < 5; ++i) {
        const float x = 66 + 116.f * float(i);
        const int quality[] = {7, 8, 5, 11, 4};
        picture(above, "card.png", {x, 82});
        picture(above, std::string(units[i].name) + "_touxiang.png", {x, 101});
        picture(above, "frame_quh_touxiang" + std::to_string(quality[i]) + ".png", {x, 101});
        text(above, "LV" + std::to_string(24 + i), {x - 20, 74}, 18);
        bar(above, "bar_green.png", {x, 42}, {80, 9}, units[i].health);
        // There is no second value in the table, so this bar shows what the health lacks: 72
        // leaves 28.
        bar(above, "bar_gold.png", {x, 26}, {80, 7}, 100 - units[i].health);
    }
    picture(above, "button_gold.png", {658, 121}, 1, {108, 70});
    text(above, "自动", {658, 124}, 27);
    picture(above, "button_blue.png", {658, 43}, 1, {108, 70});
    text(above, "2 倍速", {658, 46}, 27);
}

// The least time of many frames: other work on the machine only ever adds.
double leastFrame(Player& player) {
    Pixels picture;
    // Larger than any frame can take, so the first one replaces it.
    double least = 1e9;
    for (int i = 0; i < 300; ++i) {
        // The clock starts before wait(), so that the work of the game for this frame counts along
        // with the painting.
        const auto from = std::chrono::steady_clock::now();
        player.wait();
        view().paint(picture);
        least = std::min(least, std::chrono::duration<double>(std::chrono::steady_clock::now() - from).count());
    }
    return least;
}

}  // namespace

// Each stage has a Player of its own, which ends with its round, so the battle isn't painted over
// the city. The sheets come after the Player, which is told the package folder, and before
// build(), which asks for pictures by name.
void benchPaint() {
    const std::pair<const char*, void (*)(Node&)> stages[] = {{"main city", city}, {"battle", battle}};
    for (const auto& [name, build] : stages) {
        Player player({.packageFolder = PACKAGE_FOLDER, .headless = true});
        Pictures::addSheet("uiplist/fram0.plist");
        Pictures::addSheet("plist/HeroIconPlist.plist");
        build(*Stage::scene());
        const double frame = leastFrame(player);
        // From seconds for a frame to frames in a second: 0.008 s gives 125.
        std::printf("%s, painted on one thread: %.0f frames a second (at least 100)\n", name, 1 / frame);
    }
}
