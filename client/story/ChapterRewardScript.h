#pragma once

#include <vector>

#include "client/Game.h"
#include "client/lobby/ActKey.h"
#include "engine/core/Component.h"
#include "engine/core/Task.h"

namespace engine {
class Button;
class Grid;
class Label;
} // namespace engine

namespace game {

class ChapterMissionDetailInfo;
class ChapterMissionSlot;
class RewardSlot;
struct ChapterMissionInformation;

// The mission of an act: its four quests, and what the player gets when all are done. The lobby opens it as a screen;
// the result of a battle shows a copy of its own.
class ChapterRewardScript : public Component {
public:
    // Set by the template; all are optional.
    Ref<ChapterMissionSlot> missionSlotBase, missionSlotHeroBase; // the second one is for monsters to be defeated
    Ref<Grid> missionGrid;
    Ref<Label> stageNameLabel, rewardCountLabel;
    std::vector<Ref<RewardSlot>> slot; // three, from the last reward to the first
    Ref<Button> chapterRewardBtn;
    Ref<ChapterMissionDetailInfo> missionDetailInfoScript;

    void Initialize(const ActKey& of);
    void SetResultOnLoaded(); // it opens by itself then, so it says why
    void OnRecieveReward();
    void OnMissionDetailInfo(ChapterMissionSlot* slot);
    void OnClose();

    bool isResultOnLoaded = false; // the result of a battle has made this copy

private:
    void ShowQuests();
    void ShowRewards();
    Task<> RecieveRewardProcess();
    bool CheckUserDataExceed() const; // tells the player what he cannot carry

    ActKey place;
    Shared<ChapterMissionInformation> currentInfo;
    std::vector<Ref<Object>> questSlots;
    bool isReceiving = false;
};

} // namespace game
