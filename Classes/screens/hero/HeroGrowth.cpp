// Levels, stars and qualities of a hero, on the screen that shows it.
#include "screens/hero/UIHeroDetails.h"

#include "app/TableTypeUtil.h"
#include "app/UtilShader.h"
#include "engine/sound.h"
#include "screens/dialogs/UIPrompt.h"
#include "screens/hero/UIHeroAscending.h"
#include "screens/hero/UIHeroStarUpOK.h"
#include "screens/hero/UIHeroStarUpOK2.h"
#include "screens/items/UIWarehouseC01.h"
#include "state/Shorthand.h"
#include "ui/UIBreadGuide.h"

using namespace client_protocol;

namespace {

constexpr int popups = 100;  // where they stand
// Stars count from 0, so a lastStar of 4 means five pictures.
constexpr int lastStar = 4, lastQuality = 13, lastLevel = 120;
constexpr Within guard{2};

void blink(Widget& widget) { widget.run(opacityTo(0, 0.2f), delay(0.1f), opacityTo(255, 0.2f)); }

}  // namespace

void UIHeroDetails::listenToGrowth() {
    reply<Cmd::TrainHero_Response>(CP_TRAIN_HERO, "-----client_protocol::CP_TRAIN_HERO:\n %s", [this](const auto&) {
        Sound::play("sound/soundLeveUp.wav");
    });
    reply<Cmd::BuHero>(CP_STAR_HERO, "英雄升星后的回调:%s", [this](const auto&) {
        playEffect("tx_shenxing");
        add(UIHeroStarUpOK::create(asked().tid()), popups);
    });
    // Unlike the two replies above, this one is applied by the handler itself. The power has to be
    // read before applyReply(), or the old value for the comparison would be lost.
    compare<Cmd::BuHero>(CP_QUALITY_HERO, "英雄升品后的回调:%s", [this](const auto&) {
        const int hero = asked().tid(), before = account().getHeroWarDataWithID(hero).power;
        applyReply();
        playEffect("tx_xigjiesj");
        add(UIHeroStarUpOK2::create(hero, before), popups);
    });
}

// The three growth commands exclude one another. Their costs are worked out from the account,
// which is out of date until the reply has come.
bool UIHeroDetails::isBusy() {
    return isWaitingFor(CP_TRAIN_HERO) || isWaitingFor(CP_STAR_HERO) || isWaitingFor(CP_QUALITY_HERO);
}

void UIHeroDetails::playEffect(const std::string& effect) {
    QvCommon::AddArmatureResToOpenUi(m_uiName, effect, 2);
    // An earlier effect may still be there; removing it by name keeps repeated upgrades from
    // piling up figures.
    m_layout->remove("effect");
    auto& glow = make<Figure>(effect);
    glow.name = "effect";
    glow.position = at("Panel_hero").position;
    glow.play("play");
    m_layout->add(glow, 2);
}

// --- levels

void UIHeroDetails::initUIHeroLeve() {
    const AccountHero_ST& it = hero();
    const int need = rules::levelRow(it.m_level).hero_up_grade;
    at("txt_hleve").setText(it.m_level);
    // At the last level the experience stands alone, without a goal. Below, a need of 0 gives an
    // empty bar instead of a division by zero; 50 of 200 gives 25.
    at("heroExp").setText(std::to_string(it.m_exp) + (it.m_level < lastLevel ? "/" + std::to_string(need) : ""));
    at("prgBar_exp").percent = need > 0 ? float(it.m_exp) / float(need) * 100 : 0;
    at("txt_fighting").setText(account().getHeroWarDataWithID(m_heroId).power);
}

Cmd::TrainHero_Request UIHeroDetails::trainingFor(const AccountHero_ST& hero) {
    Cmd::TrainHero_Request request;
    request.set_hid(hero.m_heroId);
    // At least 1, so that a hero whose experience already reaches the goal still asks for one
    // item.
    int need = std::max(1, rules::levelRow(hero.m_level).hero_up_grade - hero.m_exp);
    for (const int id : {100101, 100102, 100103}) {
        const int worth = tables().getConfigtab_item_base_sysDataST(id).item_use_effect;
        // Rounded up, then limited by what the player owns. For 250 missing and a worth of 100
        // that is 3; with only 2 owned, 50 remain for the next id. Once the need is 0 or less, the
        // later ids are skipped. The list may fall short of a level, or be empty.
        const int count = need > 0 && worth > 0 ? std::min(account().countOf(id), (need + worth - 1) / worth) : 0;
        if (count == 0) continue;
        Cmd::SimpleItem& item = *request.add_list();
        item.set_tid(id);
        item.set_num(count);
        need -= count * worth;
    }
    return request;
}

void UIHeroDetails::HeroUpLeve() {
    if (isBusy()) return;
    // The limit comes from the player's own level, not from the hero's.
    if (hero().m_level >= rules::levelRow(account().getUserLeve()).hero_level_limit) return toast(words(10155), popups);
    const auto request = trainingFor(hero());
    // An empty list means that the player has none of the usable items, so the guide to them opens
    // instead.
    if (request.list_size() > 0) ask(CP_TRAIN_HERO, request, guard);
    else parent()->add(UIBreadGuide::create());
}

// --- stars

