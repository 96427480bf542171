/*
 * Repeats the chosen stage without a battle, one request for each pass. updateMopUpNum works out
 * how many passes are possible and what limits them; openSweep uses both to offer a count or the
 * fitting prompt. startmopup stores the count and sends the first pass, and each reply opens the
 * results popup or updates the open one.
 */
#include "app/ObserverManger.h"
#include "screens/dialogs/UIPrompt.h"
#include "screens/pve/UICopyMain.h"
#include "screens/pve/UIMopUpResults.h"
#include "state/Shorthand.h"

#include <limits>

using namespace client_protocol;

namespace {

constexpr int sweepTicket = 100107, resultsTag = 500;

}  // namespace

void UICopyMain::updateMopUpNum(std::string, Object*) {
    constexpr int most = 12;
    const int cost = m_stage.energy_expend, tickets = account().getItemDataWithIntID(sweepTicket).m_count;
    // A stage without a cost is not limited by energy, and the division by zero is avoided.
    m_maxSweeps = cost > 0 ? account().getOwnerEnergy() / cost : std::numeric_limits<int>::max();
    m_sweepLimit = NoEnergy;
    // The smallest limit wins and names the reason: energy for 8, 5 tries and 3 tickets give 3 and
    // NoTickets. On a tie the earlier reason stays.
    if (m_maxSweeps > m_triesLeft) m_maxSweeps = m_triesLeft, m_sweepLimit = NoTries;
    if (m_maxSweeps > tickets) m_maxSweeps = tickets, m_sweepLimit = NoTickets;
    m_maxSweeps = std::min(m_maxSweeps, most);
    at("Label_01").setText(tickets);
    at("Label_sweeps").setText("x%d", std::max(0, m_maxSweeps));
}

void UICopyMain::openSweep() {
    if (account().getUserLeve() <= 1) return toast(words(10051));
    if (account().getCopyDataWithId(m_stageId).m_stars < 3) return toast(words(10052));
    if (m_maxSweeps < 1) {
        switch (m_sweepLimit) {
        case NoEnergy: return add(UIPrompt::create_energy());
        case NoTries: return add(UIPrompt::create_fight());
        case NoTickets: return add(UIPrompt::create_mop_up());
        }
    }
    if (!isWaitingFor(CP_TOWER_ENTER) && !isWaitingFor(CP_TOWER_MOPUP)) add(UIPrompt::create_mop_up_count(m_maxSweeps));
}

void UICopyMain::startmopup(int passes) {
    m_sweeps = passes;
    mopupCopyFromNet("", nullptr);
}

// One pass. The popup of the results asks for the next.
void UICopyMain::mopupCopyFromNet(std::string, Object*) {
    Cmd::TowerMopup_Request request;
    // Each pass reads m_stageId anew, so the choice must not change between passes.
    request.set_tid(m_stageId);
    request.set_num(1);
    ask(CP_TOWER_MOPUP, request, Within{3});
}

void UICopyMain::swept() {
    if (auto* const open = child<UIMopUpResults>(resultsTag)) {
        open->updateScrollView();
    } else if (auto* const results = UIMopUpResults::create(UIMopUpResults::Stage, m_sweeps)) {
        results->tag = resultsTag;
        add(results);
    }
}

// A pass that is still out comes alone.
void UICopyMain::closeMopUpResults(std::string, Object*) { m_sweeps = 1; }

void UICopyMain::unanswered(int command) {
    if (command != CP_TOWER_MOPUP) return;
    m_sweeps = 1;
    if (auto* const open = child<UIMopUpResults>(resultsTag)) open->finish();
}
