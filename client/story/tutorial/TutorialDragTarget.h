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

// Shows how to drag one unit onto another: an arrow between them, and a hand that moves along it again and again. Or how to
// send all heroes at once: then the hand draws a box around them, and touches their target.
class TutorialDragTarget : public Component {
public:
    Ref<Panel> dragHandPanel, boxPanel; // move to the screen's root while they are shown
    Ref<Widget> box;
    float DragHandSpeed = 1; // seconds for the whole way
    float DragHandT = 0; // seconds, in real time
    Vector3 sourcePos, targetPos;
    Ref<Object> dragSource, dragTarget;

    void Initialize(Object& source, Object& target);
    void Initialize(Object& source, Vector3 target);
    void InitializeBox(Object* target); // null: the free place that it leads to
    bool HasBox() const { return hasBox; }
    bool IsAnswered() const; // somebody was sent to its target
    void Repeat() { DragHandT = 0; }
    std::optional<Rect> ShownBox() const; // in pixels; empty: there is no hero for it
    Vector2 BeginOf(const Rect& box) const; // the corner in which the hand begins
    void SetDestroy();
    void onFrame() override;

private:
    void MoveHand(const Camera& world, const Camera& screen);
    void DrawBox(const Camera& world, const Camera& screen);
    Vector2 Goal(const Camera& world) const; // of the touch after the box, in pixels
    bool bInitialize = false, hasBox = false;
    Vector2 begin; // of the box, as long as the hand draws it: in each direction 0 or 1
    Ref<Object> boxTarget;
    float shownAt = 0; // battle time
};

} // namespace game
