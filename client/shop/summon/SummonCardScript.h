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

// The card of a hero who has just come: face down, then face up. A rare hero gets an entrance of his own instead, see
// CriticalSummonScript.
class SummonCardScript : public Component {
public:
    // Set by the template.
    Ref<HeroSlotCard> heroSlotCard;
    Ref<Object> FrontCard, BackCard; // both have tweens
    Ref<Sprite> letter; // of the back
    Ref<Object> SkipButton, BackButton, SelectAllButton, SellButton, SoulExtractButton;
    std::vector<Ref<Texture>> TypeTextures; // of the card, by SUMMON_TYPE
    Ref<Object> criticalSummon;             // template of the entrance
    Ref<Object> UiPanel;                    // boxes open above it
    Ref<SummonCard_ContinueDrawing> ContinueDrawingScript; // null: the first one below the card

    void Initialize(const SummonedHeroes& summoned); // shows the first
    bool IsCritical() const;
    Ref<Texture> CardTexture() const;

    void OnSkip();
    void OnFrontCardEnd(); // the card has turned
    void OnBackBtn();
    void OnSell();
    void OnSoulExtract();

    // The question before and the text after a sale, and the same with the price for soul stones.
    using Heroes = std::vector<Shared<CharacterInformation>>;
    static void MakeSellConfirmString(const Heroes& heroes, std::string& confirm, std::string& result);
    static void MakeSoulExtractionConfirmStringAndCost(const Heroes& heroes, std::string& confirm, std::string& result,
                                                       int& cost);

    Shared<CharacterInformation> info;
    SUMMON_TYPE summonType{};
    bool bFrontMode = false; // face up

    void onStarted() override;

private:
    Task<> SayFarewell(Farewell way);
    bool isWorking = false;
};

bool isRareGuest(SUMMON_TYPE type, int star_rate); // deserves an entrance

} // namespace game
