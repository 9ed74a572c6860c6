#pragma once

#include <memory>
#include <vector>

#include "engine/motion/Clip.h"
#include "tools/figures/Recipe.h"

// All clips of a figure. It stands as its recipe says, strikes in the way of its weapon, and every movement that begins or
// ends at rest does so in its stance.
std::vector<std::unique_ptr<engine::Clip>> movesOf(const Recipe& recipe);
