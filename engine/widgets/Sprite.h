#pragma once

#include "engine/draw/Atlas.h"
#include "engine/widgets/Widget.h"

namespace engine {

// A picture from an atlas, by name. Without width and height it has its natural size.
class Sprite : public Widget {
public:
    Ref<Atlas> atlas; // none: the theme's
    std::string name;
    std::optional<SpriteKind> kind; // none: sliced if the picture has borders, filled if fill is below 1, else simple
    SpriteFlip flip = SpriteFlip::Nothing;
    FillDirection direction = FillDirection::Horizontal;
    float fill = 1; // 0..1: gauges
    bool fillInverted = false;
    float pixelSize = 1; // units for each pixel of borders and of repeated pictures
    bool fillCentre = true;
    std::optional<Color> lowerColor; // a vertical gradient from color to this
    float upperAlpha = 1;            // of the gradient's upper end; the alpha of color fades the whole widget

    void showInstead(const std::string& name); // for a while, as a pressed button does; "": its own again

    const Atlas::Sprite* picture() const; // none when the atlas lacks it
    Vector2 naturalSize() const;          // 0 by 0 without a picture

    void paint(Brush& brush, const Rect& where, Color color) override;
    Vector2 contentSize() const override;

private:
    const Atlas::Sprite* find(const std::string& name) const;
    std::string instead;
};

} // namespace engine
