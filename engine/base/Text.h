#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// Texts are UTF-8. Lengths and indices are in characters, not bytes, and an invalid byte counts as one character.
int characterCount(std::string_view text);
// Returns the given number of characters from the index `from`, or fewer at the end of the text.
std::string characters(std::string_view text, int from, int count = INT32_MAX);
std::u32string toCodePoints(std::string_view text);
std::string fromCodePoints(std::u32string_view points);
int utf16Length(std::string_view text); // characters above U+FFFF count as two

// lower, upper and equalsIgnoringCase know only the letters A to Z, whatever the locale.
std::string lower(std::string_view text);
std::string upper(std::string_view text);
bool equalsIgnoringCase(std::string_view a, std::string_view b);
std::string_view trimmed(std::string_view text); // also removes no-break and full-width blanks

std::vector<std::string> split(std::string_view text, char separator); // an empty text gives one empty part
std::string joined(const std::vector<std::string>& parts, std::string_view separator);
std::string replaced(std::string_view text, std::string_view what, std::string_view with); // replaces every occurrence

// The functions that read numbers ignore the locale. toInt, toInt64, toFloat and toDouble throw a FormatError if the
// text is no number, and a RangeError if the number does not fit.
int toInt(std::string_view text); // accepts " +5 ", but not "1,000"
int64_t toInt64(std::string_view text);
float toFloat(std::string_view text); // accepts "1.5" and "2e3"
double toDouble(std::string_view text);
bool toBool(std::string_view text); // accepts "true" and "false" in any letter case
int toIntOr(std::string_view text, int fallback);
float toFloatOr(std::string_view text, float fallback);
std::optional<int64_t> tryInt64(std::string_view text);
std::optional<double> tryDouble(std::string_view text);

std::string base64(std::string_view bytes);
std::string fromBase64(std::string_view text); // throws FormatError
std::string md5(std::string_view bytes); // 32 lower-case hex digits
// Encodes a text for web forms: a blank becomes "+", other unsafe bytes become "%" and two lower-case hex digits.
std::string formEscaped(std::string_view text);

} // namespace engine
