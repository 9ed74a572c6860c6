#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "client/Game.h"
#include "client/data/Enumerations.h"
#include "engine/base/OrderedMap.h"

namespace game {

// The gems of one colour by grade; index 0 is grade 1.
struct GemInformation {
    static constexpr int GRADES = 6;
    std::vector<int> count; // can have fewer than GRADES entries; missing entries count as 0
};

class UserGemInformation {
public:
    Shared<GemInformation> RedGems;
    Shared<GemInformation> BlueGems;
    Shared<GemInformation> GreenGems;
    Shared<GemInformation> YellowGems;
    Shared<GemInformation> GrayGems;
    Shared<GemInformation> RainbowGems;

    Shared<GemInformation> GetGemInformation(GEM_TYPE gemType) const;
    int* Count(GEM_TYPE gemType, int grade); // points to the amount, which can be changed; null for an unknown grade
    int GetAmount(REWARD_TYPE gem_type, int grade) const;
    int GetAmount(GEM_TYPE gem_type, int grade) const;
    static std::string GetIconPath(REWARD_TYPE gem_type, int grade); // grade from 1
    static std::string GetIconPath(GEM_TYPE gem_type, int grade);    // grade from 0
    // Splits a name: "red_3" becomes RED_GEM and 3.
    static void ConvertNameToGemType(std::string_view gem_name, GEM_TYPE& out_gemtype, int& out_gemgrade);
};

} // namespace game
