#include "client/data/Runes.h"

#include "client/data/Tables.h"

namespace game {

// TO BUILD: every function below only says that it is missing.

void GameDataTable::Initialize_RuneDatas() { throw NotImplementedError("GameDataTable::Initialize_RuneDatas"); }
void GameDataTable::Initialize_RunePerData() { throw NotImplementedError("GameDataTable::Initialize_RunePerData"); }
Row<CRuneBuildData> GameDataTable::GetRuneBuildData(RUNE_GRADE grade, int level) const { throw NotImplementedError("GameDataTable::GetRuneBuildData"); }
Row<CRuneInfos> GameDataTable::GetRuneLevelInfo(RUNE_GRADE grade, int level) const { throw NotImplementedError("GameDataTable::GetRuneLevelInfo"); }
int GameDataTable::GetRuneMaxExp(RUNE_GRADE grade, int level) const { throw NotImplementedError("GameDataTable::GetRuneMaxExp"); }
Row<CRuneStatInfo> GameDataTable::GetRuneStatInfo(RUNE_STAT runeStat, bool bOption) const { throw NotImplementedError("GameDataTable::GetRuneStatInfo"); }
std::vector<RUNE_STAT> GameDataTable::GetAvailableRuneStatInfo(RUNE_TYPE itemType, bool bOption) const { throw NotImplementedError("GameDataTable::GetAvailableRuneStatInfo"); }
std::string GameDataTable::GetRuneValueString(RUNE_STAT runeStat, int value, bool bOption) const { throw NotImplementedError("GameDataTable::GetRuneValueString"); }
Row<CRunePerData> GameDataTable::GetRunePerData(int id) const { throw NotImplementedError("GameDataTable::GetRunePerData"); }
Rows<CRunePerData> GameDataTable::GetRunePerDatas() const { throw NotImplementedError("GameDataTable::GetRunePerDatas"); }

std::string CRuneBuildData::GetKeyString(RUNE_GRADE grade, int level) { throw NotImplementedError("CRuneBuildData::GetKeyString"); }
std::string CRuneInfos::GetKeyString(int level, RUNE_GRADE grade) { throw NotImplementedError("CRuneInfos::GetKeyString"); }
RUNE_GRADE CRunePerData::GetMinGrade() const { throw NotImplementedError("CRunePerData::GetMinGrade"); }
RUNE_GRADE CRunePerData::GetMaxGrade() const { throw NotImplementedError("CRunePerData::GetMaxGrade"); }
bool CRunePerData::IsOnlySpecialRune() const { throw NotImplementedError("CRunePerData::IsOnlySpecialRune"); }

} // namespace game
