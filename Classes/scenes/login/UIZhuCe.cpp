/*
 * Runs a log-in panel and a registration panel on one screen. Text is checked when a field reports
 * a change, and goes back to its earlier state if it isn't allowed. Both requests go through the
 * running UIDenglu, which allows one question at a time. Only an accepted answer stores the
 * password and closes the screen; a registration first opens the choice of name and head.
 */
#include "scenes/login/UIZhuCe.h"

#include "scenes/login/UIDenglu.h"
#include "scenes/login/UILv2Interface01.h"
#include "state/Shorthand.h"

#include <algorithm>

bool UIZhuCe::init() {
    if (!openLayout("zhuce", {.comesBack = false, .uiopen = false, .uiclose = false})) return false;
    for (const char* panel : {"Panel_denglu", "Panel_zhuce"}) {
        press(at(panel).at("buttonClose"), [this] { close(); }, closeSound);
        // Both panels have a button of this name: on the log-in panel it switches to registration,
        // and there it sends the form.
        press(at(panel).at("Button_zhuce"), [this] {
            if (at("Panel_zhuce").visible) ZhuCe02();
            else showPanel(true);
        });
        // Looked up with find, so a panel may lack a row, such as the confirmation.
        for (const char* row : {"Image_name", "Image_pasw", "Image_pasw_confirm"})
            if (Widget* const found = at(panel).find(row)) InitTextField(*found);
    }
    press("Button_denglu", [this] { DengLu01(); });
    press("Button_fanhui", [this] { showPanel(false); });
    SetStr(typed("Panel_denglu", "Image_name"), QvCommon::getAccountName());
    SetStr(typed("Panel_denglu", "Image_pasw"), QvCommon::getAccountPwd());
    return true;
}

void UIZhuCe::close() {
    if (UIDenglu* const login = UIDenglu::onStage()) login->giveUp();
    Screen::close();
}

// --- rows

AskField& UIZhuCe::typed(const char* panel, const char* row) { return at(panel).at(row).at<AskField>("TextField_1"); }

void UIZhuCe::InitTextField(Widget& row) {
    AskField& field = typeAt(row.at<Text>("TextField_1"), 0);
    field.secret = row.name != "Image_name";
    field.onBegin = [&row](AskField& asked) {
        // Keeps the text from before the edit, which editBoxTextChanged puts back if the new one
        // is refused.
        asked.note = asked.text();
        row.at("TextField_2").visible = false;
    };
    field.onChange = [this](AskField& asked) { editBoxTextChanged(asked); };
    field.onEnd = [this](AskField& asked) { SetStr(asked, asked.text()); };
}

void UIZhuCe::SetStr(AskField& field, const std::string& text) {
    field.setText(text);
    // TextField_2 shows only while the field is empty, so text set by code must come through here
    // as well.
    as<Widget>(field.parent())->at("TextField_2").visible = text.empty();
}

void UIZhuCe::editBoxTextChanged(AskField& field) {
    constexpr float widest = 265;
    const Flaw flaw = CheckStringValid(field.text());
    if (flaw == Fine && field.textSize().width <= widest) return;
    // Fine gets this far only when the text is wider than 265, hence the third message.
    toast(words(flaw == BadLetter ? 10419 : flaw == BadLength ? 10423 : 10420));
    field.setText(field.note);
}

UIZhuCe::Flaw UIZhuCe::CheckStringValid(const std::string& text) {
    // The unsigned type keeps isalnum within its allowed range, and the limit of 128 shuts out the
    // bytes of multi-byte letters whatever the locale.
    const auto isPlain = [](unsigned char c) { return c < 128 && std::isalnum(c); };
    if (!std::ranges::all_of(text, isPlain)) return BadLetter;
    // Letters are judged before length: "ab_" is BadLetter, "abc12" BadLength, "abc123" Fine. An
    // empty text has no bad letter and ends as BadLength.
    return text.size() < 6 || text.size() > 15 ? BadLength : Fine;
}

void UIZhuCe::showPanel(bool registers) {
    at("Panel_denglu").visible = !registers;
    at("Panel_zhuce").visible = registers;
}

// --- with the account server

bool UIZhuCe::isComplete(const std::string& name, const std::string& password) {
    const bool complete = !name.empty() && !password.empty();
    if (!complete) toast(words(10422));
    return complete;
}

void UIZhuCe::DengLu01() {
    const std::string name = typed("Panel_denglu", "Image_name").text(), password = typed("Panel_denglu", "Image_pasw").text();
    if (!isComplete(name, password)) return;
    // The password is copied, so the one stored is the one typed when the button was pressed.
    // logInAs calls this only after an acceptance and before the login goes on, so the giveUp in
    // close comes early enough.
    const auto accepted = [this, password] {
        QvCommon::setAccountPwd(password);
        close();
    };
    if (UIDenglu* const login = UIDenglu::onStage()) login->logInAs(name, {this, accepted});
}

void UIZhuCe::ZhuCe02() {
    const std::string name = typed("Panel_zhuce", "Image_name").text(), password = typed("Panel_zhuce", "Image_pasw").text();
    // Two empty passwords are equal and pass here; isComplete stops them next.
    if (typed("Panel_zhuce", "Image_pasw_confirm").text() != password) return toast(words(10421));
    if (!isComplete(name, password)) return;
    const std::string url = QvCommon::getRegisterUrl(name, password);
    if (UIDenglu* const login = UIDenglu::onStage()) login->askAccount(url, {this, &UIZhuCe::ZhuCe01CallBack});
}

void UIZhuCe::ZhuCe01CallBack(const std::string& answer) {
    UIDenglu* const login = UIDenglu::onStage();
    // The flag demands the six pairs of a registration. After a refusal the screen stays open for
    // another try.
    if (!login || !login->takeAccount(answer, true)) return;
    QvCommon::setAccountPwd(typed("Panel_zhuce", "Image_pasw").text());
    // Added to the login screen and not to this one, which closes next.
    login->add(UILv2Interface01::create());
    close();
}
