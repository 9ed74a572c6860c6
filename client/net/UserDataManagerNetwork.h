#pragma once

#include "client/model/UserDataManager.h"
#include "client/net/NetworkForm.h"
#include "client/net/Results.h"

namespace game {

class NetworkResponse;
struct BuyResourceResult;
struct PartyInfo;

// Carries every request of the game to the server and its answer into the player's data. Most requests read
// like this:
//
//     Task<> UserDataManagerNetwork::SellRune(std::vector<int64_t> ids) {
//         NetworkForm form("rune/sell");
//         form.AddField("ids[]", ids);
//         auto answer = co_await Ask<SellRuneResult>(form);
//         if (!answer) co_return;                       // the session is out: the title is on its way
//         if (!answer->r) co_return Refused(*answer);   // or a box, or a callback: as each request wants it
//         userinfo->gold = answer->gold;
//     }
//
// The records of answers stand in the source of their request family. An answer that cannot be read never
// comes back from Ask: the player is told, and the game ends.
class UserDataManagerNetwork : public UserDataManager {
public:
    std::string baseUrl;             // where game requests go
    bool bRecoveryLeaveUser = false; // the next login asks for a deleted account back
    bool bFirstConnection = false;
    bool bUpdateMailing = false;

    UserDataManagerNetwork();
    void onCreated() override;
    void onFrame() override; // the loading indicator

    static std::string osString() { return "android"; }
    static std::string BillingPlatformName();

    Task<> PZCheckVersion(Callback<bool> responseNeedUpdate); // at the publisher's version service
    Task<> RequestAddFriendForChat(int64_t targetPZGUID, Callback<bool> response); // its box lies over the chat

    // A copy of the mail box on the device.
    void SaveMailBoxToLocal() const;
    void LoadMailBoxFromLocal();
    static void DeleteMailBoxLocal();

    // ---- Account and login ----
    Task<> CheckVersion(Callback<bool> responseNeedUpdate) override;
    Task<> Login(std::string userId, bool guestMode, std::string testId, Callback<bool> responseSuccess) override;
    Task<> RequestNotice(Callback<ListOf<NoticeInformation>> response) override;
    Task<> SetNickname(std::string nickname, Callback<bool> responseSuccesss) override;
    Task<> SetPlayerLeader(int64_t id, Callback<bool> responseSuccess) override;
    Task<> BuyNickNameChange(std::string name, Callback<bool> responseSuccess) override;
    Task<> UpdateInfo() override;
    Task<> Unregister(Callback<bool> responseSuccess) override;
    Task<> UpdateServerLockInfo() override;
    Task<> SetTutorialValue(TUTORIAL_TYPE type, int value) override;
    Task<> GetTutorialValues() override;
    Task<> GetLobbyNewInfo() override;

    // ---- World, dungeons, tower and culvert ----
    Task<> GetDungeonOpenInfo(WORLD_TYPE world) override;
    Task<> GetWorldInfo(WORLD_TYPE world) override;
    Task<> GetWorldBuffInfo() override;
    Task<> DungeonEnter(WORLD_TYPE world, int act, int stage, Shared<Party> enterParty, DUNGEON_DIFFICULTY difficulty,
                        bool isAutoRepeat, Callback<bool, bool> responseSuccess) override;
    Task<> DungeonLeave(DungeonLeaveReason reason, Shared<UserPlayData> playData,
                        Callback<Shared<DungeonFinishInfo>> responseSuccess) override;
    Task<> DungeonRevive(Callback<bool> response) override;
    Task<> GetUnlockedPropDungeonInfo(Callback<Shared<OrderedMap<int, DateTime>>> response) override;
    Task<> UnlockPropDungeon(int propNo, Callback<bool> response) override;
    Task<> GetDungeonRankInfo(DUNGEON_RANK_MODE mode, WORLD_TYPE world, int act, int stage,
                              DUNGEON_DIFFICULTY difficulty,
                              Callback<bool, ListOf<DungeonRankInfo>> responseSuccess) override;
    Task<> GetScenarioHeroInfo(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficult,
                               Callback<ListOf<CharacterInformationScenario>> response) override;
    Task<> UseScenarioHero(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficult, std::vector<int> slots,
                           Callback<bool> response) override;
    Task<> GetTowerInfo(Callback<Shared<TowerInfo>> onResponse) override;
    Task<> GetTowerRank(int no, int page, int limit, TOWER_RANK_MODE mode,
                        Callback<ListOf<TowerRankInfo>, int> onResponse) override;
    Task<> GetTowerMyInfo(Callback<Shared<TowerMyInfo>> onResponse) override;
    Task<> GetTowerHistory(int no, int limit, Callback<ListOf<TowerHistoryInfo>> onResponse) override;
    Task<> GetCulvertInfo(Callback<Shared<CulvertInfo>> onResponse) override;
    Task<> CulvertReset(Callback<bool> onResponse) override;

