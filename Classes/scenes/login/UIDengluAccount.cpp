// What the login screen asks the account server, and how it reads the answers: plain texts, cut at their separators.
#include "config/StrSplit.h"
#include "engine/files.h"
#include "net/HttpManager.h"
#include "scenes/login/UIDenglu.h"
#include "scenes/login/UIGongGao.h"
#include "scenes/login/UIServerSelect.h"
#include "state/Shorthand.h"

// Text that doesn't begin with a number counts as 0.
static int numberIn(const std::string& text) { return std::atoi(text.c_str()); }
static void get(const std::string& url, const char* tag, HttpManager::CallBack then) {
    HttpManager::shareHttpManager()->sendGetRequest(url, tag, then);
}

// --- the notice

void UIDenglu::getNetNotice() {
    get("http://" + QvCommon::getCurrentServerIp() + "/loadnotice", "LoadNotice", {this, &UIDenglu::HttpNetNoticeCallBack});
}

void UIDenglu::HttpNetNoticeCallBack(const std::string& text) {
    if (text.empty()) return;
    // The last character is dropped whatever it is, so the text must end in one closing sign:
    // "1&A&B&C|" leaves the single notice 1, A, B, C.
    for (const std::string& notice : StrSplit::split(text.substr(0, text.size() - 1), "|")) {
        const auto fields = StrSplit::split(notice, "&");
        if (fields.size() >= 4) tables().announcement.store({numberIn(fields[0]), fields[1], fields[2], fields[3]});
    }
    // Comes after the storing, since the notice screen lays out the table in its init. An empty
    // answer has returned above and opens nothing.
    if (Scene* const here = scene()) here->add(UIGongGao::create());
}

// --- the servers: "901001=1|One&901002=1|Two"

void UIDenglu::SendGetServerListHttp() { get(QvCommon::getServerListUrl(), "getserverlist_http", {this, &UIDenglu::GetServerListHttpCallBack}); }

void UIDenglu::GetServerListHttpCallBack(const std::string& text) {
    log("GetServerListHttpCallBack:%s", text);
    netSocketManger& socket = *netSocketManger::sharednetSocketManger();
    // The list is built anew from each answer, so a server that is no longer sent disappears from
    // it.
    socket.m_serverList.clear();
    for (const std::string& item : StrSplit::split(text, "&")) {
        const auto pair = StrSplit::split(item, "=");
        // An item without "=" is handed on as it is, so the one size check below catches both
        // faults. "901001=1|One" becomes 901001 and then 1, One; "901001" and "901001=1" are
        // logged and skipped. A server whose first field isn't 1 is left out without a log line.
        const auto server = pair.size() < 2 ? pair : StrSplit::split(pair[1], "|");
        if (server.size() < 2) log("[UIDenglu::GetServerListHttpCallBack]error %s.size() < 2", pair.size() < 2 ? "strItem" : "strName");
        else if (numberIn(server[0]) == 1) socket.AddServerData({server[1], numberIn(pair[0]), 1});
    }
    // A stored id below 1 means that nothing was chosen yet; the last server of the list then
    // stands in. This has to precede the selection screen, whose init shows the present login
    // server.
    if (Settings::number("key_select_server_id") < 1 && !socket.m_serverList.empty()) socket.setLoginServer(socket.m_serverList.back());
    add(UIServerSelect::create());
}

// --- the log-in: "e=0&n=name&u=id&t=token&a=address&s=server&p=password", or a refusal of fewer pairs

static int statusOf(const std::string& answer) {
    // Reads the first pair only and ignores its key: "e=5&n=x" gives 5. An answer without such a
    // value gives -1, which is neither an acceptance nor one of the refusals that have a text.
    const auto pairs = StrSplit::split(answer, "&");
    const auto first = pairs.empty() ? pairs : StrSplit::split(pairs[0], "=");
    return first.size() > 1 ? numberIn(first[1]) : -1;
}

void UIDenglu::SendLoginHttp() {
    UIDenglu* const screen = onStage();
    if (!screen) return;
    // Ends any wait first, because askAccount asks nothing while an answer is due.
    screen->giveUp();
    screen->askAccount(QvCommon::getLoginUrl(QvCommon::getAccountName()), {screen, &UIDenglu::LoginHttpCallBack});
}

