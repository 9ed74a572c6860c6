#pragma once

#include "client/Game.h"
#include "engine/base/Vector.h"
#include "engine/core/Component.h"

namespace engine {
class Camera;
}

namespace game {

// Lets the player move the orthographic camera on the same object: a drag moves it sideways, a pinch or the mouse wheel
// zooms. The view stays within limits.
class DragScroll : public Component {
public:
    float moveSliding = 0.7f; // from 0 to 1: how long the view glides on after a drag
    float dragMoveSpeed = 20;
    bool springMode = false; // while dragged, the view may go a little beyond the limits, but more slowly
    // The view stays between these edges, in the coordinates of the parent of the camera's object.
    float limited_Left = -1, limited_Up = 1, limited_Right = 1, limited_Down = -1;
    float maxCameraSize = 2, minCameraSize = 1;
    float zoomSliding = 0.3f;
    float wheelZoom = 0.1f; // change of the camera's size for each step of the wheel

    void onStarted() override;
    void onFrame() override;

protected:
    virtual void UpdatePinchMove();
    bool Dragged = false; // the pointer has moved during the present drag; stays true until the next press

private:
    static Vector2 getMousePosition();
    static bool getMouseButton();
    void DragMove();
    void PicnhZoom();
    void Move();

    Ref<Camera> myCam;
    float movePerFrame = 0; // sideways
    float zoomPerFrame = 0;
    bool bDragMode = false; // the pointer is down
    bool bRealDragMode = false; // the pointer has moved far enough for a drag
    bool bPinchZoom = false;
    Vector2 lastMousePosition, DragStartMousePosition;
    float lastDistance = 0; // pixels between two fingers
};

} // namespace game
