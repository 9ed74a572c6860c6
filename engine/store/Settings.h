#pragma once

#include <string>
#include <string_view>

namespace engine {

// Small values that the player's machine remembers, by a key in exact letter case. Reading costs a look-up in memory.
// A change is on disk a moment later, and at the latest when the application pauses or ends. Main thread only.
class Settings {
public:
    // The fallback also stands in for a value of another kind.
    static int integer(std::string_view key, int fallback = 0);
    static float number(std::string_view key, float fallback = 0);
    static std::string text(std::string_view key, std::string_view fallback = {});

    static void setInteger(std::string_view key, int value);
    static void setNumber(std::string_view key, float value);
    static void setText(std::string_view key, std::string_view value);

    static bool has(std::string_view key);
    static void remove(std::string_view key);

    static void save(); // now; nobody has to
};

} // namespace engine
