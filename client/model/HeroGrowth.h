#pragma once

#include <array>
#include <string>
#include <vector>

#include "client/Game.h"

// What growing and selling heroes gives and costs. Screens show it, and the emulation carries it out.
namespace game {

class CharacterInformation;

// Experience that the target gets from a material. Experience heroes of its own element count twice.
int fusionExp(const CharacterInformation& target, const CharacterInformation& material);
// Whether it can raise a skill: heroes of the same kind and skill heroes do.
bool teachesSkill(const CharacterInformation& target, const CharacterInformation& material);
// With what his runes add, which is nothing above the highest level.
std::array<int, 3> activeSkillLevels(const CharacterInformation& hero);
int awakePrice(const CharacterInformation& hero);
int sellPrice(const CharacterInformation& hero);
// Tells that they have reached their highest level, and the crystals that the player gets for it. Transcended heroes bring
// none.
std::string highestLevelNotice(const std::vector<Shared<CharacterInformation>>& heroes);

} // namespace game
