#pragma once

#include <functional>
#include <string>
#include <vector>

#include "client/Game.h"
#include "engine/core/Task.h"

namespace engine {
class Label;
class PriceButton;
class Sprite;
class ValueRow;
} // namespace engine

namespace game {

class BaseInformation;
class EquipmentSlot;

// What experience does to a thing that has levels.
struct LevelPreview {
    int level = 0;
    float progress = 0; // levels that it gains, and the part of the next one
    bool isFull = false;
};
LevelPreview previewOf(const BaseInformation& thing, int gainedExp, const std::function<int(int level)>& neededExp);

// Raises the level of an item or a rune by consuming others. HeroItemFusionScript and HeroRuneFusionScript tell what differs.
class EnhancementScript : public Component {
public:
    // Set by the template.
    Ref<EquipmentSlot> targetSlot;
    std::vector<Ref<EquipmentSlot>> mtlSlots; // a card is free while its object is hidden
    Ref<ValueRow> levels; // of the target, now and then
    Ref<Sprite> guageBar;
    Ref<Label> guageLabel;
    Ref<PriceButton> price;
    std::vector<Ref<Label>> results; // what the new levels bring

    void Initialize(const Shared<BaseInformation>& target);
    void OnListed(const Shared<BaseInformation>& thing); // puts a thing of the list on a card, or takes it away
    void OnMaterial(EquipmentSlot* slot);
    void OnFusion();
    void ResetSlots();
    void UpdateNextStat();

    int64_t TargetId() const; // 0 while the panel is hidden
    std::vector<int64_t> MaterialIds() const;
    int CurrentMTL_EXP() const;
    bool maxLevelReached = false; // more materials would be wasted

protected:
    virtual Shared<BaseInformation> Find(int64_t id) const = 0; // among the player's things
    virtual int NeededExp(const BaseInformation& target, int level) const = 0;
    virtual int PriceFor(const BaseInformation& target) const = 0; // of each material
    // Of a material that is in any way better than what it is to improve. Else empty.
    virtual std::string NameOfBetter(const BaseInformation& thing, const BaseInformation& target) const = 0;
    virtual std::vector<std::string> Gains(const BaseInformation& target, int level) const = 0; // keys of texts
    virtual void Mark(int64_t id, bool on) = 0; // in the list
    virtual void ShowMaterial(const Shared<BaseInformation>& thing) = 0; // added last; null hides it
    virtual Task<> Ask(int64_t target, std::vector<int64_t> materials) = 0;
    virtual void Improved(const Shared<BaseInformation>& target) = 0;

private:
    Shared<BaseInformation> Target() const;
    void Release(EquipmentSlot& card);
    Task<> StartFusionProcess();
    bool isFusing = false;
};

} // namespace game
