#include "client/data/Items.h"

#include "client/data/Tables.h"

namespace game {

// TO BUILD: every function below only says that it is missing.

void GameDataTable::Initialize_ItemDatas() { throw NotImplementedError("GameDataTable::Initialize_ItemDatas"); }
void GameDataTable::Initialize_ItemPerData() { throw NotImplementedError("GameDataTable::Initialize_ItemPerData"); }
void GameDataTable::Initialize_HeroItemExchange() { throw NotImplementedError("GameDataTable::Initialize_HeroItemExchange"); }
Row<CItemBuildData> GameDataTable::GetItemBuildData(ITEM_GRADE grade, int Level) const { throw NotImplementedError("GameDataTable::GetItemBuildData"); }
Row<CItemInfos> GameDataTable::GetItemLevelInfo(int Level, int StarRate, ITEM_GRADE Grade) const { throw NotImplementedError("GameDataTable::GetItemLevelInfo"); }
int GameDataTable::GetItemMaxExp(int Level, int StarRate, ITEM_GRADE Grade) const { throw NotImplementedError("GameDataTable::GetItemMaxExp"); }
Row<CItemStatInfo> GameDataTable::GetItemStatInfo(ITEM_STAT itemStat, bool bOption) const { throw NotImplementedError("GameDataTable::GetItemStatInfo"); }
std::vector<ITEM_STAT> GameDataTable::GetAvailableItemStatInfo(ITEM_TYPE itemType, bool bOption) const { throw NotImplementedError("GameDataTable::GetAvailableItemStatInfo"); }
std::string GameDataTable::GetItemValueString2(ITEM_STAT itemStat, int value, bool bOption) const { throw NotImplementedError("GameDataTable::GetItemValueString2"); }
Row<CItemSetInfo> GameDataTable::GetItemSetInfo(ITEM_SET setType) const { throw NotImplementedError("GameDataTable::GetItemSetInfo"); }
Rows<CItemSetInfo> GameDataTable::GetItemSetCompletes(const std::vector<ITEM_SET>& itemSets) const { throw NotImplementedError("GameDataTable::GetItemSetCompletes"); }
Row<CItemPerData> GameDataTable::GetItemPerData(int id) const { throw NotImplementedError("GameDataTable::GetItemPerData"); }
Rows<CItemPerData> GameDataTable::GetItemPerDatas() const { throw NotImplementedError("GameDataTable::GetItemPerDatas"); }
int GameDataTable::GetItemExchangePay(int star) const { throw NotImplementedError("GameDataTable::GetItemExchangePay"); }
int GameDataTable::GetItemExchangeLockPay(int star) const { throw NotImplementedError("GameDataTable::GetItemExchangeLockPay"); }

std::string CItemBuildData::GetKeyString(ITEM_GRADE grade, int level) { throw NotImplementedError("CItemBuildData::GetKeyString"); }
std::string CItemInfos::GetKeyString(int level, int starRate, ITEM_GRADE grade) { throw NotImplementedError("CItemInfos::GetKeyString"); }
int CItemPerData::GetMinStar() const { throw NotImplementedError("CItemPerData::GetMinStar"); }
int CItemPerData::GetMaxStar() const { throw NotImplementedError("CItemPerData::GetMaxStar"); }
int CItemPerData::GetMinGrade() const { throw NotImplementedError("CItemPerData::GetMinGrade"); }
int CItemPerData::GetMaxGrade() const { throw NotImplementedError("CItemPerData::GetMaxGrade"); }
std::string CItemPerData::GetItemMinStar() const { throw NotImplementedError("CItemPerData::GetItemMinStar"); }
std::string CItemPerData::GetItemMaxStar() const { throw NotImplementedError("CItemPerData::GetItemMaxStar"); }
std::string CItemPerData::GetItemMinGrade() const { throw NotImplementedError("CItemPerData::GetItemMinGrade"); }
std::string CItemPerData::GetItemMaxGrade() const { throw NotImplementedError("CItemPerData::GetItemMaxGrade"); }

} // namespace game