    // ---- Heroes and costumes ----
    Task<> SellHero(std::vector<int64_t> ids) override;
    Task<> EnhanceHero(std::string slot, std::string materialSlot, Callback<bool> enhanceSuccess) override;
    Task<> GetCharacterInfo(std::optional<std::vector<int64_t>> reqCharIds) override;
    Task<> FusionHero(int64_t target, std::vector<int64_t> materials, Callback<bool> response) override;
    Task<> PromoteHero(int64_t targetHeroId, std::vector<int64_t> materialHeroIds) override;
    Task<> AwakeHero(int64_t targetHeroId, Callback<int64_t> response) override;
    Task<> TranscendenceHero(int64_t target, int64_t material,
                             Callback<bool, Shared<CharacterInformation>> response) override;
    Task<> LockHero(int64_t target, bool is_lock) override;
    Task<> ExtractSoulStone(std::vector<int64_t> materials, Callback<bool> response) override;
    Task<> HeroMix(int target_MixID, std::vector<int64_t> materials,
                   Callback<Shared<CharacterInformation>> response) override;
    Task<> GetCostumeInformation() override;
    Task<> RequestChangeCostumeState(int64_t target, CostumeState costumeState) override;
    Task<> RequestEquipCostume(int64_t target, int costumeID) override;

    // ---- Items, runes, gems and grinders ----
    Task<> GetUserGemInformation() override;
    Task<> GetItems() override;
    Task<> SellItem(std::vector<int64_t> ids) override;
    Task<> EquipItemTo(int64_t heroID, int64_t itemID, int slotIdx) override;
    Task<> UnequipItem(int64_t itemID) override;
    Task<> FusionItem(int64_t target, std::vector<int64_t> materials) override;
    Task<> LockItem(int64_t target, bool is_lock) override;
    Task<> ChangeItemOption(int64_t target, bool lockSlot1, bool lockSlot2, bool lockSlot3, bool lockSlot4) override;
    Task<> GetRunes() override;
    Task<> SellRune(std::vector<int64_t> ids) override;
    Task<> OpenRuneSlot(int64_t heroID, int slotIdx, Callback<bool> onResponse) override;
    Task<> EquipRuneTo(int64_t heroID, int64_t runeID, int slotIdx) override;
    Task<> UnequipRune(int64_t runeID) override;
    Task<> EnhanceRune(int64_t target, std::vector<int64_t> materials) override;
    Task<> RandomPromoteRune(int64_t target, int64_t material, Callback<Shared<RuneInformation>> onResponse) override;
    Task<> FixedPromoteRune(int64_t target, int64_t material, Callback<Shared<RuneInformation>> onResponse) override;
    Task<> LockRune(int64_t target, bool is_lock) override;
    Task<> RefineGem(GEM_TYPE src_type, int src_grade, bool bDecomposition, Callback<bool> response) override;
    Task<> RefineRainbowGem(Callback<bool> response) override;
    Task<> GetGrinderInformation() override;
    Task<> GrindingItem(int64_t ItemId, int64_t GrinderId) override;
    Task<> ItemGrinderReset(int64_t ItemId) override;
    Task<> SellGrinder(std::vector<int64_t> ids) override;

    // ---- Parties and favourites ----
    Task<> GetFavoriteHeroes() override;
    Task<> EditFavoriteHeroes(int slotIndex, std::vector<int64_t> favoriteHeroes, Callback<bool> response) override;
    Task<> UnlockFavoriteSlot(int slotIndex, Callback<bool> response) override;
    Task<> GetPartyInfo() override;
    Task<> GetTargetPartyInfo(PARTY_TYPE type, int64_t target, int max_idx,
                              Callback<ListOf<Party>, ById<CharacterInformation>> onResponse) override;
    Task<> SetParty(PARTY_TYPE type, int idx, Shared<Party> party) override;

