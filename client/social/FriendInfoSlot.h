#pragma once

#include "client/Game.h"
#include "engine/base/Enum.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
class TextureWidget;
} // namespace engine

namespace game {

struct FriendInformation;

// Another player in a list: who he is, when he last played, and whether he can be sent a heart. All widgets are optional.
class FriendInfoSlot : public Component {
public:
    MEMBER_ENUM(FRIEND_MODE, MY_FRIEND, RECOMMEND, REQUESTS_RECEIVED, REQUESTS_SENT, DELETE);

    Ref<Object> myFriendBtn, recommendFriendBtn, requestsReceivedBtn, requestsSendBtn; // the buttons of each mode
    Ref<Label> nextSendTimeLabel;
    Ref<Object> sendDisableObject; // shown while no heart can be sent,
    Ref<Object> sendObject; // and this while one can
    Ref<Label> friendLevelLabel, friendNameLabel, lastTimeLabel;
    Ref<TextureWidget> friendLeaderCharacterTex;

    virtual void Initialize(Shared<FriendInformation> player, FRIEND_MODE mode, int index);
    bool SetHeart(); // whether one can be sent now
    void OnUserInfo(); // tells more about the player
    void OnVisit(); // the player's town
    void OnBattle(); // a duel with the party that the player has chosen for it

    void onFrame() override;

    Shared<FriendInformation> friendInfo;
    FRIEND_MODE currentMode{};
    bool bSendHeart = false;
    int dataIndex = -1;

private:
    void UpdateFace();
};

} // namespace game
