#pragma once

#include <map>
#include <string>
#include <vector>

#include "client/model/UserDataManager.h"
#include "client/social/KaKaoFriendInfoSlot.h"

namespace engine {
class ProgressBar;
class RowList;
class Toggle;
} // namespace engine

namespace game {

// The player's friends on the social platform: those who play the game, and those who can be invited to it.
class KaKaoFriendInfoScript : public Component {
public:
    using FriendType = KakaoPlatform::FriendType;

    Ref<Object> registeredContainer, invitableContainer; // shown for friends who play, and for friends to invite
    // Each row shows either a friend (KaKaoFriendInfoSlot) or the button "ViewMoreBtn", which loads more friends.
    Ref<RowList> registeredElementView, invitableElementView;
    Ref<Label> regiseredCount;
    Ref<Label> invitableCurrentCount;
    std::vector<Ref<Object>> RewardButtons; // each contains "ReceiveButton", "DisableButton" and "ReceivedButton"
    Ref<ProgressBar> InviteSlider; // progress towards the last reward
    Ref<Label> InviteCount;
    Ref<Toggle> KakaoMsgDisabled; // on: the player accepts no messages

    void Initialize(FriendType kakaoFriendType);

    void OnRegisteredKaKao(); // loads the next page of friends who play
    void OnInvitableKaKao();
    void OnKaKaoFriendVisit(KaKaoFriendInfoSlot* slot);
    void OnKaKaoFriendRequest(KaKaoFriendInfoSlot* slot);
    void OnKaKaoFriendInvitable(KaKaoFriendInfoSlot* slot);
    void OnKakaoReceiveReward(Object* button);
    void OnKakaoMessageDisable();

    FriendType kakaoType = FriendType::none;
    std::vector<Shared<KaKaoFriend>> kakaoList;
    std::map<std::string, DateTime> MessageDate; // when each friend got the last message, by uuid

private:
    const Ref<RowList>& rows() const;
    void RefreshKaKao(const KakaoPlatform::FriendsInfo& data, const ListOf<FriendInformation>& players);
    void ShowRows();
    void ShowInvitations(const UserDataManager::InviteInfo& counts);

    Task<> ProcessRegisteredKaKao();
    Task<> ProcessInvitableKaKao();
    Task<> UpdateKakaoMessageDisabled();
    Task<> ProcessInvitableKakaoReward();
    Task<> ProcessInvite(Shared<KaKaoFriend> line);
    Task<> ProcessRequestMessage(Shared<KaKaoFriend> line);
    Task<> ProcessReceiveReward();
    Task<> ProcessMessageDisable();

    int total = 0; // number of friends in the open list, including pages that are not loaded yet
    int listNumber = 0; // grows with each Initialize: answers for earlier lists are dropped
};

} // namespace game
