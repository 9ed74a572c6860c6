#pragma once

#include <memory>
#include <vector>

#include "engine/motion/Clip.h"
#include "tools/figures/Recipe.h"

// Returns all clips of a figure. Its recipe decides in which stance it stands ready, and its weapon how it attacks.
// Attacks, falls and the like begin or end in that stance.
std::vector<std::unique_ptr<engine::Clip>> movesOf(const Recipe& recipe);
