#include "client/social/PlayerCard.h"

#include "client/lobby/WorldMapScript.h"
#include "client/model/Friends.h"
#include "client/model/requests/SocialRequests.h"
#include "client/net/UserDataManagerNetwork.h"
#include "client/records/UserInfo.h"
#include "client/ui/MessageBox.h"
#include "client/ui/NameLabel.h"
#include "client/ui/UtilPanels.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Tween.h"

namespace game {

void PlayerCard::Show(const std::string& name, int playerLevel, int64_t player, const std::string& guildName) {
    closing.stop();
    object().show();
    pzguid = player;
    setName(nickname, name);
    setText(level, std::to_string(playerLevel));
    setName(GuildName, guildName.empty() ? localized("Text_Chat_NoGuild") : guildName);
    setShown(befriend, !isFriend(user(), player));
    if (open_closeTweens) open_closeTweens->PlayForward();
}

void PlayerCard::OnClose() {
    if (open_closeTweens) closing = start(CloseProcess());
    else InvokeClose();
}
Task<> PlayerCard::CloseProcess() {
    open_closeTweens->PlayReverse();
    co_await realSeconds(open_closeTweens->duration);
    InvokeClose();
}
void PlayerCard::InvokeClose() { object().hide(); }

// ---- Friendship ----

void PlayerCard::OnAddFriend() {
    if (!bRequestAddFriend) start(AddFriendProcess());
}

// Sends a friend request. RequestAddFriendForChat is used because it shows errors in front of the chat window.
static Task<bool> askForFriendship(int64_t player) {
    auto* server = dynamic_cast<UserDataManagerNetwork*>(&user());
    if (!server) co_return co_await user().social().RequestAddFriend(player);
    const auto accepted = make<bool>(false);
    co_await server->RequestAddFriendForChat(player, [accepted](bool answer) { *accepted = answer; });
    co_return *accepted;
}

Task<> PlayerCard::AddFriendProcess() {
    const During asking(bRequestAddFriend);
    if (pzguid == 0 || pzguid == user().userinfo->pzguid) {
        co_await MessageBox::Tell("Text_Chat_Cant_RequestedAddFriend_Me", {}, 150010);
        co_return;
    }
    bool isAsked = false;
    {
        BusySign busy;
        isAsked = co_await askForFriendship(pzguid);
    }
    if (isAsked) co_await MessageBox::Tell("Text_Chat_RequestedAddFriend", {}, 150010);
}

// ---- The player's town ----

void PlayerCard::OnVisit() {
    if (pzguid == user().userinfo->pzguid) MessageBox::Tell("Text_CantVisit_Own", {}, 1000000);
    else if (WorldMapScript* lobby = UtilFunctions::GetWorldMapScript()) lobby->OpenOtherUser(pzguid);
    else MessageBox::Tell("Text_CantVisit_InBattle", {}, 1000000);
}

REGISTER(PlayerCard, Component) {
    FIELDS(nickname, level, GuildName, befriend, open_closeTweens);
    OPERATIONS(OnClose, InvokeClose, OnAddFriend, OnVisit);
}

} // namespace game
