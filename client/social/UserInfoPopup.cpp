#include "client/social/UserInfoPopup.h"

#include "client/assets/LoadFaceIcons.h"
#include "client/records/CharacterInformation.h"
#include "client/records/FriendInformation.h"
#include "client/ui/Screens.h"
#include "engine/widgets/Set.h"

namespace game {

void UserInfoPopup::Initialize(const Shared<FriendInformation>& player) {
    const bool hasGuild = player->guildId != 0 && player->guildInfo;
    Initialize(player->name, player->leaderInfo ? player->leaderInfo->FACE() : "", player->level, player->pzguid,
               hasGuild ? player->guildInfo->name : "");
}

void UserInfoPopup::Initialize(const std::string& name, const std::string& strFace, int playerLevel, int64_t player,
                               const std::string& guildName) {
    Show(name, playerLevel, player, guildName);
    setTexture(faceTex, nullptr);
    face_path = strFace;
    LoadFaceIcons().RequestHeroFace(strFace);
}

void UserInfoPopup::onFrame() {
    if (face_path.empty()) return;
    const Ref<Texture> face = LoadFaceIcons().GetFace(face_path);
    if (!face) return;
    setTexture(faceTex, face);
    face_path.clear();
}

void UserInfoPopup::InvokeClose() { CloseScreen(object()); }

REGISTER(UserInfoPopup, PlayerCard) {
    FIELDS(faceTex);
    OVERLOAD(Initialize, void, const Shared<FriendInformation>&);
}

} // namespace game
