#pragma once

#include <optional>
#include <set>
#include <string>
#include <vector>

#include "client/records/ArenaRecords.h"
#include "client/records/Callback.h"
#include "client/records/CharacterInformation.h"
#include "client/records/EventRecords.h"
#include "client/records/GemInformation.h"
#include "client/records/GuildInfo.h"
#include "client/records/GuildWarRecords.h"
#include "client/records/LobbyRecords.h"
#include "client/records/Party.h"
#include "client/records/QuestInformation.h"
#include "client/records/ShopRecords.h"
#include "client/records/SocialRecords.h"
#include "client/records/UserInfo.h"
#include "engine/core/Task.h"

namespace game {

struct GuildRaidInfo;
struct RewardInformation;
struct UserPlayData;
struct DungeonFinishInfo;
class GrinderInformation;

ENUM(DungeonLeaveReason, CLEAR, SURRENDER, DEFEATED);
enum class TUTORIAL_TYPE : int32_t {}; // reserved

// The player's data: every action that the server decides is an operation here, and what its last answers
// said is kept here. Which implementation runs, the network client or the emulation on the device, nobody
// needs to know.
//
// An operation does nothing until it is started or awaited. It updates the state, then calls back, then ends.
// It runs on this component whoever asks, so a screen that closes meanwhile loses only its own waiting.
class UserDataManager : public Service {
public:
    MEMBER_ENUM(DUNGEON_RANK_MODE, All, Guild, Friend);
    MEMBER_ENUM(TOWER_RANK_MODE, All, Guild, Friend);
    MEMBER_ENUM(HALL_OF_HONOR_MODE, Arena);
    struct InviteInfo {
        int totalCount = 0;
        int rewardCount = 0;
    };
    struct ClientLog {
        std::string nid;
        std::string os;
        std::string lang;
        int v = 0;
        std::string rsn;
        std::string message;
    };
    // Ids of quests that the player has been shown, as decimal texts.
    struct QuestNewFlagResult {
        std::optional<std::vector<std::string>> flags = std::vector<std::string>();
        void Clean();
        std::optional<std::string> ToJson() const; // {"flags" : ['101','102']}
    };
    struct QusetFirstView {
        std::optional<std::vector<std::string>> FirstArr = std::vector<std::string>();
        std::optional<std::string> ToJson() const;
    };

    // ---- The one instance and its clock ----

    static Ref<UserDataManager> Instance; // the last one created; it outlives scenes
    void onCreated() override;

    static DateTime Now(); // the server's time: the device's clock plus the offset; works without an instance
    static DateTime Today();      // its date
    static int64_t CurrentTime(); // its seconds since 1970
    int serverAdjustTime = 0;

    // What the player has done is told in the guild's chat: its id and the text. The chat client listens here.
    static inline Callback<int64_t, std::string> tellGuild;

    // ---- The start of the lobby ----

    virtual Task<> Initialize();
    bool isInitialized() const { return charInfo != nullptr; }

    // ---- Account and login ----
    virtual Task<> CheckVersion(Callback<bool> responseNeedUpdate) = 0;
    virtual Task<> Login(std::string userId, bool guestMode, std::string testId, Callback<bool> responseSuccess) = 0;
    virtual Task<> RequestNotice(Callback<ListOf<NoticeInformation>> response) = 0;
    virtual Task<> SetNickname(std::string nickname, Callback<bool> responseSuccesss) = 0;
    virtual Task<> SetPlayerLeader(int64_t id, Callback<bool> responseSuccess) = 0;
    virtual Task<> BuyNickNameChange(std::string name, Callback<bool> responseSuccess) = 0;
    virtual Task<> UpdateInfo() = 0;
    virtual Task<> Unregister(Callback<bool> responseSuccess) = 0;
    virtual Task<> UpdateServerLockInfo() = 0;
    virtual Task<> SetTutorialValue(TUTORIAL_TYPE type, int value) = 0;
    virtual Task<> GetTutorialValues() = 0;
    virtual Task<> GetLobbyNewInfo() = 0;

