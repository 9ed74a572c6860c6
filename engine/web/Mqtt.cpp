#include "engine/web/Mqtt.h"

#include <mosquitto.h>
#include <signal.h>

#include <algorithm>
#include <chrono>
#include <deque>
#include <mutex>
#include <thread>

#include "engine/base/Log.h"

namespace engine {
namespace {

using Clock = std::chrono::steady_clock;
constexpr auto patience = std::chrono::seconds(15); // longest wait for the broker's reply to a new connection

} // namespace

// The state of a connection, shared with its thread. The thread is detached because a name lookup cannot be cancelled.
struct Mqtt::Link {
    enum class State { Connecting, Connected, Ended };

    bool is(State wanted) {
        std::lock_guard guard(lock);
        return state == wanted;
    }
    void end(bool lost) {
        std::lock_guard guard(lock);
        if (state == State::Connected && lost) news.push_back({.lost = true});
        state = State::Ended;
    }
    void disconnect() {
        end(false);
        std::lock_guard guard(brokerLock);
        if (broker) mosquitto_disconnect(broker);
    }
    // Ignores long texts, and drops the oldest message if there are too many, so that no broker can fill the memory.
    void add(std::string topic, std::string text) {
        constexpr size_t maximumLength = 64 * 1024, maximumCount = 1000;
        if (text.size() > maximumLength) return;
        std::lock_guard guard(lock);
        if (news.size() == maximumCount) news.pop_front();
        news.push_back({std::move(topic), std::move(text)});
    }
    template <class F>
    void withBroker(F&& f) {
        std::lock_guard guard(brokerLock);
        int problem = broker ? f(broker) : MOSQ_ERR_NO_CONN;
        if (problem) log::warning("Request to the MQTT broker failed: {0}", mosquitto_strerror(problem));
    }

    const Clock::time_point begun = Clock::now();
    bool scripted = false;

    std::mutex lock;
    State state = State::Connecting;
    std::deque<News> news;

    std::mutex brokerLock; // callbacks of the library must not lock it: that would deadlock
    mosquitto* broker = nullptr;
};

namespace {

using Link = Mqtt::Link;
using State = Link::State;

MqttScript* script = nullptr;

void run(std::shared_ptr<Link> link, const std::string& host, int port, const std::string& clientId, int keepAlive) {
    sigset_t all; // all signals are blocked: SIGPIPE would end the program when the broker closes a connection
    sigfillset(&all);
    pthread_sigmask(SIG_BLOCK, &all, nullptr);

    constexpr bool cleanSession = false;
    mosquitto* broker = mosquitto_new(clientId.c_str(), cleanSession, link.get());
    if (!broker) return link->end(false);
    mosquitto_int_option(broker, MOSQ_OPT_PROTOCOL_VERSION, MQTT_PROTOCOL_V31);
    mosquitto_threaded_set(broker, true);
    mosquitto_connect_callback_set(broker, [](mosquitto*, void* of, int refusal) {
        auto* link = static_cast<Link*>(of);
        std::lock_guard guard(link->lock);
        if (link->state == State::Connecting && refusal == 0) link->state = State::Connected;
    });
    mosquitto_message_callback_set(broker, [](mosquitto*, void* of, const mosquitto_message* message) {
        std::string text(static_cast<const char*>(message->payload), static_cast<size_t>(message->payloadlen));
        static_cast<Link*>(of)->add(message->topic, std::move(text));
    });

    int problem = mosquitto_connect(broker, host.c_str(), port, keepAlive);
    {
        std::lock_guard guard(link->brokerLock);
        link->broker = broker;
    }
    if (link->is(State::Ended)) mosquitto_disconnect(broker); // disconnect() was called while connecting
    while (problem == MOSQ_ERR_SUCCESS) problem = mosquitto_loop(broker, 1000, 1);
    if (!link->is(State::Ended)) log::error("No connection to {0}:{1}: {2}", host, port, mosquitto_strerror(problem));
    link->end(true);
    {
        std::lock_guard guard(link->brokerLock);
        link->broker = nullptr;
    }
    mosquitto_destroy(broker);
}

std::vector<char*> pointers(const std::vector<std::string>& topics) {
    std::vector<char*> list;
    for (const std::string& topic : topics) list.push_back(const_cast<char*>(topic.c_str()));
    return list;
}

} // namespace

Mqtt::Mqtt(const std::string& host, int port, const std::string& clientId, int keepAliveSeconds)
    : link(std::make_shared<Link>()) {
    if (script) {
        link->scripted = true;
        link->state = script->reachable ? State::Connected : State::Ended;
        if (script->reachable) script->clients.push_back(clientId);
        script->links.push_back(link);
        return;
    }
    [[maybe_unused]] static const int ready = mosquitto_lib_init();
    std::thread([=, link = link] { run(link, host, port, clientId, keepAliveSeconds); }).detach();
}

Mqtt& Mqtt::operator=(Mqtt&& other) noexcept {
    Mqtt old(std::move(*this));
    link = std::move(other.link);
    return *this;
}

void Mqtt::disconnect() {
    if (link) link->disconnect();
}

bool Mqtt::isConnecting() const {
    if (!link || !link->is(State::Connecting)) return false;
    if (Clock::now() - link->begun < patience) return true;
    link->disconnect(); // otherwise, a later reply of the broker would leave an unused connection open
    return false;
}

bool Mqtt::isConnected() const { return link && link->is(State::Connected); }

void Mqtt::subscribe(const std::vector<std::string>& topics) {
    if (!link || topics.empty()) return;
    if (link->scripted) {
        if (script) script->topics.insert(script->topics.end(), topics.begin(), topics.end());
        return;
    }
    link->withBroker([&](mosquitto* broker) {
        constexpr int exactlyOnce = 2;
        auto list = pointers(topics);
        return mosquitto_subscribe_multiple(broker, nullptr, static_cast<int>(list.size()), list.data(), exactlyOnce, 0,
                                            nullptr);
    });
}

void Mqtt::unsubscribe(const std::vector<std::string>& topics) {
    if (!link || topics.empty()) return;
    if (link->scripted) {
        if (script) std::erase_if(script->topics, [&](auto& topic) { return std::ranges::count(topics, topic) > 0; });
        return;
    }
    link->withBroker([&](mosquitto* broker) {
        auto list = pointers(topics);
        return mosquitto_unsubscribe_multiple(broker, nullptr, static_cast<int>(list.size()), list.data(), nullptr);
    });
}

std::optional<Mqtt::News> Mqtt::next() {
    if (!link) return {};
    std::lock_guard guard(link->lock);
    if (link->news.empty()) return {};
    News first = std::move(link->news.front());
    link->news.pop_front();
    return first;
}

MqttScript::MqttScript() { script = this; }
MqttScript::~MqttScript() { script = nullptr; }

void MqttScript::send(const std::string& topic, const std::string& text) {
    if (std::ranges::count(topics, topic) == 0) return;
    for (auto& link : links)
        if (auto there = link.lock(); there && there->is(State::Connected)) there->add(topic, text);
}

void MqttScript::loseConnection() {
    topics.clear();
    for (auto& link : links)
        if (auto there = link.lock()) there->end(true);
}

} // namespace engine
