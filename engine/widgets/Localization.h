#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Format.h"

namespace engine {

// The texts of the application by key, in the player's language. They come from CSV tables: the first line names the
// key column and the languages, each further line holds a key and its texts. A text with commas or line breaks stands
// in quotes; "\n" in a text is a line break too.
class Localization {
public:
    // Adds a table. If a key is known already, the table's texts replace the old ones.
    static void merge(std::string table);
    static void clear();

    // The English name of the language, such as "Korean". Stored in the settings as "Language". A change applies to the
    // next look-up; changeLanguage() also updates all labels.
    static std::string language();
    static void setLanguage(std::string_view language);
    static const std::vector<std::string>& languages(); // all languages that the tables contain

    static bool has(std::string_view key);
    static std::string_view text(std::string_view key); // the key itself if it is unknown
};

// Returns the text of a key with its placeholders filled: localized("Text_LockStage", act, stage). A text without
// placeholders, or with broken ones, is returned as it is.
template <class... Args>
std::string localized(std::string_view key, const Args&... values) {
    if constexpr (sizeof...(Args) == 0) return std::string(Localization::text(key));
    else return formatLeniently(Localization::text(key), {FormatValue(values)...});
}

} // namespace engine
