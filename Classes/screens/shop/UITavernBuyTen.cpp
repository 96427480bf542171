/*
 * Plays back the results of a draw. init builds a hidden widget for each result, then openChest
 * starts the figures; when the stars have ended, AddItemRunaction sends off the first widget. From
 * there it is a loop by callbacks: onMoveEvent counts down what the current result still waits
 * for, moves m_flying on and calls AddItemRunaction again, until no result is left and the button
 * panel appears. m_flying indexes both m_results and m_shown, so the two must keep the same order
 * and length.
 */
#include "screens/shop/UITavernBuyTen.h"

#include "app/TableTypeUtil.h"
#include "config/rules/Items.h"
#include "engine/figure.h"
#include "engine/sound.h"
#include "engine/stage.h"
#include "screens/shop/UITavernShowHero.h"
#include "state/Shorthand.h"
#include "ui/NewHandManger.h"

namespace {

const std::string flySound = "sound/lottery_fly.wav", chestSound = "sound/open_lot.wav";

tab_card_attribute_sysDataStruct heroOf(int drawn) {
    return tables().getConfigtab_card_attribute_sysDataST(rules::heroOf(drawn));
}

}  // namespace

BaseUILayer* UITavernBuyTen::createFromManger(Object* data) {
    const auto* const draw = as<UITavernBuyTenDataClass>(data);
    // Data of another type gives nullptr instead of a screen.
    return draw ? create(draw->kind, draw->results, draw->tavern.get()) : nullptr;
}

bool UITavernBuyTen::init() {
    for (const std::string& sound : {flySound, chestSound}) NewHandManger::sharedNewHandManger()->prloadEffectName(sound);
    if (!openLayout("TavernBuyTen")) return false;
    closeOn("buttonBack", backSound);
    press("buttonBuy", [this] { drawAgain(); });
    tipOn(at("Button_item"), 25);
    m_items.takePattern(at("Button_item"));
    m_heroes.takePattern(at("Button_hero"));
    initView();
    initUIItems();
    openChest();
    return true;
}

void UITavernBuyTen::initView() {
    const TavernDraw& draw = TavernDraw::of(m_kind);
    if (draw.draws == 1) at("Image_type").setPicture("text_buyone.png");
    if (draw.costsGems) at("Image_mode").setPicture("icon_gem1.png");
    // The price shown for the next draw is the halved one while the activity runs.
    at("Label_num").setText(draw.charged());
    const int gift = tables().getConfigtab_lottery_baseDataST(draw.row).fix_reward_id;
    const std::string giftName = tables().getConfigtab_item_base_sysDataST(gift).item_name;
    at("Label_staticItem").visible = m_kind != GoldBox;
    at("Label_staticItem").setText(words(10328) + std::to_string(draw.draws) + words(10329) + giftName + words(10330));
    // The panel stays hidden until the last result has landed.
    HideButton(false);
}

// The argument says whether the panel is seen: true shows it, in spite of the method's name.
void UITavernBuyTen::HideButton(bool visible) { at("panelTavern2_0").visible = visible; }

// --- the results

void UITavernBuyTen::initUIItems() {
    for (const UITavernResponse_ST& result : m_results) {
        Widget& shown = addItem(result);
        // All widgets wait hidden at the same point above the chest, from which their flights
        // start.
        shown.position = Point{m_layout->size().width, m_layout->size().height} * 0.5f - Point{0, 50};
        shown.visible = false;
        shown.z = 50;
        m_shown.push_back(shown);
    }
}

