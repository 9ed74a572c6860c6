#pragma once

#include <optional>
#include <vector>

#include "client/Game.h"
#include "engine/base/Vector.h"
#include "engine/core/Component.h"

namespace game {

class PlayerController;
class Skill;

// What has happened since the player sent a hero somewhere with a bomb. Not nested in StandingOrder, since clang 19
// can't use default values of a nested struct there.
struct Delivery {
    bool hasArrived = false; // he has reached the enemy to whom he was sent
    bool isExplained = false; // a friend has said why they all step aside
};

// The last order that the player has given a hero by touch. It lasts until it is carried out or replaced: skills,
// knock-downs and statuses only interrupt it.
class StandingOrder : public Component {
public:
    void GoTo(Vector3 point);
    void Strike(Object& enemy);
    void Cast(Skill& skill); // remembers that the player has cast it at its target
    void StepAside(Vector3 point); // he does this by himself, without an order of the player
    void Forget();
    void BeginZone(); // forgets the order. But whoever guarded a lantern goes to that of the new zone, too

    void onPhysicsStep() override;
    void OnArrival(Vector3 at); // called at the end of every walk, also without an order

    // DoNextAI calls these in this order (NextStep.cpp). Each may begin another state, or set the hero's bReservedMove.
    void CastAgain(); // a skill that the player has touched, if something has interrupted the way to its target
    void ReturnToFoe();
    void GoToNextLantern();
    void GoOn(); // continues the way to his place

    bool IsLampKeeper() const { return purpose == Purpose::Watch; } // he guards a lantern, or has to go to one
    std::optional<Vector3> Goal() const { return place; } // empty: he was not sent to a place
    bool IsOnTheWay() const { return place && !isThere; }
    // Whether he stays where the player has sent him, and strikes only from there: the danger that he has left isn't
    // over, or he guards a lantern.
    bool KeepsPlace() const;
    bool IsObeyed() const; // he is carrying out an order of the player
    bool HasPendingCast() const; // the hero still has to begin a skill that the player has touched
    bool IsCastPending(const Skill& one) const; // that skill is this one
    bool HasMovedBomb() const { return bomb.has_value(); }
    bool BringsBomb() const; // he carries it to the enemy to whom the player has sent him
    const Ref<Object>& Foe() const { return foe; }
    bool IsAgainst(const Object& enemy) const { return foe.get() == &enemy; }
    float GivenAt() const { return givenAt; }
    // Whether this order has saved him from a blow on this circle. True only once for each order: then he is praised.
    bool TakeEscape(Vector3 centre, float reach);

private:
    enum class Purpose {
        None,
        Strike, // an enemy
        Go,
        Flee, // away from a danger, until it is over
        Help, // a friend at the goal, who waits for somebody to come
        Watch, // a lantern. `place` is empty until he goes to that of a new zone
        // By himself, for a friend with a bomb or out of fear. The enemy and the skill of his order are kept.
        StepAside,
    };

    PlayerController& Hero() const;
    bool IsSentAway() const { return dangerAt && purpose != Purpose::Strike; }
    bool IsDangerOver() const;
    bool IsResting() const;
    bool IsSafeHere() const;
    void MakeRoom(Vector3 burst);
    void LookBack();
    void NoteThrow();
    void Bring();

    Purpose purpose = Purpose::None;
    float givenAt = -1; // battle time
    std::optional<Vector3> dangerAt; // where he stood when he was sent, if he was in danger there or badly hurt
    Ref<Object> foe;
    std::optional<Delivery> bomb; // empty: he had no bomb when he was sent. He doesn't bring a later one to the enemy
    Ref<Skill> skill; // touched by the player. He tries again if something interrupts the way to its target
    Ref<PlayerController> aim;
    float touchedAt = 0;
    std::optional<Vector3> place;
    float leastDistance = 0; // metres to the place, so far
    bool isThere = false;
    bool isPraiseOver = false; // he was praised for his escape, or a blow has thrown him out of the circle
    bool stoodInside = false; // he was in a circle when he last stood on his feet
    float restsUntil = 0; // battle time, for a badly hurt hero; 0: he was sent out of a danger
};

// Orders that the player gives by touch. They add a StandingOrder to the hero's object; other units have none.
void sendTo(PlayerController& hero, Vector3 place);
void sendTo(PlayerController& hero, Object& target); // an enemy to strike, or a friend to heal

// One order for several heroes. They go to places beside each other, those with a bomb far enough from the others.
void sendTo(const std::vector<PlayerController*>& heroes, Vector3 place);
void sendOut(const std::vector<PlayerController*>& heroes); // each leaves his struck place by the shortest way
void sendTo(const std::vector<PlayerController*>& heroes, Object& enemy);
// The heroes whom such an order sends to an enemy: all but the healers, who go on healing. If all are healers, they go.
std::vector<PlayerController*> strikersOf(std::vector<PlayerController*> heroes);

// The hero runs there out of fear, whatever the player has ordered. Then he fights on.
void runOff(PlayerController& hero, Vector3 place);

// Called when the player has cast the skill. If something interrupts or delays it, the cast stays pending: its caster
// begins again when he can.
void rememberCast(Skill& skill);
bool hasPendingCast(const PlayerController& hero);
bool isCastPending(const Skill& skill);

bool isSent(const PlayerController& hero); // he has an order to go elsewhere
bool turnsToFoe(const PlayerController& hero); // he was sent to an enemy whom he does not strike yet
bool goesToPlace(const PlayerController& hero); // he is on his way to a place where he was sent
bool leavesDanger(const PlayerController& hero); // he stands in a struck place, and has an order to go elsewhere
bool keepsPlace(const PlayerController& hero);
bool obeysOrder(const PlayerController& hero); // he is carrying out an order of the player
bool isLampKeeper(const PlayerController& hero);
bool wasSentSince(const PlayerController& hero, float time); // he got an order at this battle time or later
bool takeEscape(PlayerController& hero, Vector3 centre, float reach); // see StandingOrder::TakeEscape
bool wasSentTo(const PlayerController& hero, const PlayerController& enemy);

} // namespace game
