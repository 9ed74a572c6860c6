#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// Text is UTF-8. Functions count characters, not bytes; an invalid byte counts as one.
int characterCount(std::string_view text);
std::string characters(std::string_view text, int from, int count = INT32_MAX); // in characters, limited to the text
std::u32string toCodePoints(std::string_view text);
std::string fromCodePoints(std::u32string_view points);
int utf16Length(std::string_view text); // for rules that count UTF-16 units

// ASCII only, regardless of the locale.
std::string lower(std::string_view text);
std::string upper(std::string_view text);
bool equalsIgnoringCase(std::string_view a, std::string_view b);
std::string_view trimmed(std::string_view text); // removes full-width blanks too

std::vector<std::string> split(std::string_view text, char separator); // an empty text gives one empty part
std::string joined(const std::vector<std::string>& parts, std::string_view separator);
std::string replaced(std::string_view text, std::string_view what, std::string_view with); // every occurrence

// Readers of numbers ignore the locale. They throw FormatError for other text and RangeError for numbers out of range.
int toInt(std::string_view text); // a sign and blanks around the number are allowed, separators are not
int64_t toInt64(std::string_view text);
float toFloat(std::string_view text); // with "." and an exponent
double toDouble(std::string_view text);
bool toBool(std::string_view text); // "true" or "false" in any letter case
int toIntOr(std::string_view text, int fallback);
float toFloatOr(std::string_view text, float fallback);
std::optional<int64_t> tryInt64(std::string_view text);
std::optional<double> tryDouble(std::string_view text);

std::string base64(std::string_view bytes);
std::string fromBase64(std::string_view text); // throws FormatError
std::string md5(std::string_view bytes);       // 32 lower-case hex digits
// a blank becomes "+", other unsafe bytes "%" and two lower-case hex digits
std::string formEscaped(std::string_view text);

} // namespace engine
