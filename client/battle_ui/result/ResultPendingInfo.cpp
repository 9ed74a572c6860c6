#include "client/battle_ui/result/ResultPendingInfo.h"

#include <cmath>

#include "client/battle/Battle.h"
#include "client/battle/Units.h"
#include "client/battle_ui/result/ResultScript.h"
#include "client/model/Belongings.h"
#include "client/model/UserDataManager.h"
#include "client/records/CharacterInformation.h"
#include "client/records/CharacterStatInfo.h"
#include "client/records/LobbyRecords.h"
#include "engine/core/World.h"

namespace game {

using PLAYER_INFO = ResultPendingInfo::PLAYER_INFO;

void ResultPendingInfo::SetStage(const EnterBattleInfo& battle) {
    world = battle.world;
    Act = battle.Act;
    Stage = battle.Stage;
    difficult = battle.difficult;
}

Shared<CharacterInformation> PLAYER_INFO::Owned() const { return isOwn() ? ownHero(id) : nullptr; }

Shared<CharacterInformation> PLAYER_INFO::AsGuest() const {
    auto guest = make<CharacterInformation>();
    guest->vnum = vnum;
    guest->cnum = cnum;
    guest->trans_level = trans_level;
    guest->star_rate = star_rate;
    guest->level = level;
    return guest;
}

static PLAYER_INFO snapshot(const CharacterStatInfo& stats, bool isFriend, bool isLeader = false) {
    PLAYER_INFO hero{.id = stats.Id,
                     .vnum = stats.No,
                     .cnum = stats.Cnum,
                     .trans_level = stats.TRANSCE,
                     .star_rate = stats.STAR_RATE,
                     .level = stats.LEVEL,
                     .isLeader = isLeader,
                     .bFriend = isFriend,
                     .bScenario = stats.scenarioHero,
                     .bRevive = stats.bRevive};
    if (const auto owned = hero.Owned()) hero.exp = owned->exp;
    return hero;
}

ResultPendingInfoComp* ResultScript::BuildPendingResult(Shared<RewardInformation> rewardInfo, bool bFirstDefeat,
                                                        Shared<DungeonRankInfo> rankInfo, int prevBestPlayTime) {
    auto& pending = World::make(ResultPendingInfoComp::objectName).add<ResultPendingInfoComp>();
    ResultPendingInfo& info = *pending.info;
    info.reward = rewardInfo;
    info.bFirstDefeat = bFirstDefeat;
    info.playTimeBestScore = prevBestPlayTime != 0;
    if (rankInfo) {
        info.rank = rankInfo->rank;
        info.rankTimespan = rankInfo->timespan;
    }
    if (const EnterBattleInfo* entry = Battle::BATTLE_INFO()) info.SetStage(*entry);
    const Battle* battle = Battle::Current();
    if (!battle) return &pending;
    info.playTime = std::floor(battle->PlayTime()); // whole seconds, like the best time that the server keeps
    if (info.world == WORLD_TYPE::WORLDBOSS) {
        for (auto& hero : battle->playerInfo_worldbossMode)
            if (hero.statInfo) info.players.push_back(snapshot(*hero.statInfo, hero.bFriend));
    } else {
        for (auto& object : battle->Players())
            if (const PlayerController* unit = unitOf(object.get()); unit && unit->characterInfo)
                info.players.push_back(snapshot(*unit->characterInfo, unit->Friend, unit->Leader));
    }
    return &pending;
}

REGISTER(ResultPendingInfoComp, Component) {}

} // namespace game
