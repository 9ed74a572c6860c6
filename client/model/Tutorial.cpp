#include "client/model/Tutorial.h"

#include <algorithm>
#include <utility>

#include "client/data/GameDataTable.h"
#include "client/data/Stages.h"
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

bool Tutorial::IsLock(LOCK_CATEGORY category, std::string* why) {
    std::string none;
    std::string& message = why ? *why : none;
    message.clear();
    if (bNoTutorial) return false;

    auto byStage = [&](int act, int number) {
        const StoryStage stage = existing({act, number});
        message = localized("Text_LockStage", stage.first, stage.second);
        return !hasCleared(stage);
    };
    switch (category) {
        using enum LOCK_CATEGORY;
        case HERO_INV:
        case REPEAT_BATTLE: return byStage(1, 2);
        case HERO_INV_ENHANCE:
        case ETC: return byStage(1, 4);
        case ARENA: return byStage(2, 8);
        case SOUL_DUNGEON: return byStage(3, 8);
        case CAT_DUNGEON: return byStage(4, 1);
        case PROP_DUNGEON: return byStage(4, 8);
        case GUERILLA_DUNGEON:
        case GUERILLA: return byStage(5, 8);
        case TOWER_OF_EXAM:
        case HEROADVENT:
        case WROLD_BOSS:
        case GUILD: {
            constexpr int level = 10;
            message = localized("Text_LockUserLevel", level);
            const UserDataManager* player = UserDataManager::Instance.get();
            return !player || !player->userinfo || player->userinfo->level < level;
        }
        case BASE_TUTORIAL:
            message = localized("Text_CheckTutorial_Basic");
            return !hasCleared({1, 4}) || CheckCondition("Tutor_6"); // it has not shown how to put on equipment
        case CRYSTAL_STORE: return true;
    }
    return true;
}

static const bool forgets = (World::addReset([] { Tutorial::bNoTutorial = false; }), true);

} // namespace game
