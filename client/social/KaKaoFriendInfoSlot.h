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

// A friend from the social platform, and what the player has done about him since the list was opened.
struct KaKaoFriend {
    KakaoPlatform::FriendInfo Data;
    Shared<FriendInformation> FriendData; // who he is in the game; null if he does not play or is unknown
    bool isRequested = false; // he was asked to be a friend in the game
    bool isInvited = false; // he was invited to the game
    std::shared_ptr<Texture> thumbnail; // null until it is loaded
};

// A row with such a friend. All widgets are optional.
class KaKaoFriendInfoSlot : public Component {
public:
    Ref<Object> visitButton;
    Ref<Object> RequestButton, AlreadyRequestButton, FriendButton; // one of them is shown for players of the game
    Ref<Object> inviteButton, alreadyInviteButton;
    Ref<Object> msgDisableButton; // he takes no messages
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
