#pragma once

#include "ui/Screen.h"

// The player's account: logs in with another one, or registers a new one.
class UIZhuCe : public Screen<UIZhuCe> {
public:
    enum Flaw { Fine, BadLetter, BadLength };
    static Flaw CheckStringValid(const std::string& text);  // of a name or a password

    bool init() override;
    void close() override;  // withdraws what it has asked

private:
    void InitTextField(Widget& row);
    void SetStr(AskField& field, const std::string& text);
    void editBoxTextChanged(AskField& field);
    AskField& typed(const char* panel, const char* row);
    void showPanel(bool registers);
    bool isComplete(const std::string& name, const std::string& password);
    void DengLu01();
    void ZhuCe02();
    void ZhuCe01CallBack(const std::string& answer);
};
