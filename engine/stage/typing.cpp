/*
 * Routes keyboard input to the single text field that is open. The take calls only queue an event,
 * and the field is looked up when that event runs, so input goes to whichever field is open by
 * then or is dropped if none is. TypeField changes its own text at once and reports each step
 * through onType. AskField edits a draft that replaces its text only when closing is confirmed.
 */
#include "engine/typing.h"

#include "engine/paint/canvas.h"
#include "engine/paint/written.h"
#include "engine/stage/loop.h"

namespace engine {

using inside::Stagehand;

// --- the one field that is open

void FrameLoop::write(TypedLine& field) {
    // Touching the open field again must not close it, or an AskField would lose its draft.
    if (writing.get() == &field) return;
    stopWriting();
    writing = field;
    if (onKeyboard) onKeyboard(true);
    field.opened();
}

void FrameLoop::stopWriting(bool confirmed) {
    TypedLine* const field = writing;
    if (!field) return;
    // Emptied before anyone is told, so isOpen() is already false in closed() and a nested
    // stopWriting() returns at once.
    writing = {};
    if (onKeyboard) onKeyboard(false);
    if (Stagehand::onStage(*field)) field->closed(confirmed);
}

void FrameLoop::takeText(const std::string& text) {
    std::string line = text;
    // Line breaks and other control bytes go: "a\nb" becomes "ab". Read as unsigned, bytes from
    // 128 up stay, which keeps UTF-8 letters whole.
    std::erase_if(line, [](unsigned char letter) { return letter < ' ' || letter == 127; });
    events.push_back({false, [this, line] { if (writing && !line.empty()) writing->typed(line); }});
}
void FrameLoop::takeDelete() {
    events.push_back({false, [this] { if (writing) writing->erased(); }});
}
void FrameLoop::takeKeyboardClosed() {
    events.push_back({false, [this] { stopWriting(); }});
}

// --- what both kinds have in common

TypedLine::TypedLine(std::string_view text, float fontSize, std::string_view font) : Text(text, fontSize, font) {
    touchable = true;
    alignY = 0.5f;
}
bool TypedLine::isOpen() const { return loop().writing.get() == this; }
void TypedLine::onExit() {
    Text::onExit();
    if (isOpen()) loop().stopWriting();
}
void TypedLine::react(TouchPhase phase) {
    if (phase == TouchPhase::Ended) loop().write(*this);
}

void TypedLine::draw(Canvas& canvas, const Matrix& place, const Look& look) const {
    const Size room = size();
    if (const Frame* ground = picture()) canvas.nineSlice(place, ground->patch, room, look);
    const Written& line = Written::get(isOpen() ? shown() + "|" : shown(), font, fontSize, 0);
    // A line too wide for its area is set to the right, so that its end with the cursor stays in
    // view and the clip cuts its beginning.
    const bool fits = area.width <= 0 || line.size.width <= area.width;
    canvas.clip(place, {0, 0, room.width, room.height});
    line.draw(canvas, place, room, fits ? alignX : 1, alignY, look, outline);
    canvas.unclip();
}

// --- typed into directly

void TypeField::opened() {
    callGame([this] { onType(*this, Typing::Attached); });
}
void TypeField::typed(const std::string& piece) {
    setText(text() + piece);
    callGame([this] { onType(*this, Typing::Inserted); });
}
void TypeField::erased() {
    if (text().empty()) return;
    std::string left = text();
    dropLastCharacter(left);
    setText(left);
    callGame([this] { onType(*this, Typing::Deleted); });
}
void TypeField::closed(bool) {
    callGame([this] { onType(*this, Typing::Detached); });
}

// --- asked for

AskField::AskField(Size size, std::string_view background) {
    setSize(size);
    setPictures({background});
}
std::string AskField::shown() const {
    const std::string& line = isOpen() ? m_draft : text();
    // One star for each character, not for each byte.
    return secret ? std::string(size_t(characters(line)), '*') : line;
}
void AskField::opened() {
    callGame([this] { onBegin(*this); });  // it may put another text first
    m_draft = text();
}
void AskField::typed(const std::string& piece) {
    // The piece goes in whole and is then cut from the end: limit 5, "abc" and "defg" give
    // "abcde". A limit of 0 means none.
    m_draft += piece;
    while (limit > 0 && characters(m_draft) > limit) dropLastCharacter(m_draft);
}
void AskField::erased() { dropLastCharacter(m_draft); }
void AskField::closed(bool confirmed) {
    // The scene is asked for before each handler, because the one before may have taken the field
    // off it.
    const auto tell = [this](const auto& handler) {
        if (scene()) callGame([&] { handler(*this); });
    };
    if (confirmed && m_draft != text()) {
        setText(m_draft);
        tell(onChange);
    }
    tell(onEnd);
    if (confirmed) tell(onReturn);
}

}  // namespace engine
