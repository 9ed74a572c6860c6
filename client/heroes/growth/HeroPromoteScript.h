#pragma once

#include "client/Game.h"
#include "engine/core/Task.h"

namespace engine {
class Label;
class PriceButton;
} // namespace engine

namespace game {

class CharacterInformation;
class HeroSlot;
class SkillLevelUpScript;
class StatLines;
class WorldInventoryScript;

// Gives a hero one more star by consuming another hero with as many stars. Both must be at their highest level.
class HeroPromoteScript : public Component {
public:
    // Set by the template.
    Ref<HeroSlot> targetSlot, resultSlot;
    Ref<HeroSlot> mtlSlot; // hidden while it is empty
    Ref<Object> promoteEffect; // the scene of the promotion, with a part for each step, such as "Star3->4"
    Ref<PriceButton> price;
    Ref<StatLines> gains; // how the new star changes the target's stats; hidden if he can't get a star
    Ref<Label> future; // the target's attack at his new highest level
    Ref<WorldInventoryScript> invScript;
    Ref<SkillLevelUpScript> skillLevelupScript;

    void Initialize(const Shared<CharacterInformation>& target);
    void OnHero(const Shared<CharacterInformation>& info); // adds this material, or removes it if it is chosen already
    void OnMaterialHero(HeroSlot* slot);
    void ResetSlots();
    void OnEvolve();
    virtual Task<> StartPromoteProcess();
    void OnEnhance(); // returns to the fusion panel (HeroFusionScript)
    void OnEnhanceCancel(); // empties all cards
    void ResetPromoteCandidates();
    void OnResultInfo(HeroSlot* slot);

private:
    void ShowGains(const CharacterInformation& target);
    std::string WhyNot(const CharacterInformation& target, const CharacterInformation* material) const;
    Task<> ShowPromotion(CharacterInformation before, Shared<CharacterInformation> hero);

    bool isPromoting = false;
};

} // namespace game
