#include "screens/hero/UIHeroAscending.h"

#include "app/TableTypeUtil.h"
#include "app/UtilForText.h"
#include "ui/Shorthand.h"

bool UIHeroAscending::init() {
    if (!openLayout("HeroAscending", {.popsIn = true, .comesBack = false, .uiopen = false})) return false;
    at("Label_9_0_0_1").setText(words(10220));
    closeOn("buttonClose_0_0_1", backSound);
    closeOn("button1", clickSound);
    press("button2", [this] { confirm(); });
    const AccountHero_ST& hero = account().getHeroDataWithStringID(m_details->m_heroId);
    if (m_mode == Quality) askForQuality(hero);
    else askForStar(hero);
    return true;
}

void UIHeroAscending::askForStar(const AccountHero_ST& hero) {
    const std::string name = tables().getConfigtab_card_attribute_sysDataST(m_details->m_heroId).hero_name;
    at("text1").setText(words(10128) + std::to_string(m_details->m_starUpGold) + words(10129) + "\n" + name + words(10130) +
                        std::to_string(hero.m_star + 2) + words(10131));
    at("Image_42_0").visible = false;
}

// "... gold, and the hero becomes ...", with its head in the old and the new frame.
void UIHeroAscending::askForQuality(const AccountHero_ST& hero) {
    const auto& style = at<Text>("text1");
    const auto text = [&](const std::string& words) {
        return RichTextDat_ST{words, int(style.fontSize), style.font, style.colour};
    };
    const auto widget = [](Widget& node) { return RichTextDat_ST{.kind = RichTextDat_ST::Custom, .node = node}; };
    const auto head = [&](int quality) { return widget(*TableTypeUtil::getIconImageFromID(m_details->m_heroId, quality)); };
    auto& coin = make<Image>("icon_goldstar.png");
    coin.setSize({42, 42});
    MixedLine& line = *UtilForText::createRichTextWithText(
        {text(words(10128) + std::to_string(m_details->m_qualityUpGold)), widget(coin), text(words(10129) + "\n"),
         head(hero.m_quality), text(words(10134)), head(hero.m_quality + 1)});
    line.setSize(style.size());
    line.position = {style.position.x - style.size().width / 2, style.position.y};
    m_layout->add(line);
    for (const char* used : {"text1", "Image_42_0"}) at(used).leave();
}

void UIHeroAscending::confirm() {
    if (m_details) m_mode == Quality ? m_details->qualityUp() : m_details->starUp();
    close();
}
