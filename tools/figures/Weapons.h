#pragma once

#include <memory>
#include <vector>

#include "engine/motion/Clip.h"
#include "tools/figures/Sculptor.h"

// Turns weapons and shields in the hands, so that they stay out of the figure and the ground, do not hide the face, and
// stand upright instead of sticking out towards neighbours. Gestures need this, because they are written for empty
// hands.
void keepWeaponsOutside(std::vector<std::unique_ptr<engine::Clip>>& clips, const Sculptor& figure);
