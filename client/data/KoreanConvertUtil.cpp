/*
 * Replaces markers for Korean particles with the form that fits the word before them.
 * ConvertPostposition copies the text piece by piece and, at a marker, lets lastSpoken and
 * endsInConsonant judge what has been written so far.
 */
#include "client/data/KoreanConvertUtil.h"

#include "engine/base/Text.h"
#include "engine/widgets/Localization.h"

namespace game {

static constexpr struct {
    std::string_view marker, afterConsonant, otherwise;
} particles[] = {{"(은/는)", "은", "는"}, {"(이/가)", "이", "가"}, {"(을/를)", "을", "를"},
                 {"(/으)", "으", ""},     {"(/이)", "이", ""},     {"(와/과)", "과", "와"}};

// Returns the last character of a text, leaving out closing brackets and markup such as "[ff0000]" at the end.
static char32_t lastSpoken(const std::string& text) {
    std::u32string points = toCodePoints(text);
    size_t at = points.size();
    while (at > 0) {
        if (points[at - 1] == U')') {
            at--;
        } else if (points[at - 1] == U']') {
            size_t open = points.rfind(U'[', at - 1);
            // Only a bracket pair with something inside counts as markup: "[b]" is skipped, but
            // "[]" ends the search.
            if (open == std::u32string::npos || open + 2 > at - 1 || points.find(U']', open) != at - 1) break;
            at = open;
        } else {
            break;
        }
    }
    if (points.empty()) return 0;
    // If nothing but brackets and markup is left, the very last character decides.
    return at > 0 ? points[at - 1] : points.back();
}

// Hangul syllables are arranged in groups of 28 by final consonant, and the first of a group has
// none: 가 gives 0, 한 gives 4. Digits and Latin letters count as not ending in a consonant.
static bool endsInConsonant(char32_t c) { return c >= 0xAC00 && c <= 0xD7A3 && (c - 0xAC00) % 28 != 0; }

std::string KoreanConvertUtil::ConvertPostposition(std::string_view text) {
    if (Localization::language() != "Korean") return std::string(text);
    std::string result;
    while (!text.empty()) {
        const auto* found = std::begin(particles);
        while (found != std::end(particles) && !text.starts_with(found->marker)) ++found;
        if (found == std::end(particles)) {
            result += text.front();
            text.remove_prefix(1);
        } else {
            // Looks at the result, not the input, so particles replaced earlier count in their
            // final form: 책(을/를) becomes 책을.
            result += endsInConsonant(lastSpoken(result)) ? found->afterConsonant : found->otherwise;
            text.remove_prefix(found->marker.size());
        }
    }
    return result;
}

} // namespace game
