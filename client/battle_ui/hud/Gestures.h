#pragma once

#include "client/battle_ui/hud/Pointing.h"

namespace game {

// Follows the finger on the battlefield, from the touch until the player lifts it, and finds out what he wants. He
// drags a hero to a goal, or draws a box around several heroes. These then wait for one order together: a touch on the
// goal, or a drag. UIBattleHUD shows this and gives the orders; its UpdateCameraInput draws the box and turns the
// camera.
class Gestures {
public:
    // Screen units that the finger has to move until it draws a box. In a touch without a drag, it moves less.
    static constexpr float boxBegins = 24;

    Gestures(UIBattleHUD& hud, const Pointing& pointing) : hud(hud), pointing(pointing) {}

    void Update(); // called in each frame in which the player can give orders
    // Called when the finger has gone down at this point, in pixels. A drag that has closed the choice of a skill's
    // target becomes a gesture afterwards, and the finger may have moved on since.
    void Begin(Vector2 finger);
    void LetGo() { state = State::Touch; } // the picked hero doesn't follow the finger any more

    void TeachBox(Object& sign) { boxTaughtBy = sign; } // while this sign is shown, each drag draws a box

private:
    enum class State {
        Touch, // the finger has hardly moved, or draws a box. Also while no finger is down
        // The finger has hardly moved, and is on the LeaveSign: when it is lifted, all heroes leave the places that
        // enemies are about to strike.
        Sign,
        Drag // the finger shows the picked hero, or the group, where to go or whom to attack
    };

    UIBattleHUD& hud;
    const Pointing& pointing;
    State state{};
    bool isForGroup = false; // the player has touched the goal of a waiting group directly
    // The finger went down beside the heroes, not right on one: a drag around several heroes turns into a box.
    bool mayBecomeBox = false;
    bool isFromHero = false; // the finger went down on a hero, while the tutorial asks for a box
    Ref<Object> boxTaughtBy; // see TeachBox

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
