#include "client/data/Grinders.h"

#include "client/data/Tables.h"

namespace game {

// TO BUILD: every function below only says that it is missing.

void GameDataTable::Initialize_GrinderDatataTable() { throw NotImplementedError("GameDataTable::Initialize_GrinderDatataTable"); }
void GameDataTable::Initialize_GrinderStatusTaTable() { throw NotImplementedError("GameDataTable::Initialize_GrinderStatusTaTable"); }
void GameDataTable::Initialize_GrinderPerData() { throw NotImplementedError("GameDataTable::Initialize_GrinderPerData"); }
Row<CGrinder> GameDataTable::GetGrinderInfo_Id(int id) const { throw NotImplementedError("GameDataTable::GetGrinderInfo_Id"); }
Row<CGrinder> GameDataTable::GetGrinderInfo_Typer(ITEM_SET setType, ITEM_GRADE grade) const { throw NotImplementedError("GameDataTable::GetGrinderInfo_Typer"); }
Rows<CGrinder> GameDataTable::GetGrinderDatas() const { throw NotImplementedError("GameDataTable::GetGrinderDatas"); }
Row<CGrinder_Stat> GameDataTable::GetGrinderStatInfo_type(ITEM_STAT type) const { throw NotImplementedError("GameDataTable::GetGrinderStatInfo_type"); }
int GameDataTable::GetGrindingValue(ITEM_STAT ItemStat, ITEM_GRADE GrinderGrade) const { throw NotImplementedError("GameDataTable::GetGrindingValue"); }
std::optional<std::string> GameDataTable::GetGrinderIconPath(int id) const { throw NotImplementedError("GameDataTable::GetGrinderIconPath"); }
std::optional<std::string> GameDataTable::GrinderName_Id(int id) const { throw NotImplementedError("GameDataTable::GrinderName_Id"); }
Row<CGrinderPerData> GameDataTable::GetGrinderPerData(int id) const { throw NotImplementedError("GameDataTable::GetGrinderPerData"); }

ITEM_GRADE CGrinderPerData::GetGrade(int indx) const { throw NotImplementedError("CGrinderPerData::GetGrade"); }
ITEM_SET CGrinderPerData::GetSet(int indx) const { throw NotImplementedError("CGrinderPerData::GetSet"); }
int CGrinderPerData::GetGrinderId(int SetIdx, int GradeIdx) const { throw NotImplementedError("CGrinderPerData::GetGrinderId"); }
std::vector<int> CGrinderPerData::GetGrinderIDs() const { throw NotImplementedError("CGrinderPerData::GetGrinderIDs"); }

} // namespace game
