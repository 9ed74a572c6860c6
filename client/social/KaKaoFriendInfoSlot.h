#pragma once

#include <memory>

#include "client/platform/KakaoPlatform.h"

namespace engine {
class Label;
class Texture;
class TextureWidget;
} // namespace engine

namespace game {

struct FriendInformation;

// A friend from the social platform, and whether the player has invited him or asked for his friendship.
struct KaKaoFriend {
    KakaoPlatform::FriendInfo Data;
    Shared<FriendInformation> FriendData; // the friend's account in this game, or null
    bool isRequested = false; // the player has sent this friend a friend request in the game
    bool isInvited = false; // the player has invited this friend to the game
    std::shared_ptr<Texture> thumbnail; // null until it is loaded
};

// A row of the list that shows a KaKaoFriend. All widgets are optional.
class KaKaoFriendInfoSlot : public Component {
public:
    Ref<Object> visitButton;
    // Each is shown at one stage: before a friend request, after the request, and when the player is a friend.
    Ref<Object> RequestButton, AlreadyRequestButton, FriendButton;
    Ref<Object> inviteButton, alreadyInviteButton;
    Ref<Object> msgDisableButton; // shown if the friend accepts no messages
    Ref<Label> kakaoNickName, lastTime, Level;
    Ref<TextureWidget> thumbnailImage;

    void Initialize(const Shared<KaKaoFriend>& line);
    const Shared<KaKaoFriend>& Line() const { return line; }

    void onEnabled() override;

private:
    void ShowThumbnail();
    Task<> LoadThumbnail(Shared<KaKaoFriend> of);

    Shared<KaKaoFriend> line;
    Running<> loading;
};

} // namespace game
