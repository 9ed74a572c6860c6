#include "client/net/PartyResults.h"

#include "client/net/Owned.h"
#include "client/records/CharacterInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/RuneInformation.h"

namespace game {

ById<CharacterInformation> equippedHeroes(const std::vector<Shared<CharacterInformation>>& heroInfo,
                                          const std::vector<Shared<NewItemInformation>>& itemInfo,
                                          const std::vector<Shared<RuneInformation>>& runeInfo) {
    auto heroes = byOwnId(heroInfo);
    auto items = byOwnId(itemInfo);
    auto runes = byOwnId(runeInfo);
    for (auto& [id, hero] : *heroes) equip(*hero, items, runes);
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
