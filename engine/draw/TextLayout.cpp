#include "engine/draw/TextLayout.h"

#include <fribidi/fribidi.h>
#include <hb.h>

#include <algorithm>
#include <cmath>
#include <numeric>
#include <set>

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/draw/Face.h"
#include "engine/draw/PlainText.h"

namespace engine {
namespace {

constexpr float LineHeight = 1.2f; // in multiples of the letter size
constexpr float BaseLine = 0.96f;  // from the upper edge of a line to its base line, in multiples of the letter size
constexpr float Margin = 0.2f;     // a text may be higher than its box by this share of the letter size
constexpr float SmallestUnbroken = 0.7f; // a text shrinks to this share of its size before words are broken
constexpr float SmallestShare = 0.4f; // a text never shrinks below this share of its size, even if it exceeds its box
constexpr float SmallestSize = 0.001f; // smallest letter size; tiny because texts in the world are measured in metres

bool isBlank(char32_t c) { return c == ' ' || c == '\t' || c == 0x3000; }
bool isWide(char32_t c) { // Chinese and Japanese characters and marks, which are written without blanks between words
    return (c >= 0x2E80 && c <= 0x312F) || (c >= 0x31A0 && c <= 0x9FFF) || (c >= 0xF900 && c <= 0xFAFF) ||
           (c >= 0xFF00 && c <= 0xFFEF) || (c >= 0x20000 && c <= 0x3FFFF);
}
bool isJoined(char32_t c) { // combines with the previous character
    return (c >= 0x300 && c <= 0x36F) || (c >= 0x591 && c <= 0x5C7) || (c >= 0x64B && c <= 0x65F) || c == 0x200D ||
           (c >= 0xFE00 && c <= 0xFE0F) || c == 0x3099 || c == 0x309A;
}
bool isHidden(char32_t c) { // invisible characters, for which no font is needed
    switch (hb_unicode_general_category(hb_unicode_funcs_get_default(), c)) {
        case HB_UNICODE_GENERAL_CATEGORY_CONTROL:
        case HB_UNICODE_GENERAL_CATEGORY_FORMAT:
        case HB_UNICODE_GENERAL_CATEGORY_LINE_SEPARATOR:
        case HB_UNICODE_GENERAL_CATEGORY_PARAGRAPH_SEPARATOR:
        case HB_UNICODE_GENERAL_CATEGORY_SPACE_SEPARATOR: return true;
        // The four codes are Korean filler characters, which show nothing.
        default: return isJoined(c) || c == 0x115F || c == 0x1160 || c == 0x3164 || c == 0xFFA0;
    }
}
bool runsLeft(char32_t c) { // Hebrew, Arabic and other letters that are written from right to left
    return c >= 0x590 && (c <= 0x8FF || (c >= 0xFB1D && c <= 0xFDFF) || (c >= 0xFE70 && c <= 0xFEFE) ||
                          (c >= 0x10800 && c <= 0x10FFF) || (c >= 0x1E800 && c <= 0x1EFFF));
}
// Unicode marks around a part of a text. They give the part a direction of its own, that of its first letter.
constexpr char32_t BeginPart = 0x2068, EndPart = 0x2069;
bool changesDirection(char32_t c) { return (c >= 0x202A && c <= 0x202E) || (c >= 0x2066 && c <= EndPart); }
bool mayNotBegin(char32_t c) { // a line must not begin with these
    return std::u32string_view(
               U"!%),.:;?]}"
               U"¢°’”‰′″℃、。々〉》」』】〕〗〟ぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ・ーヽヾゝゞ！％），．：；？"
               U"］｝～…‥·")
               .find(c) != std::u32string_view::npos;
}
bool mayNotEnd(char32_t c) {
    return std::u32string_view(U"$([{£¥‘“〈《「『【〔〖〝（［｛＄￥").find(c) != std::u32string_view::npos;
}
bool isDigit(char32_t c) { return (c >= '0' && c <= '9') || (c >= U'０' && c <= U'９'); }
bool mayBreak(char32_t before, char32_t after) {
    if (isDigit(before) && isWide(after) && !mayNotEnd(after)) return false; // "3人" (three people) stays together
    if (isBlank(after) || mayNotBegin(after) || mayNotEnd(before) || isJoined(after)) return false;
    return isBlank(before) || before == '-' || before == 0x200B || isWide(before) || isWide(after);
}

bool isLetter(char32_t c) {
    const hb_unicode_general_category_t kind = hb_unicode_general_category(hb_unicode_funcs_get_default(), c);
    return kind >= HB_UNICODE_GENERAL_CATEGORY_LOWERCASE_LETTER && kind <= HB_UNICODE_GENERAL_CATEGORY_UPPERCASE_LETTER;
}

// Whether a line break before this index would separate a number from its word, as in "Attack +8%".
bool belongTogether(std::u32string_view text, size_t index) {
    // Returns the character at an index, or a line break if the index is outside of the text. An index below 0 wraps
    // round to a huge one, so it is outside, too.
    const auto at = [&](size_t i) { return i < text.size() ? text[i] : U'\n'; };
    const bool followsBlank = isBlank(at(index - 1));
    if (isLetter(at(index - 1)) || (followsBlank && at(index) == '+' && isLetter(at(index - 2)))) {
        // Maximum number of letters that stay together with the plus. Without this limit, a whole Chinese sentence
        // would stay together, since it has no blanks.
        constexpr size_t longest = 6;
        size_t end = index;
        while (isLetter(at(end)) && end - index < longest) end++;
        if (end > index && isBlank(at(end))) end++;
        return at(end) == '+' && isDigit(at(end + 1)); // keeps "Attack +8%" and "攻击力+8%" together
    }
    if (!followsBlank) return false;
    if (at(index - 2) == '+') return true; // keeps "+ 3" together
    const char32_t before = at(index - 3);
    // Korean numbers from one to four stay with the word that they count, as in "한 명" (one person).
    return std::u32string_view(U"한두세네").find(at(index - 2)) != std::u32string_view::npos &&
           (isBlank(before) || before == '\n');
}

// Whether a line reads well if it ends before this index. In Chinese and Japanese, it does only after a punctuation
// mark; in other languages, after all words except those that belong to the next word, such as "the".
bool endsPhrase(std::u32string_view text, size_t index) {
    const char32_t last = text[index - 1];
    if (isWide(last)) return std::u32string_view(U"、。，！？：；").find(last) != std::u32string_view::npos;
    size_t end = index;
    while (end > 0 && isBlank(text[end - 1])) end--;
    size_t begin = end;
    while (begin > 0 && isLetter(text[begin - 1])) begin--;
    static constexpr std::u32string_view leading[] = {U"I", U"a", U"A", U"an", U"the", U"The", U"of", U"to", U"and"};
    return std::ranges::find(leading, text.substr(begin, end - begin)) == std::end(leading);
}

int hexValue(char c) {
    return c >= '0' && c <= '9' ? c - '0' : (c | 32) >= 'a' && (c | 32) <= 'f' ? (c | 32) - 'a' + 10 : -1;
}

// Reads the colour code at the start of a text, "[RRGGBB]" or "[RRGGBBAA]". Returns its length, or 0 if there is none.
size_t readColor(std::string_view text, uint32_t& color) {
    uint32_t value = 0;
    for (size_t i = 1; i < text.size() && i <= 9; i++) {
        if (text[i] == ']' && (i == 7 || i == 9)) {
            color = i == 7 ? value << 8 | 0xFF : value;
            if (color == TextLayout::NoColor) color = 0;
            return i + 1;
        }
        int digit = hexValue(text[i]);
        if (digit < 0) return 0;
        value = value << 4 | static_cast<uint32_t>(digit);
    }
    return 0;
}

// Returns the length of "[url=payload]" at the start of a text, or 0 if there is none.
size_t linkLength(std::string_view text) {
    constexpr size_t longest = 1000;
    if (!text.starts_with("[url=")) return 0;
    return text.substr(0, longest).find(']') + 1;
}

// Returns the length of the colour or link code at the start of a text, or 0 if there is none.
size_t codeLength(std::string_view text) {
    for (std::string_view code : {"[-]", "[/url]"})
        if (text.starts_with(code)) return code.size();
    uint32_t color = 0;
    return text.starts_with('[') ? std::max(readColor(text, color), linkLength(text)) : 0;
}

} // namespace

static bool hasCodes(std::string_view text) {
    for (; !text.empty(); text.remove_prefix(1))
        if (codeLength(text) > 0) return true;
    return false;
}

static bool isSeen(char32_t character) {
    if (isHidden(character)) return false;
    for (const Face* face : Font::body().faces()) {
        hb_glyph_extents_t box{};
        const uint32_t glyph = face->glyph(character);
        if (glyph != 0) return hb_font_get_glyph_extents(face->shaping, glyph, &box) && box.width != 0;
    }
    return false;
}
bool isName(std::string_view text) { return !hasCodes(text) && std::ranges::any_of(toCodePoints(text), isSeen); }

// Keeps a text that runs from right to left, such as a Hebrew name, from changing the order of the words around it, by
// putting Unicode marks around each of its lines. Marks that the text had before are removed.
static std::string withOwnDirection(std::string plain) {
    std::u32string text = toCodePoints(plain);
    const bool turns = std::ranges::any_of(text, runsLeft);
    if (std::erase_if(text, changesDirection) == 0 && !turns) return plain;
    if (!turns) return fromCodePoints(text);
    for (size_t end = text.find('\n'); end != text.npos; end = text.find('\n', end + 3))
        text.replace(end, 1, {EndPart, '\n', BeginPart});
    return fromCodePoints(BeginPart + text + EndPart);
}

std::string linesWithoutCodes(std::string_view text) {
    std::string plain;
    while (!text.empty()) {
        size_t length = codeLength(text);
        if (length == 0) {
            plain += text[0];
            // An invisible character follows each remaining bracket. Otherwise the bracket could form a code with the
            // characters after it, also in a text into which this text is inserted.
            if (text[0] == '[') plain += "\u200C";
            length = 1;
        }
        text.remove_prefix(length);
    }
    return withOwnDirection(std::move(plain));
}

static std::string onOneLine(std::string_view text) {
    std::string line;
    for (const char c : text) {
        const bool isBreak = c == '\n' || c == '\r' || c == '\t' || c == '\v' || c == '\f';
        if (!isBreak) line += c;
        else if (!line.empty() && line.back() != ' ') line += ' ';
    }
    return line;
}

std::string withoutCodes(std::string_view text) { return linesWithoutCodes(onOneLine(text)); }

// Does the work of TextLayout::set. Turns the text into glyphs once, independent of the letter size, then breaks it
// into lines for each letter size that it tries.
struct Typesetter {
    TextLayout& out;
    const TextStyle& style;
    Vector2 box;