    // ---- Shop and summoning ----
    Task<> BuyResource(PRODUCT_TYPE type, Callback<bool> responseSuccess, std::string optional) override;
    Task<> GetUserSummonResourceInformation() override;
    Task<> BuySlots(SLOT_TYPE slotType, Callback<bool> responseSuccess) override;
    Task<> SummonHero(SUMMON_TYPE type, int targetVnum,
                      Callback<ListOf<CharacterInformation>, ListOf<NewItemInformation>, Shared<std::vector<int>>,
                               Shared<std::vector<int>>>
                          response,
                      bool IsCommonCamera) override;
    Task<> GetHeroSoulStoneInfos() override;
    Task<> SummonItem(SUMMON_TYPE type, Callback<Shared<NewItemInformation>> response) override;
    Task<> GetShopPackageList(Callback<DateTime, ListOf<ShopItemInformation>> response) override;
    Task<> BuyShopItem(int package_index) override;
    Task<> RefreshShopItems(Callback<DateTime, ListOf<ShopItemInformation>> response) override;
    Task<> ShopUnlockSlot(Callback<Shared<ShopItemInformation>> response) override;
    Task<> MileageGoodGet(Callback<bool> response) override;
    Task<> GetLimitedGoodsInfo() override;
    Task<> GetDailyBonusInfo(PRODUCT_TYPE type, Callback<bool, int> response) override;

    // ---- Quests, attendance and events ----
    Task<> GetQuestInfo() override;
    Task<> GetQuestReward(int64_t id, Callback<Shared<RewardInformation>> response) override;
    Task<> GetChapterRewardInfo() override;
    Task<> GetChapterReward(int64_t id, Callback<Shared<RewardInformation>> response) override;
    Task<> GetAttendenceInfo() override;
    Task<> GetHotTimeEvents(Callback<bool> response) override;

    // ---- Friends, mail, forums and invitations ----
    Task<> GetUserInfo(
        int64_t pzguid,
        Callback<Shared<FriendInformation>, ById<CharacterInformation>, Shared<Party>> response) override;
    Task<> GetUserParty(int64_t pzguid, PARTY_TYPE partyType, int partyIdx,
                        Callback<Shared<Party>, ById<CharacterInformation>> response) override;
    Task<> GetRecommendFriendList(Callback<ListOf<FriendInformation>> responseSuccess) override;
    Task<> GetGameFriendList() override;
    Task<> RequestAddFriend(int64_t targetPZGUID, Callback<bool> response) override;
    Task<> GetAddAwaitingList(Callback<ListOf<FriendInformation>> response) override;
    Task<> GetRequestAddFriendList(Callback<ListOf<FriendInformation>> response) override;
    Task<> AnswerToFriendAddRequest(bool answer, int64_t targetPZGUID, Callback<bool, std::string> response) override;
    Task<> CancelAddRequest(int64_t targetPZGUID) override;
    Task<> DeleteFriend(int64_t targetPZGUID, Callback<bool> response) override;
    Task<> SendFriendshipMailTo(int64_t targetPZGUID, Callback<bool> response) override;
    Task<> SendFriendshipMailsToAll(Callback<Shared<std::vector<int64_t>>> response) override;
    Task<> GetFriendPartyInformation(
        int64_t targetPZGUID,
        Callback<ById<CharacterInformation>, ById<NewItemInformation>, ById<RuneInformation>, Shared<PartyInformation>>
            response) override;
    Task<> UseFriendLeader(int64_t friendPZGUID, Callback<bool> response) override;
    Task<> SearchFriend(std::string nickname, Callback<Shared<FriendInformation>> response) override;
    Task<> GetFriendLeaderInfo(
        int64_t friend_pzguid,
        Callback<Shared<CharacterInformation>, ById<NewItemInformation>, ById<RuneInformation>> response) override;
    Task<> UpdateMailInfo() override;
    Task<> ReadMail(int64_t mailID) override;
    Task<> GetMailReward(int64_t mailID, Callback<Shared<RewardInformation>> rewardInfo,
                         std::optional<std::vector<std::string>> optional_value) override;
    Task<> GetMailRewards(std::vector<int64_t> mailIDs, Callback<Shared<RewardInformation>> rewardInfo) override;
    Task<> GetFriendshipMailsToAll(
        Callback<bool, Shared<std::vector<int64_t>>, Shared<RewardInformation>> rewardInfo) override;
    Task<> DeleteMail(int64_t mailID) override;
    Task<> GetUserForumData(int64_t ContentId, int StartNum, int Count,
                            Callback<ListOf<UserForumData>, Shared<UserForumInformation>> response) override;
    Task<> VoteUserForumPoint(int64_t ContentId, int Point, Callback<int, int> onResponse) override;
    Task<> WriteUserForumData(int64_t ContentId, std::string message) override;
    Task<> DeleteUserForumData(int64_t ContentId, int64_t DataId) override;
    Task<> LikeUserForumData(int64_t ContentId, int64_t DataId, bool isLike,
                             Callback<bool, int, int> response) override;
    Task<> InviteKakaoFriend(std::string friend_uuid, Callback<Shared<InviteInfo>> onSuccess) override;
    Task<> GetInviteInfo(Callback<Shared<InviteInfo>> onSuccess) override;
    Task<> OpenInviteReward(Callback<Shared<InviteInfo>> onSuccess) override;
    Task<> GetFriendByKIDs(std::vector<std::string> KIDs, Callback<ListOf<FriendInformation>> response) override;

