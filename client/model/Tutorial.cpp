#include "client/model/Tutorial.h"

#include <algorithm>

#include "client/data/Constants.h"
#include "client/data/MemberText.h"
#include "client/model/FeatureLock.h"
#include "client/model/UserDataManager.h"
#include "client/records/UserInfo.h"
#include "engine/core/World.h"
#include "engine/widgets/Localization.h"

namespace game {

static bool hasCleared(int act, int stage, DUNGEON_DIFFICULTY difficulty = DUNGEON_DIFFICULTY::EASY) {
    const UserDataManager* player = UserDataManager::Instance.get();
    const auto progress = player ? player->GetStageInfo(WORLD_TYPE::DUNGEON, act, stage, difficulty) : nullptr;
    return progress && progress->clear;
}

bool FeatureLock::IsClosed(std::string& why) const {
    if (isClosed) return isClosed(why);
    if (act) {
        why = difficulty == DUNGEON_DIFFICULTY::EASY
                  ? localized("Text_LockStage", act, stage)
                  : localized("Text_LockStage_Difficulty", act, stage, memberText<"Text_Difficulty_">(difficulty));
        return !hasCleared(act, stage, difficulty);
    }
    why = localized("Text_LockUserLevel", level);
    const UserDataManager* player = UserDataManager::Instance.get();
    return !player || !player->userinfo || player->userinfo->level < level;
}

static bool isInBaseTutorial(std::string& why) {
    const bool hasBegun = hasCleared(1, 4);
    why = hasBegun ? localized("Text_CheckTutorial_Basic") : localized("Text_LockStage", 1, 4);
    const bool hasToEquip = !hasCleared(1, 5) && Tutorial::CheckCondition("Tutor_6"); // the first sword is not worn yet
    return !hasBegun || hasToEquip;
}

using enum Tutorial::LOCK_CATEGORY;
using enum DUNGEON_DIFFICULTY;
static const FeatureLock locks[] = {
    FeatureLockRow{.category = HERO_INV, .act = 1, .stage = 2},
    FeatureLockRow{.category = REPEAT_BATTLE, .act = 1, .stage = 2},
    FeatureLockRow{.category = HERO_INV_ENHANCE, .act = 1, .stage = 4},
    FeatureLockRow{.category = ETC, .act = 1, .stage = 4},
    FeatureLockRow{.category = ARENA, .act = 2, .stage = 8},
    FeatureLockRow{.category = SOUL_DUNGEON, .act = 3, .stage = 8},
    FeatureLockRow{.category = CAT_DUNGEON, .act = 1, .stage = 4, .difficulty = HARD},
    FeatureLockRow{.category = PROP_DUNGEON, .act = 1, .stage = 8, .difficulty = HARD},
    FeatureLockRow{.category = GUERILLA_DUNGEON, .act = 2, .stage = 8, .difficulty = HARD},
    FeatureLockRow{.category = GUERILLA, .act = 2, .stage = 8, .difficulty = HARD},
    FeatureLockRow{.category = TOWER_OF_EXAM, .level = 10},
    FeatureLockRow{.category = HEROADVENT, .level = 10},
    FeatureLockRow{.category = WROLD_BOSS, .level = Constants::WORLDBOSS_LIMITLEVEL},
    FeatureLockRow{.category = GUILD, .level = Constants::GUILD_LIMITLEVEL},
    FeatureLockRow{.category = BASE_TUTORIAL, .isClosed = isInBaseTutorial}};

bool Tutorial::IsLock(LOCK_CATEGORY category, std::string* why) {
    std::string none;
    std::string& message = why ? *why : none;
    message.clear();
    if (bNoTutorial) return false;
    const auto& all = FeatureLock::all();
    const auto lock = std::ranges::find(all, category, &FeatureLock::category);
    // A category without a FeatureLock, such as CRYSTAL_STORE, is always locked.
    return lock == all.end() || (*lock)->IsClosed(message);
}

static const bool forgets = (World::addReset([] { Tutorial::bNoTutorial = false; }), true);

} // namespace game
