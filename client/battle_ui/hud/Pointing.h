#pragma once

#include <optional>
#include <vector>

#include "client/Game.h"
#include "engine/base/Vector.h"
#include "engine/core/Object.h"
#include "engine/draw/Rect.h"

namespace engine {
class Camera;
}

namespace game {

class PlayerController;
class UIBattleHUD;

struct Pick { // what the player points at: a unit, a place on the ground, or nothing
    Object* object = nullptr;
    std::optional<Vector3> point;
};

// Returns the point on the ground below the finger, or the nearest one that units can reach.
std::optional<Vector3> placeUnder(const Camera& camera, Vector2 finger);

// Finds what the player points at on the battlefield: a figure (see FigureUnder.h), the bar or sign over its head, the
// place where a hero was a moment ago, or the ground.
class Pointing {
public:
    explicit Pointing(const UIBattleHUD& hud) : hud(hud) {}

    static std::vector<PlayerController*> OwnHeroes(); // the player's heroes who can get an order now

    // Returns the hero whom a touch at this point grabs, or null.
    PlayerController* HeroUnder(const Camera& camera, Vector2 finger) const;
    // Returns the unit or the place that a touch means while a group of heroes waits for its order.
    Pick TargetUnder(const Camera& camera, Vector2 finger) const;
    // Returns the unit or the place to which the player would send `heroes` if he lifted the finger now. `aim` is the
    // point at which he looks, usually a little above the finger.
    Pick GoalUnder(const Camera& camera, Vector2 finger, Vector2 aim, const PlayerController& dragged,
                   const std::vector<PlayerController*>& heroes) const;

    void RememberHeroes(); // stores where the heroes are on the screen; called in each frame

    // While this sign is shown, a touch on the hero grabs him, even if others hide him.
    void Seek(Object& hero, Object& sign);
    Object* Sought() const; // while the sign is shown, the hero who was passed to Seek; otherwise null
    // The enemy whom the tutorial marks: a touch finds him even if others hide him. Null: none.
    Ref<Object> soughtFoe;

private:
    struct SeenHero {
        double at; // real time
        Ref<PlayerController> hero;
        Rect figure; // area on the screen, in pixels
    };

    const UIBattleHUD& hud;
    std::vector<SeenHero> seenHeroes; // earlier places of heroes, the oldest entry first
    Ref<Object> soughtHero, soughtBy;

    PlayerController* JustSeenUnder(Vector2 finger, const std::vector<PlayerController*>& heroes) const;
    PlayerController* SoughtUnder(Vector2 finger, const std::vector<PlayerController*>& units) const;
};

} // namespace game
