#pragma once

#include <string>
#include <string_view>

#include "client/Game.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Vector.h"
#include "engine/core/Class.h"

// Formatting and parsing of texts.
namespace game::UtilFunctions {

std::string GetMoneyUnit(int64_t amount); // 1,234,567
// Fills named placeholders: "{Damage:D} ({Rate:F1})".
std::string FormatPropertyDict(std::string_view fmt, const OrderedMap<std::string, std::string>& values,
                               std::string_view defaultValue);
// The same with the registered fields of a record or component.
std::string FormatProperty(std::string_view fmt, const ClassInfo& info, const void* object,
                           std::string_view defaultValue);
template <class T>
std::string FormatProperty(std::string_view fmt, const T& object, std::string_view defaultValue) {
    return FormatProperty(fmt, *registered<T>, &object, defaultValue);
}
bool WordLimitChecker(std::string_view str, int LengthMin, int LengthMax,
                      bool bEmpty); // true when the text breaks the limits
bool IsNickname(std::string_view name); // as players may call themselves: up to 8 characters, no spaces; see isName()
bool GetVector3FromString(std::string_view str, Vector3& vector, Vector3 defaultVector = {}); // "1,2,3" or "1 2 3"
bool GetIntegerFromString(std::string_view str, int& number, int defaultNumber = 0);          // "Slot12"

// The key of the text for an error code of the server: "ERR_FULL" has the text with "Error_" before the code, or a general
// one. Anything else is returned as it stands.
std::string RefusalKey(const std::string& answer);
std::string RefusalNote(const std::string& answer); // its text as part of a longer one: in brackets if it has no key

} // namespace game::UtilFunctions
