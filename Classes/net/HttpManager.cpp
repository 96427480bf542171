/*
 * Sends GET requests and passes on only the reply to the latest one under each tag. expect()
 * numbers the request and wraps the callback, so an outdated reply is recognised when it arrives;
 * the transfer itself is not stopped.
 */
#include "net/HttpManager.h"

#include "engine/words.h"

using namespace engine;

std::string forUrl(const std::string& value) {
    std::string out;
    for (const char c : value) {
        const bool plain = (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '-' || c == '.' ||
                           c == '_' || c == '~';
        // The cast keeps bytes above 127 from turning negative; a space becomes %20.
        out += plain ? std::string(1, c) : formatted("%%%02X", static_cast<unsigned char>(c));
    }
    return out;
}

HttpManager* HttpManager::shareHttpManager() {
    static Hold<HttpManager>& one = *new Hold<HttpManager>(make<HttpManager>());
    return one;
}

void HttpManager::sendGetRequest(const std::string& url, const std::string& tag, CallBack callback) {
    log("sendGetRequest url:%s, tag:%s", url.substr(0, url.find('?')), tag);  // the query may hold an account's name
    Http::get(url, tag, expect(tag, callback));
}

void HttpManager::removeTagCallBack(const std::string& tag) { m_awaited.erase(tag); }

Call<void(const HttpReply&)> HttpManager::expect(const std::string& tag, CallBack callback) {
    // Numbers start at 1, so after removeTagCallBack() the lookup yields 0 and matches no request.
    // If requests 1 and 2 share a tag, reply 1 finds 2 and is dropped.
    const int number = m_awaited[tag] = ++m_requests;
    return {this, [this, tag, callback, number](const HttpReply& reply) {
        log("HTTP Status Code:%d , tag = %s", reply.status, tag);
        if (!reply.succeeded) log("response failed: %s", reply.error);
        else if (m_awaited[tag] == number) callback(reply.body);
    }};
}
