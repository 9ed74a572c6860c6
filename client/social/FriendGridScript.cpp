#include "client/social/FriendGridScript.h"

#include "client/heroes/HeroSlot.h"
#include "client/presentation/UtilScene.h"
#include "client/records/FriendInformation.h"
#include "client/social/FriendSlot.h"
#include "engine/base/Format.h"
#include "engine/core/Object.h"
#include "engine/widgets/Grid.h"

namespace game {

void FriendGridScript::UpdateGrid(const std::vector<Shared<FriendInformation>>& players) {
    slotBase->object().hide();
    for (FriendSlot* old : object().allBelow<FriendSlot>()) {
        old->object().setName("Deleted");
        old->object().hide(); // hidden objects take no cell of the grid
        old->object().destroy();
    }
    for (int i = 0; auto& player : players) {
        Object& line = *UtilFunctions::MakeClone(&slotBase->object());
        line.show();
        line.setName(format("Friend{0:D2}", i++));
        line.component<FriendSlot>()->Initialize(player);
        if (HeroSlot* leader = line.component<HeroSlot>()) leader->Initialize(player->leaderInfo);
    }
    if (Grid* grid = object().component<Grid>()) grid->Reposition();
}

REGISTER(FriendGridScript, Component) {
    FIELDS(slotBase);
    OPERATIONS(UpdateGrid);
}

} // namespace game
