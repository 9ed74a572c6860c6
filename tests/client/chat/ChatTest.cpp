// Players talk through a real broker and a chat server on this machine.
#include <gtest/gtest.h>

#include <atomic>
#include <chrono>
#include <memory>
#include <set>
#include <thread>

#include "client/model/GuildChat.h"
#include "client/model/requests/AccountRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/settings/ServerInfo.h"
#include "client/social/chat/ChatLinks.h"
#include "client/social/chat/ChatManager.h"
#include "client/social/chat/ChatScript.h"
#include "engine/base/Format.h"
#include "engine/web/Http.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/TextInput.h"
#include "tests/Soon.h"
#include "tests/client/emulation/Emulation.h"
#include "tests/engine/web/LocalBroker.h"
#include "tests/engine/web/LocalServer.h"

namespace game {

using Type = ChatManager::MessageInfo::Type;

struct ChatTest : testing::Test {
    Emulation device;
    std::unique_ptr<LocalBroker> broker;
    std::unique_ptr<Speaker> speaker;
    std::set<std::string> topics; // topics to which the clients have sent chat lines
    std::mutex lock; // guards broker, speaker and topics
    std::atomic<int> visits = 0; // attempts to connect
    std::atomic<bool> refuses = false;
    std::unique_ptr<LocalServer> server;
    ChatManager& own = ChatManager::Instance();
    ChatManager& friends = World::make("Friend").add<ChatManager>();

    ChatTest() {
        Localization::merge(
            "KEY,English\nText_Tagged,[{0}] {1}\nText_Chat_WhisperFrom,[{0}:From] {1}\n"
            "Text_Chat_WhisperTo,[{0}:To] {1}\n");
        {
            HttpScript script([](auto&) { return HttpScript::Answer(); });
        } // the destructor of HttpScript switches to the real network
        device.run(device.player.account().Login("", true, "", {}));
        restartBroker();
        server = std::make_unique<LocalServer>([this](const Caller& caller) { serve(caller); });
        ServerInfo::Current().ChatServerURL = server->address("/");
    }
    ~ChatTest() override {
        server.reset();
        ServerInfo::Current().ChatServerURL.clear();
    }

    void restartBroker() {
        const std::lock_guard guard(lock);
        speaker.reset();
        broker.reset();
        broker = std::make_unique<LocalBroker>("max_queued_messages 0\n");
        speaker = std::make_unique<Speaker>(broker->port);
    }
    void serve(const Caller& caller) {
        auto fields = caller.fields();
        const std::lock_guard guard(lock);
        if (caller.head.find("auth.php") != std::string::npos) visits++;
        if (refuses) return caller.reply(R"({"isSuccess":false})");
        if (caller.head.find("auth.php") != std::string::npos)
            return caller.reply(
                R"({"isSuccess":true,"data":{"serverIp":"127.0.0.1","publicChannel":"PUB_1","serverPort":)" +
                std::to_string(broker->port) + "}}");
        if (caller.head.find("join.php") != std::string::npos)
            return caller.reply(R"({"isSuccess":true,"msg":"","data":{"publicChannel":")" + fields["channelId"] +
                                R"("}})");
        topics.insert(fields["ch"]);
        speaker->say(fields["ch"], fields["nick"].empty() ? fields["msg"] : fields["nick"] + ": " + fields["msg"]);
        caller.reply("ok");
    }

    // Changes the player's record. When clients connect or send, they take their name and ID from this record.
    void be(const char* name, int64_t pzguid) {
        device.player.userinfo->username = name;
        device.player.userinfo->pzguid = pzguid;
        device.player.userinfo->guildId = 7;
    }
    void beOwn() { be("Rowan", 1001); }
    void beFriend() { be("Mina Vale", 1002); }

    static int count(const ChatManager& chat, const std::string& text) {
        int found = 0;
        for (auto& line : chat.Lines(false)) found += line.Text().find(text) != std::string::npos;
        return found;
    }
    static std::string last(const ChatManager& chat) {
        return chat.Lines(false).empty() ? "" : chat.Lines(false).back().Text();
    }

    void connect() {
        beOwn();
        own.TryConnect();
        EXPECT_TRUE(soonInGame([&] { return own.Channel() == "1"; }));
        beFriend();
        friends.TryConnect();
        EXPECT_TRUE(soonInGame([&] { return friends.Channel() == "1"; }));
        hear();
    }
    void hear() { // waits until both clients receive lines
        static int number = 0;
        for (ChatManager* chat : {&own, &friends}) {
            const std::string sign = format("ready {0}", ++number);
            int frame = 0;
            EXPECT_TRUE(soonInGame([&] {
                const std::lock_guard guard(lock);
                if (frame++ % 100 == 0) speaker->say("PUB_1/CUSTOM", sign);
                return count(*chat, sign) > 0;
            }));
        }
    }
};

