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

// The first time everybody sees what he does, also if heroes are busy with him already: only what follows is an answer.
// Somebody is always busy with a chief.
static float answersCountFrom(const PlayerController& unit) { // battle time
    if (!(unit.Boss || unit.object().component<Debut>()) || !holdsAnybody(unit)) return 0;
    float begun = 0;
    for (const auto& skill : unit.skills)
        if (skill && endsByHand(*skill)) begun = std::max(begun, skill->castAt);
    return begun;
}

static bool isAnswer(const PlayerController& unit, const HitInfo& hit, bool holds) {
    if (!hit.Attacker) return false;
    const float from = answersCountFrom(unit);
    const auto isAimed = [&](auto& skill) {
        return skill && static_cast<int>(skill->id()) == hit.ExtraParam && !skill->castByAuto &&
               skill->castAt >= from && skill->SelectedTarget() == &unit.object();
    };
    return (wasSentTo(*hit.Attacker, unit) && wasSentSince(*hit.Attacker, from)) ||
           (holds && std::ranges::any_of(hit.Attacker->skills, isAimed));
}

// What a chief announces is something else.
static bool isAboutToHold(const PlayerController& unit) { return !unit.Boss && announcesBlow(unit); }

void LetsGo::OnHit(HitInfo hit) {
    PlayerController& unit = *unitOf(&object());
    const bool holds = holdsAnybody(unit);
    if (unit.IsDead() || !(holds || isAboutToHold(unit)) || !isAnswer(unit, hit, holds)) return;
    if (!holds) return interrupt(unit, hit.Attacker.get(), Startled); // he was about to
    object().send("OnLetGo"); // while it is still known whom it held
    letGo(unit);
    for (auto& skill : unit.skills)
        if (skill) skill->SetSkillTime(0); // he needs a while to begin anew
    UnitWords::say(unit, localized(Words)); // before anybody can explain that he is dizzy
    daze(unit, hit.Attacker.get(), Startled);
}

REGISTER(LetsGo, Component) {
    FIELDS(Startled, Words);
    OPERATIONS(OnHit);
}

} // namespace game
