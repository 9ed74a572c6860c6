#include "client/social/chat/ChatManager.h"

#include <algorithm>

#include "client/model/GuildChat.h"
#include "client/model/UserDataManager.h"
#include "client/net/NetworkUtilFunctions.h"
#include "client/presentation/UtilScene.h"
#include "client/records/UserInfo.h"
#include "client/settings/ServerInfo.h"
#include "client/social/chat/ChatLinks.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/core/World.h"
#include "engine/web/Http.h"
#include "engine/widgets/Localization.h"

namespace game {

namespace {

struct ServerInfoData {
    std::string serverIp;
    int serverPort = 0;
    std::string publicChannel;
};
struct ChatServerInfo { // the answer of "auth.php"
    bool isSuccess = false;
    Shared<ServerInfoData> data;
};
struct ChannelInfo { // the answer of "join.php"
    bool isSuccess = false;
    std::string msg;
    OrderedMap<std::string, std::string> data;
};

const std::string& chatServer() { return game::ServerInfo::Current().ChatServerURL; }

void addPlayer(NetworkForm& form) {
    const auto& self = user().userinfo;
    form.AddField("nid", self ? self->pzguid : 0);
    form.AddField("nidToken", self ? self->nidToken.value_or("") : "");
}

// Posts a form to the chat server. Returns the text of the answer; empty if there was none.
Task<std::string> post(std::string file, NetworkForm form) {
    const auto answer = make<NetworkResponse>();
    co_await NetworkUtilFunctions::ServerRequest(make<NetworkForm>(std::move(form)), answer, chatServer() + file,
                                                 {.ignoreDecoding = true, .ignoreHandling = true});
    co_return answer->isSuccess() ? answer->jsonString : "";
}

// Returns the topic for whispers to a player. A space becomes "%20", not "+", which has a special meaning in topics.
std::string topicOf(std::string_view name) {
    constexpr std::string_view special = "!#$%&+,/:;<=>?[\\]^{|}@'\"`";
    std::string topic = "PRIV/";
    for (const char c : name) {
        const auto byte = static_cast<unsigned char>(c);
        if (byte <= 32 || byte > 126 || special.find(c) != std::string_view::npos)
            (topic += '%') += {"0123456789abcdef"[byte / 16], "0123456789abcdef"[byte % 16]};
        else topic += c;
    }
    return topic;
}

std::string hostOf(std::string_view address) {
    const size_t start = address.find("://");
    if (start != std::string_view::npos) address.remove_prefix(start + 3);
    return std::string(address.substr(0, address.find_first_of(":/")));
}

} // namespace

ChatManager& ChatManager::Instance() {
    static Ref<ChatManager> instance;
    if (!instance) {
        Object& object = World::make("chatManagerObject");
        UtilFunctions::KeepInSession(object);
        instance = object.add<ChatManager>();
    }
    return *instance;
}

bool ChatManager::IsAvailable() const { return !chatServer().empty(); }

std::string ChatManager::Channel() const { // "PUB_12" becomes "12"
    if (bTryConnecting) return {};
    const size_t dash = publicChannel.find('_');
    return dash == std::string::npos || dash == 0 ? publicChannel : publicChannel.substr(dash + 1);
}

// ---- Connecting ----

static constexpr double firstPause = 5, longestPause = 60; // seconds
static constexpr double stableAfter = 90; // seconds; if a longer connection breaks, the chat reconnects at once

void ChatManager::TryConnect() {
    nextAttempt = 0;
    if (bTryConnecting || client.isConnected()) return;
    if (!IsAvailable()) return TellFailure();
    log::info("[ChatManager] TryConnect!");
    start(ConnectToChatServer());
}

Task<ChatManager::Access> ChatManager::Authenticate() {
    NetworkForm form;
    form.AddField("gameId", "KV");
    addPlayer(form);
    const auto& self = user().userinfo;
    form.AddField("nickname", self ? self->username : "TEST");
    ChatServerInfo info;
    const std::string answer = co_await post("auth.php", form);
    const bool isReadable = tryFromJson(answer, info);
    if (!info.data) {
        if (!answer.empty()) log::error("[Chat] auth.php names no broker: {0}", answer);
        co_return isReadable && !info.isSuccess ? Access::Refused : Access::Unanswered;
    }
    const std::string& address = info.data->serverIp;
    const bool isLocal = address == "localhost" || address.starts_with("192.168.");
    if (isLocal) log::warning("[Chat] localhost to serverIp: {0}", address);
    broker = isLocal ? hostOf(chatServer()) : address;
    port = info.data->serverPort;
    publicChannel = info.data->publicChannel;
    co_return Access::Given;
}

// Tries to connect until it succeeds, with growing pauses. If the server refuses the player, the next attempt begins
// only when he opens the chat or writes.
Task<> ChatManager::ConnectToChatServer() {
    const During connecting(bTryConnecting);
    while (true) {
        co_await until([this] { return realTime() >= nextAttempt; });
        const Access access = co_await Connect();
        if (access == Access::Given) break;
        broker.clear(); // the next attempt asks the server for the address again
        TellFailure();
        if (access == Access::Refused || !IsAvailable()) co_return;
        DelayNextAttempt();
    }
    Subscribe(); // while the chat was connecting, the player may have joined another guild
    bTryConnecting = false; // while this is true, Channel() is empty
    std::erase_if(guildLines, [](const Line& line) { return line.kind == Kind::Failure; });
    Add(Kind::Entered, Channel());
}

void ChatManager::DelayNextAttempt() {
    pause = std::clamp(pause * 2, firstPause, longestPause);
    nextAttempt = realTime() + pause;
}
bool ChatManager::IsPausing() const { return bTryConnecting && realTime() < nextAttempt; }

Task<ChatManager::Access> ChatManager::Connect() {
    if (broker.empty())
        if (const Access access = co_await Authenticate(); access != Access::Given) co_return access;
    log::info("[Chat] Channel {0}, IP {1}:{2}", publicChannel, broker, port);
    const auto& self = user().userinfo;
    lastTopics = MakeTopics();
    const During takingBacklog(bTakesBacklog);
    const double begun = realTime();
    client = Mqtt(broker, port, std::to_string(self ? self->pzguid : 0), 10);
    co_await until([this] { return !client.isConnecting(); });
    log::info("[Chat] Time: {0:F2}s IP: {1}:{2}", realTime() - begun, broker, port);
    client.subscribe(lastTopics);
    // Waits for the lines that the player has missed: until none has come for `silence` seconds, but at most `longest`
    // seconds.
    constexpr double silence = 0.5, longest = 5;
    lastNews = connectedSince = realTime();
    co_await until([this] {
        return realTime() >= std::min(lastNews + silence, connectedSince + longest) || !client.isConnected();
    });
    co_return client.isConnected() ? Access::Given : Access::Unanswered;
}

void ChatManager::TellFailure() { // adds one line, however often the connection fails
    if (allLines.empty() || allLines.back().kind != Kind::Failure) Add(Kind::Failure);
}

// ---- Topics ----

std::vector<std::string> ChatManager::MakeTopics() const {
    std::vector<std::string> topics{PublicTopic("CHAT"), PublicTopic("CUSTOM")};
    const auto& self = user().userinfo;
    if (self) topics.push_back(topicOf(self->username));
    if (self && self->guildId != 0) topics.push_back(format("GUILD/{0}", self->guildId));
    return topics;
}

void ChatManager::Subscribe() {
    const auto wanted = MakeTopics();
    std::vector<std::string> old, fresh;
    for (auto& topic : lastTopics)
        if (std::ranges::find(wanted, topic) == wanted.end()) old.push_back(topic);
    for (auto& topic : wanted)
        if (std::ranges::find(lastTopics, topic) == lastTopics.end()) fresh.push_back(topic);
    if (!old.empty()) client.unsubscribe(old);
    if (!fresh.empty()) client.subscribe(fresh);
    lastTopics = wanted;
}

void ChatManager::UpdateTopics() {
    if (!bTryConnecting && client.isConnected()) Subscribe();
}
void ChatManager::OnOpenChat() {
    UpdateTopics();
    TryConnect();
}

void ChatManager::MoveChannel(const std::string& number) {
    const auto channel = tryInt64(trimmed(number));
    if (!channel || *channel < 0 || *channel > 1'000'000 || bMovingChannel || !IsAvailable()) return;
    muteUsers.clear();
    start(MoveChannelProcess(static_cast<int>(*channel)));
}

Task<> ChatManager::MoveChannelProcess(int number) {
    const During moving(bMovingChannel);
    NetworkForm form;
    form.AddField("channelId", format("PUB_{0}", number));
    addPlayer(form);
    form.AddField("gameId", "KV");
    ChannelInfo info;
    const std::string answer = co_await post("join.php", form);
    if (!tryFromJson(answer, info) || !info.isSuccess)
        co_return log::warning("[Chat] No channel {0}: {1}", number, info.msg);
    const std::string channel = info.data.valueOr("publicChannel", "");
    if (channel.empty()) co_return;
    log::info("[NewChannel] {0}", channel);
    publicChannel = channel;
    UpdateTopics();
    Add(Kind::Entered, Channel());
}

// ---- Sending ----

std::string ChatManager::TopicOf(const MessageInfo& line) const {
    using enum MessageInfo::Type;
    switch (line.MessageType) {
        case ChannelChat: return PublicTopic("CHAT");
        case CustomMessage: return PublicTopic("CUSTOM");
        case PrivateChat: return topicOf(trimmed(line.TargetNickname));
        case GuildChat:
        case OtherGuildChat: return format("GUILD/{0}", tryInt64(line.TargetNickname).value_or(0));
    }
    return {};
}

void ChatManager::SendChat(std::string message, MessageInfo::Type type, const std::string& target,
                           std::function<void()> onLost) {
    if (lower(message).starts_with("cheat ")) return;
    const auto& self = user().userinfo;
    const int64_t guild = self ? self->guildId : 0;
    const bool isForGuild = type == MessageInfo::Type::GuildChat;
    const bool isOffline = IsPausing() || (!bTryConnecting && !client.isConnected());
    if (isOffline) {
        TryConnect();
        TellFailure();
    }
    if (isOffline || (isForGuild && guild == 0)) {
        if (onLost) onLost();
        return;
    }
    SendMessages.push_back(
        {type, std::string(trimmed(message)), isForGuild ? std::to_string(guild) : target, std::move(onLost)});
    if (!bIsChannelChatProcess) start(SendChannelChat());
}

Task<> ChatManager::SendChannelChat() {
    const During sending(bIsChannelChatProcess);
    while (!SendMessages.empty()) {
        co_await until([this] { return !bTryConnecting || IsPausing(); });
        const MessageInfo line = SendMessages.front();
        Guard sent([this] { SendMessages.pop_front(); });
        if (!client.isConnected()) {
            if (line.onLost) line.onLost();
            continue;
        }
        const std::string topic = TopicOf(line);
        NetworkForm form;
        form.AddField("ch", topic);
        form.AddField("msg", line.Message);
        const auto& self = user().userinfo;
        form.AddField("nidToken", self ? self->nidToken.value_or("") : "");
        const bool isBrag = line.MessageType == MessageInfo::Type::CustomMessage;
        const std::string sender = isBrag || !self ? "" : ChatLinks::BuildUserInfo();
        if (!isBrag) form.AddField("nick", sender);
        log::info("[CHAT SEND] {0}: {1} bytes", topic, line.Message.size());
        const auto answer = make<NetworkResponse>();
        co_await NetworkUtilFunctions::ServerRequest(make<NetworkForm>(form), answer, chatServer() + "send_pub.php",
                                                     {.ignoreDecoding = true, .ignoreHandling = true});
        if (!answer->isSuccess()) {
            TellFailure();
            if (line.onLost) line.onLost();
        } else if (line.MessageType == MessageInfo::Type::PrivateChat) { // the sender doesn't receive his own whispers
            Add(Kind::OwnWhisper,
                ChatLinks::cleaned(line.TargetNickname).text + ": " + ChatLinks::cleaned(line.Message).text);
        }
    }
}

// ---- Receiving ----

bool ChatManager::IsMute(int64_t pzguid) const {
    const auto user = muteUsers.find(pzguid);
    return user != muteUsers.end() && user->second;
}

void ChatManager::Receive(const Mqtt::News& news) {
    log::info("[Chat] OnMqttReceived: {0}: {1} bytes", news.topic, news.text.size());
    if (std::ranges::find(lastTopics, news.topic) == lastTopics.end()) { // a topic of a former guild or channel
        client.unsubscribe({news.topic});
        return;
    }
    lastNews = realTime();
    const bool isPublic = !news.topic.starts_with("GUILD/") && !news.topic.starts_with("PRIV/");
    if (bTakesBacklog && isPublic) return;
    const auto [text, sender] = ChatLinks::cleaned(news.text);
    if (IsMute(sender)) return log::info("Muted!");
    if (text.empty()) return;
    if (news.topic.starts_with("GUILD/")) Add(Kind::Guild, text);
    else if (news.topic.starts_with("PRIV/")) Add(Kind::Whisper, text);
    else if (news.topic.ends_with("/CUSTOM")) Add(Kind::Brag, text);
    else Add(Kind::Talk, text);
}

std::string ChatManager::Line::Text() const {
    switch (kind) {
        case Kind::Talk: return words;
        case Kind::Brag: return "[FFC89A]" + words + "[-]";
        case Kind::Guild: return "[8FD08A]" + localized("Text_Tagged", localized("Text_Chat_Guild"), words) + "[-]";
        case Kind::Whisper:
            return "[E0D88A]" + localized("Text_Chat_WhisperFrom", localized("Text_Chat_Wishper"), words) + "[-]";
        case Kind::OwnWhisper:
            return "[E0D88A]" + localized("Text_Chat_WhisperTo", localized("Text_Chat_Wishper"), words) + "[-]";
        case Kind::Entered: return localized("Text_EnterChatChannel", words);
        case Kind::Failure: return localized("Text_FailedToConnectChatServer");
    }
    return {};
}

void ChatManager::Add(Kind kind, const std::string& words) {
    const auto add = [&](std::deque<Line>& lines) {
        lines.push_back({kind, words});
        if (lines.size() > MaxLine) lines.pop_front();
    };
    add(allLines);
    if (kind == Kind::Guild || kind == Kind::Failure) add(guildLines);
    lineCount++;
}

void ChatManager::onFrame() {
    for (int lines = 0; lines < 200; lines++) {
        const auto news = client.next();
        if (!news) return;
        if (!news->lost) {
            Receive(*news);
            continue;
        }
        log::info("[Chat] Disconnected");
        if (bTryConnecting) return; // ConnectToChatServer notices the loss
        TellFailure();
        broker.clear();
        if (realTime() - connectedSince > stableAfter) pause = 0;
        else DelayNextAttempt();
        start(ConnectToChatServer());
        return;
    }
}

// ---- Messages from other parts of the game ----

static const bool tellsGuilds = GuildChat::send.always([](int64_t guild, std::string text) {
    ChatManager& chat = ChatManager::Instance();
    if (guild == 0 || !chat.IsAvailable()) return; // the player may have been expelled during a raid
    chat.SendChat(std::move(text), ChatManager::MessageInfo::Type::OtherGuildChat, std::to_string(guild));
});

RECORD(ServerInfoData) { FIELDS(serverIp, serverPort, publicChannel); }
RECORD(ChatServerInfo) { FIELDS(isSuccess, data); }
RECORD(ChannelInfo) { FIELDS(isSuccess, msg, data); }
REGISTER(ChatManager, Component) { OPERATIONS(OnOpenChat); }

} // namespace game
