#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/emulation/UserDataManagerStandalone.h"
#include "client/records/ArenaRecords.h"
#include "client/records/CharacterInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/Party.h"
#include "client/records/RewardInformation.h"
#include "client/records/RuneInformation.h"
#include "client/records/UserPlayData.h"
#include "engine/base/Random.h"

namespace game {

Request<bool> UserDataManagerStandalone::GetArenaInfo(Callback<bool> response_perfectrefresh,
                                                      bool ignoreFailureMessage) {
    co_await NotEmulated("GetArenaInfo");
}

Request<Shared<Party>> UserDataManagerStandalone::GetArenaDefenceParty(Callback<Shared<Party>> response) {
    co_await GetPartyInfo();
    response(GetParty(PARTY_TYPE::ARENA_DEFENCE));
}

Request<> UserDataManagerStandalone::SetArenaDefenceParty(Shared<Party> defenceParty) {
    return SetParty(PARTY_TYPE::ARENA_DEFENCE, 0, defenceParty);
}

Shared<Party> UserDataManagerStandalone::MakeArenaOpponentParty() {
    Rows<CHeroData> kinds;
    for (auto& kind : GameDataTable::Instance().GetHeroInfos())
        if (kind->Appearance) kinds.push_back(kind);
    gameRandom().shuffle(kinds);

    auto party = make<Party>();
    party->leader = gameRandom().range(0, 5);
    for (int slot = 0; slot < 5; slot++) {
        auto& kind = kinds.at(static_cast<size_t>(slot));
        auto hero = CreateCharacter(kind->vnum, kind->StartStarRate, 20);
        for (int type = static_cast<int>(ITEM_TYPE::SWORD); int64_t * itemSlot : hero->itemSlots()) {
            auto item = CreateItemNew(ITEM_SET::SetATK, static_cast<ITEM_TYPE>(type++), ITEM_GRADE::HEROIC, 4, 10);
            item->equip_char_id = hero->id;
            *itemSlot = item->id;
            arenaOpponentItems->set(item->id, item);
        }
        hero->ITEMS = arenaOpponentItems;
        hero->RUNES = arenaOpponentRunes;
        arenaOpponentHeroes->set(hero->id, hero);
        party->Set(slot, hero->id);
    }
    return party;
}

Request<Shared<Party>, ById<CharacterInformation>> UserDataManagerStandalone::GetArenaOpponentPartyInfo(
    int64_t target_pzguid, Callback<Shared<Party>, ById<CharacterInformation>> response) {
    co_await WaitForRandom();
    if (!arenaOpponentParty.contains(target_pzguid)) arenaOpponentParty.set(target_pzguid, MakeArenaOpponentParty());
    response(arenaOpponentParty.at(target_pzguid), arenaOpponentHeroes);
    co_await nextFrame();
}

Request<> UserDataManagerStandalone::RefreshArenaOpponents() { co_await NotEmulated("RefreshArenaOpponents"); }

Request<bool> UserDataManagerStandalone::EnterArena(int64_t target_pzguid, int stage, bool bRevenge, int64_t battleID,
                                                    Callback<bool> response) {
    co_await NeedsServer("EnterArena");
}

Request<Shared<RewardInformation>, Shared<ArenaResultInfomation>> UserDataManagerStandalone::LeaveArena(
    int result, Callback<Shared<RewardInformation>, Shared<ArenaResultInfomation>> response,
    Shared<UserPlayData> playData, std::string battleStatistics) {
    co_await NotEmulated("LeaveArena");
}

Request<std::optional<std::string>> UserDataManagerStandalone::GetArenaReplayData(
    bool bDefence, int64_t battleId, Callback<std::optional<std::string>> response) {
    co_await NotEmulated("GetArenaReplayData");
}

Request<Shared<ArenaInfomation>, Shared<RewardInformation>> UserDataManagerStandalone::GetArenaReward(
    Callback<Shared<ArenaInfomation>, Shared<RewardInformation>> response) {
    co_await NotEmulated("GetArenaReward");
}

Request<ListOf<ArenaOpponentInformation>> UserDataManagerStandalone::GetArenaUserRank(
    ARENA_RANK_TYPE listType, int page, Callback<ListOf<ArenaOpponentInformation>> response) {
    co_await NotEmulated("GetArenaUserRank");
}

Request<ListOf<ArenaOpponentInformation>> UserDataManagerStandalone::GetArenaDefenceList(
    Callback<ListOf<ArenaOpponentInformation>> response) {
    co_await NotEmulated("GetArenaDefenceList");
}

Request<ListOf<HallOfHonorInformation>, int> UserDataManagerStandalone::GetHallOfHonor(
    HALL_OF_HONOR_MODE mode, int page, int limit, Callback<ListOf<HallOfHonorInformation>, int> response) {
    co_await NotEmulated("GetHallOfHonor");
}

} // namespace game
