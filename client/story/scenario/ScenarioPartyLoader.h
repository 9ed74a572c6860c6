#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Object.h"
#include "engine/core/Task.h"

namespace game {

// Shows the heroes of the player's party in the background of a scene of the story: before a battle those who will
// fight, after it those who have fought. Heroes who act in the scene are left out. Belongs to the object
// "ScenarioPartyLoader".
class ScenarioPartyLoader : public Component {
public:
    std::vector<Ref<Object>> HeroSpots; // in the order of the party
    Ref<Object> ActivateObj; // shown as soon as the heroes stand in their spots

    Task<> Initialize();
};

} // namespace game
