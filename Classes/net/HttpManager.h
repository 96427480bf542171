#pragma once

#include "engine/net.h"

#include <map>
#include <string>
#include <vector>

// HTTP requests of the game's own. There is one callback for each tag: the next request under it replaces the callback.
// A request that fails calls nobody.
class HttpManager : public engine::Object {
public:
    using CallBack = engine::Call<void(const std::string& body)>;  // {this, &UIDenglu::LoginHttpCallBack}
    static HttpManager* shareHttpManager();

    void sendGetRequest(const std::string& url, const std::string& tag, CallBack callback);
    void removeTagCallBack(const std::string& tag);

    // --- nothing calls these (spare/UncalledMethods.cpp)
    void sendPostRequest(const std::string& url, const std::vector<std::string>& pieces, const std::string& tag, CallBack callback);
    void getFormData(const std::string& text, const std::string& tag, CallBack callback);   // to no address
    static bool writeFileFromRequest(const engine::HttpReply& reply, const std::string& name);  // in the writable folder

private:
    void onHttpRequestCompleted(const engine::HttpReply& reply);
    std::map<std::string, CallBack> m_callBacks;
};
