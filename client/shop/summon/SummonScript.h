#pragma once

#include <vector>

#include "client/Game.h"
#include "client/ui/SummonedCards.h"
#include "engine/core/Task.h"

namespace engine {
class Grid;
class Label;
class PriceButton;
class ScrollView;
} // namespace engine

namespace game {

class MileageScript;

// The page of the shop on which the player summons heroes.
class SummonScript : public Component {
public:
    // Set by the template; each may be missing.
    Ref<ScrollView> scrollView;
    Ref<Grid> grid;
    Ref<Label> normalHeroScrollAmount, normal10ScrollAmount, rareHeroScrollAmount, rare10ScrollAmount;
    Ref<Object> rareCardIcon, rareCashIcon; // beside rareHeroScrollAmount: a letter, or crystals if the player has none
    Ref<PriceButton> letterButton, lettersButton, rareButton, crystalsButton, specialButton, friendButton, itemButton;
    Ref<Object> rareHeroScrollNew;
    std::vector<Ref<Object>> summonEventObj, specialSummonObj; // shown during an event; a Label on them shows its name
    Ref<Label> eventTime, specialTime; // time until each event ends
    Ref<Object> summonCard, summonCards, itemPopup; // templates for one new hero, several heroes and an item
    Ref<MileageScript> mileageScript;
    Ref<Object> guideMaker; // marks the button that a beginner should press next

    void Initialize();
    void SetAmounts();

    void SummonNormal() { Summon(SUMMON_TYPE::NORMAL_SCROLL); }
    void SummonNormal10() { Summon(SUMMON_TYPE::NORMAL_SCROLL_10); }
    void SummonRare(); // takes a letter, or crystals if the player has none
    void Summon10() { Summon(SUMMON_TYPE::CRYSTAL_SCROLL_10); }
    void SummonSpecial10() { Summon(SUMMON_TYPE::CRYSTAL_SCROLL_10_1); }
    void SummonNormalFriend() { Summon(SUMMON_TYPE::FRIEND_SCROLL); }
    void SummonNormalItemFriend();

    // Shows new heroes, even while this page is hidden: the shop for soul stones uses a page that is never shown.
    void StartSummmonCard(std::vector<Shared<CharacterInformation>> heroes, SUMMON_TYPE type);

    SUMMON_TYPE currentSummonType{};

    void onFrame() override;

private:
    void Summon(SUMMON_TYPE type);
    Task<> SummonProcess(SUMMON_TYPE type);
    Task<> SummonItemProcess();
    void ShowGuide();

    SummonedCards cards;
    bool isSummoning = false;
};

} // namespace game
