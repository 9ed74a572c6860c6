#pragma once

#include <initializer_list>
#include <map>
#include <string>
#include <utility>
#include <vector>

#include "client/model/UserDataManager.h"
#include "client/model/requests/AccountRequests.h"
#include "client/model/requests/ArenaRequests.h"
#include "client/model/requests/GuildRequests.h"
#include "client/model/requests/QuestRequests.h"
#include "client/model/requests/ShopRequests.h"
#include "client/model/requests/SocialRequests.h"
#include "client/model/requests/WorldRequests.h"
#include "client/records/ArenaRecords.h"
#include "client/records/CharacterInformation.h"
#include "client/records/EventRecords.h"
#include "client/records/FriendInformation.h"
#include "client/records/GemInformation.h"
#include "client/records/GuildInfo.h"
#include "client/records/GuildRaidInfo.h"
#include "client/records/GuildWarRecords.h"
#include "client/records/LobbyRecords.h"
#include "client/records/NewItemInformation.h"
#include "client/records/Party.h"
#include "client/records/QuestInformation.h"
#include "client/records/RewardInformation.h"
#include "client/records/RuneInformation.h"
#include "client/records/ShopRecords.h"
#include "client/records/SocialRecords.h"
#include "client/records/UserInfo.h"
#include "engine/store/Json.h"

namespace game {

// Sets the clock to a time at which everything is open.
struct Noon {
    Noon() { DateTime::setClock(DateTime(2026, 12, 23, 12)); }
};

// Complete answers to the lobby's requests, for GameServer::answers. Collect() copies the answers that the game gives
// itself when it runs without a server.
class GoodAnswers {
public:
    std::map<std::string, std::string> answers; // JSON members of each answer, by the name of the request
    std::map<std::string, std::string> worlds; // members of the answer to getWorldInfo, by the request's "world_type"

    Task<> Collect() {
        co_await UserDataManager::Instance->guild().CreateGuild("Bakers", true);
        co_await Player();
        co_await Lobby();
        co_await Others();
        co_await Arena();
        co_await Guild();
    }

private:
    void Add(const std::string& act, std::initializer_list<std::pair<const char*, std::string>> members) {
        std::string& text = answers[act];
        for (auto& [name, value] : members) text += (text.empty() ? "\"" : ",\"") + std::string(name) + "\":" + value;
    }
    template <class Map>
    static std::string Values(const Map& map) { // as a JSON list
        std::string list;
        for (auto& [key, value] : map) list += (list.empty() ? "" : ",") + toJson(value);
        return "[" + list + "]";
    }

    Task<> Player() {
        UserDataManager& device = *UserDataManager::Instance;
        co_await device.shop().GetUserSummonResourceInformation();
        co_await device.quests().GetQuestInfo();
        co_await device.quests().GetChapterRewardInfo();
        co_await device.quests().GetAttendenceInfo();
        Add("getCharInfo", {{"charInfos", toJson(device.charInfo)}});
        Add("getItemInfo", {{"itemInfo", toJson(device.newItemInfo)}});
        Add("rune/getInfo", {{"RuneInfo", toJson(device.runeInfo)}});
        Add("getGemInfo", {{"gemInfo", toJson(device.userGemInfo)}});
        for (auto& member : enumTable<WORLD_TYPE>().members()) {
            const auto world = static_cast<WORLD_TYPE>(member.value);
            if (!device.GetActInfos(world)) continue;
            co_await device.world().GetWorldInfo(world);
            worlds[member.name] = R"("worldInfos":)" + toJson(*device.GetActInfos(world));
        }
        Add("getSummonResourceInfo",
            {{"resourceInfo", toJson(device.userSummonResourceInformation)},
             {"summon_event", R"({"summonEventStartDate":"2026-12-01","summonEventEndDate":"2027-01-01"})"},
             {"particular_summon_event", R"({"summonEventStartDate":"2026-12-01"})"}});
        Add("summon", {{"newHero", R"([{"id":77,"vnum":1100,"level":1,"star_rate":2}])"}});
        Add("getQuestInfo", {{"info", Values(*device.questInfos)}, {"extra", toJson(device.festivalInfo)}});
        Add("getMissionInfo", {{"missions", toJson(device.chapterRewardInfos)}});
        Add("getAttendanceInfo", {{"attendance", toJson(device.attendanceInfomation)},
                                  {"combo_attendance", toJson(device.comboAttendanceInformation)},
                                  {"new_attendance", toJson(device.newbieAttendanceInformation)}});
        Add("getMailList", {{"mails", Values(*device.mailInfos)}});
        Add("party/getFavorite", {{"favoritePartyInfo", "[[],[],[]]"}});
    }

