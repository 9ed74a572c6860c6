#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Camera;
class Widget;
} // namespace engine

namespace game {

// Keeps what a camera looks at in the middle of the free part of a screen, between two widgets. The camera's whole
// picture is shifted, so the background moves together with the characters. If the free part changes, the picture
// glides to its new position. If `frame` is set, the camera also zooms until the characters fit into that widget.
//
//     [HeroScreen] : Panel : FreeView left=Values right=Heroes
class FreeView : public Component {
public:
    Ref<Widget> left, right; // null: the edge of the screen
    Ref<Camera> camera; // null: the main camera
    Ref<Object> subject; // kept in the middle; null: whatever is in the middle of the camera's picture
    Ref<Widget> frame; // the subject's characters are zoomed to the height of this widget; null: no zoom

    void onLateFrame() override;
    void onDisabled() override; // undoes shift and zoom

private:
    void Release();
    void Fit(Camera& camera, float freeWidth); // freeWidth: share of the screen's width

    Ref<Camera> moved;
    float shift = 0; // horizontal, as in Camera::shift
    float zoom = 1, lift = 0; // lift: vertical, as in Camera::shift
    float usualField = 0, zoomedField = 0; // degrees of the camera's field of view without and with the zoom
};

} // namespace game
