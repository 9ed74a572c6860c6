#include "client/model/UserDataManager.h"

#include <algorithm>

#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/data/Levels.h"
#include "client/data/Stages.h"
#include "client/model/BattleKind.h"
#include "client/model/DungeonRules.h"
#include "client/model/Mails.h"
#include "client/model/OpenedNews.h"
#include "client/model/PlayerSession.h"
#include "client/model/requests/QuestRequests.h"
#include "client/model/requests/SocialRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/GrinderInformation.h"
#include "client/records/LobbyRecords.h"
#include "client/records/NewItemInformation.h"
#include "client/records/QuestInformation.h"
#include "client/records/RuneInformation.h"
#include "client/records/SocialRecords.h"
#include "client/records/UserInfo.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/core/Object.h"

namespace game {

UserDataManager::UserDataManager()
    : csv_tables(make<OrderedMap<std::string, std::string>>()), serverLockInfo(make<ServerLockInfo>()) {}
UserDataManager::~UserDataManager() = default;

Ref<UserDataManager> UserDataManager::Instance;

// ---- The one instance and its clock ----

void UserDataManager::onCreated() {
    if (Instance && Instance != this) Instance->object().destroy();
    Instance = this;
    object().keep();
}

static int adjustment() {
    UserDataManager* manager = UserDataManager::Instance.get();
    return manager ? manager->serverAdjustTime : 0;
}

DateTime UserDataManager::Now() { return DateTime::localNow().addSeconds(adjustment()); }
DateTime UserDataManager::Today() { return Now().date(); }
int64_t UserDataManager::CurrentTime() {
    return static_cast<int64_t>((DateTime::localNow() - DateTime(1970, 1, 1)).totalSeconds()) + adjustment();
}

// ---- The start of the lobby ----

Task<> UserDataManager::Initialize() {
    bHasNewMailEvent = hasNewMail(*this);
    const Running<> friendRequests = start(social().GetAddAwaitingList()), ownQuests = start(quests().GetQuestInfo());
    co_await quests().GetChapterRewardInfo();
    co_await friendRequests;
    co_await ownQuests;
}

// ---- New levels ----

void UserDataManager::NoteNewLevels(int before) {
    // If earlier new levels still wait to be shown, prev_Level stays, so that all are shown together.
    if (!hasUserLevelUpEvent) prev_Level = before;
    if (userinfo->level <= before) return;
    hasUserLevelUpEvent = true;
    for (auto& row : GameDataTable::Instance().GetUserExpDataArr())
        if (row->Level > before && row->Level <= userinfo->level)
            OpenedNews::add(UtilFunctions::IsOepnContentsFlag_levelup(row->Level));
}

// ---- Links that the server opens or closes ----

std::optional<std::string> UserDataManager::EVENT_URL() const {
    if (serverLockInfo && !serverLockInfo->bURLLink) return std::nullopt;
    return event_server_url;
}

std::optional<std::string> UserDataManager::CAFE_URL() const {
    if (!serverLockInfo || !serverLockInfo->bURLLink) return std::nullopt;
    return cafe_serve_url;
}

bool UserDataManager::HAS_EVENT_URL2() const {
    if (serverLockInfo && !serverLockInfo->bURLLink) return false;
    DateTime now = Now();
    return event_server_url2_start_date <= now && now < event_server_url2_end_date;
}

// ---- Free slots: items and runes that heroes wear need none ----

template <class T>
static int notWorn(const OrderedMap<int64_t, Shared<T>>& owned) {
    return static_cast<int>(
        std::count_if(owned.begin(), owned.end(), [](auto& entry) { return entry.second->equip_char_id == 0; }));
}

int UserDataManager::HeroSlotEmptyCount() const { return userinfo->HERO_SLOTS() - static_cast<int>(charInfo->size()); }
bool UserDataManager::HasHeroFull() const { return HeroSlotEmptyCount() <= 0; }
int UserDataManager::ItemSlotEmptyCount() const { return userinfo->ITEM_SLOTS() - notWorn(*newItemInfo); }
bool UserDataManager::HasItemFull() const { return ItemSlotEmptyCount() <= 0; }
bool UserDataManager::HasRuneFull() const { return notWorn(*runeInfo) >= userinfo->RUNE_SLOTS(); }
bool UserDataManager::HasGrinderFull() const {
    auto owned =
        std::count_if(GrinderInfos->begin(), GrinderInfos->end(), [](auto& entry) { return entry.first != 0; });
    return owned >= userinfo->GRINDER_SLOTS();
}

int UserDataManager::GetNeedSoulStoneCount(int vnum) const {
    const int* summoned = heroSoulStoneInfos ? heroSoulStoneInfos->find(vnum) : nullptr;
    if (!summoned) return 0;
    auto hero = GameDataTable::Instance().GetHeroInfo(vnum);
    if (!hero) throw MissingKeyError(format("[GetNeedSoulStoneCount] There is no hero {0}", vnum));
    return std::min(hero->SoulStoneMax, hero->SoulStoneMin + *summoned * hero->SoulStoneDelta);
}

// ---- Progress on stages ----

UserDataManager::ActInfos* UserDataManager::GetActInfos(WORLD_TYPE world) {
    const auto progress = kindOf(world).progress;
    return progress ? progress(*this) : nullptr;
}

Shared<StageInfo> UserDataManager::GetStageInfo(WORLD_TYPE world, int Act, int Stage,
                                                DUNGEON_DIFFICULTY difficulty) const {
    if (world == WORLD_TYPE::DUNGEON || world == WORLD_TYPE::PROP)
        if (auto real = GameDataTable::Instance().GetDungeonMinMaxStageData(world, Act, Stage, difficulty)) {
            Act = real->act;
            Stage = real->stage;
            difficulty = real->difficulty;
        }
    auto* acts = const_cast<UserDataManager*>(this)->GetActInfos(world);
    if (!acts) return nullptr;
    auto* act = acts->find(GetActKey(world, Act, difficulty));
    return act ? (*act)->stageInfos.valueOr(std::to_string(Stage), nullptr) : nullptr;
}

std::string UserDataManager::GetActKey(WORLD_TYPE world, int Act, DUNGEON_DIFFICULTY difficulty) {
    return format("{0}_{1}_{2}", enumText(world), Act, enumText(difficulty));
}

bool UserDataManager::GetActKeyToInfos(std::string_view key, WORLD_TYPE& world, int& Act,
                                       DUNGEON_DIFFICULTY& difficulty) {
    world = {};
    Act = 0;
    difficulty = {};
    auto parts = split(key, '_');
    if (parts.size() != 3) return false;
    world = toEnum<WORLD_TYPE>(parts[0]);
    Act = toInt(parts[1]);
    difficulty = toEnum<DUNGEON_DIFFICULTY>(parts[2]);
    return true;
}

RECORD(UserDataManager::InviteInfo) { FIELDS(totalCount, rewardCount); }
RECORD(UserDataManager::ClientLog) { FIELDS(nid, os, lang, v, rsn, message); }

// ---- Logout and change of player ----

// Ends the session before the data changes: otherwise a SessionState could alter the next player's data.
PlayerData UserDataManager::ReplacePlayer(PlayerData next) {
    PlayerSession::End();
    return std::exchange(static_cast<PlayerData&>(*this), std::move(next));
}

void UserDataManager::ClearWorldInfo_Logout() { ReplacePlayer(PlayerData::LoggedOut()); }

} // namespace game
