#include "client/battle/EmptyShell.h"

#include "client/battle/Battle.h"
#include "client/battle/BlowStopping.h"
#include "client/battle/Debut.h"
#include "client/battle/Leaderless.h"
#include "client/battle/Sleeper.h"
#include "client/battle/StoryFight.h"
#include "client/battle/UnitWords.h"
#include "client/battle/Units.h"
#include "engine/widgets/Localization.h"

namespace game {

// Those who sleep, or run already, are no company. A shell that is about to sneeze does so first: the player has made room.
static bool isAlone() {
    bool isAny = false;
    eachUnit(names::Monster, [&](const PlayerController& other) {
        const Object& object = other.object();
        const bool isIdleShell = object.component<EmptyShell>() && !other.IsPlayingSkill() && !announcesBlow(other);
        const bool isNone =
            isIdleShell || object.component<Leaderless>() || object.component<Sleeper>() || other.Goldencat;
        isAny |= !isNone && !other.IsDead();
    });
    return !isAny;
}

void EmptyShell::onPhysicsStep() {
    constexpr float pause = 0.8f, trembles = 1; // seconds
    PlayerController* unit = unitOf(&object());
    const Battle* battle = Battle::Current();
    const auto* debut = object().component<Debut>();
    if (!unit || unit->IsDead() || !unit->InGround() || !battle || !battle->IsPlaying() || !isStoryFight()) return;
    if ((debut && debut->Now() == Debut::State::Waits) || object().component<Leaderless>()) return;
    if (!isAlone()) aloneSince = 0;
    else if (aloneSince == 0) aloneSince = battleTime();
    if (aloneSince == 0 || battleTime() < aloneSince + pause) return;
    UnitWords::say(*unit, localized("Text_Battle_Empty"));
    object().add<Leaderless>().Follow(*unit, trembles);
}

REGISTER(EmptyShell, Component) {}

} // namespace game
