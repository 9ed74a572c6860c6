#pragma once

#include <optional>

#include "client/Game.h"
#include "engine/base/Vector.h"

// In story mode, heroes who fight hand to hand stand in front and the others behind them. Between two waves they return
// to these places, and look to where the next enemies come from. A hero whom the player has sent somewhere meanwhile,
// or who guards a lantern, stays there.
namespace game {

class Battle;
class PlayerController;
struct SWaveInfo;

// Returns the object that marks the hero's place at the beginning of a zone, or null. Outside of story mode the place
// depends on his slot in the party.
Object* startOf(const PlayerController& hero);
float clockOf(Battle& battle, const SWaveInfo& wave); // direction of the wave, as an hour on a clock: see WaveClock
void regroup(Battle& battle, const SWaveInfo& next);
std::optional<Vector3> placeToTake(PlayerController& hero); // where he has to go now; empty: he stays
bool isAnybodyHeldUp(); // a hero still casts a skill and can't regroup: the next wave waits for him
bool isLateToRegroup(const PlayerController& hero); // he is still on the way to his place, but enemies have come

} // namespace game
