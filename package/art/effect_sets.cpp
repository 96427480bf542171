// Everything that moves and is no figure: skill effects, buffs, and the effects of screens. A set is a row: its folder,
// its pictures from back to front, and its movements, told by recipes. Frame events make the game go on: a skill lands at
// "attackStart", a picture leaves at "attackEnd" or "playEnd".
#include <cmath>
#include <fstream>
#include <functional>
#include <nlohmann/json.hpp>

#include "kit.h"

using nlohmann::json;

namespace {

// One moment of a picture: frames from the start of the movement, the shift from its place with y
// upwards, the turn in degrees, and fade as opacity, where 0 cannot be seen and 1 is full.
struct Key { double frame, x = 0, y = 0, turn = 0, scale = 1, fade = 1; };
using Keys = std::vector<Key>;
using Events = std::vector<std::pair<int, const char*>>;

// What one picture does in one movement; every recipe ends at `length`.
Keys burst(double length, double size = 1) {  // flashes up, stands, opens and is gone
    // At length 30 the keys fall on frames 0, 6.9, 15, 26.1 and 30. The picture is gone from 26.1
    // on, and the last key only repeats that state to carry the track to its end.
    return {{0, 0, 0, -20, 0.3 * size, 0.6}, {length * 0.23, 0, 0, 0, 1.05 * size, 1}, {length * 0.5, 0, 0, 8, size, 1},
            {length * 0.87, 0, 0, 16, 1.25 * size, 0}, {length, 0, 0, 16, 1.25 * size, 0}};
}
Keys breathe(double length, double size = 1) {
    // The first and last keys are equal, so the movement loops without a jump.
    return {{0, 0, 0, 0, 0.97 * size, 0.85}, {length / 2, 0, 0, 0, 1.04 * size, 1}, {length, 0, 0, 0, 0.97 * size, 0.85}};
}
Keys rise(double length, double from, double by, double size = 1) {
    // Climbs evenly while it fades in over the first 30 percent and out over the last. rise(48,
    // -6, 24) goes from -6 through 1.2 and 10.8 to 18. Both ends have opacity 0, which hides the
    // jump back when it loops.
    return {{0, 0, from, 0, size, 0}, {length * 0.3, 0, from + by * 0.3, 0, size, 1},
            {length * 0.7, 0, from + by * 0.7, 0, size, 1}, {length, 0, from + by, 0, size, 0}};
}
Keys spin(double length, double size = 1) {
    Keys keys;
    // Five keys from 0 to 360 degrees: the last looks like the first, which closes the loop, and
    // no stretch between two keys turns by more than 90 degrees.
    for (int quarter = 0; quarter <= 4; ++quarter) keys.push_back({length * quarter / 4, 0, 0, quarter * 90.0, size, 1});
    return keys;
}
Keys stamp(double length, double size = 1) {  // comes down large, bounces, stays and fades
    // At length 50 it hits at frame 6, a little too small, swings over at 10, rests from 13.5 to
    // 42.5 and is gone at 50.
    return {{0, 0, 0, 0, 2.6 * size, 0}, {length * 0.12, 0, 0, 0, 0.92 * size, 1}, {length * 0.2, 0, 0, 0, 1.06 * size, 1},
            {length * 0.27, 0, 0, 0, size, 1}, {length * 0.85, 0, 0, 0, size, 1}, {length, 0, 0, 0, 1.1 * size, 0}};
}
Keys press(double length) {  // a hand that taps
    // Moves 10 to the right and 12 down while shrinking, holds that from 40 to 55 percent of the
    // length, and returns to where it began, so that it can loop.
    return {{0, 0, 0, 0, 1, 1}, {length * 0.4, 10, -12, 0, 0.9, 1}, {length * 0.55, 10, -12, 0, 0.9, 1}, {length, 0, 0, 0, 1, 1}};
}
Keys lifted(Keys keys, double by) {
    for (Key& key : keys) key.y += by;
    return keys;
}
Keys level(Keys keys) {  // what lies on the ground does not tip
    // Meant for a finished recipe: sizes, places and opacity stay, so a burst still opens but lies
    // flat.
    for (Key& key : keys) key.turn = 0;
    return keys;
}
// Keeps a picture of the set out of sight for a whole movement.
Keys hidden(double length) { return {{0, 0, 0, 0, 1, 0}, {length, 0, 0, 0, 1, 0}}; }

Keys put(Keys keys, double x, double y = 0, double later = 0) {  // elsewhere, and so many frames later
    for (Key& key : keys) key.x += x, key.y += y, key.frame += later;
    // Without these two keys the delayed picture would have none before its start. They hold it
    // unseen at its shifted place up to the frame before: with `later` 38 they stand at 0 and 37,
    // and the recipe begins at 38.
    if (later) keys.insert(keys.begin(), {{0, keys[0].x, keys[0].y, 0, 1, 0}, {later - 1, keys[0].x, keys[0].y, 0, 1, 0}});
    return keys;
}

// `length` and the frames of the events are counted like the frames of the keys. An event is a
// frame and the name told at that frame.
struct Movement {
    std::string name;
    double length;
    bool loops;
    std::vector<Keys> pictures;  // one for each picture of the set
    Events events;
};

struct Set {
    std::string folder, name;
    std::vector<std::string> pictures;
    double foot;  // 0: the pictures stand on the origin, 0.5: they lie round it
    std::vector<Movement> movements;
};

// Writes one set as a picture sheet and a description. Each picture gets a bone of its own,
// "part0", "part1" and so on, and the tracks find their picture by the same number, so
// Movement::pictures must keep the order of Set::pictures.
void write(const Sheet& all, const Set& set, const std::string& package) {
    Sheet sheet;
    json bones = json::array(), shown = json::array(), movements = json::array();
    // The size is that of the largest picture, not of the room the movements sweep over. Starting
    // at 1 keeps it above zero even for a set without pictures.
    int width = 1, height = 1;
    for (size_t i = 0; i < set.pictures.size(); ++i) {
        const Art& from = all[set.pictures[i]];
        // The big sheet is only read, and the set's own sheet takes its picture by move, so it
        // needs a copy.
        Art copy(from.width(), from.height());
        copy.picture(from, 0, 0);
        // Numbered by place and not named after the source, so a set may use one picture several
        // times, as the sets across the field do.
        const std::string bone = "part" + std::to_string(i), frame = frameName(set.name + "_" + std::to_string(i));
        sheet.add(frame, std::move(copy));
        // Braces that hold only pairs beginning with a string become a JSON object.
        bones.push_back({{"name", bone}, {"parent", ""}, {"at", {0, 0}}});
        shown.push_back({{"bone", bone}, {"picture", frame}, {"joint", {from.width() / 2.0, from.height() * set.foot}}});
        width = std::max(width, from.width()), height = std::max(height, from.height());
    }
    for (const Movement& m : set.movements) {
        // Given their kinds at once, so that a movement without keys or events is written as {}
        // and [] and not as null. In each key's row the scale stands twice, because a Key has just
        // one for both directions.
        json tracks = json::object(), events = json::array();
        for (size_t i = 0; i < m.pictures.size(); ++i)
            for (const Key& k : m.pictures[i])
                tracks["part" + std::to_string(i)].push_back({k.frame, k.x, k.y, k.turn, k.scale, k.scale, k.fade});
        // The number comes first, so this becomes an array such as [7, "attackStart"].
        for (const auto& [frame, name] : m.events) events.push_back({frame, name});
        movements.push_back({{"name", m.name}, {"length", m.length}, {"loop", m.loops}, {"tracks", tracks}, {"events", events}});
    }
    const std::string path = package + "/" + set.folder + "/" + set.name + "/" + set.name;
    // The folder decides the picture format: sets of the screens get a PNG, all others a packed
    // PVR.
    sheet.write(path + "0.plist", path + (set.folder == "ui/tx" ? "0.png" : "0.pvr.ccz"));
    std::ofstream(path + ".ExportJson") << json{{"size", {width, height}}, {"bones", bones}, {"shown", shown},
        {"movements", movements}}.dump();
}

Movement once(const std::string& name, double length, std::vector<Keys> pictures, Events events = {}) {
    return {name, length, false, std::move(pictures), std::move(events)};
}
Movement loop(const std::string& name, double length, std::vector<Keys> pictures, Events events = {}) {
    return {name, length, true, std::move(pictures), std::move(events)};
}

// Fits burst(30): at frame 7 the flash has just reached full strength (6.9), and at 28 it has
// already vanished (26.1). Change the length and these frames have to move with it.
const Events lands = {{7, "attackStart"}, {28, "attackEnd"}};

// Nine sets for each of the eight elements, then those with a number of their own, then the marks.
// The pictures are named after the element, so a new element needs its _hit, _ground, _shot and
// _aura in the sheet handed to writeEffects.
std::vector<Set> skillEffects() {
    std::vector<Set> all;
    for (const char* element : {"fire", "ice", "storm", "leaf", "water", "shadow", "light", "stone"}) {
        const std::string fx = std::string("fx_") + element;
        all.push_back({"skill/skillsjtx", fx + "_hit", {fx + "_hit"}, 0.5, {once("play", 30, {burst(30)}, lands)}});
        all.push_back({"skill/skillsjtx", fx + "_spark", {fx + "_hit"}, 0.5,  // of plain attacks: who is under fire is still seen
            {once("play", 30, {burst(30, 0.5)}, lands)}});
        // The ground comes first and so lies behind the flash. In 48 frames a burst is fully up at
        // about 11 and gone at about 42, hence the events at 12 and 44.
        all.push_back({"skill/skillmiddle", fx + "_field", {fx + "_ground", fx + "_hit"}, 0.5,
            {once("play", 48, {burst(48, 1.2), burst(48, 1.1)}, {{12, "attackStart"}, {44, "attackEnd"}})}});
        all.push_back({"skill/skillmiddle", fx + "_strike", {fx + "_hit"}, 0.5,  // over those it reaches
            {once("play", 48, {put(burst(48, 1.7), 0, 60)}, {{12, "attackStart"}, {44, "attackEnd"}})}});
        // A loop without events: nothing in the movement itself tells of an arrival or an end.
        all.push_back({"skill/skillbullet", fx + "_shot", {fx + "_shot"}, 0.5, {loop("play", 12, {breathe(12)})}});
        all.push_back({"skill/skillbullet", fx + "_area", {fx + "_hit"}, 0.5, {loop("play", 40, {spin(40, 0.9)})}});
        all.push_back({"skill/skillbuff", fx + "_aura", {fx + "_aura"}, 0.1, {loop("play", 48, {rise(48, -6, 24)})}});
        all.push_back({"skill/skillbuff", fx + "_daze", {fx + "_ground"}, 0.5, {loop("play", 40, {put(breathe(40, 0.45), 0, -50)})}});  // round a head
        // The event stands in a loop, so it comes again in each round of 40 frames, close to the
        // moment the flash is fully up (9.2).
        all.push_back({"skill/skillbuff", fx + "_blows", {fx + "_hit"}, 0.5,
            {loop("play", 40, {put(burst(40, 0.7), 0, 70)}, {{9, "attackStart"}})}});
    }
    // Those that a skill's course asks more of.
    // Across the field: over the whole width, from left to right, and a wave from the lower edge.
    const auto across = [&](const char* name, const std::string& fx, const std::function<Keys(double x)>& keys, double length, Events events) {
        // The same picture three times, at 240 to the left, in the middle and 240 to the right.
        // `keys` is asked once for each x, so it can also vary the timing by place.
        all.push_back({"skill/skillmiddle", name, {fx + "_hit", fx + "_hit", fx + "_hit"}, 0.5,
            {once("play", length, {keys(-240), keys(0), keys(240)}, std::move(events))}});
    };
    const auto wide = [](double x) { return put(burst(48, 1.5), x); };
    const Events strikes = {{12, "attackStart"}, {44, "attackEnd"}};
    across("fx_201008_field", "fx_storm", wide, 48, strikes);
    across("fx_201028_field", "fx_stone", wide, 48, strikes);
    across("fx_201030_field", "fx_storm", wide, 48, strikes);
    // The delay 22 + x / 15 is 6, 22 and 38 from left to right. Each burst is at full strength
    // about 7 frames after its start, which gives the three hits at 12, 28 and 44, and the last
    // one ends at 68.
    across("fx_201019_field", "fx_light", [](double x) { return put(burst(30, 1.5), x, 0, 22 + x / 15); }, 72,
        {{12, "attackStart"}, {28, "attackStart"}, {44, "attackStart"}, {68, "attackEnd"}});
    across("fx_201009_field", "fx_fire", [](double x) {
        // All three rise side by side, since only x differs. They appear by frame 4, climb to 1080
        // and fade on the last stretch up to 1240. The key at 48 merely fills the length.
        return Keys{{0, x, 60, 0, 1.5, 0}, {4, x, 160, 0, 1.5, 1}, {38, x, 1080, 0, 1.5, 1}, {44, x, 1240, 0, 1.5, 0}, {48, x, 1240, 0, 1.5, 0}};
    }, 48, {{24, "attackStart"}, {44, "attackEnd"}});
    // Two movements in one set: play01 runs once with both pictures flashing, while in play02 the
    // ground keeps breathing under a flash that repeats.
    all.push_back({"skill/skillmiddle", "fx_203027_field", {"fx_shadow_ground", "fx_shadow_hit"}, 0.5,
        {once("play01", 40, {burst(40), burst(40)}, {{10, "attackStart"}, {36, "attackEnd"}}),
         loop("play02", 40, {breathe(40), burst(40)}, {{10, "attackStart"}, {36, "attackEnd"}})}});
    all.push_back({"skill/skillbullet", "fx_203004_shot", {"fx_fire_shot"}, 0.5,
        {loop("play", 12, {breathe(12)}), loop("play2", 12, {breathe(12, 1.3)})}});
    // Lies waiting in the loop "play", which has no events; "play2" is the burst that runs once
    // and reports its end.
    all.push_back({"skill/skillbullet", "fx_202013_trap", {"fx_stone_hit"}, 0.5,
        {loop("play", 40, {breathe(40, 0.5)}), once("play2", 30, {burst(30)}, {{28, "attackEnd"}})}});
    all.push_back({"skill/skillbullet", "fx_201517_bomb", {"fx_leaf_hit"}, 0.5,
        {loop("play", 30, {spin(30, 0.4)}), once("play2", 30, {burst(30, 1.2)}, {{8, "attackStart"}})}});
    // Rings and marks on the field.
    const auto mark = [&](const char* name, const char* picture, Movement movement) {
        // A mark is one picture with one movement, laid round its origin.
        all.push_back({"skill/effect", name, {picture}, 0.5, {std::move(movement)}});
    };
    mark("tx_xiangzhong", "fx_ring", loop("play", 40, {breathe(40)}));
    mark("tx_miaozhunl", "fx_aim", loop("play", 40, {breathe(40)}));
    mark("tx_bossgh", "fx_shadow_ground", loop("play", 60, {breathe(60)}));
    mark("tx_dianjizhou", "fx_circle", loop("play", 30, {breathe(30, 0.6)}));
    // Unlike the other marks this one runs once and ends unseen, because a stamp fades out.
    mark("tx_shifangay", "fx_band", once("play", 50, {stamp(50)}));
    return all;
}

std::vector<Set> screenEffects() {
    std::vector<Set> all;
    const auto add = [&](const char* name, std::vector<std::string> pictures, std::vector<Movement> movements, double foot = 0.5) {
        // The folder given here is also what makes write() choose PNG.
        all.push_back({"ui/tx", name, std::move(pictures), foot, std::move(movements)});
    };
    // Both pictures get the same stamp, so the title comes down together with its band.
    add("tx_zhandoukaishi", {"fx_band", "title_start"}, {once("play", 80, {stamp(80), stamp(80)})});
    // "playEnd" comes at 24, shortly before the burst has faded out at 26.1, so what follows can
    // begin under the last of the light.
    add("tx_faguang", {"fx_ready"}, {loop("play", 40, {breathe(40)}), once("play2", 30, {burst(30)}, {{24, "playEnd"}})});
    add("tx_shouzihdj", {"fx_finger"}, {loop("play", 40, {press(40)}), loop("play02", 40, {press(40)})});
    add("tx_jiantoudj", {"fx_pointer"}, {loop("play", 40, {press(40)})});
    add("tx_guangquandj", {"fx_ring"}, {loop("play", 40, {burst(40)}, {{38, "attackEnd"}})});
    // The title follows the course of a stamp, but its keys are written out because it must not
    // fade: it rests from frame 30 and is still at full opacity at the end. The event at 40 comes
    // after it has settled.
    add("tx_zhandoushengli", {"fx_light_ground", "title_won"}, {once("play", 100,
        {{{0, 0, 0, 0, 0.4, 0}, {20, 0, 0, 0, 2, 1}, {100, 0, 0, 0, 2.2, 1}}, {{0, 0, 0, 0, 2.6, 0}, {14, 0, 0, 0, 0.92, 1},
         {22, 0, 0, 0, 1.06, 1}, {30, 0, 0, 0, 1, 1}, {100, 0, 0, 0, 1, 1}}}, {{40, "attackEnd"}})});
    add("tx_sheshshe", {"fx_light_aura"}, {once("play", 50, {rise(50, 0, 40)}, {{46, "attackEnd"}})}, 0.1);
    // The star turns while the light on the ground only opens and fades, as level() takes the tilt
    // out of its burst.
    add("tx_xingxing02", {"fx_light_hit", "fx_light_ground"}, {once("play", 60, {spin(60), level(burst(60, 1.4))}, {{56, "playEnd"}})});
    add("tx_chongxiangz", {"fx_chest"}, {loop("play", 60, {breathe(60)})});
    add("tx_chouka", {"fx_light_ground", "fx_light_hit"}, {once("play", 70, {level(burst(70, 2)), burst(70, 1.6)}, {{34, "attackStart"}})});
    add("tx_jinengsj", {"fx_light_hit"}, {once("play", 36, {burst(36, 0.7)}, {{34, "playEnd"}})});
    // Each beside what has grown, which is to be read.
    const struct { const char *name, *title; double up; } praises[] = {{"tx_qianghuachengg", "title_strengthened", 70},
        {"tx_shengxingchenggong", "title_star", 95}, {"tx_jinjiechenggong", "title_advanced", 95}, {"tx_shengjiecgzb", "title_advanced", 305}};
    // Title and light are raised by the same amount, so the light stays centred on the words. At
    // 86 the light is gone (78.3) and the title is well into its fading, which began at 76.5.
    for (const auto& [name, title, up] : praises)
        add(name, {"fx_light_hit", title}, {once("play", 90, {lifted(burst(90, 1.6), up), lifted(stamp(90), up)}, {{86, "playEnd"}})});
    for (const char* name : {"tx_shenxing", "tx_xigjiesj"}) add(name, {"fx_light_aura", "fx_light_hit"}, {once("play", 60, {rise(60, 0, 60, 1.6), burst(60, 1.4)})}, 0.3);
    // The main city: sparks and light that never rest.
    add("tx_zchuoyan", {"fx_glimmer"}, {loop("play", 100, {breathe(100)})});
    add("tx_zfire", {"fx_ember"}, {loop("play", 40, {breathe(40, 0.8)})});
    add("tx_zczhengzan", {"fx_glimmer"}, {loop("play", 90, {breathe(90)})});
    add("tx_zcgonghui", {"fx_glimmer"}, {loop("play", 90, {breathe(90)})});
    // Loops of 70 and 110 frames beside those of 90 and 100 drift apart even when they start
    // together.
    add("tx_jinyuqi", {"fx_glimmer"}, {loop("play", 70, {breathe(70, 1.2)})});
    add("tx_zctouying", {"fx_glimmer"}, {loop("play", 110, {breathe(110, 0.7)})});
    // The opening story.
    add("tx_eyesopen", {"eyelid_up", "eyelid_down"}, {once("eyesopen", 90,
        {{{0, 0, 1100}, {10, 0, 370}, {34, 0, 430}, {46, 0, 380}, {90, 0, 1100}}, {{0, 0, -1100}, {10, 0, -370}, {34, 0, -430}, {46, 0, -380}, {90, 0, -1100}}}),
        once("flash", 30, {hidden(30), hidden(30)})});
    add("tx_comicP2_ico", {"fx_light_hit"}, {loop("play", 40, {spin(40, 0.6)})});
    // Comes up from a tenth of its size while tipping to one side and then the other, and fades
    // during the last 12 frames as it goes on growing.
    add("tx_TV", {"handbill"}, {once("play", 72, {{{0, 0, 0, 0, 0.1, 0}, {24, 0, 0, -8, 0.4, 1}, {60, 0, 0, 4, 1.1, 1}, {72, 0, 0, 0, 1.3, 0}}})});
    return all;
}

}  // namespace

// Each set gets its own files, so a picture shared by several sets is stored once in each.
// `pictures` must already hold the names the sets use, and is only read.
void writeEffects(const Sheet& pictures, const std::string& package) {
    for (const auto& sets : {skillEffects(), screenEffects()})
        for (const Set& set : sets) write(pictures, set, package);
}
