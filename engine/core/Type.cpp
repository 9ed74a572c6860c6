/*
 * Turns text into a value whose C++ type is known only at run time, through its Type description.
 * setFromText picks a parser by kind and writes through the untyped pointer, which must point to a
 * constructed value of exactly that type. Vectors and rotations share one parser for number lists,
 * and colours have their own. Parsing finishes before the assignment, so invalid text leaves the
 * old value in place.
 */
#include "engine/core/Type.h"

#include <algorithm>

#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/base/TypeName.h"

namespace engine {

std::string Type::unregistered() const { return format("the record {0} is not registered", readableName(*cpp)); }

// Reads numbers that are separated by commas. If the text is invalid, throws an error without changing `numbers`.
static void numbersFromText(float* numbers, size_t count, std::string_view text) {
    auto parts = split(text, ',');
    if (parts.size() != count)
        throw FormatError(format("\"{0}\" is not a list of {1} numbers separated by commas", text, count));
    // Has room for four numbers, so `count` must not exceed 4.
    float read[4] = {};
    for (size_t i = 0; i < count; i++) read[i] = toFloat(parts[i]);
    std::copy_n(read, count, numbers);
}

static Color colorFromText(std::string_view text) {
    std::string_view digits = trimmed(text);
    if (digits.starts_with('#')) digits.remove_prefix(1);
    auto part = [&](size_t at) {
        auto digit = [&](char c) {
            if (c >= '0' && c <= '9') return c - '0';
            if (c >= 'a' && c <= 'f') return c - 'a' + 10;
            if (c >= 'A' && c <= 'F') return c - 'A' + 10;
            throw FormatError(format("\"{0}\" is not a colour", text));
        };
        // For example "80" gives 8 * 16 + 0 = 128, and 128 / 255 is about 0.502.
        return static_cast<float>(digit(digits[at]) * 16 + digit(digits[at + 1])) / 255;
    };
    // Has to come before the calls of part(), which index `digits` without a check. Six digits
    // give an alpha of 1.
    if (digits.size() != 6 && digits.size() != 8) throw FormatError(format("\"{0}\" is not a colour", text));
    return {part(0), part(2), part(4), digits.size() == 8 ? part(6) : 1};
}

void setFromText(const Type& type, void* value, std::string_view text) {
    using Kind = Type::Kind;
    switch (type.kind) {
        case Kind::Flag: *static_cast<bool*>(value) = toBool(text); return;
        case Kind::Int: *static_cast<int32_t*>(value) = toInt(text); return;
        case Kind::Int64: *static_cast<int64_t*>(value) = toInt64(text); return;
        case Kind::Float: *static_cast<float*>(value) = toFloat(text); return;
        case Kind::Double: *static_cast<double*>(value) = toDouble(text); return;
        // Keeps surrounding spaces, unlike enums and colours, which are trimmed.
        case Kind::Text: static_cast<std::string*>(value)->assign(text); return;
        // Writing an int32_t fits because TypeMaker only accepts named enums of four bytes.
        case Kind::Enum: {
            auto member = type.members().nameOrNumber(trimmed(text));
            if (!member) throw FormatError(format("\"{0}\" is not a {1}", text, type.members().name()));
            *static_cast<int32_t*>(value) = *member;
            return;
        }
        case Kind::Date: *static_cast<DateTime*>(value) = DateTime::parse(text); return;
        case Kind::Vector2: numbersFromText(static_cast<float*>(value), 2, text); return;
        case Kind::Vector3: numbersFromText(static_cast<float*>(value), 3, text); return;
        case Kind::Vector4: numbersFromText(static_cast<float*>(value), 4, text); return;
        case Kind::Color: *static_cast<Color*>(value) = colorFromText(text); return;
        // The text holds three Euler angles in degrees, such as "0, 90, 0", not the quaternion's
        // components.
        case Kind::Rotation: {
            Vector3 degrees;
            numbersFromText(&degrees.x, 3, text);
            *static_cast<Quaternion*>(value) = Quaternion::euler(degrees);
            return;
        }
        // Containers, optionals, records, references and events end here.
        default: throw FormatError("A value of this type has no text form");
    }
}

} // namespace engine
