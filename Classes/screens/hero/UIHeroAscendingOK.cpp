#include "screens/hero/UIHeroAscendingOK.h"

#include "app/TableTypeUtil.h"
#include "ui/Shorthand.h"

namespace {

// What a piece gives of its first attribute at a level of strengthening.
int valueOf(const tab_equipbase_sysDataStruct& piece, int level) {
    const auto numbers = TableTypeUtil::getEquipAttriVal(std::atoi(piece.equip_attribute.c_str()), piece.id);
    return numbers.size() == 2 ? int(float(std::atof(numbers[0].c_str()) + std::atof(numbers[1].c_str()) * level)) : 0;
}

}  // namespace

bool UIHeroAscendingOK::init() {
    if (!openResult({.layout = "HeroAscendingOK", .button = "Button_17", .effect = "tx_shengjiecgzb", .after = 0.2f, .scale = 1,
                     .uiopen = true})) return false;
    const AccountEquip_ST piece = account().getEquipDataWithIntID(m_equipNetId);
    const auto before = tables().getConfigtab_equipbase_sysDataST(m_oldTemplateId);
    const auto now = tables().getConfigtab_equipbase_sysDataST(piece.configId);
    showPortrait("btn_icon1", before.equip_icon, before.equip_quality);
    showPortrait("btn_icon2", now.equip_icon, now.equip_quality);
    at("txt_des").setText(before.equip_name + words(10132) + now.equip_name + "!");

    const auto& attributes = piece.values;
    for (int line = 0; line < 2; ++line) showLine(line, 0, "", "");
    if (attributes.kinds.size() == 1)
        showLine(0, attributes.kinds[0], std::to_string(valueOf(before, piece.level)), std::to_string(valueOf(now, piece.level)));
    if (attributes.kinds.size() == 2)
        for (size_t i = 0; i < 2; ++i)
            showLine(int(i), attributes.kinds[i], "+" + std::to_string(int(attributes.growth[i] * float(piece.level + 1))), "");
    return true;
}

void UIHeroAscendingOK::showLine(int line, int attribute, const std::string& before, const std::string& now) {
    const std::string i = std::to_string(line);
    at("txt_name" + i).setText(attribute ? TableTypeUtil::getEquipType(attribute) : "");
    at("txt_val" + i).setText(before);
    at("txt_val" + i + "0").setText(now);
    at("Image_" + std::to_string(19 + line)).visible = !now.empty();
}
