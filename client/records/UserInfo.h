#pragma once

#include <optional>
#include <string>

#include "client/data/Enumerations.h"
#include "engine/base/DateTime.h"
#include "engine/base/Enum.h"
#include "engine/base/OrderedMap.h"

namespace game {

struct GuildInfo;

ENUM(WORLD_BUFF_TYPE, GUILD_GOLD, GUILD_EXP);

struct BuffInfo {
    WORLD_BUFF_TYPE buff_type = WORLD_BUFF_TYPE::GUILD_GOLD;
    int buff_val = 0;
    DateTime expire_date;

    bool EXPIRED() const;
};

// The player's account. The initial values are placeholders, which the login replaces.
class UserInfo {
public:
    std::string username = "DefaultName";
    int64_t pzguid = 0;
    int64_t leaderHeroID = 0;
    std::string kId;
    bool GuestMode = false;
    int level = 1;
    int exp = 500;
    int gold = 123456;
    int cash = 123;
    int friendshipScore = 10;
    int honor = 0;
    int soulcoin = 0;
    int adventCost = 10;
    int dungeonCost = 11;
    int arenaCost = 10;
    int goldenticket = 10;
    int soulDungeonCost = 1;
    int heroSlotBuyCount = 0;
    int itemSlotBuyCount = 0;
    int storeSlotBuyCount = 0;
    int grinderSlotBuyCount = 0;
    int runeSlotBuyCount = 0;
    int guerillaCost = 10;
    int64_t guildId = 0;
    std::optional<std::string> guildName;
    int guildEmblem = 0;
    int guildPoint = 0;
    int64_t guildWarOpponent = 0;
    int myGuildWarTodayAttackCount = 0;
    Shared<GuildInfo> lastUpdatedGuildInfo;
    std::optional<std::string> nidToken;
    DateTime dungeonUpdateTS;
    DateTime arenaUpdateTS;
    DateTime adventUpdateTS;
    DateTime exp_bonus_expire;
    std::optional<OrderedMap<WORLD_BUFF_TYPE, Shared<BuffInfo>>> world_buff;
    int MileagePoint = 0;
    OrderedMap<std::string, int> currencies; // amounts of currencies that have no member of their own, by name
    OrderedMap<std::string, DateTime> currencyUpdateTS; // last refill of each of these currencies

    int maxExp() const; // throws if the table lacks the level
    int maxKey() const;
    int HERO_SLOTS() const;
    int ITEM_SLOTS() const;
    int GRINDER_SLOTS() const { return 50 + 10 * grinderSlotBuyCount; }
    int RUNE_SLOTS() const { return 150 + 10 * runeSlotBuyCount; }
    int STORE_SLOTS() const;
    REWARD_GRADE MILEAGE_GRADE() const; // grade of the best gift that MileagePoint is enough for; NONE: too few points
    bool EXP_BONUS_EXPIRED() const;
    TimeSpan EXP_REMAIN_TIME() const;
};

// The player's progress on one stage.
struct StageInfo {
    bool clear = false;
    DateTime clearTS;
    int lastPlayTime = 0; // seconds
    int bestPlayTime = 0;
    bool useRankMode = false;
    bool useUserForum = false;
    DateTime openDate;
    DateTime closeDate;
    bool bNewStage = false; // the stage has opened, but the story's map has not shown this to the player yet

    bool CLOSED() const;
};

// Which badges the lobby shows.
struct LobbyNewInfo {
    bool guildArena = false;
    bool guildRaid = false;
    bool guildAttendance = false;
    bool guildAttendanceReward = false;
    bool guildContributionReward = false;
    bool towerReset = false;
    bool culvertReset = false;
    bool arenaReward = false;
};

// Which features the server has opened.
struct ServerLockInfo {
    bool bGrinder = false;
    bool bGuildRaid = false;
    bool bGuildWar = false;
    bool bOffNewForIOS = false; // hides marks for news at the guild and the dungeons, not only on iOS
    bool bTranscendence = false;
    bool bUserLevelUpReward = false;
    bool bCostumeShop = false;
    bool bURLLink = false;
};

} // namespace game
