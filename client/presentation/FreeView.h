#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Camera;
class Widget;
} // namespace engine

namespace game {

// Shifts a camera's picture so that the characters are in the middle between two widgets, such as the panels at the
// sides of a screen. If `frame` is set, the camera also zooms until the characters fit into that widget. An example
// from a screen:
//
//     [HeroScreen] : Panel : FreeView left=Values right=Heroes
class FreeView : public Component {
public:
    Ref<Widget> left, right; // null: the edge of the screen
    Ref<Camera> camera; // null: the main camera
    Ref<Object> subject; // the object to show between `left` and `right`; null: the centre of the picture
    Ref<Widget> frame; // the subject's characters are zoomed to the height of this widget; null: no zoom

    void onLateFrame() override;
    void onDisabled() override; // undoes shift and zoom

private:
    void Release();
    void Fit(Camera& camera, float freeWidth); // freeWidth: share of the screen between `left` and `right`

    Ref<Camera> moved;
    float shift = 0;
    float zoom = 1, lift = 0;
    float usualField = 0, zoomedField = 0; // degrees of the camera's field of view without and with the zoom
};

} // namespace game
