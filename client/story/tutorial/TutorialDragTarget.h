#pragma once

#include "client/Game.h"
#include "engine/base/Vector.h"
#include "engine/core/Object.h"

namespace engine {
class Panel;
}

namespace game {

// Shows how to drag one unit onto another: an arrow between them, and a hand that moves along it again and again.
class TutorialDragTarget : public Component {
public:
    Ref<Panel> dragHandPanel; // moves to the screen's root while it is shown
    float DragHandSpeed = 1;  // seconds for the whole way; above 1 the hand turns back earlier
    float DragHandT = 0;      // seconds, in real time
    Vector3 sourcePos, targetPos;
    Ref<Object> dragSource, dragTarget;

    void Initialize(Object& source, Object& target);
    void Initialize(Object& source, Vector3 target);
    void SetDestroy();
    void onFrame() override;

private:
    bool bInitialize = false;
};

} // namespace game
