/*
 * Turns the events of the channel SDK into the status flags and account name of QvCommon, and goes
 * on to the log-in request or back to the log-in scene.
 */
#include "scenes/login/GameSdkCallback.h"

#include "app/QvCommon.h"
#include "scenes/login/UIDenglu.h"

GameSdkCallback* GameSdkCallback::Instance() {
    static auto& one = *new Hold<GameSdkCallback>(make<GameSdkCallback>());
    return one;
}

void GameSdkCallback::OnInitSuc(const std::map<std::string, std::string>& params) {
    const auto channel = params.find("channelName");
    QvCommon::setSdkChannelName(channel == params.end() ? "" : channel->second);
    QvCommon::setSdkInitStatus(true);
}

void GameSdkCallback::OnLoginSuc(U8LoginResult* result) {
    // An answer without a user id changes nothing, so the log-in status stays as it was.
    if (!result || result->sdkUserID.empty()) return;
    QvCommon::setSdkLoginStatus(true);
    QvCommon::setAccountName(result->sdkUserID);
    UIDenglu::SendLoginHttp();
}

void GameSdkCallback::OnLogout() {
    QvCommon::setSdkLoginStatus(false);
    QvCommon::LoadingScene(SceneLogin, 0, 0, true);
}
