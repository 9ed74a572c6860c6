#include <algorithm>

#include "client/data/GameDataTable.h"
#include "client/data/Stages.h"
#include "client/emulation/UserDataManagerStandalone.h"
#include "client/records/LobbyRecords.h"
#include "client/records/UserInfo.h"
#include "client/records/UserPlayData.h"
#include "engine/base/Random.h"

namespace game {

static Shared<StageInfo> clearedStage(const WorldDungeonRewardData& row, DateTime open, DateTime close) {
    auto stage = make<StageInfo>();
    stage->clear = true;
    stage->clearTS = UserDataManager::Now();
    stage->openDate = open;
    stage->closeDate = close;
    stage->lastPlayTime = gameRandom().range(0, 1000);
    stage->bestPlayTime = gameRandom().range(0, 1000);
    stage->useRankMode = stage->useUserForum =
        row.world == WORLD_TYPE::DUNGEON && row.difficulty == DUNGEON_DIFFICULTY::HELL;
    return stage;
}

// Whoever plays here has cleared everything.
Request<> UserDataManagerStandalone::GetWorldInfo(WORLD_TYPE world) {
    co_await WaitForRandom();
    ActInfos* acts = GetActInfos(world);
    if (!acts) co_return;
    acts->clear();
    const DateTime now = Now(), today = now.date();
    for (auto& row : GameDataTable::Instance().GetDungeonInfos(world)) {
        Shared<ActInfo>& act = (*acts)[GetActKey(world, row.act, row.difficulty)];
        if (!act) act = make<ActInfo>();
        auto open = [&](DateTime from, DateTime until) {
            act->stageInfos.set(std::to_string(row.stage), clearedStage(row, from, until));
        };
        const bool isPlannedToday =
            std::count(row.open_day.begin(), row.open_day.end(), static_cast<int>(now.weekday())) > 0;
        if (world != WORLD_TYPE::PROP) open(now, now.addHours(1));
        else if (isPlannedToday) open(today, today.addDays(1));
        else if (auto* until = unlockedPropDungeonInfos->find(row.act)) open(now, *until);
    }
}

Request<> UserDataManagerStandalone::GetWorldBuffInfo() {
    co_await WaitForRandom();
    userinfo->world_buff.emplace();
    for (WORLD_BUFF_TYPE type : {WORLD_BUFF_TYPE::GUILD_GOLD, WORLD_BUFF_TYPE::GUILD_EXP}) {
        auto buff = make<BuffInfo>();
        buff->buff_type = type;
        buff->buff_val = 400;
        buff->expire_date = Now().addDays(1);
        userinfo->world_buff->set(type, buff);
    }
}

Request<> UserDataManagerStandalone::GetDungeonOpenInfo(WORLD_TYPE world) {
    co_await WaitForRandom();
    if (!dungeonCloseTimes.contains(world)) dungeonCloseTimes.set(world, Today().addDays(365));
    co_await nextFrame();
}

Request<bool, bool> UserDataManagerStandalone::DungeonEnter(WORLD_TYPE world, int act, int stage,
                                                            Shared<Party> enterParty, DUNGEON_DIFFICULTY difficulty,
                                                            bool isAutoRepeat, Callback<bool, bool> responseSuccess) {
    co_await NotEmulated("DungeonEnter");
}

Request<Shared<DungeonFinishInfo>> UserDataManagerStandalone::DungeonLeave(
    DungeonLeaveReason reason, Shared<UserPlayData> playData, Callback<Shared<DungeonFinishInfo>> responseSuccess) {
    co_await NotEmulated("DungeonLeave");
}

Request<bool> UserDataManagerStandalone::DungeonRevive(Callback<bool> response) {
    co_await NotEmulated("DungeonRevive");
}

Request<bool, ListOf<DungeonRankInfo>> UserDataManagerStandalone::GetDungeonRankInfo(
    DUNGEON_RANK_MODE mode, WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficulty,
    Callback<bool, ListOf<DungeonRankInfo>> responseSuccess) {
    co_await NotEmulated("GetDungeonRankInfo");
}

Request<Shared<OrderedMap<int, DateTime>>> UserDataManagerStandalone::GetUnlockedPropDungeonInfo(
    Callback<Shared<OrderedMap<int, DateTime>>> response) {
    co_await WaitForRandom();
    response(unlockedPropDungeonInfos);
}

Request<bool> UserDataManagerStandalone::UnlockPropDungeon(int propNo, Callback<bool> response) {
    co_await WaitForRandom();
    unlockedPropDungeonInfos->set(propNo, Now().addMinutes(2));
    Shared<ActInfo>& act = propDungeonInfos[GetActKey(WORLD_TYPE::PROP, propNo, DUNGEON_DIFFICULTY::EASY)];
    if (!act) act = make<ActInfo>();
    response(true);
}

} // namespace game
