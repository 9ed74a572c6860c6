#pragma once

#include <optional>
#include <set>
#include <string>
#include <vector>

#include "client/data/Enumerations.h"
#include "client/model/PlayerData.h"
#include "client/model/Request.h"
#include "client/records/Callback.h"
#include "engine/core/Task.h"

namespace game {

class AccountRequests;
class ArenaRequests;
struct ChapterMissionInformation;
class CharacterInformation;
struct FestivalInformation;
class GrinderInformation;
class GuildRequests;
class HeroRequests;
class ItemRequests;
class NewItemInformation;
class Party;
class PartyRequests;
struct QuestInformation;
class QuestRequests;
class RuneInformation;
struct ServerLockInfo;
class ShopRequests;
class SocialRequests;
struct StageInfo;
struct WorldBossInfo;
class WorldRequests;

ENUM(DungeonLeaveReason, CLEAR, SURRENDER, DEFEATED);
enum class TUTORIAL_TYPE : int32_t {}; // has no members: SetTutorialValue is not implemented

// The player's account: his data, as the last answers of the server have reported it, and all requests to the server.
// The network client and the emulation on the device derive from this class.
//
// A request does nothing until it is started or awaited. It updates the data, then calls its callback, then ends.
// What a request passes to its callback is also what co_await returns.
// A request goes on even if the screen that started it is closed.
class UserDataManager : public Service, public PlayerData {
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

    // ---- The one instance and its clock ----

    UserDataManager();
    ~UserDataManager() override;
    static Ref<UserDataManager> Instance; // the instance that was created last; outlives scenes
    void onCreated() override;

    static DateTime Now(); // the server's time: the device's clock plus serverAdjustTime. Works without an instance.
    static DateTime Today(); // the date of Now(), at midnight
    static int64_t CurrentTime(); // Now() in seconds since 1970
    int serverAdjustTime = 0;

    // ---- The start of the lobby ----

    virtual Task<> Initialize();
    bool isInitialized() const { return charInfo != nullptr; }

    // ---- Requests by subject: co_await player.items().LockItem(id, true) ----
    //
    // Each subject has a header in client/model/requests. The .inc file beside the header lists the requests and what
    // they return.

    virtual AccountRequests& account() = 0; // login, name, settings, logs and cheats
    virtual WorldRequests& world() = 0; // stages, dungeons and towers
    virtual HeroRequests& heroes() = 0; // heroes and costumes
    virtual ItemRequests& items() = 0; // items, runes, gems and grinders
    virtual PartyRequests& parties() = 0; // parties and favourites
    virtual ShopRequests& shop() = 0; // shop and summoning
    virtual QuestRequests& quests() = 0; // quests, attendance and events
    virtual SocialRequests& social() = 0; // friends, mail, forums and invitations
    virtual ArenaRequests& arena() = 0; // arena and world boss
    virtual GuildRequests& guild() = 0; // guild, guild raid and guild war

    // ---- Data that do not depend on the player ----

    Shared<OrderedMap<std::string, std::string>> csv_tables;
    Shared<ServerLockInfo> serverLockInfo; // which features the server has switched on or off
    std::vector<Shared<ClientLog>> logPull;

    // ---- Reading the state ----

    const ById<NewItemInformation>& ITEMS() const { return newItemInfo; }
    const ById<RuneInformation>& RUNES() const { return runeInfo; }
    const ById<GrinderInformation>& GRINDERS() const { return GrinderInfos; }
    const Shared<WorldBossInfo>& WORLD_BOSS_INFO() const { return worldbossInfo; }
    Shared<FestivalInformation>& FESTIVAL_INFO() { return festivalInfo; }
    int& MyWorldBossCost() { return myWorldBossCostCnt; }
    const std::string& NOTICE_URL() const { return notice_server_url; }
    const std::string& EVENT_URL2() const { return event_server_url2; }
    const std::string& EVENT_URL2_STR() const { return event_server_url2_str; }
    std::optional<std::string> EVENT_URL() const; // empty while the server allows no links out of the game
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
    ActInfos* GetActInfos(WORLD_TYPE world); // null if this kind of battle has no progress

    // ---- Currencies that refill, and schedules ----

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
    std::optional<DateTime> NextBattleDay() const; // after today; empty if no weekday is a battle day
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

    Shared<Party> GetParty(PARTY_TYPE type, int index = 0); // creates an empty party if there is none
    Shared<Party> ActiveParty() { return GetParty(PARTY_TYPE::LAST_ACTIVE_PARTY); }
    bool IsPartyMember(int64_t heroId) const;
    bool IsInParty(PARTY_TYPE partyType, const CharacterInformation& hero) const;
    PARTY_TYPE GetHeroParty(const CharacterInformation& hero) const;
    void PartyEmptyHeroClear(Party& party) const;
    Task<> ReleaseParty(int64_t heroUID); // removes the hero from every saved party
    Task<> ReleaseFavorite(int64_t heroUID, Callback<bool> result);
    int FIRST_LOCKED_FAVORITE_SLOT_INDEX() const;
    Task<> SaveParties(OrderedMap<std::string, Shared<Party>> parties); // by type and index: "ARENA_DEFENCE_0"

    // ---- New levels, which client/ui/UserDataLevelUp.cpp shows ----

    void NoteNewLevels(int before); // call this after the level may have risen, with the old level
    void ShowUserLevelUpResult(); // opens a pop-up about new levels, and does not wait
    Task<> LevelUpResult(); // shows pop-ups about new levels, and ends when the player has closed them

    // ---- Log entries for the server, and coins of the present battle ----

    void WriteLog(std::string message, std::string reason = "dev_test");
    Task<> SendLogProcess();
    void SetGoldenCatCoinCurrentBattle(int coin) { loot_battle_coins = coin; }

    // ---- Logout and change of player ----

    virtual void ClearWorldInfo_Logout(); // forgets the player and all that belongs to the session

protected:
    // Ends the session and its running requests, and returns the data of the former player.
    PlayerData ReplacePlayer(PlayerData next);
};

// Returns the player's account. Use UserDataManager::Instance only to ask whether there is one.
inline UserDataManager& user() { return *UserDataManager::Instance; }

} // namespace game
