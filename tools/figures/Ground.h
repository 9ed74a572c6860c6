#pragma once

#include <memory>
#include <vector>

#include "engine/motion/Clip.h"
#include "tools/figures/Sculptor.h"

// Turns the hand in clips in which the weapon would reach into the ground, for example at the end of an attack.
void keepWeaponsAboveGround(std::vector<std::unique_ptr<engine::Clip>>& clips, const Sculptor& figure);
// Moves a staff up in the hand if it would reach into the ground during the clip `ready`, the stance in a fight.
void keepStaffOnGround(Sculptor& figure, const engine::Clip& ready);
