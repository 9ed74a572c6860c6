#pragma once

#include "engine/draw/Brush.h"
#include "engine/draw/TextLayout.h"
#include "engine/widgets/Widget.h"

namespace engine {

// A text. Without width and height, the label is as large as its text. With a width only, the text is broken into
// lines; with both, it shrinks until it fits. The pivot also aligns the text within a label that is larger.
//
// Codes in the text: [RRGGBB]...[-] colours a part, [url=payload]...[/url] marks a link.
class Label : public Widget {
public:
    std::string text;
    Ref<Font> font; // null: the body font
    float size = 24;
    bool bold = false, italic = false;
    std::optional<TextAlign> align; // unset: follows the pivot
    TextOverflow overflow = TextOverflow::Shrink;
    float letterSpacing = 0, lineSpacing = 0;
    int maximumLines = 0, maximumCharacters = 0;
    bool codes = true;
    // How many characters are drawn, from 0 to layout().shown().size(); -1: all. For a text that appears letter by
    // letter: the whole text is laid out from the beginning, so no word jumps to the next line.
    int typed = -1;

    std::optional<Color> lowerColor; // set: each line has a gradient from `color` to this colour
    TextEffect effect = TextEffect::None;
    Color effectColor{0, 0, 0, 0.6f};
    Vector2 effectDistance{1.5f, 1.5f};

    Vector2 printedSize() const;
    std::string linkAt(Vector3 worldPoint) const; // the payload of the link at that point, or ""

    const TextLayout& layout() const; // up to date with all fields
    Vector2 textCorner() const; // upper left corner of the text, in the object's local space

    void paint(Brush& brush, const Rect& where, Color color) override;
    Vector2 contentSize() const override { return printedSize(); }

private:
    mutable TextLayout layout_;
    mutable std::string laidText;
    mutable TextStyle laidStyle;
    mutable Vector2 laidBox;
    mutable uint32_t laidFonts = 0;
};

} // namespace engine
