#pragma once

#include <string>
#include <vector>

#include "client/Game.h"
#include "engine/core/Task.h"

namespace engine {
class Label;
class PriceButton;
class Sprite;
class Toggle;
} // namespace engine

namespace game {

class CharacterInformation;
class HeroSlot;
class SkillLevelUpScript;
class SkillSlot;
class StatLines;
class WorldInventoryScript;

// Trains a hero, the target, by consuming other heroes, the materials. Materials of the target's kind also raise his
// skills, and so do units of JOB_TYPE::Skill.
class HeroFusionScript : public Component {
public:
    // Set by the template.
    Ref<HeroSlot> targetSlot;
    std::vector<Ref<HeroSlot>> mtlSlots; // cards of the chosen materials; a hidden card is free
    std::vector<Ref<SkillSlot>> targetSkillSlots; // the target's active skills; the parent of an unused slot is hidden
    Ref<Object> targetSkillUpEffect1, targetSkillUpEffect2; // shown if the first or second skill will rise
    Ref<Object> mtlEffectPrefab; // flies from each consumed material to the target
    Ref<Object> statContainer; // preview of the gains; hidden without a target
    Ref<StatLines> stats;
    Ref<Sprite> guageBar;
    Ref<Label> guageLabel, prevLevel, nextLevel;
    Ref<PriceButton> price;
    Ref<Toggle> promoteToggle; // opens the promotion; the toggle is on, and glows, while the target can be promoted
    Ref<SkillLevelUpScript> skillLevelupScript;
    // criticalExp is shown if the fusion gave extra experience, levelUpEffect after a new level.
    Ref<Object> criticalExp, levelUpEffect;
    Ref<WorldInventoryScript> invScript;
    Ref<Object> noTarget; // asks the player to choose a target
    Ref<Label> teachers; // asks the player to choose the heroes to be consumed
    std::vector<Ref<Object>> LockObjects; // not used: no template sets it

    void Initialize(const Shared<CharacterInformation>& target); // null: no target
    void TargetSlotInitialize(const Shared<CharacterInformation>& target);
    void UpdateNextStat();

    int CurrentMTL_EXP() const;
    int CurrentMTL_COUNT() const;
    bool IsTargetMaxSkillLevel() const;
    // If this returns false, reasonMessage is the key of a text that says why, or empty if the panel is busy or has no
    // target.
    bool CanAddMaterial(const Shared<CharacterInformation>& materialCandidate, std::string& reasonMessage) const;
    void OnHero(const Shared<CharacterInformation>& info); // adds this material, or removes it if it is chosen already
    void OnMaterialHero(HeroSlot* slot);
    void ResetSlots();
    void OnFusionCancel(); // empties all cards

    std::vector<Shared<CharacterInformation>> Materials() const;

    void OnFusion();
    virtual Task<> StartFusionProcess();
    void OnPromote();

private:
    // The level and experience that a hero reaches with additional experience.
    struct Climb {
        int level = 0, gained = 0, exp = 0, needed = 1;
        bool isCapped = false; // the hero reaches his highest level, and some experience is lost
    };
    static Climb climb(const CharacterInformation& hero, int exp);

    Shared<CharacterInformation> Target() const;
    bool GivesSkillLevel(const CharacterInformation& material) const;
    void ShowGauge(const CharacterInformation& target, const Climb& next);
    void ShowSkillGains(const CharacterInformation& target);
    Task<bool> MayFuse(Shared<CharacterInformation> target, std::vector<Shared<CharacterInformation>> materials);
    Task<> FlyToTarget(std::vector<Ref<HeroSlot>> cards);
    Task<> ShowHugeSuccess();
    Task<> TellMaxLevel(Shared<CharacterInformation> hero);

    bool isFusing = false;
};

} // namespace game
