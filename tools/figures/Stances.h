#pragma once

#include <memory>
#include <vector>

#include "engine/motion/Clip.h"
#include "tools/figures/Recipe.h"

// Returns all clips of a figure. They depend on the stance and the weapon in the recipe.
std::vector<std::unique_ptr<engine::Clip>> movesOf(const Recipe& recipe);
