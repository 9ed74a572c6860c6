#include "client/dungeons/TowerStageFriendInfo.h"

#include "client/data/GameDataTable.h"
#include "client/data/Stages.h"
#include "client/records/LobbyRecords.h"
#include "client/social/FriendStageInfoSlot.h"
#include "client/ui/SlotCopies.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Set.h"

namespace game {

void TowerStageFriendInfo::Initialize(const std::vector<Shared<FriendStageInfo>>& infos) {
    if (!infos.empty()) {
        const auto& tables = GameDataTable::Instance();
        const auto stage = tables.GetWorldDungeonInfo(infos.front()->dungeon_id);
        setText(Title, localized(tables.GetStageName(stage.world, stage.act, stage.stage, stage.difficulty)));
        setText(Floor, std::to_string(stage.stage));
    }
    fillGrid(Grid, FriendSlotBase, infos);
    with(ScrollView, [](engine::ScrollView& view) { view.ResetPosition(); });
}

void TowerStageFriendInfo::OnClose() { object().hide(); }

REGISTER(TowerStageFriendInfo, Component) {
    FIELDS(FriendSlotBase, Grid, ScrollView, Title, Floor);
    OPERATIONS(OnClose);
}

} // namespace game
