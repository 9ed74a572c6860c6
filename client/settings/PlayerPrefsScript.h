#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "client/Game.h"

namespace game {

// The settings stored on this device, with a cache for the whole run. The default value of the first read of a key is
// cached too and stays until the key is written.
class PlayerPrefsScript {
public:
    static void SetInt(const std::string& key, int value);
    static int GetInt(const std::string& key, int defaultValue = 0);
    static void SetFloat(const std::string& key, float value);
    static float GetFloat(const std::string& key, float defaultValue = 0);
    static void SetString(const std::string& key, const std::string& value);
    static std::optional<std::string> GetString(const std::string& key, std::optional<std::string> defaultValue = {});
    static bool HasKey(const std::string& key);
    static void DeleteKey(const std::string& key);
    static void DeleteAll(); // the game's own marks and choices; volumes, language and graphics stay
    static void ForgetAccount(); // what names or counts something of an account that has ended
    static void ForgetPlayer(); // all of these, and what the device remembers of its player
    static void BelongTo(int64_t player); // forgets another player
    static constexpr int64_t withoutServer = 0; // the player of the accounts that end with the program
    static bool HasServerPlayer(); // the last player has an account on a server
};

} // namespace game
