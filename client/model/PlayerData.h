#pragma once

#include <optional>
#include <string>
#include <vector>

#include "client/data/Enumerations.h"
#include "client/records/Callback.h"
#include "engine/base/DateTime.h"

namespace game {

struct ActInfo;
struct ArenaInfomation;
struct AttendanceInformation;
struct AttendancePackageInformation;
struct AttendanceProductStatusInfo;
struct BuyGoodsInfo;
struct ChapterMissionInformation;
class CharacterInformation;
struct ComboAttendanceInformation;
struct CostumeInformation;
struct DailyBonusInfo;
struct FestivalInformation;
struct FriendInformation;
class GrinderInformation;
struct HotTimeInfo;
struct LobbyNewInfo;
struct MailInformation;
class NewItemInformation;
struct NewbieAttendanceInformation;
class Party;
struct QuestInformation;
struct RewardInfo;
class RuneInformation;
struct SoulStoneShopInfo;
struct SummonEventInformation;
struct SummonResourceInformation;
class UserGemInformation;
class UserInfo;
struct WorldBossInfo;

// Everything that is known about the player who is logged in. A login or a logout replaces the whole struct. Static
// variables that belong to the player need a SessionState (PlayerSession.h), which resets them.
//
// A new member needs a line in FIELDS in PlayerData.cpp, and nothing else.
struct PlayerData {
    // Ids of quests that the player has seen in the list, as decimal texts. All others are shown as new.
    struct QuestNewFlagResult {
        std::optional<std::vector<std::string>> flags = std::vector<std::string>();
        void Clean();
        std::optional<std::string> ToJson() const;
    };
    struct QusetFirstView {
        std::optional<std::vector<std::string>> FirstArr = std::vector<std::string>();
        std::optional<std::string> ToJson() const;
    };

    // ---- What the server has reported ----

    Shared<UserInfo> userinfo; // null until the first login
    Shared<UserGemInformation> userGemInfo;
    Shared<SummonResourceInformation> userSummonResourceInformation;
    Shared<SummonEventInformation> userSummonEventInformation;
    Shared<ArenaInfomation> arenaInfomation;
    Shared<AttendanceInformation> attendanceInfomation;
    Shared<ComboAttendanceInformation> comboAttendanceInformation;
    Shared<NewbieAttendanceInformation> newbieAttendanceInformation;
    OrderedMap<PRODUCT_TYPE, Shared<BuyGoodsInfo>> limitedGoodsInformation;
    OrderedMap<PRODUCT_TYPE, Shared<DailyBonusInfo>> dailyBonusInformation;
    OrderedMap<PRODUCT_TYPE, Shared<AttendanceProductStatusInfo>> attendanceProductsInformation;
    OrderedMap<PRODUCT_TYPE, Shared<AttendancePackageInformation>> attendancePackageInformation;
    OrderedMap<WORLD_TYPE, DateTime> dungeonCloseTimes;

    // Progress in each kind of battle, by act: "DUNGEON_1_EASY".
    using ActInfos = OrderedMap<std::string, Shared<ActInfo>>;
    ActInfos worldInfos;
    ActInfos propDungeonInfos;
    ActInfos guerillaDungeonInfos;
    ActInfos goldencatDungeonInfos;
    ActInfos soulDungeonInfos;
    ActInfos towerOfExamInfos;
    ActInfos heroAdventInfos;
    ActInfos culvertInfos;

    std::vector<Shared<QuestInformation>> completedQuestInfos; // quests whose notices are still to be shown
    ById<NewItemInformation> newItemInfo;
    ById<RuneInformation> runeInfo;
    int nRewardedHeroes = 0;
    ById<CharacterInformation> charInfo;
    ById<FriendInformation> friendInfos; // null until the list is requested
    ById<MailInformation> mailInfos;
    ById<QuestInformation> questInfos;
    ListOf<ChapterMissionInformation> chapterRewardInfos;
    ById<GrinderInformation> GrinderInfos;
    ListOf<CostumeInformation> costumeInfos;

    // When guild features and the world boss are open, or closed ("inspection"). Weekdays are numbers: 0 is Sunday.
    using Weekdays = std::optional<std::vector<int>>;
    DateTime guildContribInspectionStartDate;
    DateTime guildContribInspectionEndDate;
    DateTime guildRaidInspectionStartDate;
    DateTime guildRaidInspectionEndDate;
    Weekdays guildRaidInspectionDay;
    DateTime worldBossInspectionStartDate;
    DateTime worldBossInspectionEndDate;
    Weekdays worldBossInspectionDay;
    DateTime guildArenaInspectionStartDate;
    DateTime guildArenaInspectionEndDate;
    DateTime guildArenaSetPartyStartDate;
    DateTime guildArenaSetPartyEndDate;
    DateTime guildArenaBattleStartDate;
    DateTime guildArenaBattleEndDate;
    Weekdays guildArenaBattleWeek;
    DateTime guildArenaSeasonStartDate;
    DateTime guildArenaSeasonEndDate;
    bool guildArenaWeeklyReward = false;
    bool guildArenaSeasonReward = false;
    Shared<SoulStoneShopInfo> soulStoneShopInfo;

    std::optional<std::vector<std::vector<int64_t>>> heroFavorites; // hero ids of each set that is unlocked
    Shared<LobbyNewInfo> lobbyNewInfo;
    Shared<WorldBossInfo> worldbossInfo;
    std::string event_server_url;
    std::string notice_server_url;
    std::string cafe_serve_url;
    std::string event_server_url2;
    std::string event_server_url2_str;
    DateTime event_server_url2_start_date;
    DateTime event_server_url2_end_date;
    Shared<FestivalInformation> festivalInfo;
    bool bTutorialEnd = true;
    std::vector<Shared<HotTimeInfo>> hotTimeInfos;
    std::optional<OrderedMap<int, int>> heroSoulStoneInfos; // number of summons with soul stones, by hero number
    std::optional<OrderedMap<PARTY_TYPE, OrderedMap<int, Shared<Party>>>> partyInfo;
    std::optional<std::vector<Shared<RewardInfo>>> battleRewards;
    int ExploreOpenCost = 0;
    int ExploreImmediatelyCompleteCost = 0;
    bool hasNewExploreEvent = false;
    int myRaidCost = 0; // raid entries used
    DateTime myRaidCloseDate;
    int myWorldBossCostCnt = 0;

    // ---- What only the client keeps ----

    QuestNewFlagResult questNewList;
    QusetFirstView qusetFirstview;
    bool bHasNewMailEvent = false;
    bool hasNewFriendEvent = false;
    bool hasUserLevelUpEvent = false; // a level-up waits to be shown
    bool bLevelUpState = false;
    int prev_Level = 0;
    int loot_battle_coins = 0;
    std::optional<DateTime> refreshDate;
    bool bFirstConnection = false; // the next GetCharacterInfo marks all heroes as new

    PlayerData();
    static PlayerData LoggedOut(); // empty data for screens that stay open until the title has loaded
};

} // namespace game
