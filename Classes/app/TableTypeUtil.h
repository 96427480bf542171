#pragma once

#include "engine/widget.h"

#include <string>
#include <utility>
#include <vector>

enum TableType : int { TypeItem = 1, TypeSkill = 8, TypeOffer = 17, TypeCard = 18, TypeEquipment = 22, TypeNone = 27 };

// What an id of the tables is, and how it looks: name, icon, quality.
struct TableTypeUtil {
    static int getTableTypeWithID(int id);

    // Qualities 0 to 15: white, green, blue, purple, orange, red; later ones of a colour are "+1", "+2"...
    static std::string getQualityFrameForGood(int quality);  // the frame round an icon
    static std::string getQualityFrameForStr(int quality);   // the plate under a name
    static std::string getQualityAddString(int quality);
    static std::string getQualityStringName(int quality);
    static engine::Colour getQualitColor(int quality);

    static std::pair<std::string, int> getIconNameWithID(int id);  // and its quality
    static std::string getItemNameWithID(int id);
    // "icon" with its frame "fram"; null without a picture. A quality outside 0 to 19: that of the row.
    static engine::Button* getIconBtnFromID(int id, int frameQuality);
    static engine::Image* getIconImageFromID(int id, int frameQuality);
    static engine::Image* getChipImage(int id);  // marks what is a piece of something; else null
    // Goods in a cell of a layout: the icon's picture, the frame's, and the mark of a piece on the icon.
    static void showGoods(engine::Widget& icon, engine::Widget& frame, int id);
    static std::string shortCount(int count);    // from 1000 on in the short form: "3千"

    // A row of stars round the place of the template; one more than `stars` when plusOne. Earlier ones with the tag go.
    static void setStarLeve(engine::Widget* star, int stars, int tag, bool plusOne);

    static std::string getEquipType(int attribute);          // 1 to 20
    static std::vector<std::string> getEquipAttriVal(int attribute, int equipment);
    static int getHeroChipCount(int heroCardItem);           // the chips that a second card of the hero gives

    // Nothing calls this (spare/UncalledMethods.cpp): the icon over its stars. -1: as many as the hero begins with.
    static engine::Panel* getHeroIconFromID(int hero, int frameQuality, int star);
};

struct ImageUtil {
    static engine::Button* getHeroImageWithId(int hero, int quality, int star, int level);  // -1: without stars, without level
    static engine::Button* getGoodImageWithId(int id, int count);                           // -1: without count
};
