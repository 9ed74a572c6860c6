#include "client/party/BattleFriendSlot.h"

#include "client/assets/LoadFaceIcons.h"
#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/records/CharacterInformation.h"
#include "client/records/FriendInformation.h"
#include "client/ui/NameLabel.h"
#include "engine/base/Format.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"

namespace game {

void BattleFriendSlot::Initialize(const Shared<FriendInformation>& lender) {
    CurrentFI = lender;
    bRefreshed = false;
    if (object().isActive()) ApplyFriendInfo();
}

void BattleFriendSlot::onFrame() {
    if (!bRefreshed) ApplyFriendInfo();
}

void BattleFriendSlot::ApplyFriendInfo() {
    if (!CurrentFI || !CurrentFI->leaderInfo) return;
    bRefreshed = true;
    const CharacterInformation& hero = *CurrentFI->leaderInfo;
    setName(LevelName, format("Lv.{0} {1}", CurrentFI->level, CurrentFI->name));
    setText(MainCharacterLevel, format("Lv.{0}", hero.level));
    for (size_t i = 0; i < MainCharacterStars.size(); i++)
        setShown(MainCharacterStars[i], static_cast<int>(i) < hero.star_rate);
    const auto kind = GameDataTable::Instance().GetHeroInfo(hero.vnum);
    setText(MainCharacterName, kind ? localized(kind->NAME()) : "");
    const std::string face = kind ? hero.FACE() : "";
    if (face == loaded_face) return;
    loaded_face = face;
    setTexture(MainCharacter, face.empty() ? nullptr : LoadFaceIcons().GetFace(face));
}

REGISTER(BattleFriendSlot, Component) {
    FIELDS(LevelName, MainCharacter, MainCharacterName, MainCharacterLevel, MainCharacterStars);
    OPERATIONS(RefreshFriendInfo);
}

} // namespace game
