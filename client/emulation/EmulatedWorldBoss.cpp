#include "client/emulation/UserDataManagerStandalone.h"
#include "client/records/ArenaRecords.h"
#include "client/records/CharacterInformation.h"
#include "client/records/UserPlayData.h"

namespace game {

Request<bool, Shared<WorldBossInfo>> UserDataManagerStandalone::GetWorldBossInfo(
    Callback<bool, Shared<WorldBossInfo>> response) {
    co_await WaitForRandom();
    response(true, make<WorldBossInfo>(WorldBossInfo{.boss_id = 1}));
}

Request<bool, std::string> UserDataManagerStandalone::EnterWorldBoss(int boss_id,
                                                                     std::vector<Shared<Party>> enterParties,
                                                                     Callback<bool, std::string> onResponse) {
    co_await NeedsServer("EnterWorldBoss");
}

Request<bool, Shared<OrderedMap<int64_t, int64_t>>> UserDataManagerStandalone::GetWorldBossScore(
    int boss_id, Callback<bool, Shared<OrderedMap<int64_t, int64_t>>> response) {
    co_await NotEmulated("GetWorldBossScore");
}

Request<> UserDataManagerStandalone::LeaveWorldBoss(DungeonLeaveReason reason, Shared<UserPlayData> playData,
                                                    int boss_id) {
    co_await NotEmulated("LeaveWorldBoss");
}

Request<bool, int64_t, double, int64_t> UserDataManagerStandalone::GetWorldBossReward(
    int boss_id, Callback<bool, int64_t, double, int64_t> response) {
    co_await NotEmulated("GetWorldBossReward");
}

Request<Shared<WorldBossRankInfo>, ListOf<WorldBossRankInfo>> UserDataManagerStandalone::GetWorldBossRankList(
    int boss_id, std::string type, int page, Callback<Shared<WorldBossRankInfo>, ListOf<WorldBossRankInfo>> response) {
    co_await NotEmulated("GetWorldBossRankList");
}

Request<bool, std::string> UserDataManagerStandalone::EnterCheckWorldBoss(int boss_id,
                                                                          Callback<bool, std::string> onResponse) {
    co_await NotEmulated("EnterCheckWorldBoss");
}

Request<ListOf<Party>, ById<CharacterInformation>> UserDataManagerStandalone::GetWorldBossPartyInfo(
    int boss_id, int64_t target, bool bPrev, Callback<ListOf<Party>, ById<CharacterInformation>> onResponse) {
    co_await NotEmulated("GetWorldBossPartyInfo");
}

} // namespace game
