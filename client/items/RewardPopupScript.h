#pragma once

#include <string>
#include <vector>

#include "client/Game.h"
#include "client/data/Enumerations.h"
#include "engine/core/Component.h"

namespace engine {
class Grid;
class Label;
} // namespace engine

namespace game {

// A short list of rewards: the template RewardList. All texts are shown as they stand.
class RewardPopupScript : public Component {
public:
    struct RewardData {
        REWARD_TYPE type{};
        int count = 0;
    };

    // Set by templates; all are optional.
    Ref<Label> title, TopText, BottomText, RewardCount;
    Ref<Grid> RewardGrid;
    Ref<Object> RewardBase; // the first reward, with a RewardSlot; the others are copies

    // Leaves title and rewards as they are.
    void Initialize(const std::string& BottomMsg, const std::string& rewardCount);
    void Initialize(const std::string& titleText, const std::string& topMsg, const std::string& bottomMsg,
                    const std::vector<RewardData>& RewardArr);
    void OnConfirm();

private:
    std::vector<Ref<Object>> RewardList; // the copies
};

} // namespace game
