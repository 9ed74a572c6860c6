#include "client/social/FriendInfoSlot.h"

#include "client/assets/LoadFaceIcons.h"
#include "client/model/UserDataManager.h"
#include "client/model/UtilTime.h"
#include "client/records/CharacterInformation.h"
#include "client/records/FriendInformation.h"
#include "client/ui/Screens.h"
#include "engine/base/Format.h"
#include "engine/draw/PlainText.h"
#include "engine/widgets/Set.h"

namespace game {

void FriendInfoSlot::Initialize(Shared<FriendInformation> player, FRIEND_MODE mode, int index) {
    currentMode = mode;
    setShown(myFriendBtn, mode == FRIEND_MODE::MY_FRIEND);
    setShown(recommendFriendBtn, mode == FRIEND_MODE::RECOMMEND);
    setShown(requestsReceivedBtn, mode == FRIEND_MODE::REQUESTS_RECEIVED);
    setShown(requestsSendBtn, mode == FRIEND_MODE::REQUESTS_SENT);
    friendInfo = std::move(player);
    dataIndex = index;
    if (!friendInfo) return;
    setText(lastTimeLabel, UtilFunctions::MakeTimeSpanString(friendInfo->lastPlayTime));
    setText(friendLevelLabel, format("Lv.{0}", friendInfo->level));
    setText(friendNameLabel, withoutCodes(friendInfo->name));
    setTexture(friendLeaderCharacterTex, nullptr);
    UpdateFace();
    SetHeart();
}

void FriendInfoSlot::onFrame() {
    UpdateFace();
    SetHeart();
}

void FriendInfoSlot::UpdateFace() {
    if (friendLeaderCharacterTex && !friendLeaderCharacterTex->texture && friendInfo && friendInfo->leaderInfo)
        friendLeaderCharacterTex->texture = LoadFaceIcons().GetFace(friendInfo->leaderInfo->FACE());
}

bool FriendInfoSlot::SetHeart() {
    if (!friendInfo) return false;
    const TimeSpan remaining = friendInfo->nextFriendshipSendableDate - UserDataManager::Now();
    bSendHeart = remaining <= TimeSpan();
    setShown(sendDisableObject, !bSendHeart);
    setEnabled(nextSendTimeLabel, !bSendHeart);
    if (!bSendHeart)
        setText(nextSendTimeLabel,
                format("{0:D2}:{1:D2}", remaining.days() * 24 + remaining.hours(), remaining.minutes()));
    return bSendHeart;
}

void FriendInfoSlot::OnUserInfo() {
    if (friendInfo) OpenPopup("UserInfoPopup", friendInfo);
}

REGISTER(FriendInfoSlot, Component) {
    FIELDS(myFriendBtn, recommendFriendBtn, requestsReceivedBtn, requestsSendBtn, nextSendTimeLabel, sendDisableObject,
           friendLevelLabel, friendNameLabel, lastTimeLabel, friendLeaderCharacterTex);
    OPERATIONS(OnUserInfo);
}

} // namespace game
