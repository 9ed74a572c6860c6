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

// The connection to the chat, and the last lines of all players. Lines are posted to the chat server, which checks and
// delivers them through a broker. Without the address of a chat server it only says that the chat is not connected.
//
// A topic is where lines go: the public channel, the guild, or a single player.
class ChatManager : public Service {
public:
    static ChatManager& Instance(); // outlives scenes, until the title begins

    static constexpr size_t MaxLine = 50;
    enum class Kind { Talk, Brag, Guild, Whisper, OwnWhisper, Entered, Failure };
    struct Line {
        Kind kind;
        std::string words; // of Entered the channel

        std::string Text() const; // in the present language, with links and colours
    };
    const std::deque<Line>& Lines(bool ofGuild) const {
        return ofGuild ? guildLines : allLines;
    } // the newest at the end
    uint64_t LineCount() const { return lineCount; } // since the start: tells whether there is a new one

    struct MessageInfo {
        MEMBER_ENUM(Type, ChannelChat, GuildChat, CustomMessage, PrivateChat, OtherGuildChat)
        Type MessageType{};
        std::string Message;
        std::string TargetNickname; // or the number of a guild
        std::function<void()> onLost;
    };
    // The target is the name of a player, or the number of another guild. While the chat connects, lines wait: their writer
    // would not see them come back. `onLost` is called if the line reaches nobody, at once or later.
    void SendChat(std::string message, MessageInfo::Type type, const std::string& target = {},
                  std::function<void()> onLost = {});

    bool IsTryConnecting() const { return bTryConnecting; }
    bool IsAvailable() const; // there is a chat server
    std::string Channel() const; // empty while there is none
    void TryConnect(); // at once, also during the pause after a failure
    void UpdateTopics(); // after the player has joined or left a guild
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
    void PutOff(); // the next attempt
    bool IsPutOff() const;
    Task<> MoveChannelProcess(int number);
    Task<> SendChannelChat();
    void Receive(const Mqtt::News& news);
    void Add(Kind kind, const std::string& words = {});
    void TellFailure();

    Mqtt client;
    std::string broker; // address; empty until the chat server has told it
    int port = 0;
    std::string publicChannel;
    std::vector<std::string> lastTopics;
    std::deque<MessageInfo> SendMessages;
    std::map<int64_t, bool> muteUsers;
    std::deque<Line> allLines, guildLines;
    uint64_t lineCount = 0;
    // Pauses between attempts grow until a connection has held: a broker can accept and hang up, and a second device of
    // the same player takes the connection away from the first one.
    double pause = 0, nextAttempt = 0, connectedSince = 0, lastNews = 0; // seconds; the last three in real time
    // A new connection first brings all lines since the last visit. Old public talk has no date and would hide the whispers.
    bool bTakesBacklog = false;
    bool bTryConnecting = false, bMovingChannel = false, bIsChannelChatProcess = false;
};

} // namespace game
