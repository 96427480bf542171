// Movements and their events. A missing event leaves a unit standing for good, or a screen that cannot be closed.
#include "Package.h"

#include <fstream>
#include <nlohmann/json.hpp>

namespace {

struct Movement {
    bool loops = false;
    std::vector<std::string> events;  // those that playing it reaches
};
// The map sorts by name, so the movement that comes first in the file has to be remembered
// separately.
struct Set {
    std::string first;  // movement number 0
    std::map<std::string, Movement> movements;
};

// Parsing throws nothing: a missing or damaged file gives a value that is no object, which fails
// the check and returns an empty set. The test then goes on to the next file.
Set read(const std::string& path) {
    Set set;
    const auto all = nlohmann::json::parse(std::ifstream(std::string(PACKAGE_FOLDER) + "/" + path + ".ExportJson"),
        nullptr, false);
    EXPECT_TRUE(all.is_object()) << path;
    if (!all.is_object()) return set;
    EXPECT_TRUE(all["size"][0] > 0 && all["size"][1] > 0) << path;
    for (const auto& one : all["movements"]) {
        const std::string name = one["name"];
        if (set.movements.empty()) set.first = name;
        Movement& movement = set.movements[name];
        movement.loops = one["loop"];
        EXPECT_GT(one["length"], 0) << path << ' ' << name;
        // An event is its position and its name. One that lies behind the end is never reached and
        // therefore left out: with a length of 20, an event at 25 counts as missing.
        for (const auto& event : one["events"])
            if (event[0] <= one["length"]) movement.events.push_back(event[1]);
    }
    return set;
}

using Events = std::vector<std::string>;

// Compares all events in their order, so one too many fails as well as a missing one. The ASSERT
// leaves only this function, and the caller goes on with its other movements.
void expectMovement(const std::string& path, const Set& set, const std::string& name, const Events& events,
    bool loops = false) {
    const auto found = set.movements.find(name);
    ASSERT_NE(found, set.movements.end()) << path << " has no " << name;
    EXPECT_EQ(found->second.loops, loops) << path << ' ' << name;
    EXPECT_EQ(found->second.events, events) << path << ' ' << name;
}

using Figures = Package;
const Events blow{"attackStart", "attackEnd"};

TEST_F(Figures, EveryCardCanFightAndDie) {
    // Collected before the cards are checked, because a body may have to play the attacks that
    // belong to other cards.
    std::set<std::string> bodyAttacks;  // of units that fight on in another body
    for (const auto& card : rowsOf(tables.card_attribute_sys))
        if (const int skill = card.hero_skill_id7; skill > 0)
            bodyAttacks.insert(tables.skill_visual_effect.row(skill).skill_animation_resource);
    // For effects of type 43 skill_base_damage holds the id of a card and no damage; below it is
    // compared with card.id.
    std::set<int> bodies;
    for (const auto& effect : rowsOf(tables.skill_effect))
        if (effect.skill_effect_type == 43) bodies.insert(effect.skill_base_damage);

    for (const auto& card : rowsOf(tables.card_attribute_sys)) {
        const std::string id = std::to_string(card.hero_resources), path = "sprite/" + id + "/" + id;
        const Set set = read(path);
        // The first movement in the file has to be "Stand", not just any one of that name further
        // down.
        EXPECT_EQ(set.first, "Stand") << path;
        expectMovement(path, set, "Stand", {}, true), expectMovement(path, set, "Character", {}, true);
        // Card 1506 is left out because its "Run" carries events, as the last check of this test
        // demands, while the others must have none.
        if (card.id != 1506) {
            expectMovement(path, set, "Run", {}, true), expectMovement(path, set, "Walk", {}, true);
            expectMovement(path, set, "Hited", {"hitedEnd"});
        }
        expectMovement(path, set, "Magic01", {"playEnd", "magic01End"});
        expectMovement(path, set, "Die", {"dieEnd"});
        // A set, since several skills may share one animation. The name "-1" stands for none and
        // is skipped below.
        std::set<std::string> attacks = bodies.contains(card.id) ? bodyAttacks : std::set<std::string>();
        for (const int skill : {card.hero_skill_id2, card.hero_skill_id3, card.hero_skill_id4})
            if (skill > 0) attacks.insert(tables.skill_visual_effect.row(skill).skill_animation_resource);
        for (const std::string& attack : attacks)
            if (attack != "-1") expectMovement(path, set, attack, blow);
    }
    EXPECT_FALSE(read("sprite/1506/1506").movements["Run"].events.empty()) << "the large boss walks without a sound";
}

TEST_F(Figures, SkillsLandAndLeave) {
    // Folder and file have the same name: "x" in skillsjtx is read from skill/skillsjtx/x/x.
    const auto lands = [](const std::string& folder, const std::string& name) {
        const std::string path = "skill/" + folder + "/" + name + "/" + name;
        expectMovement(path, read(path), "play", blow);
    };
    // Checks only that "play" exists and hands the set back, so that the caller can look at
    // further movements of the same file.
    const auto flies = [](const std::string& name) {
        const std::string path = "skill/skillbullet/" + name + "/" + name;
        const Set set = read(path);
        EXPECT_TRUE(set.movements.contains("play")) << path;
        return set;
    };
    for (const auto& skill : rowsOf(tables.skill_visual_effect)) {
        SCOPED_TRACE(skill.id);
        // Names shorter than three characters, "-1" among them, mean that there is no picture.
        if (skill.skill_hit_resource.size() >= 3) lands("skillsjtx", skill.skill_hit_resource);
        const std::string& field = skill.skill_middle;
        const std::string path = "skill/skillmiddle/" + field + "/" + field;
        // The skills named here have a course of their own, so the usual single start and end
        // would not fit them.
        if (skill.id == 201019) {  // three strikes in each of its two passes
            expectMovement(path, read(path), "play", {"attackStart", "attackStart", "attackStart", "attackEnd"});
        } else if (skill.id == 203027) {
            // Two movements in place of "play", of which only the second loops.
            expectMovement(path, read(path), "play01", blow), expectMovement(path, read(path), "play02", blow, true);
        } else if (field != "-1") {
            lands("skillmiddle", field);
        }
        const auto flight = tables.skill_trajectory.row(skill.track_id);
        // Without a track nothing flies, and only tracks of sub type 0 have their bullet checked
        // here.
        if (skill.track_id < 1 || flight.track_sub_type != 0) continue;
        Set set = flies(flight.bullet_texture);
        if (skill.id == 201517) {
            // If "play2" were missing, the brackets would add an empty movement, and the
            // comparison of events would fail as it should.
            EXPECT_EQ(set.movements["play2"].events, Events{"attackStart"});
        }
        if (skill.id == 203004 || skill.id == 202013) {
            EXPECT_TRUE(set.movements.contains("play2"));
        }
    }
    for (const auto& effect : rowsOf(tables.skill_effect)) {
        const std::string& name = effect.specil_effect_resource;
        if (effect.skill_effect_type == 41 || name == "-1") continue;
        // The name has to be long enough to be loaded at all, so a shorter one is a mistake in the
        // table even if its file exists.
        EXPECT_GE(name.size(), 5u) << name << " is never loaded";
        const std::string path = "skill/skillbuff/" + name + "/" + name;
        // These effects loop. Type 44 has to report "attackStart" on its way, while all others
        // must report nothing.
        expectMovement(path, read(path), "play", effect.skill_effect_type == 44 ? Events{"attackStart"} : Events(),
            true);
    }
}

// Skills whose course needs a picture on the field, something that flies, or a picture on whom they hit.
TEST_F(Figures, ScriptedSkillsHaveWhatTheirScriptPlays) {
    const auto skill = [this](int id) { return tables.skill_visual_effect.row(id); };
    // A track number above 0 is what makes something fly; the bullet itself is checked in the test
    // before.
    for (const int id : {200507, 200531, 201004, 201013, 201023, 201027, 201029, 201514, 201517, 202010, 202013,
        202019, 202027,
                         202029, 203001, 203004, 203005, 203030})
        EXPECT_GT(skill(id).track_id, 0) << id;
    // Three characters are the least that counts as a name, which rules out "-1".
    for (const int id : {201008, 201009, 201017, 201019, 201024, 201027, 201028, 201030, 202023, 202027, 202029,
        203024, 203027, 203030})
        EXPECT_GE(skill(id).skill_middle.size(), 3u) << id;
    for (const int id : {201004, 201517, 201530, 202531}) EXPECT_GE(skill(id).skill_hit_resource.size(), 3u) << id;
}

TEST_F(Figures, EffectsThatTheGameWaitsFor) {
    // An empty movement name means the first one in the file, whatever it is called. Empty events
    // mean that there must be none.
    struct Wait {
        const char *folder, *name, *movement;
        Events events;
        bool loops;
    };
    for (const auto& [folder, name, movement, events, loops] : std::vector<Wait>{
             {"ui/tx", "tx_faguang", "play2", {"playEnd"}, false},
             {"ui/tx", "tx_guangquandj", "play", {"attackEnd"}, true},
             {"ui/tx", "tx_zhandoushengli", "play", {"attackEnd"}, false},
             {"ui/tx", "tx_sheshshe", "play", {"attackEnd"}, false},
             {"ui/tx", "tx_xingxing02", "", {"playEnd"}, false},
             {"ui/tx", "tx_chouka", "", {"attackStart"}, false},
             {"ui/tx", "tx_jinengsj", "play", {"playEnd"}, false},
             {"ui/tx", "tx_qianghuachengg", "", {"playEnd"}, false},
             {"ui/tx", "tx_shengxingchenggong", "", {"playEnd"}, false},
             {"ui/tx", "tx_jinjiechenggong", "", {"playEnd"}, false},
             {"ui/tx", "tx_shengjiecgzb", "", {"playEnd"}, false},
             {"ui/tx", "tx_zhandoukaishi", "play", {}, false},
             {"skill/effect", "tx_shifangay", "play", {}, false}}) {
        const std::string path = std::string(folder) + "/" + name + "/" + name;
        const Set set = read(path);
        // The pointer is never null, so looking at its first character is enough to tell an empty
        // name.
        expectMovement(path, set, *movement ? movement : set.first, events, loops);
    }
}

}  // namespace
