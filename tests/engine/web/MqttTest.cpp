/*
 * Tests the Mqtt client against a real broker, against a bare socket that checks its first bytes,
 * and against MqttScript, which needs no network. Messages and lost connections come out of the
 * same queue through next(), so tests drain it until the expected lines have appeared.
 * Subscriptions take effect some time after the call, which is why tests wait for a probe message
 * before they send what they check.
 */
#include "engine/web/Mqtt.h"

#include <gtest/gtest.h>
#include <sys/socket.h>
#include <unistd.h>

#include <chrono>
#include <thread>

#include "engine/base/Log.h"
#include "tests/Soon.h"
#include "tests/engine/web/LocalBroker.h"
#include "tests/engine/web/LocalServer.h"

using namespace engine;

namespace {

class MqttTest : public testing::Test {
protected:
    Mqtt connected(const std::string& name) {
        Mqtt client("127.0.0.1", port, name);
        EXPECT_TRUE(soon([&] { return client.isConnected(); }));
        return client;
    }
    // Returns what has arrived when the wait ends, even if it is fewer lines than asked for.
    // Leftover "ready?" probes are skipped, since awaitSubscription() may have sent several.
    static std::vector<std::string> linesOf(Mqtt& client, size_t count) {
        std::vector<std::string> lines;
        soon([&] {
            while (auto news = client.next())
                if (news->text != "ready?") lines.push_back(news->lost ? "(lost)" : news->topic + ": " + news->text);
            return lines.size() >= count;
        });
        return lines;
    }

    // Must stay before port, which is initialized from it.
    LocalBroker broker;
    int port = broker.port;
};

// The broker drops messages that nobody has subscribed to, so the probe is repeated until one
// comes back.
void awaitSubscription(Mqtt& client, Speaker& speaker, const char* topic) {
    EXPECT_TRUE(soon([&] {
        speaker.say(topic, "ready?");
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
        return client.next().has_value();
    }));
}

} // namespace

TEST_F(MqttTest, ReceivesEachMessageOnceAndInOrder) {
    Mqtt client = connected("1001");
    client.subscribe({"PUB_1/CHAT", "GUILD/7"});
    Speaker speaker(port);
    awaitSubscription(client, speaker, "GUILD/7");
    std::vector<std::string> expected;
    for (int i = 0; i < 100; i++) {
        speaker.say(i % 2 ? "PUB_1/CHAT" : "GUILD/7", std::to_string(i));
        speaker.say("PUB_2/CHAT", "not for us");
        expected.push_back((i % 2 ? "PUB_1/CHAT: " : "GUILD/7: ") + std::to_string(i));
    }
    EXPECT_EQ(linesOf(client, expected.size()), expected);

    client.unsubscribe({"GUILD/7"});
    client.subscribe({"GUILD/8"});
    // The client asked to leave GUILD/7 before it joined GUILD/8, so once the second has taken
    // effect the first has too.
    awaitSubscription(client, speaker, "GUILD/8");
    speaker.say("GUILD/7", "no longer for us");
    speaker.say("GUILD/8", "for us");
    EXPECT_EQ(linesOf(client, 1), std::vector<std::string>{"GUILD/8: for us"});
}

TEST_F(MqttTest, ReceivesMessagesSentWhileOffline) {
    Mqtt client = connected("1001");
    Speaker speaker(port);
    client.subscribe({"PRIV/ann"});
    awaitSubscription(client, speaker, "PRIV/ann");
    client.disconnect();
    EXPECT_FALSE(client.isConnected());
    std::this_thread::sleep_for(std::chrono::milliseconds(100)); // until the broker has noticed the disconnect
    while (auto news = client.next()) EXPECT_FALSE(news->lost) << "a deliberate disconnect is not reported as a loss";
    speaker.say("PRIV/ann", "are you there?");
    // The same client id resumes the session that the broker kept, including the message sent in
    // between.
    client = connected("1001");
    EXPECT_EQ(linesOf(client, 1), std::vector<std::string>{"PRIV/ann: are you there?"});
}

TEST_F(MqttTest, ReportsLostAndFailedConnections) {
    Mqtt client = connected("1001");
    broker.stop();
    EXPECT_EQ(linesOf(client, 1), std::vector<std::string>{"(lost)"});
    EXPECT_FALSE(client.isConnected());

    LogCapture log;
    // The broker has been killed, so nothing listens on its port any more.
    Mqtt other("127.0.0.1", port, "1002");
    EXPECT_TRUE(soon([&] { return !other.isConnecting(); }));
    EXPECT_FALSE(other.isConnected());
    EXPECT_FALSE(other.next());
    // The failure is logged on another thread and has to be delivered before the capture can
    // contain it.
    log::deliverLogFromThreads();
    EXPECT_TRUE(log.contains("Connection refused"));
}

TEST(Mqtt, ConnectsWithProtocolVersionThreeOne) {
    int port = 0;
    int listener = listenOnLoopback(1, port);
    const timeval minute{60, 0};
    // Accepted connections have this limit, too, so recv() below cannot wait forever.
    setsockopt(listener, SOL_SOCKET, SO_RCVTIMEO, &minute, sizeof minute);
    Mqtt client("127.0.0.1", port, "1001");
    int caller = accept(listener, nullptr, nullptr);
    // 0x12 announces 18 bytes after the first two, 20 in all. The client id is a separate literal
    // because its digits would otherwise continue the escape \x04.
    std::string expected(
        "\x10\x12\0\x06MQIsdp\x03\0\0\x0a\0\x04"
        "1001",
        20),
        greeting(expected.size(), '\0');
    EXPECT_EQ(recv(caller, greeting.data(), greeting.size(), MSG_WAITALL), 20);
    EXPECT_EQ(greeting, expected) << "protocol name, level 3, no user, persistent session, 10 seconds, client id";
    EXPECT_TRUE(client.isConnecting()) << "until the broker replies";
    close(caller);
    EXPECT_TRUE(soon([&] { return !client.isConnecting(); }));
    close(listener);
}

TEST(MqttScript, ReplacesTheBroker) {
    MqttScript script;
    Mqtt client("broker", 1883, "1001");
    ASSERT_TRUE(client.isConnected());
    client.subscribe({"a", "b"});
    client.unsubscribe({"a"});
    script.send("a", "1");
    script.send("b", "2");
    script.loseConnection();
    // "1" was sent after leaving "a" and is missing; "2" is still handed out ahead of the loss.
    EXPECT_EQ(client.next()->text, "2");
    EXPECT_TRUE(client.next()->lost);
    EXPECT_FALSE(client.isConnected());
    script.reachable = false;
    EXPECT_FALSE(Mqtt("broker", 1883, "1001").isConnected());
}

TEST(MqttScript, KeepsTheLatestMessagesOnly) {
    MqttScript script;
    Mqtt client("broker", 1883, "1001");
    client.subscribe({"a"});
    for (int i = 0; i < 5000; i++) script.send("a", std::to_string(i));
    // The message of a million bytes is too large to be kept, so "4999" remains the latest.
    script.send("a", std::string(1'000'000, 'x'));
    std::vector<std::string> kept;
    while (auto news = client.next()) kept.push_back(news->text);
    ASSERT_FALSE(kept.empty());
    EXPECT_LE(kept.size(), 1000u);
    EXPECT_EQ(kept.back(), "4999");
}
