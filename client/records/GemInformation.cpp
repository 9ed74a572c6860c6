#include "client/records/GemInformation.h"

#include "client/data/UtilRewards.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/core/Class.h"

namespace game {

Shared<GemInformation> UserGemInformation::GetGemInformation(GEM_TYPE gemType) const {
    switch (gemType) {
        case GEM_TYPE::RED_GEM: return RedGems;
        case GEM_TYPE::BLUE_GEM: return BlueGems;
        case GEM_TYPE::GREEN_GEM: return GreenGems;
        case GEM_TYPE::YELLOW_GEM: return YellowGems;
        case GEM_TYPE::GRAY_GEM: return GrayGems;
        case GEM_TYPE::RAINBOW_GEM: return RainbowGems;
    }
    return nullptr;
}

int UserGemInformation::GetAmount(GEM_TYPE gem_type, int grade) const {
    auto gems = GetGemInformation(gem_type);
    if (!gems) return 0;
    if (grade < 1 || grade > static_cast<int>(gems->count.size()))
        throw IndexError(format("There are no gems of grade {0}", grade));
    return gems->count[static_cast<size_t>(grade - 1)];
}

// REWARD_TYPE and GEM_TYPE have the same order of colours.
static GEM_TYPE colourOf(REWARD_TYPE reward) {
    return static_cast<GEM_TYPE>(static_cast<int>(reward) - static_cast<int>(REWARD_TYPE::GEM_RED));
}
int UserGemInformation::GetAmount(REWARD_TYPE gem_type, int grade) const {
    return GetAmount(colourOf(gem_type), grade);
}

std::string UserGemInformation::GetIconPath(REWARD_TYPE gem_type, int grade) {
    return UtilFunctions::GetGemTexturePath(gem_type, grade);
}
std::string UserGemInformation::GetIconPath(GEM_TYPE gem_type, int grade) {
    return UtilFunctions::GetGemTexturePath(gem_type, grade + 1);
}

void UserGemInformation::ConvertNameToGemType(std::string_view gem_name, GEM_TYPE& out_gemtype, int& out_gemgrade) {
    auto parts = split(gem_name, '_');
    if (parts.size() < 2) throw IndexError("\"" + std::string(gem_name) + "\" names no grade");
    out_gemtype = toEnum<GEM_TYPE>(upper(parts[0]) + "_GEM");
    out_gemgrade = toInt(parts[1]);
}

RECORD(GemInformation) { FIELDS(count); }
RECORD(UserGemInformation) { FIELDS(RedGems, BlueGems, GreenGems, YellowGems, GrayGems, RainbowGems); }

} // namespace game
