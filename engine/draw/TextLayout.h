#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Enum.h"
#include "engine/base/Vector.h"
#include "engine/draw/Font.h"
#include "engine/draw/Rect.h"

namespace engine {

ENUM(TextAlign, Left, Centre, Right);

// What happens to a text that is larger than its box.
ENUM(TextOverflow,
     Shrink,   // wraps, then shrinks until it fits
     Clamp,    // wraps; lines that do not fit are left out. With maximumLines = 1, the line ends with "…"
     Free,     // does not wrap and ignores the box
     Height,   // wraps at the width of the box and takes the height that it needs
     Shorten); // like Shrink, but a text that does not fit at 70 % of its size becomes a single line that ends with "…"

struct TextStyle {
    Ref<Font> font; // null: Font::body()
    float size = 20; // letter size, in the same unit as the width of the box
    bool bold = false;
    bool italic = false;
    TextAlign align = TextAlign::Left;
    TextOverflow overflow = TextOverflow::Shrink;
    float letterSpacing = 0;
    float lineSpacing = 0; // additional distance between two lines, in the unit of `size`
    int maximumLines = 0; // 0: any number
    int maximumCharacters = 0;
    bool codes = true; // interprets [F1CF7F]…[-] and [url=…]…[/url]; false: for a text that a player types

    bool operator==(const TextStyle&) const = default;
};

// Breaks a text into lines and measures it. Works without graphics.
//
// Codes in texts: [RRGGBB] or [RRGGBBAA] changes the colour, [-] returns to the previous one. The alpha with which the
// text is drawn still applies. [url=payload]text[/url] is a link, see linkAt(). Brackets that are not a code are shown.
//
// Places are relative to the upper left corner of the box: x to the right, y up, so lines have negative y.
class TextLayout {
public:
    void set(std::string_view text, const TextStyle& style, Vector2 box = {}); // a width or height of 0 means no limit

    Vector2 size() const { return size_; } // without blanks at the ends of lines
    float shrunk() const { return shrunk_; } // actual / wanted letter size: 1, or less if the text had to shrink
    bool isCut() const { return cut_; } // characters or lines were left out
    const std::u32string& shown() const { return shown_; } // the text without codes, as it is laid out

    // Returns the payload of the link at a place, or an empty text.
    std::string_view linkAt(Vector2 place) const;

    // The caret of a text field stands before a character. Characters are counted from 0 in shown().
    Vector2 caret(int character) const; // lower end of the caret
    int characterAt(Vector2 place) const; // the character whose caret is nearest
    float lineHeight() const { return lineHeight_; }

    struct Line {
        float top, left, width;
        int from, to; // indices of the line's characters in shown(), without `to` itself
    };
    const std::vector<Line>& lines() const { return lines_; }

    struct Glyph {
        Face* face;
        uint32_t glyph;
        Vector2 place; // origin of the glyph, on the base line
        uint32_t color; // 0xRRGGBBAA from a colour code in the text, or NoColor
        int line, character;
        bool square; // true for characters that are about as wide as high, such as Chinese ones
    };
    static constexpr uint32_t NoColor = 1;
    const std::vector<Glyph>& glyphs() const { return glyphs_; }
    float fontSize() const { return fontSize_; } // after shrinking
    bool isBold() const { return bold; }
    bool isItalic() const { return italic; }

private:
    friend struct Typesetter;
    struct Link {
        int from, to;
        std::string payload;
    };

    Vector2 size_;
    float shrunk_ = 1, lineHeight_ = 0, fontSize_ = 0;
    bool cut_ = false, bold = false, italic = false;
    std::u32string shown_;
    std::vector<float> edges; // two for each character: the x where it begins, and where it ends
    std::vector<Glyph> glyphs_;
    std::vector<Line> lines_;
    std::vector<Link> links;
};

} // namespace engine
