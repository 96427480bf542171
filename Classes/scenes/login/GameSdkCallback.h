#pragma once

#include "app/U8SDKInterface.h"

// Hears the channel SDK: ready, logged in, logged out.
class GameSdkCallback : public engine::Object, public U8SDKCallback {
public:
    static GameSdkCallback* Instance();
    void OnInitSuc(const std::map<std::string, std::string>& params) override;
    void OnLoginSuc(U8LoginResult* result) override;
    void OnSwitchLogin() override {}
    void OnLogout() override;
};
