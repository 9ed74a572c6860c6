#include "client/battle/LightSleeper.h"

#include <algorithm>
#include <utility>

#include "client/battle/Skill.h"
#include "client/battle/Sleeper.h"
#include "client/battle/StatusKind.h"
#include "client/battle/UnitSign.h"
#include "client/battle/Units.h"

namespace game {

// What its enemies have cast before, in the zones behind them, was no noise here.
void LightSleeper::onStarted() { heardUntil = battleTime(); }

void LightSleeper::onPhysicsStep() {
    auto* unit = unitOf(&object());
    if (!unit || !unit->IsSleep() || !object().component<Sleeper>()) return;
    noise = std::max(0.0f, noise - Fades * stepLength());
    const float now = battleTime(), before = std::exchange(heardUntil, now); // others cast later in the same step
    eachUnit(unit->EnemyTag(), [&](const PlayerController& enemy) {
        for (auto& skill : enemy.skills)
            if (skill && skill->castAt > 0 && skill->castAt >= before && skill->castAt < now) noise += Loud;
    });
    if (noise >= 1) unit->Status.ClearStatus(EffectType::Sleep);
}

static const UnitSigns lightSleepers([](const PlayerController& unit) -> std::optional<UnitSign> {
    const auto* ears = unit.object().component<LightSleeper>();
    if (!ears || !unit.object().component<Sleeper>()) return {};
    const std::string icon = StatusKind::Of(EffectType::Sleep).Icon();
    return UnitSign{.icon = icon, .meaning = UnitSign::Meaning::Spare, .ready = ears->Noise()};
});

REGISTER(LightSleeper, Component) { FIELDS(Loud, Fades); }

} // namespace game
