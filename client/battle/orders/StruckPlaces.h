#pragma once

#include <optional>
#include <vector>

#include "client/Game.h"
#include "engine/base/Vector.h"
#include "engine/core/Reference.h"

// "Struck places" are places on the ground where a blow is about to fall, as the player can see: circles of a
// Skill::Series, and the surroundings of a hero with a bomb. A hero who stands in one when it appears stays there until
// the player sends him out. But no hero goes into one by himself.
namespace game {

class PlayerController;
class Skill;

struct RoundPlace {
    Vector3 centre;
    float reach = 0; // metres: a unit whose middle is nearer than this stands inside
    float strikesAt = 0; // battle time; 0 for a bomb
};

// A circle in which a unit stands, and which an enemy of the unit is about to strike.
struct MarkedPlace {
    Vector3 centre;
    float reach = 0; // metres: a unit whose middle is nearer than this stands inside
    Vector3 row; // direction of the row to which this circle belongs; zero: it stands alone
    int foe = 0; // CharacterStatInfo::No of the monster that strikes there
    Ref<PlayerController> by; // the enemy who strikes there

    Vector3 Outside(Vector3 from) const; // the nearest place outside of the circle, or beside the row
};
std::optional<MarkedPlace> markedPlaceOf(const PlayerController& unit);

float burstReach(const PlayerController& bearer); // metres: radius of the explosion of this unit's bomb

// Whether this hero has to avoid the point, since it is about to be struck. `clear` adds metres to the radius of the
// struck places; a negative value makes them smaller.
bool isInStruckPlace(const PlayerController& hero, Vector3 at, float clear = 0);
// Returns the point if it is free. Otherwise, it returns the best point nearby, outside of struck places and of the
// places `taken` by friends: the player surely doesn't want to send a hero into danger.
Vector3 outOfStruckPlace(const PlayerController& hero, Vector3 point, const std::vector<RoundPlace>& taken = {});
// Where a friend has to go to be safe from a bomb that will explode at `burst`. Empty: he can stay where he stands.
std::optional<Vector3> besideBurst(const PlayerController& friendly, const PlayerController& bearer, Vector3 burst);

// How a hero gets near enough to strike or heal another unit, without going into a struck place.
struct Approach {
    enum Way {
        Open,
        Aside, // the hero first has to go to the place `aside`
        Caught, // the hero stays where a blow is about to fall, until the player sends him out
        Blocked, // the hero would have to stand where a blow is about to fall
    };
    Way way = Open;
    Vector3 aside;

    bool IsOpen() const { return way == Open || way == Aside; }
};
Approach approachTo(const PlayerController& hero, const PlayerController& target);
PlayerController* openEnemy(const PlayerController& hero); // the nearest enemy whom he can approach; null: none
PlayerController* enemyInReach(const PlayerController& hero); // the nearest enemy, if already in range; else null

// ---- Steps ----

std::vector<RoundPlace> placesToAvoid(const PlayerController& unit); // places about to be struck
// Returns the direction of the next step. A unit that has to leave a circle takes a short way out, not one through the
// middle. Other units go in the direction `along`.
Vector3 wayOutOfCircles(const PlayerController& unit, Vector3 along);
Vector3 keptOutside(const PlayerController& unit, Vector3 step); // moves the end of a step out of struck places
bool isHeldBack(const PlayerController& unit); // a place on the unit's way is about to be struck, so its walk ends
// Whether a cast at its target would take the hero into a struck place, or away from where the player wants him. Then
// Auto doesn't cast the skill. A skill that the player has touched is cast nevertheless.
bool leadsAstray(const Skill& skill);

} // namespace game
