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
// Whether the current battle is a story stage that the player hasn't won yet, and comes no later than the given stage.
// Always false above the easy difficulty.
bool isNewUpTo(int act, int stage);

} // namespace game
