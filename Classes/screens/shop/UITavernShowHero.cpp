/*
 * Presents one hero: initView fills the card from the tables, summon lets his figure appear in a
 * burst of light, and his voice follows after half a second. heroId turns the item id, of a card
 * or of chips, into the row that all of this reads. A press on the button or anywhere on the
 * layout leads to goOn, which tells the list of results, if there is one, to continue. Leaving the
 * screen posts an event on any path, not just through goOn.
 */
#include "screens/shop/UITavernShowHero.h"

#include "app/ObserverManger.h"
#include "app/TableTypeUtil.h"
#include "config/rules/Items.h"
#include "config/StrSplit.h"
#include "engine/figure.h"
#include "engine/sound.h"
#include "screens/shop/UITavernBuyTen.h"
#include "state/Shorthand.h"
#include "ui/NewHandManger.h"

UITavernShowHero::UITavernShowHero(int itemId, bool owned, UITavernBuyTen* results)
    : m_itemId(itemId), m_owned(owned), m_results(results) {}

int UITavernShowHero::heroId() const {
    // A card names its hero directly; only when that gives 0 is the item looked up as chips. An
    // item that is neither, or chips with an empty item_compound, yields 0.
    if (const int hero = rules::heroOf(m_itemId)) return hero;
    const auto item = tables().getConfigtab_item_base_sysDataST(m_itemId);
    if (item.item_sub_item != rules::HeroChip) return 0;
    const auto card = StrSplit::split(item.item_compound, ";,");  // what the chips become comes first
    return card.empty() ? 0 : std::atoi(card[0].c_str());
}

bool UITavernShowHero::init() {
    NewHandManger::sharedNewHandManger()->prloadEffectName("sound/lottery_card.wav");
    if (!openLayout("TavernShowHero", {.comesBack = false})) return false;
    m_layout->name = "RootMain";
    press("button2_0", [this] { goOn(); });
    press(*m_layout, [this] { goOn(); });
    initView();
    return true;
}

void UITavernShowHero::initView() {
    const auto hero = tables().getConfigtab_card_attribute_sysDataST(heroId());
    at("Button_yx_0_1").setPicture(hero.hero_icon);
    at("Image_31").setPicture(TableTypeUtil::getQualityFrameForGood(TableTypeUtil::getIconNameWithID(m_itemId).second));
    at("text3_0_1").setText(words(10331) + hero.hero_name);
    at("text3_0_1_2").setText(hero.hero_name);
    showStars(*m_layout, hero.hero_star);
    at("text3_0").visible = m_owned;
    at("text3_0").setText(words(10332) + std::to_string(TableTypeUtil::getHeroChipCount(m_itemId)) + words(10333));
    summon(std::to_string(hero.id));

    const std::string voice = "sound/hero_voice/" + hero.pitch_voice_resource;
    Sound::preload(voice);
    // The path is captured by value, since the sound starts after initView has returned.
    after(0.5f, [voice] { Sound::play(voice); });
}

// The hero steps out of the light.
void UITavernShowHero::summon(const std::string& figure) {
    QvCommon::AddArmatureResToOpenUi(m_uiName, figure);
    QvCommon::AddArmatureResToOpenUi(m_uiName, "tx_chouka", 2);
    const Point feet = Point{m_layout->size().width, m_layout->size().height} * 0.5f - Point{0, 100};
    auto& hero = make<Figure>(figure);
    hero.position = feet;
    hero.scale = 1.5f;
    // The figure stays hidden until the light sends "attackStart". It is added at 101, above the
    // light at 100, so that the hero stands in front of it.
    hero.visible = false;
    m_layout->add(hero, 101);

    auto& light = make<Figure>("tx_chouka");
    light.position = feet;
    light.onEvent = [steps = Link<Figure>(hero)](const Figure::Event& event) {
        if (event.name != "attackStart") return;
        steps->visible = true;
        steps->play("Character");
    };
    light.play(0);
    m_layout->add(light, 100);
}

void showStars(Widget& widget, int last) {
    const auto star = [&](int index) -> Widget& { return widget.at("star1_" + std::to_string(index)); };
    // Both are measured before a star moves. With stars 20 apart from x = 10, last = 2 and a
    // widget 100 wide, width is 40 and each star shifts by 30 - 10 = 20, to 30, 50 and 70. A
    // second call finds a shift of 0. The clamp keeps the index within the five stars; a last of
    // -1 shows none.
    const float first = star(0).position.x, width = star(std::clamp(last, 0, 4)).position.x - first;
    for (int i = 0; i < 5; ++i) {
        star(i).visible = i <= last;
        star(i).position.x += (widget.size().width - width) / 2 - first;
    }
}

// --- coming and going

void UITavernShowHero::goOn() {
    // The results go on before this screen closes, so the next hero's screen may already be added
    // by then. Without a list, the press only closes.
    if (m_results) m_results->ContinueAction();
    close();
}

void UITavernShowHero::onExit() {
    ObserverManger::shareObserverManger()->callBackEvent("mopUpResume", this);
    Screen::onExit();
}
