#pragma once

#include <functional>
#include <list>
#include <map>
#include <mutex>
#include <string>
#include <string_view>
#include <thread>
#include <vector>

// A connection to the local server, with the latest request.
struct Caller {
    int socket;
    std::string head; // request line and headers
    std::string body;

    std::string header(std::string_view name) const; // case-insensitive; empty when it is missing
    std::map<std::string, std::string> fields() const; // decoded from a posted form
    void send(std::string_view bytes) const;
    void reply(std::string_view body, std::string_view headers = {}) const; // status 200 with Content-Length
    void waitUntilGone() const;
    bool next(); // reads another request of the same connection; false once the other side has closed it
};

// A web server on this machine. Each connection gets its own thread, on which the handler is called.
class LocalServer {
public:
    explicit LocalServer(std::function<void(const Caller&)> handler);
    LocalServer(const LocalServer&) = delete;
    ~LocalServer();

    std::string address(std::string_view path = "/") const;
    int port = 0;

private:
    void serve(int socket);

    std::function<void(const Caller&)> handler;
    int listener;
    std::mutex lock;
    std::vector<int> openSockets;
    std::list<std::thread> callers;
    std::thread thread;
};

int listenOnLoopback(int backlog, int& port); // returns the socket
int connectOnLoopback(int port);              // returns -1 on failure
