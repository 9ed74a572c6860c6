#pragma once

#include <vector>

#include "client/data/Row.h"
#include "engine/base/Vector.h"
#include "engine/core/Task.h"

namespace engine {
class Grid;
class Label;
class PriceButton;
} // namespace engine

namespace game {

class CharacterInformation;
class GemSlot;
class HeroAwakeCompareScript;
class HeroSlot;
class WorldInventoryScript;
struct CHeroData;

// Turns a hero into his next awakened form, for gems and gold. Some heroes can awaken once, others twice: each case has
// its own layout.
class HeroAwakeScript : public Component {
public:
    // Set by the template.
    Ref<Object> firstAwake, secondAwake; // the layouts for one and for two awakenings
    std::vector<Ref<HeroSlot>> firstAwakeSlot, secondAwakeSlot; // cards of the hero's forms, from the base form on
    // One of these marks the form that the hero gets next: firstFrame the second form, secondFrame the third.
    Ref<Object> firstFrame, secondFrame;
    // secondDisable covers the last form while the hero is not awakened. baseDisable covers the base form after the
    // first awakening.
    Ref<Object> baseDisable, secondDisable;
    Ref<Label> firstAwakenLabel, secondAwakenLabel, firstAwakenNameLabel, secondAwakenNameLabel;
    Ref<Object> first_awakeInfoButton, second_awakeInfoButton, second_awakeInfoButton2;
    Ref<Grid> gemGrid;
    Ref<GemSlot> baseGemSlot; // hidden; all gems of the grid are copies of it
    Ref<PriceButton> price;
    Ref<Object> cantAwakeLabel;
    // Colours for the names of the forms: onAwakenColor for the next form, offAwakenColor for the other.
    Color onAwakenColor, offAwakenColor;
    Ref<WorldInventoryScript> invScript;
    Ref<HeroAwakeCompareScript> heroAwakeCompareScript;
    Ref<Object> AwakenEffectPrefab;

    void Initialize(const Shared<CharacterInformation>& target);
    void OnHero(const Shared<CharacterInformation>& info) { Initialize(info); }
    // Returns a copy of `target` in the form `vnum`, without runes and costume.
    static Shared<CharacterInformation> GetAwakeCharInfo(const CharacterInformation& target, int vnum);

    void OnDestHeroClick(HeroSlot* slot);
    void OnCompareFirst() { Compare(firstAwakeSlot, 0); }
    void OnCompareSecond() { Compare(secondAwakeSlot, 0); }
    void OnCompareSecond2() { Compare(secondAwakeSlot, 1); }
    void OnCompareAwakeInfo(HeroSlot* baseSlot, HeroSlot* resultSlot);
    void OnAwake();
    // Updates the player's gems after another screen has closed.
    void OnTopAgain() { Initialize(targetInfo); }
    virtual Task<> StartAwakeProcess();

private:
    void ShowForms(const std::vector<Ref<HeroSlot>>& cards, const Rows<CHeroData>& forms);
    void ShowStages(bool isBase, bool isFirst);
    void ShowNeeds(const CHeroData& form);
    void Compare(const std::vector<Ref<HeroSlot>>& cards, size_t from);
    int Price() const;

    Shared<CharacterInformation> targetInfo;
    bool isAwaking = false;
};

} // namespace game
