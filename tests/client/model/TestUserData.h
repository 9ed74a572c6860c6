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
#include "client/records/CharacterInformation.h"
#include "client/records/GuildInfo.h"
#include "client/records/GuildWarRecords.h"
#include "client/records/LobbyRecords.h"
#include "client/records/Party.h"
#include "client/records/ShopRecords.h"
#include "client/records/SocialRecords.h"
#include "client/records/UserInfo.h"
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
    Request<Values...> answer(std::string request, Callback<Values...> response) {
        asked.push_back(request);
        co_await nextFrame();
        if (changes.contains(request)) changes[request]();
        if (auto values = told.find(request); values != told.end())
            std::apply(response, std::any_cast<std::tuple<Values...>>(values->second));
    }
    Request<> answer(std::string request) { return answer(std::move(request), Callback<>()); }

    std::map<std::string, std::any> told;

public:
    // clang-format off
    Request<bool> CheckVersion(Callback<bool> responseNeedUpdate) override { return answer("CheckVersion", std::move(responseNeedUpdate)); }
    Request<bool> Login(std::string, bool, std::string, Callback<bool> responseSuccess) override { return answer("Login", std::move(responseSuccess)); }
    Request<ListOf<NoticeInformation>> RequestNotice(Callback<ListOf<NoticeInformation>> response) override { return answer("RequestNotice", std::move(response)); }
    Request<bool> SetNickname(std::string, Callback<bool> responseSuccesss) override { return answer("SetNickname", std::move(responseSuccesss)); }
    Request<bool> SetPlayerLeader(int64_t, Callback<bool> responseSuccess) override { return answer("SetPlayerLeader", std::move(responseSuccess)); }
    Request<bool> BuyNickNameChange(std::string, Callback<bool> responseSuccess) override { return answer("BuyNickNameChange", std::move(responseSuccess)); }
    Request<> UpdateInfo() override { return answer("UpdateInfo"); }
    Request<bool> Unregister(Callback<bool> responseSuccess) override { return answer("Unregister", std::move(responseSuccess)); }
    Request<> UpdateServerLockInfo() override { return answer("UpdateServerLockInfo"); }
    Request<> SetTutorialValue(TUTORIAL_TYPE, int) override { return answer("SetTutorialValue"); }
    Request<> GetTutorialValues() override { return answer("GetTutorialValues"); }
    Request<> GetLobbyNewInfo() override { return answer("GetLobbyNewInfo"); }
    Request<> GetDungeonOpenInfo(WORLD_TYPE) override { return answer("GetDungeonOpenInfo"); }
    Request<> GetWorldInfo(WORLD_TYPE) override { return answer("GetWorldInfo"); }
    Request<> GetWorldBuffInfo() override { return answer("GetWorldBuffInfo"); }
    Request<bool, bool> DungeonEnter(WORLD_TYPE, int, int, Shared<Party>, DUNGEON_DIFFICULTY, bool, Callback<bool, bool> responseSuccess) override { return answer("DungeonEnter", std::move(responseSuccess)); }
    Request<Shared<DungeonFinishInfo>> DungeonLeave(DungeonLeaveReason, Shared<UserPlayData>, Callback<Shared<DungeonFinishInfo>> responseSuccess) override { return answer("DungeonLeave", std::move(responseSuccess)); }
    Request<bool> DungeonRevive(Callback<bool> response) override { return answer("DungeonRevive", std::move(response)); }
    Request<Shared<OrderedMap<int, DateTime>>> GetUnlockedPropDungeonInfo(Callback<Shared<OrderedMap<int, DateTime>>> response) override { return answer("GetUnlockedPropDungeonInfo", std::move(response)); }
    Request<bool> UnlockPropDungeon(int, Callback<bool> response) override { return answer("UnlockPropDungeon", std::move(response)); }
    Request<bool, ListOf<DungeonRankInfo>> GetDungeonRankInfo(DUNGEON_RANK_MODE, WORLD_TYPE, int, int, DUNGEON_DIFFICULTY, Callback<bool, ListOf<DungeonRankInfo>> responseSuccess) override { return answer("GetDungeonRankInfo", std::move(responseSuccess)); }
    Request<ListOf<CharacterInformationScenario>> GetScenarioHeroInfo(WORLD_TYPE, int, int, DUNGEON_DIFFICULTY, Callback<ListOf<CharacterInformationScenario>> response) override { return answer("GetScenarioHeroInfo", std::move(response)); }
    Request<bool> UseScenarioHero(WORLD_TYPE, int, int, DUNGEON_DIFFICULTY, std::vector<int>, Callback<bool> response) override { return answer("UseScenarioHero", std::move(response)); }
    Request<Shared<TowerInfo>> GetTowerInfo(Callback<Shared<TowerInfo>> onResponse) override { return answer("GetTowerInfo", std::move(onResponse)); }
    Request<ListOf<TowerRankInfo>, int> GetTowerRank(int, int, int, TOWER_RANK_MODE, Callback<ListOf<TowerRankInfo>, int> onResponse) override { return answer("GetTowerRank", std::move(onResponse)); }
    Request<Shared<TowerMyInfo>> GetTowerMyInfo(Callback<Shared<TowerMyInfo>> onResponse) override { return answer("GetTowerMyInfo", std::move(onResponse)); }
    Request<ListOf<TowerHistoryInfo>> GetTowerHistory(int, int, Callback<ListOf<TowerHistoryInfo>> onResponse) override { return answer("GetTowerHistory", std::move(onResponse)); }
    Request<Shared<CulvertInfo>> GetCulvertInfo(Callback<Shared<CulvertInfo>> onResponse) override { return answer("GetCulvertInfo", std::move(onResponse)); }
    Request<bool> CulvertReset(Callback<bool> onResponse) override { return answer("CulvertReset", std::move(onResponse)); }
    Request<> SellHero(std::vector<int64_t>) override { return answer("SellHero"); }
    Request<bool> EnhanceHero(std::string, std::string, Callback<bool> enhanceSuccess) override { return answer("EnhanceHero", std::move(enhanceSuccess)); }
    Request<> GetCharacterInfo(std::optional<std::vector<int64_t>>) override { return answer("GetCharacterInfo"); }
    Request<bool> FusionHero(int64_t, std::vector<int64_t>, Callback<bool> response) override { return answer("FusionHero", std::move(response)); }
    Request<> PromoteHero(int64_t, std::vector<int64_t>) override { return answer("PromoteHero"); }
    Request<int64_t> AwakeHero(int64_t, Callback<int64_t> response) override { return answer("AwakeHero", std::move(response)); }
    Request<bool, Shared<CharacterInformation>> TranscendenceHero(int64_t, int64_t, Callback<bool, Shared<CharacterInformation>> response) override { return answer("TranscendenceHero", std::move(response)); }
    Request<> LockHero(int64_t, bool) override { return answer("LockHero"); }
    Request<bool> ExtractSoulStone(std::vector<int64_t>, Callback<bool> response) override { return answer("ExtractSoulStone", std::move(response)); }
    Request<Shared<CharacterInformation>> HeroMix(int, std::vector<int64_t>, Callback<Shared<CharacterInformation>> response) override { return answer("HeroMix", std::move(response)); }
    Request<> GetCostumeInformation() override { return answer("GetCostumeInformation"); }
    Request<> RequestChangeCostumeState(int64_t, CostumeState) override { return answer("RequestChangeCostumeState"); }
    Request<> RequestEquipCostume(int64_t, int) override { return answer("RequestEquipCostume"); }
    Request<> GetUserGemInformation() override { return answer("GetUserGemInformation"); }
    Request<> GetItems() override { return answer("GetItems"); }
    Request<> SellItem(std::vector<int64_t>) override { return answer("SellItem"); }
    Request<> EquipItemTo(int64_t, int64_t, int) override { return answer("EquipItemTo"); }
    Request<> UnequipItem(int64_t) override { return answer("UnequipItem"); }
    Request<> FusionItem(int64_t, std::vector<int64_t>) override { return answer("FusionItem"); }
    Request<> LockItem(int64_t, bool) override { return answer("LockItem"); }
    Request<> ChangeItemOption(int64_t, bool, bool, bool, bool) override { return answer("ChangeItemOption"); }
    Request<> GetRunes() override { return answer("GetRunes"); }
    Request<> SellRune(std::vector<int64_t>) override { return answer("SellRune"); }
    Request<bool> OpenRuneSlot(int64_t, int, Callback<bool> onResponse) override { return answer("OpenRuneSlot", std::move(onResponse)); }
    Request<> EquipRuneTo(int64_t, int64_t, int) override { return answer("EquipRuneTo"); }
    Request<> UnequipRune(int64_t) override { return answer("UnequipRune"); }
    Request<> EnhanceRune(int64_t, std::vector<int64_t>) override { return answer("EnhanceRune"); }
    Request<Shared<RuneInformation>> RandomPromoteRune(int64_t, int64_t, Callback<Shared<RuneInformation>> onResponse) override { return answer("RandomPromoteRune", std::move(onResponse)); }
    Request<Shared<RuneInformation>> FixedPromoteRune(int64_t, int64_t, Callback<Shared<RuneInformation>> onResponse) override { return answer("FixedPromoteRune", std::move(onResponse)); }
    Request<> LockRune(int64_t, bool) override { return answer("LockRune"); }
    Request<bool> RefineGem(GEM_TYPE, int, bool, Callback<bool> response) override { return answer("RefineGem", std::move(response)); }
    Request<bool> RefineRainbowGem(Callback<bool> response) override { return answer("RefineRainbowGem", std::move(response)); }
    Request<> GetGrinderInformation() override { return answer("GetGrinderInformation"); }
    Request<> GrindingItem(int64_t, int64_t) override { return answer("GrindingItem"); }
    Request<> ItemGrinderReset(int64_t) override { return answer("ItemGrinderReset"); }
    Request<> SellGrinder(std::vector<int64_t>) override { return answer("SellGrinder"); }
    Request<> GetFavoriteHeroes() override { return answer("GetFavoriteHeroes"); }
    Request<bool> EditFavoriteHeroes(int, std::vector<int64_t>, Callback<bool> response) override { return answer("EditFavoriteHeroes", std::move(response)); }
    Request<bool> UnlockFavoriteSlot(int, Callback<bool> response) override { return answer("UnlockFavoriteSlot", std::move(response)); }
    Request<> GetPartyInfo() override { return answer("GetPartyInfo"); }
    Request<ListOf<Party>, ById<CharacterInformation>> GetTargetPartyInfo(PARTY_TYPE, int64_t, int, Callback<ListOf<Party>, ById<CharacterInformation>> onResponse) override { return answer("GetTargetPartyInfo", std::move(onResponse)); }
    Request<> SetParty(PARTY_TYPE, int, Shared<Party>) override { return answer("SetParty"); }
    Request<bool> BuyResource(PRODUCT_TYPE, Callback<bool> responseSuccess, std::string) override { return answer("BuyResource", std::move(responseSuccess)); }
    Request<> GetUserSummonResourceInformation() override { return answer("GetUserSummonResourceInformation"); }
    Request<bool> BuySlots(SLOT_TYPE, Callback<bool> responseSuccess) override { return answer("BuySlots", std::move(responseSuccess)); }
    Request<ListOf<CharacterInformation>, ListOf<NewItemInformation>, Shared<std::vector<int>>, Shared<std::vector<int>>> SummonHero(SUMMON_TYPE, int, Callback<ListOf<CharacterInformation>, ListOf<NewItemInformation>, Shared<std::vector<int>>, Shared<std::vector<int>>> response, bool) override { return answer("SummonHero", std::move(response)); }
    Request<> GetHeroSoulStoneInfos() override { return answer("GetHeroSoulStoneInfos"); }
    Request<Shared<NewItemInformation>> SummonItem(SUMMON_TYPE, Callback<Shared<NewItemInformation>> response) override { return answer("SummonItem", std::move(response)); }
    Request<DateTime, ListOf<ShopItemInformation>> GetShopPackageList(Callback<DateTime, ListOf<ShopItemInformation>> response) override { return answer("GetShopPackageList", std::move(response)); }
    Request<> BuyShopItem(int) override { return answer("BuyShopItem"); }
    Request<DateTime, ListOf<ShopItemInformation>> RefreshShopItems(Callback<DateTime, ListOf<ShopItemInformation>> response) override { return answer("RefreshShopItems", std::move(response)); }
    Request<Shared<ShopItemInformation>> ShopUnlockSlot(Callback<Shared<ShopItemInformation>> response) override { return answer("ShopUnlockSlot", std::move(response)); }
    Request<bool> MileageGoodGet(Callback<bool> response) override { return answer("MileageGoodGet", std::move(response)); }
    Request<> GetLimitedGoodsInfo() override { return answer("GetLimitedGoodsInfo"); }
    Request<bool, int> GetDailyBonusInfo(PRODUCT_TYPE, Callback<bool, int> response) override { return answer("GetDailyBonusInfo", std::move(response)); }
    Request<> GetQuestInfo() override { return answer("GetQuestInfo"); }
    Request<Shared<RewardInformation>> GetQuestReward(int64_t, Callback<Shared<RewardInformation>> response) override { return answer("GetQuestReward", std::move(response)); }
    Request<> GetChapterRewardInfo() override { return answer("GetChapterRewardInfo"); }
    Request<Shared<RewardInformation>> GetChapterReward(int64_t, Callback<Shared<RewardInformation>> response) override { return answer("GetChapterReward", std::move(response)); }
    Request<> GetAttendenceInfo() override { return answer("GetAttendenceInfo"); }
    Request<bool> GetHotTimeEvents(Callback<bool> response) override { return answer("GetHotTimeEvents", std::move(response)); }
    Request<Shared<FriendInformation>, ById<CharacterInformation>, Shared<Party>> GetUserInfo(int64_t, Callback<Shared<FriendInformation>, ById<CharacterInformation>, Shared<Party>> response) override { return answer("GetUserInfo", std::move(response)); }
    Request<Shared<Party>, ById<CharacterInformation>> GetUserParty(int64_t, PARTY_TYPE, int, Callback<Shared<Party>, ById<CharacterInformation>> response) override { return answer("GetUserParty", std::move(response)); }
    Request<ListOf<FriendInformation>> GetRecommendFriendList(Callback<ListOf<FriendInformation>> responseSuccess) override { return answer("GetRecommendFriendList", std::move(responseSuccess)); }
    Request<> GetGameFriendList() override { return answer("GetGameFriendList"); }
    Request<bool> RequestAddFriend(int64_t, Callback<bool> response) override { return answer("RequestAddFriend", std::move(response)); }
    Request<ListOf<FriendInformation>> GetAddAwaitingList(Callback<ListOf<FriendInformation>> response) override { return answer("GetAddAwaitingList", std::move(response)); }
    Request<ListOf<FriendInformation>> GetRequestAddFriendList(Callback<ListOf<FriendInformation>> response) override { return answer("GetRequestAddFriendList", std::move(response)); }
    Request<bool, std::string> AnswerToFriendAddRequest(bool, int64_t, Callback<bool, std::string> response) override { return answer("AnswerToFriendAddRequest", std::move(response)); }
    Request<> CancelAddRequest(int64_t) override { return answer("CancelAddRequest"); }
    Request<bool> DeleteFriend(int64_t, Callback<bool> response) override { return answer("DeleteFriend", std::move(response)); }
    Request<bool> SendFriendshipMailTo(int64_t, Callback<bool> response) override { return answer("SendFriendshipMailTo", std::move(response)); }
    Request<Shared<std::vector<int64_t>>> SendFriendshipMailsToAll(Callback<Shared<std::vector<int64_t>>> response) override { return answer("SendFriendshipMailsToAll", std::move(response)); }
    Request<ById<CharacterInformation>, ById<NewItemInformation>, ById<RuneInformation>, Shared<PartyInformation>> GetFriendPartyInformation(int64_t, Callback<ById<CharacterInformation>, ById<NewItemInformation>, ById<RuneInformation>, Shared<PartyInformation>> response) override { return answer("GetFriendPartyInformation", std::move(response)); }
    Request<bool> UseFriendLeader(int64_t, Callback<bool> response) override { return answer("UseFriendLeader", std::move(response)); }
    Request<Shared<FriendInformation>> SearchFriend(std::string, Callback<Shared<FriendInformation>> response) override { return answer("SearchFriend", std::move(response)); }
    Request<Shared<CharacterInformation>, ById<NewItemInformation>, ById<RuneInformation>> GetFriendLeaderInfo(int64_t, Callback<Shared<CharacterInformation>, ById<NewItemInformation>, ById<RuneInformation>> response) override { return answer("GetFriendLeaderInfo", std::move(response)); }
    Request<> UpdateMailInfo() override { return answer("UpdateMailInfo"); }
    Request<> ReadMail(int64_t) override { return answer("ReadMail"); }
    Request<Shared<RewardInformation>> GetMailReward(int64_t, Callback<Shared<RewardInformation>> rewardInfo, std::optional<std::vector<std::string>>) override { return answer("GetMailReward", std::move(rewardInfo)); }
    Request<Shared<RewardInformation>> GetMailRewards(std::vector<int64_t>, Callback<Shared<RewardInformation>> rewardInfo) override { return answer("GetMailRewards", std::move(rewardInfo)); }
    Request<bool, Shared<std::vector<int64_t>>, Shared<RewardInformation>> GetFriendshipMailsToAll(Callback<bool, Shared<std::vector<int64_t>>, Shared<RewardInformation>> rewardInfo) override { return answer("GetFriendshipMailsToAll", std::move(rewardInfo)); }
    Request<> DeleteMail(int64_t) override { return answer("DeleteMail"); }
    Request<ListOf<UserForumData>, Shared<UserForumInformation>> GetUserForumData(int64_t, int, int, Callback<ListOf<UserForumData>, Shared<UserForumInformation>> response) override { return answer("GetUserForumData", std::move(response)); }
    Request<int, int> VoteUserForumPoint(int64_t, int, Callback<int, int> onResponse) override { return answer("VoteUserForumPoint", std::move(onResponse)); }
    Request<bool> WriteUserForumData(int64_t, std::string, Callback<bool> onResponse) override { return answer("WriteUserForumData", std::move(onResponse)); }
    Request<bool> DeleteUserForumData(int64_t, int64_t, Callback<bool> onResponse) override { return answer("DeleteUserForumData", std::move(onResponse)); }
    Request<bool, int, int> LikeUserForumData(int64_t, int64_t, bool, Callback<bool, int, int> response) override { return answer("LikeUserForumData", std::move(response)); }
    Request<Shared<InviteInfo>> InviteKakaoFriend(std::string, Callback<Shared<InviteInfo>> onSuccess) override { return answer("InviteKakaoFriend", std::move(onSuccess)); }
    Request<Shared<InviteInfo>> GetInviteInfo(Callback<Shared<InviteInfo>> onSuccess) override { return answer("GetInviteInfo", std::move(onSuccess)); }
    Request<Shared<InviteInfo>> OpenInviteReward(Callback<Shared<InviteInfo>> onSuccess) override { return answer("OpenInviteReward", std::move(onSuccess)); }
    Request<ListOf<FriendInformation>> GetFriendByKIDs(std::vector<std::string>, Callback<ListOf<FriendInformation>> response) override { return answer("GetFriendByKIDs", std::move(response)); }
    Request<Shared<Party>> GetArenaDefenceParty(Callback<Shared<Party>> response) override { return answer("GetArenaDefenceParty", std::move(response)); }
    Request<> SetArenaDefenceParty(Shared<Party>) override { return answer("SetArenaDefenceParty"); }
    Request<bool> GetArenaInfo(Callback<bool> response_perfectrefresh, bool) override { return answer("GetArenaInfo", std::move(response_perfectrefresh)); }
    Request<Shared<Party>, ById<CharacterInformation>> GetArenaOpponentPartyInfo(int64_t, Callback<Shared<Party>, ById<CharacterInformation>> response) override { return answer("GetArenaOpponentPartyInfo", std::move(response)); }
    Request<std::optional<std::string>> GetArenaReplayData(bool, int64_t, Callback<std::optional<std::string>> response) override { return answer("GetArenaReplayData", std::move(response)); }
    Request<bool> EnterArena(int64_t, int, bool, int64_t, Callback<bool> response) override { return answer("EnterArena", std::move(response)); }
    Request<Shared<RewardInformation>, Shared<ArenaResultInfomation>> LeaveArena(int, Callback<Shared<RewardInformation>, Shared<ArenaResultInfomation>> response, Shared<UserPlayData>, std::string) override { return answer("LeaveArena", std::move(response)); }
    Request<Shared<ArenaInfomation>, Shared<RewardInformation>> GetArenaReward(Callback<Shared<ArenaInfomation>, Shared<RewardInformation>> response) override { return answer("GetArenaReward", std::move(response)); }
    Request<> RefreshArenaOpponents() override { return answer("RefreshArenaOpponents"); }
    Request<ListOf<ArenaOpponentInformation>> GetArenaUserRank(ARENA_RANK_TYPE, int, Callback<ListOf<ArenaOpponentInformation>> response) override { return answer("GetArenaUserRank", std::move(response)); }
    Request<ListOf<ArenaOpponentInformation>> GetArenaDefenceList(Callback<ListOf<ArenaOpponentInformation>> response) override { return answer("GetArenaDefenceList", std::move(response)); }
    Request<ListOf<HallOfHonorInformation>, int> GetHallOfHonor(HALL_OF_HONOR_MODE, int, int, Callback<ListOf<HallOfHonorInformation>, int> response) override { return answer("GetHallOfHonor", std::move(response)); }
    Request<bool, Shared<WorldBossInfo>> GetWorldBossInfo(Callback<bool, Shared<WorldBossInfo>> response) override { return answer("GetWorldBossInfo", std::move(response)); }
    Request<bool, std::string> EnterWorldBoss(int, std::vector<Shared<Party>>, Callback<bool, std::string> onResponse) override { return answer("EnterWorldBoss", std::move(onResponse)); }
    Request<bool, Shared<OrderedMap<int64_t, int64_t>>> GetWorldBossScore(int, Callback<bool, Shared<OrderedMap<int64_t, int64_t>>> response) override { return answer("GetWorldBossScore", std::move(response)); }
    Request<> LeaveWorldBoss(DungeonLeaveReason, Shared<UserPlayData>, int) override { return answer("LeaveWorldBoss"); }
    Request<bool, int64_t, double, int64_t> GetWorldBossReward(int, Callback<bool, int64_t, double, int64_t> response) override { return answer("GetWorldBossReward", std::move(response)); }
    Request<Shared<WorldBossRankInfo>, ListOf<WorldBossRankInfo>> GetWorldBossRankList(int, std::string, int, Callback<Shared<WorldBossRankInfo>, ListOf<WorldBossRankInfo>> response) override { return answer("GetWorldBossRankList", std::move(response)); }
    Request<bool, std::string> EnterCheckWorldBoss(int, Callback<bool, std::string> onResponse) override { return answer("EnterCheckWorldBoss", std::move(onResponse)); }
    Request<ListOf<Party>, ById<CharacterInformation>> GetWorldBossPartyInfo(int, int64_t, bool, Callback<ListOf<Party>, ById<CharacterInformation>> onResponse) override { return answer("GetWorldBossPartyInfo", std::move(onResponse)); }
    Request<ListOf<UserForumData>, Shared<UserForumInformation>> GetGuildForumData(int, int, Callback<ListOf<UserForumData>, Shared<UserForumInformation>> response) override { return answer("GetGuildForumData", std::move(response)); }
    Request<bool> WriteGuildForumData(std::string, Callback<bool> onResponse) override { return answer("WriteGuildForumData", std::move(onResponse)); }
    Request<bool> DeleteGuildForumData(int64_t, int64_t, Callback<bool> onResponse) override { return answer("DeleteGuildForumData", std::move(onResponse)); }
    Request<bool> LikeGuildForumData(int64_t, bool, Callback<bool> onResponse) override { return answer("LikeGuildForumData", std::move(onResponse)); }
    Request<bool> BuyGuildShopGoods(PRODUCT_TYPE, Callback<bool> response) override { return answer("BuyGuildShopGoods", std::move(response)); }
    Request<bool, int, int> GetGuildPointInfo(Callback<bool, int, int> response) override { return answer("GetGuildPointInfo", std::move(response)); }
    Request<ListOf<GuildInfo>> GetGuildRecommentList(bool, Callback<ListOf<GuildInfo>> onResponse) override { return answer("GetGuildRecommentList", std::move(onResponse)); }
    Request<Shared<GuildInfo>> GetGuildSearch(std::string, Callback<Shared<GuildInfo>> onResponse) override { return answer("GetGuildSearch", std::move(onResponse)); }
    Request<ListOf<GuildInfo>> GetGuildAwaitingList(Callback<ListOf<GuildInfo>> onResponse) override { return answer("GetGuildAwaitingList", std::move(onResponse)); }
    Request<bool> RequestGuildJoin(int64_t, Callback<bool> onDirectJoined) override { return answer("RequestGuildJoin", std::move(onDirectJoined)); }
    Request<bool> CancelGuildJoin(int64_t, Callback<bool> onResponse) override { return answer("CancelGuildJoin", std::move(onResponse)); }
    Request<Shared<GuildInfo>> GetGuildInfo(int64_t, Callback<Shared<GuildInfo>> onResponse) override { return answer("GetGuildInfo", std::move(onResponse)); }
    Request<bool> CreateGuild(std::string, bool, Callback<bool> onResponse) override { return answer("CreateGuild", std::move(onResponse)); }
    Request<> UpdateGuildInfo(std::string, std::string) override { return answer("UpdateGuildInfo"); }
    Request<bool> RequestGuildCheck(Callback<bool> onResponse) override { return answer("RequestGuildCheck", std::move(onResponse)); }
    Request<int> RequestGuildCheckReward(Callback<int> onRewardGrade) override { return answer("RequestGuildCheckReward", std::move(onRewardGrade)); }
    Request<ListOf<GuildInfo>> RequestGuildRankInfo(Callback<ListOf<GuildInfo>> onResponse) override { return answer("RequestGuildRankInfo", std::move(onResponse)); }
    Request<bool> RequestGuildMark(int, Callback<bool> onResponse) override { return answer("RequestGuildMark", std::move(onResponse)); }
    Request<bool> RequestGuildLevelUp(Callback<bool> onResponse) override { return answer("RequestGuildLevelUp", std::move(onResponse)); }
    Request<int, int, int> RequestGuildContributionRankReward(Callback<int, int, int> onResponse) override { return answer("RequestGuildContributionRankReward", std::move(onResponse)); }
    Request<int> RequestGuildContributionReward(Callback<int> onResponse) override { return answer("RequestGuildContributionReward", std::move(onResponse)); }
    Request<bool, int> RequestGuildBuff(Callback<bool, int> onResponse) override { return answer("RequestGuildBuff", std::move(onResponse)); }
    Request<int> RequestGuildContributionScore(WORLD_TYPE, int, int, DUNGEON_DIFFICULTY, bool, Callback<int> onResponse) override { return answer("RequestGuildContributionScore", std::move(onResponse)); }
    Request<bool> DeleteGuild(Callback<bool> onResponse) override { return answer("DeleteGuild", std::move(onResponse)); }
    Request<bool> ExileGuildMemeber(int64_t, Callback<bool> onResponse) override { return answer("ExileGuildMemeber", std::move(onResponse)); }
    Request<> ChangeGuildOwner(int64_t) override { return answer("ChangeGuildOwner"); }
    Request<Shared<CharacterInformation>, ById<NewItemInformation>, ById<RuneInformation>> GetGuildMemberLeaderInfo(int64_t, Callback<Shared<CharacterInformation>, ById<NewItemInformation>, ById<RuneInformation>> response) override { return answer("GetGuildMemberLeaderInfo", std::move(response)); }
    Request<bool> AgreeGuildRequest(int64_t, int64_t, Callback<bool> onResponse) override { return answer("AgreeGuildRequest", std::move(onResponse)); }
    Request<> RejectGuildRequest(int64_t, int64_t) override { return answer("RejectGuildRequest"); }
    Request<> WithdrawalGuild() override { return answer("WithdrawalGuild"); }
    Request<ListOf<GuildHistory>> GetGuildHistroy(Callback<ListOf<GuildHistory>> onResponse) override { return answer("GetGuildHistroy", std::move(onResponse)); }
    Request<bool> SetGuildJoinType(int64_t, bool, Callback<bool> response) override { return answer("SetGuildJoinType", std::move(response)); }
    Request<int> RequestGuildRaidReward(Callback<int> OnResponse) override { return answer("RequestGuildRaidReward", std::move(OnResponse)); }
    Request<Shared<GuildRaidInfo>> GetGuildRaidInfo(int64_t, Callback<Shared<GuildRaidInfo>> OnResponse, bool) override { return answer("GetGuildRaidInfo", std::move(OnResponse)); }
    Request<bool, std::string> EnterGuildRaid(Shared<Party>, Shared<GuildMemberInformation>, Callback<bool, std::string> onResponse) override { return answer("EnterGuildRaid", std::move(onResponse)); }
    Request<bool, std::string> EnterGuildRaidCheck(Shared<Party>, Shared<GuildMemberInformation>, Callback<bool, std::string> onResponse) override { return answer("EnterGuildRaidCheck", std::move(onResponse)); }
    Request<bool> ClearGuildRaidZone(Callback<bool> onResponse, Shared<UserPlayData>) override { return answer("ClearGuildRaidZone", std::move(onResponse)); }
    Request<> LeaveGuildRaid(DungeonLeaveReason, Shared<UserPlayData>) override { return answer("LeaveGuildRaid"); }
    Request<bool> SetGuildRaidDungeon(int, Callback<bool> onReserved) override { return answer("SetGuildRaidDungeon", std::move(onReserved)); }
    Request<Shared<GuildWarSituation>> GetGuildWarBattleInfo(int, Callback<Shared<GuildWarSituation>> onResponse) override { return answer("GetGuildWarBattleInfo", std::move(onResponse)); }
    Request<Shared<Party>, ById<CharacterInformation>> GetGuildWarDefenceDeck(int64_t, int64_t, Callback<Shared<Party>, ById<CharacterInformation>> onResponse1, Callback<Shared<Party>, ById<CharacterInformation>> onResponse2) override { return answer("GetGuildWarDefenceDeck", std::move(onResponse1)); }
    Request<Shared<std::vector<int>>> GetGuildWarBannedHeroesInfo(Callback<Shared<std::vector<int>>> onResponse) override { return answer("GetGuildWarBannedHeroesInfo", std::move(onResponse)); }
    Request<Shared<WarInfo>> GetGuildWarInfo(Callback<Shared<WarInfo>> onResponse) override { return answer("GetGuildWarInfo", std::move(onResponse)); }
    Request<> GetGuildWarDefenceParty(int, Callback<> onFailure) override { return answer("GetGuildWarDefenceParty", std::move(onFailure)); }
    Request<> SetGuildWarDefenceParty(Shared<Party>, int) override { return answer("SetGuildWarDefenceParty"); }
    Request<Shared<TotalSeasonRankingInfo>> GetGuildWarCurrentSeasonTotalRanking(Callback<Shared<TotalSeasonRankingInfo>> onResponse) override { return answer("GetGuildWarCurrentSeasonTotalRanking", std::move(onResponse)); }
    Request<Shared<TotalSeasonRankingInfo>> GetGuildWarPreviousSeasonTotalRanking(Callback<Shared<TotalSeasonRankingInfo>> onResponse) override { return answer("GetGuildWarPreviousSeasonTotalRanking", std::move(onResponse)); }
    Request<Shared<GuildWarGuildDetailInfo>, ListOf<BattleRecordInfo>, ListOf<GuildWarInfo>> GetGuildWarDefenceBattleRecords(int, Callback<Shared<GuildWarGuildDetailInfo>, ListOf<BattleRecordInfo>, ListOf<GuildWarInfo>> onResponse) override { return answer("GetGuildWarDefenceBattleRecords", std::move(onResponse)); }
    Request<Shared<GuildWarGuildDetailInfo>, ListOf<BattleRecordInfo>, ListOf<GuildWarInfo>> GetGuildWarOffenceBattleRecords(int, Callback<Shared<GuildWarGuildDetailInfo>, ListOf<BattleRecordInfo>, ListOf<GuildWarInfo>> onResponse) override { return answer("GetGuildWarOffenceBattleRecords", std::move(onResponse)); }
    Request<std::optional<std::string>> GetGuildWarBattleReplayData(int64_t, Callback<std::optional<std::string>> onResponse) override { return answer("GetGuildWarBattleReplayData", std::move(onResponse)); }
    Request<bool> GetGuildWarJoinIn(Callback<bool> onResponse) override { return answer("GetGuildWarJoinIn", std::move(onResponse)); }
    Request<> SetGuildWarJoinIn(bool) override { return answer("SetGuildWarJoinIn"); }
    Request<bool> EnterGuildWarBattle(int64_t, int, Shared<Party>, Callback<bool> onResponse) override { return answer("EnterGuildWarBattle", std::move(onResponse)); }
    Request<bool> EnterCheckGuildWarBattle(int64_t, int, Shared<Party>, Callback<bool> onResponse) override { return answer("EnterCheckGuildWarBattle", std::move(onResponse)); }
    Request<Shared<RewardInformation>, Shared<BattleResultInformation>> LeaveGuildWarBattle(int, Callback<Shared<RewardInformation>, Shared<BattleResultInformation>> response, Shared<UserPlayData>, std::string) override { return answer("LeaveGuildWarBattle", std::move(response)); }
    Request<> WriteEvent(std::string, std::string) override { return answer("WriteEvent"); }
    Request<> SendClientLog(std::string) override { return answer("SendClientLog"); }
    Request<bool> TestSetup(std::string, std::string, std::string, std::string, std::string, Callback<bool> responseSuccess) override { return answer("TestSetup", std::move(responseSuccess)); }
    Request<bool> TestGetHero(int, Callback<bool> responseSuccess) override { return answer("TestGetHero", std::move(responseSuccess)); }
    Request<> Cheat(std::string, std::vector<std::string>) override { return answer("Cheat"); }
    Request<Shared<OrderedMap<std::string, std::string>>> GetTableDatas(Callback<Shared<OrderedMap<std::string, std::string>>> response) override { return answer("GetTableDatas", std::move(response)); }
    // clang-format on
};

} // namespace game
