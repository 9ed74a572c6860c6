#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Camera;
class Widget;
} // namespace engine

namespace game {

// Shows what a camera looks at in the middle of the free part of a screen, between two widgets, at any width. The picture
// of the place moves as a whole, so that an arch stays behind the hero. When the free part changes, it glides there.
//
//     [HeroScreen] : Panel : FreeView left=Values right=Heroes
class FreeView : public Component {
public:
    Ref<Widget> left, right; // null: the edge of the screen
    Ref<Camera> camera; // null: the main camera
    Ref<Object> subject; // stands in the middle; null: the middle of the camera's picture

    void onLateFrame() override;
    void onDisabled() override; // moves the picture back

private:
    Ref<Camera> moved;
    float shift = 0; // of its picture
};

} // namespace game
