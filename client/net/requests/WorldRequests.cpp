#include "client/net/UserDataManagerNetwork.h"
#include "engine/base/Log.h"

namespace game {

Task<> UserDataManagerNetwork::GetWorldInfo(WORLD_TYPE world) {
    log::error("[GetWorldInfo] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::GetWorldBuffInfo() {
    log::error("[GetWorldBuffInfo] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::GetDungeonOpenInfo(WORLD_TYPE world) {
    log::error("[GetDungeonOpenInfo] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::DungeonEnter(WORLD_TYPE world, int act, int stage, Shared<Party> enterParty,
                                            DUNGEON_DIFFICULTY difficulty, bool isAutoRepeat,
                                            Callback<bool, bool> responseSuccess) {
    log::error("[DungeonEnter] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::DungeonLeave(DungeonLeaveReason reason, Shared<UserPlayData> playData,
                                            Callback<Shared<DungeonFinishInfo>> responseSuccess) {
    log::error("[DungeonLeave] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::DungeonRevive(Callback<bool> response) {
    log::error("[DungeonRevive] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::GetDungeonRankInfo(DUNGEON_RANK_MODE mode, WORLD_TYPE world, int act,
                                                  int stage, DUNGEON_DIFFICULTY difficulty,
                                                  Callback<bool, ListOf<DungeonRankInfo>> responseSuccess) {
    log::error("[GetDungeonRankInfo] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::GetUnlockedPropDungeonInfo(
    Callback<Shared<OrderedMap<int, DateTime>>> response) {
    log::error("[GetUnlockedPropDungeonInfo] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::UnlockPropDungeon(int propNo, Callback<bool> response) {
    log::error("[UnlockPropDungeon] not built yet");
    co_return;
}

} // namespace game
