// Everything that screens are made of: each function adds its pictures to a sheet, under the names the game uses.
#pragma once
#include "hero.h"
#include "iso.h"
#include "sheet.h"

void addPanels(Sheet&);         // plate, paper, sign, capsule, buttons, bars, marks
void addMenuIcons(Sheet&);      // mail, tasks, bag...
void addItemIcons(Sheet&);      // items and equipment, drawn by hand: 94 x 94
void addSymbolIcons(Sheet&);    // all other items: a tile with a symbol, one row each
void addSkillIcons(Sheet&);     // six for each hero, in the hero's colours
void addQualityFrames(Sheet&);  // frames, name plates and empty equipment places
void addEffects(Sheet&);        // blows, circles, words and digits of the battle
void addElements(Sheet&);       // effects of skills by element
std::map<int, std::string> namesIn(const std::string& table, int column);  // by id, from tables/data
std::string greatSkill(int hero);  // its name, as the cut-in writes it
void addFaces(Sheet&);          // of the chat
void addPieces(Sheet&);         // what layouts need besides
void addActivityNames(Sheet&);  // as they stand under the buttons of the activities
Art titlePicture();             // behind the login
void writeEffects(const Sheet& pictures, const std::string& package);  // every effect that moves
Art skillTitle(const std::string& text, Ink top, Ink bottom);  // beside a half picture in a cut-in

// Shared by the icon files.
void coin(Art&, double x, double y, double r);
void gem(Art&, double x, double y, double s, Ink);
void bolt(Art&, double x, double y, double s);
Solid thing(Ink, double shade = 4);  // a solid with the ink outline of icons
void tile(Art&, Ink);                // the ground of a 94 x 94 icon
enum class Tile { plain, rays, medal };
Art symbolIcon(const std::string& symbol, Ink ground, Ink, Tile = Tile::plain);
