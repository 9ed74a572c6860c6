#include "client/data/HeroStats.h"

#include "client/data/Tables.h"

namespace game {

// TO BUILD: every function below only says that it is missing.

CHeroLevelData GameDataTable::GetHeroLevelData(int vnum, int real_level) const { throw NotImplementedError("GameDataTable::GetHeroLevelData"); }
float GameDataTable::CalcStat(float original_stat, float level_state, float job_state) { throw NotImplementedError("GameDataTable::CalcStat"); }
int GameDataTable::CalcStatResult(float stat, float add_multiplier) { throw NotImplementedError("GameDataTable::CalcStatResult"); }
Shared<CharacterStatInfo> GameDataTable::GetCharacterInfo(int star, int no, int level, bool bBossMob) const { throw NotImplementedError("GameDataTable::GetCharacterInfo"); }

} // namespace game
