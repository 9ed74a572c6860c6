#pragma once

#include <optional>
#include <vector>

#include "client/Game.h"
#include "engine/base/Vector.h"
#include "engine/core/Component.h"

namespace game {

class PlayerController;
class Skill;

// How far a hero has come with the bomb that he had when he was sent. It stands outside of the class because clang 19 cannot
// use default values of a nested struct there.
struct Delivery {
    bool hasMet = false; // the foe
    bool hasRoom = false; // friends step aside, and one has said why
};

// What the player has told a hero with his finger. It lasts until it is done, or until he says something else: skills,
// falls and spells only interrupt it.
class StandingOrder : public Component {
public:
    void GoTo(Vector3 point);
    void Strike(Object& enemy);
    void Cast(Skill& skill); // at its target
    void StepAside(Vector3 point); // by himself
    void Forget();
    void BeginZone(); // he forgets all but the lantern: the next one is his, too

    void onPhysicsStep() override;
    void OnArrival(Vector3 at); // the end of a walk, for whatever reason it was begun

    // Lines of NextStep.cpp, in their order. Each may begin another state, or set the hero's bReservedMove.
    void CastAgain(); // he was knocked down on his way to the target
    void ReturnToFoe();
    void GoToNextLantern();
    void GoOn(); // to his place

    bool IsLampKeeper() const { return purpose == Purpose::Watch; } // of a lantern, or will be as soon as he can
    std::optional<Vector3> Goal() const { return place; } // nothing: he was not sent to a place
    bool IsOnTheWay() const { return place && !isThere; }
    // He was sent away from a danger that is not over, or to a lantern that somebody has to watch. He strikes from there.
    bool KeepsPlace() const;
    bool IsObeyed() const; // he does what the player has told him
    bool HasToCast() const; // what he has touched has not begun yet
    bool HasToCast(const Skill& one) const;
    bool HasMovedBomb() const { return bomb.has_value(); }
    bool BringsBomb() const; // to the foe
    const Ref<Object>& Foe() const { return foe; }
    bool IsAgainst(const Object& enemy) const { return foe.get() == &enemy; }
    float GivenAt() const { return givenAt; }
    bool TakeEscape(Vector3 centre, float reach); // from a blow that has fallen there: true once for each order

private:
    enum class Purpose {
        None,
        Strike, // the foe
        Go,
        Flee, // until the danger is over
        Help, // a friend who waits there
        Watch, // a lantern; without a place, that of the next zone
        StepAside, // for a friend with a bomb, or in fright: by himself. The foe stays in his mind
    };

    PlayerController& Hero() const;
    bool IsSentAway() const { return left && purpose != Purpose::Strike; }
    bool IsDangerOver() const;
    bool IsResting() const;
    bool IsSafeHere() const;
    void MakeRoom(Vector3 burst);
    void LookBack();
    void NoteThrow();
    void Bring();

    Purpose purpose = Purpose::None;
    float givenAt = -1; // battle time
    std::optional<Vector3> left; // where he stood, if he was in danger there or badly hurt
    Ref<Object> foe;
    std::optional<Delivery> bomb; // that he had when he was sent: with a later one he goes no closer
    Ref<Skill> skill; // that he has touched; the way to its target can be interrupted, also more than once
    Ref<PlayerController> aim;
    float touchedAt = 0;
    std::optional<Vector3> place;
    float nearest = 0; // metres that he has come to it
    bool isThere = false;
    bool wasTold = false; // he was praised for his escape, or was thrown out and earns no praise
    bool stoodInside = false; // a circle, when he was last on his feet
    float restsUntil = 0; // battle time: he was badly hurt when he was sent there
};

// How the finger gives orders. A unit to which no player has given one has no such component.
void sendTo(PlayerController& hero, Vector3 place);
void sendTo(PlayerController& hero, Object& target); // an enemy, or a friend for whom he does something

// One order for several. On the ground they stand beside each other, a bomb far enough from everybody.
void sendTo(const std::vector<PlayerController*>& heroes, Vector3 place);
void sendOut(const std::vector<PlayerController*>& heroes); // of circles, each by his shortest way
void sendTo(const std::vector<PlayerController*>& heroes, Object& enemy);
// Whom such an order sends against a foe: healers go on with their work, unless they are alone.
std::vector<PlayerController*> strikersOf(std::vector<PlayerController*> heroes);

void runOff(PlayerController& hero, Vector3 place); // by himself, whatever he was told; then he fights on

void letCast(Skill& skill); // has begun the way to its target, or has to wait for it
bool hasToCast(const PlayerController& hero);
bool hasToBeCast(const Skill& skill);

bool isSent(const PlayerController& hero); // he is to leave where he is
bool turnsToFoe(const PlayerController& hero); // to whom he was sent, and whom he does not strike yet
bool goesToPlace(const PlayerController& hero); // because of such an order
bool leavesDanger(const PlayerController& hero); // he stands where a blow will fall, and was sent away or to a foe
bool keepsPlace(const PlayerController& hero);
bool obeysOrder(const PlayerController& hero); // to go somewhere, to stay there or to strike somebody
bool isLampKeeper(const PlayerController& hero);
bool wasSentSince(const PlayerController& hero, float time); // somewhere, or to somebody
bool takeEscape(PlayerController& hero, Vector3 centre, float reach); // see TakeEscape
bool wasSentTo(const PlayerController& hero, const PlayerController& enemy);

} // namespace game
