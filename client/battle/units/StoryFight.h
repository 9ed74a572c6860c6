#pragma once

#include "client/Game.h"
#include "engine/base/Shared.h"

namespace game {

class PlayerController;
struct StageInfo;

// A fight of the prologue or the three acts. Other fights stay as they are.
bool isStoryFight();
bool isStoryHero(const PlayerController& unit); // whom the player leads in such a fight; not a summoned one

Shared<StageInfo> stageProgress(); // in the stage of this fight; null: it has none, or nobody has logged in
bool isKnownStage(); // the player has won it before, and knows what waits there
bool isNewUpTo(int act, int stage); // an easy stage up to this one, which he has not won yet

} // namespace game
