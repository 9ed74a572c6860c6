#pragma once

#include <functional>
#include <string>
#include <vector>

#include "client/Hook.h"
#include "engine/base/Enum.h"
#include "engine/core/Task.h"
#include "engine/web/Http.h"

namespace game {

// Connects the game to a social platform on which players have friends. The platform's plug-in on the device keeps the
// login session, and answers by calling the handlers of this component, such as OnSuccess, on the object
// "KakaoPlatformObj". Profiles, lists of friends and messages to friends go through the platform's servers.
class KakaoPlatform : public Component {
public:
    MEMBER_ENUM(FriendType, none, registered, invitable); // registered: friends who play the game
    MEMBER_ENUM(MessageReceiverType, user_id, uuid, chat_id);
    static constexpr const char* TEMPLATE_MESSAGE = "247"; // the platform's text template for a plain message

    // The player's own profile.
    struct MeInfo {
        int64_t id = 0;
        std::string uuid;
        int64_t service_user_id = 0;
        int remaining_invite_count = 0;
        int remaining_group_msg_count = 0;
        Shared<OrderedMap<std::string, std::string>> properties;
        bool IsMsgDiabled() const; // the player has blocked messages from friends
    };
    struct ProfileInfo {
        std::string nickName, profileImageURL, thumbnailURL, countryISO;
    };
    struct FriendInfo {
        int64_t id = 0;
        std::string uuid; // identifies the friend in messages and invitations
        int64_t service_user_id = 0;
        bool app_registered = false;
        std::string profile_nickname;
        std::string profile_thumbnail_image; // address of the picture
        std::string talk_os;
        bool allowed_msg = false;
    };
    struct FriendsInfo {
        int total_count = 0;
        std::vector<FriendInfo> elements; // the requested page of the list
    };

    // Calls a function of the platform's plug-in, and returns the answer as text, such as "true".
    using PlugIn = std::function<std::string(const std::string& function, const std::string& argument)>;
    static inline PlugIn plugIn; // null on machines without the plug-in
    static constexpr const char* CLASS_NAME = "com.zandrel.hostplugin.KakaoPlatform";

    static KakaoPlatform& Instance(); // created at the first call; outlives scenes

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
    static Task<> LogoutProcess();
    Task<> UnlinkProcess();
    Task<> ShowMessageBlockDialog(); // ends when the player has closed the dialog
    Task<> SessionOut(); // tells the player that the session is over, and returns to the title

    // ---- The platform's servers ----

    // If one of these requests fails, its callback gets null or false.
    Task<> RequestMe(std::function<void(Shared<MeInfo>)> response);
    Task<> RequestProfileInfo(std::function<void(Shared<ProfileInfo>)> response);
    Task<> RequestFriends(FriendType type, int offset, int limit, std::function<void(Shared<FriendsInfo>)> response);
    Task<> RequestMessage(std::string receiverId, MessageReceiverType receiverType, std::string templateId,
                          std::function<void(bool)> response);

    // The callback gets the text of a successful answer. If the request fails, the callback isn't called. If the server
    // has refused the request, a notice shows the player the reason.
    Task<> RequestRestApiGet(std::string path, std::function<void(std::string)> response);
    Task<> RequestRestApiPost(std::string path, std::vector<HttpField> fields,
                              std::function<void(std::string)> response);

    // Shows the player a notice with one button. The user interface sets this function.
    static inline Hook<Task<>(std::string text, int depth)> tell;

    // ---- Answers of the platform's plug-in ----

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
    bool CheckSessionProcess = false; // LoginProcess() is waiting for an answer of the plug-in
    bool SessionOpened = false;
    bool bCompletedLogout = false, bCompletedUnlink = false;
    bool showMessageBlockDialog_process = false;

private:
    Task<> Ask(HttpRequest request, std::string path, std::function<void(std::string)> response);
    Task<> ShowBadRequest(int status, std::string answer);
};

} // namespace game
