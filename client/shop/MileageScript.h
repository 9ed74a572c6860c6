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

// The gifts for regular guests: points for summons with crystals, and a random gift for the grade that they reach.
class MileageScript : public Component {
public:
    // Set by the template.
    Ref<ProgressBar> MileageGage;
    Ref<Label> PointProgress;
    Ref<Object> RewardBtn, RewardOffBtn; // one of them is shown
    Ref<Object> ListPanel;
    Ref<CSUIElementViewGrid> elementGrid;
    Ref<MileageRewardSlotScript> ListBase;
    std::vector<Ref<Label>> RewardGradeCosts; // RARE, HERO, LEGEND

    void Initialize();
    void GageCheck();
    void OnReward();
    void ListPanelOpen();
    void ListPanelClose();
    void RewardListClick(Toggle* toggle); // named like its grade
    void RewardListCost();
    void GridInit(const Rows<MileageData>& gifts);
    bool HeroVnumFristCheck(REWARD_GRADE grade, const std::string& vnum); // false: the list has this hero

    std::vector<Ref<Object>> Rewardlist;

    void onFrame() override { Initialize(); } // points come with many answers

private:
    Task<> ClaimProcess();
    bool IsRewwardProcessing = false;
    std::set<std::string> Rare_HeroVnum, Hero_HeroVnum, Legend_HeroVnum;
};

} // namespace game
