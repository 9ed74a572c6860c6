// Members of UserDataManager that light badges in the lobby, and that store which quests the player has seen.
#include <algorithm>

#include "client/data/Chapters.h"
#include "client/data/GameDataTable.h"
#include "client/data/Quests.h"
#include "client/model/Tutorial.h"
#include "client/model/UserDataManager.h"
#include "client/model/UtilTime.h"
#include "client/records/CharacterInformation.h"
#include "client/records/GrinderInformation.h"
#include "client/records/GuildInfo.h"
#include "client/records/LobbyRecords.h"
#include "client/records/NewItemInformation.h"
#include "client/records/QuestInformation.h"
#include "client/records/UserInfo.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/StoredKeys.h"
#include "engine/base/Text.h"
#include "engine/store/Json.h"

namespace game {

using Lock = Tutorial::LOCK_CATEGORY;

bool UserDataManager::CAN_GUILDRAID() const {
    return serverLockInfo->bGuildRaid && lobbyNewInfo && lobbyNewInfo->guildRaid;
}
bool UserDataManager::CAN_GUILDWAR() const {
    return serverLockInfo->bGuildWar && lobbyNewInfo && lobbyNewInfo->guildArena;
}
bool UserDataManager::IS_NEW_GUILDRAID() const {
    return CAN_GUILDRAID() && UtilFunctions::CheckAnotherDay(StoredKeys::LastGuildRaidOpen);
}
bool UserDataManager::IS_NEW_GUILDWAR() const {
    return CAN_GUILDWAR() && UtilFunctions::CheckAnotherDay(StoredKeys::LastGuildWarOpen);
}
bool UserDataManager::CAN_GUILD_ATTENDANCE() const { return lobbyNewInfo && lobbyNewInfo->guildAttendance; }
bool UserDataManager::HAS_GUILD_REWARD() const {
    return HAS_GUILD_ATTENDANCE_REWARD() || HAS_GUILD_CONTRIBUTION_REWARD();
}
bool UserDataManager::HAS_GUILD_ATTENDANCE_REWARD() const {
    return lobbyNewInfo && lobbyNewInfo->guildAttendanceReward;
}
bool UserDataManager::HAS_GUILD_CONTRIBUTION_REWARD() const {
    return lobbyNewInfo && lobbyNewInfo->guildContributionReward;
}
bool UserDataManager::HAS_GUILD_NEW_MESSAGE() const {
    return !serverLockInfo->bOffNewForIOS && userinfo->guildId != 0 && userinfo->lastUpdatedGuildInfo &&
           userinfo->lastUpdatedGuildInfo->IsGuildBoardUpdated();
}
bool UserDataManager::CAN_PLAY_SOULDUNGEON() const {
    return !Tutorial::IsLock(Lock::SOUL_DUNGEON) && userinfo->soulDungeonCost > 0;
}
bool UserDataManager::HAS_ARENA_REWARD() const {
    return !Tutorial::IsLock(Lock::ARENA) && lobbyNewInfo && lobbyNewInfo->arenaReward;
}
bool UserDataManager::IS_TOWER_NEW() const {
    return !Tutorial::IsLock(Lock::TOWER_OF_EXAM) && lobbyNewInfo && lobbyNewInfo->towerReset;
}
bool UserDataManager::IS_CULVERT_NEW() const {
    return serverLockInfo->bGrinder && !Tutorial::IsLock(Lock::TOWER_OF_EXAM) && lobbyNewInfo &&
           lobbyNewInfo->culvertReset;
}
bool UserDataManager::hasNewMailEvent() const { return !Tutorial::IsLock(Lock::BASE_TUTORIAL) && bHasNewMailEvent; }

template <class T>
static bool hasNew(const OrderedMap<int64_t, Shared<T>>& owned) {
    return std::any_of(owned.begin(), owned.end(), [](auto& entry) { return entry.second->bNewItem; });
}
bool UserDataManager::HasNewHeroEvent() const { return hasNew(*charInfo); }
bool UserDataManager::HasNewItemEvent() const { return hasNew(*newItemInfo); }
void UserDataManager::ClearHeroNew() {
    for (auto& [id, hero] : *charInfo) hero->bNewItem = false;
}
void UserDataManager::ClearHeroItemNew() {
    ClearHeroNew();
    for (auto& [id, item] : *newItemInfo) item->bNewItem = false;
    for (auto& [id, grinder] : *GrinderInfos) grinder->bNewItem = false;
}

// ---- Quests ----

static QUEST_CATEGORY categoryOf(const QuestInformation& quest) {
    auto row = GameDataTable::Instance().GetQuestData(quest.proto_id);
    return row ? row->category : QUEST_CATEGORY::NONE;
}

bool UserDataManager::IS_NEWQUEST(QUEST_CATEGORY type) const {
    return std::any_of(questInfos->begin(), questInfos->end(), [&](auto& entry) {
        const QuestInformation& quest = *entry.second;
        QUEST_CATEGORY category = categoryOf(quest);
        if (type != QUEST_CATEGORY::NONE && category != type) return false;
        const bool isUnknown = category == QUEST_CATEGORY::NONE; // not in the tables, so no tab lists it
        if (isUnknown || category == QUEST_CATEGORY::MISSION || category == QUEST_CATEGORY::FESTIVAL) return false;
        return quest.bNew ? quest.status != QUEST_STATUS::FINISH : quest.status == QUEST_STATUS::COMPLETED;
    });
}

void UserDataManager::ClearNewQuestFlag() {
    for (auto& [id, quest] : *questInfos) quest->bNew = false;
}

std::vector<Shared<QuestInformation>> UserDataManager::QuestsOf(QUEST_CATEGORY category) const {
    std::vector<Shared<QuestInformation>> quests;
    for (auto& [id, quest] : *questInfos)
        if (categoryOf(*quest) == category) quests.push_back(quest);
    return quests;
}

Shared<ChapterMissionInformation> UserDataManager::GetCpaterRewardQuestCurrent(WORLD_TYPE, int Act,
                                                                               DUNGEON_DIFFICULTY difficulty) const {
    if (!chapterRewardInfos) return nullptr;
    for (auto& mission : *chapterRewardInfos) {
        auto row = GameDataTable::Instance().GetChapterRewardData(mission->proto_id);
        if (row && row->Act == Act && row->difficulty == difficulty) return mission;
    }
    return nullptr;
}

// ---- Ids of quests that were shown, kept as {"flags" : ['101','102']} ----

static std::optional<std::string> storedForm(std::string_view member,
                                             const std::optional<std::vector<std::string>>& ids) {
    if (!ids) return std::nullopt;
    std::string text = "{\"" + std::string(member) + "\" : [";
    for (auto& id : *ids) text += (text.back() == '[' ? "'" : ",'") + id + "'";
    return text + "]}";
}

static void addId(std::optional<std::vector<std::string>>& ids, int64_t id) {
    if (!ids) ids.emplace();
    std::string text = std::to_string(id);
    if (std::find(ids->begin(), ids->end(), text) == ids->end()) ids->push_back(text);
}
static void dropId(std::optional<std::vector<std::string>>& ids, int64_t id) {
    if (ids) std::erase(*ids, std::to_string(id));
}

// Leaves the record as it is if the stored text is damaged: the quest list must open in any case.
template <class Record>
static void load(const char* key, Record& into) {
    auto text = PlayerPrefsScript::GetString(key);
    Record stored;
    if (text && !text->empty() && tryFromJson(*text, stored)) into = stored;
}

std::optional<std::string> UserDataManager::QuestNewFlagResult::ToJson() const { return storedForm("flags", flags); }
std::optional<std::string> UserDataManager::QusetFirstView::ToJson() const { return storedForm("FirstArr", FirstArr); }

void UserDataManager::QuestNewFlagResult::Clean() {
    if (!flags) return;
    std::erase_if(*flags, [](const std::string& text) {
        auto id = tryInt64(text);
        return !id || !user().questInfos->contains(*id);
    });
}

void UserDataManager::AddQuestNewFlag(int64_t number) { addId(questNewList.flags, number); }
void UserDataManager::RemoveQuestNewFlag(int64_t number) { dropId(questNewList.flags, number); }
std::set<int64_t> UserDataManager::GetQuestNewFlag() const {
    std::set<int64_t> ids;
    for (auto& text : questNewList.flags.value_or(std::vector<std::string>()))
        if (auto id = tryInt64(text)) ids.insert(*id);
    return ids;
}
void UserDataManager::SaveQuestNewFlag() {
    questNewList.Clean();
    if (auto text = questNewList.ToJson()) PlayerPrefsScript::SetString("QUEST_NEW_FLAGS", *text);
}
void UserDataManager::LoadQuestNewFlag() { load("QUEST_NEW_FLAGS", questNewList); }

void UserDataManager::AddQusetFirstView(int64_t QusetId) {
    addId(qusetFirstview.FirstArr, QusetId);
    SaveQusetFirstArr();
}
void UserDataManager::RemoveQusetFirstview(int64_t QusetId) {
    dropId(qusetFirstview.FirstArr, QusetId);
    SaveQusetFirstArr();
}
std::vector<int64_t> UserDataManager::GetQuestFirstView() const {
    std::vector<int64_t> ids;
    for (auto& text : qusetFirstview.FirstArr.value_or(std::vector<std::string>()))
        if (auto id = tryInt64(text)) ids.push_back(*id);
    return ids;
}
void UserDataManager::SaveQusetFirstArr() {
    if (auto text = qusetFirstview.ToJson()) PlayerPrefsScript::SetString("QUEST_FIRST_VIEW", *text);
}
void UserDataManager::LoadQusetFirstArr() { load("QUEST_FIRST_VIEW", qusetFirstview); }

RECORD(UserDataManager::QuestNewFlagResult) { FIELDS(flags); }
RECORD(UserDataManager::QusetFirstView) { FIELDS(FirstArr); }

} // namespace game
