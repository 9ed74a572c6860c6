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

// Called when the player chooses a hero to be consumed or sold. Returns whether the hero may be taken and the player
// agrees. Asks about parties, favourites and the last hero of a kind. The hero leaves his parties and favourites only
// with the request that uses him up. `chosen` are the heroes who leave together with him, `target` is the hero who
// grows by consuming him.
Task<bool> askBeforeUse(int64_t id, HeroUse use, std::vector<int64_t> chosen = {}, int64_t target = 0);

} // namespace game
