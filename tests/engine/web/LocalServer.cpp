/*
 * Implements a small HTTP server on the loopback address, along with the socket helpers that other
 * tests use directly. One thread accepts connections and starts another for each, which reads a
 * request into a Caller, passes it to the handler and closes the socket. The list of open sockets
 * is shared under the lock, so the destructor can wake threads that are still blocked.
 */
#include "tests/engine/web/LocalServer.h"

#include <arpa/inet.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <cstdlib>

#include "engine/base/Error.h"
#include "engine/base/Text.h"

using namespace engine;

// Tests call only their own servers, which a proxy could not reach. setenv() must run before there are other threads.
static const int withoutProxy = setenv("no_proxy", "*", 1);

static sockaddr_in loopback(int port) {
    sockaddr_in place{};
    place.sin_family = AF_INET;
    place.sin_port = htons(static_cast<uint16_t>(port));
    place.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    return place;
}

// Binding to port 0 lets the system choose a free port, which getsockname() then reports.
int listenOnLoopback(int backlog, int& port) {
    int socket = ::socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    sockaddr_in place = loopback(0);
    socklen_t size = sizeof(place);
    if (bind(socket, reinterpret_cast<sockaddr*>(&place), size) != 0 || listen(socket, backlog) != 0 ||
        getsockname(socket, reinterpret_cast<sockaddr*>(&place), &size) != 0)
        throw Error("No place for a local server");
    port = ntohs(place.sin_port);
    return socket;
}

int connectOnLoopback(int port) {
    int socket = ::socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    sockaddr_in place = loopback(port);
    if (connect(socket, reinterpret_cast<sockaddr*>(&place), sizeof(place)) == 0) return socket;
    close(socket);
    return -1;
}

std::string Caller::header(std::string_view name) const {
    for (const std::string& line : split(head, '\n'))
        if (size_t colon = line.find(':');
            colon != std::string::npos && equalsIgnoringCase(line.substr(0, colon), name))
            return std::string(trimmed(line.substr(colon + 1)));
    return {};
}

std::map<std::string, std::string> Caller::fields() const {
    std::map<std::string, std::string> found;
    for (auto& pair : split(body, '&')) {
        std::string plain;
        for (size_t i = 0; i < pair.size(); i++) {
            if (pair[i] == '%') {
                plain += static_cast<char>(std::stoi(pair.substr(i + 1, 2), nullptr, 16));
                i += 2;
            } else {
                plain += pair[i] == '+' ? ' ' : pair[i];
            }
        }
        size_t sign = plain.find('=');
        // A name that occurs again replaces the earlier value.
        found[plain.substr(0, sign)] = plain.substr(sign + 1);
    }
    return found;
}

void Caller::send(std::string_view bytes) const {
    while (!bytes.empty()) {
        // May send just a part, hence the loop. MSG_NOSIGNAL keeps a client that has gone from
        // killing the test process with SIGPIPE.
        ssize_t sent = ::send(socket, bytes.data(), bytes.size(), MSG_NOSIGNAL);
        if (sent <= 0) return;
        bytes.remove_prefix(static_cast<size_t>(sent));
    }
}

// Extra headers must each end with "\r\n", because the one added here forms the blank line before
// the body.
void Caller::reply(std::string_view body, std::string_view headers) const {
    send("HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(body.size()) + "\r\n" + std::string(headers) + "\r\n");
    send(body);
}

void Caller::waitUntilGone() const {
    char ignored[256];
    // Ends when the client closes the connection or when ~LocalServer() shuts the socket down.
    while (recv(socket, ignored, sizeof(ignored), 0) > 0) {}
}

bool Caller::next() {
    char bytes[65536];
    const auto more = [&](std::string& to) {
        const ssize_t got = TEMP_FAILURE_RETRY(recv(socket, bytes, sizeof(bytes), 0));
        if (got > 0) to.append(bytes, static_cast<size_t>(got));
        return got > 0;
    };
    head.clear();
    while (head.find("\r\n\r\n") == std::string::npos && more(head)) {}
    const size_t end = head.find("\r\n\r\n");
    if (end == std::string::npos) return false;
    // The last read may have brought the start of the body along, which is moved over before the
    // head is cut. Without Content-Length the body counts as complete.
    body = head.substr(end + 4);
    head.resize(end);
    const size_t length = static_cast<size_t>(toIntOr(header("Content-Length"), 0));
    while (body.size() < length && more(body)) {}
    return true;
}

// port is declared before listener, so its initial 0 is set first and does not overwrite the
// number stored by listenOnLoopback().
LocalServer::LocalServer(std::function<void(const Caller&)> handler)
    : handler(std::move(handler)), listener(listenOnLoopback(64, port)) {
    thread = std::thread([this] {
        auto next = [this] { return TEMP_FAILURE_RETRY(accept4(listener, nullptr, nullptr, SOCK_CLOEXEC)); };
        for (int socket; (socket = static_cast<int>(next())) >= 0;) {
            std::lock_guard guard(lock);
            openSockets.push_back(socket);
            callers.emplace_back([this, socket] { serve(socket); });
        }
    });
}

// The order matters: shutting down the listener ends the accepting thread, so no more callers are
// added. Then the open sockets are shut down to end blocked reads. The lock is released before
// joining, as serve() needs it to finish.
LocalServer::~LocalServer() {
    shutdown(listener, SHUT_RDWR);
    thread.join();
    {
        std::lock_guard guard(lock);
        for (int socket : openSockets) shutdown(socket, SHUT_RDWR);
    }
    for (auto& caller : callers) caller.join();
    close(listener);
}

std::string LocalServer::address(std::string_view path) const {
    return "http://127.0.0.1:" + std::to_string(port) + std::string(path);
}

void LocalServer::serve(int socket) {
    Caller caller{socket, {}, {}};
    if (caller.next()) handler(caller);
    // Removing and closing under one lock keeps the destructor from shutting down a number that
    // the system has already given to another socket.
    std::lock_guard guard(lock);
    std::erase(openSockets, socket);
    close(socket);
}
