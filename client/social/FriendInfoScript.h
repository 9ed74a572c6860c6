#pragma once

#include <string>
#include <vector>

#include "client/model/DayWatch.h"
#include "client/model/FriendOrder.h"
#include "client/social/FriendInfoSlot.h"
#include "engine/core/Task.h"

namespace engine {
class Button;
class RowList;
class TextInput;
class Toggle;
} // namespace engine

namespace game {

class KaKaoFriendInfoScript;

// The friends of the player, players who may become friends, and the requests between them. Each tab loads its list when it
// is switched on. One source for each heading.
class FriendInfoScript : public Component {
public:
    using FRIEND_MODE = FriendInfoSlot::FRIEND_MODE;
    using Friends = std::vector<Shared<FriendInformation>>;
    using SortType = FriendOrder::SortType;
    using OrderType = FriendOrder::OrderType;

    // ---- The lists (FriendInfoScript.cpp) ----

    Ref<RowList> rows;
    Ref<Toggle> myFriendBtn, recommendFriendBtn, requestsReceivedBtn, requestSentBtn;
    Ref<Object> myFriendMode, recommendFriendMode, requestReceiveMode; // what belongs to one tab
    Ref<Object> GameFriendContainer; // what all four share
    Ref<Toggle> kakaoFriendBtn, kakaoInviteBtn; // hidden: the game's accounts are not those of the social platform
    Ref<KaKaoFriendInfoScript> kakaoFriendInfoScript;
    Ref<Label> notFriendSlotLabel; // why the list is empty
    Ref<Label> friendAmountName, friendAmount;
    Ref<Label> friendshipAmountName, friendshipAmount;
    Ref<Object> NewObject; // requests wait for an answer
    Ref<Object> bottomContainer, sortContainer;
    Ref<Object> sortMenu; // its buttons are named like "Sort_TIME"
    Ref<Label> sortMenuLabel, orderMenuLabel;
    Ref<Object> ascendingMark, descendingMark;

    void Initialize();
    void ClearElement(); // when the screen closes
    void OnMyFriends(Toggle* toggle);
    void OnRecommendFriends(Toggle* toggle);
    void OnRequestsReceived(Toggle* toggle);
    void OnRequestsSent(Toggle* toggle);
    void OnKaKaoFriend(Toggle* toggle);
    void OnKaKaoInvite(Toggle* toggle);
    void OnFriendRefresh(); // other players to get to know
    void ShowSortMenu(); // and hides it
    void SelectSortMenu(Button* entry);
    void OnOrderSort();
    void ToLobby();

    void onFrame() override;

    void RefreshFriends(Friends list, FRIEND_MODE mode);
    void GetSortFriendInfo(Friends& list); // sorts it as the player has chosen

    Friends slotData; // as shown
    FRIEND_MODE currentMode{}; // of the rows; a search shows players of another mode than the tab
    FriendOrder order;
    bool bFristShow = true; // the first list of an opening makes no sound
    bool bFriendRefresh = false; // a request is on its way

    // ---- Actions on rows (FriendActions.cpp) ----

    void OnSendHeart(FriendInfoSlot* line);
    void OnAllSendHeart();
    void OnRequestFriend(FriendInfoSlot* line);
    void OnConfirmRequests(FriendInfoSlot* line);
    void OnAllConfirmRequests();
    void OnDelete(FriendInfoSlot* line); // a friend, a request, or a proposed player
    void OnFriendResearch(TextInput* input); // searches a player by name

    bool bSendHeartAll = false, bConfirmAll = false; // a request is on its way

private:
    void SelectTab(Toggle* toggle, FRIEND_MODE mode);
    Task<> LoadList(FRIEND_MODE mode, bool mayTurn = false); // to a tab that has something
    Task<> TakeOffAnswered();
    void ShowTabObjects();
    void ShowAmount();
    void ShowSortNames();
    void OnUpdateFriendship();
    void OnNotFriendSlotLabel(FRIEND_MODE mode);
    void ShowUnknown(); // the request for the list has failed
    void SortAgain();
    void ShowKakao(Toggle* toggle, bool invitable);

    Task<> ProcessSendHeart(Shared<FriendInformation> player);
    Task<> ProcessAllSendHeart();
    Task<> ProcessRequestFriend(Shared<FriendInformation> player);
    Task<> ProcessConfirmRequests(Shared<FriendInformation> player, bool accept);
    Task<> ProcessAllConfirmRequests();
    Task<> ProcessDelete(Shared<FriendInformation> player, FRIEND_MODE mode);
    Task<> FriendSearchProcess(Ref<TextInput> input);
    void RemoveRow(const Shared<FriendInformation>& player);
    void NoticeRequests(); // whether some are left

    bool isOpening = false;
    int listNumber = 0; // of the last list that was asked for: an earlier answer that comes late is dropped
    MinuteWatch minute;
    Running<> asking; // who has answered
};

} // namespace game
