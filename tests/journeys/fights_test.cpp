// Fights for the gallery, ten moments in a picture: the last one on each ground, and the great skill of each hero and monster.
// Run it with PICTURES=folder and look at them; with ONLY=skill_1019 that one alone.
#include "engine/host/view.h"
#include "engine/paint/picture_file.h"
#include "tests/scene/Fight.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

using StageRow = tab_checkpoints_sysDataStruct;

// With a caster, everybody else stands still.
void enter(Fight& fight, StageRow stage, int caster) {
    // The row came by value, so the caller's copy keeps its own id. Each fight is stored and
    // entered under 499999, so the store has to come before the enter.
    stage.id = 499999;
    stage.checkpoint_story_trigger_type = "-1";
    // Cuts the name after its first ".png", which it must contain: "a.png,b" becomes "a.png".
    stage.checkpoint_resource.resize(stage.checkpoint_resource.find(".png") + 4);
    tables().checkpoints_sys.store(stage);
    const bool isHero = caster && caster < 1500;
    std::vector<int> team{1002, 1001, 1004, 1005, 1018};
    // A hero who is in the usual team already gives his place to 1011 before he goes to the front,
    // or he would be there twice: 1004 gives 1004, 1001, 1011, 1005, 1018.
    std::ranges::replace(team, caster, 1011);
    if (isHero) team[0] = caster;
    int level = 60;  // the monsters'
    // Skips four numbers and takes the fifth of the first monster as the level for the player's
    // team too; without one, 60 stays.
    std::sscanf(stage.checkpoint_monsters.c_str(), "%*d,%*d,%*d,%*d,%d", &level);
    fight.own(team, level);
    fight.enter(stage.id, StageWar);
    if (!caster) return;
    fight.player.wait(3);
    const Units own = fight.war->getOurHeroVector(), enemies = fight.war->getEnemyHeroVector();
    // The first place on the caster's side must be filled, while the loop below passes over empty
    // ones.
    BaseSprite& unit = isHero ? *own[0] : *enemies[0];
    for (const Units& side : {own, enemies})
        for (BaseSprite* one : side)
            if (one) one->m_isHold = one != &unit;
    fight.player.wait(2);
    unit.m_angerBar->addAngerWithNewHandFull();
    unit.playSkill(true);
}

void film(Fight& fight, float every, const std::string& file) {
    constexpr int rows = 2, columns = 5;
    Pixels frame, all;
    for (int i = 0; i < rows * columns; ++i) {
        fight.player.wait(every);
        view().paint(frame);
        // The size of the sheet is known only when the first frame is painted, and later frames
        // must be as large. Frame i = 6 goes to the second row, second column.
        if (i == 0) all = Pixels(frame.width * columns, frame.height * rows);
        for (int y = 0; y < frame.height; ++y)
            std::copy_n(frame.row(y), frame.width, all.row(i / columns * frame.height + y) + i % columns * frame.width);
    }
    EXPECT_TRUE(writePng(all, file));
}

TEST(Fights, LeavePictures) {
    const char *const to = std::getenv("PICTURES"), *const only = std::getenv("ONLY");
    if (!to) return;
    std::filesystem::create_directories(to + std::string("/gallery"));
    for (const int width : {576, 720}) {
        Fight fight(1, {float(width) / 2, 640});
        // A plain fight is filmed for ten seconds, a skill for two and a half. The name is checked
        // first, so a fight that is not wanted is never entered.
        const auto show = [&](const std::string& name, const StageRow& stage, int caster = 0) {
            if (only && !name.starts_with(only)) return;
            enter(fight, stage, caster);
            film(fight, caster ? 0.25f : 1, formatted("%s/gallery/%s_%d.png", to, name, width));
        };
        std::map<std::string, StageRow> last;
        for (const int id : tables().checkpoints_sys.ids()) {
            StageRow stage = tables().getConfigtab_checkpoints_sysDataST(id);
            if (stage.checkpoint_type != NormalStage) continue;
            for (const std::string& wave : {stage.checkpoint_monsters2, stage.checkpoint_monsters3})
                if (!wave.empty()) stage.checkpoint_monsters = wave;
            // The key is the ground's name up to its first dot; a later stage on that ground
            // replaces the earlier one, so the order of ids() decides which is kept.
            last[stage.checkpoint_resource.substr(0, stage.checkpoint_resource.find('.'))] = stage;
        }
        for (const auto& [ground, stage] : last) show(ground, stage);
        for (const int card : tables().card_attribute_sys.ids()) {
            if (tables().getConfigtab_card_attribute_sysDataST(card).hero_skill_id1 < 0) continue;
            StageRow stage = last.begin()->second;
            // A monster that casts comes first in the list, where enter looks for it; for a hero
            // 1514 takes that place. The fifth number, 60, is also the one that enter reads as the
            // level.
            stage.checkpoint_monsters = formatted("%d,0,5,1,60,1,1;1501,0,5,1,60,2,1;1507,0,5,1,60,3,1;1505,0,5,1,60,4,1",
                                                  card < 1500 ? 1514 : card);
            show("skill_" + std::to_string(card), stage, card);
        }
    }
}

}  // namespace
