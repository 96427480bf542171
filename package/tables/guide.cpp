// What opens when, the lessons of the guide and the conversations.
#include "Output.h"
#include "Sheet.h"

// Turns three sheets and one fixed row into the tables of openings, guide steps and conversations.
// Openings are copied column by column; lessons and stories also take a name from the heroes
// sheet, so a speaker who is not listed there stops the run. The stories fill two tables at once:
// the spoken lines, and for each story the first and last id of its lines.
void makeGuide() {
    const auto heroes = sheetBy("heroes", "id");
    std::vector<tab_system_open_sysDataStruct> openings;
    for (const Line& from : sheet("openings"))
        openings.push_back({from.number("id"), from.number("type"), from.number("at"), from.text("name"), from.number("first"),
                            from.number("last")});
    write("system_open_sys", openings);

    std::vector<tab_pupilguide_dataDataStruct> lessons;
    for (const Line& from : sheet("lessons")) {
        tab_pupilguide_dataDataStruct step;
        step.id = from.number("id");
        step.guide_trigger_data = from.number("points");
        step.guide_operate_type = from.number("ends");
        step.guide_dialogue = from.text("says");
        // A named speaker sets the flag. Without one the step falls back to 1005, so that hero
        // must stay in the sheet.
        step.left_or_right = from.has("who");
        const std::string who = from.has("who") ? from.text("who") : "1005";
        step.guide_half_icon = "half_" + who + ".png";
        step.guide_npc_name = heroes.at(who).text("name");
        lessons.push_back(step);
    }
    write("pupilguide_data", lessons);

    write("pupilguide_combat_darta",
          std::vector<tab_pupilguide_combat_dartaDataStruct>{
              {1, "map_0302.png", "1002,0,5,2,40,1,1;1001,0,5,2,40,2,1;1005,0,5,2,40,3,1;1004,0,5,2,40,4,1;1018,0,5,2,40,5,1",
               "1501,0,2,0,20,1,1;1505,0,2,0,20,2,1;1507,0,2,0,20,3,1;1508,0,2,0,20,4,1;1514,0,2,0,20,5,1", "warBgmusic.mp3",
               "1506,1,5,4,100,5,1", "world_boss_bgm.mp3"}});

    std::vector<tab_synopsis_allocationDataStruct> stories;
    std::vector<tab_synopsis_dataDataStruct> lines;
    for (const Line& from : sheet("stories")) {
        // The count of lines runs on over all stories: two lines of story 8200 get 9001 and 9002,
        // then the first of 8201 gets 9001 + 10 + 2 = 9013.
        const int story = from.number("story"), id = 9001 + (story - 8200) * 10 + int(lines.size());
        // The rows of a story must stand together; one that came back later would get a second
        // entry with the same id.
        if (stories.empty() || stories.back().id != story) stories.push_back({story, id, id});
        stories.back().dialogue_end_id = id;
        tab_synopsis_dataDataStruct line;
        line.id = id;
        line.synopsis_trigger_type = from.number("when");
        line.dialogue_data = from.text("says");
        line.left_or_right = from.text("side") == "right";
        const bool best = !from.has("who");
        line.hero_half_icon = best ? "-1" : "half_" + from.text("who") + ".png";
        line.dialogue_npc_name = best ? "-1" : heroes.at(from.text("who")).text("name");
        lines.push_back(line);
    }
    write("synopsis_allocation", stories);
    write("synopsis_data", lines);
}
