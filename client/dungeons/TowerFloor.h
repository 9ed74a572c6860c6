#pragma once

#include <vector>

#include "client/dungeons/CulvertFloor.h"

namespace game {

class FriendStageInfoSlot;
struct FriendStageInfo;

// The mark at a door of the tower. Beside it stands the friend who came there last.
class TowerFloor : public CulvertFloor {
public:
    Ref<FriendStageInfoSlot> PlayerBase;
    Ref<Widget> socket;     // behind the rewards
    Ref<Label> MemberCount; // how many friends more
    Ref<Object> light;      // in the door

    void ShowFriends(const std::vector<Shared<FriendStageInfo>>& friends); // those on this floor, the last one first
    void ShowLight();
    void Mirror(); // for a door to the right
};

} // namespace game
