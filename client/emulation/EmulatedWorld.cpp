#include "client/emulation/UserDataManagerStandalone.h"

namespace game {

Task<> UserDataManagerStandalone::GetWorldInfo(WORLD_TYPE world) {
    return NotEmulated("GetWorldInfo");
}

Task<> UserDataManagerStandalone::GetWorldBuffInfo() {
    return NotEmulated("GetWorldBuffInfo");
}

Task<> UserDataManagerStandalone::GetDungeonOpenInfo(WORLD_TYPE world) {
    return NotEmulated("GetDungeonOpenInfo");
}

Task<> UserDataManagerStandalone::DungeonEnter(WORLD_TYPE world, int act, int stage, Shared<Party> enterParty,
                                               DUNGEON_DIFFICULTY difficulty, bool isAutoRepeat,
                                               Callback<bool, bool> responseSuccess) {
    return NotEmulated("DungeonEnter");
}

Task<> UserDataManagerStandalone::DungeonLeave(DungeonLeaveReason reason, Shared<UserPlayData> playData,
                                               Callback<Shared<DungeonFinishInfo>> responseSuccess) {
    return NotEmulated("DungeonLeave");
}

Task<> UserDataManagerStandalone::DungeonRevive(Callback<bool> response) {
    return NotEmulated("DungeonRevive");
}

Task<> UserDataManagerStandalone::GetDungeonRankInfo(
    DUNGEON_RANK_MODE mode, WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficulty,
    Callback<bool, ListOf<DungeonRankInfo>> responseSuccess) {
    return NotEmulated("GetDungeonRankInfo");
}

Task<> UserDataManagerStandalone::GetUnlockedPropDungeonInfo(
    Callback<Shared<OrderedMap<int, DateTime>>> response) {
    return NotEmulated("GetUnlockedPropDungeonInfo");
}

Task<> UserDataManagerStandalone::UnlockPropDungeon(int propNo, Callback<bool> response) {
    return NotEmulated("UnlockPropDungeon");
}

} // namespace game
