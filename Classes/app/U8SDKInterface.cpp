/*
 * Answers SDK requests itself: initSDK, login and logOut queue a task for the main thread that
 * calls the callback given to initSDK. A task copies the callback and the name it needs when it is
 * queued, so setChannel must come before the request it should affect. Orders go to onPay if it is
 * set, game data only to the log.
 */
#include "app/U8SDKInterface.h"

#include "engine/threads.h"
#include "engine/words.h"

U8SDKInterface* U8SDKInterface::getInstance() {
    // Never deleted, so it stays valid while other statics are destroyed.
    static U8SDKInterface& one = *new U8SDKInterface;
    return &one;
}

void U8SDKInterface::setChannel(const std::string& name, const std::string& sdkUserID) {
    m_channel = name;
    m_userID = sdkUserID;
}

void U8SDKInterface::initSDK(U8SDKCallback* callback) {
    m_callback = callback;
    engine::onMainThread([to = m_callback, channel = m_channel] {
        if (to) to->OnInitSuc({{"channelName", channel}});
    });
}

void U8SDKInterface::login() {
    engine::onMainThread([to = m_callback, user = m_userID] {
        if (!to) return;
        auto& result = engine::make<U8LoginResult>();
        result.isSuc = true;
        // One user ID serves as all four names; token stays empty.
        result.userID = result.sdkUserID = result.username = result.sdkUsername = user;
        to->OnLoginSuc(&result);
    });
}

void U8SDKInterface::logOut() {
    engine::onMainThread([to = m_callback] {
        if (to) to->OnLogout();
    });
}

void U8SDKInterface::submitGameData(U8ExtraGameData* data) {
    engine::log("[ U8SDKInterface::submitGameData ] type:%d level:%d", data->dataType, data->roleLevel);
}

void U8SDKInterface::pay(U8PayParams* order) {
    if (onPay) onPay(*order);
    else engine::log("[ U8SDKInterface::pay ] offer:%s price:%d", order->productId, order->price);
}
