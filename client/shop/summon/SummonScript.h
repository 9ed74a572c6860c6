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
    Ref<Object> rareCardIcon, rareCashIcon; // show whether the next rare summon costs a scroll or crystals
    Ref<PriceButton> letterButton, lettersButton, rareButton, crystalsButton, specialButton, friendButton, itemButton;
    Ref<Object> rareHeroScrollNew;
    std::vector<Ref<Object>> summonEventObj, specialSummonObj;
    Ref<Label> eventTime, specialTime; // time until each event ends
    Ref<Object> summonCard, summonCards, itemPopup; // templates for one new hero, several heroes and an item
    Ref<MileageScript> mileageScript;
    Ref<Object> guideMaker; // marks the button that a beginner should press next

    void Initialize();
    void SetAmounts();

    void SummonNormal() { Summon(SUMMON_TYPE::NORMAL_SCROLL); }
    void SummonNormal10() { Summon(SUMMON_TYPE::NORMAL_SCROLL_10); }
    void SummonRare(); // costs a rare scroll, or crystals if the player has no scroll
    void Summon10() { Summon(SUMMON_TYPE::CRYSTAL_SCROLL_10); }
    void SummonSpecial10() { Summon(SUMMON_TYPE::CRYSTAL_SCROLL_10_1); }
    void SummonNormalFriend() { Summon(SUMMON_TYPE::FRIEND_SCROLL); }
    void SummonNormalItemFriend();

    // Shows new heroes. Works even while this page is hidden.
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
