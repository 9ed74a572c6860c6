// What the player can do with the rows of the friends' screen.
#include <algorithm>

#include "client/data/Constants.h"
#include "client/model/Friends.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/SocialRequests.h"
#include "client/records/FriendInformation.h"
#include "client/records/UserInfo.h"
#include "client/social/FriendInfoScript.h"
#include "client/ui/MessageBox.h"
#include "client/ui/TextComplaint.h"
#include "client/ui/UISoundManager.h"
#include "client/ui/UtilPanels.h"
#include "engine/draw/PlainText.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/RowList.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/TextInput.h"

namespace game {

using KEY = UISoundManager::UISOUNDKEY;
using enum FriendInfoSlot::FRIEND_MODE;

static bool isRefused(const std::string& why) {
    if (!why.empty()) MessageBox::Tell(why, "Text_OK");
    return !why.empty();
}

void FriendInfoScript::RemoveRow(const Shared<FriendInformation>& player) {
    const auto row = std::ranges::find(slotData, player);
    if (row == slotData.end()) return; // the list has changed meanwhile
    slotData.erase(row);
    rows->setCount(static_cast<int>(slotData.size()));
    rows->refresh();
    if (slotData.empty()) OnNotFriendSlotLabel(currentMode);
}

// ---- Hearts ----

void FriendInfoScript::OnSendHeart(FriendInfoSlot* line) {
    if (isRefused(whyNotSendHeart(user()))) return;
    UISoundManager::PlaySound(KEY::UI_SendFriendship);
    start(ProcessSendHeart(line->friendInfo));
}

Task<> FriendInfoScript::ProcessSendHeart(Shared<FriendInformation> player) {
    BusySign busy;
    co_await user().social().SendFriendshipMailTo(player->pzguid);
    rows->refresh();
    OnUpdateFriendship();
}

void FriendInfoScript::OnAllSendHeart() {
    const auto& player = user();
    if (bSendHeartAll || isRefused(whyNotSendHeart(player))) return;
    if (player.friendInfos && player.friendInfos->empty() && isRefused("Text_Friend_NotMyFriend")) return;
    start(ProcessAllSendHeart());
}

Task<> FriendInfoScript::ProcessAllSendHeart() {
    const During sending(bSendHeartAll);
    const FailureNotice failure;
    Shared<std::vector<int64_t>> served;
    {
        BusySign busy;
        served = co_await user().social().SendFriendshipMailsToAll();
    }
    OnUpdateFriendship();
    if (!served) co_return;
    if (served->empty()) co_return co_await failure.Tell("Text_Friend_HeartsSent", "Text_OK", 16000);
    rows->refresh();
    UISoundManager::PlaySound(KEY::UI_SendFriendship);
    std::string news = localized("Text_Friend_AllSend", served->size());
    // Each heart that the player sends brings him points. If he reaches the limit of points before every friend has a
    // heart, the message says so.
    const auto& player = user();
    const auto canGetHeart = [](auto& entry) {
        return entry.second->nextFriendshipSendableDate <= UserDataManager::Now();
    };
    if (player.friendInfos && std::ranges::any_of(*player.friendInfos, canGetHeart))
        if (const std::string why = whyNotSendHeart(player); !why.empty()) news += "\n" + localized(why);
    co_await MessageBox::Tell(news, "Text_OK", 16000);
}

// ---- New friends ----

void FriendInfoScript::OnRequestFriend(FriendInfoSlot* line) {
    if (!isRefused(whyNotBefriend(user()))) start(ProcessRequestFriend(line->friendInfo));
}

Task<> FriendInfoScript::ProcessRequestFriend(Shared<FriendInformation> player) {
    BusySign busy;
    if (co_await user().social().RequestAddFriend(player->pzguid)) RemoveRow(player);
}

void FriendInfoScript::OnConfirmRequests(FriendInfoSlot* line) {
    if (!isRefused(whyNotBefriend(user()))) start(ProcessConfirmRequests(line->friendInfo, true));
}

// Loads the list of friends after the player has accepted a request. A request contains only the look of a friend's
// leader, not the hero whom the player can borrow.
static void reloadFriends() {
    auto& data = user();
    data.start(data.social().GetGameFriendList());
}

Task<> FriendInfoScript::ProcessConfirmRequests(Shared<FriendInformation> player, bool accept) {
    auto& data = user();
    const auto answer = co_await data.social().AnswerToFriendAddRequest(accept, player->pzguid);
    if (!std::get<0>(answer)) co_return;
    if (accept) {
        if (data.friendInfos) data.friendInfos->set(player->pzguid, player); // for now, until the friends are loaded
        reloadFriends();
    }
    RemoveRow(player);
    UpdateRequestBadge();
}

void FriendInfoScript::UpdateRequestBadge() {
    ShowAmount();
    if (currentMode != REQUESTS_RECEIVED || !slotData.empty()) return;
    setShown(NewObject, false);
    user().hasNewFriendEvent = false;
}

void FriendInfoScript::OnAllConfirmRequests() {
    UISoundManager::PlaySound(KEY::UI_BtTouch);
    if (!bConfirmAll) start(ProcessAllConfirmRequests());
}

Task<> FriendInfoScript::ProcessAllConfirmRequests() {
    const During confirming(bConfirmAll);
    if (currentMode != REQUESTS_RECEIVED) co_return;
    if (slotData.empty() && isRefused("Text_Friend_NotRequestReceive")) co_return;
    auto& data = user();
    if (isRefused(whyNotBefriend(data))) co_return;
    BusySign busy;
    bool hasNewFriends = false;
    for (const Shared<FriendInformation>& player : Friends(slotData)) {
        const auto answer = co_await data.social().AnswerToFriendAddRequest(true, player->pzguid);
        if (!std::get<0>(answer)) continue;
        hasNewFriends = true;
        RemoveRow(player);
    }
    if (hasNewFriends) reloadFriends();
    UpdateRequestBadge();
}

// ---- Removing rows ----

// Uses the row's mode instead of the tab's mode, since a search can show strangers on the tab of friends.
void FriendInfoScript::OnDelete(FriendInfoSlot* line) {
    if (line->currentMode == REQUESTS_RECEIVED) start(ProcessConfirmRequests(line->friendInfo, false));
    else start(ProcessDelete(line->friendInfo, line->currentMode));
}

Task<> FriendInfoScript::ProcessDelete(Shared<FriendInformation> player, FRIEND_MODE mode) {
    auto& data = user();
    if (mode == MY_FRIEND) {
        const std::string question = localized("Text_FriendSureDelete", withoutCodes(player->name));
        if (!co_await MessageBox::Confirm(
                {.text = question, .confirm = "Text_OK", .refuse = "Text_Cancel", .bNoLocalization = true}))
            co_return;
        BusySign busy;
        if (!co_await data.social().DeleteFriend(player->pzguid)) co_return;
        if (data.friendInfos) data.friendInfos->remove(player->pzguid);
    } else if (mode == REQUESTS_SENT) {
        BusySign busy;
        co_await data.social().CancelAddRequest(player->pzguid);
    }
    RemoveRow(player);
    ShowAmount();
}

// ---- Search ----

void FriendInfoScript::OnFriendResearch(TextInput* input) {
    const std::string name = input->text();
    if (name.empty()) complain(*input, "Text_Friend_IsNullOrEmpty");
    else if (name == user().userinfo->username) complain(*input, "Text_Friend_MyNameErr");
    else start(FriendSearchProcess(input));
}

Task<> FriendInfoScript::FriendSearchProcess(Ref<TextInput> input) {
    const int number = ++listNumber;
    BusySign busy;
    const auto found = co_await user().social().SearchFriend(input->text());
    if (number != listNumber) co_return;
    if (found) RefreshFriends({found}, RECOMMEND);
    else if (input) complain(*input, "Text_Friend_NotFind");
}

} // namespace game
