#include "client/items/ItemOrder.h"

#include <algorithm>
#include <array>

#include "client/model/Tutorial.h"
#include "client/records/GrinderInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/RuneInformation.h"
#include "client/settings/PlayerPrefsScript.h"

namespace game {

using Key = std::array<int64_t, 6>;

template <class T, class F>
static void sortBy(std::vector<Shared<T>>& things, bool ascends, F keyOf) {
    std::vector<std::pair<Key, Shared<T>>> keyed; // each key is calculated only once, not for each comparison
    keyed.reserve(things.size());
    for (auto& thing : things) keyed.emplace_back(keyOf(*thing), thing);
    std::ranges::stable_sort(keyed, std::greater(), &std::pair<Key, Shared<T>>::first);
    if (ascends) std::ranges::reverse(keyed);
    for (size_t i = 0; i < keyed.size(); i++) things[i] = std::move(keyed[i].second);
}

ItemOrder::SortType ItemOrder::sortType(const char* key) {
    return tryEnum<SortType>(PlayerPrefsScript::GetString(key, "DEFAULT").value_or("DEFAULT"))
        .value_or(SortType::DEFAULT);
}
bool ItemOrder::isAscending(const char* key) { return PlayerPrefsScript::GetString(key, "DESCENDING") == "ASCENDING"; }
void ItemOrder::switchDirection(const char* key) {
    PlayerPrefsScript::SetString(key, isAscending(key) ? "DESCENDING" : "ASCENDING");
}

int ItemOrder::ScoreForSetType(ITEM_SET set) {
    using enum ITEM_SET;
    static constexpr ITEM_SET ranks[] = {SetCriDmg, SetIgnoreDef, SetCriRate, SetDEF,
                                         SetSTUN,   SetRecovery,  SetHP,      SetATK};
    const auto* rank = std::ranges::find(ranks, set);
    return rank == std::end(ranks) ? 0 : static_cast<int>(rank - std::begin(ranks)) + 1;
}
int ItemOrder::ScoreForItemType(ITEM_TYPE type) {
    return type >= ITEM_TYPE::SWORD && type <= ITEM_TYPE::RING ? 7 - static_cast<int>(type) : 0;
}

void ItemOrder::sort(std::vector<Shared<NewItemInformation>>& items, EquipSortType by) {
    // The tutorial has the player wear an item that he has just found, so the newest items come first.
    const bool isTutorial = Tutorial::IsPlayingTutorial();
    const SortType type = isTutorial ? SortType::LATEST : sortType(itemSort);
    sortBy(items, !isTutorial && isAscending(itemDirection), [&](const NewItemInformation& item) -> Key {
        const int64_t set = ScoreForSetType(item.set_type), kind = ScoreForItemType(item.itemType);
        const int64_t grade = static_cast<int>(item.grade), star = item.star_rate, level = item.level, id = item.id;
        switch (type) {
            case SortType::STAR: return {star, grade, level, id};
            case SortType::GRADE: return {grade, star, level, id};
            case SortType::LATEST: return {id, kind, star, grade, level};
            case SortType::DEFAULT: break;
        }
        if (by == EquipSortType::ITEM_TYPE) return {set, star, grade, level, id};
        if (by == EquipSortType::SET_TYPE) return {kind, star, grade, level, id};
        return {set, kind, star, grade, level, id};
    });
}

void ItemOrder::sort(std::vector<Shared<GrinderInformation>>& grinders) {
    const SortType type = sortType(grinderSort);
    sortBy(grinders, isAscending(grinderDirection), [&](const GrinderInformation& grinder) -> Key {
        const int64_t grade = static_cast<int>(grinder.Grade()), set = ScoreForSetType(grinder.SetType());
        if (type == SortType::LATEST) return {grinder.id, grade, set};
        return {grade, grinder.id, set};
    });
}

void ItemOrder::sort(std::vector<Shared<RuneInformation>>& runes) {
    const SortType type = sortType(runeSort);
    sortBy(runes, isAscending(runeDirection), [&](const RuneInformation& rune) -> Key {
        const int64_t grade = static_cast<int>(rune.grade), kind = static_cast<int>(rune.itemType), level = rune.level;
        if (type == SortType::LATEST) return {rune.id, kind, grade, level};
        return {grade, level, kind, rune.id};
    });
}

} // namespace game
