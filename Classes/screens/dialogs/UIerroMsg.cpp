/*
 * Turns an error number into the text of a dialog and decides what its button does. init() takes
 * the text from message(), which looks at a few special codes first and then at the table, and the
 * title from the table alone. Codes that end the game set a flag in the account, which confirm()
 * reads when the button is pressed.
 */
#include "screens/dialogs/UIerroMsg.h"

#include "engine/stage.h"
#include "state/Shorthand.h"
#include "ui/UIOpenManager.h"

namespace {

// The codes `first` to `last` show the language texts from `text` on, and `title` unless it is 0.
struct Row { int first, last, text, title = 0; };
// The distance from `first` is added to `text`: code 103 lies one after 102 and shows 10073.
// Ranges must not overlap, because rowOf() takes the first match.
constexpr Row rows[] = {
    {102, 104, 10072},          {106, 106, 10075},          {108, 116, 10077},      {121, 122, 10086},
    {201, 208, 10088},          {10001, 10002, 10096},      {10003, 10003, 10109},  {10007, 10007, 10110},
    {11002, 11002, 10099, 10098}, {11003, 11003, 10101, 10100}, {11004, 11006, 10111}, {11301, 11302, 10104},
    {11303, 11303, 10107, 10106}, {11401, 11402, 10114},    {11501, 11503, 10116},  {11601, 11601, 10120},
    {11701, 11701, 10108},      {11801, 11802, 10121},      {12001, 12001, 10103, 10102}, {30001, 30001, 10119},
};

const Row* rowOf(int code) {
    for (const Row& row : rows)
        if (row.first <= code && code <= row.last) return &row;
    return nullptr;
}

// In the login scene and in a battle the screens below must stay, or nothing is left to press.
bool mayCloseScreens() {
    const Scene* scene = Stage::scene();
    return scene && scene->tag != 2001 && scene->tag != 2003 && !scene->child("WarScenceLayer");
}

}  // namespace

bool UIerroMsg::init() {
    if (!openLayout("erroMsg")) return false;
    press("btn_ok", [this] { confirm(); }, noSound);
    at("text1").setText(message());
    if (const Row* row = rowOf(m_number); row && row->title) at("Label_8").setText(words(row->title));

    // The flag belongs to the account, not to this dialog: once it is set, the button of any later
    // UIerroMsg quits as well.
    if (m_number == ERROR_EXIT_GAME || m_number == ERROR_EXIT_GAME_TOO) account().m_isExitGame = true;
    return true;
}

std::string UIerroMsg::message() const {
    switch (m_number) {
    case 0: return m_msg;
    case ERROR_NO_RESPONSE: return "ERROR_NO_RESPONSE," + words(10069) + "100";
    case ERROR_EXIT_GAME: return words(10070) + words(10071);
    case ERROR_LOCAL_OBJECT: return "ERROR_LOCAL_OBJECT," + words(10076) + "107";
    }
    if (const Row* row = rowOf(m_number)) return words(row->text + m_number - row->first);
    // A code without a row still shows its number, so that the player can report it.
    return words(10123) + words(10124) + std::to_string(m_number);
}

void UIerroMsg::confirm() {
    if (account().m_isExitGame) Stage::quit();
    // Where the screens must stay, this code only closes its own dialog.
    if (m_number == ERROR_CLOSE_SCREENS && mayCloseScreens()) UIOpenManager::shareUIOpenManager()->CloseAllOpenedUi("");
    else close();
}
