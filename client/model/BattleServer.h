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

// What the server needs to know at the end of a battle.
struct BattleEnd {
    WORLD_TYPE world{};
    int act = 0;
    int64_t opponent = 0;
    BattleResult result{};
    Shared<UserPlayData> playData;
    std::string statistics;
    int64_t damage = 0; // dealt by the player's side
    Shared<GuildRaidInfo> raid; // state of the guild's raid before the battle; null in other battles
    bool isLoaded = true;
};

// What the server answers to the end of a battle. Each kind of battle fills only a part of it.
struct EndAnswer {
    Shared<RewardInformation> reward;
    Shared<ArenaResultInfomation> arenaResult;
    Shared<BattleResultInformation> guildWarResult;
    int myPrevScore = 0, enemyPrevScore = 0; // arena scores before the battle
    bool isFirstDefeat = false;
    Shared<DungeonRankInfo> rankInfo;
    int prevBestPlayTime = 0;
    int keysBack = 0;
    int64_t raidDamage = 0; // the player's damage in this battle, only for raids and their practice
    bool isRefused = false; // the battle does not count: the player has been told why, and no result is shown
};

// The requests with which battles of a kind begin and end.
struct BattleServer {
    Task<EntryAnswer> (*enter)(Shared<BattleEntry> entry); // before loading; null: there is no such request
    Task<EntryAnswer> (*check)(Shared<BattleEntry> entry); // after loading; null: there is no such request
    Task<EndAnswer> (*leave)(BattleEnd end);
    Task<> (*surrender)(BattleEnd end); // null: the server is not told

    static const BattleServer Stage, Arena, ArenaTwo, Raid, RaidPractice, GuildWar, WorldBoss;
};

} // namespace game
