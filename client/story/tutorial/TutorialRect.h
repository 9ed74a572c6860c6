#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Sprite;
class TextureWidget;
} // namespace engine

namespace game {

// Tells the material of its picture where a widget lies on the screen, as "_Rect": left, lower, width and height in pixels.
class TutorialRect : public Component {
public:
    Ref<Sprite> TargetSpr;

    void onCreated() override;
    void onLateFrame() override; // the widget has found its place

private:
    Ref<TextureWidget> myTex;
};

} // namespace game
