#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace engine {

// Persistent key-value store for small values. Keys are case-sensitive. Reads come from memory. Changes are written to
// disk after about 100 ms, and when the application pauses or ends. Main thread only.
class Settings {
public:
    // Set this to false in a program that forks, so that changes stay in memory. The new process would lack the thread
    // that writes them, and could wait forever for a lock that this thread held.
    static inline bool areWritten = true;

    // Returns the fallback when the key is missing or has a value of another type.
    static int integer(std::string_view key, int fallback = 0);
    static float number(std::string_view key, float fallback = 0);
    static std::string text(std::string_view key, std::string_view fallback = {});

    static void setInteger(std::string_view key, int value);
    static void setNumber(std::string_view key, float value);
    static void setText(std::string_view key, std::string_view value);

    static bool has(std::string_view key);
    static std::vector<std::string> keys(std::string_view beginning);
    static void remove(std::string_view key);

    static void save(); // writes all changes to disk before this returns
};

} // namespace engine
