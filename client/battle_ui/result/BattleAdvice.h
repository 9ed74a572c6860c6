#pragma once

#include <string>
#include <vector>

#include "client/Game.h"

namespace game {

class CharacterInformation;
class PlayerController;
struct ResultPendingInfo;

// Returns what would have helped most in the battle that the player has just lost: another party, a skill that he did
// not use, or the answer to an enemy's skill. Empty if nothing stands out.
std::string adviceOn(const ResultPendingInfo& result);

// Returns a sentence for the player after a defeat. If killing the wounded `strongestEnemy` would have won the battle,
// the sentence tells his remaining health; otherwise it names the enemy who has done the most damage.
std::string whatWasMissing(const PlayerController& strongestEnemy, size_t livingEnemies);

// Returns the heroes who could have taken the free places of the party, the strongest first.
std::vector<Shared<CharacterInformation>> reservesFor(const ResultPendingInfo& result);

} // namespace game
