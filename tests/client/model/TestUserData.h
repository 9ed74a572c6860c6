#pragma once

#include <any>
#include <functional>
#include <map>
#include <string>
#include <tuple>
#include <vector>

#include "client/model/UserDataManager.h"
#include "client/records/ArenaRecords.h"
#include "client/records/GrinderInformation.h"
#include "client/records/GuildRaidInfo.h"
#include "client/records/NewItemInformation.h"
#include "client/records/RewardInformation.h"
#include "client/records/RuneInformation.h"
#include "client/records/UserPlayData.h"
#include "engine/core/World.h"

namespace game {

// The player's data for tests of screens and rules: every request is answered a frame later with what the test has said.
//
//     TestUserData& data = TestUserData::make();
//     data.answers("SetNickname", true);
//     data.changes["GetItems"] = [&] { data.newItemInfo->add(7, sword); };
//     ...
//     EXPECT_EQ(data.asked, std::vector<std::string>{"SetNickname"});
//
// A request that the test says nothing about ends without an answer.
class TestUserData : public UserDataManager {
public:
    static TestUserData& make() {
        TestUserData& data = World::make("UserDataManager").add<TestUserData>();
        data.userinfo = std::make_shared<UserInfo>();
        return data;
    }

    // The types must be those of the request's callback.
    template <class... Values>
    void answers(const std::string& request, Values... values) {
        told[request] = std::make_tuple(std::move(values)...);
    }
    std::map<std::string, std::function<void()>> changes; // before the answer; what it raises is the request's failure
    std::vector<std::string> asked;

private:
    template <class... Values>
    Task<> answer(std::string request, Callback<Values...> response) {
        asked.push_back(request);
        co_await nextFrame();
        if (changes.contains(request)) changes[request]();
        if (auto values = told.find(request); values != told.end())
            std::apply(response, std::any_cast<std::tuple<Values...>>(values->second));
    }
    Task<> answer(std::string request) { return answer(std::move(request), Callback<>()); }

