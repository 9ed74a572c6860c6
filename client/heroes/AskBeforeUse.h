#pragma once

#include <span>
#include <string>
#include <vector>

#include "client/model/HeroUse.h"
#include "engine/core/Task.h"

namespace game {

// Shows `question` in a box with the hero's face and name, and returns whether the player agrees. For several heroes,
// the box shows the most valuable one.
Task<bool> askAbout(const CharacterInformation& leaving, std::string question);
Task<bool> askAbout(std::span<const int64_t> leaving, std::string question);

// Called when the player chooses the hero `id` to be consumed or sold. Returns true if this is allowed and the player
// agrees. `chosen` are the heroes chosen before, `target` is the hero who will be trained or promoted.
Task<bool> askBeforeUse(int64_t id, HeroUse use, std::vector<int64_t> chosen = {}, int64_t target = 0);

} // namespace game
