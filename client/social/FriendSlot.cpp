#include "client/social/FriendSlot.h"

#include "client/assets/AssetBundleManager.h"
#include "client/records/BaseInformation.h"
#include "client/records/FriendInformation.h"
#include "client/ui/NameLabel.h"
#include "engine/base/Error.h"
#include "engine/base/Format.h"
#include "engine/widgets/Set.h"

namespace game {

void FriendSlot::Initialize(const Shared<FriendInformation>& player) {
    UID = player->pzguid;
    setName(displayName, player->name);
    setText(levelLabel, format("Lv.{0}", player->level));
    setText(lastPlayTime, player->LastPlayTimeSpan());
}
void FriendSlot::Initialize(const Shared<BaseInformation>&) { throw NotImplementedError("A friend is no record"); }

Task<> FriendSlot::SetThumbnail(std::string iconName) {
    setTexture(portrait, AssetBundleManager::GetIcon(iconName));
    co_await nextFrame();
}

REGISTER(FriendSlot, SlotBase) { FIELDS(levelLabel, lastPlayTime); }

} // namespace game
