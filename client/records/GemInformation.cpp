#include "client/records/GemInformation.h"

#include "client/data/UtilRewards.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/core/Class.h"

namespace game {

static Shared<GemInformation> UserGemInformation::* const colours[] = { // in the order of GEM_TYPE
    &UserGemInformation::RedGems,    &UserGemInformation::BlueGems, &UserGemInformation::GreenGems,
    &UserGemInformation::YellowGems, &UserGemInformation::GrayGems, &UserGemInformation::RainbowGems};

Shared<GemInformation> UserGemInformation::GetGemInformation(GEM_TYPE gemType) const {
    const auto colour = static_cast<size_t>(gemType);
    return colour < std::size(colours) ? this->*colours[colour] : nullptr;
}

int* UserGemInformation::Count(GEM_TYPE gemType, int grade) {
    if (grade < 1 || grade > GemInformation::GRADES) return nullptr;
    auto& gems = this->*colours[static_cast<size_t>(gemType)];
    if (!gems) gems = make<GemInformation>();
    const auto index = static_cast<size_t>(grade - 1);
    if (index >= gems->count.size()) gems->count.resize(index + 1);
    return &gems->count[index];
}

int UserGemInformation::GetAmount(GEM_TYPE gem_type, int grade) const {
    const auto gems = GetGemInformation(gem_type);
    if (!gems) return 0;
    if (grade < 1 || grade > GemInformation::GRADES) throw IndexError(format("There are no gems of grade {0}", grade));
    const auto index = static_cast<size_t>(grade - 1);
    return index < gems->count.size() ? gems->count[index] : 0;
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
