#include "client/emulation/UserDataManagerStandalone.h"

namespace game {

Task<> UserDataManagerStandalone::GetWorldBossInfo(Callback<bool, Shared<WorldBossInfo>> response) {
    return NotEmulated("GetWorldBossInfo");
}

Task<> UserDataManagerStandalone::EnterWorldBoss(int boss_id, std::vector<Shared<Party>> enterParties,
                                                 Callback<bool, std::string> onResponse) {
    return NotEmulated("EnterWorldBoss");
}

Task<> UserDataManagerStandalone::GetWorldBossScore(int boss_id,
                                                    Callback<bool, Shared<OrderedMap<int64_t, int64_t>>> response) {
    return NotEmulated("GetWorldBossScore");
}

Task<> UserDataManagerStandalone::LeaveWorldBoss(DungeonLeaveReason reason, Shared<UserPlayData> playData,
                                                 int boss_id) {
    return NotEmulated("LeaveWorldBoss");
}

Task<> UserDataManagerStandalone::GetWorldBossReward(int boss_id, Callback<bool, int64_t, double, int64_t> response) {
    return NotEmulated("GetWorldBossReward");
}

Task<> UserDataManagerStandalone::GetWorldBossRankList(
    int boss_id, std::string type, int page, Callback<Shared<WorldBossRankInfo>, ListOf<WorldBossRankInfo>> response) {
    return NotEmulated("GetWorldBossRankList");
}

Task<> UserDataManagerStandalone::EnterCheckWorldBoss(int boss_id, Callback<bool, std::string> onResponse) {
    return NotEmulated("EnterCheckWorldBoss");
}

Task<> UserDataManagerStandalone::GetWorldBossPartyInfo(
    int boss_id, int64_t target, bool bPrev, Callback<ListOf<Party>, ById<CharacterInformation>> onResponse) {
    return NotEmulated("GetWorldBossPartyInfo");
}

} // namespace game
