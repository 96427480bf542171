#pragma once

#include "ui/Screen.h"
#include "ui/ServerTalk.h"

// The login. Chosen server, notice, log-in over HTTP, connection, the tables on the first time, then one request after the
// other until the game knows the player; the last reply leads into the main city.
class UIDenglu : public Screen<UIDenglu>, public ServerTalk {
public:
    static Scene* createScene();
    static UIDenglu* onStage();            // of the running scene, or null

    static void SendLoginHttp();           // with the stored name
    void logInAs(const std::string& name, engine::Call<void()> accepted = {});  // until then the stored one stays
    // One question at a time: while the log-in waits for anything, nothing is asked.
    void askAccount(const std::string& url, engine::Call<void(const std::string& answer)> answered);
    bool takeAccount(const std::string& answer, bool registered = false);  // false: refused, and the player is told
    static void ParseLoginHttpStr(int position, const std::string& pair);
    void loginSDKOK();                     // logged in: goes on
    void giveUp();                         // whatever is under way; the player can try again
    void unanswered(int) override { giveUp(); }
    void refused(int command) override;
    void createRole(const std::string& name, int figure);  // of a new account: goes on, too
    void setServer(int id);                // shows the chosen server; an id below 1 asks for a choice

    void AddTestUi();                      // a panel to type another name into
    void ShowChangeUseIdForTest();

    bool init() override;
    void onEnter() override;
    void onExit() override;

private:
    static bool isReadyToLogIn();
    void getNetNotice();
    void SendGetServerListHttp();
    void HttpNetNoticeCallBack(const std::string& text);
    void GetServerListHttpCallBack(const std::string& text);
    void LoginHttpCallBack(const std::string& text);
    void beginAgain(const std::string& answer);

    void ClientNetStateChangeCallBack(std::string name, Object* state);
    void loadingGameStartForServer();
    void updateBar();
    void loadDataEnd();

    template <class Message> void link(int command, engine::Format<std::string> logged, int next);  // its reply asks for the next
    void linkReplies();
    void follow(int command);

    void setLayoutForLogin(bool login);    // else: loading
    bool isAnswerDue();
    void expectAnswer();                   // within ten seconds, or it gives up; each step says so anew

    static constexpr const char* accountTag = "login_http";
    Cmd::CreateRole_Request m_newRole;     // without a name: the account has one
};
