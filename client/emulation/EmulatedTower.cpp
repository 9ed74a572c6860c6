#include <algorithm>
#include <set>

#include "client/data/Chapters.h"
#include "client/data/GameDataTable.h"
#include "client/data/Stages.h"
#include "client/data/Story.h"
#include "client/emulation/Beginning.h"
#include "client/emulation/UserDataManagerStandalone.h"
#include "client/model/Money.h"
#include "client/records/CharacterInformation.h"
#include "client/records/LobbyRecords.h"
#include "client/records/QuestInformation.h"
#include "client/records/RewardInformation.h"
#include "client/records/ScenarioHeroInformation.h"
#include "engine/base/Format.h"
#include "engine/base/Random.h"

namespace game {

static constexpr int secondsOfMonth = 30 * 24 * 60 * 60;

static int rankOrNone() { return gameRandom().unit() < 0.5f ? 0 : gameRandom().range(1, 1000); }

Request<Shared<TowerInfo>> UserDataManagerStandalone::GetTowerInfo(Callback<Shared<TowerInfo>> onResponse) {
    co_await GetGameFriendList();
    auto tower = make<TowerInfo>();
    tower->no = gameRandom().range(8, 10);
    tower->resetDate = Now().addDays(1);
    tower->friendStageInfos.emplace();
    const auto floors = GameDataTable::Instance().GetDungeonInfos(WORLD_TYPE::EXAM);
    if (friendInfos && !floors.empty())
        for (auto& [id, player] : *friendInfos) {
            auto cleared = make<FriendStageInfo>();
            cleared->clearTS = Now().addHours(gameRandom().range(0, -1000));
            cleared->dungeon_id = gameRandom().pick(floors)->id;
            cleared->friendInfo = player;
            tower->friendStageInfos->push_back(cleared);
        }
    onResponse(tower);
}

Request<ListOf<TowerRankInfo>, int> UserDataManagerStandalone::GetTowerRank(
    int no, int page, int limit, TOWER_RANK_MODE mode, Callback<ListOf<TowerRankInfo>, int> onResponse) {
    co_await WaitForRandom();
    co_await GetGameFriendList();
    std::vector<Shared<FriendInformation>> players;
    if (friendInfos)
        for (auto& [id, player] : *friendInfos) players.push_back(player);
    gameRandom().shuffle(players);

    auto ranking = make<std::vector<Shared<TowerRankInfo>>>();
    for (int n = page * limit; auto& player : players) {
        auto entry = make<TowerRankInfo>();
        entry->rank = n + 1;
        if (mode != TOWER_RANK_MODE::All) entry->worldRank = gameRandom().range(11 + 10 * n, 13 + n);
        entry->clearTS = Now().addHours(gameRandom().range(-1000 - 1000 * n, -2000 - 1000 * n));
        entry->timespan = gameRandom().range(10000 + 10000 * n, 20000 + 10000 * n);
        entry->friendInfo = player;
        ranking->push_back(entry);
        n++;
    }
    onResponse(ranking, 5);
}

Request<Shared<TowerMyInfo>> UserDataManagerStandalone::GetTowerMyInfo(Callback<Shared<TowerMyInfo>> onResponse) {
    co_await WaitForRandom();
    auto record = make<TowerMyInfo>();
    if (!beginning->HasPast()) {
        for (auto& floor : GameDataTable::Instance().GetDungeonInfos(WORLD_TYPE::EXAM))
            if (beginning->HasCleared(floor.id)) record->clearStage = std::max(record->clearStage, floor.stage);
        record->highestStage = record->clearStage;
        co_return onResponse(record);
    }
    record->clearRank = rankOrNone();
    record->clearStage = gameRandom().range(0, 50);
    record->clearTimespan = gameRandom().range(1, secondsOfMonth);
    record->highestRank = rankOrNone();
    record->highestStage = gameRandom().range(0, 50);
    record->highestTimespan = gameRandom().range(1, secondsOfMonth);
    onResponse(record);
}

Request<ListOf<TowerHistoryInfo>> UserDataManagerStandalone::GetTowerHistory(
    int no, int limit, Callback<ListOf<TowerHistoryInfo>> onResponse) {
    co_await WaitForRandom();
    auto history = make<std::vector<Shared<TowerHistoryInfo>>>();
    for (int i = 0; i < limit && beginning->HasPast(); i++) {
        auto entry = make<TowerHistoryInfo>();
        entry->no = no + i;
        entry->rank = rankOrNone();
        entry->stage = gameRandom().range(1, 49);
        entry->timespan = gameRandom().range(1, secondsOfMonth);
        history->push_back(entry);
    }
    onResponse(history);
}

Request<Shared<CulvertInfo>> UserDataManagerStandalone::GetCulvertInfo(Callback<Shared<CulvertInfo>> onResponse) {
    auto culvert = make<CulvertInfo>();
    culvert->resetDate = Now().addDays(1);
    culvert->openWeek = -1;
    onResponse(culvert);
    co_await nextFrame();
}

Request<bool> UserDataManagerStandalone::CulvertReset(Callback<bool> onResponse) {
    onResponse(pay(*this, {{REWARD_TYPE::CASH, 300}}));
    co_await nextFrame();
}

Request<> UserDataManagerStandalone::GetChapterRewardInfo() {
    co_await WaitForRandom();
    RenewQuests();
    std::set<int> open; // quests that are still to be done
    for (auto& [id, quest] : *questInfos)
        if (quest->status == QUEST_STATUS::IN_PROGRESS) open.insert(quest->proto_id);
    chapterRewardInfos = make<std::vector<Shared<ChapterMissionInformation>>>();
    for (int64_t id = 800; auto& row : GameDataTable::Instance().GetAllChapterRewardData()) {
        if (row->County != 1) continue;
        auto mission = make<ChapterMissionInformation>();
        mission->id = id++;
        if (paidMissions.contains(row->id)) continue;
        mission->proto_id = row->id;
        for (int quest : {row->mission_0, row->mission_1, row->mission_2, row->mission_3})
            if (!open.contains(quest)) mission->count++;
        mission->status = mission->count == 4 ? QUEST_STATUS::COMPLETED : QUEST_STATUS::IN_PROGRESS;
        chapterRewardInfos->push_back(mission);
    }
    co_await nextFrame();
}

Request<Shared<RewardInformation>> UserDataManagerStandalone::GetChapterReward(
    int64_t id, Callback<Shared<RewardInformation>> response) {
    co_await WaitForRandom();
    auto mission = std::find_if(chapterRewardInfos->begin(), chapterRewardInfos->end(),
                                [&](auto& known) { return known->id == id; });
    if (mission == chapterRewardInfos->end() || !paidMissions.insert((*mission)->proto_id).second)
        co_return response(nullptr);
    auto row = GameDataTable::Instance().GetChapterRewardData((*mission)->proto_id);
    auto rewards = make<RewardInformation>();
    const std::tuple<REWARD_TYPE, int, int> lines[] = {
        {row->reward_0_type, row->reward_0_value_0, row->reward_0_value_1},
        {row->reward_1_type, row->reward_1_value_0, row->reward_1_value_1},
        {row->reward_2_type, row->reward_2_value_0, row->reward_2_value_1}};
    for (auto& [type, value0, value1] : lines) {
        SetRewardInformation(type, std::to_string(value0), std::to_string(value1), *rewards);
        CreateReward(type, value0, value1);
    }
    response(rewards);
}

Request<ListOf<CharacterInformationScenario>> UserDataManagerStandalone::GetScenarioHeroInfo(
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

Request<bool> UserDataManagerStandalone::UseScenarioHero(WORLD_TYPE world, int act, int stage,
                                                         DUNGEON_DIFFICULTY difficult, std::vector<int> slots,
                                                         Callback<bool> response) {
    co_await WaitForRandom();
    co_await nextFrame();
}

} // namespace game
