#pragma once

#include <string>
#include <string_view>

#include "engine/core/Class.h"

namespace engine {

// Records as JSON, by their registered fields in declared order. Works for records, lists and maps of them,
// and shared ones. Enumerations are written as numbers and read by name, in any letter case, or number.
template <class T>
std::string toJson(const T& value);

// Fields that the text leaves out keep the value of a new record; members without a field are skipped. What
// does not fit its field makes the whole text unreadable: a FormatError, and into stays as it was.
template <class T>
void fromJson(std::string_view text, T& into);

// For texts of our own making: takes single quotes too, and answers false where fromJson raises.
template <class T>
bool tryFromJson(std::string_view text, T& into);

namespace detail {

struct JsonHabits {
    bool singleQuotes = false; // texts may stand in them too
    bool skipsNulls = false;   // lists and maps of records leave out entries that are null
};

std::string writeJson(const Type& type, const void* value);
void readJson(std::string_view text, const Type& type, void* into, JsonHabits habits = {}); // FormatError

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
