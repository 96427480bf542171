// Tasks, activities and the calendar.
#include "Output.h"
#include "Sheet.h"

static std::string orNone(const std::string& text) { return text.empty() ? "-1" : text; }

void makeGoals() {
    std::vector<tab_task_sysDataStruct> tasks;
    for (const Line& from : sheet("tasks")) {
        tab_task_sysDataStruct task;
        task.id = from.number("id");
        task.task_name = from.text("name");
        task.task_description = from.text("words");
        // One column decides two things: any value makes the type 0 and is also the integral
        // reward below, while "-" gives type 4 and a reward of 0.
        task.task_type = from.has("daily") ? 0 : 4;
        task.start_condition = from.number("start");
        task.task_postpose_id = orNone(from.text("after"));
        task.task_complete_type = from.number("kind");
        task.task_complete_condition = from.number("condition");
        task.task_complete_condition_num = from.number("target");
        task.task_item_reward = orNone(from.text("items"));
        task.task_gold_reward = from.number("gold");
        task.task_diamond_reward = from.number("diamonds");
        task.task_energy_reward = from.number("energy");
        task.task_equip_reward = "-1";
        task.task_exp_reward = from.number("exp");
        task.task_skip = orNone(from.text("leads"));
        task.task_integral_reward = from.number("daily");
        task.task_icon = "icon_" + from.text("icon") + ".png";
        tasks.push_back(task);
    }
    write("task_sys", tasks);

    std::vector<tab_task_integral_reward_dataDataStruct> chests;
    const char* const inside[] = {"100101,3", "100107,2;100110,2000", "104001,2;104011,2", "100102,3;100107,30;100109,10",
                                  "100103,1;100107,30;100109,30"};
    // The thresholds are 20, 40, 60, 80 and 100, one for each text in inside.
    for (int i = 0; i < 5; ++i) chests.push_back({14000 + i, 20 * (i + 1), inside[i]});
    write("task_integral_reward_data", chests);

    std::vector<tab_activity_manage_sysDataStruct> activities;
    std::vector<tab_activity_data_sysDataStruct> goals;
    for (const Line& from : sheet("activities")) {
        tab_activity_manage_sysDataStruct activity;
        activity.id = from.number("id");
        activity.activity_icon = "icon_" + from.text("icon") + ".png";
        activity.activity_title_ico = "activity_" + from.text("id") + ".png";
        activity.activity_type = from.number("kind");
        activity.activity_name = from.text("name");
        activity.activity_details = from.text("words");
        activity.bubbling_txt = from.text("note");
        activity.activity_envoy_icon = activity.activity_open_time = activity.activity_end_time = "-1";
        activity.is_open = activity.activity_type != 8 && activity.activity_type != 13;  // half prices have their day of the week
        activities.push_back(activity);

        // The cell reads "words:target=reward/target=reward". Both the colon and each "=" must be
        // there, since the parts are taken by index without a check.
        const auto text = split(from.text("goals"), ':');
        for (const std::string& goal : split(text[1], '/')) {
            const auto parts = split(goal, '=');
            const int target = std::stoi(parts[0]);
            // Target 10300 leaves 300 after the remainder, and 300 / 100 tells place 3; 11900
            // tells 19.
            const int told = activity.activity_type == 4 ? target % 10000 / 100 : target;  // of a throne: its place
            std::string words = text[0];
            // Only the first capital N gives way to the number; words without one stay as they
            // are.
            if (const size_t at = words.find('N'); at != std::string::npos) words.replace(at, 1, std::to_string(told));
            // Ids count on through all activities from 12700, so a goal put in the middle of the
            // sheet shifts the ids of those after it.
            goals.push_back({12700 + int(goals.size()), activity.id, words, target, parts[1]});
        }
    }
    write("activity_manage_sys", activities);
    write("activity_data_sys", goals);

    const int gold[] = {2000, 3000, 0, 4000, 5000, 6000, 7000, 8000, 9000, 10000, 20000};  // the calendar shows "2千", "1万"
    std::vector<tab_sign_data_sysDataStruct> days;
    // Three rounds of 31 days; i / 31 picks the hero of the round.
    for (int i = 0; i < 93; ++i) {
        const int day = i % 31 + 1, heroes[] = {1005, 1013, 1006};
        tab_sign_data_sysDataStruct row;
        row.id = 610100 + i;
        row.sign_days = day;
        row.item_reward_id = -1;
        row.vip_multiple = 1;
        // Day 7 must be tested first, as 7 % 3 is 1 and it would otherwise get gold; that is why
        // gold[2] is 0. Day 4 takes gold[1], 3000, and day 31 gold[10], 20000. Days that 3 divides
        // give two items: odd ones 100102, even ones 104001 to 104003, so day 12 gives 104002.
        if (day == 7) row.item_reward_id = 101000 + heroes[i / 31], row.item_num = 1;
        else if (day % 3 == 1) row.gold_reward = gold[day / 3];
        else if (day % 3 == 2) row.diamond_reward = 10 + day;
        else row.item_reward_id = day % 2 ? 100102 : 104001 + day / 12, row.item_num = 2;
        // Every fifth day doubles from a VIP level that grows with the day: 1 on day 5, 2 on days
        // 10 and 15, 4 on day 30.
        if (day % 5 == 0) row.vip_level = 1 + day / 10, row.vip_multiple = 2;
        days.push_back(row);
    }
    write("sign_data_sys", days);
}
