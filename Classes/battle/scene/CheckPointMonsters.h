#pragma once

// One place of a wave of monsters.
struct CheckPoint_monsters_struct {
    int cardId = 0;  // 0: nobody
    int isBoss = 0, quality = 0, star = 0, level = 0;
    int position = 0;  // 1 to 5
    float scale = 1;
};
