#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "client/data/Enumerations.h"
#include "engine/base/Vector.h"

// Icons and texts of rewards and gems.
namespace game::UtilFunctions {

// Returns the sprite name in the atlas "RewardIcon_Atlas", or nullopt for another atlas.
std::optional<std::string> GetRewardSpriteName(REWARD_TYPE reward_type, std::string_view reward_value_0,
                                               std::string_view reward_value_1, std::string_view AtlasName);
std::optional<std::string> GetRewardSpriteName(PRODUCT_TYPE type, std::string_view AtlasName);
std::string GetRewardText(REWARD_TYPE reward_type, std::string_view value0, std::string_view value1,
                          std::string_view value2);
std::string GetGemTexturePath(REWARD_TYPE gem, int grade);
std::string GetGemTexturePath(GEM_TYPE gem, int grade);
Vector2 GetSpriteResize(Vector2 size, float Standard);

PARTY_TYPE GetWorldBossPartyType(int Act); // `Act` is the number of the world boss, 1 to 5

} // namespace game::UtilFunctions
