#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>

// The network thread. Only wire.cpp includes the library behind it: that costs a minute and a gigabyte.
namespace engine::wire {

struct Address {
    std::string host, port, target;
};
std::optional<Address> parse(const std::string& url, const std::string& scheme);

struct Answer {
    int status = 0;  // 0: there was none, error says why
    std::string body, error;
};

// The functions below are called, and destroyed, on the network thread.
// With a form it posts, else it gets.
void ask(const Address& address, const std::optional<std::string>& form, float connectSeconds, float readSeconds,
         std::function<void(Answer&&)> done);

enum class Event { Opened, Message, Failed, Closed };  // Closed is the last, and always comes
class Socket {
public:
    using Tell = std::function<void(Event event, std::string bytes, bool isText)>;
    static std::shared_ptr<Socket> open(const Address& address, float connectSeconds, Tell tell);
    virtual ~Socket() = default;
    virtual void send(const std::string& text) = 0;
    virtual void close() = 0;  // after what was sent; from now on nothing is told
};

}  // namespace engine::wire
