// The tab where a worn piece becomes the next better one.
#include "app/TableTypeUtil.h"
#include "engine/sound.h"
#include "net/client_protocol.h"
#include "screens/items/UIHeroEquipIntensify.h"
#include "state/Shorthand.h"
#include "ui/NewHandManger.h"

#include <algorithm>

using namespace client_protocol;

namespace {

// These belong to two different numbers and must not be merged: bestQuality is compared with
// equip_quality of the table row, calledBest with the quality that the account holds for the
// piece.
constexpr int bestQuality = 8, calledBest = 14;

// What a piece gives at a level; empty: nothing of that kind.
std::string valueOf(int attribute, const tab_equipbase_sysDataStruct& row, int level) {
    // The pair is a base and a growth per level, and the sum is cut to a whole number: "12" and
    // "1.5" at level 3 make 16.5, shown as 16.
    const auto pair = rules::attributeOf(row, attribute);
    if (pair.size() != 2) return "";
    return std::to_string(int(float(std::atof(pair[0].c_str()) + std::atof(pair[1].c_str()) * level)));
}

}  // namespace

void UIHeroEquipIntensify::listenToAdvancing() {
    press("Button_sj_0", [this] { qualityUpEquipWithEquipNetID(worn(m_nowselectEquip)); });
    compare<Cmd::BuItem>(CP_QUALITY_ITEM, "advanced:\n%s", [this](const auto&) {
        // The configuration id has to be read before applyReply changes the account. The result
        // screen gets this old id together with the id of the piece itself, and so can show both
        // states.
        const int id = asked().tid(), before = account().getItemDataWithIntID(id).m_configId;
        applyReply();
        initUIForHero(m_heroId);
        QvCommon::GotoAssignUi("UIHeroAscendingOK", dataOf({std::to_string(before), std::to_string(id)}), this);
        Sound::play("sound/soundWeaponUp.wav");
        // Step 8829 is the one that has the player press the advance button, so the guide goes on
        // from here after a pause.
        if (NewHandManger::sharedNewHandManger()->m_tid == 8829) after(1, {"guide", [this] { showNewHandUI(); }});
    });
}

// Sets the piece in the chosen place beside its successor, which equip_next_id of its row names;
// the place must hold a piece. At the best quality there is no successor to show: the right side,
// the price and the needs are hidden, no materials are listed, and the lines carry present values
// only.
void UIHeroEquipIntensify::initShenJieUI() {
    const Piece piece = pieceOf(worn(m_nowselectEquip));
    const auto next = tables().getConfigtab_equipbase_sysDataST(piece.row.equip_next_id);
    const bool isBest = piece.row.equip_quality >= bestQuality;
    const int level = piece.shownLevel;
    Widget& panel = at("Panel_sj");
    const std::string levelText = "LV" + std::to_string(level);
    showPiece(panel.at("panel_equip_old"), piece.row.id, levelText);
    for (const char* part : {"panel_equip_new", "panel_money", "Image_arrow", "text_need", "txt_1val_0", "text_material"})
        panel.at(part).visible = !isBest;
    panel.at("txt_name").setText(isBest ? piece.row.equip_name : words(10163) + next.equip_name);
    panel.at("txt_1val_0").setText("%d/%d", level, piece.row.equip_advance_level_require);
    showMaterials(isBest ? "" : piece.row.equip_advance_material);

    const auto quality = [](const tab_equipbase_sysDataStruct& row) { return TableTypeUtil::getQualityStringName(row.equip_quality); };
    const std::string present = piece.data.quality >= calledBest ? words(10162) : quality(piece.row);
    std::vector<Line> lines{{"", present, isBest ? "" : quality(next)}};
    for (const int kind : piece.data.values.kinds)
        lines.push_back({TableTypeUtil::getEquipType(kind), valueOf(kind, piece.row, level), isBest ? "" : valueOf(kind, next, level)});
    fillLines(m_advanceLines, panel, lines);
    // The first line is the quality, and it can be coloured only once fillLines has made it. Its
    // name was passed as empty, so the text of the pattern stays.
    m_advanceLines[0].at("txt_1val").colour = TableTypeUtil::getQualitColor(piece.row.equip_quality);
    m_advanceLines[0].at("txt_10val").colour = TableTypeUtil::getQualitColor(next.equip_quality);
    if (isBest) return;
    showPiece(panel.at("panel_equip_new"), next.id, levelText);
    panel.at("txt_4val").setText(piece.row.equip_advance_gola_expend);
}

// m_isEnough and m_materials run in parallel: entry i tells whether the material in cell i is
// covered. isEquipCanQualityUp relies on that, so the two are always rebuilt together.
void UIHeroEquipIntensify::showMaterials(const std::string& needs) {
    m_isEnough.clear();
    m_materials.fill(at("Panel_sj"), rules::pairsOf(needs), [this](Widget& cell, const rules::Pair& need, int i) {
        const int owned = account().countOf(need.id);
        m_isEnough.push_back(owned >= need.count);
        // Five cells to a row, counted from the pattern's place: i = 6 moves 108 to the right and
        // 130 down.
        cell.position += Point{108 * float(i % 5), -130 * float(i / 5)};
        TableTypeUtil::showGoods(cell.at("image_icon"), cell.at("btn_fram"), need.id);
        cell.at("txt_have").setText(owned);
        cell.at("txt_need").setText("/%d", need.count);
        cell.at("btn_fram").tag = need.id;
        press(cell.at("btn_fram"), [this](Widget& sender) {
            QvCommon::GotoAssignUi("UIWarehouseC01", dataOf(sender.tag), this);
        });
    });
}

// What is missing blinks.
bool UIHeroEquipIntensify::isEquipCanQualityUp() {
    for (size_t i = 0; i < m_isEnough.size(); ++i)
        if (!m_isEnough[i]) m_materials[int(i)].at("btn_fram").run(opacityTo(0, 0.2f), delay(0.1f), opacityTo(255, 0.2f));
    // With no materials required the list is empty, the count is 0 and the answer is true.
    return std::ranges::count(m_isEnough, false) == 0;
}

// The first obstacle found is the only one reported, and nothing is sent then. The materials are
// checked ahead of level and gold, so missing ones blink even when the level is too low as well.
// The server is asked only when all four conditions hold.
void UIHeroEquipIntensify::qualityUpEquipWithEquipNetID(int id) {
    if (id < 1) return toast(words(10173));
    const Piece piece = pieceOf(id);
    if (!isEquipCanQualityUp()) return toast(words(10158));
    if (piece.data.level < piece.row.equip_advance_level_require) return toast(words(10174));
    if (account().m_gold < piece.row.equip_advance_gola_expend) return missGold();
    ask(CP_QUALITY_ITEM, id);
}
