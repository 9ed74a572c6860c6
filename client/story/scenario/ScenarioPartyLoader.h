#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Object.h"
#include "engine/core/Task.h"

namespace game {

// On the object "ScenarioPartyLoader" of a story's place: the heroes of the player's party stand there, before a battle those
// who will fight, afterwards those who have
// fought. Whoever plays a part in the scene is missing among them.
class ScenarioPartyLoader : public Component {
public:
    std::vector<Ref<Object>> HeroSpots; // in the order of the party
    Ref<Object> ActivateObj; // shown when they stand

    Task<> Initialize();
};

} // namespace game
