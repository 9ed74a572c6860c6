#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace engine {

// A connection to an MQTT 3.1 broker over plain TCP, on its own thread. The constructor starts to connect. Messages
// that the broker kept while this client was offline arrive first.
//
//     while (auto news = mqtt.next())
//         if (news->lost) showOffline(); else show(news->topic, news->text);
class Mqtt {
public:
    Mqtt() = default; // not connected
    Mqtt(const std::string& host, int port, const std::string& clientId, int keepAliveSeconds = 10);
    Mqtt(Mqtt&&) noexcept = default;
    Mqtt& operator=(Mqtt&& other) noexcept;
    ~Mqtt() { disconnect(); }

    bool isConnecting() const; // true until the broker replies or the attempt fails
    bool isConnected() const;
    void subscribe(const std::vector<std::string>& topics); // with QoS 2: each message arrives exactly once
    void unsubscribe(const std::vector<std::string>& topics);
    void disconnect(); // does not wait for the broker

    struct News {
        std::string topic, text;
        bool lost = false; // the connection was lost; this is the last entry
    };
    std::optional<News> next(); // the next received message; empty: none is left

    struct Link;

private:
    std::shared_ptr<Link> link;
};

// For tests: replaces all brokers during its lifetime.
class MqttScript {
public:
    MqttScript();
    MqttScript(const MqttScript&) = delete;
    ~MqttScript();

    bool reachable = true; // false: new connections fail
    std::vector<std::string> clients; // ids of all clients that have ever connected, in order
    std::vector<std::string> topics; // topics to which clients have subscribed, in order
    // If any client has subscribed to the topic, all connected clients get the message, even those without a
    // subscription.
    void send(const std::string& topic, const std::string& text);
    void loseConnection();

private:
    friend class Mqtt;
    std::vector<std::weak_ptr<Mqtt::Link>> links;
};

} // namespace engine
