/*
 * Shows the ranking of one of three modes. m_number picks the entry of kinds that gives the
 * request, the titles and the direction of sorting. init registers the reply before it asks, and
 * initListView then sorts the roles, sizes the scroll area and has showRow fill each row.
 */
#include "screens/pvp/UICompRanking.h"

#include "state/Shorthand.h"

#include <algorithm>

using namespace client_protocol;

// The entries must stand in the order of the enum Kind, because m_number is their index.
static const struct {
    int command, title, subtitle;  // 0: as the layout has them
    bool highestFirst;
} kinds[] = {{CP_RANK_ARENA, 0, 0, false},
             {CP_RANK_WORLDBOSS, 10042, 10043, true},
             {CP_RANK_DEVIL, 10044, 10045, true}};

bool UICompRanking::init() {
    if (!openLayout("CompRanking")) return false;
    closeOn("buttonClose", closeSound);
    follow("slider", "ScrollView_22_0");
    m_rows.takePattern(at("fixed1_0"));
    // A number outside the modes leaves the screen open with an empty list and sends no request.
    if (m_number < Arena || m_number > Throne) return true;

    const auto& kind = kinds[m_number];
    if (kind.title) at("Label_9").setText(words(kind.title));
    if (kind.subtitle) at("text2_5").setText(words(kind.subtitle));
    reply<Cmd::Simple_ArenaRole_List>(kind.command, "client_protocol::CP_RANK_ARENA:%s",
                                      [this](const auto& list) { initListView(list); });
    load();
    return true;
}

void UICompRanking::load() {
    if (m_number >= Arena && m_number <= Throne) ask(kinds[m_number].command);
}

void UICompRanking::initListView(const Cmd::Simple_ArenaRole_List& list) {
    constexpr float gap = 5;
    std::vector<Cmd::Simple_ArenaRole> roles(list.list().begin(), list.list().end());
    const int sign = kinds[m_number].highestFirst ? -1 : 1;
    // The sign turns one ascending sort into either order: with -1, ranks 5 and 9 compare as -5
    // and -9, so 9 comes first. Equal ranks keep the order in which the server sent them.
    std::ranges::stable_sort(roles, {}, [sign](const auto& role) { return sign * role.rank(); });

    auto& view = at<ScrollArea>("ScrollView_22_0");
    const Size row = m_rows.pattern().size();
    view.setInnerSize({row.width, float(roles.size()) * (row.height + gap)});
    // The rows are placed downwards from the top edge. The height is read back from the view, so
    // they hang from the size it really has.
    const float top = view.innerSize().height - row.height / 2;
    m_rows.fill(view, roles, [&](Widget& widget, const Cmd::Simple_ArenaRole& role, int i) {
        widget.position = {row.width / 2, top - float(i) * (row.height + gap)};
        showRow(widget, role, i);
    });
    at("slider").percent = 0;
}

void UICompRanking::showRow(Widget& row, const Cmd::Simple_ArenaRole& role, int index) {
    Widget& badge = row.at("Image_37");
    // Index 0 keeps the picture of the pattern, and the next two get icon_pm2 and icon_pm3. From
    // index 3 on, a number takes the place of the badge.
    if (index == 1 || index == 2) badge.setPicture(formatted("icon_pm%d.png", index + 1));
    if (index > 2) {
        badge.visible = false;
        auto& place = make<Text>(std::to_string(index + 1), 30, "ui/gold.fnt");
        place.position = badge.position;
        row.add(place);
    }
    const bool known = role.figure() > 12399;
    row.at("Image_13").setPicture(known ? QvCommon::getIconStr(role.figure()) : "1101_touxiang.png");
    row.at("txt_clip_0").setText(role.mclv());
    row.at("text_flgure_0").setText(role.ftcapacity());

    const bool hasScore = m_number == WorldBoss;
    row.at("text1_0").visible = row.at("text_flgure").visible = hasScore;
    row.at("text_flgure").setText(role.rank());
    std::string title;
    // For this mode rank() is the row of a reward table, whose name is put before the player's. At
    // 0 no row is looked up and a fixed word is used.
    if (m_number == Throne)
        title = role.rank() ? tables().getConfigtab_reward_rank_sysDataST(role.rank()).name_limit + ":" : words(10046);
    row.at("text_name").setText(title + role.rolename());
}
