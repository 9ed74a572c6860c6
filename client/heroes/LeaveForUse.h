#pragma once

#include <span>
#include <string>
#include <vector>

#include "client/model/HeroUse.h"
#include "engine/core/Task.h"

namespace game {

// Asks the player whether heroes may leave him for good. `question` is the whole text. The box also shows the hero's
// face and name; if there are several heroes, those of the best one.
Task<bool> askAbout(const CharacterInformation& leaving, std::string question);
Task<bool> askAbout(std::span<const int64_t> leaving, std::string question);

// Before a hero is consumed or sold: removes him from his parties and favourite sets, if the player agrees. Returns
// false if the hero may not be taken, or if the player or the server refuses. Even then, the hero may have left his
// parties. `chosen` are the heroes who leave together with him, `target` is the hero who grows by consuming him.
Task<bool> LeaveForUse(int64_t id, HeroUse use, std::vector<int64_t> chosen = {}, int64_t target = 0);

} // namespace game