    struct Piece {
        Face* face;
        uint32_t glyph;
        int character;
        float x, y; // offset from the pen, in em
        float advance;
    };
    std::vector<Piece> pieces; // glyphs, sorted by `character`
    std::vector<uint32_t> colors; // one for each character
    std::vector<float> widths; // one for each character, in em
    std::vector<bool> breaks; // whether a line may end before each character
    bool torn = false; // the last breakLines() had to break a word
    bool isShortened = false; // the text has become a single line that ends with "…"

    // The directions of the characters: those with an odd level run from right to left. Empty if all run from left to
    // right.
    std::vector<FriBidiLevel> levels;
    std::vector<FriBidiCharType> kinds;
    FriBidiParType base = FRIBIDI_PAR_LTR;

    void read(std::string_view text) {
        std::vector<uint32_t> stack{TextLayout::NoColor};
        std::vector<TextLayout::Link> open;
        auto count = [&] { return static_cast<int>(out.shown_.size()); };
        while (!text.empty()) {
            if (style.codes && text[0] == '[') {
                uint32_t color = 0;
                size_t length = readColor(text, color);
                if (length > 0) {
                    stack.push_back(color);
                } else if (text.starts_with("[-]")) {
                    if (stack.size() > 1) stack.pop_back();
                    length = 3;
                } else if ((length = linkLength(text)) > 0) {
                    open.push_back({count(), count(), std::string(text.substr(5, length - 6))});
                } else if (text.starts_with("[/url]") && !open.empty()) {
                    open.back().to = count();
                    out.links.push_back(std::move(open.back()));
                    open.pop_back();
                    length = 6;
                }
                text.remove_prefix(length);
                if (length > 0) continue;
            }
            size_t length = 1;
            while (length < text.size() && length < 4 && (text[length] & 0xC0) == 0x80 && (text[0] & 0x80)) length++;
            std::u32string next = toCodePoints(text.substr(0, length));
            text.remove_prefix(length);
            for (char32_t c : next) {
                if (c == '\r') continue;
                if (style.maximumCharacters > 0 && count() >= style.maximumCharacters) {
                    out.cut_ = true;
                    continue;
                }
                out.shown_ += c;
                colors.push_back(stack.back());
            }
        }
        for (auto& link : open) { // links without [/url] reach to the end of the text
            link.to = count();
            out.links.push_back(std::move(link));
        }
    }

