#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Camera;
class Widget;
} // namespace engine

namespace game {

// Shows what a camera looks at in the middle of the free part of a screen, between two widgets, at any width. The picture
// of the place moves as a whole, so that an arch stays behind the hero. When the free part changes, it glides there. With a
// frame, the camera also zooms until the figures fit into it.
//
//     [HeroScreen] : Panel : FreeView left=Values right=Heroes
class FreeView : public Component {
public:
    Ref<Widget> left, right; // null: the edge of the screen
    Ref<Camera> camera; // null: the main camera
    Ref<Object> subject; // stands in the middle; null: the middle of the camera's picture
    Ref<Widget> frame; // as tall as the figures below the subject shall be, if they have room; null: any height

    void onLateFrame() override;
    void onDisabled() override; // moves the picture back

private:
    void Release();
    void Fit(Camera& camera, float freeWidth); // freeWidth: a share of the picture

    Ref<Camera> moved;
    float shift = 0; // of its picture
    float zoom = 1, lift = 0; // of its picture, so that it fits the frame
    float wide = 0, narrowed = 0; // its field of view before and after that
};

} // namespace game
