#include "client/dungeons/TowerFloor.h"

#include "client/records/LobbyRecords.h"
#include "client/social/FriendStageInfoSlot.h"
#include "engine/widgets/Set.h"

namespace game {

void TowerFloor::ShowFriends(const std::vector<Shared<FriendStageInfo>>& friends) {
    setShown(PlayerBase, !friends.empty());
    setShown(MemberCount, friends.size() > 1);
    if (friends.empty() || !PlayerBase) return;
    PlayerBase->Initialize(friends.front());
    setText(MemberCount, "+" + std::to_string(friends.size() - 1));
}

void TowerFloor::ShowLight() { setShown(light, IsOpen()); }

static void mirror(Component* part) {
    if (!part) return;
    Vector3 place = part->transform().localPosition();
    place.x = -place.x;
    part->transform().setLocalPosition(place);
}
void TowerFloor::Mirror() {
    mirror(ItemBase.get());
    mirror(socket.get());
    mirror(PlayerBase.get());
}

REGISTER(TowerFloor, CulvertFloor) { FIELDS(PlayerBase, socket, MemberCount); }

} // namespace game
