#pragma once

#include <array>
#include <string>
#include <vector>

#include "client/Game.h"

// What it costs and brings to train, awaken or sell heroes. Screens show these numbers, the emulation applies them.
namespace game {

class CharacterInformation;

// Returns the experience that the material gives to the target. Most dumplings, the units made for training, give twice
// as much to a target of the same element.
int fusionExp(const CharacterInformation& target, const CharacterInformation& material);
// Whether the material can raise a skill of the target: it is of the same kind, or made for raising skills.
bool teachesSkill(const CharacterInformation& target, const CharacterInformation& material);
// Returns the levels of the hero's skills. His runes raise them, but not above the highest level of each skill.
std::array<int, 3> activeSkillLevels(const CharacterInformation& hero);
int awakePrice(const CharacterInformation& hero);
int sellPrice(const CharacterInformation& hero);
// Returns the notice that these heroes have reached their highest level, and how many crystals the player gets for it.
// Transcended heroes bring no crystals.
std::string highestLevelNotice(const std::vector<Shared<CharacterInformation>>& heroes);

} // namespace game
