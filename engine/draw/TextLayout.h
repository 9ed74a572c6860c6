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

// What happens to a text that needs more room than its box has.
ENUM(TextOverflow,
     Shrink,   // it wraps, then gets smaller until it fits
     Clamp,    // it wraps; lines that do not fit are left out
     Free,     // it never wraps, the box does not matter
     Height);  // it wraps at the box's width and takes the height that it needs

struct TextStyle {
    Ref<Font> font; // none: Font::body()
    float size = 20; // of the letters, in units of the box
    bool bold = false;
    bool italic = false;
    TextAlign align = TextAlign::Left;
    TextOverflow overflow = TextOverflow::Shrink;
    float letterSpacing = 0;
    float lineSpacing = 0; // added to the font's own
    int maximumLines = 0;  // 0: any number
    int maximumCharacters = 0;
    bool codes = true;     // [F1CF7F]…[-] and [url=…]…[/url] are read, not shown

    bool operator==(const TextStyle&) const = default;
};

// A text in lines, measured and ready to be drawn. It needs no graphics.
//
// Codes in texts: [RRGGBB] or [RRGGBBAA] changes the colour from there on, [-] goes back to the one before; they tint
// with the label's alpha. [url=payload]text[/url] marks a part that can be asked for. What is no code is shown as it
// stands.
//
// Places count from the upper left corner of the box: x to the right, y up, so lines run to negative y.
class TextLayout {
public:
    void set(std::string_view text, const TextStyle& style, Vector2 box = {}); // 0: no limit on that side

    Vector2 size() const { return size_; } // printed, without blanks at the ends of lines
    float shrunk() const { return shrunk_; } // 1, or less when it had to get smaller
    bool isCut() const { return cut_; }      // characters or lines were left out
    const std::u32string& shown() const { return shown_; } // without codes

    // The payload of the link at a place, or "".
    std::string_view linkAt(Vector2 place) const;

    // For text input: the caret stands before its character, counted from 0 in shown().
    Vector2 caret(int character) const;   // where it starts on the line's lower edge
    int characterAt(Vector2 place) const; // whose caret is nearest
    float lineHeight() const { return lineHeight_; }

    struct Line {
        float top, left, width;
        int from, to; // characters
    };
    const std::vector<Line>& lines() const { return lines_; }

    // For whoever draws it.
    struct Glyph {
        Face* face;
        uint32_t glyph;
        Vector2 place; // of its origin on the base line
        uint32_t color; // 0xRRGGBBAA from a code, or NoColor
        int line;
        bool square; // a letter as wide as high: these stand in step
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
    std::vector<float> starts; // x of each character on its line, and of what follows the last
    std::vector<Glyph> glyphs_;
    std::vector<Line> lines_;
    std::vector<Link> links;
};

} // namespace engine
