#pragma once

#include <vector>

#include "client/data/Enumerations.h"
#include "client/model/UserDataManager.h"
#include "engine/core/Task.h"

namespace engine {
class Label;
class ScrollView;
class Toggle;
} // namespace engine

namespace game {

struct DungeonRankInfo;

class BattleRankingSlot;

// Who cleared a stage fastest: of all players, the guild or the friends. Call Initialize with the stage each time the
// list is shown.
class BattleRankingScript : public Component {
public:
    using DUNGEON_RANK_MODE = UserDataManager::DUNGEON_RANK_MODE;

    Ref<engine::ScrollView> ScrollView;
    Ref<Object> GridObj; // has the rows
    Ref<BattleRankingSlot> RankBase; // hidden; rows are copies of it
    Ref<Object> SplitLine; // likewise: between the best and the player's own place
    float SlotOffsetY = -136, SplitOffsetY = -40; // from one to the next
    Ref<Toggle> AllBtn_Toggle;
    Ref<Label> EmptyLabel; // why there is no row

    void Initialize(WORLD_TYPE inType, int inAct, int inStage, DUNGEON_DIFFICULTY inDifficulty);
    void OnRankAll(Toggle* toggle);
    void OnRankGuild(Toggle* toggle);
    void OnRankFriend(Toggle* toggle);

    WORLD_TYPE TYPE{};
    int ACT = 0, STAGE = 0;
    DUNGEON_DIFFICULTY DIFFICULTY{};
    bool bInitialized = false; // nothing is being fetched

private:
    void OnMode(Toggle* toggle, DUNGEON_RANK_MODE mode);
    Task<> Load(DUNGEON_RANK_MODE mode);
    void ShowRows(std::vector<Shared<DungeonRankInfo>> rows, bool isSplit);
    std::vector<Ref<Object>> shown; // rows and lines
};

} // namespace game
