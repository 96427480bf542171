/*
 * Shows the world chat and sends what the player writes to it. Messages come from the account's
 * chat data: showMessages clears the rows and rebuilds them in reverse order, from the last entry
 * to the first. Typing, picking a face and sending all end in UpdateTextRemain, which keeps
 * m_remain_count, the room that ExpressionEvent checks before it adds a face code. send adds no
 * row of its own, so a sent message appears once it is in the chat data and showMessages runs.
 */
#include "screens/social/UIChatscreen.h"

#include "config/rules/Talk.h"
#include "config/StrSplit.h"
#include "screens/social/UIGoodfriend.h"
#include "state/Shorthand.h"

#include <ranges>

using namespace client_protocol;

namespace {

// Three pages of 21 cells, each in three rows of seven, make 63 cells, of which 20, 41 and 62
// delete. A cell's number is also its face number, so the deleting cells offer no face.
constexpr int faces = 62, pages = 3, columns = 7, cells = 21;  // the last cell of a page deletes
constexpr float fontSize = 25;

bool deletes(int cell) { return cell % cells == cells - 1; }
// Faces count from 0 but their pictures from 1: face 0 is expression_01.png.
std::string pictureOf(int face) { return formatted("expression_%02d.png", face + 1); }

}  // namespace

bool UIChatscreen::init() {
    if (!openLayout("Chatscreen", {.uiopen = false, .uiclose = false})) return false;
    QvCommon::AddSpriteFramesWithFile("expression_extra", false);
    closeOn("Button_back", backSound);
    for (const char* later : {"Button_gh", "Button_sl"}) press(later, [this] { toast(words(10030)); });
    press("Button_friend", [this] { add(UIGoodfriend::create()); });
    press("Button_18", [this] { send(); });
    press("Button_19", [this] { at("expression").visible = !at("expression").visible; }, noSound);
    press("_scrollview_world", [this] { at("expression").visible = false; }, noSound);
    at<TypeField>("TextField_41").onType = [this](TypeField&, Typing what) {
        log("%s", words(80003 + int(what)));
        UpdateTextRemain();
    };
    at<ScrollArea>("_scrollview_world").onScroll = [](ScrollArea&, Scrolled where) {
        if (where != Scrolled::Moving) log("%s", words(80007 + int(where)));
    };
    cardsOnHeads();
    m_rows.takePattern(at("message"));
    initExpression();
    UpdateTextRemain();
    return true;
}

void UIChatscreen::onEnter() {
    LayoutScreen::onEnter();
    showMessages();
    // The stored messages are shown at once, and the server is asked for the list only when there
    // are none.
    if (account().getChatData(1).empty()) QvCommon::SendMsgPullChatList();
}

void UIChatscreen::showMessages() {
    m_rows.clear();
    for (const Cmd::TalkBroad& message : std::views::reverse(account().getChatData(1))) showMessage(message);
    at<ScrollArea>("_scrollview_world").scrollTo(0, 0.1f);
    refreshFriend();
}

void UIChatscreen::refreshFriend() { at("red_01").visible = UIGoodfriend::getHaveApllyRequest(); }

// --- the messages

std::vector<RichTextDat_ST> UIChatscreen::getRichDatasDataByText(const std::string& text, Colour colour) {
    std::vector<RichTextDat_ST> runs;
    for (const std::string& piece : StrSplit::split(text, "@")) {
        const bool isNumber = piece.find_first_not_of("0123456789") == std::string::npos;
        const size_t digits = std::min(piece.find_first_not_of('0'), piece.size() - 1);  // "007" is 7
        // At most two digits after the leading zeros reach stoi, so a long run of digits cannot
        // overflow it. Such a run, like 62 to 99, ends up at or above the limit and is written as
        // text: "@75@" shows as 75, without its signs.
        const int face = isNumber && piece.size() - digits <= 2 ? std::stoi(piece.substr(digits)) : faces;
        if (face >= faces) {
            runs.push_back({piece, int(fontSize), "", colour});
            continue;
        }
        auto& picture = make<Image>(pictureOf(face));
        // As large as the letters, so that a face fits into the line of text.
        picture.setSize({fontSize, fontSize});
        picture.note = std::to_string(face);
        runs.push_back({.kind = RichTextDat_ST::Custom, .node = picture});
    }
    return runs;
}