    // ---- World, dungeons, tower and culvert ----
    virtual Task<> GetDungeonOpenInfo(WORLD_TYPE world) = 0;
    virtual Task<> GetWorldInfo(WORLD_TYPE world) = 0;
    virtual Task<> GetWorldBuffInfo() = 0;
    virtual Task<> DungeonEnter(WORLD_TYPE world, int act, int stage, Shared<Party> enterParty,
                                DUNGEON_DIFFICULTY difficulty, bool isAutoRepeat,
                                Callback<bool, bool> responseSuccess) = 0;
    virtual Task<> DungeonLeave(DungeonLeaveReason reason, Shared<UserPlayData> playData,
                                Callback<Shared<DungeonFinishInfo>> responseSuccess) = 0;
    virtual Task<> DungeonRevive(Callback<bool> response) = 0;
    virtual Task<> GetUnlockedPropDungeonInfo(Callback<Shared<OrderedMap<int, DateTime>>> response) = 0;
    virtual Task<> UnlockPropDungeon(int propNo, Callback<bool> response) = 0;
    virtual Task<> GetDungeonRankInfo(DUNGEON_RANK_MODE mode, WORLD_TYPE world, int act, int stage,
                                      DUNGEON_DIFFICULTY difficulty,
                                      Callback<bool, ListOf<DungeonRankInfo>> responseSuccess) = 0;
    virtual Task<> GetScenarioHeroInfo(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficult,
                                       Callback<ListOf<CharacterInformationScenario>> response) = 0;
    virtual Task<> UseScenarioHero(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficult,
                                   std::vector<int> slots, Callback<bool> response) = 0;
    virtual Task<> GetTowerInfo(Callback<Shared<TowerInfo>> onResponse) = 0;
    virtual Task<> GetTowerRank(int no, int page, int limit, TOWER_RANK_MODE mode,
                                Callback<ListOf<TowerRankInfo>, int> onResponse) = 0;
    virtual Task<> GetTowerMyInfo(Callback<Shared<TowerMyInfo>> onResponse) = 0;
    virtual Task<> GetTowerHistory(int no, int limit, Callback<ListOf<TowerHistoryInfo>> onResponse) = 0;
    virtual Task<> GetCulvertInfo(Callback<Shared<CulvertInfo>> onResponse) = 0;
    virtual Task<> CulvertReset(Callback<bool> onResponse) = 0;

    // ---- Heroes and costumes ----
    virtual Task<> SellHero(std::vector<int64_t> ids) = 0;
    virtual Task<> EnhanceHero(std::string slot, std::string materialSlot, Callback<bool> enhanceSuccess) = 0;
    virtual Task<> GetCharacterInfo(std::optional<std::vector<int64_t>> reqCharIds = {}) = 0;
    virtual Task<> FusionHero(int64_t target, std::vector<int64_t> materials, Callback<bool> response) = 0;
    virtual Task<> PromoteHero(int64_t targetHeroId, std::vector<int64_t> materialHeroIds) = 0;
    virtual Task<> AwakeHero(int64_t targetHeroId, Callback<int64_t> response) = 0;
    virtual Task<> TranscendenceHero(int64_t target, int64_t material,
                                     Callback<bool, Shared<CharacterInformation>> response) = 0;
    virtual Task<> LockHero(int64_t target, bool is_lock) = 0;
    virtual Task<> ExtractSoulStone(std::vector<int64_t> materials, Callback<bool> response) = 0;
    virtual Task<> HeroMix(int target_MixID, std::vector<int64_t> materials,
                           Callback<Shared<CharacterInformation>> response) = 0;
    virtual Task<> GetCostumeInformation() = 0;
    virtual Task<> RequestChangeCostumeState(int64_t target, CostumeState costumeState) = 0;
    virtual Task<> RequestEquipCostume(int64_t target, int costumeID) = 0;

    // ---- Items, runes, gems and grinders ----
    virtual Task<> GetUserGemInformation() = 0;
    virtual Task<> GetItems() = 0;
    virtual Task<> SellItem(std::vector<int64_t> ids) = 0;
    virtual Task<> EquipItemTo(int64_t heroID, int64_t itemID, int slotIdx) = 0;
    virtual Task<> UnequipItem(int64_t itemID) = 0;
    virtual Task<> FusionItem(int64_t target, std::vector<int64_t> materials) = 0;
    virtual Task<> LockItem(int64_t target, bool is_lock) = 0;
    virtual Task<> ChangeItemOption(int64_t target, bool lockSlot1, bool lockSlot2, bool lockSlot3, bool lockSlot4) = 0;
    virtual Task<> GetRunes() = 0;
    virtual Task<> SellRune(std::vector<int64_t> ids) = 0;
    virtual Task<> OpenRuneSlot(int64_t heroID, int slotIdx, Callback<bool> onResponse) = 0;
    virtual Task<> EquipRuneTo(int64_t heroID, int64_t runeID, int slotIdx) = 0;
    virtual Task<> UnequipRune(int64_t runeID) = 0;
    virtual Task<> EnhanceRune(int64_t target, std::vector<int64_t> materials) = 0;
    virtual Task<> RandomPromoteRune(int64_t target, int64_t material,
                                     Callback<Shared<RuneInformation>> onResponse) = 0;
    virtual Task<> FixedPromoteRune(int64_t target, int64_t material, Callback<Shared<RuneInformation>> onResponse) = 0;
    virtual Task<> LockRune(int64_t target, bool is_lock) = 0;
    virtual Task<> RefineGem(GEM_TYPE src_type, int src_grade, bool bDecomposition, Callback<bool> response) = 0;
    virtual Task<> RefineRainbowGem(Callback<bool> response) = 0;
    virtual Task<> GetGrinderInformation() = 0;
    virtual Task<> GrindingItem(int64_t ItemId, int64_t GrinderId) = 0;
    virtual Task<> ItemGrinderReset(int64_t ItemId) = 0;
    virtual Task<> SellGrinder(std::vector<int64_t> ids) = 0;