    // ---- Directions ----

    // Finds the direction of each character. The main direction is from left to right, except in texts that a player
    // types (style.codes is false): there, the first letter decides.
    void direct() {
        const std::u32string& text = out.shown_;
        if (std::ranges::none_of(text, runsLeft)) return;
        levels.resize(text.size());
        kinds.resize(text.size());
        std::vector<FriBidiBracketType> brackets(text.size());
        const auto* points = reinterpret_cast<const FriBidiChar*>(text.data());
        const auto count = static_cast<FriBidiStrIndex>(text.size());
        fribidi_get_bidi_types(points, count, kinds.data());
        fribidi_get_bracket_types(points, count, kinds.data(), brackets.data());
        if (!style.codes) base = fribidi_get_par_direction(kinds.data(), count);
        for (size_t from = 0, to = 0; from < text.size(); from = to + 1) {
            to = std::min(text.find('\n', from), text.size());
            if (fribidi_get_par_embedding_levels_ex(&kinds[from], &brackets[from],
                                                    static_cast<FriBidiStrIndex>(to - from), &base, &levels[from]) == 0)
                std::fill_n(&levels[from], to - from, 0); // out of memory: the line runs from left to right
        }
    }
    bool runsBack(size_t character) const { return !levels.empty() && levels[character] % 2 == 1; }

