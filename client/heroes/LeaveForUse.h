#pragma once

#include <span>
#include <string>
#include <vector>

#include "client/model/HeroUse.h"
#include "engine/core/Task.h"

namespace game {

// Shows a ready question beside the face and the name of who would leave; of several, the best. Food alone has no face.
Task<bool> askAbout(const CharacterInformation& leaving, std::string question);
Task<bool> askAbout(std::span<const int64_t> leaving, std::string question);

// A hero who is to be consumed or sold has to leave his parties and favourite sets first. Asks the player, and does it.
// Returns false if the hero may not be taken, or if the player or the server refuses. A party that the hero has left by
// then stays without him. `chosen` are the heroes who leave together with him, `target` is the one who grows by it.
Task<bool> LeaveForUse(int64_t id, HeroUse use, std::vector<int64_t> chosen = {}, int64_t target = 0);

} // namespace game
