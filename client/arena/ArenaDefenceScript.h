#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Task.h"

namespace game {

class ArenaOpponentDefenceSlot;
class CSUIElementViewGrid;
struct ArenaInfomation;

// The tab of the arena that lists the attacks on the player's defence party, in the order of the server.
class ArenaDefenceScript : public Component {
public:
    // Set by templates.
    Ref<Object> defenceContainer;
    Ref<CSUIElementViewGrid> elementViewScript;
    Ref<ArenaOpponentDefenceSlot> baseSlot; // copied for each attack

    Shared<ArenaInfomation> currentArenaInfo;
    std::vector<Ref<Object>> slotList;

    void Initialize(Shared<ArenaInfomation> info);
    Task<> InitializeProcess();
    int getChildCount() const { return static_cast<int>(slotList.size()); }
};

} // namespace game