    // Returns the indices of a line's characters in their order on the screen, or an empty list if the whole text runs
    // from left to right.
    std::vector<FriBidiStrIndex> orderOf(const TextLayout::Line& line) {
        if (levels.empty() || line.from == line.to) return {};
        std::vector<FriBidiStrIndex> order(static_cast<size_t>(line.to - line.from));
        std::iota(order.begin(), order.end(), line.from);
        const auto from = static_cast<size_t>(line.from);
        const bool isDone = fribidi_reorder_line(0, &kinds[from], line.to - line.from, 0, base, &levels[from], nullptr,
                                                 order.data()) != 0;
        return isDone ? order : std::vector<FriBidiStrIndex>();
    }

    // ---- Characters to glyphs ----

    void shape() {
        const std::vector<Face*>& faces = (style.font ? *style.font : Font::body()).faces();
        const std::u32string& text = out.shown_;
        auto faceFor = [&](char32_t c) {
            for (Face* face : faces)
                if (face->glyph(c)) return face;
            static std::set<char32_t> told;
            if (!isHidden(c) && told.size() < 100 && told.insert(c).second)
                log::warning("No font has the character {0} ({1})", fromCodePoints({&c, 1}), static_cast<int>(c));
            return faces.front();
        };
        widths.assign(text.size(), 0);
        breaks.assign(text.size(), false);
        for (size_t i = 1; i < text.size(); i++) breaks[i] = mayBreak(text[i - 1], text[i]) && !belongTogether(text, i);
        size_t from = 0;
        while (from < text.size()) {
            if (text[from] == '\n') {
                from++;
                continue;
            }
            Face* face = faceFor(text[from]);
            size_t to = from + 1;
            // Limits the length of a run, since the time for shaping can grow with the square of this length.
            auto isLong = [&] { return to - from > 300 || (to - from > 100 && isBlank(text[to])); };
            while (to < text.size() && text[to] != '\n' && !isLong() && runsBack(to) == runsBack(from) &&
                   (isJoined(text[to]) || (isWide(text[to]) == isWide(text[from]) &&
                                           (isBlank(text[to]) ? face->glyph(' ') != 0 : faceFor(text[to]) == face))))
                to++;
            shapeRun(*face, from, to);
            from = to;
        }
    }

