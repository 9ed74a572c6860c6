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

// Turns a hero into his next awakened form, for gems and gold. Some heroes can awaken once, others twice: there is a
// layout for each.
class HeroAwakeScript : public Component {
public:
    // Set by the template.
    Ref<Object> firstAwake, secondAwake; // the layouts for one and for two awakenings
    std::vector<Ref<HeroSlot>> firstAwakeSlot, secondAwakeSlot; // cards of the hero's forms, from the base form on
    Ref<Object> firstFrame, secondFrame; // around the second and the third form: the next one is framed
    // Veils: baseDisable covers the base form after the first awakening, secondDisable the last form until then.
    Ref<Object> baseDisable, secondDisable;
    Ref<Label> firstAwakenLabel, secondAwakenLabel, firstAwakenNameLabel, secondAwakenNameLabel;
    Ref<Object> first_awakeInfoButton, second_awakeInfoButton, second_awakeInfoButton2;
    Ref<Grid> gemGrid;
    Ref<GemSlot> baseGemSlot; // hidden; all gems of the grid are copies of it
    Ref<PriceButton> price;
    Ref<Object> cantAwakeLabel;
    Color onAwakenColor, offAwakenColor; // colours of the captions; onAwakenColor marks the next form
    Ref<WorldInventoryScript> invScript;
    Ref<HeroAwakeCompareScript> heroAwakeCompareScript;
    Ref<Object> AwakenEffectPrefab;

    void Initialize(const Shared<CharacterInformation>& target);
    void OnHero(const Shared<CharacterInformation>& info) { Initialize(info); }
    // Returns a copy of the hero in the form with this number, without runes and costume.
    static Shared<CharacterInformation> GetAwakeCharInfo(const CharacterInformation& target, int vnum);

    void OnDestHeroClick(HeroSlot* slot);
    void OnCompareFirst() { Compare(firstAwakeSlot, 0); }
    void OnCompareSecond() { Compare(secondAwakeSlot, 0); }
    void OnCompareSecond2() { Compare(secondAwakeSlot, 1); }
    void OnCompareAwakeInfo(HeroSlot* baseSlot, HeroSlot* resultSlot);
    void OnAwake();
    void OnTopAgain() { Initialize(targetInfo); } // after a screen above has closed: the player may have got gems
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