TEST_F(ChatTest, TwoPlayersTalk) {
    connect();
    beFriend();
    const struct {
        Type type;
        std::string target, text;
        bool isOfGuild;
    } lines[] = {{Type::ChannelChat, "", "Good evening", false},
                 {Type::GuildChat, "", "Tea at the gate", true},
                 {Type::PrivateChat, "Rowan", "Psst", false}};
    for (auto& line : lines) {
        friends.SendChat(line.text, line.type, line.target);
        ASSERT_TRUE(soonInGame([&] { return count(own, line.text) == 1; })) << line.text;
        EXPECT_NE(last(own).find("[url=User_Mina Vale_"), std::string::npos) << last(own);
        EXPECT_EQ(!own.Lines(true).empty() && own.Lines(true).back().Text() == last(own), line.isOfGuild);
    }
    EXPECT_TRUE(soonInGame([&] { return count(friends, "Psst") == 1; })); // the whisper is also shown to its sender
    EXPECT_NE(last(friends).find(":To] Rowan: Psst"), std::string::npos) << last(friends);

    own.SetMute(1002, true);
    friends.SendChat("Nobody hears this", Type::ChannelChat);
    friends.SendChat("[url=Hero_80100_5_1_0]The smith[/url] has arrived", Type::CustomMessage);
    ASSERT_TRUE(soonInGame([&] { return count(own, "has arrived") == 1; }));
    EXPECT_NE(last(own).find("[url=Hero_80100_5_1_0]The smith[/url]"), std::string::npos);
    EXPECT_EQ(count(own, "Nobody hears this"), 0);
}

TEST_F(ChatTest, LeavesTheFormerChannelAndGuild) {
    connect();
    beOwn();
    own.MoveChannel("12");
    ASSERT_TRUE(soonInGame([&] { return own.Channel() == "12"; }));
    device.player.userinfo->guildId = 8;
    own.UpdateTopics();
    for (const char* topic : {"PUB_1/CHAT", "GUILD/7"}) speaker->say(topic, "old talk");
    int frame = 0;
    EXPECT_TRUE(soonInGame([&] {
        if (frame++ % 100 == 0) speaker->say("GUILD/8", "welcome");
        return count(own, "welcome") > 0;
    }));
    EXPECT_EQ(count(own, "old talk"), 0);
}

// A new connection first brings old lines. While others talk, the client cannot tell where the old lines end.
TEST_F(ChatTest, ShowsTheWriterWhatHeWritesWhileItConnects) {
    std::atomic<bool> talks = true;
    std::thread neighbour([&] {
        for (; talks; std::this_thread::sleep_for(std::chrono::milliseconds(200))) {
            const std::lock_guard guard(lock);
            speaker->say("PUB_1/CHAT", "Chatter");
        }
    });
    beOwn();
    own.TryConnect();
    own.SendChat("Hello", Type::ChannelChat);
    const auto start = std::chrono::steady_clock::now();
    soonInGame([&] { return std::chrono::steady_clock::now() > start + std::chrono::seconds(1); });
    EXPECT_TRUE(own.IsTryConnecting());
    own.SendChat("Is anybody here?", Type::ChannelChat);
    for (const char* line : {"Hello", "Is anybody here?"})
        EXPECT_TRUE(soonInGame([&] { return count(own, line) == 1; })) << line;
    talks = false;
    neighbour.join();
}

TEST_F(ChatTest, ComesBackWhenTheBrokerDoes) {
    connect();
    // The clients reconnect one after the other, since both take their name and ID from the same record.
    friends.object().hide();
    restartBroker(); // on another port
    for (ChatManager* chat : {&own, &friends}) {
        chat == &own ? beOwn() : beFriend();
        chat->object().show();
        EXPECT_TRUE(soonInGame([&] { return chat->IsTryConnecting(); }));
        World::run(600); // the pause before the next attempt
        EXPECT_TRUE(soonInGame([&] { return chat->Channel() == "1"; }));
    }
    hear();
    EXPECT_TRUE(own.Lines(true).empty()) << "the guild hears the player again";
    beFriend();
    friends.SendChat("Still here", Type::ChannelChat);
    EXPECT_TRUE(soonInGame([&] { return count(own, "Still here") == 1; }));
}

TEST_F(ChatTest, BringsWhatWasWhisperedWhileThePlayerWasAway) {
    connect();
    friends.object().destroyNow();
    World::run(2);
    for (int i = 1; i <= 5; i++) speaker->say("PRIV/Mina%20Vale", format("letter {0};", i));
    for (int i = 1; i <= 100; i++) speaker->say("PUB_1/CHAT", "old talk");
    std::this_thread::sleep_for(std::chrono::milliseconds(200));
    beFriend();
    ChatManager& again = World::make("Friend").add<ChatManager>();
    again.TryConnect();
    EXPECT_TRUE(soonInGame([&] { return count(again, "letter 5;") == 1; }));
    EXPECT_TRUE(soonInGame([&] { return again.Channel() == "1"; }));
    EXPECT_EQ(count(again, "letter "), 5);
    EXPECT_EQ(count(again, "old talk"), 0);
}

// Both devices use the same account, so each one's login ends the other's connection. Without growing pauses they would
// reconnect all the time.
TEST_F(ChatTest, ComesBackAfterGrowingPauses) {
    beOwn();
    for (ChatManager* device : {&own, &friends}) device->TryConnect();
    int frames = 0;
    soonInGame([&] {
        World::frame(0.01);
        return ++frames > 3000; // half a minute
    });
    EXPECT_GE(visits, 3);
    EXPECT_LE(visits, 10);
}

