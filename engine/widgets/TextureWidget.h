#pragma once

#include "engine/draw/Texture.h"
#include "engine/widgets/Widget.h"

namespace engine {

// A picture of its own: a face, an event, something that a camera has drawn. Without a texture it shows
// nothing. Without width and height it is as large as the picture; with one of them the other follows.
class TextureWidget : public Widget {
public:
    Ref<Texture> texture;
    Vector4 uv{0, 0, 1, 1}; // x, y, width, height of the part that is shown, from the lower left corner
    Ref<Material> material; // none: the ordinary way
    SpriteKind kind = SpriteKind::Simple;
    SpriteFlip flip = SpriteFlip::Nothing;
    float fill = 1; // 0..1, with SpriteKind::Filled
    FillDirection direction = FillDirection::Horizontal;

    void paint(Brush& brush, const Rect& where, Color color) override;
    Vector2 contentSize() const override;
};

} // namespace engine