    void shapeRun(Face& face, size_t from, size_t to) {
        static hb_buffer_t* buffer = hb_buffer_create();
        static std::string language;
        static hb_language_t tag = HB_LANGUAGE_INVALID;
        if (language != Font::language()) {
            language = Font::language();
            bool traditional = equalsIgnoringCase(language, "ChineseTraditional");
            std::string start = lower(language.substr(0, 2));
            tag = hb_language_from_string(start == "ja"   ? "ja"
                                          : start == "ko" ? "ko"
                                          : start == "ch" ? (traditional ? "zh-Hant" : "zh-Hans")
                                                          : "en",
                                          -1);
        }
        hb_buffer_clear_contents(buffer);
        hb_buffer_add_utf32(buffer, reinterpret_cast<const uint32_t*>(out.shown_.data()),
                            static_cast<int>(out.shown_.size()), static_cast<unsigned>(from),
                            static_cast<int>(to - from));
        hb_buffer_guess_segment_properties(buffer);
        hb_buffer_set_direction(buffer, runsBack(from) ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
        hb_buffer_set_language(buffer, tag);
        hb_shape(face.shaping, buffer, nullptr, 0);
        unsigned count = 0;
        const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer, &count);
        const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, &count);
        const auto before = static_cast<std::ptrdiff_t>(pieces.size());
        float em = face.size / face.unitsPerEm;
        for (unsigned i = 0; i < count; i++) {
            int character = static_cast<int>(infos[i].cluster);
            const bool isUnknown = infos[i].codepoint == 0 && !isBlank(out.shown_[infos[i].cluster]);
            if (isUnknown) {
                addBox(character);
                continue;
            }
            float advance = static_cast<float>(places[i].x_advance) * em;
            pieces.push_back({&face, infos[i].codepoint, character, static_cast<float>(places[i].x_offset) * em,
                              static_cast<float>(places[i].y_offset) * em + face.lift, advance});
            widths[infos[i].cluster] += advance;
        }
        if (runsBack(from)) std::stable_sort(pieces.begin() + before, pieces.end(), isEarlier);
    }
    static bool isEarlier(const Piece& a, const Piece& b) { return a.character < b.character; }

    // Adds an empty box in place of a character that no font has.
    void addBox(int character) {
        const auto place = static_cast<size_t>(character);
        if (isHidden(out.shown_[place])) return;
        for (Face* face : (style.font ? *style.font : Font::body()).faces()) {
            const uint32_t box = face->glyph(U'▯');
            if (box == 0) continue;
            const float em = face->size / face->unitsPerEm;
            const float advance = static_cast<float>(hb_font_get_glyph_h_advance(face->shaping, box)) * em;
            pieces.push_back({face, box, character, 0, face->lift, advance});
            widths[place] += advance;
            return;
        }
    }

    // ---- Lines ----

