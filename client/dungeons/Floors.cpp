/*
 * Decides which floors are open and leads the player into one. A FloorWalk carries the last
 * cleared index and the last required level from one floor to the next, so one walk serves one
 * pass from the lowest floor up. The same level test opens a floor and words the tooltip of a
 * closed one.
 */
#include "client/dungeons/Floors.h"

#include <utility>

#include "client/lobby/WorldMapScript.h"
#include "client/model/UserDataManager.h"
#include "client/records/UserInfo.h"
#include "client/ui/MessageBox.h"
#include "client/ui/UtilPanels.h"
#include "engine/widgets/Localization.h"

namespace game {

static bool hasLevelFor(const WorldDungeonRewardData& stage) {
    // Without user data the player counts as level 1.
    const auto& user = UserDataManager::Instance->userinfo;
    return (user ? user->level : 1) >= stage.limited_userlevel;
}

FloorWalk::Floor FloorWalk::next(const WorldDungeonRewardData& stage, int index, bool isCleared) {
    // With floors 0 and 1 cleared, last is 1, so only index 2 can be next.
    const bool isNext = !isCleared && index == last + 1;
    // The exchange stores the new level before it is compared with 1. Required levels 0, 10, 10,
    // 20 give false, true, false, true.
    const bool showsLevel = stage.limited_userlevel != std::exchange(level, stage.limited_userlevel) && level >= 1;
    if (isCleared) last = index;
    return {isCleared, isNext, isCleared || (isNext && hasLevelFor(stage)), showsLevel};
}

void tellWhyClosed(const Object& floor, const WorldDungeonRewardData& stage) {
    UtilFunctions::CreateTooltipBox(floor.transform().position(),
                                    hasLevelFor(stage) ? localized("Text_Tower_Not_Opened")
                                                       : localized("Text_Tower_LevelLock", stage.limited_userlevel));
}

// The stage is taken by value because the coroutine still needs it after waiting for the player's
// answer.
Task<> enterFloor(WorldDungeonRewardData stage, bool isCleared) {
    if (isCleared && !co_await MessageBox::Confirm("Text_TowerOfExam_Clear", "Text_OK", "Text_Cancel")) co_return;
    if (WorldMapScript* lobby = UtilFunctions::GetWorldMapScript())
        lobby->OpenBattleInfo(stage.world, stage.act, stage.stage, stage.difficulty);
    else co_await MessageBox::ShowOk("Not found world!", {}, "Text_OK");
}

} // namespace game
