#pragma once

#include <optional>

#include "client/Game.h"
#include "engine/base/Vector.h"
#include "engine/core/Object.h"
#include "engine/draw/Rect.h"

namespace engine {
class Camera;
class Panel;
class Widget;
} // namespace engine

namespace game {

// Shows how to drag one unit onto another: an arrow between them, and a hand that moves along the arrow again and
// again. After InitializeBox(), it shows how to send all heroes at once instead: the hand draws a box around the
// heroes, and touches their target.
class TutorialDragTarget : public Component {
public:
    Ref<Panel> dragHandPanel, boxPanel; // children of the UI's root while they are shown
    Ref<Widget> box;
    float DragHandSpeed = 1; // seconds that the hand needs from the hero to the goal
    float DragHandT = 0; // real seconds since the hand has begun its movement
    Vector3 sourcePos, targetPos;
    Ref<Object> dragSource, dragTarget;

    void Initialize(Object& source, Object& target);
    void Initialize(Object& source, Vector3 target);
    void InitializeBox(Object* target); // null: the heroes are sent to the free place `targetPos`
    bool HasBox() const { return hasBox; }
    bool IsAnswered() const; // the player has sent somebody to the target
    void Repeat() { DragHandT = 0; }
    std::optional<Rect> ShownBox() const; // in pixels; empty: there are no heroes
    Vector2 BeginOf(const Rect& box) const; // the corner where the hand begins to draw the box
    void SetDestroy();
    void onFrame() override;

private:
    void MoveHand(const Camera& world, const Camera& screen);
    void DrawBox(const Camera& world, const Camera& screen);
    Vector2 Goal(const Camera& world) const; // the point that the hand touches after drawing the box, in pixels
    bool bInitialize = false, hasBox = false;
    Vector2 begin; // the corner where the hand has begun to draw: x is 1 at the right, y is 1 at the top, otherwise 0
    Ref<Object> boxTarget;
    float shownAt = 0; // battle time at which the box appeared
};

} // namespace game
