/*
 * Holds what the log-in needs and builds the addresses of its requests. The account name, the
 * password and the chosen server are kept through Settings, while the server address, the channel
 * and the SDK flags sit in s_state, in memory alone, and have to be set again after each start. A
 * request address is a head made from the current address plus the query that request() adds, so
 * address and channel must be set before one is built.
 */
#include "app/QvCommon.h"

#include "app/LocalUserDataManger.h"
#include "app/U8SDKInterface.h"
#include "engine/files.h"
#include "engine/words.h"
#include "net/HttpManager.h"
#include "state/AccountDataManger.h"

namespace {

constexpr const char *accountKey = "key_formid_file", *passwordKey = "key_pwd_file", *serverKey = "key_select_server_id",
                     *serverNameKey = "ServerName";

struct {
    std::string address, channel;
    bool sdkReady = false, sdkLoggedIn = false;
} s_state;

// The head must already end in a question mark, because the first parameter follows it directly.
// Account and channel are free text and go through forUrl; the server is a number: 3 gives
// "&server=3".
std::string request(const std::string& head, const std::string& account) {
    return head + "fuid=" + forUrl(account) + "&fname=" + forUrl(s_state.channel) +
           "&server=" + std::to_string(Settings::number(serverKey)) + "&version=" + QvCommon::getVersionStr();
}

}  // namespace

std::string QvCommon::getAccountName() { return Settings::text(accountKey); }

void QvCommon::setAccountName(const std::string& name) {
    // Server, server name and volume are read before the clearing below and written back after it,
    // so they outlive a change of account.
    const int server = Settings::number(serverKey);
    const std::string serverName = Settings::text(serverNameKey);
    LocalUserDataManger& user = *LocalUserDataManger::shareLocalUserDataManger();
    const float volume = user.getEffectVolmue();
    // The same name again clears nothing. A new name also wipes the stored password, so
    // setAccountPwd has to be called after this method, not before.
    if (Settings::text(accountKey) != name) Settings::clear();
    user.setEffectVolmue(volume);
    Settings::setNumber(serverKey, server);
    Settings::setText(serverNameKey, serverName);
    Settings::setText(accountKey, name);
}

std::string QvCommon::getAccountPwd() {
    const std::string locked = Settings::text(passwordKey);
    // Empty text stands for no password and bypasses Safe, just as setAccountPwd stores it.
    return locked.empty() ? "" : Safe::unlock(locked);
}
void QvCommon::setAccountPwd(const std::string& password) {
    Settings::setText(passwordKey, password.empty() ? "" : Safe::lock(password));
}

void QvCommon::setCurrentServerIp(const std::string& address) { s_state.address = address; }
std::string QvCommon::getCurrentServerIp() { return s_state.address; }
std::string QvCommon::getLoginUrlHead() { return "http://" + s_state.address + "/login?"; }
std::string QvCommon::getRegisterUrlHead() { return "http://" + s_state.address + "/register?"; }
std::string QvCommon::getLoginUrl(const std::string& name) { return request(getLoginUrlHead(), name); }
std::string QvCommon::getRegisterUrl(const std::string& name, const std::string&) { return request(getRegisterUrlHead(), name); }
std::string QvCommon::getServerListUrl() { return "http://" + s_state.address + "/serverstatus"; }

void QvCommon::setSdkChannelName(const std::string& name) { s_state.channel = name; }
std::string QvCommon::getSdkChannelName() { return s_state.channel; }
void QvCommon::setSdkInitStatus(const bool& done) { s_state.sdkReady = done; }
bool QvCommon::getSdkInitStatus() { return s_state.sdkReady; }
void QvCommon::setSdkLoginStatus(const bool& loggedIn) { s_state.sdkLoggedIn = loggedIn; }
bool QvCommon::getSdkLoginStatus() { return s_state.sdkLoggedIn; }
void QvCommon::sdkLogin() { U8SDKInterface::getInstance()->login(); }

void QvCommon::submit_extend_data(int dataType) {
    AccountDataManger& player = *AccountDataManger::sharedAccountDataManger();
    auto& data = make<U8ExtraGameData>();
    data.dataType = dataType;
    data.roleID = player.m_uid;
    data.roleName = player.m_name;
    data.roleLevel = player.getUserLeve();
    data.serverID = Settings::number(serverKey);
    data.serverName = std::to_string(data.serverID);
    data.moneyNum = player.getUserGold();
    U8SDKInterface::getInstance()->submitGameData(&data);
}