    // ---- Arena and world boss ----
    Task<> GetArenaDefenceParty(Callback<Shared<Party>> response) override;
    Task<> SetArenaDefenceParty(Shared<Party> defenceParty) override;
    Task<> GetArenaInfo(Callback<bool> response_perfectrefresh, bool ignoreFailureMessage) override;
    Task<> GetArenaOpponentPartyInfo(int64_t target_pzguid,
                                     Callback<Shared<Party>, ById<CharacterInformation>> response) override;
    Task<> GetArenaReplayData(bool bDefence, int64_t battleId, Callback<std::optional<std::string>> response) override;
    Task<> EnterArena(int64_t target_pzguid, int stage, bool bRevenge, int64_t battleID,
                      Callback<bool> response) override;
    Task<> LeaveArena(int result, Callback<Shared<RewardInformation>, Shared<ArenaResultInfomation>> response,
                      Shared<UserPlayData> playData, std::string battleStatistics) override;
    Task<> GetArenaReward(Callback<Shared<ArenaInfomation>, Shared<RewardInformation>> response) override;
    Task<> RefreshArenaOpponents() override;
    Task<> GetArenaUserRank(ARENA_RANK_TYPE listType, int page,
                            Callback<ListOf<ArenaOpponentInformation>> response) override;
    Task<> GetArenaDefenceList(Callback<ListOf<ArenaOpponentInformation>> response) override;
    Task<> GetHallOfHonor(HALL_OF_HONOR_MODE mode, int page, int limit,
                          Callback<ListOf<HallOfHonorInformation>, int> response) override;
    Task<> GetWorldBossInfo(Callback<bool, Shared<WorldBossInfo>> response) override;
    Task<> EnterWorldBoss(int boss_id, std::vector<Shared<Party>> enterParties,
                          Callback<bool, std::string> onResponse) override;
    Task<> GetWorldBossScore(int boss_id, Callback<bool, Shared<OrderedMap<int64_t, int64_t>>> response) override;
    Task<> LeaveWorldBoss(DungeonLeaveReason reason, Shared<UserPlayData> playData, int boss_id) override;
    Task<> GetWorldBossReward(int boss_id, Callback<bool, int64_t, double, int64_t> response) override;
    Task<> GetWorldBossRankList(int boss_id, std::string type, int page,
                                Callback<Shared<WorldBossRankInfo>, ListOf<WorldBossRankInfo>> response) override;
    Task<> EnterCheckWorldBoss(int boss_id, Callback<bool, std::string> onResponse) override;
    Task<> GetWorldBossPartyInfo(int boss_id, int64_t target, bool bPrev,
                                 Callback<ListOf<Party>, ById<CharacterInformation>> onResponse) override;