    // ---- Parties and favourites ----
    virtual Task<> GetFavoriteHeroes() = 0;
    virtual Task<> EditFavoriteHeroes(int slotIndex, std::vector<int64_t> favoriteHeroes, Callback<bool> response) = 0;
    virtual Task<> UnlockFavoriteSlot(int slotIndex, Callback<bool> response) = 0;
    virtual Task<> GetPartyInfo() = 0;
    virtual Task<> GetTargetPartyInfo(PARTY_TYPE type, int64_t target, int max_idx,
                                      Callback<ListOf<Party>, ById<CharacterInformation>> onResponse) = 0;
    virtual Task<> SetParty(PARTY_TYPE type, int idx, Shared<Party> party) = 0;

    // ---- Shop and summoning ----
    virtual Task<> BuyResource(PRODUCT_TYPE type, Callback<bool> responseSuccess, std::string optional = {}) = 0;
    virtual Task<> GetUserSummonResourceInformation() = 0;
    virtual Task<> BuySlots(SLOT_TYPE slotType, Callback<bool> responseSuccess) = 0;
    virtual Task<> SummonHero(SUMMON_TYPE type, int targetVnum,
                              Callback<ListOf<CharacterInformation>, ListOf<NewItemInformation>,
                                       Shared<std::vector<int>>, Shared<std::vector<int>>>
                                  response,
                              bool IsCommonCamera = true) = 0;
    virtual Task<> GetHeroSoulStoneInfos() = 0;
    virtual Task<> SummonItem(SUMMON_TYPE type, Callback<Shared<NewItemInformation>> response) = 0;
    virtual Task<> GetShopPackageList(Callback<DateTime, ListOf<ShopItemInformation>> response) = 0;
    virtual Task<> BuyShopItem(int package_index) = 0;
    virtual Task<> RefreshShopItems(Callback<DateTime, ListOf<ShopItemInformation>> response) = 0;
    virtual Task<> ShopUnlockSlot(Callback<Shared<ShopItemInformation>> response) = 0;
    virtual Task<> MileageGoodGet(Callback<bool> response) = 0;
    virtual Task<> GetLimitedGoodsInfo() = 0;
    virtual Task<> GetDailyBonusInfo(PRODUCT_TYPE type, Callback<bool, int> response) = 0;

    // ---- Quests, attendance and events ----
    virtual Task<> GetQuestInfo() = 0;
    virtual Task<> GetQuestReward(int64_t id, Callback<Shared<RewardInformation>> response) = 0;
    virtual Task<> GetChapterRewardInfo() = 0;
    virtual Task<> GetChapterReward(int64_t id, Callback<Shared<RewardInformation>> response) = 0;
    virtual Task<> GetAttendenceInfo() = 0;
    virtual Task<> GetHotTimeEvents(Callback<bool> response) = 0;

