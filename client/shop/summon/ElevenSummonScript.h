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

// Shows up to eleven new heroes as cards that lie face down until the player opens them. Then he can select heroes to
// sell, or to turn into soul stones.
//
// The names of the objects in `cards` end in the number of the card, from 01. The child "TouchEffect" of a card is
// shown when the card is open.
class ElevenSummonScript : public Component {
public:
    static constexpr size_t MaxCardCount = 11;

    // Set by the template.
    Ref<Object> CardUiRoot;
    Ref<Grid> lowerCards;
    // Each card has a button in `cards`, a parent for its picture in `cardPositions`, and a mark in
    // `selectedPositions`.
    std::vector<Ref<Object>> cards, cardPositions, selectedPositions;
    Ref<Object> CriticalSummonPrefab;
    // Templates of the cards. "General": for the summon NORMAL_SCROLL_10; "Special": for all other summons. "good": for
    // heroes with many stars; "normal": for all other heroes.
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
    float resultPopUpTerm = 0.6f; // seconds to wait after the effect on the last hero
    std::vector<Color> rankColors; // colours of the light behind a card: for up to 3 stars, for 4 stars, and so on
    // Sounds of the cards when they appear, one after the other. After the last sound the list begins again.
    std::vector<Ref<SoundClip>> arrivals;
    Ref<SoundClip> goodArrival; // additional sound for a hero with many stars
    std::vector<Ref<SoundClip>> openings; // sounds of opening a card: for up to 3 stars, for 4 stars, and so on

    void Initialize(const SummonedHeroes& summoned);
    // Opens the card. When all cards are open, a touch selects or deselects the card's hero.
    void OnTouch(Object* card);
    void OnOpen(Object* card);
    void Open(Object* card);
    bool IsOpened(Object* card) const;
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
    // Opens a card. A hero with 4 or more stars is first presented by CriticalSummonScript.
    Task<> Reveal(size_t index);
    Task<> OpenOne(size_t index);
    Task<> OpenAllProcess();
    void EndOpening();
    void SayFarewell(Farewell way);
    Task<> FarewellProcess(Farewell way);
    const Ref<Object>& EffectOf(Farewell way, size_t index) const;

    int goodStarRateMin = 3;
    std::vector<Ref<Object>> cardObjects; // the cards made from the templates, in the order of `heroes`
    bool bOpenAll = false; // the button "open all" was pressed
    bool isSelectMode = false, wasSelectMode = false;
    bool isHidden = false;
    bool isWorking = false;
};

} // namespace game
