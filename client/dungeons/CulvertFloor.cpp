/*
 * Fills the entry of one culvert floor: its number, lock, clear mark, required level and possible
 * rewards. Initialize sets these from the stage's record and calls ShowItems, which rebuilds the
 * rewards from copies of SlotBase. Whether the floor is open is kept only in the visibility of
 * OpenAnimation, so IsOpen reads it back and Close changes its answer.
 */
#include "client/dungeons/CulvertFloor.h"

#include <cstdlib>

#include "client/data/Drops.h"
#include "client/data/GameDataTable.h"
#include "client/data/Stages.h"
#include "client/items/RewardSlot.h"
#include "client/presentation/UtilScene.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Set.h"

namespace game {

// Reads the leading digits: a name such as "07_Floor" gives 7, and a name without leading digits
// gives 0.
int CulvertFloor::FLOOR() const { return std::atoi(object().name().c_str()); }
bool CulvertFloor::IsOpen() const { return OpenAnimation && OpenAnimation->isShown(); }

void CulvertFloor::Initialize(const WorldDungeonRewardData& stage, bool isOpen, bool isCleared, bool showsLevel) {
    setText(Number, format("{0:D2}", FLOOR()));
    setShown(OpenAnimation, isOpen);
    setShown(Lock, !isOpen);
    setShown(ClearMark, isCleared);
    setShown(LevelLock, showsLevel);
    setText(LevelLock, format("Lv.{0}", stage.limited_userlevel));
    ShowItems(stage);
    setAlpha(ItemBase, isCleared ? 0.35f : 1);
}

// Shows one possible reward from each of the stage's drop groups.
void CulvertFloor::ShowItems(const WorldDungeonRewardData& stage) {
    if (!Items || !SlotBase) return;
    // Spares SlotBase if it sits in the grid itself, since the new slots are copied from it.
    for (Object& old : Items->object().children())
        if (&old != &SlotBase->object()) {
            old.hide();
            old.destroy();
        }
    for (int group : {stage.drop_item01, stage.drop_item02, stage.drop_item03, stage.drop_item04, stage.drop_item05}) {
        if (group == 0) continue;
        // Each group has its own try, so an error in one leaves the others to be shown.
        try {
            const auto drops = GameDataTable::Instance().GetDropList(group);
            if (drops.empty()) continue;
            Object& copy = *UtilFunctions::MakeClone(&SlotBase->object());
            copy.show();
            RewardSlot& slot = *copy.component<RewardSlot>();
            slot.Initialize(*drops.front(), stage.world);
            // Heroes, items and grinders show no amount; other rewards show their largest possible
            // one.
            setShown(slot.amountLabel, !slot.IS_HERO() && !slot.IS_ITEM() && !slot.IS_GRINDER());
            setText(slot.amountLabel, std::to_string(drops.front()->RewardMaxValue));
            slot.ShowRange();
        } catch (const Error& fault) {
            log::error("Floor {0}: {1}", FLOOR(), fault.what());
        }
    }
    Items->RepositionLater();
}

void CulvertFloor::Close() {
    setShown(OpenAnimation, false);
    setShown(ClearMark, false);
    setShown(Lock, true);
}

REGISTER(CulvertFloor, Component) {
    FIELDS(Number, OpenAnimation, ClearMark, Lock, LevelLock, ItemBase, Items, SlotBase);
}

} // namespace game
