#pragma once

#include <sys/types.h>

#include <string>

// A real MQTT broker on this machine, in its own process.
class LocalBroker {
public:
    explicit LocalBroker(const std::string& moreSettings = {});
    LocalBroker(const LocalBroker&) = delete;
    ~LocalBroker() { stop(); }
    void stop(); // kills the process

    int port = 0;

private:
    pid_t process = 0;
};

// Publishes lines through a broker on this machine.
class Speaker {
public:
    explicit Speaker(int port);
    Speaker(const Speaker&) = delete;
    ~Speaker();
    void say(const std::string& topic, const std::string& text);

private:
    struct mosquitto* speaker;
};
