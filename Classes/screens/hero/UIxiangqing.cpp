/*
 * Builds the card of one hero from the tables: name, story, figure, skills, and the chips owned
 * against those needed. init fills everything once; the chip count stands apart in its own method
 * so that it can be refreshed alone.
 */
#include "screens/hero/UIxiangqing.h"

#include "app/TableTypeUtil.h"
#include "screens/hero/LivelyHero.h"
#include "state/ObjectMassageManger.h"
#include "state/Shorthand.h"

namespace {

tab_card_attribute_sysDataStruct cardOf(int hero) { return tables().getConfigtab_card_attribute_sysDataST(hero); }
int chipOf(int hero) { return rules::starNeeds(cardOf(hero)).m_fragmentId; }

}  // namespace

bool UIxiangqing::init() {
    if (!openLayout("xiangqing", {.popsIn = true, .uiopen = false})) return false;
    closeOn("Button_18", clickSound);
    const auto card = cardOf(m_heroId);
    at("txt_name").setText(card.hero_name);
    at("txt_story").setText(card.hero_description);
    initHeroChip();
    initHeroSkill();
    QvCommon::AddArmatureResToOpenUi(m_uiName, std::to_string(m_heroId));
    auto& hero = make<LivelyHero>(m_heroId);
    hero.position = {at("Image_28").size().width / 2, 56};
    hero.scale = 1.5f;
    at("Image_28").add(hero);
    TableTypeUtil::setStarLeve(&at("Image_3"), card.hero_star, 1, true);

    showSources(tables().getConfigtab_item_base_sysDataST(chipOf(m_heroId)).item_sources);
    // The catalogue hides the ways only after showSources has run, because that call sets the
    // visibility of Image_Building and text_nosource itself.
    if (!m_isCatalogue) return true;
    for (const char* way : {"Image_32", "text_1", "ListView_copys", "Image_Building", "text_nosource"}) at(way).visible = false;
    m_layout->position.y -= 170;
    return true;
}

void UIxiangqing::initHeroChip() {
    // The need is asked for with the star from the tables, not with the star that an owned hero
    // has reached.
    const int chip = chipOf(m_heroId), needed = account().getHeroNeedStarCount(m_heroId, cardOf(m_heroId).hero_star);
    at("Image_chip").setPicture(TableTypeUtil::getIconNameWithID(chip).first);
    at("txt_clip").setText("%d/%d", account().countOf(chip), needed);
}

void UIxiangqing::initHeroSkill() {
    Widget& pattern = at("btn_skill");
    float x = pattern.position.x - 4;
    // Slot 2 is left out. A slot that yields -1 is skipped before x moves on, so the icons close
    // up without a gap.
    for (const int slot : {1, 3, 4, 5, 6, 7}) {
        const int skill = getHeroSkillID(m_heroId, slot);
        if (skill == -1) continue;
        Widget& icon = pattern.copy();
        icon.setPicture(tables().getConfigtab_skill_visual_effectDataST(skill).skill_icon);
        icon.tag = skill;
        icon.position.x = x;
        x += pattern.size().width + 1;
        tipOn(icon, 25);
        m_layout->add(icon, 1);
    }
    // Hidden only now: the copies were taken while the pattern was visible, and the loop does not
    // set their visibility.
    pattern.visible = false;
}
