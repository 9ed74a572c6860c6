// A newer server sends records that have no rows in the tables of this client.
#include <algorithm>

#include "client/data/Grinders.h"
#include "client/data/Items.h"
#include "client/data/Runes.h"
#include "client/data/Tables.h"
#include "client/records/CharacterInformation.h"
#include "client/records/GrinderInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/RuneInformation.h"

namespace game {

template <class Key, class Row>
static bool has(const OrderedMap<Key, Row>& table, const Key& key) {
    return table.empty() || table.contains(key);
}

bool GameDataTable::Knows(const CharacterInformation& hero) const {
    return has(tables->hero_table_dict, hero.vnum) && has(tables->starLevel, hero.star_rate);
}
bool GameDataTable::Knows(const CostumeInformation& costume) const {
    return has(tables->HeroCostumeDatas, costume.cnum);
}
bool GameDataTable::Knows(const NewItemInformation& item) const {
    return has(tables->itemLevelInfos, CItemInfos::GetKeyString(item.level, item.star_rate, item.grade));
}
bool GameDataTable::Knows(const RuneInformation& rune) const {
    return has(tables->runeLevelInfos, CRuneInfos::GetKeyString(rune.level, rune.grade));
}
bool GameDataTable::Knows(const GrinderInformation& stone) const {
    return tables->GrinderDatas.empty() || std::ranges::any_of(tables->GrinderDatas, [&](auto& row) {
               return row.second->setType == stone.set_type && row.second->grade == stone.grade;
           });
}

} // namespace game
