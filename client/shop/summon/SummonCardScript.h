#pragma once

#include <string>
#include <vector>

#include "client/Game.h"
#include "client/model/SummonedHeroes.h"
#include "client/shop/summon/Farewell.h"

namespace engine {
class Sprite;
class Texture;
} // namespace engine

namespace game {

class HeroSlotCard;
class SummonCard_ContinueDrawing;

// The card of a newly summoned hero, first face down, then face up. Rare heroes are presented by CriticalSummonScript
// instead.
class SummonCardScript : public Component {
public:
    // Set by the template.
    Ref<HeroSlotCard> heroSlotCard;
    Ref<Object> FrontCard, BackCard; // each plays its tweens when it is shown
    Ref<Sprite> letter; // the picture on the back
    Ref<Object> SkipButton, BackButton, SelectAllButton, SellButton, SoulExtractButton;
    std::vector<Ref<Texture>> TypeTextures; // pictures of the card, by SUMMON_TYPE
    Ref<Object> criticalSummon;             // template of the screen that presents a rare hero
    Ref<Object> UiPanel;                    // parent of message boxes while this screen is open
    Ref<SummonCard_ContinueDrawing> ContinueDrawingScript; // null: Initialize searches the card's children

    void Initialize(const SummonedHeroes& summoned); // shows the first hero
    bool IsCritical() const;
    Ref<Texture> CardTexture() const;

    void OnSkip();
    void OnFrontCardEnd(); // called at the end of BackCard's tween: shows FrontCard and the buttons
    void OnBackBtn();
    void OnSell();
    void OnSoulExtract();

    // These functions write the question for the player into `confirm`, and the message after the sale or extraction
    // into `result`. `cost` becomes the price of the extraction in gold.
    using Heroes = std::vector<Shared<CharacterInformation>>;
    static void MakeSellConfirmString(const Heroes& heroes, std::string& confirm, std::string& result);
    static void MakeSoulExtractionConfirmStringAndCost(const Heroes& heroes, std::string& confirm, std::string& result,
                                                       int& cost);

    Shared<CharacterInformation> info;
    SUMMON_TYPE summonType{}; // the summon that the repeat button makes
    SUMMON_TYPE cameBy{}; // the summon that brought this hero
    bool bFrontMode = false; // the card lies face up

    void onStarted() override;

private:
    Task<> SayFarewell(Farewell way);
    bool isWorking = false;
};

bool isRareHero(SUMMON_TYPE type, int star_rate); // rare heroes are presented by CriticalSummonScript

} // namespace game
