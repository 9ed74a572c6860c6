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

// A row about another player: who he is, when he last played, whether he can get a heart. All widgets are optional.
class FriendInfoSlot : public Component {
public:
    MEMBER_ENUM(FRIEND_MODE, MY_FRIEND, RECOMMEND, REQUESTS_RECEIVED, REQUESTS_SENT, DELETE);

    Ref<Object> myFriendBtn, recommendFriendBtn, requestsReceivedBtn, requestsSendBtn; // each is shown in one mode
    Ref<Label> nextSendTimeLabel;
    Ref<Object> sendDisableObject; // shown while no heart can be sent
    Ref<Object> sendObject; // shown while a heart can be sent
    Ref<Label> friendLevelLabel, friendNameLabel, lastTimeLabel;
    Ref<TextureWidget> friendLeaderCharacterTex;

    virtual void Initialize(Shared<FriendInformation> player, FRIEND_MODE mode, int index);
    bool SetHeart(); // updates the widgets; returns whether a heart can be sent now
    void OnUserInfo(); // opens a card about the other player
    void OnVisit(); // opens the other player's town
    void OnBattle(); // opens the party screen for a duel with the other player

    void onFrame() override;

    Shared<FriendInformation> friendInfo;
    FRIEND_MODE currentMode{};
    bool bSendHeart = false;
    int dataIndex = -1;

private:
    void UpdateFace();
};

} // namespace game
