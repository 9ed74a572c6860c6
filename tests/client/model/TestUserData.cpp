#include "tests/client/model/TestUserData.h"

namespace game {

template <class... Values>
Request<Values...> TestUserData::answer(std::string request, Callback<Values...> response) {
    asked.push_back(request);
    co_await nextFrame();
    if (changes.contains(request)) changes[request]();
    if (auto values = told.find(request); values != told.end())
        std::apply(response, std::any_cast<std::tuple<Values...>>(values->second));
}
Request<> TestUserData::answer(std::string request) { return answer(std::move(request), Callback<>()); }

// clang-format off
Request<bool> TestUserData::CheckVersion(Callback<bool> responseNeedUpdate) { return answer("CheckVersion", std::move(responseNeedUpdate)); }
Request<bool> TestUserData::Login(std::string, bool, std::string, Callback<bool> responseSuccess) { return answer("Login", std::move(responseSuccess)); }
Request<ListOf<NoticeInformation>> TestUserData::RequestNotice(Callback<ListOf<NoticeInformation>> response) { return answer("RequestNotice", std::move(response)); }
Request<bool> TestUserData::SetNickname(std::string, Callback<bool> responseSuccesss) { return answer("SetNickname", std::move(responseSuccesss)); }
Request<bool> TestUserData::SetPlayerLeader(int64_t, Callback<bool> responseSuccess) { return answer("SetPlayerLeader", std::move(responseSuccess)); }
Request<bool> TestUserData::BuyNickNameChange(std::string, Callback<bool> responseSuccess) { return answer("BuyNickNameChange", std::move(responseSuccess)); }
Request<> TestUserData::UpdateInfo() { return answer("UpdateInfo"); }
Request<bool> TestUserData::Unregister(Callback<bool> responseSuccess) { return answer("Unregister", std::move(responseSuccess)); }
Request<> TestUserData::UpdateServerLockInfo() { return answer("UpdateServerLockInfo"); }
Request<> TestUserData::SetTutorialValue(TUTORIAL_TYPE, int) { return answer("SetTutorialValue"); }
Request<> TestUserData::GetTutorialValues() { return answer("GetTutorialValues"); }
Request<> TestUserData::GetLobbyNewInfo() { return answer("GetLobbyNewInfo"); }
Request<> TestUserData::GetDungeonOpenInfo(WORLD_TYPE) { return answer("GetDungeonOpenInfo"); }
Request<> TestUserData::GetWorldInfo(WORLD_TYPE) { return answer("GetWorldInfo"); }
Request<> TestUserData::GetWorldBuffInfo() { return answer("GetWorldBuffInfo"); }
Request<bool, bool> TestUserData::DungeonEnter(WORLD_TYPE, int, int, Shared<Party>, DUNGEON_DIFFICULTY, bool, Callback<bool, bool> responseSuccess) { return answer("DungeonEnter", std::move(responseSuccess)); }
Request<Shared<DungeonFinishInfo>> TestUserData::DungeonLeave(DungeonLeaveReason, Shared<UserPlayData>, Callback<Shared<DungeonFinishInfo>> responseSuccess) { return answer("DungeonLeave", std::move(responseSuccess)); }
Request<bool> TestUserData::DungeonRevive(Callback<bool> response) { return answer("DungeonRevive", std::move(response)); }
Request<Shared<OrderedMap<int, DateTime>>> TestUserData::GetUnlockedPropDungeonInfo(Callback<Shared<OrderedMap<int, DateTime>>> response) { return answer("GetUnlockedPropDungeonInfo", std::move(response)); }
Request<bool> TestUserData::UnlockPropDungeon(int, Callback<bool> response) { return answer("UnlockPropDungeon", std::move(response)); }
Request<bool, ListOf<DungeonRankInfo>> TestUserData::GetDungeonRankInfo(DUNGEON_RANK_MODE, WORLD_TYPE, int, int, DUNGEON_DIFFICULTY, Callback<bool, ListOf<DungeonRankInfo>> responseSuccess) { return answer("GetDungeonRankInfo", std::move(responseSuccess)); }
Request<ListOf<CharacterInformationScenario>> TestUserData::GetScenarioHeroInfo(WORLD_TYPE, int, int, DUNGEON_DIFFICULTY, Callback<ListOf<CharacterInformationScenario>> response) { return answer("GetScenarioHeroInfo", std::move(response)); }
Request<bool> TestUserData::UseScenarioHero(WORLD_TYPE, int, int, DUNGEON_DIFFICULTY, std::vector<int>, Callback<bool> response) { return answer("UseScenarioHero", std::move(response)); }
Request<Shared<TowerInfo>> TestUserData::GetTowerInfo(Callback<Shared<TowerInfo>> onResponse) { return answer("GetTowerInfo", std::move(onResponse)); }
Request<ListOf<TowerRankInfo>, int> TestUserData::GetTowerRank(int, int, int, TOWER_RANK_MODE, Callback<ListOf<TowerRankInfo>, int> onResponse) { return answer("GetTowerRank", std::move(onResponse)); }
Request<Shared<TowerMyInfo>> TestUserData::GetTowerMyInfo(Callback<Shared<TowerMyInfo>> onResponse) { return answer("GetTowerMyInfo", std::move(onResponse)); }
Request<ListOf<TowerHistoryInfo>> TestUserData::GetTowerHistory(int, int, Callback<ListOf<TowerHistoryInfo>> onResponse) { return answer("GetTowerHistory", std::move(onResponse)); }
Request<Shared<CulvertInfo>> TestUserData::GetCulvertInfo(Callback<Shared<CulvertInfo>> onResponse) { return answer("GetCulvertInfo", std::move(onResponse)); }
Request<bool> TestUserData::CulvertReset(Callback<bool> onResponse) { return answer("CulvertReset", std::move(onResponse)); }
Request<> TestUserData::SellHero(std::vector<int64_t>) { return answer("SellHero"); }
Request<bool> TestUserData::EnhanceHero(std::string, std::string, Callback<bool> enhanceSuccess) { return answer("EnhanceHero", std::move(enhanceSuccess)); }
Request<> TestUserData::GetCharacterInfo(std::optional<std::vector<int64_t>>) { return answer("GetCharacterInfo"); }
Request<bool> TestUserData::FusionHero(int64_t, std::vector<int64_t>, Callback<bool> response) { return answer("FusionHero", std::move(response)); }
Request<> TestUserData::PromoteHero(int64_t, std::vector<int64_t>) { return answer("PromoteHero"); }
Request<int64_t> TestUserData::AwakeHero(int64_t, Callback<int64_t> response) { return answer("AwakeHero", std::move(response)); }
Request<bool, Shared<CharacterInformation>> TestUserData::TranscendenceHero(int64_t, int64_t, Callback<bool, Shared<CharacterInformation>> response) { return answer("TranscendenceHero", std::move(response)); }
Request<> TestUserData::LockHero(int64_t, bool) { return answer("LockHero"); }
Request<bool> TestUserData::ExtractSoulStone(std::vector<int64_t>, Callback<bool> response) { return answer("ExtractSoulStone", std::move(response)); }
Request<Shared<CharacterInformation>> TestUserData::HeroMix(int, std::vector<int64_t>, Callback<Shared<CharacterInformation>> response) { return answer("HeroMix", std::move(response)); }
Request<> TestUserData::GetCostumeInformation() { return answer("GetCostumeInformation"); }
Request<> TestUserData::RequestChangeCostumeState(int64_t, CostumeState) { return answer("RequestChangeCostumeState"); }
Request<> TestUserData::RequestEquipCostume(int64_t, int) { return answer("RequestEquipCostume"); }
Request<> TestUserData::GetUserGemInformation() { return answer("GetUserGemInformation"); }
Request<> TestUserData::GetItems() { return answer("GetItems"); }
Request<> TestUserData::SellItem(std::vector<int64_t>) { return answer("SellItem"); }
Request<> TestUserData::EquipItemTo(int64_t, int64_t, int) { return answer("EquipItemTo"); }
Request<> TestUserData::UnequipItem(int64_t) { return answer("UnequipItem"); }
Request<> TestUserData::FusionItem(int64_t, std::vector<int64_t>) { return answer("FusionItem"); }
Request<> TestUserData::LockItem(int64_t, bool) { return answer("LockItem"); }
Request<> TestUserData::ChangeItemOption(int64_t, bool, bool, bool, bool) { return answer("ChangeItemOption"); }
Request<> TestUserData::GetRunes() { return answer("GetRunes"); }
Request<> TestUserData::SellRune(std::vector<int64_t>) { return answer("SellRune"); }
Request<bool> TestUserData::OpenRuneSlot(int64_t, int, Callback<bool> onResponse) { return answer("OpenRuneSlot", std::move(onResponse)); }
Request<> TestUserData::EquipRuneTo(int64_t, int64_t, int) { return answer("EquipRuneTo"); }
Request<> TestUserData::UnequipRune(int64_t) { return answer("UnequipRune"); }
Request<> TestUserData::EnhanceRune(int64_t, std::vector<int64_t>) { return answer("EnhanceRune"); }
Request<Shared<RuneInformation>> TestUserData::RandomPromoteRune(int64_t, int64_t, Callback<Shared<RuneInformation>> onResponse) { return answer("RandomPromoteRune", std::move(onResponse)); }
Request<Shared<RuneInformation>> TestUserData::FixedPromoteRune(int64_t, int64_t, Callback<Shared<RuneInformation>> onResponse) { return answer("FixedPromoteRune", std::move(onResponse)); }
Request<> TestUserData::LockRune(int64_t, bool) { return answer("LockRune"); }
Request<bool> TestUserData::RefineGem(GEM_TYPE, int, bool, Callback<bool> response) { return answer("RefineGem", std::move(response)); }
Request<bool> TestUserData::RefineRainbowGem(Callback<bool> response) { return answer("RefineRainbowGem", std::move(response)); }
Request<> TestUserData::GetGrinderInformation() { return answer("GetGrinderInformation"); }
Request<> TestUserData::GrindingItem(int64_t, int64_t) { return answer("GrindingItem"); }
Request<> TestUserData::ItemGrinderReset(int64_t) { return answer("ItemGrinderReset"); }
Request<> TestUserData::SellGrinder(std::vector<int64_t>) { return answer("SellGrinder"); }
Request<> TestUserData::GetFavoriteHeroes() { return answer("GetFavoriteHeroes"); }
Request<bool> TestUserData::EditFavoriteHeroes(int, std::vector<int64_t>, Callback<bool> response) { return answer("EditFavoriteHeroes", std::move(response)); }
Request<bool> TestUserData::UnlockFavoriteSlot(int, Callback<bool> response) { return answer("UnlockFavoriteSlot", std::move(response)); }
Request<> TestUserData::GetPartyInfo() { return answer("GetPartyInfo"); }
Request<ListOf<Party>, ById<CharacterInformation>> TestUserData::GetTargetPartyInfo(PARTY_TYPE, int64_t, int, Callback<ListOf<Party>, ById<CharacterInformation>> onResponse) { return answer("GetTargetPartyInfo", std::move(onResponse)); }
Request<> TestUserData::SetParty(PARTY_TYPE, int, Shared<Party>) { return answer("SetParty"); }
Request<bool> TestUserData::BuyResource(PRODUCT_TYPE, Callback<bool> responseSuccess, std::string) { return answer("BuyResource", std::move(responseSuccess)); }
Request<> TestUserData::GetUserSummonResourceInformation() { return answer("GetUserSummonResourceInformation"); }
Request<bool> TestUserData::BuySlots(SLOT_TYPE, Callback<bool> responseSuccess) { return answer("BuySlots", std::move(responseSuccess)); }
Request<ListOf<CharacterInformation>, ListOf<NewItemInformation>, Shared<std::vector<int>>, Shared<std::vector<int>>> TestUserData::SummonHero(SUMMON_TYPE, int, Callback<ListOf<CharacterInformation>, ListOf<NewItemInformation>, Shared<std::vector<int>>, Shared<std::vector<int>>> response, bool) { return answer("SummonHero", std::move(response)); }
Request<> TestUserData::GetHeroSoulStoneInfos() { return answer("GetHeroSoulStoneInfos"); }
Request<Shared<NewItemInformation>> TestUserData::SummonItem(SUMMON_TYPE, Callback<Shared<NewItemInformation>> response) { return answer("SummonItem", std::move(response)); }
Request<DateTime, ListOf<ShopItemInformation>> TestUserData::GetShopPackageList(Callback<DateTime, ListOf<ShopItemInformation>> response) { return answer("GetShopPackageList", std::move(response)); }
Request<> TestUserData::BuyShopItem(int) { return answer("BuyShopItem"); }
Request<DateTime, ListOf<ShopItemInformation>> TestUserData::RefreshShopItems(Callback<DateTime, ListOf<ShopItemInformation>> response) { return answer("RefreshShopItems", std::move(response)); }
Request<Shared<ShopItemInformation>> TestUserData::ShopUnlockSlot(Callback<Shared<ShopItemInformation>> response) { return answer("ShopUnlockSlot", std::move(response)); }
Request<bool> TestUserData::MileageGoodGet(Callback<bool> response) { return answer("MileageGoodGet", std::move(response)); }
Request<> TestUserData::GetLimitedGoodsInfo() { return answer("GetLimitedGoodsInfo"); }
Request<bool, int> TestUserData::GetDailyBonusInfo(PRODUCT_TYPE, Callback<bool, int> response) { return answer("GetDailyBonusInfo", std::move(response)); }
Request<> TestUserData::GetQuestInfo() { return answer("GetQuestInfo"); }
Request<Shared<RewardInformation>> TestUserData::GetQuestReward(int64_t, Callback<Shared<RewardInformation>> response) { return answer("GetQuestReward", std::move(response)); }
Request<> TestUserData::GetChapterRewardInfo() { return answer("GetChapterRewardInfo"); }
Request<Shared<RewardInformation>> TestUserData::GetChapterReward(int64_t, Callback<Shared<RewardInformation>> response) { return answer("GetChapterReward", std::move(response)); }
Request<> TestUserData::GetAttendenceInfo() { return answer("GetAttendenceInfo"); }
Request<bool> TestUserData::GetHotTimeEvents(Callback<bool> response) { return answer("GetHotTimeEvents", std::move(response)); }
Request<Shared<FriendInformation>, ById<CharacterInformation>, Shared<Party>> TestUserData::GetUserInfo(int64_t, Callback<Shared<FriendInformation>, ById<CharacterInformation>, Shared<Party>> response) { return answer("GetUserInfo", std::move(response)); }
Request<Shared<Party>, ById<CharacterInformation>> TestUserData::GetUserParty(int64_t, PARTY_TYPE, int, Callback<Shared<Party>, ById<CharacterInformation>> response) { return answer("GetUserParty", std::move(response)); }
Request<ListOf<FriendInformation>> TestUserData::GetRecommendFriendList(Callback<ListOf<FriendInformation>> responseSuccess) { return answer("GetRecommendFriendList", std::move(responseSuccess)); }
Request<> TestUserData::GetGameFriendList() { return answer("GetGameFriendList"); }
Request<bool> TestUserData::RequestAddFriend(int64_t, Callback<bool> response) { return answer("RequestAddFriend", std::move(response)); }
Request<ListOf<FriendInformation>> TestUserData::GetAddAwaitingList(Callback<ListOf<FriendInformation>> response) { return answer("GetAddAwaitingList", std::move(response)); }
Request<ListOf<FriendInformation>> TestUserData::GetRequestAddFriendList(Callback<ListOf<FriendInformation>> response) { return answer("GetRequestAddFriendList", std::move(response)); }
Request<bool, std::string> TestUserData::AnswerToFriendAddRequest(bool, int64_t, Callback<bool, std::string> response) { return answer("AnswerToFriendAddRequest", std::move(response)); }
Request<> TestUserData::CancelAddRequest(int64_t) { return answer("CancelAddRequest"); }
Request<bool> TestUserData::DeleteFriend(int64_t, Callback<bool> response) { return answer("DeleteFriend", std::move(response)); }
Request<bool> TestUserData::SendFriendshipMailTo(int64_t, Callback<bool> response) { return answer("SendFriendshipMailTo", std::move(response)); }
Request<Shared<std::vector<int64_t>>> TestUserData::SendFriendshipMailsToAll(Callback<Shared<std::vector<int64_t>>> response) { return answer("SendFriendshipMailsToAll", std::move(response)); }
Request<ById<CharacterInformation>, ById<NewItemInformation>, ById<RuneInformation>, Shared<PartyInformation>> TestUserData::GetFriendPartyInformation(int64_t, Callback<ById<CharacterInformation>, ById<NewItemInformation>, ById<RuneInformation>, Shared<PartyInformation>> response) { return answer("GetFriendPartyInformation", std::move(response)); }
Request<bool> TestUserData::UseFriendLeader(int64_t, Callback<bool> response) { return answer("UseFriendLeader", std::move(response)); }
Request<Shared<FriendInformation>> TestUserData::SearchFriend(std::string, Callback<Shared<FriendInformation>> response) { return answer("SearchFriend", std::move(response)); }
Request<Shared<CharacterInformation>, ById<NewItemInformation>, ById<RuneInformation>> TestUserData::GetFriendLeaderInfo(int64_t, Callback<Shared<CharacterInformation>, ById<NewItemInformation>, ById<RuneInformation>> response) { return answer("GetFriendLeaderInfo", std::move(response)); }
Request<> TestUserData::UpdateMailInfo() { return answer("UpdateMailInfo"); }
Request<> TestUserData::ReadMail(int64_t) { return answer("ReadMail"); }
Request<Shared<RewardInformation>> TestUserData::GetMailReward(int64_t, Callback<Shared<RewardInformation>> rewardInfo, std::optional<std::vector<std::string>>) { return answer("GetMailReward", std::move(rewardInfo)); }
Request<Shared<RewardInformation>> TestUserData::GetMailRewards(std::vector<int64_t>, Callback<Shared<RewardInformation>> rewardInfo) { return answer("GetMailRewards", std::move(rewardInfo)); }
Request<bool, Shared<std::vector<int64_t>>, Shared<RewardInformation>> TestUserData::GetFriendshipMailsToAll(Callback<bool, Shared<std::vector<int64_t>>, Shared<RewardInformation>> rewardInfo) { return answer("GetFriendshipMailsToAll", std::move(rewardInfo)); }
Request<> TestUserData::DeleteMail(int64_t) { return answer("DeleteMail"); }
Request<ListOf<UserForumData>, Shared<UserForumInformation>> TestUserData::GetUserForumData(int64_t, int, int, Callback<ListOf<UserForumData>, Shared<UserForumInformation>> response) { return answer("GetUserForumData", std::move(response)); }
Request<int, int> TestUserData::VoteUserForumPoint(int64_t, int, Callback<int, int> onResponse) { return answer("VoteUserForumPoint", std::move(onResponse)); }
Request<bool> TestUserData::WriteUserForumData(int64_t, std::string, Callback<bool> onResponse) { return answer("WriteUserForumData", std::move(onResponse)); }
Request<bool> TestUserData::DeleteUserForumData(int64_t, int64_t, Callback<bool> onResponse) { return answer("DeleteUserForumData", std::move(onResponse)); }
Request<bool, int, int> TestUserData::LikeUserForumData(int64_t, int64_t, bool, Callback<bool, int, int> response) { return answer("LikeUserForumData", std::move(response)); }
Request<Shared<UserDataManager::InviteInfo>> TestUserData::InviteKakaoFriend(std::string, Callback<Shared<InviteInfo>> onSuccess) { return answer("InviteKakaoFriend", std::move(onSuccess)); }
Request<Shared<UserDataManager::InviteInfo>> TestUserData::GetInviteInfo(Callback<Shared<InviteInfo>> onSuccess) { return answer("GetInviteInfo", std::move(onSuccess)); }
Request<Shared<UserDataManager::InviteInfo>> TestUserData::OpenInviteReward(Callback<Shared<InviteInfo>> onSuccess) { return answer("OpenInviteReward", std::move(onSuccess)); }
Request<ListOf<FriendInformation>> TestUserData::GetFriendByKIDs(std::vector<std::string>, Callback<ListOf<FriendInformation>> response) { return answer("GetFriendByKIDs", std::move(response)); }
Request<Shared<Party>> TestUserData::GetArenaDefenceParty(Callback<Shared<Party>> response) { return answer("GetArenaDefenceParty", std::move(response)); }
Request<> TestUserData::SetArenaDefenceParty(Shared<Party>) { return answer("SetArenaDefenceParty"); }
Request<bool> TestUserData::GetArenaInfo(Callback<bool> response_perfectrefresh, bool) { return answer("GetArenaInfo", std::move(response_perfectrefresh)); }
Request<Shared<Party>, ById<CharacterInformation>> TestUserData::GetArenaOpponentPartyInfo(int64_t, Callback<Shared<Party>, ById<CharacterInformation>> response) { return answer("GetArenaOpponentPartyInfo", std::move(response)); }
Request<std::optional<std::string>> TestUserData::GetArenaReplayData(bool, int64_t, Callback<std::optional<std::string>> response) { return answer("GetArenaReplayData", std::move(response)); }
Request<bool> TestUserData::EnterArena(int64_t, int, bool, int64_t, Callback<bool> response) { return answer("EnterArena", std::move(response)); }
Request<Shared<RewardInformation>, Shared<ArenaResultInfomation>> TestUserData::LeaveArena(int, Callback<Shared<RewardInformation>, Shared<ArenaResultInfomation>> response, Shared<UserPlayData>, std::string) { return answer("LeaveArena", std::move(response)); }
Request<Shared<ArenaInfomation>, Shared<RewardInformation>> TestUserData::GetArenaReward(Callback<Shared<ArenaInfomation>, Shared<RewardInformation>> response) { return answer("GetArenaReward", std::move(response)); }
Request<> TestUserData::RefreshArenaOpponents() { return answer("RefreshArenaOpponents"); }
Request<ListOf<ArenaOpponentInformation>> TestUserData::GetArenaUserRank(ARENA_RANK_TYPE, int, Callback<ListOf<ArenaOpponentInformation>> response) { return answer("GetArenaUserRank", std::move(response)); }
Request<ListOf<ArenaOpponentInformation>> TestUserData::GetArenaDefenceList(Callback<ListOf<ArenaOpponentInformation>> response) { return answer("GetArenaDefenceList", std::move(response)); }
Request<ListOf<HallOfHonorInformation>, int> TestUserData::GetHallOfHonor(HALL_OF_HONOR_MODE, int, int, Callback<ListOf<HallOfHonorInformation>, int> response) { return answer("GetHallOfHonor", std::move(response)); }
Request<bool, Shared<WorldBossInfo>> TestUserData::GetWorldBossInfo(Callback<bool, Shared<WorldBossInfo>> response) { return answer("GetWorldBossInfo", std::move(response)); }
Request<bool, std::string> TestUserData::EnterWorldBoss(int, std::vector<Shared<Party>>, Callback<bool, std::string> onResponse) { return answer("EnterWorldBoss", std::move(onResponse)); }
Request<bool, Shared<OrderedMap<int64_t, int64_t>>> TestUserData::GetWorldBossScore(int, Callback<bool, Shared<OrderedMap<int64_t, int64_t>>> response) { return answer("GetWorldBossScore", std::move(response)); }
Request<> TestUserData::LeaveWorldBoss(DungeonLeaveReason, Shared<UserPlayData>, int) { return answer("LeaveWorldBoss"); }
Request<bool, int64_t, double, int64_t> TestUserData::GetWorldBossReward(int, Callback<bool, int64_t, double, int64_t> response) { return answer("GetWorldBossReward", std::move(response)); }
Request<Shared<WorldBossRankInfo>, ListOf<WorldBossRankInfo>> TestUserData::GetWorldBossRankList(int, std::string, int, Callback<Shared<WorldBossRankInfo>, ListOf<WorldBossRankInfo>> response) { return answer("GetWorldBossRankList", std::move(response)); }
Request<bool, std::string> TestUserData::EnterCheckWorldBoss(int, Callback<bool, std::string> onResponse) { return answer("EnterCheckWorldBoss", std::move(onResponse)); }
Request<ListOf<Party>, ById<CharacterInformation>> TestUserData::GetWorldBossPartyInfo(int, int64_t, bool, Callback<ListOf<Party>, ById<CharacterInformation>> onResponse) { return answer("GetWorldBossPartyInfo", std::move(onResponse)); }
Request<ListOf<UserForumData>, Shared<UserForumInformation>> TestUserData::GetGuildForumData(int, int, Callback<ListOf<UserForumData>, Shared<UserForumInformation>> response) { return answer("GetGuildForumData", std::move(response)); }
Request<bool> TestUserData::WriteGuildForumData(std::string, Callback<bool> onResponse) { return answer("WriteGuildForumData", std::move(onResponse)); }
Request<bool> TestUserData::DeleteGuildForumData(int64_t, int64_t, Callback<bool> onResponse) { return answer("DeleteGuildForumData", std::move(onResponse)); }
Request<bool> TestUserData::LikeGuildForumData(int64_t, bool, Callback<bool> onResponse) { return answer("LikeGuildForumData", std::move(onResponse)); }
Request<bool> TestUserData::BuyGuildShopGoods(PRODUCT_TYPE, Callback<bool> response) { return answer("BuyGuildShopGoods", std::move(response)); }
Request<bool, int, int> TestUserData::GetGuildPointInfo(Callback<bool, int, int> response) { return answer("GetGuildPointInfo", std::move(response)); }
Request<ListOf<GuildInfo>> TestUserData::GetGuildRecommentList(bool, Callback<ListOf<GuildInfo>> onResponse) { return answer("GetGuildRecommentList", std::move(onResponse)); }
Request<Shared<GuildInfo>> TestUserData::GetGuildSearch(std::string, Callback<Shared<GuildInfo>> onResponse) { return answer("GetGuildSearch", std::move(onResponse)); }
Request<ListOf<GuildInfo>> TestUserData::GetGuildAwaitingList(Callback<ListOf<GuildInfo>> onResponse) { return answer("GetGuildAwaitingList", std::move(onResponse)); }
Request<bool> TestUserData::RequestGuildJoin(int64_t, Callback<bool> onDirectJoined) { return answer("RequestGuildJoin", std::move(onDirectJoined)); }
Request<bool> TestUserData::CancelGuildJoin(int64_t, Callback<bool> onResponse) { return answer("CancelGuildJoin", std::move(onResponse)); }
Request<Shared<GuildInfo>> TestUserData::GetGuildInfo(int64_t, Callback<Shared<GuildInfo>> onResponse) { return answer("GetGuildInfo", std::move(onResponse)); }
Request<bool> TestUserData::CreateGuild(std::string, bool, Callback<bool> onResponse) { return answer("CreateGuild", std::move(onResponse)); }
Request<> TestUserData::UpdateGuildInfo(std::string, std::string) { return answer("UpdateGuildInfo"); }
Request<bool> TestUserData::RequestGuildCheck(Callback<bool> onResponse) { return answer("RequestGuildCheck", std::move(onResponse)); }
Request<int> TestUserData::RequestGuildCheckReward(Callback<int> onRewardGrade) { return answer("RequestGuildCheckReward", std::move(onRewardGrade)); }
Request<ListOf<GuildInfo>> TestUserData::RequestGuildRankInfo(Callback<ListOf<GuildInfo>> onResponse) { return answer("RequestGuildRankInfo", std::move(onResponse)); }
Request<bool> TestUserData::RequestGuildMark(int, Callback<bool> onResponse) { return answer("RequestGuildMark", std::move(onResponse)); }
Request<bool> TestUserData::RequestGuildLevelUp(Callback<bool> onResponse) { return answer("RequestGuildLevelUp", std::move(onResponse)); }
Request<int, int, int> TestUserData::RequestGuildContributionRankReward(Callback<int, int, int> onResponse) { return answer("RequestGuildContributionRankReward", std::move(onResponse)); }
Request<int> TestUserData::RequestGuildContributionReward(Callback<int> onResponse) { return answer("RequestGuildContributionReward", std::move(onResponse)); }
Request<bool, int> TestUserData::RequestGuildBuff(Callback<bool, int> onResponse) { return answer("RequestGuildBuff", std::move(onResponse)); }
Request<int> TestUserData::RequestGuildContributionScore(WORLD_TYPE, int, int, DUNGEON_DIFFICULTY, bool, Callback<int> onResponse) { return answer("RequestGuildContributionScore", std::move(onResponse)); }
Request<bool> TestUserData::DeleteGuild(Callback<bool> onResponse) { return answer("DeleteGuild", std::move(onResponse)); }
Request<bool> TestUserData::ExileGuildMemeber(int64_t, Callback<bool> onResponse) { return answer("ExileGuildMemeber", std::move(onResponse)); }
Request<> TestUserData::ChangeGuildOwner(int64_t) { return answer("ChangeGuildOwner"); }
Request<Shared<CharacterInformation>, ById<NewItemInformation>, ById<RuneInformation>> TestUserData::GetGuildMemberLeaderInfo(int64_t, Callback<Shared<CharacterInformation>, ById<NewItemInformation>, ById<RuneInformation>> response) { return answer("GetGuildMemberLeaderInfo", std::move(response)); }
Request<bool> TestUserData::AgreeGuildRequest(int64_t, int64_t, Callback<bool> onResponse) { return answer("AgreeGuildRequest", std::move(onResponse)); }
Request<> TestUserData::RejectGuildRequest(int64_t, int64_t) { return answer("RejectGuildRequest"); }
Request<> TestUserData::WithdrawalGuild() { return answer("WithdrawalGuild"); }
Request<ListOf<GuildHistory>> TestUserData::GetGuildHistroy(Callback<ListOf<GuildHistory>> onResponse) { return answer("GetGuildHistroy", std::move(onResponse)); }
Request<bool> TestUserData::SetGuildJoinType(int64_t, bool, Callback<bool> response) { return answer("SetGuildJoinType", std::move(response)); }
Request<int> TestUserData::RequestGuildRaidReward(Callback<int> OnResponse) { return answer("RequestGuildRaidReward", std::move(OnResponse)); }
Request<Shared<GuildRaidInfo>> TestUserData::GetGuildRaidInfo(int64_t, Callback<Shared<GuildRaidInfo>> OnResponse, bool) { return answer("GetGuildRaidInfo", std::move(OnResponse)); }
Request<bool, std::string> TestUserData::EnterGuildRaid(Shared<Party>, Shared<GuildMemberInformation>, Callback<bool, std::string> onResponse) { return answer("EnterGuildRaid", std::move(onResponse)); }
Request<bool, std::string> TestUserData::EnterGuildRaidCheck(Shared<Party>, Shared<GuildMemberInformation>, Callback<bool, std::string> onResponse) { return answer("EnterGuildRaidCheck", std::move(onResponse)); }
Request<bool> TestUserData::ClearGuildRaidZone(Callback<bool> onResponse, Shared<UserPlayData>) { return answer("ClearGuildRaidZone", std::move(onResponse)); }
Request<> TestUserData::LeaveGuildRaid(DungeonLeaveReason, Shared<UserPlayData>) { return answer("LeaveGuildRaid"); }
Request<bool> TestUserData::SetGuildRaidDungeon(int, Callback<bool> onReserved) { return answer("SetGuildRaidDungeon", std::move(onReserved)); }
Request<Shared<GuildWarSituation>> TestUserData::GetGuildWarBattleInfo(int, Callback<Shared<GuildWarSituation>> onResponse) { return answer("GetGuildWarBattleInfo", std::move(onResponse)); }
Request<Shared<Party>, ById<CharacterInformation>> TestUserData::GetGuildWarDefenceDeck(int64_t, int64_t, Callback<Shared<Party>, ById<CharacterInformation>> onResponse1, Callback<Shared<Party>, ById<CharacterInformation>> onResponse2) { return answer("GetGuildWarDefenceDeck", std::move(onResponse1)); }
Request<Shared<std::vector<int>>> TestUserData::GetGuildWarBannedHeroesInfo(Callback<Shared<std::vector<int>>> onResponse) { return answer("GetGuildWarBannedHeroesInfo", std::move(onResponse)); }
Request<Shared<WarInfo>> TestUserData::GetGuildWarInfo(Callback<Shared<WarInfo>> onResponse) { return answer("GetGuildWarInfo", std::move(onResponse)); }
Request<> TestUserData::GetGuildWarDefenceParty(int, Callback<> onFailure) { return answer("GetGuildWarDefenceParty", std::move(onFailure)); }
Request<> TestUserData::SetGuildWarDefenceParty(Shared<Party>, int) { return answer("SetGuildWarDefenceParty"); }
Request<Shared<TotalSeasonRankingInfo>> TestUserData::GetGuildWarCurrentSeasonTotalRanking(Callback<Shared<TotalSeasonRankingInfo>> onResponse) { return answer("GetGuildWarCurrentSeasonTotalRanking", std::move(onResponse)); }
Request<Shared<TotalSeasonRankingInfo>> TestUserData::GetGuildWarPreviousSeasonTotalRanking(Callback<Shared<TotalSeasonRankingInfo>> onResponse) { return answer("GetGuildWarPreviousSeasonTotalRanking", std::move(onResponse)); }
Request<Shared<GuildWarGuildDetailInfo>, ListOf<BattleRecordInfo>, ListOf<GuildWarInfo>> TestUserData::GetGuildWarDefenceBattleRecords(int, Callback<Shared<GuildWarGuildDetailInfo>, ListOf<BattleRecordInfo>, ListOf<GuildWarInfo>> onResponse) { return answer("GetGuildWarDefenceBattleRecords", std::move(onResponse)); }
Request<Shared<GuildWarGuildDetailInfo>, ListOf<BattleRecordInfo>, ListOf<GuildWarInfo>> TestUserData::GetGuildWarOffenceBattleRecords(int, Callback<Shared<GuildWarGuildDetailInfo>, ListOf<BattleRecordInfo>, ListOf<GuildWarInfo>> onResponse) { return answer("GetGuildWarOffenceBattleRecords", std::move(onResponse)); }
Request<std::optional<std::string>> TestUserData::GetGuildWarBattleReplayData(int64_t, Callback<std::optional<std::string>> onResponse) { return answer("GetGuildWarBattleReplayData", std::move(onResponse)); }
Request<bool> TestUserData::GetGuildWarJoinIn(Callback<bool> onResponse) { return answer("GetGuildWarJoinIn", std::move(onResponse)); }
Request<> TestUserData::SetGuildWarJoinIn(bool) { return answer("SetGuildWarJoinIn"); }
Request<bool> TestUserData::EnterGuildWarBattle(int64_t, int, Shared<Party>, Callback<bool> onResponse) { return answer("EnterGuildWarBattle", std::move(onResponse)); }
Request<bool> TestUserData::EnterCheckGuildWarBattle(int64_t, int, Shared<Party>, Callback<bool> onResponse) { return answer("EnterCheckGuildWarBattle", std::move(onResponse)); }
Request<Shared<RewardInformation>, Shared<BattleResultInformation>> TestUserData::LeaveGuildWarBattle(int, Callback<Shared<RewardInformation>, Shared<BattleResultInformation>> response, Shared<UserPlayData>, std::string) { return answer("LeaveGuildWarBattle", std::move(response)); }
Request<> TestUserData::WriteEvent(std::string, std::string) { return answer("WriteEvent"); }
Request<> TestUserData::SendClientLog(std::string) { return answer("SendClientLog"); }
Request<bool> TestUserData::TestSetup(std::string, std::string, std::string, std::string, std::string, Callback<bool> responseSuccess) { return answer("TestSetup", std::move(responseSuccess)); }
Request<bool> TestUserData::TestGetHero(int, Callback<bool> responseSuccess) { return answer("TestGetHero", std::move(responseSuccess)); }
Request<> TestUserData::Cheat(std::string, std::vector<std::string>) { return answer("Cheat"); }
Request<Shared<OrderedMap<std::string, std::string>>> TestUserData::GetTableDatas(Callback<Shared<OrderedMap<std::string, std::string>>> response) { return answer("GetTableDatas", std::move(response)); }
// clang-format on

} // namespace game
