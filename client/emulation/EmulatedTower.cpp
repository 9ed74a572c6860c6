#include "client/data/Chapters.h"
#include "client/data/GameDataTable.h"
#include "client/emulation/UserDataManagerStandalone.h"
#include "engine/base/Random.h"

namespace game {

Task<> UserDataManagerStandalone::GetTowerInfo(Callback<Shared<TowerInfo>> onResponse) {
    return NotEmulated("GetTowerInfo");
}

Task<> UserDataManagerStandalone::GetTowerRank(int no, int page, int limit, TOWER_RANK_MODE mode,
                                               Callback<ListOf<TowerRankInfo>, int> onResponse) {
    return NotEmulated("GetTowerRank");
}

Task<> UserDataManagerStandalone::GetTowerMyInfo(Callback<Shared<TowerMyInfo>> onResponse) {
    return NotEmulated("GetTowerMyInfo");
}

Task<> UserDataManagerStandalone::GetTowerHistory(int no, int limit, Callback<ListOf<TowerHistoryInfo>> onResponse) {
    return NotEmulated("GetTowerHistory");
}

Task<> UserDataManagerStandalone::GetCulvertInfo(Callback<Shared<CulvertInfo>> onResponse) {
    return NotEmulated("GetCulvertInfo");
}

Task<> UserDataManagerStandalone::CulvertReset(Callback<bool> onResponse) { return NotEmulated("CulvertReset"); }

Task<> UserDataManagerStandalone::GetChapterRewardInfo() {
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

Task<> UserDataManagerStandalone::GetChapterReward(int64_t id, Callback<Shared<RewardInformation>> response) {
    return NotEmulated("GetChapterReward");
}

Task<> UserDataManagerStandalone::GetScenarioHeroInfo(WORLD_TYPE world, int act, int stage,
                                                      DUNGEON_DIFFICULTY difficult,
                                                      Callback<ListOf<CharacterInformationScenario>> response) {
    return NotEmulated("GetScenarioHeroInfo");
}

Task<> UserDataManagerStandalone::UseScenarioHero(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficult,
                                                  std::vector<int> slots, Callback<bool> response) {
    return NotEmulated("UseScenarioHero");
}

} // namespace game
