#include "client/data/Arena.h"

#include "client/data/Tables.h"

namespace game {

// TO BUILD: every function below only says that it is missing.

void GameDataTable::Initialize_ArenaDefine() { throw NotImplementedError("GameDataTable::Initialize_ArenaDefine"); }
void GameDataTable::Initialize_ArenaRewards() { throw NotImplementedError("GameDataTable::Initialize_ArenaRewards"); }
void GameDataTable::Initialize_ArenaVictoryRewards() { throw NotImplementedError("GameDataTable::Initialize_ArenaVictoryRewards"); }
void GameDataTable::Initialize_ArenaTwoHeroDataTable() { throw NotImplementedError("GameDataTable::Initialize_ArenaTwoHeroDataTable"); }
void GameDataTable::Initialize_ArenaTwoItemDataTable() { throw NotImplementedError("GameDataTable::Initialize_ArenaTwoItemDataTable"); }
Row<CArenaDefine> GameDataTable::GetArenaInfo(ARENA_TIER tier) const { throw NotImplementedError("GameDataTable::GetArenaInfo"); }
Rows<CArenaReward> GameDataTable::GetArenaRewards(ARENA_TIER tier) const { throw NotImplementedError("GameDataTable::GetArenaRewards"); }
Row<CArenaReward> GameDataTable::GetCurrentArenaReward(ARENA_TIER tier, int64_t rank, float rank_rate) const { throw NotImplementedError("GameDataTable::GetCurrentArenaReward"); }
bool GameDataTable::IsInRank(ARENA_TIER tier, int64_t rank) const { throw NotImplementedError("GameDataTable::IsInRank"); }
Row<CArenaVictoryReward> GameDataTable::GetArenaVictoryReward(ARENA_TIER tier, int victories) const { throw NotImplementedError("GameDataTable::GetArenaVictoryReward"); }
Rows<CArenaTwoHeroData> GameDataTable::GetAllArenaHeroDatas() const { throw NotImplementedError("GameDataTable::GetAllArenaHeroDatas"); }
Rows<CArenaTwoHeroData> GameDataTable::GetArenaHeroDatas(int group) const { throw NotImplementedError("GameDataTable::GetArenaHeroDatas"); }
Rows<CArenaTwoItemData> GameDataTable::GetArenaItemDatas(int group) const { throw NotImplementedError("GameDataTable::GetArenaItemDatas"); }
Shared<NewItemInformation> GameDataTable::CreateItemNew(const CArenaTwoItemData& itemData) { throw NotImplementedError("GameDataTable::CreateItemNew"); }
OrderedMap<int64_t, Shared<CharacterInformation>> GameDataTable::GetArenaHeroInfo(int group) const { throw NotImplementedError("GameDataTable::GetArenaHeroInfo"); }
Shared<Party> GameDataTable::GetArenaPartyInfo(int value) const { throw NotImplementedError("GameDataTable::GetArenaPartyInfo"); }
int GameDataTable::GetArenaPartyLength() const { throw NotImplementedError("GameDataTable::GetArenaPartyLength"); }

} // namespace game
