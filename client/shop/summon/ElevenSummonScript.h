#pragma once

#include <vector>

#include "client/Game.h"
#include "client/model/SummonedHeroes.h"
#include "client/shop/summon/Farewell.h"

namespace engine {
class Grid;
class Label;
class SoundClip;
} // namespace engine

namespace game {

// Up to eleven new heroes in sealed letters, which the player opens one by one or all together. Then he can pick some
// to sell, or to turn into soul stones.
//
// Each letter has an object in `cards`, whose name ends in the number of the letter, from 01. The letter itself is a
// copy of one of four templates; the part "TouchEffect" of each template is the open card.
class ElevenSummonScript : public Component {
public:
    static constexpr size_t MaxCardCount = 11;

    // Set by the template.
    Ref<Object> CardUiRoot; // the parent of all letters
    Ref<Grid> lowerCards; // the lower row of letters, which is centred if some are missing
    // For each letter: the object to touch, the parent of the copied template, and the mark of a chosen hero.
    std::vector<Ref<Object>> cards, cardPositions, selectedPositions;
    Ref<Object> CriticalSummonPrefab;
    // Templates of the letters: "general" for the summon with ten normal letters, "special" for all other summons;
    // "good" for heroes with many stars, "normal" for all other heroes.
    Ref<Object> normalSpecialCard, goodSpecialCard, normalGeneralCard, goodGeneralCard;
    Ref<Object> ButtonOpenAll, ButtonClose, ButtonSelectAll, ButtonSell, ButtonSellDisable, ButtonSoulExtraction,
        ButtonSoulExtractionDisable;
    Ref<Label> SelectAllLabel;
    Ref<Object> UiPanel; // parent of message boxes while this screen is open
    Ref<Object> Veil; // blocks touches while `isWorking` is true
    Ref<Object> SellEffect, ExtractEffectFire, ExtractEffectWater, ExtractEffectForest, ExtractEffectLight,
        ExtractEffectDark;
    Ref<Object> SoulStoneAmountContainer;
    Ref<Label> FireStoneAmount, WaterStoneAmount, ForestStoneAmount, LightStoneAmount, DarkStoneAmount;
    Ref<Label> FireStoneEarnAmount, WaterStoneEarnAmount, ForestStoneEarnAmount, LightStoneEarnAmount,
        DarkStoneEarnAmount;
    float cardEffectTerm = 0.2f; // seconds before the effect on each hero who is sold or turned into soul stones
    float resultPopUpTerm = 0.6f; // seconds after the last effect until the message about a sale, or until closing
    std::vector<Color> rankColors; // colours of the light behind a letter: for up to 3 stars, for 4 stars, and so on
    // Sounds of the arriving letters, one after the other. After the last sound the list begins again.
    std::vector<Ref<SoundClip>> arrivals;
    Ref<SoundClip> goodArrival; // additional sound for a hero with many stars
    std::vector<Ref<SoundClip>> openings; // sounds of an opening letter: for up to 3 stars, for 4 stars, and so on

    void Initialize(const SummonedHeroes& summoned);
    // Opens a letter. If all letters are open, marks the hero for a sale or for soul stones, or removes the mark. The
    // first touch also shows the button "open all", which otherwise appears after some seconds.
    void OnTouch(Object* card);
    void OnOpen(Object* card);
    void Open(Object* card);
    bool IsOpened(Object* card) const; // also true if the card has no part to open
    void OnOpenAll();
    void InvokeButton();
    void Select(Object* card);
    void ShowSelectMode();
    void SetSoulStoneCurrentAmountLabels();
    void SetSoulStoneSelectedAmountLabels();
    void OnSelectAll();
    void OnSellSelected() { SayFarewell(Farewell::Sale); }
    void OnSoulExtractSelected() { SayFarewell(Farewell::SoulStones); }
    void HideCards(); // called by message boxes, which the cards would cover
    void UnhideCards();
    void Close();

    std::vector<Shared<CharacterInformation>> heroes;
    SUMMON_TYPE summonType = SUMMON_TYPE::CRYSTAL_SCROLL_10;

    void onCreated() override;
    void onStarted() override;
    void onFrame() override;
    void onDestroyed() override;

private:
    size_t IndexOf(const Object* card) const; // MaxCardCount if there is no such card
    void LayOut();
    Task<> Arrive();
    void ShowButtons(bool isSelecting);
    void ShowMarks();
    bool IsMarked(size_t index) const;
    std::vector<size_t> Marked() const;
    Task<> Reveal(size_t index); // opens a letter; for a hero with 4 or more stars, shows his entrance first
    Task<> OpenOne(size_t index);
    Task<> OpenAllProcess();
    void EndOpening();
    void SayFarewell(Farewell way);
    Task<> FarewellProcess(Farewell way);
    const Ref<Object>& EffectOf(Farewell way, size_t index) const;

    int goodStarRateMin = 3;
    std::vector<Ref<Object>> cardObjects; // copies of the letters' templates, by index
    bool bOpenAll = false; // the button "open all" was pressed
    bool isSelectMode = false, wasSelectMode = false;
    bool isHidden = false;
    bool isWorking = false;
};

} // namespace game
