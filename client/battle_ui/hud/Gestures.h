#pragma once

#include "client/battle_ui/hud/Pointing.h"

namespace game {

// Recognizes the player's gestures on the battlefield: he drags a hero to a goal, or draws a box that chooses several
// heroes as a group. The next touch or drag then sends the whole group to a goal. UIBattleHUD shows the gestures and
// gives the orders; its UpdateCameraInput draws the box and turns the camera.
class Gestures {
public:
    // The finger draws a box only after moving this many screen units, since it also moves a little in a simple touch.
    static constexpr float boxBegins = 24;

    Gestures(UIBattleHUD& hud, const Pointing& pointing) : hud(hud), pointing(pointing) {}

    void Update(); // called in each frame in which the player can give orders
    // Begins a gesture at the point where the finger went down, in pixels. The finger may have moved on since then.
    void Begin(Vector2 finger);
    void LetGo() { state = State::Touch; } // the picked hero doesn't follow the finger any more

    void TeachBox(Object& sign) { boxTaughtBy = sign; } // while this sign is shown, each drag draws a box

private:
    enum class State {
        Touch, // the finger drags no hero: it isn't down, has hardly moved, or draws a box
        // The finger has hardly moved, and is on the LeaveSign: when it is lifted, all heroes leave the places that
        // enemies are about to strike.
        Sign,
        Drag // the finger shows the picked hero, or the group, where to go or whom to attack
    };

    UIBattleHUD& hud;
    const Pointing& pointing;
    State state{};
    bool isForGroup = false; // the touch is an order for the chosen group of heroes
    // The finger went down beside the heroes, not right on one: a drag around several heroes turns into a box.
    bool mayBecomeBox = false;
    bool isFromHero = false; // the finger went down on a hero, while the tutorial asks for a box
    Ref<Object> boxTaughtBy; // the sign with which the tutorial asks for a box

    void PickHero(const Camera& camera, Vector2 finger, PlayerController* hero);
    void BeginOrder(const Camera& camera, Vector2 finger, Object* foe);
    float DragBegins() const; // pixels that the finger has to move for a drag
    void Move();
    void Drag();
    void End();
    void EndBox();
    void EndTouch();
    bool IsOnSoughtFoe() const; // whether the finger is on the enemy whom the tutorial marks
    bool IsBoxTaught() const { return boxTaughtBy && boxTaughtBy->isActive(); }
    Object* Touched(const Camera& camera, Vector2 finger) const;
    Pick Goal() const;
};

} // namespace game
