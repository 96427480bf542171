/*
 * Carries HTTP requests and web sockets on one network thread, with Asio and Beast. Line does what
 * both share: it finds the host, connects, keeps the time limit and ends once. Question then
 * writes a request and reads its answer; OwnSocket shakes hands and goes on reading and writing
 * until it is closed. Other threads construct these objects and post to the network thread, where
 * their state changes from then on, so there are no locks. Pending handlers hold a reference to
 * their line, which keeps it alive.
 */
#include "engine/net/wire.h"

#include <algorithm>
#include <chrono>
#include <deque>
#include <thread>
#include <utility>

#include <boost/asio.hpp>
#include <boost/beast.hpp>

namespace engine::wire {

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace http = beast::http;
using tcp = asio::ip::tcp;
using Wrong = boost::system::error_code;

namespace {

// A body or message beyond these makes the read fail, and with it the line.
constexpr size_t largestBody = 64 * 1024 * 1024, largestMessage = 16 * 1024 * 1024;
constexpr std::chrono::seconds closeTime(5);

// Runs from the first connection on, and never ends: what stands in static variables may still use it.
asio::io_context& network() {
    static asio::io_context& one = [] () -> asio::io_context& {
        static auto& context = *new asio::io_context(1);
        std::thread([] {
            // Without this, run() would return as soon as nothing is pending, and what is posted
            // later would wait for ever.
            const asio::executor_work_guard always(context.get_executor());
            context.run();
        }).detach();
        return context;
    }();
    return one;
}

// A connection whose every step must end within the time it was given, or the whole of it fails.
class Line : public std::enable_shared_from_this<Line> {
protected:
    explicit Line(const Address& address) : m_address(address) {}
    virtual ~Line() = default;
    virtual void onConnected() = 0;
    virtual void onFailed(const std::string& why) = 0;  // the last

    // The handler of a step: keeps the line alive, and goes on unless it failed.
    template <class Next> auto step(Next next) {
        return [this, next, self = shared_from_this()](Wrong wrong, const auto&... result) {
            // end() cancels the pending steps, and their handlers still come, with an error. They
            // must not count as a second failure.
            if (m_ended) return;
            if (wrong) return fail(wrong.message());
            // A step takes the result if it can: the addresses found go to `call`, while byte
            // counts are dropped.
            if constexpr (std::is_invocable_v<const Next&, decltype(result)...>) next(result...);
            else next();
        };
    }
    void connect(float seconds) {
        asio::post(network(), [this, seconds, self = shared_from_this()] {
            allow(seconds);
            const auto call = [this](const tcp::resolver::results_type& found) {
                asio::async_connect(m_socket, found, step([this] {
                    Wrong ignored;
                    // Small messages go out without waiting for more to send. If the option is
                    // refused the line is merely slower, so the error is ignored.
                    m_socket.set_option(tcp::no_delay(true), ignored);
                    onConnected();
                }));
            };
            m_resolver.async_resolve(m_address.host, m_address.port, step(call));
        });
    }
    void allow(float seconds) {
        // Setting a new time cancels the wait for the old one, so the latest allow() counts.
        m_patience.expires_after(std::chrono::milliseconds(int64_t(seconds * 1000)));
        m_patience.async_wait([this, self = shared_from_this()](Wrong stopped) {
            // An old wait that had already run out when allow() was called again can no longer be
            // cancelled. Its handler finds the expiry moved into the future and does nothing.
            if (!stopped && m_patience.expiry() <= asio::steady_timer::clock_type::now()) fail("timed out");
        });
    }
    // Cancels the wait and starts no other.
    void allowForEver() { m_patience.expires_at(asio::steady_timer::time_point::max()); }

    void fail(const std::string& why) {
        if (end()) onFailed(why);
    }
    bool end() {  // false: has already
        // Whoever ends the line first gets true and may report it; a later fail() stays silent.
        if (std::exchange(m_ended, true)) return false;
        Wrong ignored;
        m_patience.cancel(ignored);
        m_resolver.cancel();
        m_socket.close(ignored);
        return true;
    }

    const Address m_address;
    tcp::socket m_socket{network()};
    bool m_ended = false;

private:
    tcp::resolver m_resolver{network()};
    asio::steady_timer m_patience{network()};
};

// One request on a connection of its own. m_done is called once: by read() after end(), or by
// onFailed().
class Question : public Line {
public:
    Question(const Address& address, const std::optional<std::string>& form, float readSeconds, std::function<void(Answer&&)> done)
        : Line(address), m_readSeconds(readSeconds), m_done(std::move(done)) {
        m_request.method(form ? http::verb::post : http::verb::get);
        m_request.target(address.target);
        m_request.set(http::field::host, address.host + ":" + address.port);
        m_request.set(http::field::connection, "close");
        if (form) {
            m_request.set(http::field::content_type, "application/x-www-form-urlencoded");
            m_request.body() = *form;
            m_request.prepare_payload();
        }
        m_parser.body_limit(largestBody);
        m_parser.eager(true);
    }
    using Line::connect;

private:
    void onConnected() override {
        allow(m_readSeconds);
        http::async_write(m_socket, m_request, step([this] { read(); }));
    }
    void read() {
        // The time starts anew with each piece: given 10 seconds, an answer whose pieces come 9
        // seconds apart still gets through.
        allow(m_readSeconds);
        http::async_read_some(m_socket, m_in, m_parser, step([this] {
            if (!m_parser.is_done()) return read();
            // Before m_done, so that the timer cannot report a failure after the answer.
            end();
            m_done({int(m_parser.get().result_int()), std::move(m_parser.get().body()), ""});
        }));
    }
    void onFailed(const std::string& why) override { m_done({0, "", why}); }

