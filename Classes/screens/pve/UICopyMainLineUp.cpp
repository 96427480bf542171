// The line-up that will fight the stages: chosen among the saved ones for each mode, with two arrows.
#include "app/TableTypeUtil.h"
#include "engine/files.h"
#include "screens/lineup/UiCamp.h"
#include "screens/pve/UICopyMain.h"
#include "state/Shorthand.h"

void UICopyMain::InitCampShow() {
    // The arrows may ask for an id outside the saved range; UpdateHeroByID then finds nothing and
    // leaves the display as it is.
    press("Button_camp_left", [this] { UpdateHeroByID(m_campId - 1); });
    press("Button_camp_right", [this] { UpdateHeroByID(m_campId + 1); });
    press("Button_58", [this] {
        UiCamp* const editor = UiCamp::create();
        if (editor) editor->setCamp(m_mode);
        add(editor);
    });
}

void UICopyMain::UpdateHeroInfos(LineUpMode mode) {
    m_mode = mode;
    // Ids start at firstId, while read takes a place counted from 0. The count stops at the first
    // place that is empty: with three saved line-ups m_lastCampId ends at firstId + 2, with none
    // at firstId - 1.
    m_lastCampId = LineUpData::firstId - 1;
    while (LineUpData::read(m_lastCampId + 1 - LineUpData::firstId)) ++m_lastCampId;

    int id = LineUpData::chosenId(mode);
    auto lineUp = LineUpData::read(id - LineUpData::firstId);
    // The remembered line-up may be gone, so the first one takes its place.
    if (!lineUp) {
        id = LineUpData::firstId;
        lineUp = LineUpData::read(0);
    }
    // With nothing saved at all, the main team is shown and saved as a line-up.
    if (!lineUp) {
        lineUp = LineUpData::ofMainTeam();
        lineUp->Save();
    }
    showHeroes(lineUp->heroIds);
    UpdateCurCampID(id);
    // The stored data contains the mode, so it is renewed once m_mode has changed.
    setUIConfData(getUIConfData());
}

void UICopyMain::ReturnFromCamp() {
    if (!m_isClosed) UpdateHeroInfos(m_mode);
}

void UICopyMain::UpdateHeroByID(int id) {
    const auto lineUp = LineUpData::read(id - LineUpData::firstId);
    if (!lineUp) return;
    showHeroes(lineUp->heroIds);
    UpdateCurCampID(id);
}

void UICopyMain::UpdateCurCampID(int id) {
    m_campId = id;
    // The choice is kept under the key of the mode, so one mode does not overwrite another's.
    Settings::setNumber(keyOf(m_mode), id);
    const auto allow = [](Widget& arrow, bool on) {
        arrow.enabled = on;
        arrow.opacity = on ? 255 : 100;
    };
    allow(at("Button_camp_left"), id > LineUpData::firstId);
    allow(at("Button_camp_right"), id < m_lastCampId);
}

void UICopyMain::showHeroes(const std::vector<std::string>& heroIds) {
    constexpr int starTag = 11;
    for (int i = 0; i < 5; ++i) {
        Widget& panel = at(formatted("camp%02d", i + 1));
        // Five panels are filled, so heroIds must hold at least five entries. A hero not owned
        // gets a default record, with its icon and level hidden.
        const int card = std::atoi(heroIds[size_t(i)].c_str());
        const bool owned = account().getHeroNetIDWithConfigID(card) > 0;
        for (const char* part : {"Image_icon", "Image_lvbg", "Label_lv"}) panel.at(part).visible = owned;
        const AccountHero_ST hero = owned ? account().getHeroDataWithStringID(card) : AccountHero_ST();
        panel.at("Image_kuang").setPicture(TableTypeUtil::getQualityFrameForGood(hero.m_quality));
        panel.at("Image_icon").setPicture(tables().getConfigtab_card_attribute_sysDataST(card).hero_icon);
        panel.at("Label_lv").setText(hero.m_level);
        TableTypeUtil::setStarLeve(&panel.at("Image_star"), owned ? hero.m_star : -1, starTag, true);
    }
}
