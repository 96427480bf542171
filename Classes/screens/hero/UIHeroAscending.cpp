/*
 * Asks for consent to a star or quality step in a line of mixed text and pictures, then passes the
 * consent back to the hero's screen. The price is read from that screen's fields while the
 * question is built, so they must be up to date by then.
 */
#include "screens/hero/UIHeroAscending.h"

#include "app/TableTypeUtil.h"
#include "app/UtilForText.h"
#include "state/Shorthand.h"

namespace {

RichTextDat_ST text(const std::string& words) { return {.text = words, .fontSize = 35, .font = "mnjzy1.ttf"}; }
RichTextDat_ST picture(Image& image) { return {.kind = RichTextDat_ST::Custom, .node = image}; }

// "Pay ..., and the hero gets its second star", or its head in the old and the new frame.
MixedLine* questionOf(const UIHeroDetails* details, int mode) {
    if (!details) return nullptr;
    const AccountHero_ST& hero = account().getHeroDataWithStringID(details->m_heroId);
    const bool isStar = mode == UIHeroAscending::Star;
    auto& coin = make<Image>("icon_goldstar.png");
    coin.setSize({41, 41});
    const std::string gold = std::to_string(isStar ? details->m_starUpGold : details->m_qualityUpGold);
    std::vector<RichTextDat_ST> runs{text(words(10128) + gold), picture(coin), text(words(10129) + "\n")};
    if (isStar) {
        const std::string name = tables().getConfigtab_card_attribute_sysDataST(details->m_heroId).hero_name;
        // With m_star at 0 the text names star 2, with 1 it names star 3.
        runs.push_back(text(name + words(10130) + std::to_string(hero.m_star + 2) + words(10131)));
    } else {
        const auto head = [&](int quality) {
            Image& icon = *TableTypeUtil::getIconImageFromID(details->m_heroId, quality);
            icon.scale = 0.8f;
            return picture(icon);
        };
        const int now = hero.m_quality;
        // The same head appears twice, framed for the present quality and for the one above it.
        runs.insert(runs.end(), {head(now), text(words(10134)), head(now + 1), text(words(10133))});
    }
    return UtilForText::createRichTextWithText(runs);
}

}  // namespace

UIHeroAscending::UIHeroAscending(UIHeroDetails* details, int mode)
    : Screen(questionOf(details, mode), backSound), m_details(details), m_mode(mode) {}

void UIHeroAscending::confirmed() {
    // An empty link or a mode other than these two sends nothing.
    if (m_details && m_mode == Star) m_details->starUp();
    if (m_details && m_mode == Quality) m_details->qualityUp();
}
