/*
 * Loads the costume table into a map keyed by costume id, then finds costumes by id or by element
 * and hero name. The lookups hand out the loaded rows, and an unknown id gives null instead of an
 * error.
 */
#include "client/data/Costumes.h"

#include "client/data/Tables.h"

namespace game {

void GameDataTable::Initialize_HeroCostumeDataTable() {
    announceLoad(__func__);
    eachRecord<CHeroCostumeData>(*needTable("HeroCostumeData"), [&](auto costume) {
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
    // Both the element and the exact name must match. Without a match the list is empty.
    for (auto& [id, costume] : tables->HeroCostumeDatas)
        if (costume->prop == prop && costume->Name == name) costumes.push_back(costume);
    return costumes;
}

// D6 fills the id with zeros to six digits: id 1201 with the name Foo gives C001201_Foo.
std::string CHeroCostumeData::FACE() const { return format("C{0:D6}_{1}", id, Name); }

RECORD(CHeroCostumeData) {
    FIELDS(id, prop, Name, ATK, DEF, HP, AtkSpeed, MoveSpeed, AtkRange, AtkCount, CriRate, CriDmgRate, AccuracyRate,
           ResistRate, RecoveryRate);
}

} // namespace game
