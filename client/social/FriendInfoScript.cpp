#include "client/social/FriendInfoScript.h"

#include <algorithm>

#include "client/data/Constants.h"
#include "client/data/MemberText.h"
#include "client/lobby/LobbyWay.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/SocialRequests.h"
#include "client/records/FriendInformation.h"
#include "client/records/UserInfo.h"
#include "client/social/KaKaoFriendInfoScript.h"
#include "client/ui/MessageBox.h"
#include "client/ui/UISoundManager.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/RowList.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/TextInput.h"
#include "engine/widgets/Toggle.h"

namespace game {

using KEY = UISoundManager::UISOUNDKEY;

void FriendInfoScript::Initialize() {
    setShown(NewObject, user().hasNewFriendEvent);
    setShown(kakaoFriendBtn, false);
    setShown(kakaoInviteBtn, false);
    order = FriendOrder::Stored();
    ShowSortNames();
    setShown(sortMenu, false);
    OnUpdateFriendship();
    ShowTabObjects();
    isOpening = true;
    myFriendBtn->choose();
}

void FriendInfoScript::ClearElement() {
    listNumber++;
    RefreshFriends({}, FRIEND_MODE::MY_FRIEND);
}

void FriendInfoScript::ToLobby() {
    bFristShow = true;
    TellLobby("CloseFriends");
}

// ---- Tabs ----

void FriendInfoScript::OnMyFriends(Toggle* toggle) { SelectTab(toggle, FRIEND_MODE::MY_FRIEND); }
void FriendInfoScript::OnRecommendFriends(Toggle* toggle) { SelectTab(toggle, FRIEND_MODE::RECOMMEND); }
void FriendInfoScript::OnRequestsReceived(Toggle* toggle) { SelectTab(toggle, FRIEND_MODE::REQUESTS_RECEIVED); }
void FriendInfoScript::OnRequestsSent(Toggle* toggle) { SelectTab(toggle, FRIEND_MODE::REQUESTS_SENT); }

void FriendInfoScript::SelectTab(Toggle* toggle, FRIEND_MODE mode) {
    if (!toggle->isOn()) return;
    if (!std::exchange(bFristShow, false)) UISoundManager::PlaySound(KEY::UI_BtTouch);
    const bool mayChangeTab = std::exchange(isOpening, false);
    RefreshFriends({}, mode); // removes the rows of the previous tab
    setShown(notFriendSlotLabel, false);
    start(LoadList(mode, mayChangeTab));
}

void FriendInfoScript::OnFriendRefresh() {
    UISoundManager::PlaySound(KEY::UI_BtTouch);
    if (!bFriendRefresh) start(LoadList(FRIEND_MODE::RECOMMEND));
}

// Loads the list of a tab. Returns null if the request was refused.
static Task<ListOf<FriendInformation>> requestList(FriendInfoScript::FRIEND_MODE mode) {
    using enum FriendInfoScript::FRIEND_MODE;
    auto& player = user();
    switch (mode) {
        case MY_FRIEND: {
            co_await player.social().GetGameFriendList();
            if (!player.friendInfos) co_return nullptr;
            auto friends = make<FriendInfoScript::Friends>();
            for (auto& [id, one] : *player.friendInfos) friends->push_back(one);
            co_return friends;
        }
        case RECOMMEND: co_return co_await player.social().GetRecommendFriendList();
        case REQUESTS_RECEIVED: co_return co_await player.social().GetAddAwaitingList();
        case REQUESTS_SENT: co_return co_await player.social().GetRequestAddFriendList();
        default: co_return nullptr;
    }
}

Task<> FriendInfoScript::LoadList(FRIEND_MODE mode, bool mayChangeTab) {
    const int number = ++listNumber;
    const bool proposes = mode == FRIEND_MODE::RECOMMEND;
    if (proposes) bFriendRefresh = true;
    Guard done([this, proposes] {
        if (proposes) bFriendRefresh = false;
    });
    ListOf<FriendInformation> list;
    {
        BusySign busy;
        list = co_await requestList(mode);
    }
    if (number != listNumber) co_return;
    if (mayChangeTab && list && list->empty()) { // a player without friends begins on a tab that has players
        const bool hasRequests = user().hasNewFriendEvent;
        bFristShow = true;
        (hasRequests ? requestsReceivedBtn : recommendFriendBtn)->choose();
        co_return;
    }
    if (list) RefreshFriends(*list, mode);
    else if (slotData.empty()) ShowLoadFailure();
    else co_await MessageBox::Tell("Text_Friend_NotLoaded");
}

// Checks every minute which requests have been answered.
void FriendInfoScript::onFrame() {
    const bool awaitsAnswers = currentMode == FRIEND_MODE::REQUESTS_SENT && !slotData.empty();
    if (minute.HasChanged() && awaitsAnswers && !removingAnswered.isRunning())
        removingAnswered = start(RemoveAnswered());
}

// Called when a card above the list has closed. Befriending somebody on his card answers his request, too.
void FriendInfoScript::OnTopAgain() {
    if (currentMode == FRIEND_MODE::REQUESTS_RECEIVED && !slotData.empty()) removingAnswered = start(RemoveAnswered());
}

Task<> FriendInfoScript::RemoveAnswered() {
    const int number = listNumber;
    const auto waiting = co_await requestList(currentMode);
    if (number != listNumber || !waiting) co_return;
    for (const Shared<FriendInformation>& player : Friends(slotData))
        if (std::ranges::find(*waiting, player->pzguid, &FriendInformation::pzguid) == waiting->end())
            RemoveRow(player);
    UpdateRequestBadge();
}

void FriendInfoScript::ShowLoadFailure() {
    setText(friendAmountName, "");
    setText(friendAmount, "");
    setText(notFriendSlotLabel, localized("Text_Friend_NotLoaded"));
    setShown(notFriendSlotLabel, true);
}

void FriendInfoScript::OnKaKaoFriend(Toggle* toggle) { ShowKakao(toggle, false); }
void FriendInfoScript::OnKaKaoInvite(Toggle* toggle) { ShowKakao(toggle, true); }

void FriendInfoScript::ShowKakao(Toggle* toggle, bool invitable) {
    if (!toggle->isOn()) return;
    UISoundManager::PlaySound(KEY::UI_BtTouch);
    listNumber++;
    setShown(GameFriendContainer, false);
    setShown(kakaoFriendInfoScript, true);
    if (kakaoFriendInfoScript)
        kakaoFriendInfoScript->Initialize(invitable ? KakaoPlatform::FriendType::invitable
                                                    : KakaoPlatform::FriendType::registered);
}

// ---- What the screen shows ----

void FriendInfoScript::RefreshFriends(Friends list, FRIEND_MODE mode) {
    currentMode = mode;
    slotData = std::move(list);
    GetSortFriendInfo(slotData);
    OnUpdateFriendship();
    ShowTabObjects();
    ShowAmount();
    if (slotData.empty()) OnNotFriendSlotLabel(mode);
    else setShown(notFriendSlotLabel, false);
    if (!rows) return;
    rows->fill = [this](int index, Object& row) {
        row.component<FriendInfoSlot>()->Initialize(slotData.at(static_cast<size_t>(index)), currentMode, index);
    };
    rows->setCount(static_cast<int>(slotData.size()));
    rows->refresh();
    rows->scrollToStart();
}

void FriendInfoScript::ShowTabObjects() {
    const auto isOn = [](const Ref<Toggle>& tab) { return tab && tab->isOn(); };
    setShown(myFriendMode, isOn(myFriendBtn) && !slotData.empty()); // a button that sends hearts to all friends
    setShown(sortContainer, isOn(myFriendBtn) && !slotData.empty());
    setShown(requestReceiveMode, isOn(requestsReceivedBtn));
    setShown(recommendFriendMode, isOn(recommendFriendBtn));
    setShown(friendAmount, !isOn(recommendFriendBtn));
    setShown(bottomContainer, true);
    setShown(kakaoFriendInfoScript, false);
    setShown(GameFriendContainer, true);
}

void FriendInfoScript::ShowAmount() {
    const auto& friends = user().friendInfos;
    const bool areFriends = currentMode == FRIEND_MODE::MY_FRIEND;
    if (currentMode == FRIEND_MODE::RECOMMEND) {
        setText(friendAmountName, "");
        setText(friendAmount, "");
        return;
    }
    const size_t count = !areFriends ? slotData.size() : friends ? friends->size() : 0;
    setText(friendAmountName, localized(areFriends ? "Text_Friend_MyFriend" : "Text_Friend_Acceptance"));
    setText(friendAmount, format("{0}/{1}", count, Constants::MAX_FRIENDS));
}

void FriendInfoScript::OnUpdateFriendship() {
    setText(friendshipAmount, format("{0}/{1}", user().userinfo->friendshipScore, Constants::USER_FRIENDSHIPSCORE_MAX));
}

void FriendInfoScript::OnNotFriendSlotLabel(FRIEND_MODE mode) {
    using enum FRIEND_MODE;
    const char* key = mode == MY_FRIEND           ? "Text_Friend_NotMyFriend"
                      : mode == REQUESTS_RECEIVED ? "Text_Friend_NotRequestReceive"
                      : mode == REQUESTS_SENT     ? "Text_Friend_NotRequestSent"
                                                  : "Text_Friend_NotRecommended";
    setText(notFriendSlotLabel, localized(key));
    setShown(notFriendSlotLabel, true);
}

// ---- Order ----

void FriendInfoScript::GetSortFriendInfo(Friends& list) {
    order = FriendOrder::Stored();
    order.Sort(list);
}

void FriendInfoScript::SortAgain() {
    ShowSortNames();
    if (!slotData.empty()) RefreshFriends(slotData, currentMode);
}

void FriendInfoScript::ShowSortNames() {
    setText(sortMenuLabel, memberText<"Text_Friend_Sort_">(order.sortType));
    setText(orderMenuLabel, memberText<"Text_Friend_Sort_">(order.orderType));
    const bool ascends = order.orderType == OrderType::ASCENDING;
    setShown(ascendingMark, ascends);
    setShown(descendingMark, !ascends);
}

void FriendInfoScript::ShowSortMenu() {
    if (sortMenu) sortMenu->show(!sortMenu->isShown());
}

void FriendInfoScript::SelectSortMenu(Button* entry) {
    const auto name = split(entry->object().name(), '_');
    setShown(sortMenu, false);
    if (name.size() < 2) return;
    order.sortType = tryEnum<SortType>(name[1]).value_or(order.sortType);
    order.Store();
    SortAgain();
}

void FriendInfoScript::OnOrderSort() {
    order.orderType = order.orderType == OrderType::ASCENDING ? OrderType::DESCENDING : OrderType::ASCENDING;
    order.Store();
    SortAgain();
}

REGISTER(FriendInfoScript, Component) {
    FIELDS(rows, myFriendBtn, recommendFriendBtn, requestsReceivedBtn, requestSentBtn, kakaoFriendBtn, kakaoInviteBtn,
           myFriendMode, requestReceiveMode, recommendFriendMode, GameFriendContainer, kakaoFriendInfoScript);
    FIELDS(notFriendSlotLabel, friendAmountName, friendAmount, friendshipAmountName, friendshipAmount, NewObject,
           bottomContainer, sortContainer, sortMenu, sortMenuLabel, orderMenuLabel, ascendingMark, descendingMark);
    OPERATIONS(Initialize, ClearElement, OnMyFriends, OnRecommendFriends, OnRequestsReceived, OnRequestsSent,
               OnKaKaoFriend, OnKaKaoInvite, OnFriendRefresh, ShowSortMenu, SelectSortMenu, OnOrderSort, ToLobby,
               OnTopAgain);
    OPERATIONS(OnSendHeart, OnAllSendHeart, OnRequestFriend, OnConfirmRequests, OnAllConfirmRequests, OnDelete,
               OnFriendResearch);
}

} // namespace game