    // Breaks the text into lines no wider than the limit, in em. If the limit is 0, lines end only at line breaks in
    // the text.
    void breakLines(float limit, float spacing) {
        const std::u32string& text = out.shown_;
        int end = static_cast<int>(text.size());
        torn = false;
        out.lines_.clear();
        int from = 0;
        while (true) {
            float width = 0;
            int at = from, lastBreak = -1;
            bool full = false;
            for (; at < end && text[static_cast<size_t>(at)] != '\n'; at++) {
                auto place = static_cast<size_t>(at);
                if (at > from && breaks[place]) lastBreak = at;
                width += widths[place] + (at > from ? spacing : 0);
                full = limit > 0 && width > limit + 0.001f && at > from && !isBlank(text[place]);
                if (full) break;
            }
            if (full && lastBreak < 0) {
                torn = true;
                for (int i = 0; i < 8 && at > from + 1 && isJoined(text[static_cast<size_t>(at)]); i++) at--;
            }
            int to = full && lastBreak > 0 ? lastBreak : at;
            out.lines_.push_back({0, 0, 0, from, to});
            if (!full && from > 0 && text[static_cast<size_t>(from - 1)] != '\n') joinLonely(limit, spacing);
            if (to >= end) break;
            from = full ? to : to + 1; // skips the line break
        }
    }

    // If the last line of a paragraph has only one Chinese character or one short word, moves the end of the previous
    // line down to it. Texts that a player types (style.codes is false) do not change.
    void joinLonely(float limit, float spacing) {
        constexpr float widestLonely = 0.2f, narrowestRest = 0.4f; // widths as shares of `limit`
        TextLayout::Line &last = out.lines_.back(), &previous = out.lines_[out.lines_.size() - 2];
        const auto letters = [&](int from, int to) {
            const auto begin = out.shown_.begin();
            return std::count_if(begin + from, begin + to, [](char32_t c) { return !isBlank(c) && !mayNotBegin(c); });
        };
        if (!style.codes || last.from == last.to) return;
        const bool isWord = !isWide(out.shown_[static_cast<size_t>(last.from)]);
        const auto begin = breaks.begin();
        const bool isLonely = isWord ? widthOf(last, spacing) < widestLonely * limit &&
                                           std::find(begin + last.from + 1, begin + last.to, true) == begin + last.to
                                     : letters(last.from, last.to) == 1;
        if (!isLonely) return;
        int from = last.from - 1;
        while (from > previous.from && !breaks[static_cast<size_t>(from)]) from--;
        const TextLayout::Line joined{0, 0, 0, from, last.to}, rest{0, 0, 0, previous.from, from};
        const bool isLeftBare = isWord ? widthOf(rest, spacing) < narrowestRest * limit
                                       : letters(previous.from, from) < letters(from, last.to);
        if (isLeftBare || widthOf(joined, spacing) > limit) return;
        previous.to = from;
        last = joined;
    }

    float widthOf(const TextLayout::Line& line, float spacing) const {
        int to = line.to;
        while (to > line.from && isBlank(out.shown_[static_cast<size_t>(to - 1)])) to--;
        float width = 0;
        for (int i = line.from; i < to; i++) width += widths[static_cast<size_t>(i)] + (i > line.from ? spacing : 0);
        return width;
    }

    float heightOf(size_t count, float size) const {
        return static_cast<float>(count) * LineHeight * size + static_cast<float>(count - 1) * style.lineSpacing;
    }

    bool wraps() const {
        return box.x > 0 && style.overflow != TextOverflow::Free && style.maximumLines != 1 && !isShortened;
    }

    bool fits(float size, bool mayTear) {
        float spacing = style.letterSpacing / size;
        breakLines(wraps() ? box.x / size : 0, spacing);
        if ((torn && !mayTear) ||
            (style.maximumLines > 0 && out.lines_.size() > static_cast<size_t>(style.maximumLines)))
            return false;
        if (box.y > 0 && heightOf(out.lines_.size(), size) > box.y + Margin * size + 0.01f) return false;
        return box.x <= 0 || std::ranges::all_of(out.lines_, [&](auto& line) {
                   return widthOf(line, spacing) * size <= box.x + 0.01f;
               });
    }

