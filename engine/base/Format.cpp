#include "engine/base/Format.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "engine/base/DateTime.h"
#include "engine/base/Error.h"

namespace engine {

// A number in decimal digits, so that it is rounded as people expect: 1.005 becomes 1.01, although the stored binary
// number is slightly less than 1.005.
class Decimal {
public:
    explicit Decimal(int64_t value) : negative(value < 0) {
        uint64_t size = negative ? 0 - static_cast<uint64_t>(value) : static_cast<uint64_t>(value);
        count = static_cast<int>(std::to_chars(digits, digits + sizeof digits, size).ptr - digits);
        point = count;
        dropZeros();
    }
    explicit Decimal(double value, bool isFloat) : negative(value < 0) { // value must be finite
        char text[32];
        double size = std::abs(value);
        char* end = isFloat ? std::to_chars(text, text + sizeof text, size, std::chars_format::scientific, 6).ptr
                            : std::to_chars(text, text + sizeof text, size, std::chars_format::scientific).ptr;
        char* exponent = std::find(text, end, 'e');
        for (char* at = text; at < exponent; at++)
            if (*at != '.') digits[count++] = *at;
        std::from_chars(exponent + (exponent[1] == '+' ? 2 : 1), end, point);
        point++;
        dropZeros();
    }

    void times100() {
        if (count > 0) point += 2;
    }

    // Rounds halves away from zero.
    void round(int decimals) {
        int keep = point + decimals;
        if (keep >= count) return;
        bool up = keep >= 0 && digits[keep] >= '5';
        count = std::max(keep, 0);
        if (up) {
            while (count > 0 && digits[count - 1] == '9') count--;
            if (count > 0) {
                digits[count - 1]++;
            } else {
                digits[count++] = '1';
                point++;
            }
        }
        dropZeros();
    }

    void write(std::string& to, int decimals, bool grouped) const {
        if (negative && count > 0) to += '-';
        if (point < 1) to += '0';
        for (int place = 0; place < point; place++) {
            if (grouped && place > 0 && (point - place) % 3 == 0) to += ',';
            to += digit(place);
        }
        if (decimals > 0) to += '.';
        for (int place = point; place < point + decimals; place++) to += digit(place);
    }

    void writeShortest(std::string& to) const {
        // Numbers of at least 0.00001 and less than 1e15 are written without an exponent.
        if (count == 0 || (point > -5 && point <= 15)) return write(to, std::max(count - point, 0), false);
        Decimal front = *this;
        front.point = 1;
        front.write(to, count - 1, false);
        int exponent = point - 1;
        to += exponent < 0 ? "E-" : "E+";
        if (std::abs(exponent) < 10) to += '0';
        to += std::to_string(std::abs(exponent));
    }

private:
    char digit(int place) const { return place >= 0 && place < count ? digits[place] : '0'; }
    void dropZeros() {
        while (count > 0 && digits[count - 1] == '0') count--;
        if (count == 0) point = 1;
    }

