#pragma once

#include <memory>
#include <vector>

#include "engine/motion/Clip.h"
#include "tools/figures/Sculptor.h"

// Turns the hand wherever a weapon would reach into the ground, as long weapons do at the end of an attack or a fall.
void keepWeaponsAboveGround(std::vector<std::unique_ptr<engine::Clip>>& clips, const Sculptor& figure);
// Moves a staff up in the hand if it reaches into the ground while the figure stands ready. `ready` is the clip of that
// stance.
void keepStaffOnGround(Sculptor& figure, const engine::Clip& ready);
