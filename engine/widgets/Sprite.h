#pragma once

#include "engine/draw/Brush.h"
#include "engine/widgets/Widget.h"

namespace engine {

// A picture from an atlas, by name. Without width and height it has the size of the picture.
class Sprite : public Widget {
public:
    Ref<Atlas> atlas; // null: the atlas "theme"
    std::string name;
    std::optional<SpriteKind> kind; // unset: Sliced if the picture has borders, else Filled if fill < 1, else Simple
    SpriteFlip flip = SpriteFlip::Nothing;
    FillDirection direction = FillDirection::Horizontal;
    float fill = 1; // the visible share, from 0 to 1
    bool fillInverted = false;
    float pixelSize = 1; // units per pixel of the picture, for borders and tiles
    bool fillCentre = true;
    std::optional<Color> lowerColor; // set: a vertical gradient from `color` to this colour
    float upperAlpha = 1;            // alpha at the upper end of the gradient
    float plateAlpha = 1;            // alpha of the picture alone: children are not faded
    PictureBlend blend = PictureBlend::Mix;

    void showInstead(const std::string& name); // shows another picture; an empty name shows the usual picture again

    const Atlas::Sprite* picture() const; // null if the atlas has no such picture
    Vector2 naturalSize() const; // 0 by 0 without a picture

    void paint(Brush& brush, const Rect& where, Color color) override;
    Vector2 contentSize() const override;

private:
    const Atlas::Sprite* find(const std::string& name) const;
    std::string instead;
    mutable size_t lastIndex = 0; // index in the atlas of the picture that was found last
};

} // namespace engine
