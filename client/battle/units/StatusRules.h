#pragma once

#include <vector>

#include "client/Game.h"
#include "client/battle/statuses/EffectType.h"
#include "engine/core/Routine.h"

// What a unit does or cannot do because of its statuses. StatusKind.h has the rules of each status.
namespace game {

class PlayerController;

// Returns the animation of a status that keeps the unit from doing anything else. Null: the unit has no such status.
const char* motionOf(const PlayerController& unit);
bool isForbiddenSkills(const PlayerController& unit);
void protect(PlayerController& unit, float spared, float seconds); // reduces damage to the unit by the share `spared`
// Returns the share by which damage to the unit is reduced: the sum of all reductions by skills, or the strongest
// reduction by `protect`, whichever is larger.
float sparedShare(const PlayerController& unit);
bool blocksDamage(const PlayerController& unit); // Invincibility, Shield or Stone keeps all damage from the unit
// Heals a unit with the status ExchangeDamage instead of hurting it. Returns the heal, a share of the damage.
int healInstead(PlayerController& unit, int damage, bool isSilent = false);
// Returns the worst status that a cure should end: one that keeps the unit from fighting, or may kill it. None: it
// needs no cure.
EffectType worstIllness(const PlayerController& unit);
bool needsCure(const PlayerController& unit);
// Returns the key of the text that the unit says if a status prevents healing. Null: the unit can be healed.
const char* unhealedWordsOf(const PlayerController& unit);
bool holdsAnybody(const PlayerController& unit); // an enemy has a status that lasts until this unit dies
// Returns the enemies that have a status that lasts until this unit dies.
std::vector<Ref<PlayerController>> heldBy(const PlayerController& unit);
// Returns the enemy who keeps the unit from using skills until he dies or lets go. Null: nobody.
PlayerController* captorOf(const PlayerController& unit);
void letGo(const PlayerController& unit); // ends the statuses that would last until this unit dies
bool waitsForFriend(const PlayerController& unit); // a friend can free the unit by coming beside it
bool waitsForTouch(const PlayerController& unit); // the player can free the unit by touching it
// Whether the player should wait before he touches the unit, since the touch will help more later.
bool isTouchEarly(const PlayerController& unit);
const char* touchWordsOf(const PlayerController& unit); // key of the advice to touch the unit; null: none

Routine Occupied(Ref<PlayerController> unit); // the state in which a unit can only play the animation of its status

void payForSkill(PlayerController& unit); // takes the health that statuses demand for a skill, but leaves at least 1

} // namespace game