    char digits[24];
    int count = 0;
    int point = 0; // digits before the decimal point: 3 for 123.4, 0 for 0.5, -1 for 0.05
    bool negative;
};

static void writeReal(std::string& to, double value, bool isFloat) {
    if (std::isnan(value)) to += "NaN";
    else if (std::isinf(value)) to += value > 0 ? "Infinity" : "-Infinity";
    else Decimal(value, isFloat).writeShortest(to);
}

std::string textOf(double value) {
    std::string text;
    writeReal(text, value, false);
    return text;
}

std::string textOf(float value) {
    std::string text;
    writeReal(text, value, true);
    return text;
}

std::string textOf(int64_t value) { return std::to_string(value); }

FormatValue::FormatValue(const DateTime& v) : kind(Kind::Date), whole(v.ticks()) {}

void FormatValue::write(std::string& to, std::string_view code) const {
    if (const size_t bar = code.find('|'); bar != code.npos && kind != Kind::Date) { // for example {0:day|days}
        const bool isOne = kind == Kind::Text ? text == "1" : kind == Kind::Whole ? whole == 1 : real == 1;
        to += isOne ? code.substr(0, bar) : code.substr(bar + 1);
        return;
    }
    if (kind == Kind::Text) {
        to += text;
        return;
    }
    if (kind == Kind::Flag) {
        to += whole ? "True" : "False";
        return;
    }
    if (kind == Kind::Date) {
        to += code.empty() ? DateTime(whole).text() : DateTime(whole).text(code);
        return;
    }
    bool isWhole = kind == Kind::Whole;
    if (code.empty()) {
        if (isWhole) to += std::to_string(whole);
        else writeReal(to, real, kind == Kind::Single);
        return;
    }

    char form = code[0];
    int precision = form == 'D' ? 1 : 2;
    auto [end, error] = std::from_chars(code.data() + 1, code.data() + code.size(), precision);
    bool isValid = end == code.data() + code.size() && precision >= 0 && precision < 100 &&
                   (code.size() == 1 || error == std::errc());
    if (!isValid || (form != 'N' && form != 'F' && form != 'P' && !(form == 'D' && isWhole)))
        throw FormatError("A number cannot be written as \"" + std::string(code) + "\"");
    if (!isWhole && !std::isfinite(real)) return writeReal(to, real, false);
    if (form == 'D') {
        std::string digits = std::to_string(whole);
        size_t sign = whole < 0 ? 1 : 0;
        size_t width = static_cast<size_t>(precision) + sign;
        if (digits.size() < width) digits.insert(sign, width - digits.size(), '0');
        to += digits;
        return;
    }
    Decimal number = isWhole ? Decimal(whole) : Decimal(real, kind == Kind::Single);
    if (form == 'P') number.times100();
    number.round(precision);
    number.write(to, precision, form != 'F');
    if (form == 'P') to += '%';
}

// Appends the value for a placeholder to `to`. `placeholder` is the rest of the pattern after the opening brace.
// Returns the length of the placeholder with its closing brace, or throws a FormatError.
static size_t writePlaceholder(std::string& to, std::string_view placeholder, const std::vector<FormatValue>& values) {
    size_t length = placeholder.find('}');
    if (length == std::string_view::npos) throw FormatError("A placeholder has no closing brace");
    placeholder = placeholder.substr(0, length);
    size_t colon = std::min(placeholder.find(':'), length);
    size_t index = 0;
    auto [end, error] = std::from_chars(placeholder.data(), placeholder.data() + colon, index);
    if (error != std::errc() || end != placeholder.data() + colon)
        throw FormatError("{" + std::string(placeholder) + "} is not a valid placeholder");
    if (index >= values.size()) throw FormatError("There is no value for {" + std::string(placeholder) + "}");
    values[index].write(to, colon < length ? placeholder.substr(colon + 1) : std::string_view());
    return length + 1;
}

static std::string fill(std::string_view pattern, const std::vector<FormatValue>& values, bool leniently) {
    std::string text;
    text.reserve(pattern.size() + 8 * values.size());
    while (!pattern.empty()) {
        size_t brace = pattern.find_first_of("{}");
        text += pattern.substr(0, brace);
        if (brace == std::string_view::npos) break;
        char c = pattern[brace];
        pattern.remove_prefix(brace + 1);
        if (pattern.starts_with(c)) {
            text += c;
            pattern.remove_prefix(1);
            continue;
        }
        try {
            if (c == '}') throw FormatError("A closing brace has no opening brace");
            pattern.remove_prefix(writePlaceholder(text, pattern, values));
        } catch (const FormatError&) {
            if (!leniently) throw;
            text += c;
        }
    }
    return text;
}

std::string formatValues(std::string_view pattern, const std::vector<FormatValue>& values) {
    return fill(pattern, values, false);
}
std::string formatLeniently(std::string_view pattern, const std::vector<FormatValue>& values) {
    return fill(pattern, values, true);
}

} // namespace engine
