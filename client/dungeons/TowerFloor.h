#pragma once

#include <vector>

#include "client/dungeons/CulvertFloor.h"

namespace game {

class FriendStageInfoSlot;
struct FriendStageInfo;

// The sign at a floor's door in the tower. Beside the sign stands the friend who has won this floor most recently.
class TowerFloor : public CulvertFloor {
public:
    Ref<FriendStageInfoSlot> PlayerBase;
    Ref<Widget> socket;     // background of the rewards
    Ref<Label> MemberCount; // number of further friends, such as "+2"
    Ref<Object> light;      // shines out of the door while the floor is open

    void ShowFriends(const std::vector<Shared<FriendStageInfo>>& friends); // friends on this floor, the latest first
    void ShowLight();
    void Mirror(); // for doors on the right, whose rewards and friends lie on the other side
};

} // namespace game
