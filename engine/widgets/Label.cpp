#include "engine/widgets/Label.h"

#include <cmath>

namespace engine {

const TextLayout& Label::layout() const {
    TextAlign side = align.value_or(static_cast<TextAlign>(static_cast<int>(pivot) % 3));
    TextStyle style{font,     size,          bold,        italic,       side,
                    overflow, letterSpacing, lineSpacing, maximumLines, maximumCharacters,
                    codes};
    Vector2 box{static_cast<float>(width), static_cast<float>(height)};
    if (text == laidText && style == laidStyle && box == laidBox && laidFonts == Font::changes()) return layout_;
    layout_.set(text, style, box);
    laidText = text;
    laidStyle = style;
    laidBox = box;
    laidFonts = Font::changes();
    return layout_;
}

Vector2 Label::printedSize() const {
    Vector2 size = layout().size();
    return {std::ceil(size.x), std::ceil(size.y)};
}

Vector2 Label::textCorner() const {
    Rect box = rect();
    // With a fixed width, the layout has aligned the lines already. Without a fixed width, the label can be wider than
    // its text because of minimumWidth: then the text is aligned here.
    float room = width > 0 ? 0 : (box.width - layout().size().x) * pivotShare(pivot).x;
    return {box.x + room, box.top() - (box.height - layout().size().y) * (1 - pivotShare(pivot).y)};
}

void Label::paint(Brush& brush, const Rect&, Color tinted) {
    TextLook look{tinted, {}, effect, effectColor, effectDistance, typed};
    if (lowerColor) look.lowerColor = *lowerColor * tint;
    brush.text(layout(), textCorner(), look);
}

std::string Label::linkAt(Vector3 worldPoint) const {
    Vector2 place = transform().toLocal(worldPoint).xy() - textCorner();
    return std::string(layout().linkAt(place));
}

REGISTER(Label, Widget) {
    FIELDS(text, font, size, bold, italic, align, overflow, letterSpacing, lineSpacing, maximumLines, maximumCharacters,
           codes, typed, lowerColor, effect, effectColor, effectDistance);
}

} // namespace engine
