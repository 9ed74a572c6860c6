#pragma once

#include "client/model/UserDataManager.h"

namespace game {

// Answers every request of the game on this device, from memory: the game without a server. It keeps the
// state of UserDataManager as the server would, and beside it only what a server knows and the player does
// not.
class UserDataManagerStandalone : public UserDataManager {
public:
    Task<> Initialize() override;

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

    // ---- What a server makes: new heroes, items, runes, mails and more ----
    //
    // Each takes the next uid of its kind; uids go on counting while the program runs. Only what is said to
    // be stored becomes the player's. What the tables do not allow raises an error, which ends the request.

    static int64_t HeroID() { return ++lastHeroID; }
    static int64_t ITEM_ID() { return ++lastItemID; }
    static int64_t RUNE_ID() { return ++lastRuneID; }
    static int64_t MailID() { return ++lastMailID; }

    // Heroes (GeneratedHeroes.cpp). The second one is stored, and has its skills still to learn; 0 is any
    // kind, any star rate.
    Shared<CharacterInformation> CreateCharacter(int vnum, int star_rate, int level) const;
    Shared<CharacterInformation> CreateHero(int vnum, int star_rate);
    void SkillLevelUpProcess(int64_t target, const std::vector<int64_t>& materials);

    // The heroes that everybody starts with, all stored (StartingHeroes.cpp)
    void CreateMixHeroes();
    void CreateTranscendenceHero();
    void CreateTranscendenceMon();
    void CreateHeroCostumeTest();

    // Items (GeneratedItems.cpp). The scroll's item has a stat that the player has chosen, and is stored.
    static Shared<NewItemInformation> CreateItemNew(ITEM_SET set_type, ITEM_TYPE itemType, ITEM_GRADE grade,
                                                    int star_rate, int level);
    Shared<NewItemInformation> CreateItemNewWithEquipmentSelectScroll(ITEM_SET set_type, ITEM_TYPE itemType,
                                                                      ITEM_GRADE grade, int star_rate,
                                                                      ITEM_STAT selectedStat, int level);
    static void AddItemLevel(NewItemInformation& itemInfo);

    // Runes (GeneratedRunes.cpp)
    static Shared<RuneInformation> CreateNewRune(RUNE_TYPE runeType, RUNE_GRADE grade, int level);
    static Shared<RuneInformation> CreateNewRuneWithFixedMainStat(RUNE_TYPE runeType, RUNE_GRADE grade,
                                                                  RUNE_STAT selectedStat, int level);
    static void AddRuneLevel(RuneInformation& runeInfo);

    // Rewards (GeneratedRewards.cpp): told in an answer, or given at once
    static void SetRewardInformation(REWARD_TYPE reward, const std::string& value0, const std::string& value1,
                                     RewardInformation& info);
    void CreateReward(REWARD_TYPE type, int value0, int value1);

    // Mails, goods and posts (GeneratedMails.cpp, GeneratedGoods.cpp, GeneratedForum.cpp)
    static Shared<MailInformation> CreateMail(std::string title, std::string msg,
                                              std::optional<std::vector<Shared<RewardInfo>>> rewardList);
    static Shared<MailInformation> CreateFriendshipMail();
    static Shared<ShopItemInformation> MakeShopItemInfo();
    static Shared<ShopItemInformation> MakeRandomShopItemInfo();
    void GenerateTestForumData(int64_t ContentId);

    // What a server knows.
    std::vector<Shared<UserForumData>> TestContentData;
    UserForumInformation TestForumInfo;

    // For tests: every second version check, by chance, asks for an update.
    bool bDemandsUpdates = false;

private:
    static Task<> NotEmulated(std::string name);  // a request that has no answer here yet: ends without its callback
    Task<> WaitForRandom(); // the time that a server would take, with the sign that something runs

    void SetSchedules();

    bool bLogged = false;
    bool bInDungeon = false;              // a battle was entered and not left yet
    ById<FriendInformation> awaitingDict; // who asks to be a friend; absent until they are asked for
    Shared<OrderedMap<int, DateTime>> unlockedPropDungeonInfos = make<OrderedMap<int, DateTime>>(); // until when

    static inline int64_t lastHeroID = 0;
    static inline int64_t lastItemID = 0;
    static inline int64_t lastRuneID = 0;
    static inline int64_t lastMailID = 0;
};

} // namespace game