    // ---- Friends, mail, forums and invitations ----
    virtual Task<> GetUserInfo(
        int64_t pzguid, Callback<Shared<FriendInformation>, ById<CharacterInformation>, Shared<Party>> response) = 0;
    virtual Task<> GetUserParty(int64_t pzguid, PARTY_TYPE partyType, int partyIdx,
                                Callback<Shared<Party>, ById<CharacterInformation>> response) = 0;
    virtual Task<> GetRecommendFriendList(Callback<ListOf<FriendInformation>> responseSuccess) = 0;
    virtual Task<> GetGameFriendList() = 0;
    virtual Task<> RequestAddFriend(int64_t targetPZGUID, Callback<bool> response) = 0;
    virtual Task<> GetAddAwaitingList(Callback<ListOf<FriendInformation>> response) = 0;
    virtual Task<> GetRequestAddFriendList(Callback<ListOf<FriendInformation>> response) = 0;
    virtual Task<> AnswerToFriendAddRequest(bool answer, int64_t targetPZGUID,
                                            Callback<bool, std::string> response) = 0;
    virtual Task<> CancelAddRequest(int64_t targetPZGUID) = 0;
    virtual Task<> DeleteFriend(int64_t targetPZGUID, Callback<bool> response) = 0;
    virtual Task<> SendFriendshipMailTo(int64_t targetPZGUID, Callback<bool> response) = 0;
    virtual Task<> SendFriendshipMailsToAll(Callback<Shared<std::vector<int64_t>>> response) = 0;
    virtual Task<> GetFriendPartyInformation(
        int64_t targetPZGUID,
        Callback<ById<CharacterInformation>, ById<NewItemInformation>, ById<RuneInformation>, Shared<PartyInformation>>
            response) = 0;
    virtual Task<> UseFriendLeader(int64_t friendPZGUID, Callback<bool> response) = 0;
    virtual Task<> SearchFriend(std::string nickname, Callback<Shared<FriendInformation>> response) = 0;
    virtual Task<> GetFriendLeaderInfo(
        int64_t friend_pzguid,
        Callback<Shared<CharacterInformation>, ById<NewItemInformation>, ById<RuneInformation>> response) = 0;
    virtual Task<> UpdateMailInfo() = 0;
    virtual Task<> ReadMail(int64_t mailID) = 0;
    virtual Task<> GetMailReward(int64_t mailID, Callback<Shared<RewardInformation>> rewardInfo,
                                 std::optional<std::vector<std::string>> optional_value = {}) = 0;
    virtual Task<> GetMailRewards(std::vector<int64_t> mailIDs, Callback<Shared<RewardInformation>> rewardInfo) = 0;
    virtual Task<> GetFriendshipMailsToAll(
        Callback<bool, Shared<std::vector<int64_t>>, Shared<RewardInformation>> rewardInfo) = 0;
    virtual Task<> DeleteMail(int64_t mailID) = 0;
    virtual Task<> GetUserForumData(int64_t ContentId, int StartNum, int Count,
                                    Callback<ListOf<UserForumData>, Shared<UserForumInformation>> response) = 0;
    virtual Task<> VoteUserForumPoint(int64_t ContentId, int Point, Callback<int, int> onResponse) = 0;
    virtual Task<> WriteUserForumData(int64_t ContentId, std::string message) = 0;
    virtual Task<> DeleteUserForumData(int64_t ContentId, int64_t DataId) = 0;
    virtual Task<> LikeUserForumData(int64_t ContentId, int64_t DataId, bool isLike,
                                     Callback<bool, int, int> response) = 0;
    virtual Task<> InviteKakaoFriend(std::string friend_uuid, Callback<Shared<InviteInfo>> onSuccess) = 0;
    virtual Task<> GetInviteInfo(Callback<Shared<InviteInfo>> onSuccess) = 0;
    virtual Task<> OpenInviteReward(Callback<Shared<InviteInfo>> onSuccess) = 0;
    virtual Task<> GetFriendByKIDs(std::vector<std::string> KIDs, Callback<ListOf<FriendInformation>> response) = 0;

    // ---- Arena and world boss ----
    virtual Task<> GetArenaDefenceParty(Callback<Shared<Party>> response) = 0;
    virtual Task<> SetArenaDefenceParty(Shared<Party> defenceParty) = 0;
    virtual Task<> GetArenaInfo(Callback<bool> response_perfectrefresh, bool ignoreFailureMessage = false) = 0;
    virtual Task<> GetArenaOpponentPartyInfo(int64_t target_pzguid,
                                             Callback<Shared<Party>, ById<CharacterInformation>> response) = 0;
    virtual Task<> GetArenaReplayData(bool bDefence, int64_t battleId,
                                      Callback<std::optional<std::string>> response) = 0;
    virtual Task<> EnterArena(int64_t target_pzguid, int stage, bool bRevenge, int64_t battleID,
                              Callback<bool> response) = 0;
    virtual Task<> LeaveArena(int result, Callback<Shared<RewardInformation>, Shared<ArenaResultInfomation>> response,
                              Shared<UserPlayData> playData, std::string battleStatistics) = 0;
    virtual Task<> GetArenaReward(Callback<Shared<ArenaInfomation>, Shared<RewardInformation>> response) = 0;
    virtual Task<> RefreshArenaOpponents() = 0;
    virtual Task<> GetArenaUserRank(ARENA_RANK_TYPE listType, int page,
                                    Callback<ListOf<ArenaOpponentInformation>> response) = 0;
    virtual Task<> GetArenaDefenceList(Callback<ListOf<ArenaOpponentInformation>> response) = 0;
    virtual Task<> GetHallOfHonor(HALL_OF_HONOR_MODE mode, int page, int limit,
                                  Callback<ListOf<HallOfHonorInformation>, int> response) = 0;
    virtual Task<> GetWorldBossInfo(Callback<bool, Shared<WorldBossInfo>> response) = 0;
    virtual Task<> EnterWorldBoss(int boss_id, std::vector<Shared<Party>> enterParties,
                                  Callback<bool, std::string> onResponse) = 0;
    virtual Task<> GetWorldBossScore(int boss_id, Callback<bool, Shared<OrderedMap<int64_t, int64_t>>> response) = 0;
    virtual Task<> LeaveWorldBoss(DungeonLeaveReason reason, Shared<UserPlayData> playData, int boss_id) = 0;
    virtual Task<> GetWorldBossReward(int boss_id, Callback<bool, int64_t, double, int64_t> response) = 0;
    virtual Task<> GetWorldBossRankList(int boss_id, std::string type, int page,
                                        Callback<Shared<WorldBossRankInfo>, ListOf<WorldBossRankInfo>> response) = 0;
    virtual Task<> EnterCheckWorldBoss(int boss_id, Callback<bool, std::string> onResponse) = 0;
    virtual Task<> GetWorldBossPartyInfo(int boss_id, int64_t target, bool bPrev,
                                         Callback<ListOf<Party>, ById<CharacterInformation>> onResponse) = 0;

