#pragma once

#include "client/social/PlayerCard.h"

namespace engine {
class TextureWidget;
}

namespace game {

struct FriendInformation;

// Shows a player, for example from a ranking. Open the card with one of these calls:
//
//     OpenPopup("UserInfoPopup", friendInfo);
//     OpenPopup<UserInfoPopup>("UserInfoPopup", name, leader->FACE(), level, pzguid, guildName);
class UserInfoPopup : public PlayerCard {
public:
    Ref<TextureWidget> faceTex;

    void Initialize(const Shared<FriendInformation>& player);
    void Initialize(const std::string& name, const std::string& strFace, int playerLevel, int64_t player,
                    const std::string& guildName = {});
    void InvokeClose() override;

    void onFrame() override;

    std::string face_path; // empty once the face is loaded
};

} // namespace game
