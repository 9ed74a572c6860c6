#pragma once

#include <sys/types.h>

#include <string>

// A real MQTT broker on this machine, in its own process.
class LocalBroker {
public:
    explicit LocalBroker(const std::string& moreSettings = {});
    LocalBroker(const LocalBroker&) = delete;
    ~LocalBroker() { stop(); }
    void stop(); // kills it

    int port = 0;

private:
    pid_t process = 0;
};
