/*
 * Compares a piece of equipment before and after it advanced. The old side is read from the
 * template id handed in, the new side from the piece the account holds now. One attribute is shown
 * as old and new value, two as a gain each.
 */
#include "screens/hero/UIHeroAscendingOK.h"

#include "app/TableTypeUtil.h"
#include "state/Shorthand.h"

namespace {

// What a piece gives of its first attribute at a level of strengthening.
int valueOf(const tab_equipbase_sysDataStruct& piece, int level) {
    constexpr int shownAsZero = 20;
    const int attribute = std::atoi(piece.equip_attribute.c_str());
    const auto numbers = TableTypeUtil::getEquipAttriVal(attribute, piece.id);
    // Base plus growth times level: "5" and "1.5" at level 4 give 11. Attribute 20, or a list
    // without exactly two numbers, gives 0.
    return attribute != shownAsZero && numbers.size() == 2 ? int(float(std::atof(numbers[0].c_str()) + std::atof(numbers[1].c_str()) * level)) : 0;
}

}  // namespace

bool UIHeroAscendingOK::init() {
    if (!openResult({"HeroAscendingOK", "Button_17", "tx_shengjiecgzb", "", 0.2f, 1, true})) return false;
    const AccountEquip_ST piece = account().getEquipDataWithIntID(m_equipNetId);
    const auto before = tables().getConfigtab_equipbase_sysDataST(m_oldTemplateId);
    const auto now = tables().getConfigtab_equipbase_sysDataST(piece.configId);
    showPortrait("btn_icon1", before.equip_icon, before.equip_quality);
    showPortrait("btn_icon2", now.equip_icon, now.equip_quality);
    at("txt_des").setText(before.equip_name + words(10132) + now.equip_name + "!");

    // Both templates are valued at the piece's present level, so the difference comes from the
    // templates alone.
    const auto value = [&](const auto& row) { return std::to_string(valueOf(row, piece.level)); };
    // A growth of 2.5 at level 3 gives "+10", because the level counts from zero here.
    const auto gain = [&](size_t i) { return formatted("+%d", int(piece.values.growth[i] * float(piece.level + 1))); };
    const std::vector<int>& attributes = piece.values.kinds;
    // Both lines are emptied first, so they stay blank when there are no attributes or more than
    // two.
    for (int line = 0; line < 2; ++line) showLine(line, 0, "", "");
    if (attributes.size() == 1) showLine(0, attributes[0], value(before), value(now));
    if (attributes.size() == 2)
        for (size_t i = 0; i < 2; ++i) showLine(int(i), attributes[i], gain(i), "");
    return true;
}

void UIHeroAscendingOK::showLine(int line, int attribute, const std::string& before, const std::string& now) {
    const std::string i = std::to_string(line);
    at("txt_name" + i).setText(attribute ? TableTypeUtil::getEquipType(attribute) : "");
    at("txt_val" + i).setText(before);
    at("txt_val" + i + "0").setText(now);
    at("Image_" + std::to_string(19 + line)).visible = !now.empty();
}
