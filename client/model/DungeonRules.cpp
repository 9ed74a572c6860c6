#include "client/model/DungeonRules.h"

#include <iterator>

#include "client/data/GameDataTable.h"
#include "client/data/Stages.h"
#include "client/data/Story.h"
#include "client/model/BattleKind.h"
#include "client/model/Money.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/WorldRequests.h"
#include "client/records/UserInfo.h"
#include "engine/widgets/Localization.h"

namespace game::UtilFunctions {

static WorldDungeonRewardData rowOf(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficulty) {
    return GameDataTable::Instance().GetStageRewardInfo(world, act, stage, difficulty);
}

// ---- The price ----

bool CheckDungeonCost(WORLD_TYPE worldType, int act, int stage, DUNGEON_DIFFICULTY difficulty, std::string& error,
                      PopupType& type) {
    error.clear();
    type = PopupType::POPUP_OK;
    const UserDataManager* player = UserDataManager::Instance.get();
    if (!player || !player->userinfo) {
        error = localized("Text_UserInfo_Is_Null");
        return false;
    }
    const BattleKind& kind = kindOf(worldType);
    if (!kind.price && !kind.limit) return true;
    const auto row = rowOf(worldType, act, stage, difficulty);
    std::string why;
    if (row.act == 0) {
        why = "Text_Not_Found_StageInfo";
    } else if (const EntryRefusal limit = kind.limit ? kind.limit(*player) : EntryRefusal{}; limit.key) {
        why = limit.key;
        type = limit.box;
    } else if (kind.price) {
        why = whyNotPay(*player, priceOf(kind.price->currency, row.cost));
        if (!why.empty()) type = kind.price->box;
    }
    if (why.empty()) return true;
    error = localized(why);
    return false;
}

// ---- Opening times ----

static Shared<StageInfo> progressOf(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficulty) {
    const UserDataManager* player = UserDataManager::Instance.get();
    return player ? player->GetStageInfo(world, act, stage, difficulty) : nullptr;
}

bool CheckDungeonOpen(WORLD_TYPE worldType, int act, int stage, DUNGEON_DIFFICULTY difficult, std::string& msg) {
    msg.clear();
    const BattleKind& kind = kindOf(worldType);
    if (kind.stagesOf) return true;
    if (rowOf(worldType, act, stage, difficult).act == 0) {
        msg = "Text_Not_Found_StageInfo"; // a key, since message boxes translate keys
        return false;
    }
    if (kind.isAlwaysOpen) return true;
    const auto progress = progressOf(worldType, act, stage, difficult);
    if (progress && !progress->CLOSED()) return true;
    // The tower is open, but the player has not reached this floor, for example because all floors have been reset.
    const bool isTooHigh = kind.isTower && !progress && progressOf(worldType, act, 1, difficult);
    msg = localized(isTooHigh ? kind.notReached : kind.closed);
    return false;
}

Task<std::string> WhyClosed(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficulty) {
    std::string why;
    if (CheckDungeonOpen(world, act, stage, difficulty, why)) co_return "";
    if (UserDataManager::Instance) co_await user().world().GetWorldInfo(world);
    CheckDungeonOpen(world, act, stage, difficulty, why);
    co_return why;
}

bool AvailAutoButton(WORLD_TYPE worldType, int act, int stage, DUNGEON_DIFFICULTY difficult) {
    if (!kindOf(worldType).isRepeatable) return false;
    if (rowOf(worldType, act, stage, difficult).act == 0) return false;
    const auto progress = progressOf(worldType, act, stage, difficult);
    return progress && progress->clear;
}

// ---- Names ----

std::string DungeonLevelName(int stage) {
    static constexpr const char* names[] = {"Easy", "Normal",  "Hard",     "Hell",     "Penance",
                                            "Cry",  "Inferno", "Intimate", "Eternity", "Boss"};
    if (stage < 1 || stage > static_cast<int>(std::size(names))) return {};
    return localized(std::string("Text_PropDungeon_") + names[stage - 1]);
}

std::string CheckDungeonLevel(int stage) {
    const std::string name = DungeonLevelName(stage);
    return name.empty() ? name : localized("Text_Tag", name);
}

PROPERTY_TYPE EnterCulvertProp(int DungeonAct) {
    using enum PROPERTY_TYPE;
    static constexpr PROPERTY_TYPE elements[] = {None, Water, Forest, Fire, Dark, Light};
    return DungeonAct > 0 && DungeonAct < static_cast<int>(std::size(elements)) ? elements[DungeonAct] : None;
}

bool IstWorldBossParty(PARTY_TYPE type) { return PARTY_TYPE::WORLDBOSS <= type && type <= PARTY_TYPE::WORLDBOSS_LIGHT; }

// ---- Notices about features that open ----

template <class Test>
static std::vector<std::string> noticesFor(OPEN_FLAG flag, Test test) {
    std::vector<std::string> keys;
    for (auto& row : GameDataTable::Instance().GetContentsOpenFlagDatas(flag))
        if (test(*row)) keys.push_back(row->localKey);
    return keys;
}

std::vector<std::string> IsOepnContentsFlag_Dungeon(WORLD_TYPE world, DUNGEON_DIFFICULTY difficulty, int act,
                                                    int stage) {
    return noticesFor(OPEN_FLAG::DUNGEON_FRIST_CLEAR, [&](const CContentsOpenFlagData& row) {
        return row.world == world && row.difficulty == difficulty && row.act == act && row.stage == stage;
    });
}
std::vector<std::string> IsOepnContentsFlag_levelup(int level) {
    return noticesFor(OPEN_FLAG::USER_LEVELUP, [&](const CContentsOpenFlagData& row) { return row.value00 == level; });
}

} // namespace game::UtilFunctions