    const float m_readSeconds;
    const std::function<void(Answer&&)> m_done;
    http::request<http::string_body> m_request;
    http::response_parser<http::string_body> m_parser;
    beast::flat_buffer m_in;
};

// A web socket from the handshake to its end. Once open it keeps one read pending, and at most one
// write, as Beast allows no more of each at a time.
class OwnSocket : public Line, public Socket {
public:
    OwnSocket(const Address& address, Tell tell) : Line(address), m_tell(std::move(tell)) {
        m_stream.read_message_max(largestMessage);
        m_stream.text(true);
        m_stream.auto_fragment(false);
        // Runs during a read. It lets read() tell a parting of the other side from a broken
        // connection, since both reach it as an error.
        m_stream.control_callback([this](beast::websocket::frame_type kind, beast::string_view) {
            m_parted |= kind == beast::websocket::frame_type::close;
        });
    }
    using Line::connect;

    void send(const std::string& text) override {
        asio::post(network(), [this, text, self = shared_from_this()] {
            if (m_ended || m_closing) return;
            m_out.push_back(text);
            // With more than one text in the queue a write is under way, and its handler goes on
            // with the next.
            if (m_out.size() == 1) write();
        });
    }
    void close() override {
        asio::post(network(), [this, self = shared_from_this()] {
            // Before the return below, so that the function is let go on this thread even when the
            // line has already ended.
            m_tell = nullptr;
            if (m_ended || std::exchange(m_closing, true)) return;
            if (!m_open) end();
            else if (m_out.empty()) part();
        });
    }

private:
    void onConnected() override {
        m_stream.async_handshake(m_address.host + ":" + m_address.port, m_address.target, step([this] {
            allowForEver();
            // The line's own timer is off from here on. The stream limits the closing to
            // closeTime, lets silence last without limit and sends no pings.
            m_stream.set_option({closeTime, beast::websocket::stream_base::none(), false});
            m_open = true;
            tell(Event::Opened);
            read();
        }));
    }
    void read() {
        // Not a step(): an error after the other side has parted is no failure.
        m_stream.async_read(m_in, [this, self = shared_from_this()](Wrong wrong, size_t) {
            if (m_ended) return;
            if (wrong && m_parted && end()) return tell(Event::Closed);
            if (wrong) return fail(wrong.message());
            const std::string bytes = beast::buffers_to_string(m_in.data());
            m_in.clear();
            tell(Event::Message, bytes, m_stream.got_text());
            read();
        });
    }
    void write() {
        // The buffer points into the front text, which therefore stays in the queue until it is
        // written. Adding at the back of a deque does not move it.
        m_stream.async_write(asio::buffer(m_out.front()), step([this] {
            m_out.pop_front();
            if (!m_out.empty()) write();
            else if (m_closing) part();
        }));
    }
    void part() {
        m_stream.async_close(beast::websocket::close_code::normal, step([this] { end(); }));
    }
    void onFailed(const std::string&) override {
        tell(Event::Failed);
        tell(Event::Closed);
    }
    void tell(Event event, const std::string& bytes = {}, bool isText = false) {
        if (m_tell) m_tell(event, bytes, isText);
    }

    Tell m_tell;
    // Works on the line's socket by reference, so end() cuts the stream off by closing that.
    beast::websocket::stream<tcp::socket&> m_stream{m_socket};
    beast::flat_buffer m_in;
    std::deque<std::string> m_out;
    bool m_open = false, m_closing = false;
    bool m_parted = false;  // the other side said so
};

}  // namespace

// Behind the scheme, host:81?a gives the host "host", the port "81" and the target "/?a". Without
// a colon the port is 80.
std::optional<Address> parse(const std::string& url, const std::string& scheme) {
    const std::string head = scheme + "://";
    if (!url.starts_with(head)) return {};
    // Host and target go into the request as they are, where a space or a line break would end the
    // field early.
    if (std::ranges::any_of(url, [](unsigned char one) { return one <= ' ' || one == 0x7f; })) return {};
    const size_t path = std::min(url.find_first_of("/?", head.size()), url.size());
    const std::string place = url.substr(head.size(), path - head.size());
    const size_t colon = std::min(place.find(':'), place.size());
    Address address{place.substr(0, colon), "80", url.substr(path)};
    if (colon < place.size()) address.port = place.substr(colon + 1);
    if (!address.target.starts_with('/')) address.target.insert(0, "/");
    if (address.host.empty() || address.port.empty()) return {};
    // This also turns away a bracketed IPv6 address, which was split at its first colon.
    if (address.port.find_first_not_of("0123456789") != std::string::npos) return {};
    return address;
}

void ask(const Address& address, const std::optional<std::string>& form, float connectSeconds, float readSeconds,
         std::function<void(Answer&&)> done) {
    // Nobody else holds the question; its pending handlers keep it until it is answered.
    std::make_shared<Question>(address, form, readSeconds, std::move(done))->connect(connectSeconds);
}

std::shared_ptr<Socket> Socket::open(const Address& address, float connectSeconds, Tell tell) {
    const auto socket = std::make_shared<OwnSocket>(address, std::move(tell));
    socket->connect(connectSeconds);
    return socket;
}

}  // namespace engine::wire
