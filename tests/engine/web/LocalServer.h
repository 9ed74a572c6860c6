#pragma once

#include <functional>
#include <list>
#include <mutex>
#include <string>
#include <string_view>
#include <thread>
#include <vector>

// One caller of the local server, as its handler meets it.
struct Caller {
    int socket;
    std::string head; // request line and headers
    std::string body;

    std::string header(std::string_view name) const; // any letter case; empty when it is missing
    void send(std::string_view bytes) const;
    void reply(std::string_view body, std::string_view headers = {}) const; // 200, with its length
    void waitUntilGone() const;
};

// A web server on this machine that does what a function says, each caller on a thread of its own.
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
    std::vector<int> open;
    std::list<std::thread> callers;
    std::thread thread;
};

int listenOnLoopback(int backlog, int& port); // answers the socket
int connectOnLoopback(int port);              // or -1
