#pragma once

#include <optional>

#include "client/Game.h"
#include "engine/base/Vector.h"

// In the story those who fight hand to hand stand in front, and the others behind them. Between two waves they take these
// places again, turned to where the next foes come from. Whoever was sent somewhere meanwhile, or has to watch a place,
// stays there.
namespace game {

class Battle;
class PlayerController;
struct SWaveInfo;

// His place when a zone begins. In other fights it is that of his place in the party.
Object* startOf(const PlayerController& hero);
float clockOf(Battle& battle, const SWaveInfo& wave); // where it comes from: drawn once, as a WaveClock
void regroup(Battle& battle, const SWaveInfo& next);
std::optional<Vector3> placeToTake(PlayerController& hero); // now, as long as nobody is there to be fought
bool isAnybodyHeldUp(); // by a skill, so that he would be left behind when the next wave comes
bool isLateToRegroup(const PlayerController& hero); // he is on the way there, and the foes have come

} // namespace game
