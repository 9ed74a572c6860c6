#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Sprite;
class TextureWidget;
} // namespace engine

namespace game {

// Darkens the screen, except for a hole where the widget TargetSpr lies. The shader of this object's picture gets the
// hole as "_Rect": left edge, lower edge, width and height in pixels.
class TutorialRect : public Component {
public:
    Ref<Sprite> TargetSpr;

    void onCreated() override;
    void onLateFrame() override; // runs late, since the widget may still move in onFrame()

private:
    Ref<TextureWidget> myTex;
};

} // namespace game
