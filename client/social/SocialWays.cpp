// How the lobby opens and closes the screens of friends, mails, the chat and the forum of a hero; see LobbyWay.
#include "client/lobby/LobbyWay.h"
#include "client/model/UserDataManager.h"
#include "client/ui/UILoadManager.h"
#include "client/ui/UtilPanels.h"
#include "engine/widgets/Set.h"

namespace game {

// ---- Friends ----

static void SwitchFriendToMap(WorldMapScript& lobby) {
    if (Object* panel = lobby.MadePanel("Friends")) panel->send("ClearElement");
    lobby.ClosePanel("Friends");
    lobby.ReturnMap();
    lobby.TellTop("TogglePortrait", true);
    lobby.ReleasePanel("Friends");
}
static void CloseFriends(WorldMapScript& lobby) {
    if (!user().hasNewFriendEvent) setShown(lobby.FriendNotify, false);
    SwitchFriendToMap(lobby);
}
static void ShowFriend(WorldMapScript& lobby) {
    lobby.StartFading(false);
    if (Object* panel = lobby.OpenPanel("Friends")) panel->send("Initialize");
    lobby.TellTop("TogglePortrait", false);
}
static void OpenFriends(WorldMapScript& lobby) {
    if (lobby.ShowsLock(Tutorial::LOCK_CATEGORY::ETC, lobby.friendLockIcon.get()) || !lobby.IsThere("Friends")) return;
    LobbyMenu::current = ECurrentMenu::Friend;
    ShowFriend(lobby);
}

static const LobbyWay friends({.open = {"OpenFriends", OpenFriends},
                               .show = {"ShowFriend", ShowFriend},
                               .close = {"CloseFriends", CloseFriends},
                               .back = {"SwitchFriendToMap", SwitchFriendToMap},
                               .panel = "Friends",
                               .menu = ECurrentMenu::Friend,
                               .townLoads = true,
                               .isOverTown = true,
                               .shortcut = {QUEST_SHORTCUT::FRIENDSHIP},
                               .badge = {&WorldMapScript::FriendNotify, [] { return user().hasNewFriendEvent; }}});

// ---- Mails and the chat ----

static void OpenMailMenu(WorldMapScript& lobby) {
    if (lobby.IsThere("MailPanel")) UtilFunctions::CallPanel(lobby.Panel("MailPanel"), "OpenMailMenu");
}
static void CloseMailMenu(WorldMapScript& lobby) { setShown(lobby.MailNotify, user().hasNewMailEvent()); }
static const LobbyWay mail({.open = {"OpenMailMenu", OpenMailMenu},
                            .close = {"CloseMailMenu", CloseMailMenu},
                            .panel = "MailPanel",
                            .badge = {&WorldMapScript::MailNotify, [] { return user().hasNewMailEvent(); }}});

static void OpenChatMenu(WorldMapScript& lobby, Object* chatBtn) {
    if (!lobby.IsThere("Chatting")) return;
    if (Object* panel = lobby.OpenPanel("Chatting", true)) {
        panel->send("StartUp");
        panel->send("Open", Ref<Object>(chatBtn));
    }
}
static void OpenChatUnpressed(WorldMapScript& lobby) { OpenChatMenu(lobby, nullptr); }
static const LobbyWay chat({.open = {"OpenChatMenu", OpenChatMenu},
                            .others = {{"OpenChatMenu", OpenChatUnpressed}},
                            .panel = "Chatting"});
static const bool staysBeside = UILoadManager::liesBeside.always([](auto& panel) { return panel == "Chatting"; });

// ---- What players write about a hero ----

static void OpenUserForum(WorldMapScript& lobby, int vnum) {
    if (!lobby.IsThere("UserForum")) return;
    if (Object* panel = lobby.OpenPanel("UserForum")) panel->send("Initialize", vnum);
}
static const LobbyWay forum({.open = {"OpenUserForum", OpenUserForum}, .panel = "UserForum"});

} // namespace game
