// The tab where the hero puts pieces on and takes them off, and where the player learns which stages drop them.
#include "app/TableTypeUtil.h"
#include "config/StrSplit.h"
#include "net/client_protocol.h"
#include "screens/items/UIHeroEquipIntensify.h"
#include "state/Shorthand.h"

#include <algorithm>

using namespace client_protocol;

void UIHeroEquipIntensify::listenToWearing() {
    press("Button_xx", [this] { equipDownWithNumber(m_nowselectEquip); });
    follow("Slider_55_0", "ScrollView_equip");
}

// Shows the spare pieces for the chosen place or, if there are none, the stages that drop one; the
// two lists are never visible together. The sources are cleared on each run because showSources
// only adds to them.
void UIHeroEquipIntensify::initEquipUI() {
    constexpr int columns = 2, visibleRows = 4;
    const auto ids = spares(m_nowselectEquip);
    at("Label_title").setText(words(10164 + m_nowselectEquip));
    auto& list = at<ScrollArea>("ScrollView_equip");
    list.visible = !ids.empty();
    at("ListView_equip").visible = ids.empty();
    m_sources.clear();
    if (ids.empty()) showSources();

    const Size cell{274, 111};
    // Rounds up: 5 pieces need (5 + 1) / 2 = 3 rows. The slider appears from the fifth row on.
    const int rows = (int(ids.size()) + columns - 1) / columns;
    at("Slider_55_0").visible = rows > visibleRows;
    // The inner size comes before the fill, because the items are placed downwards from its
    // height. Item 3 stands in column 1 and row 1: x = 274 * 1.5 = 411, and y is 166.5 below the
    // top.
    list.setInnerSize({list.size().width, cell.height * float(rows)});
    m_candidates.fill(list, ids, [&](Widget& item, int id, int i) {
        item.position = {cell.width * (float(i % columns) + 0.5f), list.innerSize().height - cell.height * (float(i / columns) + 0.5f)};
        showCandidate(item, id);
    });
}

void UIHeroEquipIntensify::showCandidate(Widget& item, int id) {
    const Piece piece = pieceOf(id);
    showPiece(item.at("panel_equip_5_6"), piece.data.configId, "LV" + std::to_string(piece.shownLevel));
    item.at("txt_name").setText(piece.row.equip_name);
    const EquipVale_ST& values = piece.data.values;
    // Only the first attribute is shown; a piece without any gets two blank texts instead of an
    // access to an empty list.
    const bool hasValue = !values.kinds.empty();
    item.at("txt_mainp").setText(hasValue ? TableTypeUtil::getEquipType(values.kinds[0]) : "");
    item.at("txt_val").setText(hasValue ? std::to_string(int(float(values.values[0]) + values.growth[0] * float(piece.shownLevel))) : "");
    if (const int now = worn(m_nowselectEquip); now > 0) {
        const Piece other = pieceOf(now);
        // Quality decides, and the level counts only between equal qualities: quality 5 at level 1
        // beats quality 4 at level 60. With nothing worn the mark is left as it is.
        item.at("Image_up").visible =
            std::pair(piece.data.quality, piece.shownLevel) > std::pair(other.data.quality, other.shownLevel);
    }
    item.tag = id;
    // The worn piece is looked up at the tap, not when the list is built, so the request names
    // what the hero wears at that moment.
    press(item, [this](Widget& sender) { adorn(sender.tag, worn(m_nowselectEquip)); });
}

// The stages that drop the simplest piece for this place.
void UIHeroEquipIntensify::showSources() {
    const int type = tables().getConfigtab_card_attribute_sysDataST(m_heroId).hero_sub_type;
    const auto row = [](int id) { return tables().getConfigtab_equipbase_sysDataST(id); };
    const auto ids = tables().equipbase_sys.ids();
    // Takes the first row, in the order of the ids, that fits the place and the hero's type, has
    // quality 0 and names a source; "-1" means none. If no row fits, the list stays empty.
    const auto found = std::ranges::find_if(ids, [&](int id) {
        const auto piece = row(id);
        return piece.equip_subtype == m_nowselectEquip && piece.equip_type == type && piece.equip_quality == 0 && piece.equip_source != "-1";
    });
    if (found == ids.end()) return;
    for (const std::string& text : StrSplit::split(row(*found).equip_source, ",")) {
        const int id = std::atoi(text.c_str());
        if (id < 400001) continue;  // a building
        // The chapter's name is read from its first stage: 400312 leads to 400312 - 12 + 1 =
        // 400301.
        const auto stage = tables().getConfigtab_checkpoints_sysDataST(id), first = tables().getConfigtab_checkpoints_sysDataST(id - id % 100 + 1);
        Widget& item = m_sources.addTo(at("ListView_equip"));
        item.at("txt_subName").setText(first.chapter_name + "  " + stage.checkpoint_name + "--" + words(10170));
        item.at("txt_mainp").setText(row(*found).equip_name);
        TableTypeUtil::showGoods(item.at("Image_47"), item.at("Image_fram"), *found);
        // Only a stage won with at least one star offers the button that leads there; others show
        // a text in its place.
        const bool isWon = account().getCopyDataWithId(id).m_stars >= 1;
        item.at("btn_zz").visible = isWon;
        item.at("txt_unuse").visible = !isWon;
        item.at("btn_zz").tag = id;
        press(item.at("btn_zz"), [this](Widget& sender) {
            // Stage 400312 is split into chapter 312 / 100 = 3 and number 12.
            const std::string chapter = std::to_string((sender.tag - 400000) / 100);
            // The new screen is given the parent, because this screen closes right after.
            QvCommon::GotoAssignUi("UICopyMain", dataOf({"1", chapter, std::to_string(sender.tag % 100)}), parent());
            close();
        });
    }
}

// up: what is put on, down: what is taken off; 0: nothing.
void UIHeroEquipIntensify::adorn(int up, int down) {
    // Equal ids would change nothing, so no request goes out.
    if (up == down || isWaitingFor(CP_ADORN_HERO)) return;  // a second tap on another piece
    // Both ids travel in one request, so an exchange needs no separate step for taking the old
    // piece off.
    Cmd::AdornHero request;
    request.set_hid(m_heroId);
    request.set_up(up);
    request.set_down(down);
    ask(CP_ADORN_HERO, request);
}

void UIHeroEquipIntensify::equipDownWithNumber(int slot) {
    if (worn(slot) < 1) toast(words(10175));
    else adorn(0, worn(slot));
}
