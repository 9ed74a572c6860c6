#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// Texts are UTF-8. Characters are code points, whatever number of bytes they take; broken bytes count one each.
int characterCount(std::string_view text);
std::string characters(std::string_view text, int from, int count = INT32_MAX); // cut by characters, clamped
std::u32string toCodePoints(std::string_view text);
std::string fromCodePoints(std::u32string_view points);
int utf16Length(std::string_view text); // what rules mean that count UTF-16 units

// ASCII only, independent of the device's language.
std::string lower(std::string_view text);
std::string upper(std::string_view text);
bool equalsIgnoringCase(std::string_view a, std::string_view b);
std::string_view trimmed(std::string_view text); // of wide blanks too

std::vector<std::string> split(std::string_view text, char separator); // "" gives one empty text
std::string joined(const std::vector<std::string>& parts, std::string_view separator);
std::string replaced(std::string_view text, std::string_view what, std::string_view with); // every occurrence

// Reading numbers does not depend on the device's language. FormatError: no number; RangeError: too large.
int toInt(std::string_view text); // sign and surrounding blanks allowed, no separators
int64_t toInt64(std::string_view text);
float toFloat(std::string_view text); // "." and exponent
double toDouble(std::string_view text);
bool toBool(std::string_view text); // true and false in any letter case
int toIntOr(std::string_view text, int fallback);
float toFloatOr(std::string_view text, float fallback);
std::optional<int64_t> tryInt64(std::string_view text);
std::optional<double> tryDouble(std::string_view text);

std::string base64(std::string_view bytes);
std::string fromBase64(std::string_view text); // FormatError on anything that is not base64
std::string md5(std::string_view bytes);       // 32 lower-case hex digits
std::string formEscaped(std::string_view text); // blank as "+", unsafe bytes as "%" and two lower-case hex digits

} // namespace engine