    // ---- Guild ----
    Task<> GetGuildForumData(int StartNum, int Count,
                             Callback<ListOf<UserForumData>, Shared<UserForumInformation>> response) override;
    Task<> WriteGuildForumData(std::string message) override;
    Task<> DeleteGuildForumData(int64_t DataId, int64_t DataOwner) override;
    Task<> LikeGuildForumData(int64_t DataId, bool isLike) override;
    Task<> BuyGuildShopGoods(PRODUCT_TYPE type, Callback<bool> response) override;
    Task<> GetGuildPointInfo(Callback<bool, int, int> response) override;
    Task<> GetGuildRecommentList(bool joinable, Callback<ListOf<GuildInfo>> onResponse) override;
    Task<> GetGuildSearch(std::string name, Callback<Shared<GuildInfo>> onResponse) override;
    Task<> GetGuildAwaitingList(Callback<ListOf<GuildInfo>> onResponse) override;
    Task<> RequestGuildJoin(int64_t id, Callback<bool> onDirectJoined) override;
    Task<> CancelGuildJoin(int64_t id) override;
    Task<> GetGuildInfo(int64_t id, Callback<Shared<GuildInfo>> onResponse) override;
    Task<> CreateGuild(std::string name, bool freeJoin, Callback<bool> onResponse) override;
    Task<> UpdateGuildInfo(std::string notice, std::string introduce) override;
    Task<> RequestGuildCheck(Callback<bool> onResponse) override;
    Task<> RequestGuildCheckReward(Callback<int> onRewardGrade) override;
    Task<> RequestGuildRankInfo(Callback<ListOf<GuildInfo>> onResponse) override;
    Task<> RequestGuildMark(int emblem, Callback<bool> onResponse) override;
    Task<> RequestGuildLevelUp(Callback<bool> onResponse) override;
    Task<> RequestGuildContributionRankReward(Callback<int, int, int> onResponse) override;
    Task<> RequestGuildContributionReward(Callback<int> onResponse) override;
    Task<> RequestGuildBuff(Callback<bool, int> onResponse) override;
    Task<> RequestGuildContributionScore(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficult, bool bWin,
                                         Callback<int> onResponse) override;
    Task<> DeleteGuild(Callback<bool> onResponse) override;
    Task<> ExileGuildMemeber(int64_t pzguid, Callback<bool> onResponse) override;
    Task<> ChangeGuildOwner(int64_t pzguid) override;
    Task<> GetGuildMemberLeaderInfo(
        int64_t pzguid,
        Callback<Shared<CharacterInformation>, ById<NewItemInformation>, ById<RuneInformation>> response) override;
    Task<> AgreeGuildRequest(int64_t guild_id, int64_t pzguid, Callback<bool> onResponse) override;
    Task<> RejectGuildRequest(int64_t guild_id, int64_t pzguid) override;
    Task<> WithdrawalGuild() override;
    Task<> GetGuildHistroy(Callback<ListOf<GuildHistory>> onResponse) override;
    Task<> SetGuildJoinType(int64_t guild_id, bool bFree, Callback<bool> response) override;

    // ---- Guild raid ----
    Task<> RequestGuildRaidReward(Callback<int> OnResponse) override;
    Task<> GetGuildRaidInfo(int64_t guildID, Callback<Shared<GuildRaidInfo>> OnResponse, bool bShowMsg) override;
    Task<> EnterGuildRaid(Shared<Party> enterParty, Shared<GuildMemberInformation> mercenary,
                          Callback<bool, std::string> onResponse) override;
    Task<> EnterGuildRaidCheck(Shared<Party> enterParty, Shared<GuildMemberInformation> mercenary,
                               Callback<bool, std::string> onResponse) override;
    Task<> ClearGuildRaidZone(Callback<bool> onResponse, Shared<UserPlayData> playData) override;
    Task<> LeaveGuildRaid(DungeonLeaveReason reason, Shared<UserPlayData> playData) override;
    Task<> SetGuildRaidDungeon(int dungeonID, Callback<bool> onReserved) override;

    // ---- Guild war ----
    Task<> GetGuildWarBattleInfo(int camp, Callback<Shared<GuildWarSituation>> onResponse) override;
    Task<> GetGuildWarDefenceDeck(int64_t target, int64_t target_guild_id,
                                  Callback<Shared<Party>, ById<CharacterInformation>> onResponse1,
                                  Callback<Shared<Party>, ById<CharacterInformation>> onResponse2) override;
    Task<> GetGuildWarBannedHeroesInfo(Callback<Shared<std::vector<int>>> onResponse) override;
    Task<> GetGuildWarInfo(Callback<Shared<WarInfo>> onResponse) override;
    Task<> GetGuildWarDefenceParty(int isCopy, Callback<> onFailure) override;
    Task<> SetGuildWarDefenceParty(Shared<Party> defenceParty, int partyIndex) override;
    Task<> GetGuildWarCurrentSeasonTotalRanking(Callback<Shared<TotalSeasonRankingInfo>> onResponse) override;
    Task<> GetGuildWarPreviousSeasonTotalRanking(Callback<Shared<TotalSeasonRankingInfo>> onResponse) override;
    Task<> GetGuildWarDefenceBattleRecords(
        int prevDate,
        Callback<Shared<GuildWarGuildDetailInfo>, ListOf<BattleRecordInfo>, ListOf<GuildWarInfo>> onResponse) override;
    Task<> GetGuildWarOffenceBattleRecords(
        int prevDate,
        Callback<Shared<GuildWarGuildDetailInfo>, ListOf<BattleRecordInfo>, ListOf<GuildWarInfo>> onResponse) override;
    Task<> GetGuildWarBattleReplayData(int64_t battleId, Callback<std::optional<std::string>> onResponse) override;
    Task<> GetGuildWarJoinIn(Callback<bool> onResponse) override;
    Task<> SetGuildWarJoinIn(bool bJoinIn) override;
    Task<> EnterGuildWarBattle(int64_t target_pzguid, int defencePartyIndex, Shared<Party> offenceParty,
                               Callback<bool> onResponse) override;
    Task<> EnterCheckGuildWarBattle(int64_t target_pzguid, int defencePartyIndex, Shared<Party> offenceParty,
                                    Callback<bool> onResponse) override;
    Task<> LeaveGuildWarBattle(int result,
                               Callback<Shared<RewardInformation>, Shared<BattleResultInformation>> response,
                               Shared<UserPlayData> playData, std::string battleStatistics) override;

