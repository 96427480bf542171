#pragma once

#include "engine/host.h"
#include "engine/net.h"
#include "engine/widget.h"

namespace engine {

// Plays the game in a test: without a window, as fast as it can, through the same touches as a finger.
//     Player player({.packageFolder = PACKAGE});
//     Stage::add(UIMarket01::create());
//     player.press("item", 2);
//     player.press("btn_sell_0");
//
// A widget is named as it stands on the stage, with its tag where several have the name; of equals the topmost is
// meant. Pressing what is not there, or what something else covers, throws a Fault and says so. So does every call
// after a frame in which the game had a fault; one that nobody has seen when the Player ends, ends the test program.
class Player {
public:
    explicit Player(const HostOptions& options = {}, Application* game = nullptr);  // without a game: an empty scene
    ~Player();

    void wait(float seconds = 1 / 60.f);                    // in frames of 1/60 s
    void press(std::string_view widget, int tag = anyTag);  // finger down and up
    void touch(std::string_view widget, int tag = anyTag);  // finger down, for
    void touch(Point place);
    void drag(Point to, float seconds = 0.2f);
    void lift();
    void type(const std::string& text);                     // into the field that is open: press it first
    void closeKeyboard();                                   // what was typed is confirmed
    Host& host() { return *m_host; }                        // everything else that can happen to a phone

    Widget* sees(std::string_view widget, int tag = anyTag);       // null: not there or hidden
    static Widget* takerAt(Point place);                           // of a touch there, or null
    std::string reads(std::string_view widget, int tag = anyTag);  // its text; not there: throws

    // The world outside, as the test tells it. While the real network, a worker or the game server owes an answer, the
    // game waits for it in real time and its own time stands still; for 10 s at most.
    std::function<HttpReply(const std::string& url)> answerHttp;  // left empty, the real network answers
    std::function<void(const std::string& text)> onSocketText;    // what the game sends; left empty, the real network
    void socketSays(const std::string& bytes);
    void cutSocket();
    std::function<bool()> answerDue;                              // does the game wait for the game server?
    bool waitsForAnswers = true;                                  // false: for tests of time-outs

    void setClock(int64_t seconds, int hoursFromUtc = 0);         // moves on with the frames
    void setRandom(std::vector<uint32_t> numbers);                // then from the first again
    void seed(uint32_t start);                                    // the same start, the same numbers

    std::vector<std::string> sounds, logged;                      // everything so far; clear them as you like
    static int livingNodes();
    static constexpr int anyTag = -0x7fffffff;

private:
    void frame(float seconds);
    void letAnswersCome();
    std::unique_ptr<Application> m_empty;
    std::unique_ptr<Host> m_host;
    Point m_finger;
    double m_now = 0;  // seconds since 1970
    bool m_gaveUp = false;
};

// Every name that a package file gives: widgets of a layout, frames of a sheet, movements and events of a figure.
std::vector<std::string> namesIn(const std::string& packageFile);

}  // namespace engine
