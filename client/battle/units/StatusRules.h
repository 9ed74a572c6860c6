#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Routine.h"

// What the rows of StatusKind.h make a unit do, or keep it from, as long as their effects last.
namespace game {

class PlayerController;

inline constexpr float certain = 999; // the accuracy of a status that nobody resists

const char* motionOf(const PlayerController& unit); // all that it does; null: it is free
bool isForbiddenSkills(const PlayerController& unit);
void protect(PlayerController& unit, float spared, float seconds); // takes this share off each blow
// The share that is taken off each blow. Protections by skills add up; of the others only the strongest counts.
float sparedShare(const PlayerController& unit);
const char* unhealedWordsOf(const PlayerController& unit); // null: it can be healed
bool holdsAnybody(const PlayerController& unit); // an enemy suffers from what ends with the unit
std::vector<Ref<PlayerController>> heldBy(const PlayerController& unit); // those enemies
PlayerController* captorOf(const PlayerController& unit); // keeps it from all skills until he falls; null: nobody
void letGo(const PlayerController& unit); // of all of them
bool waitsForFriend(const PlayerController& unit); // who ends what it suffers from by coming beside it
bool waitsForTouch(const PlayerController& unit); // of the player's finger, which ends it
bool isTouchEarly(const PlayerController& unit); // it waits for one, but not yet: the finger may be about to drag it
const char* touchWordsOf(const PlayerController& unit); // null: it says nothing of a touch

Routine Occupied(Ref<PlayerController> unit); // its state with such a motion

void payForSkill(PlayerController& unit); // never with its life

} // namespace game
