#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "client/Game.h"

namespace game {

// The settings stored on this device, with a cache. If a key is not stored, the cache keeps the default value of its
// first read: later reads return that value, whatever their own default is, until the key is written.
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
    static void DeleteAll(); // deletes settings of the player, but keeps volumes, language and graphics
    static void ForgetAccount(); // removes settings that only fit the present account, such as the last used parties
    static void ForgetPlayer(); // calls DeleteAll and ForgetAccount, and forgets seen hints and sent invitations
    static void BelongTo(int64_t player); // calls ForgetPlayer if the last login was by another player
    // The id for BelongTo if the game runs without a server.
    static constexpr int64_t withoutServer = 0;
    static bool HasServerPlayer(); // whether the last player has an account on a server
};

} // namespace game
