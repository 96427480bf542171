/*
 * Fills the result of a fight with the world boss from the account: rank, the damage of this fight
 * and the record, then the card of one player. The button closes the popup and loads the city.
 */
#include "battle/scene/UIShijieBossResult.h"

#include "state/Shorthand.h"

bool UIShijieBossResult::init() {
    if (!openLayout("zhandoujiesu", {.comesBack = false})) return false;
    press("Button_16", [this] {
        close();
        QvCommon::LoadingScene(SceneMainCity, 0, 0, true);
    }, backSound);
    const WorldBossData_ST state = account().getWorldBossData();
    at("text1").setText(state.m_rank);
    at("text2").setText(m_damage);
    at("text3").setText(state.m_damage);
    if (m_damage > state.m_damage) {  // the state still holds the record of before
        at("Label_15").setText(words(10319));
        for (const char* record : {"text1_1", "text3"}) at(record).visible = false;
        for (const char* other : {"text1-00_0", "text2", "text1_01", "text1"}) at(other).position.y -= 24;
    }

    WorldBossResultData_ST shown = account().getWorldBossResultData();
    // Whoever ranks first sees their own card, built from the account with rank 1, in place of the
    // stored one. With an empty name the card stays hidden.
    if (state.m_rank == 1) {
        at("text1_2").setText(words(10320));
        shown = {account().m_uid, account().m_name, account().m_level, account().m_figure, 1, 0};
    }
    for (const char* part : {"Panel_card", "text1_2"}) at(part).visible = !shown.m_roleName.empty();
    at("Image_13").setPicture(QvCommon::getIconStr(shown.m_figure));
    at("text1_1_0").setText(shown.m_roleName);
    at("text1_0").setText(shown.m_rank);
    at("txt_clip_0").setText(shown.m_level);
    return true;
}
