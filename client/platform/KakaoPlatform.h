#pragma once

#include <functional>
#include <string>
#include <vector>

#include "client/Hook.h"
#include "engine/base/Enum.h"
#include "engine/core/Task.h"
#include "engine/web/Http.h"

namespace game {

// The social platform on which players have friends outside the game. Its program on the device keeps the session, and
// answers by messages to the object "KakaoPlatformObj", which carries this component. Records of players, lists of friends
// and messages come from its servers.
class KakaoPlatform : public Component {
public:
    MEMBER_ENUM(FriendType, none, registered, invitable); // registered: plays the game
    MEMBER_ENUM(MessageReceiverType, user_id, uuid, chat_id);
    static constexpr const char* TEMPLATE_MESSAGE = "247"; // the form of a plain message

    // The player's own record.
    struct MeInfo {
        int64_t id = 0;
        std::string uuid;
        int64_t service_user_id = 0;
        int remaining_invite_count = 0;
        int remaining_group_msg_count = 0;
        Shared<OrderedMap<std::string, std::string>> properties;
        bool IsMsgDiabled() const; // the player takes no messages
    };
    struct ProfileInfo {
        std::string nickName, profileImageURL, thumbnailURL, countryISO;
    };
    struct FriendInfo {
        int64_t id = 0;
        std::string uuid; // for messages and invitations
        int64_t service_user_id = 0;
        bool app_registered = false;
        std::string profile_nickname;
        std::string profile_thumbnail_image; // its address
        std::string talk_os;
        bool allowed_msg = false;
    };
    struct FriendsInfo {
        int total_count = 0;
        std::vector<FriendInfo> elements; // one page
    };

    // Calls a function of the platform's program and returns its answer, "true" or "false" for a condition. Null on
    // machines without the program: then there is no session.
    using PlugIn = std::function<std::string(const std::string& function, const std::string& argument)>;
    static inline PlugIn plugIn;
    static constexpr const char* CLASS_NAME = "com.zandrel.hostplugin.KakaoPlatform"; // of the program

    static KakaoPlatform& Instance(); // outlives scenes

    // ---- The session ----

    bool Initialized() const { return bInitialized; }
    bool CheckSession();
    void Logout();
    void Unlink();
    void RequestMe(); // answered by OnSuccess, OnNotSignedUp or OnSessionClosed
    std::string GetRestHeader();
    std::string GetAccessToken();
    bool IsCompletedLogout() const { return bCompletedLogout; }
    bool IsCompletedUnlink() const { return bCompletedUnlink; }

    Task<> LoginProcess(std::function<void(bool)> response);
    static Task<> LogoutProcess(); // ends when the player is logged out
    Task<> UnlinkProcess();
    Task<> ShowMessageBlockDialog(); // ends when the player has closed it
    Task<> SessionOut(); // to the title

    // ---- Its servers. Without an answer the callback gets null or false; the player has been told why, if he can help it ----

    Task<> RequestMe(std::function<void(Shared<MeInfo>)> response);
    Task<> RequestProfileInfo(std::function<void(Shared<ProfileInfo>)> response);
    Task<> RequestFriends(FriendType type, int offset, int limit, std::function<void(Shared<FriendsInfo>)> response);
    Task<> RequestMessage(std::string receiverId, MessageReceiverType receiverType, std::string templateId,
                          std::function<void(bool)> response);

    // Get the text of a successful answer only.
    Task<> RequestRestApiGet(std::string path, std::function<void(std::string)> response);
    Task<> RequestRestApiPost(std::string path, std::vector<HttpField> fields,
                              std::function<void(std::string)> response);

    // Set by the common UI: a notice with one button.
    static inline Hook<Task<>(std::string text, int depth)> tell;

    // ---- Answers of the program ----

    void OnInitialized();
    void OnSessionOpened();
    void OnSessionOpenFailed();
    void OnCompleteLogout();
    void OnSessionClosed(const std::string& message);
    void OnNotSignedUp();
    void OnSuccess(const std::string& profile);
    void OnUnlinkSuccess();
    void OnMessageBlockSuccess(const std::string& text);
    void OnMessageBlockFailed(const std::string& error);

    bool bInitialized = false;
    bool CheckSessionProcess = false; // the program has not answered yet
    bool SessionOpened = false;
    bool bCompletedLogout = false, bCompletedUnlink = false;
    bool showMessageBlockDialog_process = false;

private:
    Task<> Ask(HttpRequest request, std::string path, std::function<void(std::string)> response);
    Task<> ShowBadRequest(int status, std::string answer);
};

} // namespace game
