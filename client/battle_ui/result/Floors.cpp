#include "client/battle_ui/result/Floors.h"

#include <utility>

#include "client/battle/entry/LobbyRoad.h"
#include "client/model/BattleKind.h"
#include "client/model/UserDataManager.h"
#include "client/records/UserInfo.h"
#include "client/ui/MessageBox.h"
#include "client/ui/UtilPanels.h"
#include "engine/widgets/Localization.h"

namespace game {

bool hasLevelFor(const WorldDungeonRewardData& stage) {
    const auto& self = user().userinfo;
    return (self ? self->level : 1) >= stage.limited_userlevel;
}

FloorWalk::Floor FloorWalk::next(const WorldDungeonRewardData& stage, int index, bool isCleared) {
    const bool isNext = !isCleared && index == last + 1;
    const bool showsLevel = stage.limited_userlevel != std::exchange(level, stage.limited_userlevel) && level >= 1;
    if (isCleared) last = index;
    return {isCleared, isNext, isCleared || (isNext && hasLevelFor(stage)), showsLevel};
}

std::string levelText(const WorldDungeonRewardData& stage) {
    return localized("Text_Tower_LevelLock", stage.limited_userlevel);
}

void tellWhyClosed(const Object& floor, const WorldDungeonRewardData& stage) {
    UtilFunctions::CreateTooltipBox(floor.transform().position(),
                                    hasLevelFor(stage) ? localized(kindOf(stage.world).notReached) : levelText(stage));
}

Task<bool> confirmFloor(bool isCleared) {
    co_return !isCleared || co_await MessageBox::Confirm("Text_TowerOfExam_Clear", "Text_OK", "Text_Cancel");
}

Task<> enterFloor(WorldDungeonRewardData stage, bool isCleared) {
    if (!co_await confirmFloor(isCleared)) co_return;
    if (LobbyRoad::isOpen()) LobbyRoad::OpenBattleInfo(stage.world, stage.act, stage.stage, stage.difficulty);
    else co_await MessageBox::Tell("Not found world!");
}

} // namespace game
