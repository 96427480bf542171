// How figures move, and the files of a figure. All share one skeleton of eleven joints and one set of movements; only
// carriage and blow differ by weapon. New movement: an entry in `moves`: keys by frame, then the frame events.
// 60 frames a second. Movement 0 must stay "Stand": the game plays it by number.
#include <algorithm>
#include <cmath>
#include <fstream>
#include <nlohmann/json.hpp>

#include "hero.h"
#include "sheet.h"

using nlohmann::json;

namespace {

// One key of the whole figure: angles in degrees clockwise, places in points. What is left out rests.
struct Pose {
    int frame = 0;
    // In the tables of movements near, far, weapon and held are differences from the stance, which
    // moves() adds at its end; halfPicture fills in whole angles instead. A positive squash makes
    // the body taller and narrower, wide -1 mirrors it, and fade 0 makes it vanish.
    double x = 0, y = 0, lean = 0, head = 0, near = 0, far = 0, legNear = 0, legFar = 0, weapon = 0, held = 0,
        cape = 0, turn = 0, squash = 0, fade = 1, wide = 1, liftNear = 0, liftFar = 0,
        profile = 0;  // lift: of the leg, off the ground; profile 1: one leg behind the other
};
struct Move {
    const char* name;
    // In frames, and equal to the frame of the last key.
    int length;
    bool loop;
    // In rising order of frames. A looping movement ends on the pose it starts with, or it would
    // jump at the seam.
    std::vector<Pose> keys;
    std::vector<std::pair<int, const char*>> events = {};
};

// Arms hang at 0, point forward (right) at -90 and back at 90; a weapon at 0 points up along the arm, at 180 out of
// the hand.
struct Stance { double near, far, weapon, held; };

// Chosen once by weapon and shield; stance, blow, cry and halfPicture all go by it. A new value
// needs its own case in stance and blow, or it gets the swing's stance and the blow over the head.
enum class Style { swing, shoulder, punch, shoot, cast };

// The weapon decides first: a scythe or greataxe is shouldered even without a shield, and a bow
// shoots even with one. For the other weapons the far hand is asked before the shield, so what is
// held there casts.
Style style(const Figure& f) {
    switch (f.arms) {
        case Arms::bow: case Arms::crossbow: case Arms::musket: case Arms::sling: return Style::shoot;
        case Arms::claws: case Arms::fists: case Arms::none: return Style::punch;
        case Arms::scythe: case Arms::greataxe: return Style::shoulder;
        default: return inFarHand(f) ? Style::cast : f.shield != Shield::none ? Style::shoulder : Style::swing;
    }
}

// The angles at rest, which every movement starts from. The sign of `weapon` matters beyond this
// function: blow and cry take a negative one as a sign that the weapon must go all the way round
// to come back.
Stance stance(const Figure& f) {
    switch (style(f)) {
        case Style::shoulder:  // weapon over it, shield in front
            return {16, f.shield != Shield::none ? -42.0 : -24.0, f.arms == Arms::scythe ? -88.0 : -56.0, 0};
        case Style::shoot: return {f.arms == Arms::bow || f.arms == Arms::sling ? -34.0 : -62.0, -74, 0, 0};
        case Style::cast: return {-14, -58, 0, 8};
        case Style::punch: return {-36, -52, 180, 0};
        case Style::swing: break;
    }
    return {-26, -16, 118, 0};  // blade low and forward: the face stays free
}

// The blow that leap and whirl build on. All variants start at rest on frame 0 and end on frame
// 42, the length given in moves(). The strike falls on frame 24, or 25 for shooting, where the
// event attackStart is set; shifting these keys means shifting the event.
std::vector<Pose> blow(const Figure& f) {
    const Stance s = stance(f);
    switch (style(f)) {
        case Style::shoot:
            return {
                {.frame = 0},
                {.frame = 12, .x = -3, .lean = -8, .head = 4, .near = -12, .far = -16},
                {.frame = 22, .x = -6, .lean = -12, .head = 6, .near = 8, .far = -18},
                {.frame = 25, .x = -2, .lean = 3, .near = 50, .far = -22, .held = -7},
                {.frame = 42}};
        case Style::cast:
            return {
                {.frame = 0},
                {.frame = 14, .x = -6, .y = 3, .lean = -12, .head = -6, .near = 60, .far = -70, .held = -16},
                {.frame = 24, .x = 10, .lean = 14, .near = -66, .far = -30, .held = 34, .cape = 20},
                {.frame = 31, .x = 10, .lean = 12, .near = -60, .far = -28, .held = 30, .cape = 24},
                {.frame = 42}};
        case Style::punch:
            return {
                {.frame = 0},
                {.frame = 14, .x = -10, .lean = -14, .head = 6, .near = 86, .far = -30, .legNear = 14, .legFar = -16},
                {.frame = 18, .x = -11, .lean = -16, .head = 6, .near = 92, .far = -34, .legNear = 16, .legFar = -18},
                {.frame = 24, .x = 26, .lean = 20, .head = -10, .near = -74, .far = 50, .legNear = 32,
                 .legFar = -32, .cape = 30},
                {.frame = 31, .x = 26, .lean = 18, .head = -8, .near = -68, .far = 44, .legNear = 30, .legFar = -30,
                 .cape = 24},
                {.frame = 42}};
        // Swing and shoulder share the blow below.
        default: break;
    }
    // back over the head, then down in front: the arm turns on in one direction all the way round
    const double full = s.weapon < 0 ? 360 : 0;
    // Subtracting the stance makes these whole angles, since moves() adds it again. With the
    // swing's stance of -26 the arm goes through -26, 150, 160, 296, 306 and 334, which is -26 one
    // turn on. A weapon shouldered at -56 ends at 304 in the same way; one at 118 simply returns
    // to 118. Ending on 0 instead of 360 would whip the arm back through the whole circle.
    return {
        {.frame = 0},
        {.frame = 13, .x = -9, .lean = -16, .head = 8, .near = 150 - s.near, .far = -8, .legNear = 14,
         .legFar = -18, .weapon = 132 - s.weapon},
        {.frame = 18, .x = -9, .lean = -18, .head = 8, .near = 160 - s.near, .far = -8, .legNear = 16,
         .legFar = -20, .weapon = 120 - s.weapon, .cape = -8},
        {.frame = 24, .x = 20, .lean = 20, .head = -8, .near = 296 - s.near, .far = 30, .legNear = 30,
         .legFar = -30, .weapon = 164 - s.weapon, .cape = 36},
        {.frame = 31, .x = 20, .lean = 18, .head = -6, .near = 306 - s.near, .far = 26, .legNear = 28,
         .legFar = -28, .weapon = 170 - s.weapon, .cape = 30},
        {.frame = 42, .near = 360, .weapon = full}};
}

std::vector<Pose> leap(const Figure& f) {  // the blow out of a jump
    std::vector<Pose> keys = blow(f);
    for (Pose& p : keys) {
        // Only the keys before the strike are lifted, so the figure is down again when the blow
        // lands. Frames 0 and 42 stay as they are, and the movement still begins and ends at rest.
        if (p.frame > 0 && p.frame < 23) p.y += 30, p.legNear -= 34, p.legFar += 26, p.cape += 24;
        if (p.frame >= 23 && p.frame < 42) p.squash = -0.07;
    }
    // The crouch before the jump. It is put in after the loop, which would otherwise lift it, and
    // at the second place, because the next key of every blow comes at frame 12 or later.
    keys.insert(keys.begin() + 1, {.frame = 6, .squash = -0.1});
    return keys;
}

std::vector<Pose> whirl(const Figure& f) {  // once round itself, then the blow
    std::vector<Pose> keys = blow(f);
    for (Pose& p : keys)
        if (p.frame > 10 && p.frame < 23) p.wide = p.frame < 16 ? -1 : 1, p.y += 6;
    return keys;
}

std::vector<Pose> cry(const Figure& f) {  // weapon to the sky, then loosed forward
    const Stance s = stance(f);
    const Style kind = style(f);
    // Only these two styles turn the weapon in the hand; for the others raised, loosed and full
    // stay 0.
    const bool turns = kind == Style::swing || kind == Style::shoulder;
    // As in blow, the stance is taken off so that the arm ends up at the angle named here: with
    // -26 at rest, 158 gives a difference of 184.
    const double up = (kind == Style::shoot ? 150 : kind == Style::cast ? 138 : 158) - s.near;
    const double full = turns && s.weapon < 0 ? 360 : 0;
    const double raised = turns ? 196 - s.weapon : 0, loosed = turns ? 168 - s.weapon : 0;
    // The arm again turns on in one direction: for the swing -26, -6, 158, 166, 288, 294 and 334.
    // The event playEnd lies on frame 54, the last key with the weapon held up, just before it is
    // loosed.
    return {
        {.frame = 0},
        {.frame = 16, .y = -5, .lean = 10, .head = 8, .near = 20, .far = 16, .squash = -0.06},
        {.frame = 34, .y = 14, .lean = -8, .head = -10, .near = up, .far = -72, .weapon = raised, .cape = 16,
         .squash = 0.05},
        {.frame = 54, .y = 17, .lean = -10, .head = -12, .near = up + 8, .far = -80, .weapon = raised, .held = -6,
         .cape = 22},
        {.frame = 62, .x = 14, .lean = 18, .near = up + 130, .far = -20, .legNear = 22, .legFar = -22,
         .weapon = loosed, .held = 30, .cape = 30},
        {.frame = 84, .x = 12, .lean = 14, .near = up + 136, .far = -16, .legNear = 18, .legFar = -18,
         .weapon = loosed, .held = 26, .cape = 16},
        {.frame = 108, .near = 360, .weapon = full}};
}

// One foot always stands still on the ground while the body passes over it; the other one is carried forward.
constexpr double walkingSpeed = 64;  // points a second, whatever the figure's size; the city reckons with it
// A double, so that key / keysInStep keeps its fraction. Two steps give 13 keys, 0 to 12, the last
// one equal to the first.
constexpr double keysInStep = 6;
Move walk(const Figure& f) {
    // The foot comes down `reach` before the hip and leaves the ground as far behind it, so a step
    // carries the body 2 * reach and the whole loop of two steps 4 * reach. The leg's length must
    // match the hip's height in joints().
    const double leg = 36 * f.leg, reach = leg * 0.38, stride = 4 * reach * f.size;
    // The length follows from the speed, so that feet do not slide: with leg and size 1 the stride
    // is 54.7 points, at 64 a second 51 frames.
    Move m{"Walk", int(std::lround(stride / walkingSpeed * 60)), true, {}};
    for (int key = 0; key <= 2 * keysInStep; ++key) {
        const double way = key / keysInStep, wave = std::cos(way * M_PI);  // in steps: the near foot stands in the first
        // From the foot's distance before the hip to the leg's angle in degrees. Forward is
        // negative, hence the sign: 13.68 before the hip on a leg of 36 gives -22.3. The quotient
        // stays within 0.38 either way, so asin is always defined.
        const auto turn = [&](double before) { return std::asin(-before / leg) / 0.017453293; };
        // The standing foot moves back evenly, because the body passes over it at an even speed.
        // The swinging foot goes from -reach to reach along a cosine, slow at both ends, where it
        // leaves and meets the ground.
        const double step = way - std::floor(way), stands = reach * (1 - 2 * step), swings = -reach * std::cos(step * M_PI);
        // y lowers the hip by what the slanting leg loses in height, or the standing foot would
        // hang in the air or sink: 2.7 points at full reach with a leg of 36, none when the leg is
        // upright. The swinging foot is lifted most in the middle of its step.
        Pose p{.frame = int(std::lround(m.length * way / 2)), .y = std::sqrt(leg * leg - stands * stands) - leg,
            .lean = 2, .head = -1, .near = 13 * wave, .far = -11 * wave, .legNear = turn(stands), .legFar = turn(swings),
            .weapon = -4 * wave, .cape = 7 - 3 * std::cos(2 * way * M_PI), .liftFar = leg * 0.16 * std::sin(step * M_PI),
            .profile = 0.75};
        // In the second step the legs change parts. The last key, where way is 2, is left out,
        // since it has to repeat the first one.
        if (way >= 1 && way < 2) std::swap(p.legNear, p.legFar), std::swap(p.liftNear, p.liftFar);
        m.keys.push_back(p);
    }
    return m;
}

// Builds every movement as differences from rest and adds the stance at the end. Places in the
// list count: Stand has to be first, and the line for the dragon below reaches Run by its index 1.
std::vector<Move> moves(const Figure& f) {
    const Stance s = stance(f);
    std::vector<Move> m = {
        {"Stand", 80, true, {
            {.frame = 0},
            {.frame = 40, .y = -1.5, .lean = 1.5, .head = -2, .near = 5, .far = 4, .weapon = -4, .cape = 5,
             .squash = 0.025},
            {.frame = 80}}},
        {"Run", 32, true, {
            {.frame = 0, .y = 1, .lean = 10, .head = -6, .near = 26, .far = -16, .legNear = -38, .legFar = 36,
             .weapon = -14, .cape = 28},
            {.frame = 8, .y = 8, .lean = 8, .head = -4, .near = 4, .far = 2, .legNear = -2, .legFar = 4, .cape = 38},
            {.frame = 16, .y = 1, .lean = 10, .head = -6, .near = -20, .far = 14, .legNear = 36, .legFar = -38,
             .weapon = 12, .cape = 28},
            {.frame = 24, .y = 8, .lean = 8, .head = -4, .near = 4, .far = 2, .legNear = 4, .legFar = -2, .cape = 38},
            {.frame = 32, .y = 1, .lean = 10, .head = -6, .near = 26, .far = -16, .legNear = -38, .legFar = 36,
             .weapon = -14, .cape = 28}}},
        walk(f),
        {"Character", 60, true, {
            {.frame = 0},
            {.frame = 15, .y = 10, .lean = -5, .near = 60, .far = -60, .squash = 0.04},
            {.frame = 30, .squash = -0.04},
            {.frame = 45, .y = 10, .lean = 5, .near = 60, .far = -60, .squash = 0.04},
            {.frame = 60}}},
        {"Hited", 20, false, {
            {.frame = 0},
            {.frame = 5, .x = -12, .lean = -18, .head = -16, .near = 34, .far = -30, .legNear = 14, .legFar = -14,
             .cape = -10},
            {.frame = 20}}, {{18, "hitedEnd"}}},
        {"Magic01", 108, false, cry(f), {{54, "playEnd"}, {104, "magic01End"}}},
        {"Attack01", 42, false, blow(f), {{24, "attackStart"}, {40, "attackEnd"}}},
        {"Attack02", 42, false, leap(f), {{24, "attackStart"}, {40, "attackEnd"}}},
        {"Attack03", 42, false, whirl(f), {{24, "attackStart"}, {40, "attackEnd"}}},
        {"Attack07", 42, false, leap(f), {{24, "attackStart"}, {40, "attackEnd"}}},
        {"Die", 48, false, {
            {.frame = 0},
            {.frame = 8, .x = -8, .y = 6, .lean = -20, .head = -18, .near = 70, .far = -50, .legFar = -16},
            {.frame = 24, .x = -10, .y = 4, .lean = -6, .head = -10, .near = 80, .far = -80, .legNear = -24,
             .legFar = 10, .weapon = 40, .turn = -62},
            {.frame = 30, .x = -14, .y = 8, .lean = 0, .head = 6, .near = 70, .far = -60, .legNear = -8,
             .legFar = 6, .weapon = 60, .turn = -88, .squash = -0.06},
            {.frame = 38, .x = -14, .y = 8, .head = 4, .near = 66, .far = -70, .legFar = 4, .weapon = 60, .turn = -88},
            {.frame = 48, .x = -14, .y = 8, .head = 4, .near = 66, .far = -70, .legFar = 4, .weapon = 60,
             .turn = -88, .fade = 0}}, {{46, "dieEnd"}}},
    };
    if (f.face == Face::dragon) m[1].events = {{2, "run"}, {18, "run"}};  // the ground shakes at each step
    const bool soft = f.back == Back::cape || f.back == Back::catTail;
    const bool stiff = f.back == Back::shell || f.back == Back::drums || f.back == Back::collar;
    // How far the back's piece follows the cape's keys: the 28 of Run stays 28 for a cape, becomes
    // 3.4 for a shell and 14 for anything else.
    const double sway = soft ? 1 : stiff ? 0.12 : 0.5;
    // Here differences become whole angles: the near arm's 5 in Stand becomes -21 with the swing's
    // stance. This must happen exactly once for each key, because blow and cry have already
    // subtracted the stance. Legs, head and lean have no stance and stay.
    for (Move& move : m)
        for (Pose& p : move.keys)
            p.near += s.near, p.far += s.far, p.weapon += s.weapon, p.held += s.held, p.cape *= sway;
    return m;
}

// Places in the parent's space, y up; parents first. `angle`: what turns the bone.
struct Joint {
    // An empty parent marks a root; there are two, ground and body.
    std::string bone, parent;
    double x, y;
    // The field of Pose that turns this bone. It is null for ground and body, so turnOf has to
    // deal with those two before it reads through the pointer.
    double Pose::*angle = nullptr;
};

std::vector<Joint> joints(const Figure& f) {
    // Girth moves the joints apart in full, but lengthens the arms by only half of what it adds:
    // girth 1.4 puts the hands 1.2 times as far down.
    const double w = f.girth, hip = 36 * f.leg, limb = (1 + f.girth) / 2;
    // Sizes are those of a figure of size 1; writeFigure scales them. The legs hang from the body
    // and not from the torso, so leaning does not swing them.
    return {
        {"ground", "", 0, 0},
        {"body", "", 0, 0},
        {"torso", "body", 0, hip, &Pose::lean},
        {"legFar", "body", 10 * w, hip, &Pose::legFar},
        {"legNear", "body", -8 * w, hip - 1, &Pose::legNear},
        {"cape", "torso", -8 * w, 38, &Pose::cape},
        {"head", "torso", 0, 40, &Pose::head},
        {"armFar", "torso", 18 * w, 34, &Pose::far},
        {"armNear", "torso", -17 * w, 34, &Pose::near},
        {"held", "armFar", 0, -30 * limb, &Pose::held},
        {"weapon", "armNear", 0, -31 * limb, &Pose::weapon},
    };
}

// Added to the joint's resting place: x and y are a shift with y up, sx and sy scale, and fade 1
// is fully visible.
struct Turn { double x = 0, y = 0, angle = 0, sx = 1, sy = 1, fade = 1; };

Turn turnOf(const Joint& j, const Pose& p) {
    // Stays on the ground: it follows the body sideways by 0.7 but never upwards, and narrows as
    // the body rises, to 0.64 at a height of 30. Once the body has tipped beyond -40 degrees it
    // moves 50 back, to where the fallen figure lies.
    if (j.bone == "ground") return {p.x * 0.7 - (p.turn < -40 ? 50 : 0), 0, 0, 1 - p.y * 0.012, 1, p.fade};
    // What is added in height is partly taken from the width: squash 0.04 gives 1.04 times the
    // height and 0.976 times the width.
    if (j.bone == "body") return {p.x, p.y, p.turn, (1 - p.squash * 0.6) * p.wide, 1 + p.squash, p.fade};
    Turn t;
    t.angle = p.*j.angle;
    if (j.bone == "head") t.angle -= p.lean * 0.4;      // looks ahead when the body leans
    // Moves the hip joint towards the middle: with the walk's profile of 0.75 only a quarter of
    // the distance between the legs remains.
    if (j.bone == "legNear") t.x = -j.x * p.profile, t.y = p.liftNear;
    if (j.bone == "legFar") t.x = -j.x * p.profile, t.y = p.liftFar;
    // The bone inherits the lean from the torso and the turn of the far arm; taking both off
    // leaves just p.held, 8 degrees for the caster at rest.
    if (j.bone == "held") t.angle -= p.far + p.lean;    // stays upright whatever the arm does
    return t;
}

}  // namespace

