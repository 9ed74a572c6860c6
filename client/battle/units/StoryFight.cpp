#include "client/battle/units/StoryFight.h"

#include <utility>

#include "client/battle/Battle.h"
#include "client/battle/PlayerController.h"
#include "client/battle/Units.h"
#include "client/model/UserDataManager.h"
#include "client/records/UserInfo.h"

namespace game {

bool isStoryFight() {
    const EnterBattleInfo* info = Battle::BATTLE_INFO();
    const Battle* battle = Battle::Current();
    return info && info->world == WORLD_TYPE::DUNGEON && battle && !battle->TestGame;
}
bool isStoryHero(const PlayerController& unit) {
    return isStoryFight() && unit.object().tag() == names::Player && !unit.summon_Hero;
}

Shared<StageInfo> stageProgress() {
    const EnterBattleInfo* info = Battle::BATTLE_INFO();
    const UserDataManager* player = UserDataManager::Instance.get();
    return info && player ? player->GetStageInfo(info->world, info->Act, info->Stage, info->difficult) : nullptr;
}
bool isKnownStage() {
    const auto progress = stageProgress();
    return progress && progress->clear;
}
bool isNewUpTo(int act, int stage) {
    const EnterBattleInfo* info = Battle::BATTLE_INFO();
    return info && info->world == WORLD_TYPE::DUNGEON && info->difficult == DUNGEON_DIFFICULTY::EASY &&
           std::pair(info->Act, info->Stage) <= std::pair(act, stage) && !isKnownStage();
}

} // namespace game
