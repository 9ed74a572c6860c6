#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace engine {

// A lasting connection to an MQTT 3.1 broker over plain TCP, on a thread of its own. Begins to connect when it is made;
// what the broker had kept for this client while it was away arrives first.
//
//     while (auto news = mqtt.next())
//         if (news->lost) ... else show(news->topic, news->text);
class Mqtt {
public:
    Mqtt() = default; // none
    Mqtt(const std::string& host, int port, const std::string& clientId, int keepAliveSeconds = 10);
    Mqtt(Mqtt&&) noexcept = default;
    Mqtt& operator=(Mqtt&& other) noexcept;
    ~Mqtt() { disconnect(); }

    bool isConnecting() const; // until the broker has answered or could not be reached
    bool isConnected() const;
    void subscribe(const std::vector<std::string>& topics); // each line comes exactly once (QoS 2)
    void unsubscribe(const std::vector<std::string>& topics);
    void disconnect(); // does not wait

    struct News {
        std::string topic, text;
        bool lost = false; // the connection; nothing follows
    };
    std::optional<News> next(); // in order; none: nothing new

    struct Link;

private:
    std::shared_ptr<Link> link;
};

// Stands in for all brokers while it lives. For tests.
class MqttScript {
public:
    MqttScript();
    MqttScript(const MqttScript&) = delete;
    ~MqttScript();

    bool reachable = true; // for connections made from now on
    std::vector<std::string> clients; // that have connected, in order
    std::vector<std::string> topics; // subscribed now, in order
    void send(const std::string& topic, const std::string& text); // reaches who has subscribed
    void loseConnection();

private:
    friend class Mqtt;
    std::vector<std::weak_ptr<Mqtt::Link>> links;
};

} // namespace engine
