#include "client/battle/dangers/LetsGo.h"

#include <algorithm>

#include "client/battle/Skill.h"
#include "client/battle/Units.h"
#include "client/battle/blows/BlowStopping.h"
#include "client/battle/blows/Debut.h"
#include "client/battle/orders/StandingOrder.h"
#include "client/battle/signs/UnitWords.h"
#include "client/battle/units/StatusRules.h"
#include "engine/widgets/Localization.h"

namespace game {

// Returns the battle time from which an order to attack the unit frees the heroes whom it holds; 0: any order does. For
// a boss or a new monster (Debut), this is when the hold began: the player first has to see what the monster does.
static float ordersCountFrom(const PlayerController& unit) {
    if (!(unit.Boss || unit.object().component<Debut>()) || !holdsAnybody(unit)) return 0;
    float begun = 0;
    for (const auto& skill : unit.skills)
        if (skill && endsByHand(*skill)) begun = std::max(begun, skill->castAt);
    return begun;
}

static bool isAnswer(const PlayerController& unit, const HitInfo& hit, bool holds) {
    if (!hit.Attacker) return false;
    const float from = ordersCountFrom(unit);
    const auto isAimed = [&](auto& skill) {
        return skill && static_cast<int>(skill->id()) == hit.ExtraParam && !skill->castByAuto &&
               skill->castAt >= from && skill->SelectedTarget() == &unit.object();
    };
    return (wasSentTo(*hit.Attacker, unit) && wasSentSince(*hit.Attacker, from)) ||
           (holds && std::ranges::any_of(hit.Attacker->skills, isAimed));
}

// Whether the unit announces the skill with which it holds heroes. A boss holds heroes without a warning, so the skill
// that he announces is another one.
static bool isAboutToHold(const PlayerController& unit) { return !unit.Boss && announcesBlow(unit); }

void LetsGo::OnHit(HitInfo hit) {
    PlayerController& unit = *unitOf(&object());
    const bool holds = holdsAnybody(unit);
    if (unit.IsDead() || !(holds || isAboutToHold(unit)) || !isAnswer(unit, hit, holds)) return;
    if (!holds) return interrupt(unit, hit.Attacker.get(), Startled); // the unit was only about to hold somebody
    object().send("OnLetGo");
    letGo(unit);
    for (auto& skill : unit.skills)
        if (skill) skill->SetSkillTime(0); // the skills have to charge anew
    UnitWords::say(unit, localized(Words)); // before daze(): the screen explains the stun only if nobody speaks
    daze(unit, hit.Attacker.get(), Startled);
}

REGISTER(LetsGo, Component) {
    FIELDS(Startled, Words);
    OPERATIONS(OnHit);
}

} // namespace game
