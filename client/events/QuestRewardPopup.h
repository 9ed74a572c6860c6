#pragma once

#include <string>

#include "client/Game.h"
#include "client/records/RewardInfo.h"
#include "engine/base/OrderedMap.h"
#include "engine/core/Component.h"

namespace engine {
class Grid;
class Label;
class Panel;
} // namespace engine

namespace game {

class QuestRewardPopupSlot;
class RewardSlot;
struct ChapterMissionInformation;
struct QuestInformation;

// Tells what a quest has brought. Its owner keeps it hidden and shows a copy for each quest.
class QuestRewardPopup : public Component {
public:
    // Set by the template.
    Ref<QuestRewardPopupSlot> listBase; // copied for each reward
    Ref<RewardSlot> listBase_RewardBase; // optional: takes its place
    Ref<Panel> rewardListPanel;
    Ref<Label> questName;
    Ref<Grid> rewardGrid; // optional
    Ref<Object> veil; // optional: only the lowest of several pop-ups darkens the screen
    bool SelfDestroy = true; // false: its button only hides it

    void Initialize(const Shared<QuestInformation>& quest, int addDepth); // a larger depth lies above the others
    void Initialize(const Shared<ChapterMissionInformation>& mission);
    void InitRewardSlots(const std::vector<RewardInfo>& rewards);
    void OnCheckBtn();
};

} // namespace game
