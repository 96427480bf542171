#include "net/HttpManager.h"

#include "engine/words.h"

using namespace engine;

HttpManager* HttpManager::shareHttpManager() {
    static Hold<HttpManager>& one = *new Hold<HttpManager>(make<HttpManager>());
    return one;
}

void HttpManager::sendGetRequest(const std::string& url, const std::string& tag, CallBack callback) {
    log("sendGetRequest url:%s, tag:%s", url.substr(0, url.find('?')), tag);  // the query may hold an account's name
    m_callBacks[tag] = std::move(callback);
    Http::get(url, tag, {this, &HttpManager::onHttpRequestCompleted});
}

void HttpManager::removeTagCallBack(const std::string& tag) { m_callBacks.erase(tag); }

void HttpManager::onHttpRequestCompleted(const HttpReply& reply) {
    log("HTTP Status Code:%d , tag = %s", reply.status, reply.tag);
    if (!reply.succeeded) return log("response failed: %s", reply.error);
    const auto found = m_callBacks.extract(reply.tag);  // before the call: it may send the next request under this tag
    if (found) found.mapped()(reply.body);
}
