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

// A value for a format text such as "{0} of {1:D2}". It refers to a text that is passed by reference, and keeps a temporary
// one.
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

    void write(std::string& to, std::string_view code) const; // code is the part after the colon

private:
    enum class Kind { Flag, Whole, Single, Real, Text, Date };
    Kind kind;
    int64_t whole = 0; // for dates
    double real = 0;
    std::shared_ptr<const std::string> kept;
    std::string_view text;
};

// Placeholders are {0}, {1:D2}, {0:N0}, {0:F1} or {0:P0} in any order, also repeated; {{ and }} stand for braces. D
// accepts only integers. P writes a share as a percentage. F, N and P round halves away from zero and have two decimals
// by default. "{0} {0:day|days}" writes "1 day" and "2 days". A wrong format or a missing value throws a FormatError.
std::string formatValues(std::string_view pattern, const std::vector<FormatValue>& values);

// An object, not a function: a call with a std::string would otherwise find std::format too.
inline constexpr struct {
    template <class... Args>
    std::string operator()(std::string_view pattern, const Args&... args) const {
        return formatValues(pattern, {FormatValue(args)...});
    }
} format;

// For formats from data files: a wrong placeholder or a missing value is left in the text.
std::string formatLeniently(std::string_view pattern, const std::vector<FormatValue>& values);

template <class... Args>
std::string formatForLog(std::string_view pattern, const Args&... args) {
    if constexpr (sizeof...(Args) == 0) return std::string(pattern);
    else return formatLeniently(pattern, {FormatValue(args)...});
}

std::string textOf(double value); // the shortest form; seven significant digits for a float
std::string textOf(float value);
std::string textOf(int64_t value);
inline std::string textOf(int value) { return textOf(static_cast<int64_t>(value)); }

} // namespace engine
