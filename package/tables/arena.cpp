// Rewards of the arena and the titles of the throne.
#include "Output.h"

#include <string>

const char* const throneTitles[19] = {"见习骑士", "骑士", "大骑士", "男爵", "大男爵", "子爵", "大子爵", "伯爵", "大伯爵", "侯爵",
                                    "大侯爵", "公爵", "大公爵", "亲王", "大亲王", "魔将", "大魔将", "副魔王", "魔王"};

void makeArena() {
    const int limits[] = {1,  2,   3,   4,   5,   6,   8,   10,  15,  20,  30,   40,   50,   70,
                          100, 150, 200, 300, 400, 500, 700, 1000, 1500, 2000, 3000, 5000, 10000, 2000000000};
    std::vector<tab_pvp_rank_sysDataStruct> bands;
    // Each band begins one past the limit before it: 8 and 10 give places 9 to 10. The last limit
    // still fits an int and takes in everyone below 10000. The 28 must match the number of limits.
    for (int i = 0; i < 28; ++i) {
        // Falls from 28 to 1, so the first band gets 28000 and the last 1000.
        const int worth = 28 - i;
        bands.push_back({240000 + i, i ? limits[i - 1] + 1 : 1, limits[i], i < 10 ? "104003," + std::to_string(1 + worth / 10) : "-1",
                         1000 * worth, 20 * worth, i < 20 ? 10 * worth : 0});
    }
    write("pvp_rank_sys", bands);
    write("pvp_times", std::vector<tab_pvp_timesDataStruct>{{241000, 5, 600, 50}});
    write("pvprobat_data", std::vector<tab_pvprobat_dataDataStruct>{{1, 12400, 10, "训练营", "1001,1002,1004,1005,1018", 900}});

    std::vector<tab_reward_rank_sysDataStruct> thrones;
    // Ids run from 10100 to 11900 in steps of 100, in the order of the titles; the goals of
    // activities get the place back from such numbers.
    for (int i = 0; i < 19; ++i) thrones.push_back({10100 + 100 * i, throneTitles[i], 5000 + 2000 * i, 10 + 5 * i, 50});
    write("reward_rank_sys", thrones);
}
