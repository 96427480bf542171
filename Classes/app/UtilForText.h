#pragma once

#include "engine/mixed_line.h"

// One piece of a line that mixes words, pictures and widgets.
struct RichTextDat_ST {
    enum Kind { Words = 1, Picture = 2, Custom = 3 };
    std::string text{};  // the words, or the picture's name
    int fontSize = 0;
    std::string font{};
    engine::Colour colour{};
    int kind = Words;
    engine::Hold<engine::Widget> node{};
};

struct UtilForText {
    static engine::MixedLine* createRichTextWithText(const std::vector<RichTextDat_ST>& runs);
    // A sentence with a picture in it, in the place and the look of a text of the layout.
    static void writeInPlaceOf(engine::Widget& text, const std::string& before, const std::string& picture, const std::string& after);
};
