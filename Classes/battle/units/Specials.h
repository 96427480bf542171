#pragma once

// Figures, skills and flights with rules of their own. What is special about each stands here; how it is done, where its
// name is used.

enum SpecialFigure {     // the column hero_resources of a card
    RisesAgain = 1009,   // casts the skill of slot 2 in place of its first death
    StaysDark = 1010,    // a summon that keeps the grey it was given
    Dasher = 1022,       // frozen, it lets no effect run out during a cut-in
    LargeBoss = 1506,    // comes in from the top and stays there, is aimed at below its place, and shows no pain
    BroodMother = 1519,  // small, and calls `brood` in turn
    SmallOne = 1531,     // small
};
constexpr int brood[] = {1501, 1501, 1508, 1508};  // cards

enum SpecialSkill {
    DashBlow = 201022,    // its hit pictures look to where the caster comes from
    HopInPlace = 201502,  // throws up, not away
    Revival = 202009,     // its healing waits until its owner rises
    LeapA = 202506,       // throw away in an arc
    LeapB = 203012,
};
constexpr bool isAngerSkill(int skill) { return skill / 1000 == 201; }
constexpr bool canMiss(int skill) { return skill / 1000 < 201 || skill / 1000 > 206; }  // normal attacks

constexpr int steadyFlight = 220049;  // of tab_skill_trajectory: flies as it was launched, and its picture outlasts the blow
