/*
 * Lets the base class fill in the attacker and then sets the buttons anew, by rules that fit a
 * past attack.
 */
#include "client/arena/ArenaOpponentDefenceSlot.h"

#include "client/model/UtilTime.h"
#include "client/records/ArenaRecords.h"
#include "engine/widgets/Set.h"

namespace game {

int64_t ArenaOpponentDefenceSlot::BATTLE_TARGET() const { return currentInfo ? currentInfo->battle_id : 0; }

void ArenaOpponentDefenceSlot::Initialize(const Shared<ArenaOpponentInformation>& attack) {
    using enum ARENA_BATTLE_STATUS;
    // Must come first, because it also sets the buttons. After a draw, for example, it shows
    // BattleAgain and Visit, which are hidden again below, and the statistics, which it hides, are
    // shown.
    ArenaOpponentUserSlot::Initialize(attack);
    const ARENA_BATTLE_STATUS status = attack->status;
    setShown(Win, status == WIN);
    setShown(Lose, status == LOSE);
    setShown(RevengeComplete, status == REVENGE_FINISH);
    setShown(DrawNoBattle, status == DRAW);
    setText(BattleDateLabel, UtilFunctions::MakeTimeSpanString(attack->battleTime));
    setShown(Battle, status == LOSE);
    setShown(BattleAgain, false);
    setShown(Visit, false);
    setShown(VisitComplete, false);
    setShown(BattleStats, true);
}

REGISTER(ArenaOpponentDefenceSlot, ArenaOpponentUserSlot) {
    FIELDS(Win, Lose, RevengeComplete, DrawNoBattle, BattleDateLabel);
}

} // namespace game
