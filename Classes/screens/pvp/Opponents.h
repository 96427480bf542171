#pragma once

#include "engine/copies.h"
#include "engine/figure.h"
#include "state/Records.h"

#include <string>
#include <vector>

// What the arena and the prison show of other players.

// One card for each hero, side by side from the place of the pattern.
void showHeroCards(engine::Copies& cards, engine::Node& parent, const std::vector<AccountHero_ST>& heroes);

// A hero who stands there, in a movement without end; 0: nobody. The pictures go with the scene of that screen.
engine::Figure& standingHero(const std::string& screen, int card, float scale);