void writeFigure(const Figure& f, const std::string& package) {
    Sheet sheet;
    const std::string id = std::to_string(f.id), set = package + "/sprite/" + id + "/" + id;
    json bones = json::array(), shown = json::array(), movements = json::array();
    double height = 0;  // feet to the tip of the hat
    // Only places are multiplied by the size, here and in the tracks; angles and scales hold for
    // every size.
    for (const Joint& j : joints(f))
        bones.push_back({{"name", j.bone}, {"parent", j.parent}, {"at", {j.x * f.size, j.y * f.size}}});
    for (const Part& p : partsOf(f)) {
        Art a(int(p.width * f.size), int(p.height * f.size));
        a.pen = 1 / std::sqrt(f.size);  // large figures look drawn with the same pen
        cairo_scale(a, f.size, f.size);
        // Puts the origin on the bone's joint, so each part draws itself around the point it turns
        // about. The scaling comes first, so left and top are in the figure's own units.
        cairo_translate(a, p.left, p.top);
        p.draw(a);
        Spot moved;
        Art small = a.trimmed(1, &moved);
        const std::string name = id + "_" + p.bone;
        // Where the joint lies in the trimmed picture, counted from its lower left corner with y
        // up. `moved` makes up for the margin cut off; without it every part would sit beside its
        // joint.
        shown.push_back({{"bone", p.bone}, {"picture", frameName(name)},
            {"joint", {p.left * f.size + moved.x, small.height() - p.top * f.size - moved.y}}});
        // Hip, then the head's joint 40 above it, then what rises over that joint. Both numbers
        // repeat those in joints() and have to change with them.
        if (p.bone == "head") height = (36 * f.leg + 40 + p.top) * f.size + moved.y;
        // Has to come last, because the lines above still ask the picture for its height.
        sheet.add(name, std::move(small));
    }
    sheet.write(set + "0.plist", set + "0.pvr.ccz");
    // For each movement every bone gets a track with one entry a key: frame, shift, angle, both
    // scales and fade.
    for (const Move& m : moves(f)) {
        json tracks, events = json::array();
        for (const Pose& p : m.keys)
            for (const Joint& j : joints(f)) {
                const Turn t = turnOf(j, p);
                tracks[j.bone].push_back({p.frame, t.x * f.size, t.y * f.size, t.angle, t.sx, t.sy, t.fade});
            }
        for (const auto& [frame, name] : m.events) events.push_back({frame, name});
        movements.push_back({{"name", m.name}, {"length", m.length}, {"loop", m.loop}, {"tracks", tracks},
            {"events", events}});
    }
    std::ofstream(set + ".ExportJson") << json{{"size", {int(86 * f.girth * f.size), int(height)}},
        {"bones", bones}, {"shown", shown}, {"movements", movements}}.dump();
}

