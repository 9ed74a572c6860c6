/*
 * Fills text templates with named values, checks and parses short inputs, and turns a server's
 * refusal into a text for the player. Both FormatProperty functions share fillByName and differ
 * only in where a value comes from: a map of texts or the fields of an object. RefusalNote builds
 * on RefusalKey, and IsNickname on WordLimitChecker.
 */
#include "client/data/UtilTexts.h"

#include <deque>
#include <vector>

#include "client/data/TableFaults.h"
#include "engine/base/DateTime.h"
#include "engine/base/Format.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/draw/PlainText.h"
#include "engine/widgets/Localization.h"

namespace game::UtilFunctions {

std::string GetMoneyUnit(int64_t amount) { return format("{0:N0}", amount); }

// Replaces names in braces by the values that `find` returns. `find` gets the name and the first letter of its format:
// "Rate" and "F" for "{Rate:F1}".
template <class Find>
static std::string fillByName(std::string_view fmt, Find find) {
    // Names become numbers for formatValues: "{Rate:F1} of {Max}, {Rate}" turns into "{0:F1} of
    // {1}, {0}". `find` is called once for each different name, with the format letter of its
    // first place.
    std::string pattern;
    std::vector<std::string> names;
    std::vector<FormatValue> filling;
    for (size_t at = 0;;) {
        size_t open = fmt.find('{', at);
        pattern += fmt.substr(at, open == std::string_view::npos ? open : open - at);
        if (open == std::string_view::npos) break;
        size_t end = fmt.find_first_of(",:}", open);
        if (end == std::string_view::npos) throw FormatError("A place without an end in \"" + std::string(fmt) + "\"");
        std::string name(fmt.substr(open + 1, end - open - 1));
        size_t index = static_cast<size_t>(std::find(names.begin(), names.end(), name) - names.begin());
        if (index == names.size()) {
            names.push_back(name);
            filling.push_back(find(name, fmt[end] == ':' ? fmt.substr(end + 1, 1) : ""));
        }
        pattern += "{" + std::to_string(index);
        // Continues at the delimiter, so that the next round copies ":F1}" into the pattern
        // unchanged.
        at = end;
    }
    return formatValues(pattern, filling);
}

std::string FormatPropertyDict(std::string_view fmt, const OrderedMap<std::string, std::string>& values,
                               std::string_view defaultValue) {
    return fillByName(fmt, [&](const std::string& name, std::string_view code) -> FormatValue {
        const std::string* value = values.find(name);
        if (!value) TableFaults::tell(format("no column is called {0}, which \"{1}\" shows", name, fmt));
        // The fault above is reported only during a check of the tables; the text shows the
        // default either way.
        if (!value) return defaultValue;
        if (code.empty()) return *value;
        // The values are texts, so a numeric format needs a conversion first: D takes a whole
        // number, other letters a float.
        if (code == "D") return toInt(*value);
        return toFloat(*value);
    });
}

std::string FormatProperty(std::string_view fmt, const ClassInfo& info, const void* object,
                           std::string_view defaultValue) {
    // A deque leaves its elements in place when it grows; a vector could move the strings and
    // break earlier references.
    std::deque<std::string> names; // keeps names of enumeration members, since FormatValue only refers to its text
    return fillByName(fmt, [&](const std::string& name, std::string_view) -> FormatValue {
        const Field* field = info.field(name);
        if (!field) return defaultValue;
        const void* value = field->in(object);
        // The kind decides how the raw memory is read, so `object` must be an instance of the
        // class that `info` describes.
        switch (field->type->kind) {
            case Type::Kind::Flag: return *static_cast<const bool*>(value);
            case Type::Kind::Int: return *static_cast<const int32_t*>(value);
            case Type::Kind::Int64: return *static_cast<const int64_t*>(value);
            case Type::Kind::Float: return *static_cast<const float*>(value);
            case Type::Kind::Double: return *static_cast<const double*>(value);
            case Type::Kind::Text: return *static_cast<const std::string*>(value);
            case Type::Kind::Date: return *static_cast<const DateTime*>(value);
            case Type::Kind::Enum:
                return names.emplace_back(field->type->members().nameOf(*static_cast<const int32_t*>(value)));
            default: return defaultValue;
        }
    });
}

bool WordLimitChecker(std::string_view str, int LengthMin, int LengthMax, bool bEmpty) {
    std::string_view text = trimmed(str);
    int length = characterCount(text);
    // True means refused. Outer blanks do not count, and an empty text is refused even if
    // LengthMin is 0.
    if (length == 0 || length < LengthMin || length > LengthMax) return true;
    return bEmpty && text.find(' ') != std::string_view::npos;
}

bool IsNickname(std::string_view name) { return !WordLimitChecker(name, 0, 8, true) && isName(name); }

bool GetVector3FromString(std::string_view str, Vector3& vector, Vector3 defaultVector) {
    // Set first, so that the caller has the default when the result is false.
    vector = defaultVector;
    auto parts = split(replaced(str, " ", ","), ',');
    if (parts.size() != 3) return false;
    vector = {toFloat(parts[0]), toFloat(parts[1]), toFloat(parts[2])};
    return true;
}

bool GetIntegerFromString(std::string_view str, int& number, int defaultNumber) {
    number = defaultNumber;
    // Finds where the closing digits start: 5 in "STAGE12", which gives 12. Without any other
    // character, npos + 1 wraps to 0.
    size_t start = str.find_last_not_of("0123456789") + 1;
    if (start == 0) return false;
    number = toInt(str.substr(start));
    return true;
}

std::string RefusalKey(const std::string& answer) {
    if (trimmed(answer).empty()) return "Error_Refused"; // the server has not said why
    const size_t code = answer.find("ERR_");
    // "LOGIN_ERR_FULL" counts as a code, "MYERR_FULL" does not. Testing for 0 first keeps the
    // index from going below the start.
    const bool isCode = code == 0 || (code != std::string::npos && answer[code - 1] == '_'); // codes can have a prefix
    if (!isCode || Localization::has(answer)) return answer;
    // Drops the prefix: "LOGIN_ERR_FULL" is looked up as "Error_ERR_FULL".
    const std::string key = "Error_" + answer.substr(code);
    return Localization::has(key) ? key : "Error_Refused";
}

std::string RefusalNote(const std::string& answer) {
    const std::string key = RefusalKey(answer);
    // An answer without a translation, such as a plain sentence, is shown in parentheses.
    return Localization::has(key) ? localized(key) : "(" + answer + ")";
}

} // namespace game::UtilFunctions
