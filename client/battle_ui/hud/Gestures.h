#pragma once

#include "client/battle_ui/hud/Pointing.h"

namespace game {

// Follows the finger on the battlefield, from the touch until the player lifts it, and finds out what he wants. He
// drags a hero to a goal, or draws a box around several heroes. These then wait for one order together: a touch on the
// goal, or a drag. UIBattleHUD shows this and gives the orders; its UpdateCameraInput draws the box and turns the
// camera.
class Gestures {
public:
    static constexpr float boxBegins = 24; // screen units that the finger has to move: in a mere touch, it moves less

    explicit Gestures(UIBattleHUD& hud) : hud(hud) {}

    void Update(); // called in each frame in which the player can give orders
    void LetGo() { state = State::Touch; } // the picked hero doesn't follow the finger any more
    float DragBegins() const; // pixels that the finger has to move for a drag

    void TeachBox(Object& sign) { boxTaughtBy = sign; } // while this sign is shown, each drag draws a box

private:
    enum class State {
        Touch, // the finger has hardly moved, or draws a box. Also while no finger is down
        Sign, // it has hardly moved, and is on the LeaveSign: all heroes will leave the places that are struck
        Drag // it shows the picked hero, or the group, where to go or whom to attack
    };

    UIBattleHUD& hud;
    State state{};
    // How the touch has begun
    bool isForGroup = false; // right on the goal of a waiting group
    bool mayBecomeBox = false; // not right on a hero: a drag around several heroes turns into a box
    bool isFromHero = false; // on a hero, while the tutorial asks for a box
    Ref<Object> boxTaughtBy; // see TeachBox

    void Begin();
    void PickHero(const Camera& camera, PlayerController* hero);
    void BeginOrder(const Camera& camera, Object* foe);
    void Move();
    void Drag();
    void End();
    void EndBox();
    void EndTouch();
    bool IsOnSoughtFoe() const; // whether the finger is on the enemy whom the tutorial marks
    bool IsBoxTaught() const { return boxTaughtBy && boxTaughtBy->isActive(); }
    Object* Touched(const Camera& camera) const;
    Pick Goal() const;
};

} // namespace game