    void set(std::string_view text) {
        out = TextLayout();
        read(text);
        direct();
        shape();
        float size = std::max(SmallestSize, style.size);
        if (style.overflow == TextOverflow::Clamp && style.maximumLines == 1 && box.x > 0) shorten(box.x / size);
        const bool mayShorten = style.overflow == TextOverflow::Shorten && box.x > 0;
        bool shrinks = (style.overflow == TextOverflow::Shrink || mayShorten) && (box.x > 0 || box.y > 0);
        float wanted = size, step = size / 40;
        bool fit = fits(size, !shrinks);
        while (shrinks && !fit && size > wanted * SmallestUnbroken) fit = fits(size -= step, false);
        if (!fit && mayShorten) {
            size = wanted;
            isShortened = true;
            shorten(box.x / size);
            fits(size, true);
        } else if (shrinks && !fit)
            for (size = wanted; !fits(size, true) && size > wanted * SmallestShare;) size -= step;
        balance(size);
        keepWhatFits(size);
        place(size);
    }

    // If the first line is wider than the limit, in em, replaces its end and everything after it by "…".
    void shorten(float limit) {
        constexpr float dots = 0.9f; // width of the "…", in em
        std::u32string& text = out.shown_;
        const size_t end = std::min(text.find('\n'), text.size());
        size_t kept = 0;
        float width = 0;
        for (size_t i = 0; i < end; i++) {
            width += widths[i] + style.letterSpacing / std::max(SmallestSize, style.size);
            if (width <= limit - dots) kept = i + 1;
        }
        if (width <= limit + 0.001f) return;
        while (kept > 0 && (isJoined(text[kept]) || isBlank(text[kept - 1]))) kept--;
        text.replace(kept, text.npos, U"…");
        colors.resize(text.size());
        std::erase_if(out.links, [&](auto& link) { return link.from >= static_cast<int>(kept); });
        for (auto& link : out.links) link.to = std::min(link.to, static_cast<int>(text.size()));
        out.cut_ = true;
        pieces.clear();
        levels.clear();
        direct();
        shape();
    }

    // Lets lines end only where endsPhrase() allows it, unless the text would then have more lines.
    void endWithPhrases(float limit, float spacing) {
        const size_t count = out.lines_.size();
        const std::vector<bool> all = breaks;
        for (size_t i = 1; i < breaks.size(); i++) breaks[i] = breaks[i] && endsPhrase(out.shown_, i);
        breakLines(limit, spacing);
        if (!torn && out.lines_.size() <= count) return;
        breaks = all;
        breakLines(limit, spacing);
    }

    // Makes centred lines about equally long, because a single word below a full line looks lost.
    void balance(float size) {
        const size_t count = out.lines_.size();
        if (!wraps() || style.align != TextAlign::Centre || count < 2 || torn) return;
        const float spacing = style.letterSpacing / size;
        endWithPhrases(box.x / size, spacing);
        float enough = box.x / size, tooLittle = enough / static_cast<float>(count + 1);
        for (int i = 0; i < 8; i++) {
            const float middle = (enough + tooLittle) / 2;
            breakLines(middle, spacing);
            (torn || out.lines_.size() > count ? tooLittle : enough) = middle;
        }
        breakLines(enough, spacing);
    }

    void keepWhatFits(float size) {
        size_t most = style.maximumLines > 0 ? static_cast<size_t>(style.maximumLines) : out.lines_.size();
        if (style.overflow == TextOverflow::Clamp && box.y > 0)
            while (most > 1 && heightOf(most, size) > box.y + Margin * size + 0.01f) most--;
        if (most >= out.lines_.size()) return;
        out.lines_.resize(most);
        out.cut_ = true;
    }

