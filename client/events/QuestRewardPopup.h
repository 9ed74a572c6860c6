#pragma once

#include <string>

#include "client/Game.h"
#include "client/records/RewardInfo.h"
#include "engine/base/OrderedMap.h"
#include "engine/core/Component.h"

namespace engine {
class Grid;
class Label;
} // namespace engine

namespace game {

class QuestRewardPopupSlot;
class RewardSlot;
struct ChapterMissionInformation;
struct QuestInformation;

// A window with the rewards of a quest. The screen to which it belongs keeps it hidden, and shows a copy for each
// quest.
class QuestRewardPopup : public Component {
public:
    // Set by the template.
    Ref<QuestRewardPopupSlot> listBase; // copied for each reward
    Ref<RewardSlot> listBase_RewardBase; // optional: used in place of listBase
    Ref<Label> questName;
    Ref<Grid> rewardGrid; // optional
    bool SelfDestroy = true; // false: its button only hides the window, and does not destroy it

    void Initialize(const Shared<QuestInformation>& quest);
    void Initialize(const Shared<ChapterMissionInformation>& mission);
    void InitRewardSlots(const std::vector<RewardInfo>& rewards);
    void OnCheckBtn();
};

} // namespace game
