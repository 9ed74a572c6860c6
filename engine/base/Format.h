#pragma once

#include <concepts>
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

namespace engine {

class DateTime;

// A value for a pattern such as "{0} of {1:D2}". It keeps a temporary std::string, but only refers to other texts,
// which must live at least as long.
class FormatValue {
public:
    template <std::integral T>
    FormatValue(T v) : kind(std::is_same_v<T, bool> ? Kind::Flag : Kind::Whole), whole(static_cast<int64_t>(v)) {}
    template <class T>
        requires std::is_enum_v<T>
    FormatValue(T v) : FormatValue(static_cast<int64_t>(v)) {}
    FormatValue(float v) : kind(Kind::Single), real(v) {}
    FormatValue(double v) : kind(Kind::Real), real(v) {}
    FormatValue(std::string_view v) : kind(Kind::Text), text(v) {}
    FormatValue(const std::string& v) : kind(Kind::Text), text(v) {}
    FormatValue(std::string&& v)
        : kind(Kind::Text), kept(std::make_shared<const std::string>(std::move(v))), text(*kept) {}
    FormatValue(const char* v) : kind(Kind::Text), text(v ? v : "") {}
    FormatValue(const DateTime& v);

    void write(std::string& to, std::string_view code) const; // `code` is what follows the colon in "{0:D2}"

private:
    enum class Kind { Flag, Whole, Single, Real, Text, Date };
    Kind kind;
    int64_t whole = 0; // integers, flags (0 or 1) and dates (ticks)
    double real = 0;
    std::shared_ptr<const std::string> kept;
    std::string_view text;
};

// Replaces {0} by the first value, {1} by the second and so on. {0:D2} writes 7 as "07", {0:F1} writes 5 as "5.0",
// {0:N0} writes 1234.5 as "1,235", and {0:P0} writes 0.25 as "25%". F, N and P without a number write 2 decimals.
// {0:day|days} writes "day" for 1, and otherwise "days". {{ and }} stand for braces. A wrong placeholder, or one
// without a value, throws a FormatError.
std::string formatValues(std::string_view pattern, const std::vector<FormatValue>& values);

// `format` is an object with a call operator. If it were a function, calls with a std::string argument would be
// ambiguous, because the compiler would also find std::format.
inline constexpr struct {
    template <class... Args>
    std::string operator()(std::string_view pattern, const Args&... args) const {
        return formatValues(pattern, {FormatValue(args)...});
    }
} format;

// Like formatValues, but keeps a placeholder in the text if it is wrong or has no value. For patterns from data files.
std::string formatLeniently(std::string_view pattern, const std::vector<FormatValue>& values);

template <class... Args>
std::string formatForLog(std::string_view pattern, const Args&... args) {
    if constexpr (sizeof...(Args) == 0) return std::string(pattern);
    else return formatLeniently(pattern, {FormatValue(args)...});
}

std::string textOf(double value); // the shortest text from which the same number can be read
std::string textOf(float value); // rounded to seven significant digits
std::string textOf(int64_t value);
inline std::string textOf(int value) { return textOf(static_cast<int64_t>(value)); }

} // namespace engine
