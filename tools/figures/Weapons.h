#pragma once

#include <memory>
#include <vector>

#include "engine/motion/Clip.h"
#include "tools/figures/Sculptor.h"

// Gestures are written for empty hands, and armed figures make them, too. In each clip this turns what the hands hold, so
// that it stays out of the figure's head and body and out of the ground, does not cover the face, and stands upright
// instead of reaching for those beside the figure.
void keepWeaponsOutside(std::vector<std::unique_ptr<engine::Clip>>& clips, const Sculptor& figure);
