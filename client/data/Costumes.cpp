#include "client/data/Costumes.h"

#include "client/data/Tables.h"

namespace game {

// TO BUILD: every function below only says that it is missing.

void GameDataTable::Initialize_HeroCostumeDataTable() { throw NotImplementedError("GameDataTable::Initialize_HeroCostumeDataTable"); }
Rows<CHeroCostumeData> GameDataTable::GetHeroCostumeAllData() const { throw NotImplementedError("GameDataTable::GetHeroCostumeAllData"); }
Row<CHeroCostumeData> GameDataTable::GetHeroCostumeData(int id) const { throw NotImplementedError("GameDataTable::GetHeroCostumeData"); }
Rows<CHeroCostumeData> GameDataTable::GetHeroCostumeDatas(PROPERTY_TYPE prop, const std::string& name) const { throw NotImplementedError("GameDataTable::GetHeroCostumeDatas"); }

std::string CHeroCostumeData::FACE() const { throw NotImplementedError("CHeroCostumeData::FACE"); }

} // namespace game
