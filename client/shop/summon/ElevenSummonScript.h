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

// Up to eleven new heroes in sealed letters, which the player opens one by one or all together. Then he can pick some to
// sell, or to turn into soul stones.
//
// The names of the letters' holders end in their number, from 01. The face of a letter is a copy of one of four templates;
// its part "TouchEffect" is the open card.
class ElevenSummonScript : public Component {
public:
    static constexpr size_t MaxCardCount = 11;

    // Set by the template.
    Ref<Object> CardUiRoot; // all letters
    Ref<Grid> lowerCards; // centred again when fewer are shown
    std::vector<Ref<Object>> cards, cardPositions, selectedPositions; // holders, places of the faces, marks
    Ref<Object> CriticalSummonPrefab;
    Ref<Object> normalSpecialCard, goodSpecialCard, normalGeneralCard, goodGeneralCard; // templates of the faces
    Ref<Object> ButtonOpenAll, ButtonClose, ButtonSelectAll, ButtonSell, ButtonSellDisable, ButtonSoulExtraction,
        ButtonSoulExtractionDisable;
    Ref<Label> SelectAllLabel;
    Ref<Object> UiPanel; // boxes open above it
    Ref<Object> Veil; // keeps touches away while something is under way
    Ref<Object> SellEffect, ExtractEffectFire, ExtractEffectWater, ExtractEffectForest, ExtractEffectLight,
        ExtractEffectDark;
    Ref<Object> SoulStoneAmountContainer;
    Ref<Label> FireStoneAmount, WaterStoneAmount, ForestStoneAmount, LightStoneAmount, DarkStoneAmount;
    Ref<Label> FireStoneEarnAmount, WaterStoneEarnAmount, ForestStoneEarnAmount, LightStoneEarnAmount,
        DarkStoneEarnAmount;
    float cardEffectTerm = 0.2f; // seconds before each effect
    float resultPopUpTerm = 0.6f; // and after the last one
    std::vector<Color> rankColors; // of the light behind the letters, from 3 stars on
    std::vector<Ref<SoundClip>>
        arrivals; // a note for each letter that comes, from the first to the last one again and again
    Ref<SoundClip> goodArrival; // besides, for a good one
    std::vector<Ref<SoundClip>> openings; // of a letter, from 3 stars on

    void Initialize(const SummonedHeroes& summoned);
    void OnTouch(Object* card); // the first one ends the wait for the letters
    void OnOpen(Object* card);
    void Open(Object* card);
    bool IsOpened(Object* card) const; // also true for what can't be opened
    void OnOpenAll();
    void InvokeButton();
    void Select(Object* card);
    void ShowSelectMode();
    void SetSoulStoneCurrentAmountLabels();
    void SetSoulStoneSelectedAmountLabels();
    void OnSelectAll();
    void OnSellSelected() { SayFarewell(Farewell::Sale); }
    void OnSoulExtractSelected() { SayFarewell(Farewell::SoulStones); }
    void HideCards(); // a box would open behind them
    void UnhideCards();
    void Close();

    std::vector<Shared<CharacterInformation>> heroes;
    SUMMON_TYPE summonType{};

    void onCreated() override;
    void onStarted() override;
    void onFrame() override;
    void onDestroyed() override;

private:
    size_t IndexOf(const Object* card) const; // MaxCardCount or more: none
    void LayOut();
    Task<> Arrive();
    void ShowButtons(bool isSelecting);
    void ShowMarks();
    bool IsMarked(size_t index) const;
    std::vector<size_t> Marked() const;
    Task<> Reveal(size_t index); // opens a letter, after the entrance of a rare guest
    Task<> OpenOne(size_t index);
    Task<> OpenAllProcess();
    void EndOpening();
    void SayFarewell(Farewell way);
    Task<> FarewellProcess(Farewell way);
    const Ref<Object>& EffectOf(Farewell way, size_t index) const;

    int goodStarRateMin = 3;
    std::vector<Ref<Object>> cardObjects; // the faces
    bool bOpenAll = false; // pressed
    bool isSelectMode = false, wasSelectMode = false;
    bool isHidden = false;
    bool isWorking = false;
};

} // namespace game