    Task<> Lobby() {
        UserDataManager& device = *UserDataManager::Instance;
        Add("getCurrentNotice", {{"notices", toJson(co_await device.account().RequestNotice())}});
        const auto [date, goods] = co_await device.shop().GetShopPackageList();
        Add("getShopPackages", {{"refresh_at", toJson(date)}, {"packages", toJson(goods)}});
        Add("refreshShopPackages", {{"refresh_at", toJson(date)}, {"packages", toJson(goods)}});
        const auto tower = co_await device.world().GetTowerInfo();
        Add("getTowerInfo", {{"no", toJson(tower->no)},
                             {"nextResetDate", toJson(tower->resetDate)},
                             {"friendStageInfos", toJson(tower->friendStageInfos)}});
        const auto [climbers, pages] =
            co_await device.world().GetTowerRank(tower->no, 0, 3, UserDataManager::TOWER_RANK_MODE::All);
        Add("getTowerRank", {{"infos", toJson(climbers)}, {"totalPage", toJson(pages)}});
        Add("culvert/culvertInfo", {{"info", toJson(co_await device.world().GetCulvertInfo())}});
        const auto [isKnown, ranks] =
            co_await device.world().GetDungeonRankInfo(UserDataManager::DUNGEON_RANK_MODE::All, WORLD_TYPE::DUNGEON, 1,
                                                       1, DUNGEON_DIFFICULTY::EASY);
        Add("getDungeonRankInfo", {{"rankInfos", toJson(ranks)}});
    }

    Task<> Others() {
        UserDataManager& device = *UserDataManager::Instance;
        co_await device.social().GetGameFriendList();
        Add("requestCurrentFriend", {{"friendList", Values(*device.friendInfos)}});
        Add("requestRecommendedFriend",
            {{"recommendedFriendList", toJson(co_await device.social().GetRecommendFriendList())}});
        Add("requestAwaitingAnswerFriend", {{"friendList", toJson(co_await device.social().GetAddAwaitingList())}});
        Add("getRequestAddFriendList", {{"friendList", toJson(co_await device.social().GetRequestAddFriendList())}});
        const auto [posts, summary] = co_await device.social().GetUserForumData(1100, 0, 10);
        for (const char* act : {"getHeroForum", "getGuildForum"})
            Add(act, {{"Id", "7"}, {"Point_TotalCount", "9"}, {"Point_UserCount", "3"}, {"posts", toJson(posts)}});
        const auto [info, heroes, party] = co_await device.social().GetUserInfo(5);
        Add("getUserInfo", {{"userInfo", toJson(info)},
                            {"leader_info", toJson(info->leaderInfo)},
                            {"charInfos", toJson(heroes)},
                            {"lastActiveParty", toJson(party)}});
        Add("getFriendLeaderInfo", {{"leader", toJson(info->leaderInfo)}});
    }

    Task<> Arena() {
        UserDataManager& device = *UserDataManager::Instance;
        co_await device.arena().GetArenaInfo({});
        Add("getArenaInfo",
            {{"info", toJson(device.arenaInfomation)}, {"has_reward", "true"}, {"perfect_refresh", "true"}});
        Add("getArenaReward", {{"prevArenaInfo", toJson(device.arenaInfomation)}, {"reward", R"({"HONOR":50})"}});
        const int64_t opponent = device.arenaInfomation->opponents.front()->pzguid;
        const auto [deck, heroes] = co_await device.arena().GetArenaOpponentPartyInfo(opponent);
        Add("getArenaOpponentInfo", {{"partyInfo", toJson(deck)}, {"heroInfo", Values(*heroes)}});
        Add("getArenaRankList",
            {{"list", toJson(co_await device.arena().GetArenaUserRank(ARENA_RANK_TYPE::ARENA_RANK_ALL, 0))}});
        Add("getArenaDefenceLog", {{"list", toJson(co_await device.arena().GetArenaDefenceList())}});
        const auto [isOpen, boss] = co_await device.arena().GetWorldBossInfo();
        Add("worldBoss/getWorldBossInfo", {{"info", toJson(boss)}});
        const auto [own, players] =
            co_await device.arena().GetWorldBossRankList(boss->boss_id, "WORLD_BOSS_CURRENT_RANK", 0);
        Add("worldBoss/getWorldBossRankList", {{"myInfo", toJson(own)}, {"rankList", toJson(players)}});
    }

    Task<> Guild() {
        UserDataManager& device = *UserDataManager::Instance;
        const int64_t guild = device.userinfo->guildId;
        Add("getGuildInfo", {{"info", toJson(co_await device.guild().GetGuildInfo(guild))}});
        Add("getGuildHistory", {{"list", toJson(co_await device.guild().GetGuildHistroy())}});
        Add("getGuildRankList", {{"rank", toJson(co_await device.guild().RequestGuildRankInfo())}});
        Add("getGuildRecommendList", {{"list", toJson(co_await device.guild().GetGuildRecommentList(false))}});
        Add("getGuildRaidInfo", {{"info", toJson(co_await device.guild().GetGuildRaidInfo(guild, {}, false))}});
        if (const auto war = co_await device.guild().GetGuildWarBattleInfo(2))
            Add("guildArena/info", {{"guild_infos", "[" + toJson(war->myGuildWarGuildInfo) + "," +
                                                        toJson(war->opponentGuildWarGuildInfo) + "]"},
                                    {"guild_arena_info",
                                     "[" + toJson(war->myGuildWarInfo) + "," + toJson(war->opponentGuildWarInfo) + "]"},
                                    {"member_infos", toJson(war->playerInfos)},
                                    {"guild_arena_member_info", toJson(war->memberInfos)}});
    }
};

} // namespace game
