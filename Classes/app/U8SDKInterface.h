#pragma once

#include "engine/object.h"

#include <functional>
#include <map>
#include <string>

// The channel SDK of the phone, played by this machine: it initialises, logs in and hands orders to the host.

class U8LoginResult : public engine::Object {
public:
    std::string userID, sdkUserID, username, sdkUsername, token;
    bool isSuc = false, isSwitchAccount = false;
};

class U8ExtraGameData : public engine::Object {
public:
    int dataType = 0;
    std::string roleID, roleName;
    int roleLevel = 0, serverID = 0;
    std::string serverName;
    int moneyNum = 0;
};

class U8PayParams : public engine::Object {
public:
    static U8PayParams* create() { return &engine::make<U8PayParams>(); }
    std::string productId, productName, productDesc;
    int price = 0, buyNum = 0, coinNum = 0;
    std::string serverId, serverName, roleId, roleName;
    int roleLevel = 0;
    std::string vip, orderID, extension;
};

// An Object. Called in a later frame than the request, also before any scene runs.
class U8SDKCallback {
public:
    virtual void OnInitSuc(const std::map<std::string, std::string>& params) = 0;  // "channelName"
    virtual void OnLoginSuc(U8LoginResult* result) = 0;
    virtual void OnSwitchLogin() = 0;
    virtual void OnLogout() = 0;

protected:
    ~U8SDKCallback() = default;
};

class U8SDKInterface {
public:
    static U8SDKInterface* getInstance();
    void initSDK(U8SDKCallback* callback);
    void login();
    void submitGameData(U8ExtraGameData* data);
    void pay(U8PayParams* order);  // no result comes back

    // What this machine plays.
    void setChannel(const std::string& name, const std::string& sdkUserID);  // "qv" at first: a channel without a login
    void logOut();
    std::function<void(const U8PayParams&)> onPay;  // empty: the order goes to the log

private:
    engine::Link<U8SDKCallback> m_callback;
    std::string m_channel = "qv", m_userID;
};