    // ---- Guild ----
    virtual Task<> GetGuildForumData(int StartNum, int Count,
                                     Callback<ListOf<UserForumData>, Shared<UserForumInformation>> response) = 0;
    virtual Task<> WriteGuildForumData(std::string message) = 0;
    virtual Task<> DeleteGuildForumData(int64_t DataId, int64_t DataOwner) = 0;
    virtual Task<> LikeGuildForumData(int64_t DataId, bool isLike) = 0;
    virtual Task<> BuyGuildShopGoods(PRODUCT_TYPE type, Callback<bool> response) = 0;
    virtual Task<> GetGuildPointInfo(Callback<bool, int, int> response) = 0;
    virtual Task<> GetGuildRecommentList(bool joinable, Callback<ListOf<GuildInfo>> onResponse) = 0;
    virtual Task<> GetGuildSearch(std::string name, Callback<Shared<GuildInfo>> onResponse) = 0;
    virtual Task<> GetGuildAwaitingList(Callback<ListOf<GuildInfo>> onResponse) = 0;
    virtual Task<> RequestGuildJoin(int64_t id, Callback<bool> onDirectJoined) = 0;
    virtual Task<> CancelGuildJoin(int64_t id) = 0;
    virtual Task<> GetGuildInfo(int64_t id, Callback<Shared<GuildInfo>> onResponse) = 0;
    virtual Task<> CreateGuild(std::string name, bool freeJoin, Callback<bool> onResponse) = 0;
    virtual Task<> UpdateGuildInfo(std::string notice, std::string introduce) = 0;
    virtual Task<> RequestGuildCheck(Callback<bool> onResponse) = 0;
    virtual Task<> RequestGuildCheckReward(Callback<int> onRewardGrade) = 0;
    virtual Task<> RequestGuildRankInfo(Callback<ListOf<GuildInfo>> onResponse) = 0;
    virtual Task<> RequestGuildMark(int emblem, Callback<bool> onResponse) = 0;
    virtual Task<> RequestGuildLevelUp(Callback<bool> onResponse) = 0;
    virtual Task<> RequestGuildContributionRankReward(Callback<int, int, int> onResponse) = 0;
    virtual Task<> RequestGuildContributionReward(Callback<int> onResponse) = 0;
    virtual Task<> RequestGuildBuff(Callback<bool, int> onResponse) = 0;
    virtual Task<> RequestGuildContributionScore(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficult,
                                                 bool bWin, Callback<int> onResponse) = 0;
    virtual Task<> DeleteGuild(Callback<bool> onResponse) = 0;
    virtual Task<> ExileGuildMemeber(int64_t pzguid, Callback<bool> onResponse) = 0;
    virtual Task<> ChangeGuildOwner(int64_t pzguid) = 0;
    virtual Task<> GetGuildMemberLeaderInfo(
        int64_t pzguid,
        Callback<Shared<CharacterInformation>, ById<NewItemInformation>, ById<RuneInformation>> response) = 0;
    virtual Task<> AgreeGuildRequest(int64_t guild_id, int64_t pzguid, Callback<bool> onResponse) = 0;
    virtual Task<> RejectGuildRequest(int64_t guild_id, int64_t pzguid) = 0;
    virtual Task<> WithdrawalGuild() = 0;
    virtual Task<> GetGuildHistroy(Callback<ListOf<GuildHistory>> onResponse) = 0;
    virtual Task<> SetGuildJoinType(int64_t guild_id, bool bFree, Callback<bool> response) = 0;

