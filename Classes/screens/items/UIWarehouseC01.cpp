/*
 * Describes one item or piece of equipment and offers ways to obtain it. configId() first settles
 * which table row is meant, and its range decides between the equipment and the item texts. Below
 * them stand either the sources named in the table or, for a small range of ids, a row of
 * buildings. Those buttons leave for other screens, some only from a certain player level on.
 */
#include "screens/items/UIWarehouseC01.h"

#include "app/TableTypeUtil.h"
#include "config/rules/Items.h"
#include "config/StrSplit.h"
#include "state/Shorthand.h"

namespace {

// Experience, treasures and sweep tickets come from many places; these buildings lead there.
constexpr int firstLed = 100101, lastLed = 100107;
// Expects an id between firstLed and lastLed. The tests go upwards, so each one covers what the
// earlier ones left: 100102 and 100103 take the second, 100104 to 100106 the third, 100107 the
// last line.
std::vector<const char*> placesOf(int item) {
    if (item == 100101) return {"ToShouejie", "ToCopy"};
    if (item <= 100103) return {"ToShouejie", "ToCopy", "ToTavern"};
    if (item <= 100106) return {"ToShouejie2", "ToCopy"};
    return {"ToCopy"};
}

}  // namespace

bool UIWarehouseC01::init() {
    if (!openLayout("WarehouseC01", {.uiopen = false})) return false;
    closeOn("btn_close", closeSound);
    initUIWithID();
    const bool isEquipment = configId() >= rules::firstEquipment;
    if (m_number >= firstLed && m_number <= lastLed) AddBreadItem();
    else showSources(isEquipment ? tables().getConfigtab_equipbase_sysDataST(configId()).equip_source
                                 : tables().getConfigtab_item_base_sysDataST(configId()).item_sources);
    return true;
}

// m_number may name a stack or a table row. When the lookup finds no config id for it, the number
// itself is taken as the table id.
int UIWarehouseC01::configId() {
    const int id = account().getItemDataWithIntID(m_number).m_configId;
    return id ? id : m_number;
}

// Also runs at every refresh, so it only rewrites texts and pictures; the sources are set up once
// in init().
void UIWarehouseC01::initUIWithID() {
    const auto [icon, quality] = TableTypeUtil::getIconNameWithID(configId());
    at("text_name").setText(TableTypeUtil::getItemNameWithID(configId()));
    at("Image_icon").setPicture(icon);
    at("btn_fram").setPicture(TableTypeUtil::getQualityFrameForGood(quality));
    if (configId() >= rules::firstEquipment) initEquipItem();
    else initUIItem();
}

void UIWarehouseC01::initUIItem() {
    const auto row = tables().getConfigtab_item_base_sysDataST(configId());
    const bool isChip = row.item_sub_item == rules::HeroChip;
    at("Image_8").visible = isChip || row.item_sub_item == rules::Fragment;
    at("text_count").setText(account().getItemDataWithIntID(m_number).m_count);
    at("text_number").setText(row.sell_gold_price);
    at("text_story").setText(row.item_desc);
    // For a hero chip this replaces the description written just above with a sentence on how many
    // chips make which hero.
    if (const rules::Recipe recipe = rules::recipeOf(row); isChip && recipe.needed) {
        const std::string hero = tables().getConfigtab_card_attribute_sysDataST(recipe.makes).hero_name;
        at("text_story").setText(words(103541) + std::to_string(recipe.needed) + words(103542) + hero + words(103543) +
                                 hero + words(103544));
    }
}

void UIWarehouseC01::initEquipItem() {
    const auto row = tables().getConfigtab_equipbase_sysDataST(configId());
    const int level = account().getItemDataWithIntID(m_number).m_level;
    at("Image_8").visible = false;
    at("text1_0").setText(words(10355));
    at("text_count").setText(level);
    at("text_number").setText(row.equip_sell_price);
    at("text_story").setText(row.equip_description);
    // The attributes are separated by semicolons, and the layout is filled for the first two at
    // most.
    for (int line = 1; const std::string& kind : StrSplit::split(row.equip_attribute, ";")) {
        if (line > 2) break;
        const int attribute = std::atoi(kind.c_str());
        Widget &name = at(formatted("text_item%d_0", line)), &value = at(formatted("text_item%d_val_0", line));
        name.setText(TableTypeUtil::getEquipType(attribute));
        name.visible = true;
        const auto pair = TableTypeUtil::getEquipAttriVal(attribute, row.id);
        if (pair.size() != 2) break;
        // A base value plus a gain for each level, cut to a whole number: 100 and 12.5 at level 3
        // give 137.
        value.setText((long long)(std::atof(pair[0].c_str()) + level * std::atof(pair[1].c_str())));
        value.visible = true;
        ++line;
    }
}

// --- the ways to what many places give

void UIWarehouseC01::AddBreadItem() {
    for (const char* other : {"ListView_copys", "Image_Building"}) at(other).visible = false;
    const auto places = placesOf(m_number);
    // Centres the buttons around 360 at a spacing of 190: one stands at 360, two at 265 and 455,
    // three at 170, 360 and 550.
    for (float x = 360 - 95 * float(places.size() - 1); const char* name : places) {
        at(name).visible = true;
        at(name).position.x = x;
        x += 190;
    }
    press("ToShouejie", [this] { openCopy(11, 406901); });
    press("ToShouejie2", [this] { openCopy(12, 407001); });
    press("ToCopy", [this] { leaveFor("UIshijieditu1", dataOf("0")); });
    press("ToTavern", [this] { enterBuild(5); });
}

void UIWarehouseC01::openCopy(int copyType, int stage) {
    const int level = tables().getConfigtab_checkpoints_sysDataST(stage).level_demand;
    // Below the level that the stage demands, a message names that level and this screen stays
    // open.
    if (account().getUserLeve() < level) return toast(words(10015) + std::to_string(level) + words(10014));
    leaveFor("UICopyMain", dataOf({std::to_string(copyType), std::to_string(stage), "1"}));
}
