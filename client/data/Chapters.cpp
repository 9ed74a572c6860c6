#include "client/data/Chapters.h"

#include "client/data/Tables.h"

namespace game {

// TO BUILD: every function below only says that it is missing.

void GameDataTable::Initialize_ChapterInfo() { throw NotImplementedError("GameDataTable::Initialize_ChapterInfo"); }
void GameDataTable::Initialize_ChapterRewardTable() { throw NotImplementedError("GameDataTable::Initialize_ChapterRewardTable"); }
int GameDataTable::GetChapterFromAct(int act) const { throw NotImplementedError("GameDataTable::GetChapterFromAct"); }
int GameDataTable::GetStartActFromChapter(int chapter) const { throw NotImplementedError("GameDataTable::GetStartActFromChapter"); }
int GameDataTable::GetEndActFromChapter(int chapter) const { throw NotImplementedError("GameDataTable::GetEndActFromChapter"); }
DUNGEON_DIFFICULTY GameDataTable::GetLastDifficultFromChapter(int chapter) const { throw NotImplementedError("GameDataTable::GetLastDifficultFromChapter"); }
int GameDataTable::GetLastHellDifficultAct() const { throw NotImplementedError("GameDataTable::GetLastHellDifficultAct"); }
int GameDataTable::GetLastChapter() const { throw NotImplementedError("GameDataTable::GetLastChapter"); }
Rows<CChapterRewardData> GameDataTable::GetAllChapterRewardData() const { throw NotImplementedError("GameDataTable::GetAllChapterRewardData"); }
Row<CChapterRewardData> GameDataTable::GetChapterRewardData(int id) const { throw NotImplementedError("GameDataTable::GetChapterRewardData"); }

std::string CChapterRewardData::GetKey(DUNGEON_DIFFICULTY difficulty, int act, int county) { throw NotImplementedError("CChapterRewardData::GetKey"); }

} // namespace game
