#pragma once

#include "engine/draw/Brush.h"
#include "engine/widgets/Widget.h"

namespace engine {

// A picture from an atlas, by name. Without width and height it has the size of the picture.
class Sprite : public Widget {
public:
    Ref<Atlas> atlas; // null: the atlas "theme"
    std::string name;
    std::optional<SpriteKind> kind; // unset: Sliced if the picture has borders, else Filled if fill is below 1
    SpriteFlip flip = SpriteFlip::Nothing;
    FillDirection direction = FillDirection::Horizontal;
    float fill = 1; // 0..1, for gauges
    bool fillInverted = false;
    float pixelSize = 1; // units per pixel of borders and of tiled pictures
    bool fillCentre = true;
    std::optional<Color> lowerColor; // a vertical gradient, from color to this one
    float upperAlpha = 1;            // of the gradient's upper end; the alpha of color fades the whole widget
    float plateAlpha = 1;            // of the picture alone: what stands on it stays as it is
    PictureBlend blend = PictureBlend::Mix;

    void showInstead(const std::string& name); // overrides the name, as a pressed button does; "" ends it

    const Atlas::Sprite* picture() const; // null if the atlas has no such picture
    Vector2 naturalSize() const;          // 0 by 0 without a picture

    void paint(Brush& brush, const Rect& where, Color color) override;
    Vector2 contentSize() const override;

private:
    const Atlas::Sprite* find(const std::string& name) const;
    std::string instead;
    mutable size_t place = 0; // of the picture in its atlas, where it was last
};

} // namespace engine
