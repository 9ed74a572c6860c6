#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/base/Error.h"

// Declares an enumeration whose members can be found by name:  ENUM(Tier, Bronze = 1, Silver, Gold);
// Inside a class, use MEMBER_ENUM. Other source files can add members with addMember.
#define ENUM(Type, ...)                                                               \
    enum class Type : int32_t { __VA_ARGS__ };                                        \
    [[maybe_unused]] constexpr const char* enumMembers(Type) { return #__VA_ARGS__; } \
    [[maybe_unused]] constexpr const char* enumName(Type) { return #Type; }
#define MEMBER_ENUM(Type, ...)                                              \
    enum class Type : int32_t { __VA_ARGS__ };                              \
    friend constexpr const char* enumMembers(Type) { return #__VA_ARGS__; } \
    friend constexpr const char* enumName(Type) { return #Type; }

namespace engine {

class EnumTable {
public:
    struct Member {
        std::string name;
        int32_t value;
    };
    EnumTable(const char* name, const char* declaration); // declaration: the text between the braces of the enum
    int32_t add(std::string_view name); // returns the value of the new member, or of the existing member with this name

    const std::string& name() const { return name_; }
    const std::vector<Member>& members() const { return members_; } // sorted by value; equal values in declared order
    std::string nameOf(int32_t value) const; // the number as text if no member has this value
    bool has(int32_t value) const;
    std::optional<int32_t> exact(std::string_view name) const;
    std::optional<int32_t> ignoringCase(std::string_view name) const;
    std::optional<int32_t> nameOrNumber(std::string_view text) const; // a name in any letter case, or a decimal number

private:
    void sort();
    const Member* find(int32_t value) const;
    std::vector<uint16_t>::const_iterator firstLike(std::string_view name) const;

    std::string name_;
    std::vector<Member> members_;
    std::vector<uint16_t> byName; // indices into members_, sorted by name regardless of letter case
};

template <class T>
concept NamedEnum = std::is_enum_v<T> && requires(T value) { enumMembers(value); };

template <NamedEnum T>
EnumTable& changeableEnumTable() {
    static EnumTable table(enumName(T{}), enumMembers(T{}));
    return table;
}

template <NamedEnum T>
const EnumTable& enumTable() {
    return changeableEnumTable<T>();
}

// Adds a member to an enumeration that is declared elsewhere, for a constant at the top of a feature's source:
//     static const Tier PLATINUM = addMember<Tier>("PLATINUM");
// Tables, templates and settings can then contain this name. Its value is computed from the name, so it is the same in
// every build. The value is at least 2^30: never use it as an index.
template <NamedEnum T>
T addMember(std::string_view name) {
    return static_cast<T>(changeableEnumTable<T>().add(name));
}

template <NamedEnum T>
std::string enumText(T value) {
    return enumTable<T>().nameOf(static_cast<int32_t>(value));
}

template <NamedEnum T>
std::optional<T> tryEnum(std::string_view name) { // accepts the name in any letter case
    auto value = enumTable<T>().ignoringCase(name);
    return value ? std::optional<T>(static_cast<T>(*value)) : std::nullopt;
}

template <NamedEnum T>
T toEnum(std::string_view text) { // reads an exact name or a decimal number, or throws a FormatError
    if (auto value = enumTable<T>().exact(text)) return static_cast<T>(*value);
    if (auto value = enumTable<T>().nameOrNumber(text);
        value && !text.empty() && (text[0] == '-' || (text[0] >= '0' && text[0] <= '9')))
        return static_cast<T>(*value);
    throw FormatError("\"" + std::string(text) + "\" is no " + enumTable<T>().name());
}

template <NamedEnum T>
T enumOr(std::string_view name, T fallback) {
    return tryEnum<T>(name).value_or(fallback);
}

template <NamedEnum T>
std::vector<T> enumValues() {
    std::vector<T> all;
    for (auto& member : enumTable<T>().members()) all.push_back(static_cast<T>(member.value));
    return all;
}

} // namespace engine
