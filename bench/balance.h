/*
 * Describes a team and puts it into the account in the form of server replies. heroes() and worn()
 * turn cards, level, quality and pieces into protocol lists; join() hands these over and sets
 * line-up and throne seats, so it has to run before the fight is entered. A card's id serves as
 * the hero's id too, which is how equipment and seats refer to it.
 */
#pragma once

#include "tests/scene/Fight.h"

// Whatever a hero has helps his team: every skill, aura and piece of equipment, in whole battles with and without it.
void benchWorth();

inline const std::vector<int> joining = {1002, 1001, 1018, 1004, 1005};  // in this order

struct Team {
    std::vector<int> cards;
    int level, quality;
    int pieces = 0;  // the level of all that they wear; 0: nothing
    int stars = 0;   // won besides their own

    // Player level 24 gives heroes of level 27, quality 27 / 6 = 4 and pieces of level 12. Only
    // the heroes' level is capped.
    static Team ofPlayer(int level) { return {joining, std::min(60, level + 3), (level + 3) / 6, level / 2}; }

    Cmd::HeroList heroes() const {
        Cmd::HeroList list;
        for (const int card : cards) {
            Cmd::Hero& hero = *list.add_list();
            hero.set_id(card);
            hero.set_tid(card);
            hero.set_level(level);
            hero.set_advlv(std::min(4, tables().getConfigtab_card_attribute_sysDataST(card).hero_star + stars));
            hero.set_qualv(quality);
            for (int skill = 0; skill < 6; ++skill) hero.add_list()->set_level(skill < 2 ? std::max(1, level / 2) : 1);
        }
        return list;
    }
    Cmd::ItemList worn() const {
        Cmd::ItemList list;
        for (const int card : cards)
            for (int place = 0; place < 6 && pieces > 0; ++place) {
                const bool casts = tables().getConfigtab_card_attribute_sysDataST(card).hero_sub_type;
                Cmd::Item& piece = *list.add_list();
                piece.set_id(1000001 + list.list_size());
                // A step of 100 for every six levels, 10 for a caster, then the place: level 14 on
                // a caster at place 3 gives 300001 + 200 + 10 + 3 = 300214.
                piece.set_tid(300001 + pieces / 6 * 100 + casts * 10 + place);
                piece.set_num(1);
                piece.set_level(pieces);
                piece.set_htid(card);
            }
        return list;
    }
    void join() const {
        std::vector<std::string> lineup;
        Cmd::EnterDevil_Response hired;
        account().initItemList(worn());
        account().initHeroList(heroes());
        *hired.mutable_hlist() = heroes().list();
        std::ranges::fill(account().m_throneEnter.m_seats, 0);
        account().setThronePlayerData({{.m_heroId = cards.front()}});  // alone wears its own equipment there
        for (const int card : cards) {
            account().initThroneEnterSeat(card, int(lineup.size()));
            lineup.push_back(std::to_string(card));
        }
        lineup.resize(5, "0");
        account().setNomalLineup(lineup);
        account().initThroneEnterDataFromNet(hired);
    }
};
