// What battlefields are made of: a floor in floors.cpp, what stands round it in landmarks.cpp, both put together in
// fields.cpp.
#pragma once
#include "nature.h"

inline const Spot middle{360, 640};
inline constexpr double rx = 296, ry = 330;  // of a floor

// Floors, pale and calm: the fight must read on them.
void court(Art&);       // of an old order, in the wood
void temple(Art&);      // of the sun, half under the sand
void basalt(Art&);      // over fire
void frozenLake(Art&);
void giantStump(Art&);  // in the witch's swamp
void pier(Art&);
void brilliant(Art&);   // a gem as large as a hall
void terrace(Art&);     // over the clouds

// Landmarks, also of the world map; (x, y) is the foot.
void pillar(Art&, double x, double y, double height, bool broken);
void obelisk(Art&, double x, double y, double height, bool broken);
void jar(Art&, double x, double y, double size, Ink);
void pool(Art&, double x, double y, double width, double height, Ink rim, Ink deep, Ink bright);
void spire(Art&, double x, double y, double height);            // black rock with fire in it
void ribs(Art&, double x, double y, double size, double side);  // of something large
void lantern(Art&, double x, double y, Ink flame);
void snowman(Art&, double x, double y, double scale);
void igloo(Art&, double x, double y, double scale);
void witchHut(Art&, double x, double y, double scale);
void cauldron(Art&, double x, double y, double scale);
void lighthouse(Art&, double x, double y, double scale);
void crate(Art&, double x, double y, double size);
void barrel(Art&, double x, double y, double scale);
void gull(Art&, double x, double y, double scale);
void mineCart(Art&, double x, double y, double scale);          // full of crystals, on its rails
void cloudTower(Art&, double x, double y, double scale, Ink roof);
void islet(Art&, double x, double y, double scale);             // afloat in the air
void balloon(Art&, double x, double y, double scale, Ink);
