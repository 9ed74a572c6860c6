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

// The mission of an act: its four quests, and the reward for completing all of them. The lobby opens it as a screen;
// the result screen of a battle opens a copy of its own.
class ChapterRewardScript : public Component {
public:
    // Set by the template; all are optional. Each quest gets a copy of missionSlotHeroBase if monsters have to be
    // defeated, otherwise a copy of missionSlotBase.
    Ref<ChapterMissionSlot> missionSlotBase, missionSlotHeroBase;
    Ref<Grid> missionGrid;
    Ref<Label> stageNameLabel, rewardCountLabel;
    std::vector<Ref<RewardSlot>> slot; // three, in reverse order: the first slot shows the third reward
    Ref<Button> chapterRewardBtn;
    Ref<ChapterMissionDetailInfo> missionDetailInfoScript;

    void Initialize(const ActKey& of);
    // Adapts the panel to the result screen of a battle. Call this after Initialize.
    void SetResultOnLoaded();
    void OnRecieveReward();
    void OnMissionDetailInfo(ChapterMissionSlot* slot);
    void OnClose();

    bool isResultOnLoaded = false; // this copy was made for the result screen of a battle

private:
    void ShowQuests();
    void ShowRewards();
    Task<> RecieveRewardProcess();
    bool CheckUserDataExceed() const; // true: the rewards are too much to carry; tells the player why

    ActKey shownAct;
    Shared<ChapterMissionInformation> currentInfo;
    std::vector<Ref<Object>> questSlots;
    bool isReceiving = false;
};

} // namespace game
