#pragma once

#include <string>

#include "client/model/BattleEntry.h"
#include "client/records/GuildWarRecords.h"
#include "engine/core/Task.h"

namespace game {

struct ArenaResultInfomation;
struct BattleResultInformation;
struct DungeonRankInfo;
struct GuildRaidInfo;
struct RewardInformation;
struct UserPlayData;

struct EntryAnswer {
    bool isAccepted = false;
    std::string error;
};

// A battle that has ended.
struct BattleEnd {
    WORLD_TYPE world{};
    int act = 0;
    int64_t opponent = 0;
    BattleResult result{};
    Shared<UserPlayData> playData;
    std::string statistics;
    int64_t damage = 0; // dealt by the player's side
    Shared<GuildRaidInfo> raid; // with what members had done before it; null in other battles
    bool isLoaded = true;
};

// What the server answers to the end of a battle. What it leaves out stays empty.
struct EndAnswer {
    Shared<RewardInformation> reward;
    Shared<ArenaResultInfomation> arenaResult;
    Shared<BattleResultInformation> guildWarResult;
    int myPrevScore = 0, enemyPrevScore = 0; // in the arena
    bool isFirstDefeat = false;
    Shared<DungeonRankInfo> rankInfo;
    int prevBestPlayTime = 0;
    int keysBack = 0;
    int64_t raidDamage = 0; // in a raid or its practice
    bool isRefused = false; // the fight does not count, and the player has read it: there is no result to show
};

// How the server hears of a kind of battle.
struct BattleServer {
    Task<EntryAnswer> (*enter)(Shared<BattleEntry> entry); // null: it need not know
    Task<EntryAnswer> (*check)(Shared<BattleEntry> entry); // after loading; only then the battle counts. Null: at once
    Task<EndAnswer> (*leave)(BattleEnd end);
    Task<> (*surrender)(BattleEnd end); // null: it need not know

    static const BattleServer Stage, Arena, ArenaTwo, Raid, RaidPractice, GuildWar, WorldBoss;
};

} // namespace game