    void place(float size) {
        out.fontSize_ = size;
        out.shrunk_ = size / std::max(SmallestSize, style.size);
        out.lineHeight_ = LineHeight * size;
        out.bold = style.bold;
        out.italic = style.italic;
        out.edges.assign(out.shown_.size() * 2, 0);
        float spacing = style.letterSpacing / size;
        for (auto& line : out.lines_) {
            line.width = widthOf(line, spacing) * size;
            out.size_.x = std::max(out.size_.x, line.width);
        }
        out.size_.y = heightOf(out.lines_.size(), size);
        float room = style.overflow == TextOverflow::Free || box.x <= 0 ? out.size_.x : box.x;

        size_t next = 0;
        for (size_t i = 0; i < out.lines_.size(); i++) {
            auto& line = out.lines_[i];
            line.top = -static_cast<float>(i) * (out.lineHeight_ + style.lineSpacing);
            line.left = style.align == TextAlign::Left
                            ? 0
                            : (room - line.width) * (style.align == TextAlign::Centre ? 0.5f : 1.0f);
            float pen = line.left, lower = line.top - BaseLine * size;
            const std::vector<FriBidiStrIndex> order = orderOf(line);
            for (int k = 0; k < line.to - line.from; k++) {
                const int c = order.empty() ? line.from + k : order[static_cast<size_t>(k)];
                const auto character = static_cast<size_t>(c);
                if (k > 0) pen += style.letterSpacing;
                if (!order.empty())
                    next = static_cast<size_t>(std::ranges::lower_bound(pieces, c, {}, &Piece::character) -
                                               pieces.begin());
                while (next < pieces.size() && pieces[next].character < c) next++;
                float within = pen;
                for (; next < pieces.size() && pieces[next].character == c; next++) {
                    const Piece& piece = pieces[next];
                    if (!isBlank(out.shown_[character]))
                        out.glyphs_.push_back({piece.face,
                                               piece.glyph,
                                               {within + piece.x * size, lower + piece.y * size},
                                               colors[character],
                                               static_cast<int>(i),
                                               c,
                                               piece.advance > 0.8f});
                    within += piece.advance * size;
                }
                const float end = pen + widths[character] * size;
                const bool isBack = runsBack(character);
                out.edges[character * 2] = isBack ? end : pen;
                out.edges[character * 2 + 1] = isBack ? pen : end;
                pen = end;
            }
        }
    }

    // Returns the x of the caret before a character: the end of the previous character, where typed text appears.
    static float caretX(const TextLayout& layout, const TextLayout::Line& line, int character) {
        const auto place = static_cast<size_t>(character) * 2;
        return line.from == line.to ? line.left : layout.edges[character > line.from ? place - 1 : place];
    }
};

void TextLayout::set(std::string_view text, const TextStyle& style, Vector2 box) {
    Typesetter typesetter{*this, style, box, {}, {}, {}};
    typesetter.set(text);
}

// ---- Queries ----

static const TextLayout::Line* lineAt(const TextLayout& layout, float y) {
    for (const auto& line : layout.lines())
        if (y > line.top - layout.lineHeight()) return &line;
    return layout.lines().empty() ? nullptr : &layout.lines().back();
}

std::string_view TextLayout::linkAt(Vector2 place) const {
    const Line* line = lineAt(*this, place.y);
    if (!line || place.y > line->top || place.y < line->top - lineHeight_) return {};
    for (const Link& link : links) {
        int from = std::max(link.from, line->from), to = std::min(link.to, line->to);
        if (from >= to) continue;
        const auto [left, right] = std::minmax_element(edges.begin() + from * 2, edges.begin() + to * 2);
        if (place.x >= *left && place.x < *right) return link.payload;
    }
    return {};
}

Vector2 TextLayout::caret(int character) const {
    if (lines_.empty()) return {};
    character = std::clamp(character, 0, static_cast<int>(shown_.size()));
    const Line* at = &lines_.front();
    for (const Line& line : lines_)
        if (line.from <= character) at = &line;
    return {Typesetter::caretX(*this, *at, std::min(character, at->to)), at->top - lineHeight_};
}

int TextLayout::characterAt(Vector2 place) const {
    const Line* line = lineAt(*this, place.y);
    if (!line) return 0;
    int nearest = line->from;
    for (int i = line->from; i <= line->to; i++) {
        if (i == line->to && line != &lines_.back() && shown_[static_cast<size_t>(i)] != '\n')
            break; // this character begins the next line, so its caret stands there
        auto distance = [&](int character) { return std::abs(Typesetter::caretX(*this, *line, character) - place.x); };
        if (distance(i) < distance(nearest)) nearest = i;
    }
    return nearest;
}

} // namespace engine