    // ---- Guild raid ----
    virtual Task<> RequestGuildRaidReward(Callback<int> OnResponse) = 0;
    virtual Task<> GetGuildRaidInfo(int64_t guildID, Callback<Shared<GuildRaidInfo>> OnResponse,
                                    bool bShowMsg = false) = 0;
    virtual Task<> EnterGuildRaid(Shared<Party> enterParty, Shared<GuildMemberInformation> mercenary,
                                  Callback<bool, std::string> onResponse) = 0;
    virtual Task<> EnterGuildRaidCheck(Shared<Party> enterParty, Shared<GuildMemberInformation> mercenary,
                                       Callback<bool, std::string> onResponse) = 0;
    virtual Task<> ClearGuildRaidZone(Callback<bool> onResponse, Shared<UserPlayData> playData) = 0;
    virtual Task<> LeaveGuildRaid(DungeonLeaveReason reason, Shared<UserPlayData> playData) = 0;
    virtual Task<> SetGuildRaidDungeon(int dungeonID, Callback<bool> onReserved) = 0;

    // ---- Guild war ----
    virtual Task<> GetGuildWarBattleInfo(int camp, Callback<Shared<GuildWarSituation>> onResponse) = 0;
    virtual Task<> GetGuildWarDefenceDeck(int64_t target, int64_t target_guild_id,
                                          Callback<Shared<Party>, ById<CharacterInformation>> onResponse1,
                                          Callback<Shared<Party>, ById<CharacterInformation>> onResponse2) = 0;
    virtual Task<> GetGuildWarBannedHeroesInfo(Callback<Shared<std::vector<int>>> onResponse) = 0;
    virtual Task<> GetGuildWarInfo(Callback<Shared<WarInfo>> onResponse) = 0;
    virtual Task<> GetGuildWarDefenceParty(int isCopy, Callback<> onFailure = {}) = 0;
    virtual Task<> SetGuildWarDefenceParty(Shared<Party> defenceParty, int partyIndex) = 0;
    virtual Task<> GetGuildWarCurrentSeasonTotalRanking(Callback<Shared<TotalSeasonRankingInfo>> onResponse) = 0;
    virtual Task<> GetGuildWarPreviousSeasonTotalRanking(Callback<Shared<TotalSeasonRankingInfo>> onResponse) = 0;
    virtual Task<> GetGuildWarDefenceBattleRecords(
        int prevDate,
        Callback<Shared<GuildWarGuildDetailInfo>, ListOf<BattleRecordInfo>, ListOf<GuildWarInfo>> onResponse) = 0;
    virtual Task<> GetGuildWarOffenceBattleRecords(
        int prevDate,
        Callback<Shared<GuildWarGuildDetailInfo>, ListOf<BattleRecordInfo>, ListOf<GuildWarInfo>> onResponse) = 0;
    virtual Task<> GetGuildWarBattleReplayData(int64_t battleId, Callback<std::optional<std::string>> onResponse) = 0;
    virtual Task<> GetGuildWarJoinIn(Callback<bool> onResponse) = 0;
    virtual Task<> SetGuildWarJoinIn(bool bJoinIn) = 0;
    virtual Task<> EnterGuildWarBattle(int64_t target_pzguid, int defencePartyIndex, Shared<Party> offenceParty,
                                       Callback<bool> onResponse) = 0;
    virtual Task<> EnterCheckGuildWarBattle(int64_t target_pzguid, int defencePartyIndex, Shared<Party> offenceParty,
                                            Callback<bool> onResponse) = 0;
    virtual Task<> LeaveGuildWarBattle(int result,
                                       Callback<Shared<RewardInformation>, Shared<BattleResultInformation>> response,
                                       Shared<UserPlayData> playData, std::string battleStatistics) = 0;

    // ---- Logs and events ----
    virtual Task<> WriteEvent(std::string type, std::string param) = 0;
    virtual Task<> SendClientLog(std::string obj) = 0;

    // ---- Development ----
    virtual Task<> TestSetup(std::string cheat, std::string value0, std::string value1, std::string value2,
                             std::string value3, Callback<bool> responseSuccess) = 0;
    virtual Task<> TestGetHero(int vnum, Callback<bool> responseSuccess) = 0;
    virtual Task<> Cheat(std::string cheat, std::vector<std::string> arguments) = 0;
    virtual Task<> GetTableDatas(Callback<Shared<OrderedMap<std::string, std::string>>> response) = 0;

    // ---- What the last answers said ----

