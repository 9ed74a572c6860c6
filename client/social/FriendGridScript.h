#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

class FriendSlot;
struct FriendInformation;

// Fills a list in FriendScript, the older panel of friends: one line for each player, in the given order.
class FriendGridScript : public Component {
public:
    Ref<FriendSlot> slotBase;

    void UpdateGrid(const std::vector<Shared<FriendInformation>>& players);
};

} // namespace game
