#include "client/social/FriendScript.h"

#include <algorithm>

#include "client/model/UserDataManager.h"
#include "client/model/requests/SocialRequests.h"
#include "client/records/FriendInformation.h"
#include "client/social/FriendSlot.h"
#include "client/ui/MessageBox.h"
#include "client/ui/Screens.h"
#include "engine/base/Text.h"
#include "engine/core/Object.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"

namespace game {

using Friends = std::vector<Shared<FriendInformation>>;

// The keys of these texts are Korean sentences.
static constexpr const char *friendRemoved = "친구를 삭제하였습니다", *requestSent = "친구 신청을 보냈습니다",
                            *requestAccepted = "친구 신청을 수락하였습니다",
                            *requestRefused = "친구 신청을 거절하였습니다",
                            *requestCancelled = "친구 신청을 취소하였습니다";

static void showIn(Object* panel, const Friends& players) {
    if (panel) panel->broadcast("UpdateGrid", players);
}

static Friends knownFriends() {
    Friends friends;
    if (const auto& known = user().friendInfos)
        for (auto& [id, player] : *known) friends.push_back(player);
    return friends;
}

void FriendScript::onEnabled() { start(StartOpenPanel()); }
void FriendScript::onDisabled() {
    setShown(gameFriendPanel, false);
    setShown(recommendListPanel, false);
}

Task<> FriendScript::StartOpenPanel() {
    co_await nextFrame();
    if (toggleMenus.empty() || !toggleMenus[0]) co_return;
    toggleMenus[0]->choose();
}

void FriendScript::OnClose() { CloseScreen(object()); }

// ---- Friends ----

void FriendScript::OnSelectGameFriendTab(Toggle* toggle) {
    setShown(gameFriendPanel, toggle->isOn());
    if (toggle->isOn()) RefreshGameFriendList();
}
void FriendScript::RefreshGameFriendList() { start(StartRefreshFriendList()); }

Task<> FriendScript::StartRefreshFriendList() {
    co_await user().social().GetGameFriendList();
    showIn(gameFriendPanel.get(), knownFriends());
}

void FriendScript::OnSortFriendByName() {
    Friends friends = knownFriends();
    std::ranges::stable_sort(friends, {}, [](auto& player) { return std::pair(lower(player->name), player->name); });
    showIn(gameFriendPanel.get(), friends);
}
void FriendScript::OnSortFriendByLastPlayTime() {
    Friends friends = knownFriends();
    std::ranges::stable_sort(friends, std::greater(), [](auto& player) { return player->lastPlayTime; });
    showIn(gameFriendPanel.get(), friends);
}

void FriendScript::OnDeleteFriend(FriendSlot* slot) { start(StartDeleteFriend(slot->UID)); }
Task<> FriendScript::StartDeleteFriend(int64_t pzguid) {
    if (!co_await user().social().DeleteFriend(pzguid)) co_return;
    co_await MessageBox::Tell(friendRemoved, "Text_OK");
    co_await StartRefreshFriendList();
}

// ---- Other players ----

void FriendScript::OnSelectRecommendFriendTab(Toggle* toggle) {
    setShown(recommendListPanel, toggle->isOn());
    if (!toggle->isOn()) return;
    setShown(bottomMenuNotify, false);
    RefreshRecommendFriendList();
    OnViewAddAwaitingList();
}

void FriendScript::RefreshRecommendFriendList() {
    showIn(object().find("RecommendListPanel"), {});
    start(StartRefreshRecommendFriendList());
}
Task<> FriendScript::StartRefreshRecommendFriendList() {
    const auto players = co_await user().social().GetRecommendFriendList();
    if (players) showIn(object().find("RecommendListPanel"), *players);
}

void FriendScript::OnRequestAddFriend(Object* line) {
    const FriendSlot* slot = line->component<FriendSlot>();
    if (!slot) return;
    start(StartRequestAddFriend(slot->UID));
    setShown(line->find("Button_RequestAdd"), false);
}
Task<> FriendScript::StartRequestAddFriend(int64_t pzguid) {
    if (co_await user().social().RequestAddFriend(pzguid)) co_await MessageBox::Tell(requestSent, "Text_OK");
}

// ---- Requests ----

void FriendScript::OnViewAddAwaitingList() {
    setShown(addAwaitingScrollView, true);
    setShown(requestFriendScrollView, false);
    RefreshAddAwaitingList();
}
void FriendScript::OnViewRequestAddFriendList() {
    setShown(addAwaitingScrollView, false);
    setShown(requestFriendScrollView, true);
    start(StartRefreshRequestAddFriendList());
}

void FriendScript::RefreshAddAwaitingList() { start(StartRefreshAddAwaitingList()); }
Task<> FriendScript::StartRefreshAddAwaitingList() {
    const auto players = co_await user().social().GetAddAwaitingList();
    if (players) showIn(addAwaitingScrollView.get(), *players);
}
Task<> FriendScript::StartRefreshRequestAddFriendList() {
    const auto players = co_await user().social().GetRequestAddFriendList();
    if (players) showIn(requestFriendScrollView.get(), *players);
}

void FriendScript::OnAcceptFriend(FriendSlot* slot) { start(StartAnswerFriendRequest(true, slot->UID)); }
void FriendScript::OnRefuseFirned(FriendSlot* slot) { start(StartAnswerFriendRequest(false, slot->UID)); }
Task<> FriendScript::StartAnswerFriendRequest(bool accept, int64_t pzguid) {
    const auto answer = co_await user().social().AnswerToFriendAddRequest(accept, pzguid);
    if (std::get<0>(answer)) // if false, an error was shown already
        co_await MessageBox::Tell(accept ? requestAccepted : requestRefused, "Text_OK");
    co_await StartRefreshAddAwaitingList();
}

void FriendScript::OnCancelRequest(FriendSlot* slot) { start(StartCancelRequest(slot->UID)); }
Task<> FriendScript::StartCancelRequest(int64_t pzguid) {
    auto& player = user();
    co_await player.social().CancelAddRequest(pzguid); // returns no result, so the new list is checked
    const auto left = co_await player.social().GetRequestAddFriendList();
    if (!left) co_return;
    showIn(requestFriendScrollView.get(), *left);
    if (std::ranges::find(*left, pzguid, &FriendInformation::pzguid) == left->end())
        co_await MessageBox::Tell(requestCancelled, "Text_OK");
}

REGISTER(FriendScript, Component) {
    FIELDS(toggleMenus, gameFriendPanel, recommendListPanel, addAwaitingScrollView, requestFriendScrollView,
           bottomMenuNotify);
    OPERATIONS(OnClose, OnSelectGameFriendTab, RefreshGameFriendList, OnDeleteFriend, OnSortFriendByName,
               OnSortFriendByLastPlayTime, OnSelectRecommendFriendTab, RefreshRecommendFriendList, OnRequestAddFriend,
               RefreshAddAwaitingList, OnViewAddAwaitingList, OnViewRequestAddFriendList, OnAcceptFriend,
               OnRefuseFirned, OnCancelRequest, OnSelectKakaoFriendTab, OnSelectInviteFriendTab, OnSendFriendship);
}

} // namespace game
