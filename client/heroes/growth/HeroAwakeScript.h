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
    Ref<Object> firstFrame, secondFrame; // frames for the second and the third form; only the next form is framed
    // Veils: until the first awakening, secondDisable covers the last form. After it, baseDisable covers the base form.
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
    // Called when the screen that covered this one has closed: the player may have got gems.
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
