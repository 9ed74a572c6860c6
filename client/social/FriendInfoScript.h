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

// The screen with the player's friends, suggested friends and friend requests. Each tab loads its list when it is
// selected.
class FriendInfoScript : public Component {
public:
    using FRIEND_MODE = FriendInfoSlot::FRIEND_MODE;
    using Friends = std::vector<Shared<FriendInformation>>;
    using SortType = FriendOrder::SortType;
    using OrderType = FriendOrder::OrderType;

    // ---- The lists (FriendInfoScript.cpp) ----

    Ref<RowList> rows;
    Ref<Toggle> myFriendBtn, recommendFriendBtn, requestsReceivedBtn, requestSentBtn;
    Ref<Object> myFriendMode, recommendFriendMode, requestReceiveMode; // each is shown on one tab only
    Ref<Object> GameFriendContainer; // everything that the four tabs share, such as the list
    Ref<Toggle> kakaoFriendBtn, kakaoInviteBtn; // tabs for friends on a social platform; always hidden
    Ref<KaKaoFriendInfoScript> kakaoFriendInfoScript;
    Ref<Label> notFriendSlotLabel; // shows why the list is empty
    Ref<Label> friendAmountName, friendAmount;
    Ref<Label> friendshipAmountName, friendshipAmount;
    Ref<Object> NewObject; // badge, shown while friend requests wait for the player's answer
    Ref<Object> bottomContainer, sortContainer;
    Ref<Object> sortMenu; // its buttons are named like "Sort_TIME"
    Ref<Label> sortMenuLabel, orderMenuLabel;
    Ref<Object> ascendingMark, descendingMark;

    void Initialize();
    void ClearElement(); // empties the list when the screen closes
    void OnMyFriends(Toggle* toggle);
    void OnRecommendFriends(Toggle* toggle);
    void OnRequestsReceived(Toggle* toggle);
    void OnRequestsSent(Toggle* toggle);
    void OnKaKaoFriend(Toggle* toggle);
    void OnKaKaoInvite(Toggle* toggle);
    void OnFriendRefresh(); // loads the suggested friends again
    void ShowSortMenu(); // shows or hides the menu
    void SelectSortMenu(Button* entry);
    void OnOrderSort();
    void ToLobby();

    void onFrame() override;
    void OnTopAgain();

    void RefreshFriends(Friends list, FRIEND_MODE mode);
    void GetSortFriendInfo(Friends& list); // sorts the list in the order that the player has chosen

    Friends slotData; // the players in the list, in the order of the rows
    FRIEND_MODE currentMode{}; // kind of players in the rows; RECOMMEND for search results on any tab
    FriendOrder order;
    bool bFristShow = true; // true: the next tab opens without a click sound
    bool bFriendRefresh = false; // suggested friends are being loaded

    // ---- Actions on rows (FriendActions.cpp) ----

    void OnSendHeart(FriendInfoSlot* line);
    void OnAllSendHeart();
    void OnRequestFriend(FriendInfoSlot* line);
    void OnConfirmRequests(FriendInfoSlot* line);
    void OnAllConfirmRequests();
    void OnDelete(FriendInfoSlot* line); // removes a friend, a request or a suggested friend
    void OnFriendResearch(TextInput* input); // searches for a player by name

    bool bSendHeartAll = false, bConfirmAll = false; // the action for all rows is still running

private:
    void SelectTab(Toggle* toggle, FRIEND_MODE mode);
    Task<> LoadList(FRIEND_MODE mode, bool mayChangeTab = false); // mayChangeTab: an empty list opens another tab
    Task<> RemoveAnswered(); // removes the rows whose requests are answered, on the tabs of requests
    void ShowTabObjects();
    void ShowAmount();
    void ShowSortNames();
    void OnUpdateFriendship();
    void OnNotFriendSlotLabel(FRIEND_MODE mode);
    void ShowLoadFailure();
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
    void UpdateRequestBadge(); // hides the badge if no request is left

    bool isOpening = false;
    int listNumber = 0; // number of the last request for a list: late answers to earlier requests are dropped
    MinuteWatch minute;
    Running<> removingAnswered;
};

} // namespace game
