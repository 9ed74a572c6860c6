#pragma once

#include <string>
#include <string_view>

#include "client/Game.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Vector.h"
#include "engine/core/Class.h"

// Formatting and parsing of texts.
namespace game::UtilFunctions {

std::string GetMoneyUnit(int64_t amount); // for example "1,234,567"
// Replaces names in braces by their values: "{Cost} s" becomes "12 s". Unknown names become `defaultValue`.
std::string FormatPropertyDict(std::string_view fmt, const OrderedMap<std::string, std::string>& values,
                               std::string_view defaultValue);
// Replaces names in braces by the values of the registered fields of a record or component.
std::string FormatProperty(std::string_view fmt, const ClassInfo& info, const void* object,
                           std::string_view defaultValue);
template <class T>
std::string FormatProperty(std::string_view fmt, const T& object, std::string_view defaultValue) {
    return FormatProperty(fmt, *registered<T>, &object, defaultValue);
}
// Returns true if the text is empty, too short or too long, or if it has spaces and `bEmpty` is true.
bool WordLimitChecker(std::string_view str, int LengthMin, int LengthMax, bool bEmpty);
bool IsNickname(std::string_view name);
bool GetVector3FromString(std::string_view str, Vector3& vector, Vector3 defaultVector = {}); // "1,2,3" or "1 2 3"
bool GetIntegerFromString(std::string_view str, int& number, int defaultNumber = 0); // reads 12 from "Slot12"

// Returns the localisation key for a refusal of the server: Error_ERR_FULL for the code ERR_FULL, Error_Refused for a
// code without a text. An answer that is no code is returned unchanged.
std::string RefusalKey(const std::string& answer);
// Returns the localised text for a refusal of the server. If there is no such text, returns `answer` in brackets.
std::string RefusalNote(const std::string& answer);

} // namespace game::UtilFunctions
