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

static ById<NewItemInformation> wornItems(CharacterInformation& hero) {
    static constexpr std::pair<ITEM_SET, ITEM_TYPE> pieces[] = {{ITEM_SET::SetATK, ITEM_TYPE::SWORD},
                                                                {ITEM_SET::SetATK, ITEM_TYPE::PLATE},
                                                                {ITEM_SET::SetATK, ITEM_TYPE::ROBE},
                                                                {ITEM_SET::SetATK, ITEM_TYPE::EARRING},
                                                                {ITEM_SET::SetHP, ITEM_TYPE::NECKLACE},
                                                                {ITEM_SET::SetHP, ITEM_TYPE::RING}};
    auto items = make<OrderedMap<int64_t, Shared<NewItemInformation>>>();
    for (size_t slot = 0; auto& [set, type] : pieces) {
        auto item = UserDataManagerStandalone::CreateItemNew(set, type, ITEM_GRADE::NORMAL, 3, 10);
        items->set(item->id, item);
        *hero.itemSlots()[slot++] = item->id;
    }
    return items;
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

    auto party = make<Party>();
    party->leader = 0;
    struct {
        int vnum, star_rate, level, slot; // in the party; -1: none
    } static constexpr kinds[] = {{1100, 2, 10, 0},  {3100, 2, 10, 1},   {11100, 2, 10, 2},
                                  {95500, 6, 40, 3}, {96400, 2, 10, -1}, {115200, 2, 10, -1}};
    for (auto& kind : kinds) {
        auto hero = CreateCharacter(kind.vnum, kind.star_rate, kind.level);
        heroes->set(hero->id, hero);
        if (kind.slot >= 0) party->Set(kind.slot, hero->id);
    }

    auto items = wornItems(*heroes->at(party->slot0));
    auto rune = CreateNewRune(RUNE_TYPE::Rune1, RUNE_GRADE::NORMAL, 1);
    auto runes = make<OrderedMap<int64_t, Shared<RuneInformation>>>();
    runes->set(rune->id, rune);
    heroes->at(party->slot0)->runeSlot0 = rune->id;
    for (auto& [id, hero] : *heroes) {
        hero->ITEMS = items;
        hero->RUNES = runes;
    }
    response(profile, heroes, party);
    co_await nextFrame();
}

Request<Shared<CharacterInformation>, ById<NewItemInformation>, ById<RuneInformation>> UserDataManagerStandalone::
    GetFriendLeaderInfo(
        int64_t friend_pzguid,
        Callback<Shared<CharacterInformation>, ById<NewItemInformation>, ById<RuneInformation>> response) {
    co_await NotEmulated("GetFriendLeaderInfo");
}

Request<ById<CharacterInformation>, ById<NewItemInformation>, ById<RuneInformation>, Shared<PartyInformation>>
UserDataManagerStandalone::GetFriendPartyInformation(
    int64_t targetPZGUID,
    Callback<ById<CharacterInformation>, ById<NewItemInformation>, ById<RuneInformation>, Shared<PartyInformation>>
        response) {
    co_await NotEmulated("GetFriendPartyInformation");
}

Request<ListOf<FriendInformation>> UserDataManagerStandalone::GetFriendByKIDs(
    std::vector<std::string> KIDs, Callback<ListOf<FriendInformation>> response) {
    co_await NotEmulated("GetFriendByKIDs");
}

} // namespace game
