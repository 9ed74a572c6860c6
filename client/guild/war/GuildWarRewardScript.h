#pragma once

#include "client/data/Enumerations.h"
#include "engine/core/Component.h"

namespace engine {
class RowList;
class Toggle;
} // namespace engine

namespace game {

// Lists the guild war's rewards for each day, each week and the end of the season.
class GuildWarRewardScript : public Component {
public:
    Ref<Toggle> firstToggle;
    Ref<Object> weeklyToggle, seasonToggle;
    Ref<Object> dayRewardObj, weekSeasonRewardObj; // one of them is shown
    Ref<RowList> dayRewards, elementViewGrid; // each row is a GuildPopupInfoSlot

    void Initialize();
    void OnToggleReward(Toggle* toggle); // the toggle's name ends with a GuildWarRewardType: "Tab_WEEKLY"
    void InitReward(GuildWarRewardType type);
    void OnClose();
};

} // namespace game
