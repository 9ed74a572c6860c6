#include "client/net/PartyResults.h"

#include "client/records/CharacterInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/RuneInformation.h"

namespace game {

template <class T>
static ById<T> byId(const std::vector<Shared<T>>& things) {
    auto all = make<OrderedMap<int64_t, Shared<T>>>();
    for (auto& thing : things) all->set(thing->id, thing);
    return all;
}

ById<CharacterInformation> equippedHeroes(const std::vector<Shared<CharacterInformation>>& heroInfo,
                                          const std::vector<Shared<NewItemInformation>>& itemInfo,
                                          const std::vector<Shared<RuneInformation>>& runeInfo) {
    auto heroes = byId(heroInfo);
    auto items = byId(itemInfo);
    auto runes = byId(runeInfo);
    for (auto& [id, hero] : *heroes) {
        hero->ITEMS = items;
        hero->RUNES = runes;
    }
    return heroes;
}

std::vector<Shared<Party>> TargetPartyInfoResult::parties() const {
    std::vector<Shared<Party>> all;
    for (auto& info : partyInfos) all.push_back(info->party());
    return all;
}

RECORD_FROM(PartyInfo, Party) { FIELDS(type, idx); }
RECORD_FROM(PartyInfoResult, DefaultResult) { FIELDS(partyInfo); }
RECORD_FROM(TargetPartyInfoResult, DefaultResult) { FIELDS(partyInfos, heroInfo, itemInfo, runeInfo); }

} // namespace game