// The speaker stands at the left, the player at the right. The row grows with what is said.
void UIChatscreen::showMessage(const Cmd::TalkBroad& message) {
    const bool own = message.uid() == account().m_uid;
    Widget& row = m_rows.addTo(at("_scrollview_world"));
    Widget &speaker = row.at("head"), &bubble = row.at("dialog"), &tail = bubble.at("Image_42");
    // The left edge of the bubble serves both sides: for the player's own message the same
    // distance is kept from the right edge.
    const float width = row.size().width, beside = bubble.box().x, margin = 16;

    showHead(speaker, message.uid(), message.figure());
    speaker.at("Label_14").setText(message.name());
    showVip(speaker.at("Image_37"), own ? account().getUserVipLevel() : 0);  // messages do not tell that of others

    const Colour colour = bubble.at("Label_43").colour;
    MixedLine& said = *UtilForText::createRichTextWithText(getRichDatasDataByText(message.text(), colour));
    // The width is fixed and the height left at 0, so that writtenSize can tell how much room the
    // wrapped text takes. The bubble is then sized from that.
    said.setSize({bubble.size().width - 2 * margin, 0});
    const Size written = said.writtenSize();
    const Size size{std::max(written.width, 30.f) + 2 * margin, std::max(written.height + 24, 58.f)};
    // A row grows only when the bubble and its 24 of spacing do not fit. Text 50 high gives a
    // bubble of 74, and a row of 90 grows by 8.
    const float grown = std::max(0.f, size.height + 24 - row.size().height);
    row.setSize({width, row.size().height + grown});
    // Heights count from the bottom of the row, so the head must rise by the same amount to stay
    // at the top.
    speaker.position.y += grown;
    bubble.setSize(size);
    // The bubble hangs from its upper corner on the speaker's side, so a longer text widens it
    // toward the middle and downward.
    bubble.anchor = {own ? 1.f : 0.f, 1};
    bubble.position = {own ? width - beside : beside, row.size().height - 12};
    said.position = {margin, size.height / 2};
    bubble.add(said);
    tail.position = {own ? size.width + 6 : -6, size.height - 29};
    if (!own) return;
    // Mirrors the head within the row: at 10 with a width of 80 in a row of 600, it moves to 510.
    speaker.position.x = width - speaker.position.x - speaker.size().width;
    tail.rotation = 180;
}

// --- what the player writes

void UIChatscreen::initExpression() {
    at("face").setPicture(pictureOf(0));
    m_faces.takePattern(at("Image_22"));
    press(m_faces.pattern(), [this](Widget& cell) { ExpressionEvent(cell.tag); }, noSound);
    auto& book = at<Pages>("ScrollView_40");
    for (int page = 0; page < pages; ++page) {
        auto& sheet = make<Panel>(book.size());
        book.add(sheet);
        for (int i = 0; i < cells; ++i) {
            Widget& cell = m_faces.addTo(sheet);
            // The number runs on across the pages, so the fifth cell of the second page is 25.
            // ExpressionEvent needs nothing else to know the face.
            cell.tag = page * cells + i;
            cell.setPicture(deletes(cell.tag) ? "image_lt3.png" : pictureOf(cell.tag));
            // Cell 9 of a page stands in column 2 of the second row, 160 to the right and 85 down.
            cell.position += Point{float(i % columns) * 80, float(i / columns) * -85};
        }
    }
    book.onTurn = [this](Pages& turned) {
        for (int i = 0; const char* sign : {"image_light", "image_dark", "image_dark_0"})
            at(sign).setPicture(i++ == turned.present() ? "image_lt4.png" : "image_lt5.png");
        // The remainder is 0 only for pages 0 and 2, so the first and last page are logged and the
        // middle one is not.
        if (turned.present() % (pages - 1) == 0) log("%s", words(turned.present() ? 80010 : 80009));
    };
}

void UIChatscreen::ExpressionEvent(int cell) {
    Widget& field = at("TextField_41");
    std::string text = field.text();
    const std::string face = formatted("@%d@", cell);
    if (deletes(cell)) dropLastCharacter(text);
    else if (m_remain_count >= int(face.size())) text += face;
    else log("m_remain_count = %d can not insert expression", m_remain_count);
    field.setText(text);
    UpdateTextRemain();
}

void UIChatscreen::UpdateTextRemain() {
    // A text over the limit counts as no room left, never as a negative number.
    m_remain_count = std::max(0, rules::longestTalk - rules::unitsOf(at("TextField_41").text()));
    at("Label_10").setText("%d/%d", m_remain_count, rules::longestTalk);
}

void UIChatscreen::send() {
    Widget& field = at("TextField_41");
    if (!m_bCanTalk) return toast(words(10028));
    if (field.text().empty()) return toast(words(10029));
    Cmd::Talk_Request request;
    request.set_type(1);
    request.set_uid(account().m_uid);
    request.set_text(field.text());
    // If the request cannot be sent, the text stays in the field and the pause before the next
    // message does not begin.
    if (!ask(CP_TALK, request)) return;
    at("expression").visible = false;
    m_bCanTalk = false;
    run(delay(5), [this] { m_bCanTalk = true; });
    field.setText("");
    UpdateTextRemain();
}
