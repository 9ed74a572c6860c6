#include "client/model/Tutorial.h"

#include <algorithm>
#include <utility>

#include "client/data/GameDataTable.h"
#include "client/data/Stages.h"
#include "client/model/FeatureLock.h"
#include "client/model/UserDataManager.h"
#include "client/records/UserInfo.h"
#include "engine/core/World.h"
#include "engine/widgets/Localization.h"

namespace game {

using StoryStage = std::pair<int, int>; // act and stage

// A feature whose stage lies behind the end of the story opens with the last one before it.
static StoryStage existing(StoryStage wanted) {
    const auto& tables = GameDataTable::Instance();
    constexpr auto easy = DUNGEON_DIFFICULTY::EASY;
    if (tables.GetStageRewardInfo(WORLD_TYPE::DUNGEON, wanted.first, wanted.second, easy).act != 0) return wanted;
    StoryStage last;
    for (auto& row : tables.GetDungeonInfos(WORLD_TYPE::DUNGEON))
        if (const StoryStage stage(row.act, row.stage); row.difficulty == easy && stage < wanted)
            last = std::max(last, stage);
    return last == StoryStage() ? wanted : last;
}

static bool hasCleared(StoryStage stage) {
    const UserDataManager* player = UserDataManager::Instance.get();
    if (!player) return false;
    const auto progress =
        player->GetStageInfo(WORLD_TYPE::DUNGEON, stage.first, stage.second, DUNGEON_DIFFICULTY::EASY);
    return progress && progress->clear;
}

bool FeatureLock::IsClosed(std::string& why) const {
    if (isClosed) return isClosed(why);
    if (act) {
        const StoryStage wanted = existing({act, stage});
        why = localized("Text_LockStage", wanted.first, wanted.second);
        return !hasCleared(wanted);
    }
    why = localized("Text_LockUserLevel", level);
    const UserDataManager* player = UserDataManager::Instance.get();
    return !player || !player->userinfo || player->userinfo->level < level;
}

static bool isInBaseTutorial(std::string& why) {
    why = localized("Text_CheckTutorial_Basic");
    return !hasCleared({1, 4}) || Tutorial::CheckCondition("Tutor_6"); // it has not shown how to put on equipment
}

using enum Tutorial::LOCK_CATEGORY;
static const FeatureLock locks[] = {FeatureLockRow{.category = HERO_INV, .act = 1, .stage = 2},
                                    FeatureLockRow{.category = REPEAT_BATTLE, .act = 1, .stage = 2},
                                    FeatureLockRow{.category = HERO_INV_ENHANCE, .act = 1, .stage = 4},
                                    FeatureLockRow{.category = ETC, .act = 1, .stage = 4},
                                    FeatureLockRow{.category = ARENA, .act = 2, .stage = 8},
                                    FeatureLockRow{.category = SOUL_DUNGEON, .act = 3, .stage = 8},
                                    FeatureLockRow{.category = CAT_DUNGEON, .act = 4, .stage = 1},
                                    FeatureLockRow{.category = PROP_DUNGEON, .act = 4, .stage = 8},
                                    FeatureLockRow{.category = GUERILLA_DUNGEON, .act = 5, .stage = 8},
                                    FeatureLockRow{.category = GUERILLA, .act = 5, .stage = 8},
                                    FeatureLockRow{.category = TOWER_OF_EXAM, .level = 10},
                                    FeatureLockRow{.category = HEROADVENT, .level = 10},
                                    FeatureLockRow{.category = WROLD_BOSS, .level = 10},
                                    FeatureLockRow{.category = GUILD, .level = 10},
                                    FeatureLockRow{.category = BASE_TUTORIAL, .isClosed = isInBaseTutorial}};

bool Tutorial::IsLock(LOCK_CATEGORY category, std::string* why) {
    std::string none;
    std::string& message = why ? *why : none;
    message.clear();
    if (bNoTutorial) return false;
    const auto& all = FeatureLock::all();
    const auto lock = std::ranges::find(all, category, &FeatureLock::category);
    return lock == all.end() || (*lock)->IsClosed(message); // CRYSTAL_STORE never opens
}

static const bool forgets = (World::addReset([] { Tutorial::bNoTutorial = false; }), true);

} // namespace game
