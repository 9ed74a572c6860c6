#include "client/settings/PlayerPrefsScript.h"

#include <unordered_map>

#include "client/records/GuildInfo.h"
#include "client/settings/SettingChoice.h"
#include "client/settings/StoredKeys.h"
#include "engine/core/World.h"
#include "engine/store/Settings.h"

namespace game {
namespace {

std::unordered_map<std::string, int> integers;
std::unordered_map<std::string, float> floats;
std::unordered_map<std::string, std::optional<std::string>> strings;

template <class T, class Read>
T cached(std::unordered_map<std::string, T>& held, const std::string& key, Read read) {
    auto at = held.find(key);
    if (at == held.end()) at = held.emplace(key, read()).first;
    return at->second;
}

void forget() {
    integers.clear();
    floats.clear();
    strings.clear();
}

// The keys that DeleteAll removes.
constexpr const char* ownKeys[] = {"AutoBattle",
                                   "AutoRepeatInfo_ShowDetailInfo",
                                   "ChatToggleActive",
                                   "freecam",
                                   "PushEnable",
                                   "QUEST_NEW_FLAGS",
                                   "QUEST_FIRST_VIEW",
                                   "StoreRefreshDate",
                                   "tempArenaReplay",
                                   "TodayDefeatInfo",
                                   "BattleToWorld",
                                   "LastAct",
                                   "LastStage",
                                   "LastDifficult",
                                   "LastAdventTap",
                                   "FESTIVAL_DAY",
                                   "Played_Intro",
                                   "ItemSortType",
                                   "ItemOrderType",
                                   "GrinderSortType",
                                   "GrinderOrderType",
                                   "RuneSortType",
                                   "RuneOrderType",
                                   "HeroSortType",
                                   "HeroOrderType",
                                   "BattleFail",
                                   "ChapterFinish",
                                   "HeroMaxLevel",
                                   "KeyNotEnough",
                                   "RetryAfter20Min",
                                   "PopupIgnore",
                                   "DUNGEON_FIRSTCLEAR",
                                   "Tutor_Basic",
                                   "FORCE_STOP_ARENA_TUTORIAL",
                                   "SAW_SOUL",
                                   "SAW_GOLDENCAT",
                                   "SAW_PROP",
                                   "SAW_GUERILLA",
                                   "SAW_EXAM",
                                   "SAW_GOLDENCAT_APPEAR",
                                   "FriendSortType",
                                   "FriendOrderType",
                                   "ScenarioReplayLastAct",
                                   "NoticeReadData",
                                   "ResultToInventroy",
                                   "SelectedFavoriteIndex"};

// Prefixes of the keys that ForgetAccount deletes. Their values refer to one account, for example to ids of its heroes.
constexpr std::string_view accountPrefixes[] = {"ACTIVE_", // the last used party of each kind
                                                "AttendancePackageEffect_",
                                                "CHAPTER_REWARD_",
                                                "FESTIVAL_DAY",
                                                GuildInfo::PREF_LAST_SEEN_TIME,
                                                StoredKeys::LastGuildRaidOpen,
                                                StoredKeys::LastGuildWarOpen,
                                                StoredKeys::OpenedNews,
                                                StoredKeys::OpeningStage,
                                                "QUEST_FIRST_VIEW",
                                                "QUEST_NEW_FLAGS",
                                                "ResultToInventroy",
                                                "SAW_ARENA",
                                                "SAW_HARDER_ROAD_",
                                                "SAW_SCENE_",
                                                "SelectedFavoriteIndex",
                                                "StoreRefreshDate",
                                                "Tutor_Basic"};

void deleteAll(std::string_view prefix) {
    for (const std::string& key : Settings::keys(prefix)) PlayerPrefsScript::DeleteKey(key);
}

} // namespace

void PlayerPrefsScript::SetInt(const std::string& key, int value) {
    Settings::setInteger(key, value);
    integers[key] = value;
}
int PlayerPrefsScript::GetInt(const std::string& key, int defaultValue) {
    return cached(integers, key, [&] { return Settings::integer(key, defaultValue); });
}

void PlayerPrefsScript::SetFloat(const std::string& key, float value) {
    Settings::setNumber(key, value);
    floats[key] = value;
}
float PlayerPrefsScript::GetFloat(const std::string& key, float defaultValue) {
    return cached(floats, key, [&] { return Settings::number(key, defaultValue); });
}

void PlayerPrefsScript::SetString(const std::string& key, const std::string& value) {
    Settings::setText(key, value);
    strings[key] = value;
}
std::optional<std::string> PlayerPrefsScript::GetString(const std::string& key,
                                                        std::optional<std::string> defaultValue) {
    return cached(strings, key, [&] { return Settings::has(key) ? Settings::text(key) : defaultValue; });
}

bool PlayerPrefsScript::HasKey(const std::string& key) {
    return integers.contains(key) || floats.contains(key) || strings.contains(key) || Settings::has(key);
}

void PlayerPrefsScript::DeleteKey(const std::string& key) {
    Settings::remove(key);
    integers.erase(key);
    floats.erase(key);
    strings.erase(key);
}

void PlayerPrefsScript::DeleteAll() {
    for (const char* key : ownKeys) Settings::remove(key);
    for (const SettingChoice* choice : SettingChoice::all())
        if (choice->ofPlayer) Settings::remove(choice->key);
    for (WORLD_TYPE world : enumValues<WORLD_TYPE>()) {
        Settings::remove(StoredKeys::SpeedMode(world));
        Settings::remove(StoredKeys::AutoSkill(world));
    }
    Settings::setInteger("ACTIVE_DUNGEON_PARTY_INDEX", 0);
    forget();
}

void PlayerPrefsScript::ForgetAccount() {
    for (std::string_view prefix : accountPrefixes) deleteAll(prefix);
}

void PlayerPrefsScript::ForgetPlayer() {
    DeleteAll();
    ForgetAccount();
    deleteAll(StoredKeys::Saw(""));
    DeleteKey(StoredKeys::KakaoInvites);
}

// Deletes the previous player's settings when another player logs in. The first login on a device deletes nothing.
void PlayerPrefsScript::BelongTo(int64_t player) {
    const std::string id = std::to_string(player);
    if (GetString(StoredKeys::LastPlayer, id) != id) ForgetPlayer();
    SetString(StoredKeys::LastPlayer, id);
}

bool PlayerPrefsScript::HasServerPlayer() {
    return HasKey(StoredKeys::LastPlayer) && GetString(StoredKeys::LastPlayer) != std::to_string(withoutServer);
}

// Each test starts with an empty cache.
const bool registeredReset = (World::addReset(forget), true);

} // namespace game
