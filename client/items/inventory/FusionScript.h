#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/base/Enum.h"
#include "engine/core/Task.h"

namespace engine {
class Grid;
class Label;
class PriceButton;
class Sprite;
} // namespace engine

namespace game {

class BaseInformation;
class CharacterInformation;
class EffectSpriteStarDest;
class GemSlot;
class InventoryScript;
class NewItemInformation;
class SkillLevelUpScript;
class SlotBase;
class StatLines;

// The panel of the old inventory that improves a hero or an item: by consuming others, by a new star, or by an
// awakening. InventoryScript calls it when the player touches a hero or an item in the lists.
class FusionScript : public Component {
public:
    MEMBER_ENUM(BASE_TYPE, NONE, HERO, ITEM, GEM);

    // ---- The target, its materials and what they bring (FusionScript.cpp) ----

    // Set by the template. In the panel for items, the parts for heroes are null.
    Ref<SlotBase> MainSlot, ResultSlot;
    std::vector<Ref<SlotBase>> materialSlots;
    Ref<Sprite> baseExpGuage, addExpGuage;
    Ref<Label> baseExp;
    Ref<Label> LEVEL_Value, LEVELResult_Value;
    Ref<StatLines> stats;
    std::vector<Ref<Label>> ItemStatNextLevelupLabel;
    Ref<PriceButton> fusionBtn, evolveBtn, awakeBtn; // only one of these is shown
    Ref<Object> evolveContainer; // shows the hero with his new star or after the awakening
    Ref<Object> CanEvolveText;
    Ref<Object> AwakeInfoPanel, CantAwake;
    Ref<Grid> awakeGemGrid;
    Ref<GemSlot> awakeGemBase; // copied for each gem
    Ref<InventoryScript> inventoryScript;

    void InitializeHero(int64_t uid);
    void InitializeItem(int64_t uid);
    void InitializeGem(int64_t uid); // logs an error: gems cannot be improved here
    void AddFusionMaterial(int64_t uid);
    void RemoveMaterialSlot(SlotBase* materialSlot);
    void CancelTargetBase();
    void SetSeeAwake() { SwitchTo(true); }
    void SetSeeFusion() { SwitchTo(false); }
    void OnSeeAwake(); // switches between enhancement and awakening
    void ResetSlots(); // shows the target without materials

    int64_t FUSION_BASE() const { return targetId; } // 0: none
    std::vector<int64_t> MaterialIds() const;
    bool IsMaterial(int64_t uid) const;

    // ---- Requests (FusionRequests.cpp) ----

    Ref<SkillLevelUpScript> levelupScript;
    Ref<Object> criticalExp; // shown if the enhancement gave extra experience
    Ref<EffectSpriteStarDest> fusionEffectBase; // a star that flies from a material to the target
    Ref<Object> fusionEffectMainSlot; // a light on the target, shown when a star arrives

    void RequestFusion();
    void RequestEvolve();
    void RequestAwake();
    bool CanEvolveMaterial() const;
    void EndStar(); // called when a flying star reaches the target

private:
    Shared<BaseInformation> Find(int64_t id) const;
    Shared<BaseInformation> Target() const { return Find(targetId); }
    Shared<CharacterInformation> Hero() const; // null if the target is an item
    Shared<NewItemInformation> Item() const;
    void SwitchTo(bool awakening);
    void SetTarget(int64_t uid);
    void ShowExperience();
    void ShowHero(const CharacterInformation& hero, int nextLevel);
    void ShowAwakening(const CharacterInformation& hero);
    int Price() const; // gold for all materials

    void Begin(Task<> task); // starts a request, if no other one is running
    Task<> StartFusionProcess();
    Task<> StartEvolveProcess();
    Task<> StartAwakeProcess();
    Task<> FusionEffect();
    void ShowChanged(int64_t uid);

    BASE_TYPE targetType = BASE_TYPE::NONE;
    int64_t targetId = 0;
    bool isAwake = false; // the panel shows the awakening
    Running<> work;
};

} // namespace game
