/*
 * Describes the columns of items, of equipment and of the cost of strengthening, for a macro F
 * that receives each type and name. Items.cpp reads the first two by these names: item_sub_item
 * decides the class of an item, and item_compound holds its recipe as text. Prices.cpp takes the
 * sale price from sell_gold_price or equip_sell_price, depending on the range of the id.
 */
#pragma once

// Items and equipment: the fields of each table, in the order of its file.

#define FIELDS_item_base_sys(F) \
    F(int, id) F(std::string, item_name) F(std::string, item_icon) F(std::string, item_desc) \
    F(int, item_quality) F(int, item_type) F(int, item_sub_item) F(bool, is_use) F(int, item_use_effect) \
    F(int, use_low_level) F(int, use_high_level) F(int, item_gold_price) F(int, item_diamond_price) \
    F(int, sell_gold_price) F(int, pile_number) F(std::string, item_compound) F(std::string, item_sources) \
    F(int, rucksack_sort)

// equip_attribute names the numbered columns that apply: "1;4" makes attributesOf read equip_1 and
// equip_4. attributeOf lists the twenty columns by hand, so another one needs a change there and
// in its upper limit too.
#define FIELDS_equipbase_sys(F) \
    F(int, id) F(std::string, equip_name) F(std::string, equip_icon) F(std::string, equip_description) \
    F(int, equip_type) F(int, equip_subtype) F(int, equip_quality) F(int, equip_apparel_level) \
    F(int, equip_strength_level_max) F(int, equip_advance_level_require) F(int, equip_apparel_quality) \
    F(int, equip_advance_gola_expend) F(std::string, equip_advance_material) \
    F(int, equip_decompose_gold_expend) F(std::string, equip_decompose_fix_materials) \
    F(std::string, equip_roll_materials) F(std::string, equip_decompose_materials) F(int, equip_next_id) \
    F(std::string, equip_source) F(int, equip_exclusive) F(int, exclusive_add) F(std::string, equip_attribute) \
    F(std::string, equip_1) F(std::string, equip_2) F(std::string, equip_3) F(std::string, equip_4) \
    F(std::string, equip_5) F(std::string, equip_6) F(std::string, equip_7) F(std::string, equip_8) \
    F(std::string, equip_9) F(std::string, equip_10) F(std::string, equip_11) F(std::string, equip_12) \
    F(std::string, equip_13) F(std::string, equip_14) F(std::string, equip_15) F(std::string, equip_16) \
    F(std::string, equip_17) F(std::string, equip_18) F(std::string, equip_19) F(std::string, equip_20) \
    F(int, equip_gold_price) F(int, equip_diamond_price) F(int, equip_sell_price)

// The id is 309999 plus the level. gold_expend is the price of one step, gold_total_expend the
// running total that strengthenGold subtracts and salePrice takes a tenth of.
#define FIELDS_intensify_demand_sys(F) \
    F(int, id) F(int, intensify_level) F(int, gold_expend) F(int, intensify_item_id) F(int, intensify_item_num) \
    F(int, gold_total_expend)
