#pragma once

#include "engine/draw/TextLayout.h"
#include "engine/widgets/Widget.h"

namespace engine {

// A text. Without width and height it takes the room that it needs; with a width alone it breaks into lines;
// with both it gets smaller until it fits. The pivot also says where the text stands in a larger box.
//
// Codes: [RRGGBB]...[-] colours a part, [url=payload]...[/url] marks a link.
class Label : public Widget {
public:
    std::string text;
    Ref<Font> font; // none: the one for reading
    float size = 24;
    bool bold = false, italic = false;
    std::optional<TextAlign> align; // none: as the pivot says
    TextOverflow overflow = TextOverflow::Shrink;
    float letterSpacing = 0, lineSpacing = 0;
    int maximumLines = 0, maximumCharacters = 0;
    bool codes = true;

    std::optional<Color> lowerColor; // a gradient on each line, from color to this
    TextEffect effect = TextEffect::None;
    Color effectColor{0, 0, 0, 0.6f};
    Vector2 effectDistance{1.5f, 1.5f};

    Vector2 printedSize() const;
    std::string linkAt(Vector3 worldPoint) const; // the payload of the link there, or ""

    const TextLayout& layout() const; // up to date with all that was written
    Vector2 textCorner() const;       // where the layout's upper left corner lies, in units of its object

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
