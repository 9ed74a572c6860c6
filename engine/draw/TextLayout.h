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
     Clamp,    // wraps; lines that do not fit are left out, a single one ends with "…"
     Free,     // does not wrap and ignores the box
     Height,   // wraps at the width of the box and takes the height that it needs
     Shorten); // like Shrink, but what would have to break a word becomes a single line that ends with "…"

struct TextStyle {
    Ref<Font> font; // null: Font::body()
    float size = 20; // of the letters, in units of the box
    bool bold = false;
    bool italic = false;
    TextAlign align = TextAlign::Left;
    TextOverflow overflow = TextOverflow::Shrink;
    float letterSpacing = 0;
    float lineSpacing = 0; // added to the line height of the font
    int maximumLines = 0;  // 0: any number
    int maximumCharacters = 0;
    bool codes = true;     // interprets [F1CF7F]…[-] and [url=…]…[/url]

    bool operator==(const TextStyle&) const = default;
};

// Breaks a text into lines and measures it. Works without graphics.
//
// Codes in texts: [RRGGBB] or [RRGGBBAA] changes the colour, [-] returns to the previous one; the label's alpha still
// applies. [url=payload]text[/url] is a link, see linkAt(). Brackets that are not a code are shown.
//
// Places are relative to the upper left corner of the box: x to the right, y up, so lines have negative y.
class TextLayout {
public:
    void set(std::string_view text, const TextStyle& style, Vector2 box = {}); // 0: no limit in that direction

    Vector2 size() const { return size_; } // without blanks at the ends of lines
    float shrunk() const { return shrunk_; } // factor of the letter size: 1, or less if it had to shrink
    bool isCut() const { return cut_; }      // characters or lines were left out
    const std::u32string& shown() const { return shown_; } // without codes

    // The payload of the link at a place; empty if there is none.
    std::string_view linkAt(Vector2 place) const;

    // For text input. The caret stands before a character, counted from 0 in shown().
    Vector2 caret(int character) const;   // its lower end
    int characterAt(Vector2 place) const; // the one with the nearest caret
    float lineHeight() const { return lineHeight_; }

    struct Line {
        float top, left, width;
        int from, to; // characters
    };
    const std::vector<Line>& lines() const { return lines_; }

    // For drawing.
    struct Glyph {
        Face* face;
        uint32_t glyph;
        Vector2 place; // of its origin, on the base line
        uint32_t color; // 0xRRGGBBAA from a code, or NoColor
        int line, character;
        bool square; // an ideograph: these keep equal distances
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
    std::vector<float> starts; // x where each character begins and ends; see caret()
    std::vector<Glyph> glyphs_;
    std::vector<Line> lines_;
    std::vector<Link> links;
};

} // namespace engine
