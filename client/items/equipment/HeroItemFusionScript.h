#pragma once

#include "client/items/EnhancementScript.h"

namespace game {

class HeroEquipmentScript;
class NewItemInformation;

// Raises the level of an item by consuming others.
class HeroItemFusionScript : public EnhancementScript {
public:
    Ref<HeroEquipmentScript> equipScript; // set by the template

    // Returns what the item gains by rising to `level`, as text keys.
    static std::vector<std::string> GainsOf(const NewItemInformation& item, int level);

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
