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

    // Shows the first friend, who has won this floor most recently, and the number of further friends.
    void ShowFriends(const std::vector<Shared<FriendStageInfo>>& friends);
    void ShowLight();
    void Mirror(); // swaps left and right, for doors at the right side of the tower
};

} // namespace game
