#pragma once

#include <optional>
#include <vector>

#include "client/Game.h"
#include "client/battle/orders/SkillOrders.h"
#include "engine/base/Vector.h"
#include "engine/core/Component.h"

namespace game {

class PlayerController;

// What has happened since the player sent a hero somewhere with a bomb. Not nested in StandingOrder: there, clang 19
// can't create it in a std::optional, because its members have default values.
struct Delivery {
    bool hasArrived = false; // the hero has reached the enemy to whom he was sent
    bool isExplained = false; // the player has been told why friends step aside
};

// The last order that the player has given a hero by touch. It lasts until it is carried out or replaced: skills,
// knock-downs and statuses only interrupt it.
class StandingOrder : public Component {
public:
    void GoTo(Vector3 point);
    void Strike(Object& enemy);
    void StepAside(Vector3 point); // lets the hero make room or run off in fear, without an order of the player
    void Forget(); // ends the order and drops the aimed skill, but keeps the queued skills
    void BeginZone(); // forgets the order. A hero who guarded a lantern then goes to the lantern of the new zone

    void onPhysicsStep() override;
    void OnArrival(Vector3 at); // called at the end of every walk, also without an order

    // DoNextAI calls these in this order (NextStep.cpp). Each may begin another state, or set the hero's bReservedMove.
    void CastAimed() { skills.CastAimed(); }
    void ReturnToFoe();
    void GoToNextLantern();
    void GoOn(); // continues an interrupted walk; a flight ends when the danger is over

    bool IsLampKeeper() const { return purpose == Purpose::Watch; } // the hero guards a lantern, or has to go to one
    std::optional<Vector3> Goal() const { return place; } // empty: he was not sent to a place
    bool IsOnTheWay() const { return place && !isThere; }
    // Whether the hero stays where the player has sent him, and strikes only from there: the danger that he has left
    // isn't over, or he guards a lantern.
    bool KeepsPlace() const;
    bool IsObeyed() const; // the hero is carrying out an order of the player
    bool WasSentWithBomb() const { return bomb.has_value(); }
    bool BringsBomb() const; // the hero carries his bomb to the enemy to whom the player has sent him
    const Ref<Object>& Foe() const { return foe; }
    bool IsAgainst(const Object& enemy) const { return foe.get() == &enemy; }
    float GivenAt() const { return givenAt; }
    // Whether this order has saved the hero from a blow on this circle. Returns true only once for each order, since
    // the caller then shows a cheer over the hero.
    bool TakeEscape(Vector3 centre, float reach);

    SkillOrders skills;

private:
    enum class Purpose {
        None,
        Strike, // the hero fights a certain enemy
        Go,
        Flee, // the hero leaves a danger until it is over, or rests while he is badly hurt
        Help, // the hero goes to a friend who can only be freed by somebody beside him
        Watch, // the hero guards a lantern
        // The hero steps aside for a friend with a bomb, or runs off in fear, without an order. The enemy and the skill
        // of his last order are kept.
        StepAside,
    };

    PlayerController& Hero() const;
    bool IsSentAway() const { return dangerAt && purpose != Purpose::Strike; }
    bool IsDangerOver() const;
    bool IsResting() const;
    bool CanStopHere() const;
    void MakeRoom(Vector3 burst);
    void LookBack();
    void NoteThrow();
    void Bring();

    Purpose purpose = Purpose::None;
    float givenAt = -1; // battle time
    std::optional<Vector3> dangerAt; // where the hero stood when he was sent, if he was in danger there or badly hurt
    Ref<Object> foe;
    std::optional<Delivery> bomb; // empty: the hero has no bomb, or got it after the order
    std::optional<Vector3> place;
    float leastDistance = 0; // metres: the shortest distance to the place so far
    bool isThere = false;
    bool isPraiseOver = false; // the hero gets no more praise for his escape
    bool stoodInside = false; // the hero was in danger when he last stood on his feet
    float restsUntil = 0; // battle time until which a badly hurt hero rests; 0: he doesn't rest
};

// Orders that the player gives by touch. They add a StandingOrder to the hero's object; other units have none.
void sendTo(PlayerController& hero, Vector3 place);
void sendTo(PlayerController& hero, Object& target); // an enemy to strike, or a friend to heal

// One order for several heroes, who go to places beside each other. A hero with a bomb goes so far from the others that
// the explosion doesn't strike them.
void sendTo(const std::vector<PlayerController*>& heroes, Vector3 place);
void sendOut(const std::vector<PlayerController*>& heroes); // each goes out of the place that is about to be struck
void sendTo(const std::vector<PlayerController*>& heroes, Object& enemy);
// Returns the heroes who obey if the player orders all of them to attack. Healers don't, unless they carry a bomb or
// all of the heroes are healers.
std::vector<PlayerController*> strikersOf(std::vector<PlayerController*> heroes);

// Makes the hero run to the place out of fear, whatever the player has ordered. Then he fights on.
void runOff(PlayerController& hero, Vector3 place);

bool isSent(const PlayerController& hero); // an ordered walk has not begun yet, or has not ended
bool turnsToFoe(const PlayerController& hero); // he was sent to an enemy whom he does not strike yet
bool goesToPlace(const PlayerController& hero);
bool leavesDanger(const PlayerController& hero); // he is ordered away from where a blow or a bomb is about to strike
bool keepsPlace(const PlayerController& hero);
bool obeysOrder(const PlayerController& hero);
bool isLampKeeper(const PlayerController& hero);
bool wasSentSince(const PlayerController& hero, float time); // he got an order at this battle time or later
// Whether the player's order has saved the hero from a blow on this circle. Returns true only once for each order.
bool takeEscape(PlayerController& hero, Vector3 centre, float reach);
bool wasSentTo(const PlayerController& hero, const PlayerController& enemy);

} // namespace game
