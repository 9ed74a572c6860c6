#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Routine.h"

// What a unit does or cannot do because of its statuses. StatusKind.h has the rules of each status.
namespace game {

class PlayerController;

// Returns the animation that a status makes the unit play, while it can do nothing else. Null: it is free.
const char* motionOf(const PlayerController& unit);
bool isForbiddenSkills(const PlayerController& unit);
void protect(PlayerController& unit, float spared, float seconds); // spares the unit this share of all damage
// Returns the share of damage that the unit is spared. Protections by skills add up; of those by `protect` only the
// strongest counts.
float sparedShare(const PlayerController& unit);
// Returns the key of the text that the unit says because a status keeps it from being healed. Null: it can be healed.
const char* unhealedWordsOf(const PlayerController& unit);
bool holdsAnybody(const PlayerController& unit); // an enemy has a status that lasts until this unit dies
std::vector<Ref<PlayerController>> heldBy(const PlayerController& unit); // the enemies with such a status
// Returns the enemy who keeps the unit from using skills until he dies or lets go. Null: nobody.
PlayerController* captorOf(const PlayerController& unit);
void letGo(const PlayerController& unit); // ends the statuses that would last until this unit dies
bool waitsForFriend(const PlayerController& unit); // a friend can free the unit by coming beside it
bool waitsForTouch(const PlayerController& unit); // the player can free the unit by touching it
// Whether a touch would be more useful later. The screen then waits until the finger is lifted, since the player may
// drag the unit instead.
bool isTouchEarly(const PlayerController& unit);
const char* touchWordsOf(const PlayerController& unit); // key of the advice to touch the unit; null: none

Routine Occupied(Ref<PlayerController> unit); // the state of a unit that plays the animation of motionOf

void payForSkill(PlayerController& unit); // takes the health that statuses demand for a skill, but leaves at least 1

} // namespace game
