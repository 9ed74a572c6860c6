#pragma once

#include <vector>

#include "client/data/Enumerations.h"
#include "client/data/Row.h"
#include "engine/core/Component.h"

namespace engine {
class Grid;
class Toggle;
} // namespace engine

namespace game {

class RaidRewardListSlotScript;
struct CGuildRaidReward;

// Lists the rewards of a raid, with a tab for each grade: bronze, silver and gold.
class RaidRewardListScript : public Component {
public:
    Ref<Toggle> FristToggle;
    Ref<Grid> elementGrid;
    Ref<RaidRewardListSlotScript> ListBase; // hidden; copied for each row

    void Initialize(DUNGEON_DIFFICULTY difficulty);
    void MenuClick(Toggle* toggle); // the toggle's name is "BRONZE", "SILVER" or "GOLD"
    void GridRefresh(const Rows<CGuildRaidReward>& rows);
    void OnClose();

    GUILD_RAID_GRADE Grade_Bronze = GUILD_RAID_GRADE::EASY_BRONZE;
    GUILD_RAID_GRADE Grade_Silver = GUILD_RAID_GRADE::EASY_SILVER;
    GUILD_RAID_GRADE Grade_Gold = GUILD_RAID_GRADE::EASY_GOLD;
};

} // namespace game
