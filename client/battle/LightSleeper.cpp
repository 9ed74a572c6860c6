#include "client/battle/LightSleeper.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "client/battle/Battle.h"
#include "client/battle/Skill.h"
#include "client/battle/Sleeper.h"
#include "client/battle/StandingOrder.h"
#include "client/battle/StatusKind.h"
#include "client/battle/UnitSign.h"
#include "client/battle/UnitWords.h"
#include "client/battle/Units.h"
#include "engine/base/Format.h"
#include "engine/base/Number.h"
#include "engine/widgets/Localization.h"

namespace game {

// What its enemies have cast before, in the zones behind them, was no noise here.
void LightSleeper::onStarted() { heardUntil = battleTime(); }

// In whole skills, as the player counts them: one that has faded by a part still counts.
static float louder(float noise, float by) {
    constexpr float rounding = 0.001f;
    return by * (std::ceil(noise / by - rounding) + 1);
}

float LightSleeper::SecondsToWait() const {
    constexpr float rounding = 0.001f;
    const float most = Loud * (std::ceil(1 / Loud - rounding) - 2); // that one more does not raise to 1
    return std::max(0.0f, noise - most) / std::max(Fades, 0.01f);
}

bool LightSleeper::Listen() {
    const float before = noise, now = battleTime(),
                since = std::exchange(heardUntil, now); // others cast later in a step
    eachUnit(unitOf(&object())->EnemyTag(), [&](const PlayerController& enemy) {
        for (auto& skill : enemy.skills)
            if (skill && skill->castAt > 0 && skill->castAt >= since && skill->castAt < now)
                noise = louder(noise, Loud);
    });
    return noise > before;
}

void LightSleeper::onPhysicsStep() {
    auto* unit = unitOf(&object());
    if (!unit || unit->IsDead()) return;
    if (object().component<Woken>()) return WatchAwake();
    if (!unit->IsSleep() || !object().component<Sleeper>()) return;
    noise = std::max(0.0f, noise - Fades * stepLength());
    if (!Listen()) return;
    Mutter();
    if (noise >= 1) unit->Status.ClearStatus(EffectType::Sleep);
}

// "Hm?", "Shh!", and so on: a text for each number of skills that it still stands.
void LightSleeper::Mutter() const {
    const int left = static_cast<int>(std::ceil((1 - noise) / Loud));
    const std::string words = engine::format("Text_Battle_Noise{0}", left);
    if (Localization::has(words)) UnitWords::say(*unitOf(&object()), localized(words));
}

// ---- Awake ----

// With nobody left to fight for it, somebody has to end the battle.
bool LightSleeper::CanCalmDown() const {
    const Battle* battle = Battle::Current();
    if (Calms <= 0 || !object().component<Woken>() || !battle || battle->bKeyMobAllDeath) return false;
    bool hasFriends = false;
    eachUnit(object().tag(), [&](const PlayerController& other) {
        hasFriends |= &other.object() != &object() && !other.IsDead() && !other.IsSleep();
    });
    return hasFriends;
}

// A shot that was on its way when it fell asleep does not count.
void LightSleeper::WatchAwake() {
    constexpr float moment = 1.5f;
    if (!std::exchange(wasAwake, true)) {
        const bool isStill = battleTime() < noddedOffAt + moment;
        noise = isStill ? 0 : 1;
        if (!isStill) GetUp();
    }
    noise = Listen() ? 1 : std::max(0.0f, noise - Calms * stepLength());
    if (noise == 0 && CanCalmDown()) NodOff();
}

// It says what has woken it, and does at once what it thinks of this.
void LightSleeper::GetUp() const {
    PlayerController& unit = *unitOf(&object());
    UnitWords::say(unit, localized(object().component<Woken>()->byBlow ? "Text_Battle_Struck" : "Text_Battle_Woken"));
    for (auto& skill : unit.skills)
        if (skill) skill->SetSkillTime(skill->Cost);
}

void LightSleeper::NodOff() {
    PlayerController& unit = *unitOf(&object());
    Battle& battle = *Battle::Current();
    if (battle.bAllKeyMob && std::exchange(unit.KeyMob, false)) battle.keyMobLength--;
    UnitWords::say(unit, localized("Text_Battle_Asleep"));
    for (auto& skill : unit.skills)
        if (skill) skill->SetSkillTime(0); // else it looks as if somebody had stopped a blow
    noddedOffAt = battleTime();
    wasAwake = false;
    object().component<Woken>()->remove();
    object().add<Sleeper>();
    eachUnit(unit.EnemyTag(), [&](PlayerController& enemy) { // nobody strikes on
        if (auto* order = enemy.object().component<StandingOrder>(); order && order->IsAgainst(object()))
            order->Forget();
        if (enemy.selectedTarget.get() == &object()) enemy.selectedTarget = nullptr;
        if (enemy.attackTarget.get() != &object()) return;
        enemy.attackTarget = nullptr;
        if (enemy.StateName() == "Attack") enemy.SetState(enemy.DoNextAI());
    });
}

static const UnitSigns lightSleepers([](const PlayerController& unit) -> std::optional<UnitSign> {
    const auto* ears = unit.object().component<LightSleeper>();
    if (!ears || (!unit.object().component<Sleeper>() && !ears->CanCalmDown())) return {};
    const bool isAwake = unit.object().component<Woken>(), isTense = !isAwake && ears->SecondsToWait() > 0;
    return UnitSign{.icon = StatusKind::Of(EffectType::Sleep).Icon(),
                    .meaning = isTense ? UnitSign::Meaning::Danger : UnitSign::Meaning::Spare, // the buttons are dark
                    .ready = clamp01(ears->Noise())};
});

REGISTER(LightSleeper, Component) { FIELDS(Loud, Fades, Calms); }

} // namespace game