void UIHeroDetails::initAscendingStar() {
    // Stores the chips, the need and the gold that askForStar() checks, so this must run again
    // after any of them changes.
    const int star = hero().m_star;
    const StarLeveNeedST& needs = account().m_starNeeds[m_heroId];
    m_chips = account().countOf(needs.m_fragmentId);
    m_chipsNeeded = needs.next(star);
    at("Image_chip").setPicture(TableTypeUtil::getIconNameWithID(needs.m_fragmentId).first);
    at("txt_spcount").setText("%d/%d", m_chips, m_chipsNeeded);
    // Capped for a surplus: 30 chips of 20 still give 100. A need of 0 means that no star follows,
    // and the bar is full.
    at("loadbar").percent = m_chipsNeeded > 0 ? std::min(100.f, float(m_chips) * 100 / float(m_chipsNeeded)) : 100;

    const int gold = rules::starGold(tables().getConfigtab_card_attribute_sysDataST(m_heroId), star);
    if (m_chipsNeeded == 0) m_starUpGold = 0;
    else if (gold > 0) m_starUpGold = gold;  // a star without a price keeps the one before
    for (const char* button : {"Button_sx", "Button_jia"}) {
        at(button).enabled = m_chipsNeeded > 0;
        (m_chipsNeeded > 0 ? UtilShader::removeWidgetGray : UtilShader::addWigetGray)(&at(button));
    }
    // Star 2 shows the pictures 0, 1 and 2.
    for (int i = 0; i <= lastStar; ++i) at("image_star" + std::to_string(i)).visible = star >= i;
}

// The first obstacle alone is reported: chips, then a running request, then gold. Nothing is sent
// here; the command goes out in starUp().
void UIHeroDetails::askForStar() {
    if (m_chips < m_chipsNeeded) {
        log("%s", words(80021));
        toast(words(10160), popups);
    } else if (isBusy()) toast(words(10156), popups);
    else if (account().getUserGold() < m_starUpGold) add(UIPrompt::create_coin(), popups);
    else add(UIHeroAscending::create(this, UIHeroAscending::Star), popups);
}

void UIHeroDetails::starUp() { ask(CP_STAR_HERO, m_heroId, guard); }

// --- qualities

void UIHeroDetails::initHeroShenJieNeed() {
    const AccountHero_ST& it = hero();
    const bool isLast = it.m_quality >= lastQuality;
    // After the last quality there is no row to read, so a default one takes its place and
    // m_qualityLevelOk stays false.
    const auto next = isLast ? tab_card_quality_sysDataStruct() : rules::qualityRow(m_heroId, it.m_quality + 1);
    m_qualityLevelOk = !isLast && it.m_level >= next.hero_advance_level;
    m_qualityItems = rules::pairsOf(next.hero_advance_materials);
    m_qualityUpGold = next.gold_expend;
    at("txt_jleve").setText("%d/%d", it.m_level, next.hero_advance_level);
    at("txt_needgold1").setText(m_qualityUpGold);
    at("txt_needgold1").colour = account().getUserGold() < m_qualityUpGold ? Colour{255, 10, 10} : white;
}

void UIHeroDetails::initAscendingQuality() {
    initHeroShenJieNeed();
    m_itemCells.fill(*m_layout, m_qualityItems, [this](Widget& cell, const rules::Pair& need, int i) {
        const auto item = tables().getConfigtab_item_base_sysDataST(need.id);
        // Spreads the cells by their index: the third, with i = 2, moves by 200.
        cell.position.x += 100 * float(i);
        cell.at("image_icon").setPicture(item.item_icon);
        cell.at("txt_heave").setText(account().countOf(need.id));
        cell.at("txt_need").setText("/%d", need.count);
        Widget& frame = cell.at("btn_fram");
        frame.setPicture(TableTypeUtil::getQualityFrameForGood(item.item_quality));
        // The id is copied into the handler, because `need` is a reference that ends with this
        // call.
        frame.onTouch = [this, id = need.id](Widget&, TouchPhase phase) {
            if (phase == TouchPhase::Ended) add(UIWarehouseC01::create(id), popups);
        };
    });
}

// What is missing blinks.
bool UIHeroDetails::isHeroCanShenJie() {
    if (!m_qualityLevelOk) {
        blink(at("txt_jleve"));
        return false;
    }
    bool complete = true;
    // Cells and items run in parallel, so initAscendingQuality() must have filled the cells for
    // the same list. The loop goes on after a miss, so that each missing item blinks. A level that
    // is too low ends the check earlier, and then no item blinks.
    for (int i = 0; const rules::Pair& need : m_qualityItems) {
        Widget& cell = m_itemCells[i++];
        if (account().countOf(need.id) >= need.count) continue;
        blink(cell.at("btn_fram"));
        complete = false;
    }
    return complete;
}

// The order matters, since isHeroCanShenJie() also makes widgets blink: it is asked only when
// there are items to need and the gold suffices. Its toast gets a second part when the level is
// what is missing.
void UIHeroDetails::askForQuality() {
    if (m_qualityItems.empty()) toast(words(10157), popups);
    else if (account().getUserGold() < m_qualityUpGold) add(UIPrompt::create_coin(), popups);
    else if (!isHeroCanShenJie()) toast(words(10158) + (m_qualityLevelOk ? "" : words(10159)), popups);
    else if (isBusy()) toast(words(10156), popups);
    else add(UIHeroAscending::create(this, UIHeroAscending::Quality), popups);
}

void UIHeroDetails::qualityUp() { ask(CP_QUALITY_HERO, m_heroId, guard); }
