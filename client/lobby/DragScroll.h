#pragma once

#include "client/Game.h"
#include "engine/base/Vector.h"
#include "engine/core/Component.h"

namespace engine {
class Camera;
}

namespace game {

// Lets the player move the orthographic camera on its object: a drag pushes it sideways, a pinch or the wheel zooms. The
// view stays within limits.
class DragScroll : public Component {
public:
    float moveSliding = 0.7f; // share of the push that remains after a frame
    float dragMoveSpeed = 20;
    bool springMode = false; // a drag may lead beyond the limits, more slowly
    // Of what the view shows, counted from the object to which the camera belongs.
    float limited_Left = -1, limited_Up = 1, limited_Right = 1, limited_Down = -1;
    float maxCameraSize = 2, minCameraSize = 1;
    float zoomSliding = 0.3f;
    float wheelZoom = 0.1f; // for each step of the wheel away from the player; below 0 it brings the map closer

    void onStarted() override;
    void onFrame() override;

protected:
    virtual void UpdatePinchMove();
    bool Dragged = false; // the present drag, or the last one, has moved the pointer

private:
    static Vector2 getMousePosition();
    static bool getMouseButton();
    void DragMove();
    void PicnhZoom();
    void Move();

    Ref<Camera> myCam;
    float push = 0; // in each frame
    float zoomed = 0;
    bool bDragMode = false, bRealDragMode = false; // pressed; and moved far enough
    bool bPinchZoom = false;
    Vector2 lastMousePosition, DragStartMousePosition;
    float lastDistance = 0; // between two fingers
};

} // namespace game
