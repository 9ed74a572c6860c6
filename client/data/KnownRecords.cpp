// Checks whether the tables have the rows that a record needs. A newer server may send heroes that the tables lack.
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

// Returns whether this client's enumeration has the value. A newer server can send unknown values.
template <NamedEnum T>
static bool isMember(T value) {
    return enumTable<T>().has(static_cast<int32_t>(value));
}

// Whether the tables know all stats of an item or rune. `thing` is a copy, since options() is not const.
template <class Thing, class Stats>
static bool hasStats(Thing thing, const Stats& mainStats, const Stats& optionStats) {
    const auto isKnown = [](const Stats& stats, auto stat) { return static_cast<int>(stat) == 0 || has(stats, stat); };
    return isKnown(mainStats, thing.main_stat) &&
           std::ranges::all_of(thing.options(), [&](auto& option) { return isKnown(optionStats, option.stat); });
}

bool GameDataTable::Knows(const CharacterInformation& hero) const {
    return has(tables->hero_table_dict, hero.vnum) && has(tables->starLevel, hero.star_rate);
}
bool GameDataTable::Knows(const CostumeInformation& costume) const {
    return has(tables->HeroCostumeDatas, costume.cnum);
}
bool GameDataTable::Knows(const NewItemInformation& item) const {
    return isMember(item.itemType) && isMember(item.set_type) &&
           hasStats(item, tables->mainStatInfos, tables->optionStatInfos) &&
           has(tables->itemLevelInfos, CItemInfos::GetKeyString(item.level, item.star_rate, item.grade));
}
bool GameDataTable::Knows(const RuneInformation& rune) const {
    return isMember(rune.itemType) && hasStats(rune, tables->mainRuneStatInfos, tables->optionRuneStatInfos) &&
           has(tables->runeLevelInfos, CRuneInfos::GetKeyString(rune.level, rune.grade));
}
bool GameDataTable::Knows(const GrinderInformation& stone) const {
    return tables->GrinderDatas.empty() || std::ranges::any_of(tables->GrinderDatas, [&](auto& row) {
               return row.second->setType == stone.set_type && row.second->grade == stone.grade;
           });
}

} // namespace game