void UIDenglu::askAccount(const std::string& url, HttpManager::CallBack answered) {
    // The question is dropped, not queued, and its callback never runs.
    if (isAnswerDue()) return;
    expectAnswer();
    get(url, accountTag, {this, [this, answered](const std::string& answer) {
        // The wait ends before the answer is handed on, because the receiver may ask again at
        // once: LoginHttpCallBack does so to register an unknown name, and askAccount would drop
        // that second question otherwise.
        giveUp();
        answered(answer);
    }});
}

void UIDenglu::LoginHttpCallBack(const std::string& text) {
    constexpr int unknownName = 5;
    const std::string name = QvCommon::getAccountName();
    // A stored name that the server doesn't know is registered with an empty password, and
    // beginAgain takes over. Without a stored name there is nothing to register, so the answer is
    // treated as an ordinary refusal.
    if (statusOf(text) == unknownName && !name.empty())
        return askAccount(QvCommon::getRegisterUrl(name, ""), {this, &UIDenglu::beginAgain});
    if (takeAccount(text)) loginSDKOK();
}

// The server has lost the account: a new one has its name, and nothing else of what the settings hold.
void UIDenglu::beginAgain(const std::string& answer) {
    // Read before the answer is taken, since a seventh pair would overwrite the stored password;
    // it is written back last, after the name has been cleared and set again.
    const std::string password = QvCommon::getAccountPwd();
    if (!takeAccount(answer, true)) return;
    const std::string name = QvCommon::getAccountName();
    QvCommon::setAccountName("");
    QvCommon::setAccountName(name);
    QvCommon::setAccountPwd(password);
    loginSDKOK();
}

void UIDenglu::logInAs(const std::string& name, engine::Call<void()> accepted) {
    // The caller's part runs before the login goes on. UIZhuCe closes itself in it, and its close
    // calls giveUp, which would otherwise hit the steps that loginSDKOK has just begun. After a
    // refusal neither of the two runs.
    const auto answered = [this, accepted](const std::string& answer) {
        if (!takeAccount(answer)) return;
        accepted();
        loginSDKOK();
    };
    askAccount(QvCommon::getLoginUrl(name), {this, answered});
}

bool UIDenglu::takeAccount(const std::string& answer, bool registered) {
    const auto pairs = StrSplit::split(answer, "&");
    const int status = statusOf(answer);
    log("LoginHttpCallBack:%d pairs, status %d", pairs.size(), status);
    // A registration must bring six pairs, a log-in five. Unless the count is reached and the
    // status is 0, nothing of the answer is stored.
    const bool isWhole = pairs.size() >= (registered ? 6 : 5), isAccepted = isWhole && status == 0;
    const std::string before = account().m_uid;
    // Starts at 1, as pair 0 is the status.
    for (size_t i = 1; isAccepted && i < pairs.size(); ++i) ParseLoginHttpStr(int(i), pairs[i]);
    if (account().m_uid != before) m_newRole.Clear();  // the name was for another account
    // A short refusal has its own text for the statuses 2 to 7, words 10424 to 10429; status 5
    // shows 10427.
    if (!isWhole && status >= 2 && status <= 7) toast(words(10424 + status - 2));
    return isAccepted;
}

// The place in the answer decides what a value means; the key before "=" isn't looked at, so the
// order of the pairs must hold. A pair without a value leaves the old setting in place.
void UIDenglu::ParseLoginHttpStr(int position, const std::string& pair) {
    const auto parts = StrSplit::split(pair, "=");
    if (parts.size() < 2) return;
    const std::string& value = parts[1];
    switch (position) {
    case 1: return QvCommon::setAccountName(value);
    case 2: account().m_uid = value; return;
    case 3: return netSocketManger::sharednetSocketManger()->setSessionToken(value);
    case 4: return netSocketManger::sharednetSocketManger()->setServerUrl(value);
    case 5: return Settings::setNumber("key_select_server_id", numberIn(value));
    case 6: return QvCommon::setAccountPwd(value);
    default: log("error: ParseLoginHttpStr...");
    }
}
