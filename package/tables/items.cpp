// Items and equipment.
#include "Output.h"
#include "Sheet.h"

#include <algorithm>
#include <ranges>

// Makes the items, the equipment with its fragments, and the gold that strengthening takes. Items
// come from three places: the items sheet, a shard and a card for each hero, and fragments that
// arise while the equipment is built. All go through one helper that fills in the usual values,
// and the caller then changes what differs. They are sorted by id at the end, since the three
// sources mix their numbers.
static std::string text(int number) { return std::to_string(number); }

// Up to four stages; "-1": none.
static std::string sourceOf(int item) {
    // Equipment is looked up here as well as items, so content.sources has to be filled before
    // makeItems runs, and the two must not share ids.
    std::string all;
    for (const int stage : content.sources[item] | std::views::take(4)) all += (all.empty() ? "" : ",") + text(stage);
    return all.empty() ? "-1" : all;
}

void makeItems() {
    std::vector<tab_item_base_sysDataStruct> items;
    // The reference points into the vector and holds only until the next call, which may move the
    // items. Finish with one item before adding another.
    const auto add = [&](int id, const std::string& name, const std::string& icon, const std::string& words, int quality,
                         int sort) -> auto& {
        tab_item_base_sysDataStruct item;
        item.id = id;
        item.item_name = name;
        item.item_icon = icon;
        item.item_desc = words;
        item.item_quality = quality;
        item.item_type = 1;
        item.item_sub_item = sort;
        item.pile_number = 999;
        item.item_compound = "-1";
        item.item_sources = sourceOf(id);
        item.sell_gold_price = 10;
        items.push_back(item);
        return items.back();
    };
    for (const Line& row : sheet("items")) {
        const int id = row.number("id");
        auto& item = add(id, row.text("name"), "item_" + text(id) + ".png", row.text("words"), row.number("quality"), row.number("sort"));
        item.item_use_effect = row.number("effect");
        item.is_use = item.item_use_effect > 0;
        item.sell_gold_price = row.number("sells");
    }
    for (const Line& hero : sheet("heroes")) {
        const int id = hero.number("id"), star = hero.number("star");
        // Monsters can be neither collected nor summoned, so they have no shard and no card.
        if (id >= 1500) continue;
        const std::string name = hero.text("name");
        // Any star above 1 counts as 2 here: 80 shards and quality 6.
        const int needed = star == 0 ? 10 : star == 1 ? 30 : 80, quality = star == 0 ? 1 : star == 1 ? 3 : 6;
        add(100000 + id, name + "碎片", "chip_" + text(id) + ".png", "集齐碎片可以召唤" + name + "，也可以为其升星。", quality, 3)
            .item_compound = text(id) + ";" + text(id) + "," + text(needed);
        // Cards lie 1000 above shards: hero 1003 has shard 101003 and card 102003. Hero 1018 is
        // the exception, and makeShops repeats it when it puts cards into the draws. The effect of
        // a card is the id of its hero.
        add(id == 1018 ? 100158 : 101000 + id, name, "card_" + text(id) + ".png", hero.text("words"), quality, 10).item_use_effect = id;
    }

    std::vector<tab_equipbase_sysDataStruct> pieces;
    // One name for each quality from 0 to 8; a further quality needs a further name.
    const char* const ranks[] = {"粗制", "精制", "百炼", "秘银", "星辉", "龙纹", "圣光", "传世", "神铸"};
    int fragment = 103001;
    for (int quality = 0; quality <= 8; ++quality)
        for (const Line& row : sheet("pieces")) {
            const int type = row.number("type"), place = row.number("place");
            tab_equipbase_sysDataStruct piece;
            // Quality 2, type 3, place 4 gives 300235. Place must stay below 10, and 10 * type +
            // place below 100, or ids collide.
            piece.id = 300001 + 100 * quality + 10 * type + place;
            piece.equip_name = ranks[quality] + row.text("name");
            piece.equip_icon = "equip_" + text(type) + text(place) + ".png";
            piece.equip_description = row.text("words");
            piece.equip_type = type;
            piece.equip_subtype = place;
            piece.equip_quality = quality;
            piece.equip_apparel_level = 5 * quality + 1;
            // Qualities 0 to 6 allow 20 to 80; from 7 on the cap of 85 applies.
            piece.equip_strength_level_max = std::min(85, 20 + 10 * quality);
            piece.equip_advance_level_require = 10 * (quality + 1);
            piece.equip_advance_gola_expend = 1000 * (quality + 1);
            // Qualities 0 to 2 take two of 104011, 3 to 5 three of 104012, and 6 to 8 four of
            // 104013.
            piece.equip_advance_material = text(104011 + std::min(2, quality / 3)) + "," + text(2 + quality / 3);
            piece.equip_decompose_fix_materials = piece.equip_roll_materials = piece.equip_decompose_materials = "-1";
            // One quality up is 100 further on, with type and place unchanged. The best quality
            // has no successor and gets 0.
            piece.equip_next_id = quality < 8 ? piece.id + 100 : 0;
            piece.equip_source = sourceOf(piece.id);
            piece.equip_sell_price = 100 * (quality + 1);

            std::string* const columns[] = {
                &piece.equip_1,  &piece.equip_2,  &piece.equip_3,  &piece.equip_4,  &piece.equip_5,  &piece.equip_6,  &piece.equip_7,
                &piece.equip_8,  &piece.equip_9,  &piece.equip_10, &piece.equip_11, &piece.equip_12, &piece.equip_13, &piece.equip_14,
                &piece.equip_15, &piece.equip_16, &piece.equip_17, &piece.equip_18, &piece.equip_19, &piece.equip_20};
            // Writes the value into the column of this kind and adds the kind to the list in
            // equip_attribute. Base 5 and growth 1.5 at quality 2 give "15,1.5". Kinds run from 1
            // to 20; others would miss the array.
            const auto attribute = [&](int kind, int base, double grow) {
                char numbers[40];
                std::snprintf(numbers, sizeof numbers, "%d,%.1f", base * (quality + 1), grow);
                *columns[kind - 1] = numbers;
                piece.equip_attribute += (piece.equip_attribute.empty() ? "" : ";") + text(kind);
            };
            attribute(row.number("attribute"), row.number("base"), row.real("grow") + row.real("more") * quality);
            // At quality 4 this writes "40,4.0" into column 6. The row for place 0 must not use
            // kind 6 itself, or its value would be overwritten.
            if (place == 0 && quality >= 4) attribute(6, 8, quality);  // weapons of legend
            pieces.push_back(piece);

            // Only quality 2 is made from fragments. They are numbered in the order of the sheet,
            // so a row put in the middle shifts the ids of those after it.
            if (quality != 2) continue;
            auto& item = add(fragment, piece.equip_name + "残片", "item_fragment_" + text(type) + text(place) + ".png",
                             "集齐残片可以合成" + piece.equip_name + "。", quality, 18);
            item.item_compound = "2000;" + text(piece.id) + ",20";
            ++fragment;
        }
    std::ranges::sort(items, {}, &tab_item_base_sysDataStruct::id);
    write("item_base_sys", items);
    write("equipbase_sys", pieces);

    std::vector<tab_intensify_demand_sysDataStruct> levels;
    for (int level = 1, total = 0; level <= 102; ++level) {
        tab_intensify_demand_sysDataStruct row;
        row.id = 309999 + level;
        row.intensify_level = level;
        row.gold_expend = 100 * (1 + level / 10);
        // The total is stored before this level's price is added, so it is what all earlier levels
        // cost: 0 at level 1, 900 at level 10, 1100 at level 11.
        row.gold_total_expend = total;
        total += row.gold_expend;
        levels.push_back(row);
    }
    write("intensify_demand_sys", levels);
}