    Shared<OrderedMap<std::string, std::string>> csv_tables = make<OrderedMap<std::string, std::string>>();
    Shared<ServerLockInfo> serverLockInfo = make<ServerLockInfo>();
    Shared<UserInfo> userinfo; // absent until the login
    Shared<UserGemInformation> userGemInfo;
    Shared<SummonResourceInformation> userSummonResourceInformation;
    Shared<SummonEventInformation> userSummonEventInformation;
    Shared<ArenaInfomation> arenaInfomation;
    Shared<AttendanceInformation> attendanceInfomation;
    Shared<ComboAttendanceInformation> comboAttendanceInformation;
    Shared<NewbieAttendanceInformation> newbieAttendanceInformation;
    OrderedMap<PRODUCT_TYPE, Shared<BuyGoodsInfo>> limitedGoodsInformation; // empty: nothing known yet
    OrderedMap<PRODUCT_TYPE, Shared<DailyBonusInfo>> dailyBonusInformation;
    OrderedMap<PRODUCT_TYPE, Shared<AttendanceProductStatusInfo>> attendanceProductsInformation;
    OrderedMap<PRODUCT_TYPE, Shared<AttendancePackageInformation>> attendancePackageInformation;
    OrderedMap<WORLD_TYPE, DateTime> dungeonCloseTimes;

    // Progress by act: "DUNGEON_1_EASY".
    using ActInfos = OrderedMap<std::string, Shared<ActInfo>>;
    ActInfos worldInfos;
    ActInfos propDungeonInfos;
    ActInfos guerillaDungeonInfos;
    ActInfos goldencatDungeonInfos;
    ActInfos soulDungeonInfos;
    ActInfos towerOfExamInfos;
    ActInfos heroAdventInfos;
    ActInfos culvertInfos;

    std::vector<Shared<QuestInformation>> completedQuestInfos; // waiting to be shown
    ById<NewItemInformation> newItemInfo = make<OrderedMap<int64_t, Shared<NewItemInformation>>>();
    ById<RuneInformation> runeInfo = make<OrderedMap<int64_t, Shared<RuneInformation>>>();
    int nRewardedHeroes = 0;
    ById<CharacterInformation> charInfo = make<OrderedMap<int64_t, Shared<CharacterInformation>>>();
    ById<FriendInformation> friendInfos;
    ById<MailInformation> mailInfos = make<OrderedMap<int64_t, Shared<MailInformation>>>();
    ById<QuestInformation> questInfos = make<OrderedMap<int64_t, Shared<QuestInformation>>>();
    ListOf<ChapterMissionInformation> chapterRewardInfos = make<std::vector<Shared<ChapterMissionInformation>>>();
    ById<GrinderInformation> GrinderInfos = make<OrderedMap<int64_t, Shared<GrinderInformation>>>();
    ListOf<CostumeInformation> costumeInfos = make<std::vector<Shared<CostumeInformation>>>();

    // Schedules. Weekdays count from 0, Sunday; a list is absent until the login.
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

    std::optional<std::vector<std::vector<int64_t>>> heroFavorites; // one list for each set that is opened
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
    std::optional<OrderedMap<int, int>> heroSoulStoneInfos; // soul-stone summons by hero number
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
    std::vector<Shared<ClientLog>> logPull;

    // ---- Reading the state ----

    const std::string& NOTICE_URL() const { return notice_server_url; }
    const std::string& EVENT_URL2() const { return event_server_url2; }
    const std::string& EVENT_URL2_STR() const { return event_server_url2_str; }
    std::optional<std::string> EVENT_URL() const; // absent while outward links are closed
    std::optional<std::string> CAFE_URL() const;
    bool HAS_EVENT_URL2() const;

    bool HasHeroFull() const;
    int HeroSlotEmptyCount() const; // may be negative: rewards can exceed the limit
    bool HasItemFull() const;
    int ItemSlotEmptyCount() const;
    bool HasRuneFull() const;
    bool HasGrinderFull() const;

    int GetNeedSoulStoneCount(int vnum) const;
    Shared<StageInfo> GetStageInfo(WORLD_TYPE world, int Act, int Stage, DUNGEON_DIFFICULTY difficulty) const;
    static std::string GetActKey(WORLD_TYPE world, int Act, DUNGEON_DIFFICULTY difficulty);
    static bool GetActKeyToInfos(std::string_view key, WORLD_TYPE& world, int& Act, DUNGEON_DIFFICULTY& difficulty);
    ActInfos* GetActInfos(WORLD_TYPE world); // none for a kind without progress

    // ---- Costs that refill, schedules ----

    DateTime LAST_DUNGEON_COST_NEXT_UPDATE_TIME() const;
    DateTime LAST_ARENA_COST_NEXT_UPDATE_TIME() const;
    DateTime LAST_ADVENT_COST_NEXT_UPDATE_TIME() const;
    void SimultedUpdateCosts();

