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

// Tells what the player has received. UtilFunctions::CreateCommonRewardPopup makes it. All texts are shown as they stand.
class CommonRewardPopup : public Component {
public:
    // Set by templates.
    Ref<Label> titleLabel, topLabel, bottomLabel;
    Ref<ScrollView> rewardScrollView;
    Ref<Grid> rewardGrid;
    Ref<RewardSlot> rewardSlot; // the source of all slots
    Ref<Label> topLabel_warning; // the player can hardly take more guild points
    Ref<Widget> rewardFrame; // as high as the rewards, up to two rows
    bool bNoDestory = false; // OnConfirm only hides it

    void Initialize(const std::vector<RewardInfo>& rewards, const std::string& title, const std::string& top = "",
                    const std::string& bottom = "");
    void Initialize(const RewardInformation& rewards, const std::string& title, const std::string& top = "",
                    const std::string& bottom = "");
    void Initialize(int GetPoint, int GetContribution); // guild points
    void OnConfirm();

private:
    void ShowTexts(const std::string& title, const std::string& top, const std::string& bottom);
    RewardSlot& AddSlot();
    void LayOut();

    std::vector<Ref<Object>> slots;
};

} // namespace game
