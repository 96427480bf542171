/*
 * Fills the result screen for a hero whose quality has risen: both qualities, the fighting power,
 * the attributes added and a skill that may have opened. The account is read as already holding
 * the new quality, so the earlier one is that minus one. Attribute numbers from the quality row
 * are turned into struct members through a table.
 */
#include "screens/hero/UIHeroStarUpOK2.h"

#include "app/TableTypeUtil.h"
#include "config/StrSplit.h"
#include "state/Shorthand.h"

namespace {

using Row = tab_card_quality_sysDataStruct;
// Element 0 belongs to attribute 1, so a lookup subtracts one and the order must follow the
// attribute numbers. Another entry also needs the bound of 18 in showAdditions raised.
constexpr int Row::*additions[] = {  // by attribute, from 1
    &Row::hero_add_1,  &Row::hero_add_2,  &Row::hero_add_3,  &Row::hero_add_4,  &Row::hero_add_5,  &Row::hero_add_6,
    &Row::hero_add_7,  &Row::hero_add_8,  &Row::hero_add_9,  &Row::hero_add_10, &Row::hero_add_11, &Row::hero_add_12,
    &Row::hero_add_13, &Row::hero_add_14, &Row::hero_add_15, &Row::hero_add_16, &Row::hero_add_17, &Row::hero_add_18};

}  // namespace

bool UIHeroStarUpOK2::init() {
    if (!openResult({"HeroAscendingOK1", "Button_18", "tx_jinjiechenggong", "sound/soundLeveUp.wav"})) return false;
    // The clamp keeps quality 0 from asking for a name and colour of quality -1; both sides then
    // show 0.
    const int quality = account().getHeroDataWithStringID(m_heroId).m_quality, before = std::max(0, quality - 1);
    const auto card = tables().getConfigtab_card_attribute_sysDataST(m_heroId);
    showHero(at("Image_28"), m_heroId);
    showPortrait("btn_icon1", card.hero_icon, before);
    showPortrait("btn_icon2", card.hero_icon, quality);
    const auto name = [this](const char* text, int of) {
        at(text).setText(TableTypeUtil::getQualityStringName(of));
        at(text).colour = TableTypeUtil::getQualitColor(of);
    };
    name("txt_val1", before);
    name("txt_val1_1", quality);
    const int fighting = account().getHeroWarDataWithID(m_heroId).power;
    // An old power of 0, the constructor's default, means that none was given; the present power
    // stands in for it.
    at("txt_val2").setText(m_oldFighting > 0 ? m_oldFighting : fighting);
    at("txt_val3_3").setText(fighting);
    showAdditions(quality);
    // Qualities 1, 3 and 6 open a skill. Others pass 0, which hides the skill picture.
    const std::map<int, int> opened = {{1, card.hero_skill_id3}, {3, card.hero_skill_id4}, {6, card.hero_skill_id5}};
    initUISkill(opened.contains(quality) ? opened.at(quality) : 0);
    return true;
}

// Two columns of four and three lines.
void UIHeroStarUpOK2::showAdditions(int quality) {
    const auto row = rules::qualityRow(m_heroId, quality);
    const auto groups = StrSplit::split(row.puality_addtion, "|");
    // Only the group before the first bar counts: "1;4|7" gives the kinds 1 and 4.
    const auto kinds = groups.empty() ? groups : StrSplit::split(groups[0], ";");
    Widget* const lines[][2] = {{&at("txt_name3"), &at("txt_val3")}, {&at("txt_name4"), &at("txt_val4")}};
    for (const auto& line : lines)
        for (Widget* text : line) text->visible = false;
    // Index 0 to 3 goes to the first column and 4 to 6 to the second: i = 5 copies txt_name4 and
    // txt_val4 and sits 32 lower than they do. An unknown kind leaves its line blank but keeps its
    // place.
    for (size_t i = 0; i < std::min<size_t>(7, kinds.size()); ++i) {
        const int kind = std::atoi(kinds[i].c_str());
        const bool isKnown = kind >= 1 && kind <= 18;
        const std::string texts[] = {isKnown ? TableTypeUtil::getEquipType(kind) : "",
                                     isKnown ? "+" + std::to_string(row.*additions[kind - 1]) : ""};
        for (int part = 0; part < 2; ++part) {
            Widget& text = lines[i / 4][part]->copy();
            text.visible = true;
            text.position.y -= 32 * float(i % 4);
            text.setText(texts[part]);
            m_layout->add(text);
        }
    }
}

void UIHeroStarUpOK2::initUISkill(int skill) {
    at("Image_skill").visible = skill > 0;
    if (skill <= 0) return;
    const auto row = tables().getConfigtab_skill_visual_effectDataST(skill);
    at("btn_item_0").setPicture(row.skill_icon);
    at("text_story_0_0").setText(words(10205) + row.skill_name + "，" + row.skill_desc);
}
