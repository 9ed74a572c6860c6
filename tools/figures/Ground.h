#pragma once

#include <memory>
#include <vector>

#include "engine/motion/Clip.h"
#include "tools/figures/Sculptor.h"

// Long and heavy weapons would end their blows below the ground: turns the hand wherever they would. Who falls may lie on his
// weapon.
void keepWeaponsAboveGround(std::vector<std::unique_ptr<engine::Clip>>& clips, const Sculptor& figure);
