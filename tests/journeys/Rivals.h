/*
 * Fills the account with one invented opponent, who is also the prisoner, and with 14 arena fights
 * and 14 captures. It builds the messages a server would send and passes each to the account only
 * when it is complete. All times count back from the server's clock, read once at the start.
 */
#pragma once

#include "app/TimeUtil.h"
#include "state/Shorthand.h"

// Other players, without a server: an arena opponent, a prisoner, and what has happened between them and the player.
inline Cmd::Hero rivalHero(int card, int level, int star) {
    Cmd::Hero hero;
    hero.set_id(card);
    hero.set_tid(card);
    hero.set_level(level);
    hero.set_advlv(star);
    hero.set_qualv(star * 3);
    hero.add_list()->set_level(1);
    return hero;
}

inline void meetRivals() {
    const int now = int(TimeUtil::getServerSeconds());
    Cmd::ArenaRole_List opponents;
    Cmd::ArenaRole& opponent = *opponents.add_list();
    Cmd::PrisonResult_Response captured;
    Cmd::PrisonRole_Response& prisoner = *captured.mutable_target();
    opponent.set_uid("1");
    opponent.set_rolename("星落的骑士");
    opponent.set_mclv(31);
    opponent.set_rank(12);
    // Opponent and prisoner get the same five heroes, from level 20 with star 0 to level 24 with
    // star 4.
    for (int star = 0; const int card : {1001, 1002, 1008, 1018, 1028}) {
        *opponent.add_hlist() = *prisoner.add_hlist() = rivalHero(card, 20 + star, star);
        opponent.add_seat(card);
        ++star;
    }
    account().initOpponentFromNet(opponents);

    prisoner.set_uid("1");
    prisoner.set_rolename("星落的骑士");
    prisoner.set_mclv(31);
    prisoner.set_type(3);
    prisoner.set_cycle(3600);
    prisoner.set_income(240);
    prisoner.set_timestamp(now - 1000);
    captured.set_count(1);
    account().m_prisoners.clear();
    account().updatePrisonList(captured);

    Cmd::ArenaRecord_List fights, captures;
    // The rate fits these totals, 128 of 160 being 80 percent, and not the 14 fights listed below.
    fights.set_attackwin(128);
    fights.set_attackfail(32);
    fights.set_attackwrate(80);
    for (int i = 0; i < 14; ++i) {
        Cmd::ArenaRecord& fight = *fights.add_list();
        fight.set_rolename("星落的骑士");
        fight.set_figure(12400 + i);
        fight.set_mclv(20 + i);
        fight.set_result(i % 3 != 1);
        fight.set_timestamp(now - 50 - 20000 * i);
        fight.set_type(1 + i % 2);
        // The whole fight is copied before the type is changed, so the fight keeps 1 or 2 while
        // the capture gets 2, 3 or 4.
        Cmd::ArenaRecord& capture = *captures.add_list() = fight;
        capture.set_type(2 + i % 3);
    }
    account().initArenaRecord(fights);
    account().initPrisonRecordFromNet(captures);
}
