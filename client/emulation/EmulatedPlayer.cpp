#include "client/emulation/GeneratedPlayers.h"
#include "client/records/CharacterInformation.h"
#include "client/records/FriendInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/Party.h"
#include "client/records/RuneInformation.h"

namespace game {

Request<Shared<FriendInformation>, ById<CharacterInformation>, Shared<Party>> UserDataManagerStandalone::GetUserInfo(
    int64_t pzguid, Callback<Shared<FriendInformation>, ById<CharacterInformation>, Shared<Party>> response) {
    co_await WaitForRandom();
    auto heroes = make<OrderedMap<int64_t, Shared<CharacterInformation>>>();
    auto profile = make<FriendInformation>();
    profile->pzguid = pzguid;
    profile->kId = "Unknown";
    profile->name = "Friend";
    profile->level = profile->exp = 30;
    profile->lastPlayTime = profile->nextFriendshipSendableDate = profile->nextFriendUsableDate = Now();
    profile->leaderInfo = leaderOf(pzguid, *CreateCharacter(39500, 3, 1));
    for (auto& guild : *AllGuilds())
        for (auto& member : guild->guild_members.value_or(std::vector<Shared<GuildMemberInformation>>()))
            if (member->pzguid == pzguid && member->leaderInfo) *profile = *member;
    heroes->set(profile->leaderInfo->id, profile->leaderInfo);

    auto party = addParty(*this, *heroes);
    for (auto& hero : {CreateCharacter(96400, 2, 10), CreateCharacter(115200, 2, 10)}) heroes->set(hero->id, hero);

    auto rune = CreateNewRune(RUNE_TYPE::Rune1, RUNE_GRADE::NORMAL, 1);
    auto runes = make<OrderedMap<int64_t, Shared<RuneInformation>>>();
    runes->set(rune->id, rune);
    CharacterInformation& first = *heroes->at(party->slot0);
    first.runeSlot0 = rune->id;
    for (auto& [id, hero] : *heroes) {
        hero->ITEMS = first.ITEMS;
        hero->RUNES = runes;
    }
    response(profile, heroes, party);
    co_await nextFrame();
}

Request<Shared<Party>, ById<CharacterInformation>> UserDataManagerStandalone::GetUserParty(
    int64_t pzguid, PARTY_TYPE partyType, int partyIdx, Callback<Shared<Party>, ById<CharacterInformation>> response) {
    co_await WaitForRandom();
    auto heroes = make<OrderedMap<int64_t, Shared<CharacterInformation>>>();
    auto party = addParty(*this, *heroes);
    response(party, heroes);
    co_await nextFrame();
}

} // namespace game
