#pragma once

#include <vector>

#include "client/Game.h"
#include "client/data/Enumerations.h"
#include "engine/base/OrderedMap.h"
#include "engine/core/Component.h"

namespace engine {
class Grid;
class Label;
class ProgressBar;
class Sprite;
class TextureWidget;
} // namespace engine

namespace game {

struct QuestInformation;

// Shows what the player has to do for a quest, and its rewards.
class QuestDetailSlot : public Component {
public:
    Ref<Label> questExplanation; // optional
    Ref<Label> questNameLabel;
    Ref<ProgressBar> questProgressBar;
    Ref<Label> questCnt;
    // These three lists have an entry for each reward.
    std::vector<Ref<TextureWidget>> questRewardTex;
    std::vector<Ref<Label>> rewardLabel;
    std::vector<Ref<Object>> starContainer;
    // starRate01 belongs to the first reward, and so on. Each has three sprites: for ordinary, awakened and radiant
    // stars.
    std::vector<Ref<Sprite>> starRate01, starRate02, starRate03;
    std::vector<Ref<Object>> rewardCards; // optional: only those with a reward are shown
    Ref<Grid> rewardGrid; // optional: arranges rewardCards
    Ref<Object> receiveButton, shortcutButton, receivedMark; // optional: at most one of them is shown

    Shared<QuestInformation> quest;

    void Initialize(const Shared<QuestInformation>& info); // null: empties the panel
    void RewardTextureLoad();
    static void SetStarMarker(int stars, const std::vector<Ref<Sprite>>& sprites);
    // Some heroes are only used as material for others. Returns their number of stars, or 0 for all other heroes.
    static int GetChicStar(int vnum);

private:
    void ShowButtons();
};

} // namespace game
