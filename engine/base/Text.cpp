#include "engine/base/Text.h"

#include <openssl/evp.h>

#include <algorithm>
#include <array>
#include <charconv>

#include "engine/base/Error.h"

namespace engine {

// ---- Characters ----

constexpr char32_t Broken = 0xFFFD;

static bool isCharacter(char32_t point) { return point <= 0x10FFFF && (point < 0xD800 || point > 0xDFFF); }

// Removes and returns the first character. For invalid UTF-8, removes one byte and returns Broken.
static char32_t takeCharacter(std::string_view& text) {
    auto first = static_cast<unsigned char>(text[0]);
    size_t length = first < 0x80 ? 1 : first < 0xC0 ? 0 : first < 0xE0 ? 2 : first < 0xF0 ? 3 : first < 0xF8 ? 4 : 0;
    char32_t point = length == 1 ? first : first & (0x7Fu >> length);
    bool isValid = length != 0 && length <= text.size();
    for (size_t i = 1; isValid && i < length; i++) {
        auto next = static_cast<unsigned char>(text[i]);
        isValid = (next & 0xC0) == 0x80;
        point = (point << 6) | (next & 0x3F);
    }
    static constexpr char32_t smallest[] = {0, 0, 0x80, 0x800, 0x10000};
    if (!isValid || point < smallest[length] || !isCharacter(point)) {
        text.remove_prefix(1);
        return Broken;
    }
    text.remove_prefix(length);
    return point;
}

int characterCount(std::string_view text) {
    int count = 0;
    for (; !text.empty(); count++) takeCharacter(text);
    return count;
}

std::string characters(std::string_view text, int from, int count) {
    for (; from > 0 && !text.empty(); from--) takeCharacter(text);
    std::string_view rest = text;
    for (; count > 0 && !rest.empty(); count--) takeCharacter(rest);
    return std::string(text.substr(0, text.size() - rest.size()));
}

std::u32string toCodePoints(std::string_view text) {
    std::u32string points;
    points.reserve(text.size());
    while (!text.empty()) points += takeCharacter(text);
    return points;
}

std::string fromCodePoints(std::u32string_view points) {
    std::string text;
    text.reserve(points.size());
    for (char32_t point : points) {
        if (!isCharacter(point)) point = Broken;
        if (point < 0x80) {
            text += static_cast<char>(point);
            continue;
        }
        int more = point < 0x800 ? 1 : point < 0x10000 ? 2 : 3;
        text += static_cast<char>((0xFFu << (7 - more) & 0xFF) | point >> (6 * more));
        while (more-- > 0) text += static_cast<char>(0x80 | (point >> (6 * more) & 0x3F));
    }
    return text;
}

int utf16Length(std::string_view text) {
    int length = 0;
    while (!text.empty()) length += takeCharacter(text) >= 0x10000 ? 2 : 1;
    return length;
}

// ---- Letter case and parts of texts ----

static char lower(char c) { return c >= 'A' && c <= 'Z' ? static_cast<char>(c + 32) : c; }
static char upper(char c) { return c >= 'a' && c <= 'z' ? static_cast<char>(c - 32) : c; }
static bool isBlank(char c) { return c == ' ' || (c >= '\t' && c <= '\r'); }
static bool isDigit(char c) { return c >= '0' && c <= '9'; }

std::string lower(std::string_view text) {
    std::string result(text);
    for (char& c : result) c = lower(c);
    return result;
}

std::string upper(std::string_view text) {
    std::string result(text);
    for (char& c : result) c = upper(c);
    return result;
}

bool equalsIgnoringCase(std::string_view a, std::string_view b) {
    return std::ranges::equal(a, b, [](char x, char y) { return lower(x) == lower(y); });
}

std::string_view trimmed(std::string_view text) {
    size_t before = 0;
    do {
        before = text.size();
        while (!text.empty() && isBlank(text.front())) text.remove_prefix(1);
        while (!text.empty() && isBlank(text.back())) text.remove_suffix(1);
        for (std::string_view typed : {"\u00A0", "\u3000"}) { // no-break and full-width blanks of some keyboards
            if (text.starts_with(typed)) text.remove_prefix(typed.size());
            if (text.ends_with(typed)) text.remove_suffix(typed.size());
        }
    } while (text.size() < before);
    return text;
}

std::vector<std::string> split(std::string_view text, char separator) {
    std::vector<std::string> parts;
    for (;;) {
        size_t end = text.find(separator);
        parts.emplace_back(text.substr(0, end));
        if (end == std::string_view::npos) return parts;
        text.remove_prefix(end + 1);
    }
}

std::string joined(const std::vector<std::string>& parts, std::string_view separator) {
    std::string result;
    for (size_t i = 0; i < parts.size(); i++) {
        if (i > 0) result += separator;
        result += parts[i];
    }
    return result;
}

std::string replaced(std::string_view text, std::string_view what, std::string_view with) {
    std::string result;
    if (what.empty()) return std::string(text);
    for (;;) {
        size_t at = text.find(what);
        result += text.substr(0, at);
        if (at == std::string_view::npos) return result;
        result += with;
        text.remove_prefix(at + what.size());
    }
}

// ---- Numbers. The tables contain hundreds of thousands, so readWhole and readReal neither copy nor throw ----

enum class Reading { Done, NoNumber, TooLarge };

// Removes blanks and a leading plus sign, which std::from_chars does not accept.
static std::string_view bareNumber(std::string_view text) {
    text = trimmed(text);
    if (text.size() > 1 && text[0] == '+' && text[1] != '-') text.remove_prefix(1);
    return text;
}

template <class Whole>
static Reading readWhole(std::string_view text, Whole& value) {
    text = bareNumber(text);
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (error == std::errc::invalid_argument || end != text.data() + text.size()) return Reading::NoNumber;
    return error == std::errc() ? Reading::Done : Reading::TooLarge;
}

// Whether a number that does not fit into its type is too close to zero, rather than too large.
static bool isTiny(std::string_view number) {
    size_t exponentAt = std::min(number.find_first_of("eE"), number.size());
    std::string_view digits = number.substr(0, exponentAt);
    if (digits.starts_with('-')) digits.remove_prefix(1);
    auto point = static_cast<int64_t>(std::min(digits.find('.'), digits.size()));
    auto first = static_cast<int64_t>(std::min(digits.find_first_of("123456789"), digits.size()));
    int64_t exponent = 0;
    if (exponentAt < number.size() && readWhole(number.substr(exponentAt + 1), exponent) == Reading::TooLarge)
        return number[exponentAt + 1] == '-';
    return exponent < first - point;
}

template <class Real>
static Reading readReal(std::string_view text, Real& value) {
    text = bareNumber(text);
    // std::from_chars would also accept words such as "nan".
    char first = text.empty() ? ' ' : text[0] == '-' && text.size() > 1 ? text[1] : text[0];
    if (!isDigit(first) && first != '.') return Reading::NoNumber;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (error == std::errc::invalid_argument || end != text.data() + text.size()) return Reading::NoNumber;
    if (error == std::errc()) return Reading::Done;
    if (!isTiny(text)) return Reading::TooLarge;
    value = 0;
    return Reading::Done;
}

[[noreturn]] static void refuse(Reading reading, std::string_view text) {
    std::string quoted = "\"" + std::string(text) + "\"";
    if (reading == Reading::TooLarge) throw RangeError(quoted + " is out of range");
    throw FormatError(quoted + " is not a number");
}

template <class Number>
static Number numberFrom(Reading (*read)(std::string_view, Number&), std::string_view text) {
    Number value = 0;
    Reading reading = read(text, value);
    if (reading != Reading::Done) refuse(reading, text);
    return value;
}

int toInt(std::string_view text) { return numberFrom<int>(readWhole, text); }
int64_t toInt64(std::string_view text) { return numberFrom<int64_t>(readWhole, text); }
float toFloat(std::string_view text) { return numberFrom<float>(readReal, text); }
double toDouble(std::string_view text) { return numberFrom<double>(readReal, text); }

bool toBool(std::string_view text) {
    std::string_view word = trimmed(text);
    if (equalsIgnoringCase(word, "true")) return true;
    if (equalsIgnoringCase(word, "false")) return false;
    throw FormatError("\"" + std::string(text) + "\" is neither true nor false");
}

int toIntOr(std::string_view text, int fallback) {
    int value = 0;
    return readWhole(text, value) == Reading::Done ? value : fallback;
}

float toFloatOr(std::string_view text, float fallback) {
    float value = 0;
    return readReal(text, value) == Reading::Done ? value : fallback;
}

std::optional<int64_t> tryInt64(std::string_view text) {
    int64_t value = 0;
    return readWhole(text, value) == Reading::Done ? std::optional(value) : std::nullopt;
}

std::optional<double> tryDouble(std::string_view text) {
    double value = 0;
    return readReal(text, value) == Reading::Done ? std::optional(value) : std::nullopt;
}

// ---- Base64, MD5 and web forms ----

static constexpr char Base64Digits[] = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
static constexpr char HexDigits[] = "0123456789abcdef";

std::string base64(std::string_view bytes) {
    std::string text;
    text.reserve((bytes.size() + 2) / 3 * 4);
    for (size_t i = 0; i < bytes.size(); i += 3) {
        size_t size = std::min<size_t>(3, bytes.size() - i);
        uint32_t group = 0;
        for (size_t k = 0; k < 3; k++) group = group << 8 | (k < size ? static_cast<unsigned char>(bytes[i + k]) : 0);
        for (size_t k = 0; k < 4; k++) text += k <= size ? Base64Digits[group >> (18 - 6 * k) & 63] : '=';
    }
    return text;
}

std::string fromBase64(std::string_view text) {
    static constexpr auto values = [] {
        std::array<int8_t, 256> table{};
        table.fill(-1);
        for (int8_t i = 0; i < 64; i++) table[static_cast<unsigned char>(Base64Digits[i])] = i;
        return table;
    }();
    if (text.size() % 4 != 0) throw FormatError("The length of a base64 text must be a multiple of four");
    size_t padding = text.ends_with("==") ? 2 : text.ends_with("=") ? 1 : 0;
    std::string bytes;
    bytes.reserve(text.size() / 4 * 3);
    uint32_t group = 0;
    for (size_t i = 0; i < text.size(); i++) {
        int value = i < text.size() - padding ? values[static_cast<unsigned char>(text[i])] : 0;
        if (value < 0) throw FormatError("A base64 text has an invalid character at index " + std::to_string(i));
        group = group << 6 | static_cast<uint32_t>(value);
        if (i % 4 == 3)
            for (int shift : {16, 8, 0}) bytes += static_cast<char>(group >> shift & 0xFF);
    }
    bytes.resize(bytes.size() - padding);
    return bytes;
}

std::string md5(std::string_view bytes) {
    std::array<unsigned char, EVP_MAX_MD_SIZE> digest;
    unsigned length = 0;
    if (!EVP_Digest(bytes.data(), bytes.size(), digest.data(), &length, EVP_md5(), nullptr))
        throw Error("MD5 is not available");
    std::string text;
    for (unsigned i = 0; i < length; i++) {
        text += HexDigits[digest[i] >> 4];
        text += HexDigits[digest[i] & 15];
    }
    return text;
}

std::string formEscaped(std::string_view text) {
    constexpr std::string_view unsafe = "!#$%&+,/:;<=>?[\\]^{|}@'\"`";
    std::string result;
    result.reserve(text.size());
    for (char c : text) {
        auto byte = static_cast<unsigned char>(c);
        if (c == ' ') {
            result += '+';
        } else if (byte < 32 || byte > 126 || unsafe.find(c) != std::string_view::npos) {
            result += '%';
            result += HexDigits[byte >> 4];
            result += HexDigits[byte & 15];
        } else {
            result += c;
        }
    }
    return result;
}

} // namespace engine