    // ---- Logs and events ----
    Task<> WriteEvent(std::string type, std::string param) override;
    Task<> SendClientLog(std::string obj) override;

    // ---- Development ----
    Task<> TestSetup(std::string cheat, std::string value0, std::string value1, std::string value2, std::string value3,
                     Callback<bool> responseSuccess) override;
    Task<> TestGetHero(int vnum, Callback<bool> responseSuccess) override;
    Task<> Cheat(std::string cheat, std::vector<std::string> arguments) override;
    Task<> GetTableDatas(Callback<Shared<OrderedMap<std::string, std::string>>> response) override;

protected:
    // ---- What requests are made of ----

    // Members that the answer must bring may be named: Ask<HeroMixResult>(form, &HeroMixResult::hero). Without them
    // it counts as refused.
    template <class Result, class... Members>
    Task<Shared<Result>> Ask(NetworkForm form, Members... needed);
    // For who wants to hear of an answer that cannot be read before the game ends.
    template <class Result, class... Members>
    Task<Shared<Result>> AskOr(Callback<> unreadable, NetworkForm form, Members... needed);
    // Only sends and unscrambles. No address: the game server's.
    Task<Shared<NetworkResponse>> ServerRequest(NetworkForm form, std::string targetURL = {},
                                                bool ignoreDecoding = false, bool ignoreHandling = false,
                                                bool ignoreNID = false);
    // None when it cannot be read. Takes over what every answer carries.
    template <class Result>
    Shared<Result> GetResultData(const NetworkResponse& res);
    Task<> NetworkFail(std::string errCode); // tells the player and ends the game; never returns
    static void Refused(const DefaultResult& answer); // to the log, no more
    static Task<> RefusedBox(std::string e, int depth = 100000); // to the log, then to the player, as below
    static void ShowRefused(const DefaultResult& answer); // in a box that nobody waits for, and to the log
    static Task<> TellPlayer(std::string text, int depth, std::string okText = {}); // ends when the box is closed

    void UpdateServerTime(DateTime serverNow);

    // ---- What several answers bring ----

    void GiveRewardToUser(const RewardInformation& rewardInfo);
    void ApplyResult(const BuyResourceResult& result, PRODUCT_TYPE type,
                     const std::string& optional = {}); // optional: the number of a bought costume
    void ValidateCharacterEquipments(); // heroes lay off what is not owned
    void ValidatePartyMembers(); // parties let go of heroes that are not owned
    void StoreParties(const std::vector<Shared<PartyInfo>>& saved); // beside those that are known
    void AddPlayData(NetworkForm& form, const UserPlayData& playData) const; // how a fight went
    void SetLimitedGoodsInfo(const OrderedMap<std::string, Shared<BuyGoodsInfo>>& limitedGoodsInfo);
    void SetDailyBonusInfo(const OrderedMap<std::string, Shared<DailyBonusInfo>>& daily_bonus_info);

private:
    static bool ReadAnswer(const NetworkResponse& res, const Type& type, void* into);
    void TakeEnvelope(const DefaultResult& answer);
    Task<bool> MayGoOn(); // false: the title is on its way, mostly because this version is too old

    bool Requesting = false; // one for all: the first answer clears it
    float RequestTime = 0;
    Ref<Object> LoadingProgress;
};

} // namespace game

#include "client/net/Ask.h"
