#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

class FriendSlot;
struct FriendInformation;

// Rebuilds the lines of the older friends' panel: one for each player, in the given order.
class FriendGridScript : public Component {
public:
    Ref<FriendSlot> slotBase;

    void UpdateGrid(const std::vector<Shared<FriendInformation>>& players);
};

} // namespace game
