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

// The level that a hero, an item or a rune reaches with more experience.
struct LevelPreview {
    int level = 0;
    float progress = 0; // gained levels with a fraction: 1.5 is one level and half of the next
    bool isFull = false;
};
LevelPreview previewOf(const BaseInformation& thing, int gainedExp, const std::function<int(int level)>& neededExp);

// Base of the panels that raise the level of an item or a rune by consuming others. The virtual functions contain what
// differs between items and runes.
class EnhancementScript : public Component {
public:
    // Set by the template.
    Ref<EquipmentSlot> targetSlot;
    std::vector<Ref<EquipmentSlot>> mtlSlots; // slots for materials; a hidden slot is free
    Ref<ValueRow> levels; // the target's level, before and after
    Ref<Sprite> guageBar;
    Ref<Label> guageLabel;
    Ref<PriceButton> price;
    std::vector<Ref<Label>> results; // texts about what the new levels add

    void Initialize(const Shared<BaseInformation>& target);
    // Called when the player touches an entry of the list: makes it a material, or removes it from the materials.
    void OnListed(const Shared<BaseInformation>& thing);
    void OnMaterial(EquipmentSlot* slot);
    void OnFusion();
    void ResetSlots();
    void UpdateNextStat();

    int64_t TargetId() const; // 0 if there is no target, or while the panel is hidden
    std::vector<int64_t> MaterialIds() const;
    int CurrentMTL_EXP() const;
    bool maxLevelReached = false; // the chosen materials are enough for the highest level, so no more can be added

protected:
    virtual Shared<BaseInformation> Find(int64_t id) const = 0; // one of the player's items or runes, or null
    virtual int NeededExp(const BaseInformation& target, int level) const = 0;
    virtual int PriceFor(const BaseInformation& target) const = 0; // gold for each material
    // Returns the name of the material `thing` if it is better than the target in any way, so that the player is
    // warned. Otherwise returns an empty text.
    virtual std::string NameOfBetter(const BaseInformation& thing, const BaseInformation& target) const = 0;
    // Returns what the target gains by rising to `level`, as text keys.
    virtual std::vector<std::string> Gains(const BaseInformation& target, int level) const = 0;
    virtual void Mark(int64_t id, bool on) = 0; // marks an entry of the list as chosen
    virtual void ShowMaterial(const Shared<BaseInformation>& thing) = 0; // shows the newest material; null hides it
    virtual Task<> RequestEnhancement(int64_t target, std::vector<int64_t> materials) = 0;
    virtual void Improved(const Shared<BaseInformation>& target) = 0;

private:
    Shared<BaseInformation> Target() const;
    void Release(EquipmentSlot& card);
    Task<> StartFusionProcess();
    bool isFusing = false;
};

} // namespace game
