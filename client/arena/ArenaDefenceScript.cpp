/*
 * Requests the attacks on the player's party and rebuilds the list from the answer, one copy of
 * the base slot for each attack.
 */
#include "client/arena/ArenaDefenceScript.h"

#include "client/arena/ArenaOpponentDefenceSlot.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/ArenaRequests.h"
#include "client/records/ArenaRecords.h"
#include "client/ui/CSUIElementViewGrid.h"
#include "client/ui/SlotCopies.h"
#include "client/ui/UtilPanels.h"
#include "engine/widgets/Set.h"

namespace game {

void ArenaDefenceScript::Initialize(Shared<ArenaInfomation> info) {
    currentArenaInfo = std::move(info);
    start(InitializeProcess());
}

Task<> ArenaDefenceScript::InitializeProcess() {
    BusySign busy;
    // The list stays hidden during the request, because the entries of the previous visit are
    // removed only after the answer. If the request fails, the container is shown again with an
    // empty list.
    setShown(defenceContainer, false);
    const ListOf<ArenaOpponentInformation> attacks = co_await user().arena().GetArenaDefenceList();
    setShown(defenceContainer, true);
    clearSlots(slotList);
    if (attacks)
        fillSlots(slotList, baseSlot, *attacks,
                  [](ArenaOpponentDefenceSlot& slot, auto& attack) { slot.Initialize(attack); });
    with(elementViewScript, [](CSUIElementViewGrid& list) { list.Reposition(); });
}

REGISTER(ArenaDefenceScript, Component) {
    FIELDS(defenceContainer, elementViewScript, baseSlot);
    OPERATIONS(Initialize);
}

} // namespace game
