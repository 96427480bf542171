#pragma once

#include "engine/net.h"

#include <map>
#include <string>
#include <vector>

std::string forUrl(const std::string& value);  // as a value in the query of an address

// HTTP requests of the game's own, one at a time for each tag: the next one under it withdraws the one before. A request that was
// withdrawn or fails calls nobody.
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
    engine::Call<void(const engine::HttpReply&)> expect(const std::string& tag, CallBack callback);
    std::map<std::string, int> m_awaited;  // the number of the last request under each tag
    int m_requests = 0;
};