    std::map<std::string, std::any> told;

public:
    // clang-format off
    Task<> CheckVersion(Callback<bool> responseNeedUpdate) override { return answer("CheckVersion", std::move(responseNeedUpdate)); }
    Task<> Login(std::string, bool, std::string, Callback<bool> responseSuccess) override { return answer("Login", std::move(responseSuccess)); }
    Task<> RequestNotice(Callback<ListOf<NoticeInformation>> response) override { return answer("RequestNotice", std::move(response)); }
    Task<> SetNickname(std::string, Callback<bool> responseSuccesss) override { return answer("SetNickname", std::move(responseSuccesss)); }
    Task<> SetPlayerLeader(int64_t, Callback<bool> responseSuccess) override { return answer("SetPlayerLeader", std::move(responseSuccess)); }
    Task<> BuyNickNameChange(std::string, Callback<bool> responseSuccess) override { return answer("BuyNickNameChange", std::move(responseSuccess)); }
    Task<> UpdateInfo() override { return answer("UpdateInfo"); }
    Task<> Unregister(Callback<bool> responseSuccess) override { return answer("Unregister", std::move(responseSuccess)); }
    Task<> UpdateServerLockInfo() override { return answer("UpdateServerLockInfo"); }
    Task<> SetTutorialValue(TUTORIAL_TYPE, int) override { return answer("SetTutorialValue"); }
    Task<> GetTutorialValues() override { return answer("GetTutorialValues"); }
    Task<> GetLobbyNewInfo() override { return answer("GetLobbyNewInfo"); }
    Task<> GetDungeonOpenInfo(WORLD_TYPE) override { return answer("GetDungeonOpenInfo"); }
    Task<> GetWorldInfo(WORLD_TYPE) override { return answer("GetWorldInfo"); }
    Task<> GetWorldBuffInfo() override { return answer("GetWorldBuffInfo"); }
    Task<> DungeonEnter(WORLD_TYPE, int, int, Shared<Party>, DUNGEON_DIFFICULTY, bool, Callback<bool, bool> responseSuccess) override { return answer("DungeonEnter", std::move(responseSuccess)); }
    Task<> DungeonLeave(DungeonLeaveReason, Shared<UserPlayData>, Callback<Shared<DungeonFinishInfo>> responseSuccess) override { return answer("DungeonLeave", std::move(responseSuccess)); }
    Task<> DungeonRevive(Callback<bool> response) override { return answer("DungeonRevive", std::move(response)); }
    Task<> GetUnlockedPropDungeonInfo(Callback<Shared<OrderedMap<int, DateTime>>> response) override { return answer("GetUnlockedPropDungeonInfo", std::move(response)); }
    Task<> UnlockPropDungeon(int, Callback<bool> response) override { return answer("UnlockPropDungeon", std::move(response)); }
    Task<> GetDungeonRankInfo(DUNGEON_RANK_MODE, WORLD_TYPE, int, int, DUNGEON_DIFFICULTY, Callback<bool, ListOf<DungeonRankInfo>> responseSuccess) override { return answer("GetDungeonRankInfo", std::move(responseSuccess)); }
    Task<> GetScenarioHeroInfo(WORLD_TYPE, int, int, DUNGEON_DIFFICULTY, Callback<ListOf<CharacterInformationScenario>> response) override { return answer("GetScenarioHeroInfo", std::move(response)); }
    Task<> UseScenarioHero(WORLD_TYPE, int, int, DUNGEON_DIFFICULTY, std::vector<int>, Callback<bool> response) override { return answer("UseScenarioHero", std::move(response)); }
    Task<> GetTowerInfo(Callback<Shared<TowerInfo>> onResponse) override { return answer("GetTowerInfo", std::move(onResponse)); }
    Task<> GetTowerRank(int, int, int, TOWER_RANK_MODE, Callback<ListOf<TowerRankInfo>, int> onResponse) override { return answer("GetTowerRank", std::move(onResponse)); }
    Task<> GetTowerMyInfo(Callback<Shared<TowerMyInfo>> onResponse) override { return answer("GetTowerMyInfo", std::move(onResponse)); }
    Task<> GetTowerHistory(int, int, Callback<ListOf<TowerHistoryInfo>> onResponse) override { return answer("GetTowerHistory", std::move(onResponse)); }
    Task<> GetCulvertInfo(Callback<Shared<CulvertInfo>> onResponse) override { return answer("GetCulvertInfo", std::move(onResponse)); }
    Task<> CulvertReset(Callback<bool> onResponse) override { return answer("CulvertReset", std::move(onResponse)); }
    Task<> SellHero(std::vector<int64_t>) override { return answer("SellHero"); }
    Task<> EnhanceHero(std::string, std::string, Callback<bool> enhanceSuccess) override { return answer("EnhanceHero", std::move(enhanceSuccess)); }
    Task<> GetCharacterInfo(std::optional<std::vector<int64_t>>) override { return answer("GetCharacterInfo"); }
    Task<> FusionHero(int64_t, std::vector<int64_t>, Callback<bool> response) override { return answer("FusionHero", std::move(response)); }
    Task<> PromoteHero(int64_t, std::vector<int64_t>) override { return answer("PromoteHero"); }
    Task<> AwakeHero(int64_t, Callback<int64_t> response) override { return answer("AwakeHero", std::move(response)); }
    Task<> TranscendenceHero(int64_t, int64_t, Callback<bool, Shared<CharacterInformation>> response) override { return answer("TranscendenceHero", std::move(response)); }
    Task<> LockHero(int64_t, bool) override { return answer("LockHero"); }
    Task<> ExtractSoulStone(std::vector<int64_t>, Callback<bool> response) override { return answer("ExtractSoulStone", std::move(response)); }
    Task<> HeroMix(int, std::vector<int64_t>, Callback<Shared<CharacterInformation>> response) override { return answer("HeroMix", std::move(response)); }
    Task<> GetCostumeInformation() override { return answer("GetCostumeInformation"); }
    Task<> RequestChangeCostumeState(int64_t, CostumeState) override { return answer("RequestChangeCostumeState"); }
    Task<> RequestEquipCostume(int64_t, int) override { return answer("RequestEquipCostume"); }
    Task<> GetUserGemInformation() override { return answer("GetUserGemInformation"); }
    Task<> GetItems() override { return answer("GetItems"); }
    Task<> SellItem(std::vector<int64_t>) override { return answer("SellItem"); }
    Task<> EquipItemTo(int64_t, int64_t, int) override { return answer("EquipItemTo"); }
    Task<> UnequipItem(int64_t) override { return answer("UnequipItem"); }
    Task<> FusionItem(int64_t, std::vector<int64_t>) override { return answer("FusionItem"); }
    Task<> LockItem(int64_t, bool) override { return answer("LockItem"); }
    Task<> ChangeItemOption(int64_t, bool, bool, bool, bool) override { return answer("ChangeItemOption"); }
    Task<> GetRunes() override { return answer("GetRunes"); }
    Task<> SellRune(std::vector<int64_t>) override { return answer("SellRune"); }
    Task<> OpenRuneSlot(int64_t, int, Callback<bool> onResponse) override { return answer("OpenRuneSlot", std::move(onResponse)); }
    Task<> EquipRuneTo(int64_t, int64_t, int) override { return answer("EquipRuneTo"); }
    Task<> UnequipRune(int64_t) override { return answer("UnequipRune"); }
    Task<> EnhanceRune(int64_t, std::vector<int64_t>) override { return answer("EnhanceRune"); }
    Task<> RandomPromoteRune(int64_t, int64_t, Callback<Shared<RuneInformation>> onResponse) override { return answer("RandomPromoteRune", std::move(onResponse)); }
    Task<> FixedPromoteRune(int64_t, int64_t, Callback<Shared<RuneInformation>> onResponse) override { return answer("FixedPromoteRune", std::move(onResponse)); }
    Task<> LockRune(int64_t, bool) override { return answer("LockRune"); }
    Task<> RefineGem(GEM_TYPE, int, bool, Callback<bool> response) override { return answer("RefineGem", std::move(response)); }
    Task<> RefineRainbowGem(Callback<bool> response) override { return answer("RefineRainbowGem", std::move(response)); }
    Task<> GetGrinderInformation() override { return answer("GetGrinderInformation"); }
    Task<> GrindingItem(int64_t, int64_t) override { return answer("GrindingItem"); }
    Task<> ItemGrinderReset(int64_t) override { return answer("ItemGrinderReset"); }
    Task<> SellGrinder(std::vector<int64_t>) override { return answer("SellGrinder"); }
    Task<> GetFavoriteHeroes() override { return answer("GetFavoriteHeroes"); }
    Task<> EditFavoriteHeroes(int, std::vector<int64_t>, Callback<bool> response) override { return answer("EditFavoriteHeroes", std::move(response)); }
    Task<> UnlockFavoriteSlot(int, Callback<bool> response) override { return answer("UnlockFavoriteSlot", std::move(response)); }
    Task<> GetPartyInfo() override { return answer("GetPartyInfo"); }
    Task<> GetTargetPartyInfo(PARTY_TYPE, int64_t, int, Callback<ListOf<Party>, ById<CharacterInformation>> onResponse) override { return answer("GetTargetPartyInfo", std::move(onResponse)); }
    Task<> SetParty(PARTY_TYPE, int, Shared<Party>) override { return answer("SetParty"); }
    Task<> BuyResource(PRODUCT_TYPE, Callback<bool> responseSuccess, std::string) override { return answer("BuyResource", std::move(responseSuccess)); }
    Task<> GetUserSummonResourceInformation() override { return answer("GetUserSummonResourceInformation"); }
    Task<> BuySlots(SLOT_TYPE, Callback<bool> responseSuccess) override { return answer("BuySlots", std::move(responseSuccess)); }
    Task<> SummonHero(SUMMON_TYPE, int, Callback<ListOf<CharacterInformation>, ListOf<NewItemInformation>, Shared<std::vector<int>>, Shared<std::vector<int>>> response, bool) override { return answer("SummonHero", std::move(response)); }
    Task<> GetHeroSoulStoneInfos() override { return answer("GetHeroSoulStoneInfos"); }
    Task<> SummonItem(SUMMON_TYPE, Callback<Shared<NewItemInformation>> response) override { return answer("SummonItem", std::move(response)); }
    Task<> GetShopPackageList(Callback<DateTime, ListOf<ShopItemInformation>> response) override { return answer("GetShopPackageList", std::move(response)); }
    Task<> BuyShopItem(int) override { return answer("BuyShopItem"); }
    Task<> RefreshShopItems(Callback<DateTime, ListOf<ShopItemInformation>> response) override { return answer("RefreshShopItems", std::move(response)); }
    Task<> ShopUnlockSlot(Callback<Shared<ShopItemInformation>> response) override { return answer("ShopUnlockSlot", std::move(response)); }
    Task<> MileageGoodGet(Callback<bool> response) override { return answer("MileageGoodGet", std::move(response)); }
    Task<> GetLimitedGoodsInfo() override { return answer("GetLimitedGoodsInfo"); }
    Task<> GetDailyBonusInfo(PRODUCT_TYPE, Callback<bool, int> response) override { return answer("GetDailyBonusInfo", std::move(response)); }
    Task<> GetQuestInfo() override { return answer("GetQuestInfo"); }
    Task<> GetQuestReward(int64_t, Callback<Shared<RewardInformation>> response) override { return answer("GetQuestReward", std::move(response)); }
    Task<> GetChapterRewardInfo() override { return answer("GetChapterRewardInfo"); }
    Task<> GetChapterReward(int64_t, Callback<Shared<RewardInformation>> response) override { return answer("GetChapterReward", std::move(response)); }
    Task<> GetAttendenceInfo() override { return answer("GetAttendenceInfo"); }
    Task<> GetHotTimeEvents(Callback<bool> response) override { return answer("GetHotTimeEvents", std::move(response)); }
    Task<> GetUserInfo(int64_t, Callback<Shared<FriendInformation>, ById<CharacterInformation>, Shared<Party>> response) override { return answer("GetUserInfo", std::move(response)); }
    Task<> GetUserParty(int64_t, PARTY_TYPE, int, Callback<Shared<Party>, ById<CharacterInformation>> response) override { return answer("GetUserParty", std::move(response)); }
    Task<> GetRecommendFriendList(Callback<ListOf<FriendInformation>> responseSuccess) override { return answer("GetRecommendFriendList", std::move(responseSuccess)); }
    Task<> GetGameFriendList() override { return answer("GetGameFriendList"); }
    Task<> RequestAddFriend(int64_t, Callback<bool> response) override { return answer("RequestAddFriend", std::move(response)); }
    Task<> GetAddAwaitingList(Callback<ListOf<FriendInformation>> response) override { return answer("GetAddAwaitingList", std::move(response)); }
    Task<> GetRequestAddFriendList(Callback<ListOf<FriendInformation>> response) override { return answer("GetRequestAddFriendList", std::move(response)); }
    Task<> AnswerToFriendAddRequest(bool, int64_t, Callback<bool, std::string> response) override { return answer("AnswerToFriendAddRequest", std::move(response)); }
    Task<> CancelAddRequest(int64_t) override { return answer("CancelAddRequest"); }
    Task<> DeleteFriend(int64_t, Callback<bool> response) override { return answer("DeleteFriend", std::move(response)); }
    Task<> SendFriendshipMailTo(int64_t, Callback<bool> response) override { return answer("SendFriendshipMailTo", std::move(response)); }
    Task<> SendFriendshipMailsToAll(Callback<Shared<std::vector<int64_t>>> response) override { return answer("SendFriendshipMailsToAll", std::move(response)); }
    Task<> GetFriendPartyInformation(int64_t, Callback<ById<CharacterInformation>, ById<NewItemInformation>, ById<RuneInformation>, Shared<PartyInformation>> response) override { return answer("GetFriendPartyInformation", std::move(response)); }
    Task<> UseFriendLeader(int64_t, Callback<bool> response) override { return answer("UseFriendLeader", std::move(response)); }
    Task<> SearchFriend(std::string, Callback<Shared<FriendInformation>> response) override { return answer("SearchFriend", std::move(response)); }
    Task<> GetFriendLeaderInfo(int64_t, Callback<Shared<CharacterInformation>, ById<NewItemInformation>, ById<RuneInformation>> response) override { return answer("GetFriendLeaderInfo", std::move(response)); }
    Task<> UpdateMailInfo() override { return answer("UpdateMailInfo"); }
    Task<> ReadMail(int64_t) override { return answer("ReadMail"); }
    Task<> GetMailReward(int64_t, Callback<Shared<RewardInformation>> rewardInfo, std::optional<std::vector<std::string>>) override { return answer("GetMailReward", std::move(rewardInfo)); }
    Task<> GetMailRewards(std::vector<int64_t>, Callback<Shared<RewardInformation>> rewardInfo) override { return answer("GetMailRewards", std::move(rewardInfo)); }
    Task<> GetFriendshipMailsToAll(Callback<bool, Shared<std::vector<int64_t>>, Shared<RewardInformation>> rewardInfo) override { return answer("GetFriendshipMailsToAll", std::move(rewardInfo)); }
    Task<> DeleteMail(int64_t) override { return answer("DeleteMail"); }
    Task<> GetUserForumData(int64_t, int, int, Callback<ListOf<UserForumData>, Shared<UserForumInformation>> response) override { return answer("GetUserForumData", std::move(response)); }
    Task<> VoteUserForumPoint(int64_t, int, Callback<int, int> onResponse) override { return answer("VoteUserForumPoint", std::move(onResponse)); }
    Task<> WriteUserForumData(int64_t, std::string) override { return answer("WriteUserForumData"); }
    Task<> DeleteUserForumData(int64_t, int64_t) override { return answer("DeleteUserForumData"); }
    Task<> LikeUserForumData(int64_t, int64_t, bool, Callback<bool, int, int> response) override { return answer("LikeUserForumData", std::move(response)); }
    Task<> InviteKakaoFriend(std::string, Callback<Shared<InviteInfo>> onSuccess) override { return answer("InviteKakaoFriend", std::move(onSuccess)); }
    Task<> GetInviteInfo(Callback<Shared<InviteInfo>> onSuccess) override { return answer("GetInviteInfo", std::move(onSuccess)); }
    Task<> OpenInviteReward(Callback<Shared<InviteInfo>> onSuccess) override { return answer("OpenInviteReward", std::move(onSuccess)); }
    Task<> GetFriendByKIDs(std::vector<std::string>, Callback<ListOf<FriendInformation>> response) override { return answer("GetFriendByKIDs", std::move(response)); }
    Task<> GetArenaDefenceParty(Callback<Shared<Party>> response) override { return answer("GetArenaDefenceParty", std::move(response)); }
    Task<> SetArenaDefenceParty(Shared<Party>) override { return answer("SetArenaDefenceParty"); }
    Task<> GetArenaInfo(Callback<bool> response_perfectrefresh, bool) override { return answer("GetArenaInfo", std::move(response_perfectrefresh)); }
    Task<> GetArenaOpponentPartyInfo(int64_t, Callback<Shared<Party>, ById<CharacterInformation>> response) override { return answer("GetArenaOpponentPartyInfo", std::move(response)); }
    Task<> GetArenaReplayData(bool, int64_t, Callback<std::optional<std::string>> response) override { return answer("GetArenaReplayData", std::move(response)); }
    Task<> EnterArena(int64_t, int, bool, int64_t, Callback<bool> response) override { return answer("EnterArena", std::move(response)); }
    Task<> LeaveArena(int, Callback<Shared<RewardInformation>, Shared<ArenaResultInfomation>> response, Shared<UserPlayData>, std::string) override { return answer("LeaveArena", std::move(response)); }
    Task<> GetArenaReward(Callback<Shared<ArenaInfomation>, Shared<RewardInformation>> response) override { return answer("GetArenaReward", std::move(response)); }
    Task<> RefreshArenaOpponents() override { return answer("RefreshArenaOpponents"); }
    Task<> GetArenaUserRank(ARENA_RANK_TYPE, int, Callback<ListOf<ArenaOpponentInformation>> response) override { return answer("GetArenaUserRank", std::move(response)); }
    Task<> GetArenaDefenceList(Callback<ListOf<ArenaOpponentInformation>> response) override { return answer("GetArenaDefenceList", std::move(response)); }
    Task<> GetHallOfHonor(HALL_OF_HONOR_MODE, int, int, Callback<ListOf<HallOfHonorInformation>, int> response) override { return answer("GetHallOfHonor", std::move(response)); }
    Task<> GetWorldBossInfo(Callback<bool, Shared<WorldBossInfo>> response) override { return answer("GetWorldBossInfo", std::move(response)); }
    Task<> EnterWorldBoss(int, std::vector<Shared<Party>>, Callback<bool, std::string> onResponse) override { return answer("EnterWorldBoss", std::move(onResponse)); }
    Task<> GetWorldBossScore(int, Callback<bool, Shared<OrderedMap<int64_t, int64_t>>> response) override { return answer("GetWorldBossScore", std::move(response)); }
    Task<> LeaveWorldBoss(DungeonLeaveReason, Shared<UserPlayData>, int) override { return answer("LeaveWorldBoss"); }
    Task<> GetWorldBossReward(int, Callback<bool, int64_t, double, int64_t> response) override { return answer("GetWorldBossReward", std::move(response)); }
    Task<> GetWorldBossRankList(int, std::string, int, Callback<Shared<WorldBossRankInfo>, ListOf<WorldBossRankInfo>> response) override { return answer("GetWorldBossRankList", std::move(response)); }
    Task<> EnterCheckWorldBoss(int, Callback<bool, std::string> onResponse) override { return answer("EnterCheckWorldBoss", std::move(onResponse)); }
    Task<> GetWorldBossPartyInfo(int, int64_t, bool, Callback<ListOf<Party>, ById<CharacterInformation>> onResponse) override { return answer("GetWorldBossPartyInfo", std::move(onResponse)); }
    Task<> GetGuildForumData(int, int, Callback<ListOf<UserForumData>, Shared<UserForumInformation>> response) override { return answer("GetGuildForumData", std::move(response)); }
    Task<> WriteGuildForumData(std::string) override { return answer("WriteGuildForumData"); }
    Task<> DeleteGuildForumData(int64_t, int64_t) override { return answer("DeleteGuildForumData"); }
    Task<> LikeGuildForumData(int64_t, bool) override { return answer("LikeGuildForumData"); }
    Task<> BuyGuildShopGoods(PRODUCT_TYPE, Callback<bool> response) override { return answer("BuyGuildShopGoods", std::move(response)); }
    Task<> GetGuildPointInfo(Callback<bool, int, int> response) override { return answer("GetGuildPointInfo", std::move(response)); }
    Task<> GetGuildRecommentList(bool, Callback<ListOf<GuildInfo>> onResponse) override { return answer("GetGuildRecommentList", std::move(onResponse)); }
    Task<> GetGuildSearch(std::string, Callback<Shared<GuildInfo>> onResponse) override { return answer("GetGuildSearch", std::move(onResponse)); }
    Task<> GetGuildAwaitingList(Callback<ListOf<GuildInfo>> onResponse) override { return answer("GetGuildAwaitingList", std::move(onResponse)); }
    Task<> RequestGuildJoin(int64_t, Callback<bool> onDirectJoined) override { return answer("RequestGuildJoin", std::move(onDirectJoined)); }
    Task<> CancelGuildJoin(int64_t) override { return answer("CancelGuildJoin"); }
    Task<> GetGuildInfo(int64_t, Callback<Shared<GuildInfo>> onResponse) override { return answer("GetGuildInfo", std::move(onResponse)); }
    Task<> CreateGuild(std::string, bool, Callback<bool> onResponse) override { return answer("CreateGuild", std::move(onResponse)); }
    Task<> UpdateGuildInfo(std::string, std::string) override { return answer("UpdateGuildInfo"); }
    Task<> RequestGuildCheck(Callback<bool> onResponse) override { return answer("RequestGuildCheck", std::move(onResponse)); }
    Task<> RequestGuildCheckReward(Callback<int> onRewardGrade) override { return answer("RequestGuildCheckReward", std::move(onRewardGrade)); }
    Task<> RequestGuildRankInfo(Callback<ListOf<GuildInfo>> onResponse) override { return answer("RequestGuildRankInfo", std::move(onResponse)); }
    Task<> RequestGuildMark(int, Callback<bool> onResponse) override { return answer("RequestGuildMark", std::move(onResponse)); }
    Task<> RequestGuildLevelUp(Callback<bool> onResponse) override { return answer("RequestGuildLevelUp", std::move(onResponse)); }
    Task<> RequestGuildContributionRankReward(Callback<int, int, int> onResponse) override { return answer("RequestGuildContributionRankReward", std::move(onResponse)); }
    Task<> RequestGuildContributionReward(Callback<int> onResponse) override { return answer("RequestGuildContributionReward", std::move(onResponse)); }
    Task<> RequestGuildBuff(Callback<bool, int> onResponse) override { return answer("RequestGuildBuff", std::move(onResponse)); }
    Task<> RequestGuildContributionScore(WORLD_TYPE, int, int, DUNGEON_DIFFICULTY, bool, Callback<int> onResponse) override { return answer("RequestGuildContributionScore", std::move(onResponse)); }
    Task<> DeleteGuild(Callback<bool> onResponse) override { return answer("DeleteGuild", std::move(onResponse)); }
    Task<> ExileGuildMemeber(int64_t, Callback<bool> onResponse) override { return answer("ExileGuildMemeber", std::move(onResponse)); }
    Task<> ChangeGuildOwner(int64_t) override { return answer("ChangeGuildOwner"); }
    Task<> GetGuildMemberLeaderInfo(int64_t, Callback<Shared<CharacterInformation>, ById<NewItemInformation>, ById<RuneInformation>> response) override { return answer("GetGuildMemberLeaderInfo", std::move(response)); }
    Task<> AgreeGuildRequest(int64_t, int64_t, Callback<bool> onResponse) override { return answer("AgreeGuildRequest", std::move(onResponse)); }
    Task<> RejectGuildRequest(int64_t, int64_t) override { return answer("RejectGuildRequest"); }
    Task<> WithdrawalGuild() override { return answer("WithdrawalGuild"); }
    Task<> GetGuildHistroy(Callback<ListOf<GuildHistory>> onResponse) override { return answer("GetGuildHistroy", std::move(onResponse)); }
    Task<> SetGuildJoinType(int64_t, bool, Callback<bool> response) override { return answer("SetGuildJoinType", std::move(response)); }
    Task<> RequestGuildRaidReward(Callback<int> OnResponse) override { return answer("RequestGuildRaidReward", std::move(OnResponse)); }
    Task<> GetGuildRaidInfo(int64_t, Callback<Shared<GuildRaidInfo>> OnResponse, bool) override { return answer("GetGuildRaidInfo", std::move(OnResponse)); }
    Task<> EnterGuildRaid(Shared<Party>, Shared<GuildMemberInformation>, Callback<bool, std::string> onResponse) override { return answer("EnterGuildRaid", std::move(onResponse)); }
    Task<> EnterGuildRaidCheck(Shared<Party>, Shared<GuildMemberInformation>, Callback<bool, std::string> onResponse) override { return answer("EnterGuildRaidCheck", std::move(onResponse)); }
    Task<> ClearGuildRaidZone(Callback<bool> onResponse, Shared<UserPlayData>) override { return answer("ClearGuildRaidZone", std::move(onResponse)); }
    Task<> LeaveGuildRaid(DungeonLeaveReason, Shared<UserPlayData>) override { return answer("LeaveGuildRaid"); }
    Task<> SetGuildRaidDungeon(int, Callback<bool> onReserved) override { return answer("SetGuildRaidDungeon", std::move(onReserved)); }
    Task<> GetGuildWarBattleInfo(int, Callback<Shared<GuildWarSituation>> onResponse) override { return answer("GetGuildWarBattleInfo", std::move(onResponse)); }
    Task<> GetGuildWarDefenceDeck(int64_t, int64_t, Callback<Shared<Party>, ById<CharacterInformation>> onResponse1, Callback<Shared<Party>, ById<CharacterInformation>> onResponse2) override { return answer("GetGuildWarDefenceDeck", std::move(onResponse1)); }
    Task<> GetGuildWarBannedHeroesInfo(Callback<Shared<std::vector<int>>> onResponse) override { return answer("GetGuildWarBannedHeroesInfo", std::move(onResponse)); }
    Task<> GetGuildWarInfo(Callback<Shared<WarInfo>> onResponse) override { return answer("GetGuildWarInfo", std::move(onResponse)); }
    Task<> GetGuildWarDefenceParty(int, Callback<> onFailure) override { return answer("GetGuildWarDefenceParty", std::move(onFailure)); }
    Task<> SetGuildWarDefenceParty(Shared<Party>, int) override { return answer("SetGuildWarDefenceParty"); }
    Task<> GetGuildWarCurrentSeasonTotalRanking(Callback<Shared<TotalSeasonRankingInfo>> onResponse) override { return answer("GetGuildWarCurrentSeasonTotalRanking", std::move(onResponse)); }
    Task<> GetGuildWarPreviousSeasonTotalRanking(Callback<Shared<TotalSeasonRankingInfo>> onResponse) override { return answer("GetGuildWarPreviousSeasonTotalRanking", std::move(onResponse)); }
    Task<> GetGuildWarDefenceBattleRecords(int, Callback<Shared<GuildWarGuildDetailInfo>, ListOf<BattleRecordInfo>, ListOf<GuildWarInfo>> onResponse) override { return answer("GetGuildWarDefenceBattleRecords", std::move(onResponse)); }
    Task<> GetGuildWarOffenceBattleRecords(int, Callback<Shared<GuildWarGuildDetailInfo>, ListOf<BattleRecordInfo>, ListOf<GuildWarInfo>> onResponse) override { return answer("GetGuildWarOffenceBattleRecords", std::move(onResponse)); }
    Task<> GetGuildWarBattleReplayData(int64_t, Callback<std::optional<std::string>> onResponse) override { return answer("GetGuildWarBattleReplayData", std::move(onResponse)); }
    Task<> GetGuildWarJoinIn(Callback<bool> onResponse) override { return answer("GetGuildWarJoinIn", std::move(onResponse)); }
    Task<> SetGuildWarJoinIn(bool) override { return answer("SetGuildWarJoinIn"); }
    Task<> EnterGuildWarBattle(int64_t, int, Shared<Party>, Callback<bool> onResponse) override { return answer("EnterGuildWarBattle", std::move(onResponse)); }
    Task<> EnterCheckGuildWarBattle(int64_t, int, Shared<Party>, Callback<bool> onResponse) override { return answer("EnterCheckGuildWarBattle", std::move(onResponse)); }
    Task<> LeaveGuildWarBattle(int, Callback<Shared<RewardInformation>, Shared<BattleResultInformation>> response, Shared<UserPlayData>, std::string) override { return answer("LeaveGuildWarBattle", std::move(response)); }
    Task<> WriteEvent(std::string, std::string) override { return answer("WriteEvent"); }
    Task<> SendClientLog(std::string) override { return answer("SendClientLog"); }
    Task<> TestSetup(std::string, std::string, std::string, std::string, std::string, Callback<bool> responseSuccess) override { return answer("TestSetup", std::move(responseSuccess)); }
    Task<> TestGetHero(int, Callback<bool> responseSuccess) override { return answer("TestGetHero", std::move(responseSuccess)); }
    Task<> Cheat(std::string, std::vector<std::string>) override { return answer("Cheat"); }
    Task<> GetTableDatas(Callback<Shared<OrderedMap<std::string, std::string>>> response) override { return answer("GetTableDatas", std::move(response)); }
    // clang-format on
};

} // namespace game