TEST_F(ChatTest, DoesNotInsistWhenItIsRefused) {
    beOwn();
    refuses = true;
    own.TryConnect();
    bool isGivenBack = false;
    own.SendChat("Hello", Type::ChannelChat, {}, [&] { isGivenBack = true; });
    EXPECT_TRUE(soonInGame([&] { return !own.IsTryConnecting(); }));
    EXPECT_TRUE(soonInGame([&] { return isGivenBack; }));
    World::run(200, 1);
    EXPECT_EQ(visits, 1);
    EXPECT_FALSE(own.IsTryConnecting());
    refuses = false;
    own.OnOpenChat();
    EXPECT_TRUE(soonInGame([&] { return own.Channel() == "1"; }));
}

TEST_F(ChatTest, TellsNothingToTheGuildOfAPlayerWithoutOne) {
    connect();
    for (const int64_t guild : {0, 7}) GuildChat::send(guild, "The raid is over");
    EXPECT_TRUE(soonInGame([&] { return count(friends, "The raid is over") == 1; }));
    const std::lock_guard guard(lock);
    EXPECT_EQ(topics, std::set<std::string>{"GUILD/7"});
}

TEST_F(ChatTest, MissesNoServerWhileThePlayerIsSilent) {
    ServerInfo::Current().ChatServerURL.clear();
    GuildChat::send(7, "The raid is over");
    EXPECT_TRUE(ChatManager::Instance().Lines(false).empty());
}

TEST_F(ChatTest, WhispersToTheNameBehindASlash) {
    connect();
    beFriend();
    auto& window = World::make("Window").add<ChatScript>();
    window.inputObject = World::make("Field").add<TextInput>();
    for (const char* typed : {"/Rowan one", "/  Rowan  two", "/three", "/ four"}) {
        window.inputObject->set(typed);
        window.SendChat();
    }
    EXPECT_TRUE(soonInGame([&] { return count(own, "four") == 1; }));
    EXPECT_EQ(count(own, ":From] "), 2);
    const std::lock_guard guard(lock);
    EXPECT_EQ(topics, (std::set<std::string>{"PRIV/Rowan", "PUB_1/CHAT"}));
}

TEST_F(ChatTest, KeepsTheLastLinesOfMany) {
    connect();
    for (int i = 1; i <= 10000; i++) speaker->say("PUB_1/CHAT", format("line {0};", i));
    EXPECT_TRUE(soonInGame([&] { return count(own, "line 10000;") == 1; }));
    EXPECT_EQ(own.Lines(false).size(), ChatManager::MaxLine);
    EXPECT_EQ(own.Lines(false).front().Text(), "line 9951;");
}

TEST(ChatLinks, LinesOfOthersBringOnlyCheckedLinks) {
    Emulation device;
    // Brackets could begin a link or a colour code. An invisible character behind them prevents that.
    const std::string bracket = "[\xE2\x80\x8C";
    const std::string smith = "[url=Hero_80100_5_1_0]";
    const struct {
        std::string line, shown;
    } cases[] = {
        {"Hello [FF0000]world[-]", "Hello world"},
        {smith + "Smith[/url]", "[F0BE57]" + smith + "Smith[/url][-]"},
        {"[url=Hero_1_5_1_0]Nobody[/url]", "Nobody"}, // no such hero
        {"[url=Hero_80100_5_1_99999]Coat[/url]", "Coat"}, // no such costume
        {"[url=Hero_80100_5_1]Short[/url]", "Short"}, // a field is missing
        {"[url=http://evil.example]Prize[/url]", "Prize"}, // not a link of the game
        {"[url=Item_LEGEND_SWORD_x]Sword[/url]", "Sword"},
        {"a\x01\x1B[b\xED\xA0\x80"
         "c\xC0\xAF"
         "d\xFF",
         "a" + bracket + "bcd"}, // control characters and invalid UTF-8 are removed
        {"[url=User_", bracket + "url=User_"},
        // Removing the link leaves "[00000000]", a colour code that would make all following lines invisible.
        {"[url=x][00000000[/url]]a", bracket + "00000000]a"},
        {"[url=x][F1CF7F[/url]]a", bracket + "F1CF7F]a"},
        {"“Don’t…” — 好", "“Don’t…” — 好"},
        {"a\xE2\x80\xAE"
         "b\xE2\x81\xA6"
         "c",
         "abc"}, // marks that turn the writing direction are removed
    };
    for (auto& each : cases) EXPECT_EQ(ChatLinks::cleaned(each.line).text, each.shown) << each.line;
    EXPECT_LT(ChatLinks::cleaned(std::string(5'000'000, 'x')).text.size(), 1000u);
    EXPECT_FALSE(ChatLinks::ParseUserInfo("User_a_99999999999_1_1_1"));
    EXPECT_FALSE(ChatLinks::ParseItemInfo("Item_"));
}

} // namespace game
