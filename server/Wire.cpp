/*
 * Serves HTTP and web sockets on the loopback address and reads lines from the console, all in one
 * event loop that calls the listener. accept() gives each connection to a Visitor, which reads one
 * request and either answers it or hands its stream to a Socket. Both live through the shared
 * pointers in their pending handlers; a Socket is also held in the map, where send() and close()
 * find it by number. Nothing is locked, so calls that touch sockets belong on the thread of run(),
 * and listen() comes before run().
 */
#include "server/Wire.h"

#include <utility>

#include <boost/asio.hpp>
#include <boost/beast.hpp>
#include <deque>
#include <iostream>
#include <map>

namespace server {

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace http = beast::http;
using tcp = asio::ip::tcp;

namespace {
constexpr size_t largestMessage = 64 * 1024;
}

struct Wire::Own : std::enable_shared_from_this<Own> {
    class Socket;
    class Visitor;

    explicit Own(Listener& to) : listener(to) {}
    void accept();
    void readLine();

    Listener& listener;
    // Stands before all that is built on it, so that it is destroyed after them.
    asio::io_context context{1};
    tcp::acceptor acceptor{context};
    asio::steady_timer pause{context};  // after an error: there may be no file number left
    asio::signal_set signals{context, SIGTERM, SIGINT};
    std::unique_ptr<asio::posix::stream_descriptor> console;
    std::string typed;
    std::map<int, std::shared_ptr<Socket>> sockets;
    int next = 1;
};

// A web socket after its upgrade. Sends one message after the other.
class Wire::Own::Socket : public std::enable_shared_from_this<Socket> {
public:
    Socket(std::shared_ptr<Own> wire, beast::tcp_stream stream, int number)
        : m_wire(std::move(wire)), m_stream(std::move(stream)), m_number(number) {
        m_stream.read_message_max(largestMessage);
    }
    void start(const http::request<http::string_body>& request) {
        // Lifts the 30 seconds that the Visitor set on this stream, which would otherwise cut off
        // the web socket.
        beast::get_lowest_layer(m_stream).expires_never();
        m_stream.async_accept(request, [self = shared_from_this()](beast::error_code wrong) {
            if (wrong) return self->gone();
            self->m_open = true;
            self->read();
            // Sends what was queued before the upgrade was done.
            self->write();
        });
    }
    void send(const std::string& bytes, bool isText) {
        if (m_closing) return;
        m_out.push_back({bytes, isText});
        // With more than one in the queue, a write is under way or waits for the upgrade, and its
        // end starts the next; only one may run at a time.
        if (m_out.size() == 1) write();
    }
    void close() {
        if (std::exchange(m_closing, true)) return;
        // Otherwise the last write calls end(), so what was queued before still goes out.
        if (m_open && m_out.empty()) end();
    }

private:
    void read() {
        m_stream.async_read(m_in, [self = shared_from_this()](beast::error_code wrong, size_t) {
            if (wrong) return self->gone();
            const std::string bytes = beast::buffers_to_string(self->m_in.data());
            // async_read appends to the buffer, so the old message has to go first.
            self->m_in.consume(self->m_in.size());
            // Reading goes on after close(), since it takes in the other side's close frame;
            // messages that still come are dropped.
            if (!self->m_closing) self->m_wire->listener.onMessage(self->m_number, bytes, self->m_stream.got_text());
            self->read();
        });
    }
    void write() {
        if (!m_open || m_out.empty()) return;
        m_stream.text(m_out.front().second);
        // The buffer only points at the text, which must therefore stay at the front of the queue
        // until the write is done.
        m_stream.async_write(asio::buffer(m_out.front().first), [self = shared_from_this()](beast::error_code wrong, size_t) {
            if (wrong) return;  // the pending read ends, too
            self->m_out.pop_front();
            if (self->m_out.empty() && self->m_closing) self->end();
            else self->write();
        });
    }
    void end() {
        m_stream.async_close(beast::websocket::close_code::normal, [self = shared_from_this()](beast::error_code) {});
    }
    void gone() {
        // Only the first call finds the number, so onClosed() comes at most once for a socket.
        if (m_wire->sockets.erase(m_number)) m_wire->listener.onClosed(m_number);
    }

