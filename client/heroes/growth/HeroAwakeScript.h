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

// Turns a hero into his next awakened form for gems and gold. A family has one awakening or two; each number has a layout
// of its own.
class HeroAwakeScript : public Component {
public:
    // Set by the template.
    Ref<Object> firstAwake, secondAwake; // the layouts
    std::vector<Ref<HeroSlot>> firstAwakeSlot, secondAwakeSlot; // the forms, from the base form on
    Ref<Object> firstFrame, secondFrame; // around the next awakening
    Ref<Object> baseDisable, secondDisable; // over a form that is past or out of reach
    Ref<Label> firstAwakenLabel, secondAwakenLabel, firstAwakenNameLabel, secondAwakenNameLabel;
    Ref<Object> first_awakeInfoButton, second_awakeInfoButton, second_awakeInfoButton2;
    Ref<Grid> gemGrid;
    Ref<GemSlot> baseGemSlot; // the others are copies of it
    Ref<PriceButton> price;
    Ref<Object> cantAwakeLabel;
    Color onAwakenColor, offAwakenColor; // of the captions
    Ref<WorldInventoryScript> invScript;
    Ref<HeroAwakeCompareScript> heroAwakeCompareScript;
    Ref<Object> AwakenEffectPrefab;

    void Initialize(const Shared<CharacterInformation>& target);
    void OnHero(const Shared<CharacterInformation>& info) { Initialize(info); }
    static Shared<CharacterInformation> GetAwakeCharInfo(const CharacterInformation& target, int vnum); // in that form

    void OnDestHeroClick(HeroSlot* slot);
    void OnCompareFirst() { Compare(firstAwakeSlot, 0); }
    void OnCompareSecond() { Compare(secondAwakeSlot, 0); }
    void OnCompareSecond2() { Compare(secondAwakeSlot, 1); }
    void OnCompareAwakeInfo(HeroSlot* baseSlot, HeroSlot* resultSlot);
    void OnAwake();
    void OnTopAgain() { Initialize(targetInfo); } // the player may have more gems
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
