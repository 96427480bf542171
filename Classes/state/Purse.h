#pragma once

// What the player has of a currency: gold 0, diamonds 1, honour 2, tower currency 3, the fifth 4. Null: there is none.
int* purse(int currency);
