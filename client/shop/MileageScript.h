#pragma once

#include <set>
#include <vector>

#include "client/Game.h"
#include "client/data/Enumerations.h"
#include "client/data/Row.h"
#include "engine/core/Task.h"

namespace engine {
class Label;
class ProgressBar;
class Toggle;
} // namespace engine

namespace game {

class CSUIElementViewGrid;
class MileageRewardSlotScript;
struct MileageData;

// Gifts for regular customers: summons for crystals bring points, and enough points bring a random gift. The more
// points, the higher the grade of the gift.
class MileageScript : public Component {
public:
    // Set by the template.
    Ref<ProgressBar> MileageGage;
    Ref<Label> PointProgress;
    Ref<Object> RewardBtn, RewardOffBtn; // RewardBtn is shown if the player can take a gift, otherwise RewardOffBtn
    Ref<Object> ListPanel;
    Ref<CSUIElementViewGrid> elementGrid;
    Ref<MileageRewardSlotScript> ListBase;
    std::vector<Ref<Label>> RewardGradeCosts; // RARE, HERO, LEGEND

    void Initialize();
    void GageCheck();
    void OnReward();
    void ListPanelOpen();
    void ListPanelClose();
    void RewardListClick(Toggle* toggle); // toggle: named like a grade of gifts, for example RARE
    void RewardListCost();
    void GridInit(const Rows<MileageData>& gifts);
    bool HeroVnumFristCheck(REWARD_GRADE grade, const std::string& vnum); // false: the list has this hero already

    std::vector<Ref<Object>> Rewardlist;

    void onFrame() override { Initialize(); } // updates each frame, since many answers of the server change the points

private:
    Task<> ClaimProcess();
    bool IsRewwardProcessing = false;
    std::set<std::string> Rare_HeroVnum, Hero_HeroVnum, Legend_HeroVnum;
};

} // namespace game