// Poses the figure with whole angles, since moves() and its added stance are not used here, and
// draws it twice: first small to measure it, then at the scale that fits.
Art halfPicture(const Figure& f) {
    const Stance s = stance(f);
    const Style kind = style(f);
    const bool far = kind == Style::shoot || kind == Style::cast;
    const Pose p{.lean = 7, .head = -3, .near = s.near + (far ? -30 : kind == Style::shoulder ? 10 : -12),
        .far = s.far - (far ? 14 : 22), .weapon = far ? 0 : kind == Style::swing ? s.weapon - 8 : s.weapon,
        .held = s.held + 10, .cape = 8};
    const std::vector<Joint> all = joints(f);
    const auto draw = [&](Art& a, double middle, double scale) {  // cut a little below the belt
        // Puts the origin on the ground below the picture's edge, so that the edge cuts 22 points
        // under the hip: with leg 1 the lowest 14 points of the figure fall outside.
        cairo_translate(a, middle, a.height() + (36 * f.leg - 22) * scale);
        cairo_scale(a, scale, scale);
        for (const Part& part : partsOf(f)) {
            if (part.bone == "ground") continue;
            // The way from the part's bone up to its root, for instance held, armFar, torso, body.
            // Every part's bone must be named in joints(). The loop below runs through it
            // backwards, because a parent's turn has to act before its child's.
            std::vector<const Joint*> chain;
            for (std::string at = part.bone; !at.empty(); at = chain.back()->parent)
                for (const Joint& j : all) if (at == j.bone) { chain.push_back(&j); break; }
            cairo_save(a);
            for (auto j = chain.rbegin(); j != chain.rend(); ++j) {
                const Turn t = turnOf(**j, p);
                // Cairo's y points down, hence the signs. The shift comes before the rotation, so
                // the bone turns about its own joint. Scale and fade are not applied; this pose
                // leaves them at 1.
                cairo_translate(a, (*j)->x + t.x, -(*j)->y - t.y);
                cairo_rotate(a, t.angle * 0.017453293);
            }
            part.draw(a);
            cairo_restore(a);
        }
    };
    Art small(600, 300), half(420, 460);  // first to learn how far hat, horns and weapon reach
    draw(small, 300, 1);
    Spot moved;
    const Art tight = small.trimmed(0, &moved);
    // How far the figure reaches behind and before its axis, which was drawn at 300. `room` is the
    // width of 420 less a margin of 4 on each side.
    const double back = moved.x + 300, front = tight.width() - back, room = 412;
    // Fills the height within 1.9 to 3, then gives way to the width, but never below 1.75. A
    // figure 180 high and 160 wide gets 2.51; one 250 wide would need 1.65, gets 1.75 and is then
    // wider than the room.
    const double scale = std::max(1.75, std::min(std::clamp(452.0 / tight.height(), 1.9, 3.0), room / tight.width()));
    // A weapon is never cut; of what is wider still, the wings or the cape behind give way.
    const double middle = std::min(std::max(half.width() * 0.47, back * scale + 4), half.width() - 4 - front * scale);
    half.pen = 0.85;
    draw(half, middle, scale);
    return half;
}

Art heroIcon(const Figure& f) {
    Art a(94, 94);
    const Ink i = colour::kind[f.kind];
    // Everything inside is cut to the rounded tile, so rays and head may run over its edge.
    a.box(2, 2, 90, 90, 16).inside([&] {
        a.box(0, 0, 94, 94).fillDown(lighter(i, 0.45), darker(i, 0.3));
        // A point 110 away from the rays' centre; the farthest corner of the tile is about 76
        // away, so the rays' outer ends never show.
        const auto ray = [](double t) { return Spot{47 + 110 * std::cos(t), 60 + 110 * std::sin(t)}; };
        // Ten rays, a tenth of a circle (0.628) apart and 0.3 wide, so light and plain stripes are
        // nearly equal.
        for (int k = 0; k < 10; ++k)
            a.lines({{47, 60}, ray(k * 0.628), ray(k * 0.628 + 0.3)}).fill(Ink(0xFFFFFF, 0.13));
        const bool bare = f.hat == Hat::none && f.hairStyle == Hair::none;  // without hat or hair: fill the tile
        a.at(f.face == Face::dragon ? 36 : 45, 92, 0, bare ? 0.94 : 0.82, [&] { drawHead(a, f); });
    });
    return a;
}
