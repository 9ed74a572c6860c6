#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Format.h"

namespace engine {

// The texts of the application by key, in the player's language. They come from tables: the first line names
// the key column and the languages, each further line holds a key and its texts. A text with commas or line
// ends stands in quotes; "\n" in a text is a line end too.
class Localization {
public:
    // A key that is already there takes the new texts.
    static void merge(std::string table);
    static void clear();

    // In English: "Korean". Kept in the settings as "Language"; a change shows at the next look-up.
    static std::string language();
    static void setLanguage(std::string_view language);
    static const std::vector<std::string>& languages(); // that the tables know

    static bool has(std::string_view key);
    static std::string_view text(std::string_view key); // the key itself when there is none
};

// The text of a key, with values for its places: localized("Text_LockStage", act, stage). A text that has no
// such place, or a broken one, is shown as it stands.
template <class... Args>
std::string localized(std::string_view key, const Args&... values) {
    if constexpr (sizeof...(Args) == 0) return std::string(Localization::text(key));
    else return formatLeniently(Localization::text(key), {FormatValue(values)...});
}

} // namespace engine
