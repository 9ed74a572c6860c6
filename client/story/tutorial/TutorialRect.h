#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Sprite;
class TextureWidget;
} // namespace engine

namespace game {

// Leaves a hole in its dark picture where the widget TargetSpr lies. The picture's shader gets the hole as "_Rect":
// left, lower, width and height in pixels.
class TutorialRect : public Component {
public:
    Ref<Sprite> TargetSpr;

    void onCreated() override;
    void onLateFrame() override; // by then, the widget has its place in this frame

private:
    Ref<TextureWidget> myTex;
};

} // namespace game
