#pragma once

#include "engine/net.h"

#include <functional>

namespace engine::inside {

// A network that a test plays instead of the real one. Main thread only.
//
// The Player points the first two at functions of its own; while one is null or empty, the real network answers. What
// is played reaches the game in the next frame, as always.
struct PlayedNetwork {
    // url and tag need not be filled; neither must status, when it is 200.
    const std::function<HttpReply(const std::string& url)>* answerHttp = nullptr;
    // Decides for the sockets that are opened from now on. Called with each text that the game sends.
    const std::function<void(const std::string& text)>* onSocketText = nullptr;

    // To the played socket that was opened last: a text, or a binary message when it begins with a control character.
    void socketSays(const std::string& bytes);
    void cutSocket();

    Link<WebSocket> socket;
};
PlayedNetwork& playedNetwork();

// Whether a request, an opening socket or a worker still keeps the game waiting. Once this is false, the answers wait
// for the next frame.
bool isAnswerDue();

}  // namespace engine::inside
