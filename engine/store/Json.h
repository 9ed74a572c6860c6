#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/core/Class.h"

namespace engine {

// Converts records, and lists and maps of them, to JSON. Fields are written in declared order. Enumerations are written
// as numbers, and read as numbers or as names in any letter case.
template <class T>
std::string toJson(const T& value);

// Missing members get their default values, unknown members are skipped. Throws FormatError and does not change `into`
// when a value does not fit its field.
template <class T>
void fromJson(std::string_view text, T& into);

// Like fromJson, but returns false instead of throwing. Strings in the JSON can also be in single quotes.
template <class T>
bool tryFromJson(std::string_view text, T& into);

namespace detail {

struct JsonHabits {
    bool singleQuotes = false; // strings can also be in single quotes
    // Skips null in the JSON: fields keep their values, and lists and maps of pointers get no entry. For dates, ""
    // counts as null.
    bool skipsNulls = false;
    bool emptyLists = false; // an empty map or record can also be written as [], as PHP does
    // Called for each record that was read into a pointer or optional. If this returns false, the record is dropped,
    // and the pointer or optional becomes null.
    std::function<bool(const ClassInfo& kind, void* record)> accepts;
};

std::string writeJson(const Type& type, const void* value);
void readJson(std::string_view text, const Type& type, void* into, JsonHabits habits = {}); // throws FormatError

} // namespace detail

template <class T>
std::string toJson(const T& value) {
    return detail::writeJson(typeOf<T>(), &value);
}

template <class T>
void fromJson(std::string_view text, T& into) {
    T fresh{};
    detail::readJson(text, typeOf<T>(), &fresh);
    into = std::move(fresh);
}

template <class T>
bool tryFromJson(std::string_view text, T& into) {
    T fresh{};
    try {
        detail::readJson(text, typeOf<T>(), &fresh, {.singleQuotes = true});
    } catch (const Error&) {
        return false;
    }
    into = std::move(fresh);
    return true;
}

} // namespace engine
