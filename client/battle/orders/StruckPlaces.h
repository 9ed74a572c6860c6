#pragma once

#include <optional>
#include <vector>

#include "client/Game.h"
#include "engine/base/Vector.h"
#include "engine/core/Reference.h"

// Places on the ground where a blow is about to fall, as the player can see: circles of a Skill::Series, and what is near
// a hero with a bomb. What becomes of a hero there is up to the player. Who stands in such a place when it appears
// stays, but nobody goes into one of his own accord.
namespace game {

class PlayerController;
class Skill;

struct RoundPlace {
    Vector3 centre;
    float reach = 0; // up to the middle of the unit
    float strikesAt = 0; // battle time, of a circle
};

// A circle in which an enemy of the unit is about to strike, and in which it stands.
struct MarkedPlace {
    Vector3 centre;
    float reach = 0; // up to the middle of the unit
    Vector3 row; // see AttackInfo
    int foe = 0; // the number of whoever strikes there
    Ref<PlayerController> by; // himself

    Vector3 Outside(Vector3 from) const; // the nearest free place
};
std::optional<MarkedPlace> markedPlaceOf(const PlayerController& unit);

float burstReach(const PlayerController& bearer); // of his bomb, from his middle to the bodies of others

bool isInStruckPlace(const PlayerController& hero, Vector3 at, float clear = 0); // or nearer to one than so many metres
// The point, or one outside of all such places, and of those taken by friends: nobody is sent there on purpose.
Vector3 outOfStruckPlace(const PlayerController& hero, Vector3 point, const std::vector<RoundPlace>& taken = {});
// Where a friend is safe from a bomb that will burst there; nothing: where he stands.
std::optional<Vector3> besideBurst(const PlayerController& friendly, const PlayerController& bearer, Vector3 burst);

// How a hero comes to strike, or to heal, another unit.
struct Approach {
    enum Way {
        Open,
        Aside, // from another place
        Caught, // he stays in the circle that has appeared around him
        Blocked, // a blow will fall wherever he could stand for it
    };
    Way way = Open;
    Vector3 aside;

    bool IsOpen() const { return way == Open || way == Aside; }
};
Approach approachTo(const PlayerController& hero, const PlayerController& target);
PlayerController* openEnemy(const PlayerController& hero); // the nearest one to whom there is a way
PlayerController* enemyInReach(const PlayerController& hero); // whom a led hero strikes while he can't go on

// ---- Steps ----

std::vector<RoundPlace> placesToAvoid(const PlayerController& unit); // on its way
// Where somebody goes first whom the player has sent away: not through the middle of the circle in which he stands.
Vector3 wayOutOfCircles(const PlayerController& unit, Vector3 along);
Vector3 keptOutside(const PlayerController& unit, Vector3 step); // where such a step may lead
bool isHeldBack(const PlayerController& unit); // it walks, and has to think again
// Whether a cast at its target would take the hero into such a place, or away from where the player wants him. Auto then
// waits with the skill. A skill that the player has touched does not wait.
bool leadsAstray(const Skill& skill);

} // namespace game
