#include "client/emulation/Beginning.h"
#include "client/emulation/requests/EmulatedPartyRequests.h"
#include "client/model/BattleKind.h"
#include "client/records/CharacterInformation.h"
#include "client/records/Party.h"

namespace game {

Request<> EmulatedPartyRequests::GetPartyInfo() {
    co_await WaitForRandom();
    if (partyInfo) co_return;
    partyInfo.emplace();
    (*partyInfo)[PARTY_TYPE::ARENA_DEFENCE];
    (*partyInfo)[PARTY_TYPE::DUNGEON];
    (*partyInfo)[PARTY_TYPE::GUILD_ARENA_DEFENCE];

    Party first;
    first.leader = 0;
    for (int slot = 0; int64_t hero : beginning->Company()) first.Set(slot++, hero);
    *GetParty(PARTY_TYPE::DUNGEON) = first;
    *GetParty(PARTY_TYPE::LAST_ACTIVE_PARTY) = first;

    if (!beginning->HasPast()) co_return;
    Party& defence = *GetParty(PARTY_TYPE::ARENA_DEFENCE);
    defence.leader = 0;
    for (int slot = 0; auto& hero : StrongestHeroes())
        if (slot < placesIn(PARTY_TYPE::ARENA_DEFENCE)) defence.Set(slot++, hero->id);
}

Request<ListOf<Party>, ById<CharacterInformation>> EmulatedPartyRequests::GetTargetPartyInfo(
    PARTY_TYPE type, int64_t target, int max_idx, Callback<ListOf<Party>, ById<CharacterInformation>> onResponse) {
    co_await WaitForRandom();
}

Request<> EmulatedPartyRequests::SetParty(PARTY_TYPE type, int idx, Shared<Party> party) {
    co_await WaitForRandom();
    if (!partyInfo) partyInfo.emplace();
    (*partyInfo)[type].set(idx, party);
    (*partyInfo)[PARTY_TYPE::LAST_ACTIVE_PARTY].set(0, party);
}

} // namespace game
