#include "client/data/Chapters.h"
#include "client/data/GameDataTable.h"
#include "client/emulation/UserDataManagerStandalone.h"
#include "client/records/CharacterInformation.h"
#include "client/records/LobbyRecords.h"
#include "client/records/RewardInformation.h"
#include "engine/base/Random.h"

namespace game {

Request<Shared<TowerInfo>> UserDataManagerStandalone::GetTowerInfo(Callback<Shared<TowerInfo>> onResponse) {
    co_await NotEmulated("GetTowerInfo");
}

Request<ListOf<TowerRankInfo>, int> UserDataManagerStandalone::GetTowerRank(
    int no, int page, int limit, TOWER_RANK_MODE mode, Callback<ListOf<TowerRankInfo>, int> onResponse) {
    co_await NotEmulated("GetTowerRank");
}

Request<Shared<TowerMyInfo>> UserDataManagerStandalone::GetTowerMyInfo(Callback<Shared<TowerMyInfo>> onResponse) {
    co_await NotEmulated("GetTowerMyInfo");
}

Request<ListOf<TowerHistoryInfo>> UserDataManagerStandalone::GetTowerHistory(
    int no, int limit, Callback<ListOf<TowerHistoryInfo>> onResponse) {
    co_await NotEmulated("GetTowerHistory");
}

Request<Shared<CulvertInfo>> UserDataManagerStandalone::GetCulvertInfo(Callback<Shared<CulvertInfo>> onResponse) {
    co_await NotEmulated("GetCulvertInfo");
}

Request<bool> UserDataManagerStandalone::CulvertReset(Callback<bool> onResponse) {
    co_await NotEmulated("CulvertReset");
}

Request<> UserDataManagerStandalone::GetChapterRewardInfo() {
    co_await WaitForRandom();
    for (int64_t id = 800; auto& row : GameDataTable::Instance().GetAllChapterRewardData()) {
        if (row->County != 1) continue;
        auto mission = make<ChapterMissionInformation>();
        mission->id = id++;
        mission->proto_id = row->id;
        mission->count = gameRandom().range(0, 30);
        mission->status = QUEST_STATUS::COMPLETED;
        chapterRewardInfos->push_back(mission);
    }
    co_await nextFrame();
}

Request<Shared<RewardInformation>> UserDataManagerStandalone::GetChapterReward(
    int64_t id, Callback<Shared<RewardInformation>> response) {
    co_await NotEmulated("GetChapterReward");
}

Request<ListOf<CharacterInformationScenario>> UserDataManagerStandalone::GetScenarioHeroInfo(
    WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficult,
    Callback<ListOf<CharacterInformationScenario>> response) {
    co_await NotEmulated("GetScenarioHeroInfo");
}

Request<bool> UserDataManagerStandalone::UseScenarioHero(WORLD_TYPE world, int act, int stage,
                                                         DUNGEON_DIFFICULTY difficult, std::vector<int> slots,
                                                         Callback<bool> response) {
    co_await NotEmulated("UseScenarioHero");
}

} // namespace game
