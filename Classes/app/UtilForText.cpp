/*
 * Builds lines that mix words, pictures and widgets, and can put such a line where a text of a
 * layout stood. writeInPlaceOf describes its sentence as three runs and lets
 * createRichTextWithText turn them into pieces. Who calls createRichTextWithText directly has to
 * place the line and add it to a parent.
 */
#include "app/UtilForText.h"

engine::MixedLine* UtilForText::createRichTextWithText(const std::vector<RichTextDat_ST>& runs) {
    auto& line = engine::make<engine::MixedLine>();
    for (int tag = 0; const RichTextDat_ST& run : runs) {
        const float size = float(run.fontSize);
        if (run.kind == RichTextDat_ST::Words)
            line.append({.text = run.text, .fontSize = size, .font = run.font, .colour = run.colour, .tag = tag});
        if (run.kind == RichTextDat_ST::Picture) line.append({.picture = run.text, .colour = run.colour, .tag = tag});
        if (run.kind == RichTextDat_ST::Custom) line.append({.widget = run.node, .colour = run.colour, .tag = tag});
        // Counts runs of an unknown kind too, so a tag is always the index in runs.
        ++tag;
    }
    line.anchor = {0.25f, 0.5f};
    return &line;
}

void UtilForText::writeInPlaceOf(engine::Widget& text, const std::string& before, const std::string& picture, const std::string& after) {
    const auto* const look = engine::as<engine::Text>(&text);
    // 25 stands in when the widget is not a Text; the picture is then 32.5 square.
    const int size = look ? int(look->fontSize) : 25;
    auto& coin = engine::make<engine::Image>(picture);
    coin.setSize({1.3f * float(size), 1.3f * float(size)});
    engine::MixedLine& line = *createRichTextWithText({{before, size, "", text.colour},
                                                       {.kind = RichTextDat_ST::Custom, .node = coin},
                                                       {after, size, "", text.colour}});
    line.setSize(text.size());
    line.position = {text.box().x, text.box().centre().y};
    text.parent()->add(line);
    // Hidden, not removed; the new line has already taken its size, colour and place from it.
    text.visible = false;
}
