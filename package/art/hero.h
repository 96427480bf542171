// Figures: heroes, monsters and bosses. A figure is one row of the table in cards.cpp; the drawing functions make all
// its parts, its head icon, its half picture and its movements from that row, at any scale.
// New figure: a row in cards.cpp. New shape: a name in one of the lists below and a case in heads.cpp, weapons.cpp or
// bodies.cpp. All parts are drawn for a figure that looks to the right.
#pragma once
#include "palette.h"

enum class Face { human, goblin, skull, shade, wolf, golem, ox, dragon, demon, turtle, mushroom, pumpkin, bark, beak };
enum class Mood { friendly, fierce, calm };
enum class Extra { none, beard, longBeard, moustache, patch, mask, elfEars };
enum class Hair { none, spiky, bob, longHair, tail, mane, flame, braids, slick, storm, crest, curls, topknot };
enum class Hat { none, helmet, band, hood, ranger, wizard, circlet, horns, crown, winged, miner, diver, leaves,
    tricorn, wrap, plume, goggles, catEars,
                 furHood, ice, jester, straw, halo, antlers, flat, bigHorns, cap };
enum class Arms { none, sword, mace, bow, staff, rod, club, axe, orb, pick, spear, anchor, claws, sabre, cutlass,
    scythe, katana, fists, crossbow, musket,
                  ring, torch, book, icicle, branch, cards, thunder, flask, harp, greatsword, greataxe, sling, maul,
                      harpoon };
enum class Body { tunic, plate, robe, coat, fur, bare, monk, scales, bark };
enum class Shield { none, kite, round, tower, stump, porthole, shell };
enum class Back { none, cape, collar, wings, batWings, fireWings, drums, shell, catTail };

struct Figure {
    int id = 0;                  // the card; names every file and frame of the figure
    const char* name = "";       // for whoever reads the table
    int kind = 1;                // 1 guard, 2 fighter, 3 archer, 4 mage, 5 healer
    Ink cloth, trim, hair;
    Arms arms = Arms::sword;
    Hat hat = Hat::none;
    Hair hairStyle = Hair::none;
    Body body = Body::tunic;
    Shield shield = Shield::none;
    Back back = Back::none;
    Face face = Face::human;
    Mood mood = Mood::friendly;
    Extra extra = Extra::none;
    bool lashes = false;
    Ink skin = colour::skin, eyes{0x4A3568};
    double size = 1;             // of the whole figure; bosses 1.25 to 1.7
    double girth = 1, leg = 1, head = 1;  // width of the body, length of the legs, size of the head
};

extern const std::vector<Figure> figures;  // heroes first, then monsters, by id
const Figure& figure(int id);

// A part drawn so that its joint lies at (0, 0); `draw` works on any canvas and scale.
struct Part {
    std::string bone;
    double left, top, width, height;  // room it needs round the joint
    std::function<void(Art&)> draw;
};
std::vector<Part> partsOf(const Figure&);  // from back to front
bool inFarHand(const Figure&);             // bows, staffs, books: the hand away from the viewer holds them
void drawHead(Art&, const Figure&);
void drawWeapon(Art&, const Figure&);

Art heroIcon(const Figure&);     // 94 x 94, to lie under a quality frame
Art halfPicture(const Figure&);  // 420 x 460, waist up: cut-ins, stories, draws

// Writes the set of one figure: "sprite/<id>/<id>.ExportJson" with its sheet.
void writeFigure(const Figure&, const std::string& package);

// Shared by the files that draw parts.
Solid flat(Ink, double shade = 4, double edge = 2.5);
Solid flesh(const Figure&, double shade);  // skin keeps its warmth in the shade
