// The tab where a worn piece becomes stronger, level by level.
#include "app/TableTypeUtil.h"
#include "config/rules/Prices.h"
#include "engine/sound.h"
#include "net/client_protocol.h"
#include "screens/items/UIHeroEquipIntensify.h"
#include "state/Shorthand.h"

#include <algorithm>

using namespace client_protocol;

namespace {

bool hasOneKey(int vip) { return vipRow(vip).onekey_strength; }

}  // namespace

// Connects the three ways to strengthen: one level, one piece up to its cap, and the hero's pieces
// in turn. All of them end in strongEquipWithEquipNetID, and the answer to each request is handled
// below.
void UIHeroEquipIntensify::listenToStrengthening() {
    press("btn_qh", [this] { strongEquipWithEquipNetID(worn(m_nowselectEquip), false); });
    press("btn_yjqh", [this] { strengthenToCap(); });
    press("btn_qh_all", [this] {
        // m_nextSlot is also the sign of a running series: below 0 it rests, otherwise it is the
        // next place. A second tap during a series is therefore ignored. m_allHero keeps the
        // series with its hero when the arrows change m_heroId meanwhile.
        if (m_nextSlot >= 0) return;
        m_allHero = m_heroId;
        m_nextSlot = 0;
        scheduleStrenth();
    });
    reply<Cmd::BuItem>(CP_INTENSIFY_ITEM, "strengthened:\n%s", [this](const auto&) {
        // This redraw goes through markTabs, so the screen may change to another tab after the
        // piece has grown.
        initUIForHero(m_heroId);
        playOnce("tx_jinengsj", slotPanel(m_nowselectEquip), {47, 47}, 2);
        playOnce("tx_qianghuachengg", *m_layout, {m_layout->size().width / 2, m_layout->size().height / 2}, 16);
        Sound::play("sound/soundLeveUp.wav");
    });
}

void UIHeroEquipIntensify::initQiangHuaUI() {
    const Piece piece = pieceOf(worn(m_nowselectEquip));
    const int level = piece.shownLevel, cap = piece.row.equip_strength_level_max;
    const bool isFull = level >= cap;
    Widget& panel = at("Panel_qh");
    showPiece(panel.at("panel_equip"), piece.data.configId, "LV" + std::to_string(level));
    panel.at("txt_name").setText(piece.row.equip_name);
    panel.at("txt_story").setText(piece.row.equip_description);

    const auto of = [cap](int at) { return formatted("%d/%d", at, cap); };
    std::vector<Line> lines{{"", isFull ? "max" : of(level), isFull ? "" : of(level + 1)}};
    const EquipVale_ST& values = piece.data.values;
    for (size_t i = 0; i < values.kinds.size(); ++i) {
        // Base plus growth times level: 10 with a growth of 2 shows 16 at level 3 and 18 in the
        // column for the next level.
        const auto at = [&](int level) { return std::to_string(int(float(values.values[i]) + values.growth[i] * float(level))); };
        lines.push_back({TableTypeUtil::getEquipType(values.kinds[i]), at(level), isFull ? "" : at(level + 1)});
    }
    fillLines(m_strengthenLines, panel, lines);
    panel.at("panel_money").visible = !isFull;
    // The price follows the stored level, as the request does, not the shown one, which is at
    // least 1.
    panel.at("txt_4val").setText(rules::strengthenGold(piece.data.level));
}

// --- what is asked for

void UIHeroEquipIntensify::strengthenToCap() {
    const int vip = account().getUserVipLevel();
    if (hasOneKey(vip)) return strongEquipWithEquipNetID(worn(m_nowselectEquip), true);
    // Looks for the lowest higher VIP level that has the right, to name it in the message: a
    // player at 2 reads 5 when 3 and 4 lack it and 5 has it.
    int first = vip + 1;
    while (first < tables().vip_sys.count() && !hasOneKey(first)) ++first;
    toast("VIP" + std::to_string(first) + words(10014));
}

void UIHeroEquipIntensify::strongEquipWithEquipNetID(int id, bool toCap) {
    if (id < 1) return toast(words(10173));
    const Piece piece = pieceOf(id);
    // Two caps apply: top comes from the row of the piece, limit from the account. Each has its
    // own refusal, and the one of the piece is tested first.
    const int level = piece.data.level, top = piece.row.equip_strength_level_max, limit = account().m_equipStrengthLimit;
    if (level >= top) return toast(words(level == 85 ? 10171 : 10172));
    if (level >= limit) return toast(words(10155));
    // Up to the cap means the lower of the two: at level 10 with top 40 and limit 30, the price is
    // asked for up to 30.
    const int price = toCap ? rules::strengthenGold(level, std::min(top, limit)) : rules::strengthenGold(level);
    if (account().m_gold < price) return missGold();
    Cmd::IntensifyItem_Request request;
    request.set_tid(id);
    request.set_type(toCap);
    ask(CP_INTENSIFY_ITEM, request);
}

// One place after the other, without waiting for the answers.
void UIHeroEquipIntensify::scheduleStrenth() {
    // Empty places are passed over before the test for the end, so the last worn piece is not
    // followed by a request for nothing. The method then calls itself again after half a second,
    // even if the piece was refused with a message. With pieces in places 0 and 3 it asks twice,
    // and the third call sets m_nextSlot to -1, which frees the button.
    const auto& equip = account().getHeroDataWithStringID(m_allHero).m_equip;
    while (m_nextSlot < slots && equip[m_nextSlot] < 1) ++m_nextSlot;
    if (m_nextSlot >= slots) {
        m_nextSlot = -1;
        return;
    }
    strongEquipWithEquipNetID(equip[m_nextSlot++], true);
    after(0.5f, &UIHeroEquipIntensify::scheduleStrenth);
}
