#pragma once

#include <string>
#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Grid;
class Label;
class ScrollView;
class Widget;
} // namespace engine

namespace game {

class RewardSlot;
struct RewardInfo;
struct RewardInformation;

// The pop-up with the rewards that the player has received; UtilFunctions::CreateCommonRewardPopup opens it. Pass texts
// in the player's language, not as keys.
class CommonRewardPopup : public Component {
public:
    // Set by templates.
    Ref<Label> titleLabel, topLabel, bottomLabel;
    Ref<ScrollView> rewardScrollView;
    Ref<Grid> rewardGrid;
    Ref<RewardSlot> rewardSlot; // hidden; copied for each reward
    Ref<Label> topLabel_warning; // shown if the player can't carry more guild points
    Ref<Widget> rewardFrame; // as high as the rewards, but never higher than 2.4 rows
    bool bNoDestory = false; // OnConfirm only hides the pop-up instead of destroying it

    void Initialize(const std::vector<RewardInfo>& rewards, const std::string& title, const std::string& top = "",
                    const std::string& bottom = "");
    void Initialize(const RewardInformation& rewards, const std::string& title, const std::string& top = "",
                    const std::string& bottom = "");
    void Initialize(int GetPoint, int GetContribution); // guild points and contribution that the player has got
    void OnConfirm();

private:
    void ShowTexts(const std::string& title, const std::string& top, const std::string& bottom);
    RewardSlot& AddSlot();
    void LayOut();

    std::vector<Ref<Object>> slots;
};

} // namespace game
