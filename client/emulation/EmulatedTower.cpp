#include <algorithm>
#include <set>

#include "client/data/Chapters.h"
#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/Stages.h"
#include "client/data/Story.h"
#include "client/emulation/Beginning.h"
#include "client/emulation/TowerSeason.h"
#include "client/emulation/requests/EmulatedQuestRequests.h"
#include "client/emulation/requests/EmulatedWorldRequests.h"
#include "client/model/Money.h"
#include "client/model/requests/SocialRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/LobbyRecords.h"
#include "client/records/QuestInformation.h"
#include "client/records/RewardInfo.h"
#include "client/records/RewardInformation.h"
#include "client/records/ScenarioHeroInformation.h"
#include "client/records/UserInfo.h"
#include "engine/base/Format.h"
#include "engine/base/Random.h"

namespace game {

// Chapter missions whose reward the player has collected.
struct PaidMissions {
    std::set<int> ids;
};

Request<Shared<TowerInfo>> EmulatedWorldRequests::GetTowerInfo(Callback<Shared<TowerInfo>> onResponse) {
    co_await social().GetGameFriendList();
    TowerSeason::Of(*this).See(WORLD_TYPE::EXAM);
    onResponse(make<TowerInfo>(
        TowerInfo{TowerSeason::Of(*this).No(), TowerSeason::Of(*this).End(), TowerSeason::Of(*this).Friends()}));
}

Request<ListOf<TowerRankInfo>, int> EmulatedWorldRequests::GetTowerRank(
    int no, int page, int limit, TOWER_RANK_MODE mode, Callback<ListOf<TowerRankInfo>, int> onResponse) {
    co_await WaitForRandom();
    co_await social().GetGameFriendList();
    const auto all = TowerSeason::Of(*this).Ranking(no, mode);
    const int count = static_cast<int>(all.size()), rows = std::max(limit, 1);
    const int first = std::clamp(page * rows, 0, count), end = std::min(first + rows, count);
    for (int place = first; place < end; place++) {
        auto& card = all[static_cast<size_t>(place)]->friendInfo;
        card = ProfileOf(card->pzguid);
    }
    onResponse(make<std::vector<Shared<TowerRankInfo>>>(all.begin() + first, all.begin() + end),
               (count + rows - 1) / rows);
}

Request<Shared<TowerMyInfo>> EmulatedWorldRequests::GetTowerMyInfo(Callback<Shared<TowerMyInfo>> onResponse) {
    co_await WaitForRandom();
    onResponse(TowerSeason::Of(*this).Own());
}

Request<ListOf<TowerHistoryInfo>> EmulatedWorldRequests::GetTowerHistory(
    int no, int limit, Callback<ListOf<TowerHistoryInfo>> onResponse) {
    co_await WaitForRandom();
    auto history = make<std::vector<Shared<TowerHistoryInfo>>>();
    for (int i = 0; i < limit; i++) history->push_back(TowerSeason::Of(*this).OwnIn(no + i));
    onResponse(history);
}

Request<Shared<CulvertInfo>> EmulatedWorldRequests::GetCulvertInfo(Callback<Shared<CulvertInfo>> onResponse) {
    TowerSeason& season = TowerSeason::Of(*this);
    season.See(WORLD_TYPE::CULVERT);
    const bool hasWon =
        std::ranges::any_of(GameDataTable::Instance().GetDungeonInfos(WORLD_TYPE::CULVERT), [&](auto& floor) {
            return floor.act == season.Element() + 1 && season.HasCleared(floor.id);
        });
    onResponse(make<CulvertInfo>(CulvertInfo{season.End(), season.Element(), hasWon}));
    co_await nextFrame();
}

Request<bool> EmulatedWorldRequests::CulvertReset(Callback<bool> onResponse) {
    co_await WaitForRandom();
    const bool isPaid = pay(*this, {{REWARD_TYPE::CASH, Constants::CULVERT_RESET_PRICE}});
    if (isPaid) TowerSeason::Of(*this).CloseTunnels();
    onResponse(isPaid);
    co_await nextFrame();
}

Request<> EmulatedQuestRequests::GetChapterRewardInfo() {
    co_await WaitForRandom();
    RenewQuests();
    std::set<int> open;
    for (auto& [id, quest] : *questInfos)
        if (quest->status == QUEST_STATUS::IN_PROGRESS) open.insert(quest->proto_id);
    chapterRewardInfos = make<std::vector<Shared<ChapterMissionInformation>>>();
    for (int64_t id = 800; auto& row : GameDataTable::Instance().GetAllChapterRewardData()) {
        if (row->County != 1) continue;
        auto mission = make<ChapterMissionInformation>();
        mission->id = id++;
        if (State<PaidMissions>().ids.contains(row->id)) continue;
        mission->proto_id = row->id;
        for (int quest : {row->mission_0, row->mission_1, row->mission_2, row->mission_3})
            if (!open.contains(quest)) mission->count++;
        mission->status = mission->count == 4 ? QUEST_STATUS::COMPLETED : QUEST_STATUS::IN_PROGRESS;
        chapterRewardInfos->push_back(mission);
    }
    co_await nextFrame();
}

Request<Shared<RewardInformation>> EmulatedQuestRequests::GetChapterReward(
    int64_t id, Callback<Shared<RewardInformation>> response) {
    co_await WaitForRandom();
    auto mission = std::find_if(chapterRewardInfos->begin(), chapterRewardInfos->end(),
                                [&](auto& known) { return known->id == id; });
    if (mission == chapterRewardInfos->end() || !State<PaidMissions>().ids.insert((*mission)->proto_id).second)
        co_return response(nullptr);
    auto row = GameDataTable::Instance().GetChapterRewardData((*mission)->proto_id);
    response(GiveRewards(row->AllRewards()));
}

Request<ListOf<CharacterInformationScenario>> EmulatedWorldRequests::GetScenarioHeroInfo(
    WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficult,
    Callback<ListOf<CharacterInformationScenario>> response) {
    co_await WaitForRandom();
    auto row = GameDataTable::Instance().GetScenarioHeroData(world, act, stage, difficult);
    if (!row)
        throw MissingKeyError(format("[GetScenarioHeroInfo] Not found data : {0} {1} {2} {3}", enumText(world), act,
                                     stage, enumText(difficult)));
    auto lent = make<ScenarioHeroInformation>();
    lent->owner = userinfo->pzguid;
    lent->proto_id = row->id;
    auto guests = make<std::vector<Shared<CharacterInformationScenario>>>();
    for (int place = 1; place <= 5; place++)
        if (auto guest = lent->INFO(place)) guests->push_back(guest);
    response(guests);
    co_await nextFrame();
}

Request<bool> EmulatedWorldRequests::UseScenarioHero(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficult,
                                                     std::vector<int> slots, Callback<bool> response) {
    co_await WaitForRandom();
    co_await nextFrame();
}

} // namespace game
