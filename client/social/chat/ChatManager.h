#pragma once

#include <deque>
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "client/Game.h"
#include "engine/base/Enum.h"
#include "engine/core/Task.h"
#include "engine/web/Mqtt.h"

namespace game {

// Connects to the chat and keeps the latest lines. The game posts lines to the chat server, which checks them and
// delivers them through an MQTT broker.
//
// A topic decides who receives a line: all players in the public channel, a guild, or a single player.
class ChatManager : public Service {
public:
    static ChatManager& Instance(); // kept when the scene changes, until the next login

    static constexpr size_t MaxLine = 50;
    enum class Kind { Talk, Brag, Guild, Whisper, OwnWhisper, Entered, Failure }; // Brag: a player's achievement
    struct Line {
        Kind kind;
        std::string words; // for Entered: the name of the channel

        std::string Text() const; // in the current language, with links and colours
    };
    // All lines, or only those for the guild. The newest one is at the end.
    const std::deque<Line>& Lines(bool ofGuild) const { return ofGuild ? guildLines : allLines; }
    uint64_t LineCount() const { return lineCount; } // number of lines so far; if it has changed, there is a new line

    struct MessageInfo {
        MEMBER_ENUM(Type, ChannelChat, GuildChat, CustomMessage, PrivateChat, OtherGuildChat)
        Type MessageType{};
        std::string Message;
        std::string TargetNickname; // a player's name, or the ID of a guild
        std::function<void()> onLost;
    };
    // Sends a line. `target` is the name of a player, or the ID of another guild. A line that is written while the chat
    // is connecting is sent afterwards. `onLost` is called if the line reaches nobody.
    void SendChat(std::string message, MessageInfo::Type type, const std::string& target = {},
                  std::function<void()> onLost = {});

    bool IsTryConnecting() const { return bTryConnecting; }
    bool IsAvailable() const; // whether the settings name a chat server
    std::string Channel() const; // for example "12"; empty while the chat connects
    void TryConnect(); // connects at once, even during the pause after a failure
    void UpdateTopics(); // call it when the player has joined or left a guild
    void OnOpenChat();
    void MoveChannel(const std::string& number);

    bool IsMute(int64_t pzguid) const;
    void SetMute(int64_t pzguid, bool bMute) { muteUsers[pzguid] = bMute; }

    void onFrame() override;

private:
    std::string PublicTopic(const char* part) const { return publicChannel + "/" + part; }
    std::vector<std::string> MakeTopics() const;
    std::string TopicOf(const MessageInfo& line) const;
    void Subscribe();
    Task<> ConnectToChatServer();
    enum class Access { Given, Refused, Unanswered };
    Task<Access> Authenticate();
    Task<Access> Connect();
    void DelayNextAttempt();
    bool IsPausing() const; // between two attempts to connect
    Task<> MoveChannelProcess(int number);
    Task<> SendChannelChat();
    void Receive(const Mqtt::News& news);
    void Add(Kind kind, const std::string& words = {});
    void TellFailure();

    Mqtt client;
    std::string broker; // address; empty until the chat server has sent it
    int port = 0;
    std::string publicChannel;
    std::vector<std::string> lastTopics;
    std::deque<MessageInfo> SendMessages;
    std::map<int64_t, bool> muteUsers;
    std::deque<Line> allLines, guildLines;
    uint64_t lineCount = 0;
    // `pause` is the time between two attempts to connect, in seconds. The other three are times of the clock
    // realTime().
    double pause = 0, nextAttempt = 0, connectedSince = 0, lastNews = 0;
    // True while a new connection delivers the lines that the player has missed. Missed public lines are dropped.
    bool bTakesBacklog = false;
    bool bTryConnecting = false, bMovingChannel = false, bIsChannelChatProcess = false;
};

} // namespace game
