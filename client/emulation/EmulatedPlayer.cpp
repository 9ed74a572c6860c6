#include "client/emulation/UserDataManagerStandalone.h"
#include "client/records/CharacterInformation.h"
#include "client/records/FriendInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/Party.h"
#include "client/records/RuneInformation.h"

namespace game {

static Shared<CharacterInformationFriend> leaderOf(int64_t player, const CharacterInformation& hero) {
    auto leader = make<CharacterInformationFriend>();
    leader->owner = player;
    leader->id = hero.id;
    leader->vnum = hero.vnum;
    leader->star_rate = hero.star_rate;
    leader->level = hero.level;
    leader->skill_level_0 = hero.skill_level_0;
    leader->skill_max_level_0 = hero.skill_max_level_0;
    leader->skill_level_1 = hero.skill_level_1;
    leader->skill_max_level_1 = hero.skill_max_level_1;
    leader->skill_level_2 = hero.skill_level_2;
    leader->skill_max_level_2 = hero.skill_max_level_2;
    return leader;
}

// Adds four heroes, of whom the first wears six items, and returns the party with them.
static Shared<Party> addParty(const UserDataManagerStandalone& server,
                              OrderedMap<int64_t, Shared<CharacterInformation>>& heroes) {
    auto party = make<Party>();
    party->leader = 0;
    for (int slot = 0; auto& hero : {server.CreateCharacter(1100, 2, 10), server.CreateCharacter(3100, 2, 10),
                                     server.CreateCharacter(11100, 2, 10), server.CreateCharacter(95500, 6, 40)}) {
        heroes.set(hero->id, hero);
        party->Set(slot++, hero->id);
    }

    static constexpr std::pair<ITEM_SET, ITEM_TYPE> pieces[] = {{ITEM_SET::SetATK, ITEM_TYPE::SWORD},
                                                                {ITEM_SET::SetATK, ITEM_TYPE::PLATE},
                                                                {ITEM_SET::SetATK, ITEM_TYPE::ROBE},
                                                                {ITEM_SET::SetATK, ITEM_TYPE::EARRING},
                                                                {ITEM_SET::SetHP, ITEM_TYPE::NECKLACE},
                                                                {ITEM_SET::SetHP, ITEM_TYPE::RING}};
    CharacterInformation& first = *heroes.at(party->slot0);
    first.ITEMS = make<OrderedMap<int64_t, Shared<NewItemInformation>>>();
    for (size_t slot = 0; auto& [set, type] : pieces) {
        auto item = UserDataManagerStandalone::CreateItemNew(set, type, ITEM_GRADE::NORMAL, 3, 10);
        first.ITEMS->set(item->id, item);
        *first.itemSlots()[slot++] = item->id;
    }
    return party;
}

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
