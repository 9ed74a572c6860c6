#pragma once

#include "engine/core/Scene.h"
#include "engine/draw/Brush.h"
#include "engine/draw/Material.h"
#include "engine/widgets/Widget.h"

namespace engine {

// Shows a texture: a face, an event banner, the picture of a camera.
class TextureWidget : public Widget, public Preparable {
public:
    Ref<Texture> texture;
    Vector4 uv{0, 0, 1, 1}; // the visible part: x, y, width, height from the lower left corner
    // The picture keeps its proportions in a widget of any shape: what is too wide or too high is cut off.
    bool cropped = false;
    // The point of a cropped picture that stays in the middle if possible; (0, 0) is the lower left corner.
    Vector2 focus{0.5f, 0.5f};
    Ref<Material> material; // null: the default one
    SpriteKind kind = SpriteKind::Simple;
    SpriteFlip flip = SpriteFlip::Nothing;
    float fill = 1; // 0..1, with SpriteKind::Filled
    FillDirection direction = FillDirection::Horizontal;
    PictureBlend blend = PictureBlend::Mix;

    void paint(Brush& brush, const Rect& where, Color color) override;
    Vector2 contentSize() const override;
    bool prepare() override; // decodes and uploads the texture

private:
    Vector4 seenPart(Vector2 size) const; // `uv` after cropping to a widget of this size
};

} // namespace engine
