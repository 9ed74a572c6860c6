#include "client/data/Mixing.h"

#include "client/data/Tables.h"

namespace game {

// TO BUILD: every function below only says that it is missing.

void GameDataTable::Initialize_MixHeroDataTable() { throw NotImplementedError("GameDataTable::Initialize_MixHeroDataTable"); }
void GameDataTable::Initialize_SelectHeroDataTable() { throw NotImplementedError("GameDataTable::Initialize_SelectHeroDataTable"); }
Rows<CHeroMixData> GameDataTable::GetHeroMixDatas() const { throw NotImplementedError("GameDataTable::GetHeroMixDatas"); }
Row<CHeroMixData> GameDataTable::GetHeroMixData(int id) const { throw NotImplementedError("GameDataTable::GetHeroMixData"); }
Row<CHeroMixData> GameDataTable::GetHeroMixData(const std::string& mixVnum, int star, int level) const { throw NotImplementedError("GameDataTable::GetHeroMixData"); }
Row<CHeroMixData> GameDataTable::GetSpecialMixData() const { throw NotImplementedError("GameDataTable::GetSpecialMixData"); }
std::vector<CHeroMixMaterial> GameDataTable::GetHeroMixMaterialDatas(const std::string& mixVnum, int star, int level) const { throw NotImplementedError("GameDataTable::GetHeroMixMaterialDatas"); }
bool GameDataTable::FindHeroMixDataByMaterial(int mtlVnum, Rows<CHeroMixData>& outData) const { throw NotImplementedError("GameDataTable::FindHeroMixDataByMaterial"); }
Rows<CSelectHeroData> GameDataTable::GetSelectHeroData(int star_rate) const { throw NotImplementedError("GameDataTable::GetSelectHeroData"); }
Rows<CSelectHeroData> GameDataTable::GetSelectHeroData_Job(int star_rate, JOB_TYPE jobType) const { throw NotImplementedError("GameDataTable::GetSelectHeroData_Job"); }

int CHeroMixMaterial::Vnum() const { throw NotImplementedError("CHeroMixMaterial::Vnum"); }
int CHeroMixMaterial::LEVEL() const { throw NotImplementedError("CHeroMixMaterial::LEVEL"); }
bool CHeroMixMaterial::MATCH(const Shared<CharacterInformation>& ci, MATCH_INFO& info) const { throw NotImplementedError("CHeroMixMaterial::MATCH"); }
int CHeroMixData::StarRate() const { throw NotImplementedError("CHeroMixData::StarRate"); }
int CHeroMixData::HeroVnum() const { throw NotImplementedError("CHeroMixData::HeroVnum"); }

} // namespace game
