#pragma once

#include "client/Game.h"
#include "engine/base/Shared.h"

namespace game {

class PlayerController;
struct StageInfo;

// Whether the current battle belongs to the story: the prologue or an act. Some rules apply only to such battles.
bool isStoryFight();
bool isStoryHero(const PlayerController& unit); // the player leads it in a story fight; false for summoned units

Shared<StageInfo> stageProgress(); // the player's record of the current stage; null: none yet
bool isKnownStage(); // the player has won the current stage before
// Whether the current battle is a story stage on easy that the player has not won yet. False after the given stage.
bool isNewUpTo(int act, int stage);

} // namespace game