Widget& UITavernBuyTen::addItem(const UITavernResponse_ST& result) {
    const auto [icon, quality] = TableTypeUtil::getIconNameWithID(result.configId);
    const std::string frame = TableTypeUtil::getQualityFrameForGood(quality);
    // Only a hero who is new gets the large card with stars. One who was owned already takes the
    // item form below, with his icon and the number of chips as its count.
    if (result.isHero && !result.isOwned) {
        Widget& card = m_heroes.addTo(*m_layout);
        const auto hero = heroOf(result.configId);
        card.setPicture(hero.hero_icon);
        card.at("Image_heroqua").setPicture(frame);
        showStars(card, hero.hero_star);
        return card;
    }
    Widget& item = m_items.addTo(*m_layout);
    item.setPicture(result.isHero ? heroOf(result.configId).hero_icon : icon);
    // For an owned hero the tag is the id of his fragments, not that of the drawn card.
    item.tag = result.isHero ? account().m_starNeeds[heroOf(result.configId).id].m_fragmentId : result.configId;
    item.at("Image_itemqua").setPicture(frame);
    item.at("Label_num").setText(result.count);
    item.add(TableTypeUtil::getChipImage(result.configId));
    return item;
}

// --- the chest, and one flight after the other

void UITavernBuyTen::openChest() {
    const Point middle = Point{m_layout->size().width, m_layout->size().height} * 0.5f - Point{0, 200};
    const std::string light = "ui/tx/Tavern/tx_xiangzhi0xin.png";
    QvCommon::AddSpriteResNameToOpenUi(m_uiName, light);
    auto& glow = make<Image>(light);
    glow.position = middle + Point{0, 40};
    glow.scale = 1.5f;
    glow.run(forEver(turnBy(360, 5)));
    m_layout->add(glow, 10);

    const auto figure = [&](const char* name, int z) -> Figure& {
        QvCommon::AddArmatureResToOpenUi(m_uiName, name, 2);
        auto& made = make<Figure>(name);
        made.position = middle;
        made.play(0);
        m_layout->add(made, z);
        return made;
    };
    figure("tx_chongxiangz", 15);
    Figure& stars = figure("tx_xingxing02", 16);
    stars.scale = 1.5f;
    stars.onEvent = [this](const Figure::Event& event) {
        // The figure may send other events too; only the end of its play starts the flights.
        if (event.name != "playEnd") return;
        event.figure.leave();
        AddItemRunaction();
    };
    Sound::play(chestSound);
}

void UITavernBuyTen::AddItemRunaction() {
    constexpr int columns = 5;
    // Also the way out for an empty result list, which shows the panel at once.
    if (m_flying >= m_results.size()) return HideButton(true);
    const UITavernResponse_ST& result = m_results[m_flying];
    const Size size = m_items.pattern().size();
    const int column = int(m_flying) % columns, row = int(m_flying) / columns;
    // Places run in rows of five from the pattern's own position. Result 7 gets column 2 and row
    // 1: two widths plus 10 to the right, one height plus 25 down.
    const Point place = m_items.pattern().position + Point{float(column) * (size.width + 5), -float(row) * (size.height + 25)};

    Widget& shown = *m_shown[m_flying];
    shown.visible = true;
    // Set before the flight and the hero's screen start, because both report back by counting it
    // down.
    m_waitsFor = result.isHero ? 2 : 1;
    // A lone result flies to the place of the hero card, whether it is a hero or an item.
    shown.run(goTo(m_results.size() == 1 ? m_heroes.pattern().position : place, 0.3f), [this] { onMoveEvent(); });
    Sound::play(flySound);
    if (result.isHero) Stage::add(UITavernShowHero::create(result.configId, result.isOwned, this), 2000);
}

void UITavernBuyTen::onMoveEvent() {
    // For a hero the flight and the closing of his screen may come in either order: the first
    // takes 2 to 1 and returns, the second reaches 0 and goes on. An item needs only its flight.
    if (--m_waitsFor > 0) return;
    ++m_flying;
    AddItemRunaction();
}

void UITavernBuyTen::ContinueAction() { onMoveEvent(); }

void UITavernBuyTen::drawAgain() {
    if (m_tavern) m_tavern->draw(m_kind);
    close();
}
