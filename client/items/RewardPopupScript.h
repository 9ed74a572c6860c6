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

// A pop-up with a short list of rewards (template RewardList). Pass texts in the player's language, not as keys.
class RewardPopupScript : public Component {
public:
    struct RewardData {
        REWARD_TYPE type{};
        int count = 0;
    };

    // Set by templates; all are optional.
    Ref<Label> title, TopText, BottomText, RewardCount;
    Ref<Grid> RewardGrid;
    Ref<Object> RewardBase; // has the RewardSlot of the first reward; copied for each further reward

    // Shows the pop-up with another bottom text and count. Title and rewards stay as they are.
    void Initialize(const std::string& BottomMsg, const std::string& rewardCount);
    void Initialize(const std::string& titleText, const std::string& topMsg, const std::string& bottomMsg,
                    const std::vector<RewardData>& RewardArr);
    void OnConfirm();

private:
    std::vector<Ref<Object>> RewardList; // copies of RewardBase
};

} // namespace game
