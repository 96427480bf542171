// The three cells of the prison: who sits there, for how long, and what he has earned.
#include "app/TimeUtil.h"
#include "app/UtilForText.h"
#include "config/rules/Prices.h"
#include "engine/clock.h"
#include "screens/dialogs/UIPrompt.h"
#include "screens/pvp/Opponents.h"
#include "screens/pvp/UIPrison.h"
#include "screens/shop/UIMarketBase.h"
#include "state/Shorthand.h"
#include "ui/UITips.h"

#include <algorithm>

using namespace client_protocol;

// Copies the account's prisoner list into m_prisoners, on which the timer, the release dialog and
// the server's answer all work by cell index. initPrisonPanel has to run first, as it gives
// m_prisoners and m_cells their entries. A cell is freed through emptyCell, either by
// showTimeUpdate when the time is up or by released. An early release goes from openSureUI through
// onRefresh to the server before that.
constexpr int shownCells = 3;

static int getCurIncome(const PrisonRoleData_ST& prisoner, int elapsed) {
    return rules::prisonIncome(prisoner.m_income, prisoner.m_cycle, elapsed);
}
// A start ahead of the server's clock counts as zero, so the time left never exceeds m_cycle.
static int elapsedOf(const PrisonRoleData_ST& prisoner) {
    return std::max(0, int(TimeUtil::getServerSeconds() - prisoner.m_time));
}
// Types up to 2 give icon_goldstar.png, 3 and 4 icon_goldwar.png, the rest icon_gem1.png.
const char* UIPrison::incomeOf(int type) { return currencyPictures[type <= 2 ? 0 : type <= 4 ? 2 : 1]; }

void UIPrison::initPrisonPanel() {
    constexpr int mostVip = 15;
    constexpr float gap = 8;
    const int seats = vipRow().prison_seats;
    // Climbs from level 0 to the first with more seats than the player has: with one seat and rows
    // of 1, 1, 2 it stops at level 2.
    int next = 0;  // the VIP level that has one more
    while (next <= mostVip && vipRow(next).prison_seats <= seats) ++next;

    m_prisoners = account().getPrisonList();
    // Pads the list with blank records, whose empty uid means free, and cuts a longer one, so that
    // indexes 0 to 2 are valid.
    m_prisoners.resize(shownCells);
    m_cells.takePattern(at("Panel_19"));
    for (int i = 0; i < shownCells; ++i) {
        Widget& cell = m_cells.addTo(*m_layout);
        cell.position.x += float(i) * (cell.size().width + gap);
        cell.at("Image_51").visible = i >= seats;
        cell.at("Label_52").setText("VIP" + std::to_string(next) + words(10014));
        const PrisonRoleData_ST& prisoner = m_prisoners[size_t(i)];
        cell.at("Panel_20").visible = !prisoner.m_uid.empty();
        if (prisoner.m_uid.empty()) continue;
        cell.at("Label_name").setText(prisoner.m_roleName);
        cell.at("gold_1").setPicture(incomeOf(prisoner.m_type));
        press(cell.at("Button_47"), [this, i] { openSureUI(i); });
        addStandBoss(cell, prisoner.m_bestHeroId);
    }
    showTimeUpdate();
    every(1, &UIPrison::showTimeUpdate);
}

void UIPrison::addStandBoss(Widget& cell, int card) {
    Figure& figure = standingHero(m_uiName, card, 0.85f);
    // emptyCell removes the figure by this name.
    figure.name = "HeroAm";
    figure.position = {cell.at("Panel_39").size().width / 2, 0};
    figure.playFrom(int(randomNumber() % uint32_t(figure.length("Stand"))));  // not all in step
    cell.at("Panel_39").add(figure);
}

void UIPrison::showTimeUpdate() {
    for (int i = 0; i < shownCells; ++i) {
        const PrisonRoleData_ST& prisoner = m_prisoners[size_t(i)];
        if (prisoner.m_uid.empty()) continue;
        const int elapsed = elapsedOf(prisoner), left = prisoner.m_cycle - elapsed;
        if (left <= 0) {
            emptyCell(i);
            continue;
        }
        m_cells[i].at("Label_03").setText(getCurIncome(prisoner, elapsed));
        m_cells[i].at("Label_05").setText(TimeUtil::secendToString_H_M_S(left) + words(10225));
    }
}

void UIPrison::emptyCell(int cell) {
    account().releasePrisonRole(cell);
    // The record is blanked, not erased, so the other prisoners keep their cell indexes.
    m_prisoners[size_t(cell)].m_uid.clear();
    m_cells[cell].at("Panel_20").visible = false;
    m_cells[cell].at("Panel_39").remove("HeroAm");
}

// --- to release somebody early

void UIPrison::openSureUI(int cell) {
    m_chosenCell = cell;
    const PrisonRoleData_ST& prisoner = m_prisoners[size_t(cell)];
    // m_income is the yield of the full cycle: with 100 in all and 40 earned so far, 60 are lost.
    const int elapsed = elapsedOf(prisoner), lost = prisoner.m_income - getCurIncome(prisoner, elapsed);
    const auto text = [](const std::string& words) {
        return RichTextDat_ST{.text = words, .fontSize = 28, .font = "mnjzy1.ttf"};
    };
    add(UITips::create(UtilForText::createRichTextWithText(
            {text(words(10236) + prisoner.m_roleName + words(10133)),
             text(words(10237) + TimeUtil::secendToString_H_M_S(prisoner.m_cycle - elapsed) + words(10238)),
             text(words(10239) + std::to_string(lost)),
             {.text = incomeOf(prisoner.m_type), .kind = RichTextDat_ST::Picture}})), 100);
}

void UIPrison::onRefresh(std::string, Object* question) {
    if (!UIPrompt::isMeantFor(question, this)) return;
    // Taking the choice out resets it, so a second answer sends nothing. The timer may have
    // emptied the cell while the dialog was open; its uid is then blank.
    const int cell = std::exchange(m_chosenCell, -1);
    if (cell < 0 || m_prisoners[size_t(cell)].m_uid.empty()) return;
    Cmd::TemplateStr_Request request;
    request.set_id(m_prisoners[size_t(cell)].m_uid);
    ask(CP_RELEASE_PRISON, request);
}

// Finds the prisoner by the uid in the request, as onRefresh has reset m_chosenCell. If his time
// ran out before the answer came, no record matches and nothing is done twice.
void UIPrison::released() {
    const auto free = std::ranges::find(m_prisoners, asked<Cmd::TemplateStr_Request>().id(), &PrisonRoleData_ST::m_uid);
    if (free != m_prisoners.end()) emptyCell(int(free - m_prisoners.begin()));
}