    std::shared_ptr<Own> m_wire;
    beast::websocket::stream<beast::tcp_stream> m_stream;
    beast::flat_buffer m_in;
    std::deque<std::pair<std::string, bool>> m_out;
    int m_number;
    bool m_open = false, m_closing = false;
};

// One HTTP request, which is answered or becomes a web socket.
class Wire::Own::Visitor : public std::enable_shared_from_this<Visitor> {
public:
    Visitor(std::shared_ptr<Own> wire, tcp::socket socket) : m_wire(std::move(wire)), m_stream(std::move(socket)) {}
    void start() {
        // One limit for reading the request and sending the reply together.
        m_stream.expires_after(std::chrono::seconds(30));
        http::async_read(m_stream, m_in, m_request, [self = shared_from_this()](beast::error_code wrong, size_t) {
            if (!wrong) self->answer();
        });
    }

private:
    void answer() {
        // A page in a browser may come here under a name of its own: only this machine's own names are served.
        const std::string host(m_request[http::field::host]), name = host.substr(0, host.find(':'));
        // The port is cut off before: localhost:8080 counts as localhost. Without a Host field the
        // name is empty and refused.
        if (name != "127.0.0.1" && name != "localhost") return reply(http::status::forbidden, "");
        const std::string target(m_request.target());
        // With /a?b=1 the mark is 2, the path /a and the query b=1; without a question mark all of
        // it is path.
        const size_t mark = std::min(target.find('?'), target.size());
        const std::string path = target.substr(0, mark), query = mark < target.size() ? target.substr(mark + 1) : "";
        if (beast::websocket::is_upgrade(m_request)) {
            if (path != "/engine.io/" || !m_wire->listener.onUpgrade(query)) return reply(http::status::bad_request, "");
            const int number = m_wire->next++;
            const auto socket = std::make_shared<Socket>(m_wire, std::move(m_stream), number);
            // Entered before start(), because gone() reports only a socket that it finds here. The
            // stream has moved on, so this Visitor can no longer reply.
            m_wire->sockets[number] = socket;
            return socket->start(m_request);
        }
        if (m_request.method() != http::verb::get) return reply(http::status::method_not_allowed, "");
        const auto body = m_wire->listener.onRequest(path, query);
        reply(body ? http::status::ok : http::status::not_found, body.value_or(""));
    }
    void reply(http::status status, const std::string& body) {
        // The response is a member, since the write still uses it after this method has returned.
        m_response.result(status);
        m_response.keep_alive(false);
        m_response.body() = body;
        m_response.prepare_payload();
        http::async_write(m_stream, m_response, [self = shared_from_this()](beast::error_code, size_t) {
            beast::error_code ignored;
            self->m_stream.socket().shutdown(tcp::socket::shutdown_send, ignored);
        });
    }

    std::shared_ptr<Own> m_wire;
    beast::tcp_stream m_stream;
    beast::flat_buffer m_in{largestMessage};
    http::request<http::string_body> m_request;
    http::response<http::string_body> m_response;
};

void Wire::Own::accept() {
    acceptor.async_accept([self = shared_from_this()](beast::error_code wrong, tcp::socket socket) {
        if (wrong == asio::error::operation_aborted) return;
        if (!wrong) {
            std::make_shared<Visitor>(self, std::move(socket))->start();
            return self->accept();
        }
        // Trying again at once would spin for as long as the cause lasts.
        self->pause.expires_after(std::chrono::milliseconds(100));
        self->pause.async_wait([self](beast::error_code) { self->accept(); });
    });
}

void Wire::Own::readLine() {
    asio::async_read_until(*console, asio::dynamic_buffer(typed), '\n',
        [self = shared_from_this()](beast::error_code wrong, size_t length) {
            if (wrong) return;  // the end of the input does not end the server
            // The length counts the line break, which is cut off here. Bytes after it stay in
            // typed for the next call.
            const std::string line = self->typed.substr(0, length - 1);
            self->typed.erase(0, length);
            self->listener.onLine(line);
            self->readLine();
        });
}

Wire::Wire(Listener& listener) : m_own(std::make_shared<Own>(listener)) {}
Wire::~Wire() = default;

int Wire::listen(int port) {
    beast::error_code wrong;
    const tcp::endpoint here(asio::ip::address_v4::loopback(), static_cast<unsigned short>(port));
    m_own->acceptor.open(here.protocol(), wrong);
    // Lets a restarted server bind while old connections still linger.
    if (!wrong) m_own->acceptor.set_option(asio::socket_base::reuse_address(true), wrong);
    if (!wrong) m_own->acceptor.bind(here, wrong);
    if (!wrong) m_own->acceptor.listen(asio::socket_base::max_listen_connections, wrong);
    if (wrong) return 0;
    m_own->accept();
    m_own->signals.async_wait([this](beast::error_code none, int) {
        if (!none) stop();
    });
    // Port 0 lets the system choose, so the real one is asked for.
    return m_own->acceptor.local_endpoint().port();
}

void Wire::readConsole() {
    // The descriptor object closes what it holds; a duplicate keeps standard input itself open.
    const int input = ::dup(STDIN_FILENO);
    if (input < 0) return;
    try {
        m_own->console = std::make_unique<asio::posix::stream_descriptor>(m_own->context, input);
    } catch (const std::exception&) {  // an ordinary file cannot be waited for
        ::close(input);
        return;
    }
    m_own->readLine();
}

void Wire::run() { m_own->context.run(); }
// Pending operations are not finished, so queued messages may not go out.
void Wire::stop() { m_own->context.stop(); }

void Wire::send(int socket, const std::string& bytes, bool isText) {
    const auto found = m_own->sockets.find(socket);
    // The socket may have gone meanwhile; its number then finds nothing, and the call does
    // nothing.
    if (found != m_own->sockets.end()) found->second->send(bytes, isText);
}
void Wire::close(int socket) {
    const auto found = m_own->sockets.find(socket);
    if (found != m_own->sockets.end()) found->second->close();
}

}  // namespace server
