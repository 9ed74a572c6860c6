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

// Lists who cleared a stage fastest: among all players, in the guild or among friends. Call Initialize with the stage
// each time the list is shown.
class BattleRankingScript : public Component {
public:
    using DUNGEON_RANK_MODE = UserDataManager::DUNGEON_RANK_MODE;

    Ref<engine::ScrollView> ScrollView;
    Ref<Object> GridObj; // parent of the rows
    Ref<BattleRankingSlot> RankBase; // hidden template of a row
    Ref<Object> SplitLine; // hidden template of the line above the player's own row
    float SlotOffsetY = -136, SplitOffsetY = -40; // height of a row and of the line; negative, since the list goes down
    Ref<Toggle> AllBtn_Toggle;
    Ref<Label> EmptyLabel; // says why the list is empty

    void Initialize(WORLD_TYPE inType, int inAct, int inStage, DUNGEON_DIFFICULTY inDifficulty);
    void OnRankAll(Toggle* toggle);
    void OnRankGuild(Toggle* toggle);
    void OnRankFriend(Toggle* toggle);

    WORLD_TYPE TYPE{};
    int ACT = 0, STAGE = 0;
    DUNGEON_DIFFICULTY DIFFICULTY{};
    bool bInitialized = false; // false while a list is loading

private:
    void OnMode(Toggle* toggle, DUNGEON_RANK_MODE mode);
    Task<> Load(DUNGEON_RANK_MODE mode);
    void ShowRows(std::vector<Shared<DungeonRankInfo>> rows, bool isSplit);
    std::vector<Ref<Object>> shown; // copies of RankBase and SplitLine
};

} // namespace game
