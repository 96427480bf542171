/*
 * Sends HTTP requests and brings their replies back to the main thread. ask() files the caller's
 * function in pending() under a new number, and only this number travels with the request. A
 * played network, a bad address and a real answer all end in finish(), which looks the number up
 * and calls the function. Neither the map nor the counter has a lock, so requests have to be made
 * on the main thread.
 */
#include "engine/base/due.h"
#include "engine/net/played.h"
#include "engine/net/wire.h"
#include "engine/threads.h"
#include "engine/words.h"

#include <map>

namespace engine {

namespace {

constexpr float connectSeconds = 30;
float readSeconds = 60;

// What a request's end calls stays on the main thread: it may hold objects.
using Done = Call<void(const HttpReply&)>;
std::map<int, Done>& pending() {
    static auto& all = *new std::map<int, Done>;
    return all;
}

void finish(int number, HttpReply&& reply) {
    reply.succeeded = reply.status >= 200 && reply.status <= 299;
    // A 404 without an error text gets "status 404"; an error reported by the connection is kept.
    if (!reply.succeeded && reply.error.empty()) reply.error = formatted("status %d", reply.status);
    // Taken out of the map before it is called, so it runs at most once and may itself start a new
    // request.
    const auto found = pending().extract(number);
    if (found) found.mapped()(reply);
}

}  // namespace

void Http::setReadTimeout(float seconds) { readSeconds = seconds; }

static void ask(const std::string& url, const std::optional<std::string>& form, const std::string& tag, Done done) {
    static int last = 0;
    const int number = ++last;
    pending()[number] = std::move(done);
    HttpReply reply;
    reply.url = url;
    reply.tag = tag;

    if (const auto* played = inside::playedNetwork().answerHttp; played && *played) {
        return onMainThread([number, reply, answer = *played]() mutable {
            HttpReply given = answer(reply.url);
            given.url = reply.url;
            given.tag = reply.tag;
            // A played answer that names neither status nor error counts as a success.
            if (given.status == 0 && given.error.empty()) given.status = 200;
            finish(number, std::move(given));
        });
    }
    const auto address = wire::parse(url, "http");
    if (!address) {
        reply.error = "not an http address";
        return onMainThread([number, reply]() mutable { finish(number, std::move(reply)); });
    }
    // Carries number and reply but not the caller's function, which stays in pending(). The Due
    // lives as long as this handler; isAnswerDue() reads the count.
    const auto answered = [number, reply, due = inside::Due()](wire::Answer&& answer) mutable {
        reply.status = answer.status;
        reply.body = std::move(answer.body);
        reply.error = std::move(answer.error);
        onMainThread([number, reply = std::move(reply)]() mutable { finish(number, std::move(reply)); });
    };
    wire::ask(*address, form, connectSeconds, readSeconds, answered);
}

void Http::get(const std::string& url, const std::string& tag, Done done) { ask(url, {}, tag, std::move(done)); }
void Http::post(const std::string& url, const std::string& form, const std::string& tag, Done done) {
    ask(url, form, tag, std::move(done));
}

bool inside::isAnswerDue() { return Due::count != 0; }

}  // namespace engine
