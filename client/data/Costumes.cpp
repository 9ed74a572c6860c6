#include "client/data/Costumes.h"

#include "client/data/Tables.h"

namespace game {

void GameDataTable::Initialize_HeroCostumeDataTable() {
    announceLoad(__func__);
    auto csv = needTable("HeroCostumeData");
    eachRow(*csv, [&](int row) {
        auto costume = make<CHeroCostumeData>();
        costume->id = csv->GetDataInt(row, "Id");
        costume->prop = csv->GetDataEnum<PROPERTY_TYPE>(row, "Prop");
        costume->Name = csv->GetData(row, "Name");
        costume->ATK = csv->GetDataInt(row, "ATK");
        costume->DEF = csv->GetDataInt(row, "DEF");
        costume->HP = csv->GetDataInt(row, "HP");
        costume->AtkSpeed = csv->GetDataFloat(row, "AtkSpeed");
        costume->MoveSpeed = csv->GetDataFloat(row, "MoveSpeed");
        costume->AtkRange = csv->GetDataFloat(row, "AtkRange");
        costume->AtkCount = csv->GetDataInt(row, "AtkCount");
        costume->CriRate = csv->GetDataFloat(row, "CriRate");
        costume->CriDmgRate = csv->GetDataFloat(row, "CriDmgRate");
        costume->AccuracyRate = csv->GetDataInt(row, "AccuracyRate");
        costume->ResistRate = csv->GetDataInt(row, "ResistRate");
        costume->RecoveryRate = csv->GetDataFloat(row, "RecoveryRate");

        addFirst(tables->HeroCostumeDatas, costume->id, costume,
                 "[Initialize_HeroCostumeDataTable] Duplicate key (Initialize_HeroCostumeDataTable Vnum:{0})");
    });
}

Rows<CHeroCostumeData> GameDataTable::GetHeroCostumeAllData() const { return rowsOf(tables->HeroCostumeDatas); }
Row<CHeroCostumeData> GameDataTable::GetHeroCostumeData(int id) const {
    return tables->HeroCostumeDatas.valueOr(id, nullptr);
}

Rows<CHeroCostumeData> GameDataTable::GetHeroCostumeDatas(PROPERTY_TYPE prop, const std::string& name) const {
    Rows<CHeroCostumeData> costumes;
    for (auto& [id, costume] : tables->HeroCostumeDatas)
        if (costume->prop == prop && costume->Name == name) costumes.push_back(costume);
    return costumes;
}

std::string CHeroCostumeData::FACE() const { return format("C{0:D6}_{1}", id, Name); }

} // namespace game
