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
    Ref<ChapterMissionSlot> missionSlotBase, missionSlotHeroBase; // missionSlotHeroBase is for monsters to be defeated
    Ref<Grid> missionGrid;
    Ref<Label> stageNameLabel, rewardCountLabel;
    std::vector<Ref<RewardSlot>> slot; // three; the first slot shows the last reward
    Ref<Button> chapterRewardBtn;
    Ref<ChapterMissionDetailInfo> missionDetailInfoScript;

    void Initialize(const ActKey& of);
    // Called after Initialize if the panel opens by itself in the result of a battle. The title then says why.
    void SetResultOnLoaded();
    void OnRecieveReward();
    void OnMissionDetailInfo(ChapterMissionSlot* slot);
    void OnClose();

    bool isResultOnLoaded = false; // this copy was made for the result of a battle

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