    bool IS_GUILD_CONTRIB_INSPECTION() const;
    bool IS_GUILD_RAID_INSPECTION() const;
    bool IS_WORLD_BOSS_INSPECTION() const;
    bool IsGuildWarDefenceTime() const;
    bool IsGuildWarOffenceTime() const;
    bool IS_GUILD_WAR_INSPECTION() const;
    game::GuildWarOpenState GuildWarOpenState() const;
    bool IsGuildWarBattleDay() const;
    TimeSpan RemainingTimeForGuildArenaDefence() const;
    TimeSpan RemainingTimeForGuildArenaOffence() const;
    TimeSpan RemainingTimeForGuildArenaInspection() const;
    std::optional<DateTime> NextBattleDay() const; // none without a battle day in the week
    std::optional<DateTime> NextWorldBossDay() const;
    TimeSpan WORLD_BOOS_REMAIN() const;
    bool IS_WORLDBOSS() const;
    bool IS_GUERILLA() const;
    bool IS_HEROADVENT() const;
    bool IS_STOREREFRESH();
    int SoulStoneShopProperty() const;

    // ---- Badges ----

    bool CAN_GUILDRAID() const;
    bool CAN_GUILDWAR() const;
    bool IS_NEW_GUILDRAID() const;
    bool IS_NEW_GUILDWAR() const;
    bool CAN_GUILD_ATTENDANCE() const;
    bool HAS_GUILD_REWARD() const;
    bool HAS_GUILD_ATTENDANCE_REWARD() const;
    bool HAS_GUILD_CONTRIBUTION_REWARD() const;
    bool HAS_GUILD_NEW_MESSAGE() const;
    bool CAN_PLAY_SOULDUNGEON() const;
    bool HAS_ARENA_REWARD() const;
    bool IS_TOWER_NEW() const;
    bool IS_CULVERT_NEW() const;
    bool IS_GUILDRANKINGEVENT() const { return true; }
    bool hasNewMailEvent() const;
    bool HasNewHeroEvent() const;
    bool HasNewItemEvent() const;
    void ClearHeroNew();
    void ClearHeroItemNew();

    // ---- Quests ----

    bool IS_NEWQUEST(QUEST_CATEGORY type) const;
    void ClearNewQuestFlag();
    std::vector<Shared<QuestInformation>> QuestsOf(QUEST_CATEGORY category) const;
    std::vector<Shared<QuestInformation>> ScenarioQuest() const { return QuestsOf(QUEST_CATEGORY::SCENARIO); }
    std::vector<Shared<QuestInformation>> DailyQuest() const { return QuestsOf(QUEST_CATEGORY::DAILY); }
    std::vector<Shared<QuestInformation>> WeeklyQuest() const { return QuestsOf(QUEST_CATEGORY::WEEKLY); }
    std::vector<Shared<QuestInformation>> MonthlyQuest() const { return QuestsOf(QUEST_CATEGORY::MONTHLY); }
    std::vector<Shared<QuestInformation>> Achievement() const { return QuestsOf(QUEST_CATEGORY::ACHIEVEMENT); }
    std::vector<Shared<QuestInformation>> Festival() const { return QuestsOf(QUEST_CATEGORY::FESTIVAL); }
    Shared<ChapterMissionInformation> GetCpaterRewardQuestCurrent(WORLD_TYPE world, int Act,
                                                                  DUNGEON_DIFFICULTY difficulty) const;

    void AddQuestNewFlag(int64_t number);
    void RemoveQuestNewFlag(int64_t number);
    std::set<int64_t> GetQuestNewFlag() const;
    void SaveQuestNewFlag();
    void LoadQuestNewFlag();
    void AddQusetFirstView(int64_t QusetId);
    void RemoveQusetFirstview(int64_t QusetId);
    std::vector<int64_t> GetQuestFirstView() const;
    void SaveQusetFirstArr();
    void LoadQusetFirstArr();

    // ---- Parties and favourites ----

    Shared<Party> GetParty(PARTY_TYPE type, int index = 0); // makes an empty one where there is none
    Shared<Party> ActiveParty() { return GetParty(PARTY_TYPE::LAST_ACTIVE_PARTY); }
    bool IsPartyMember(int64_t heroId) const;
    bool IsInParty(PARTY_TYPE partyType, const CharacterInformation& hero) const;
    PARTY_TYPE GetHeroParty(const CharacterInformation& hero) const;
    void PartyEmptyHeroClear(Party& party) const;
    Task<> ReleaseParty(int64_t heroUID); // out of every saved party
    Task<> ReleaseFavorite(int64_t heroUID, Callback<bool> result);
    int FIRST_LOCKED_FAVORITE_SLOT_INDEX() const;

    // ---- The log that goes to the server, and leaving ----

    void WriteLog(std::string message, std::string reason = "dev_test");
    Task<> SendLogProcess();
    void SetGoldenCatCoinCurrentBattle(int coin) { loot_battle_coins = coin; }
    void ClearWorldInfo_Logout();
};

} // namespace game
