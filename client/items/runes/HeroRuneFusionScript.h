#pragma once

#include "client/items/EnhancementScript.h"

namespace game {

class HeroRuneScript;

// Raises the level of a rune by consuming others.
class HeroRuneFusionScript : public EnhancementScript {
public:
    Ref<HeroRuneScript> runeScript; // set by the template

protected:
    Shared<BaseInformation> Find(int64_t id) const override;
    int NeededExp(const BaseInformation& target, int level) const override;
    int PriceFor(const BaseInformation& target) const override;
    std::string NameOfBetter(const BaseInformation& thing, const BaseInformation& target) const override;
    std::vector<std::string> Gains(const BaseInformation& target, int level) const override;
    void Mark(int64_t id, bool on) override;
    void ShowMaterial(const Shared<BaseInformation>& thing) override;
    Task<> RequestEnhancement(int64_t target, std::vector<int64_t> materials) override;
    void Improved(const Shared<BaseInformation>& target) override;
};

} // namespace game
