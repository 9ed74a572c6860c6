#pragma once

#include <memory>
#include <vector>

#include "engine/motion/Clip.h"
#include "tools/figures/Sculptor.h"

// Long and heavy weapons would end blows and falls below the ground: turns the hand wherever they would.
void keepWeaponsAboveGround(std::vector<std::unique_ptr<engine::Clip>>& clips, const Sculptor& figure);
// Longer staffs reach higher, not into the ground on which the figure stands ready.
void keepStaffOnGround(Sculptor& figure, const engine::Clip& ready);
