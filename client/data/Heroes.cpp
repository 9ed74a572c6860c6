#include "client/data/Heroes.h"

#include "client/data/Tables.h"

namespace game {

// TO BUILD: every function below only says that it is missing.

void GameDataTable::Initialize_HeroDataTable() { throw NotImplementedError("GameDataTable::Initialize_HeroDataTable"); }
Row<CHeroData> GameDataTable::GetHeroInfo(int vnum) const { throw NotImplementedError("GameDataTable::GetHeroInfo"); }
Rows<CHeroData> GameDataTable::GetHeroInfos() const { throw NotImplementedError("GameDataTable::GetHeroInfos"); }
Row<CHeroData> GameDataTable::GetOriginalHero(int vnum) const { throw NotImplementedError("GameDataTable::GetOriginalHero"); }
Rows<CHeroData> GameDataTable::GetSelectHeroAwakeInfos(int vnum) const { throw NotImplementedError("GameDataTable::GetSelectHeroAwakeInfos"); }
Row<CHeroData> GameDataTable::GetFindTransHero(int vnum) const { throw NotImplementedError("GameDataTable::GetFindTransHero"); }
Row<CHeroData> GameDataTable::GetHeroKindInfo(int kind) const { throw NotImplementedError("GameDataTable::GetHeroKindInfo"); }
std::vector<CHeroAwakeData> GameDataTable::GetAwakeFormular(int baseHeroVnum) const { throw NotImplementedError("GameDataTable::GetAwakeFormular"); }
Row<CHeroAIData> GameDataTable::GetAI(int id) const { throw NotImplementedError("GameDataTable::GetAI"); }
int GameDataTable::GetHeroImmune(int vnum) const { throw NotImplementedError("GameDataTable::GetHeroImmune"); }

std::string CHeroData::NAME() const { throw NotImplementedError("CHeroData::NAME"); }
std::string CHeroData::MODEL() const { throw NotImplementedError("CHeroData::MODEL"); }
std::string CHeroData::FACE() const { throw NotImplementedError("CHeroData::FACE"); }

} // namespace game
