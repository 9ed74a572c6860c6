#include "client/battle/dangers/LightSleeper.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "client/battle/Battle.h"
#include "client/battle/Skill.h"
#include "client/battle/Units.h"
#include "client/battle/blows/BlowNotice.h"
#include "client/battle/blows/BlowStopping.h"
#include "client/battle/dangers/Sleeper.h"
#include "client/battle/orders/StandingOrder.h"
#include "client/battle/signs/BattleDisplay.h"
#include "client/battle/signs/GuideWords.h"
#include "client/battle/signs/UnitSign.h"
#include "client/battle/signs/UnitWords.h"
#include "client/battle/statuses/StatusKind.h"
#include "engine/base/Format.h"
#include "engine/base/Number.h"
#include "engine/widgets/Localization.h"

namespace game {

// Skills that heroes have cast earlier, for example in the last zone, don't count as noise.
void LightSleeper::onStarted() { heardUntil = battleTime(); }

// Adds the noise `by` of one more skill. The old noise is first rounded up to a multiple of `by`, so that the monster
// can say how many skills are left until it wakes.
static float louder(float noise, float by) {
    constexpr float rounding = 0.001f;
    return by * (std::ceil(noise / by - rounding) + 1);
}

float LightSleeper::SecondsToWait(int others) const {
    constexpr float rounding = 0.001f;
    // At this noise, two more skills would wake the unit, but not a single one.
    const float harmless = Loud * (std::ceil(1 / Loud - rounding) - 2);
    float then = noise;
    for (int i = 0; i < others; i++) then = louder(then, Loud);
    return std::max(0.0f, then - harmless) / std::max(Fades, 0.01f);
}

std::vector<PlayerController*> LightSleeper::Listen() {
    // Skills cast in this step are left for the next call, since other heroes may still cast in this step.
    const float now = battleTime(), since = std::exchange(heardUntil, now);
    std::vector<PlayerController*> casters;
    eachUnit(unitOf(&object())->EnemyTag(), [&](PlayerController& enemy) {
        for (auto& skill : enemy.skills)
            if (skill && skill->castAt > 0 && skill->castAt >= since && skill->castAt < now) casters.push_back(&enemy);
    });
    return casters;
}

void LightSleeper::onPhysicsStep() {
    auto* unit = unitOf(&object());
    if (!unit || unit->IsDead()) return;
    if (object().component<Woken>()) return WatchAwake();
    // The skills charge only when the unit is awake. So it has time to say what woke it before it announces a skill.
    for (auto& skill : unit->skills)
        if (skill) skill->SetSkillTime(0);
    if (!unit->IsSleep() || !object().component<Sleeper>()) return;
    noise = std::max(0.0f, noise - Fades * stepLength());
    const auto casters = Listen();
    if (casters.empty()) return;
    for (size_t i = 0; i < casters.size(); i++) noise = louder(noise, Loud);
    Mutter();
    if (noise >= 1) unit->Status.ClearStatus(EffectType::Sleep);
}

// Lets the unit say how many skills are left until it wakes, with a text for each number: "Hm?" for 3, "Shh!" for 2.
void LightSleeper::Mutter() const {
    const int left = static_cast<int>(std::ceil((1 - noise) / Loud));
    const std::string words = engine::format("Text_Battle_Noise{0}", left);
    if (Localization::has(words)) UnitWords::say(*unitOf(&object()), localized(words));
}

// ---- Awake ----

bool LightSleeper::CanCalmDown() const {
    const Battle* battle = Battle::Current();
    return Calms > 0 && object().component<Woken>() && battle && !battle->bKeyMobAllDeath;
}

int LightSleeper::FineFor(const PlayerController& caster) const {
    const PlayerController& unit = *unitOf(&object());
    const bool canThrow = object().component<Woken>() && !unit.IsDead() && !unit.IsKeptFromSkills();
    return canThrow ? share(caster.characterInfo->HPMaximum, Fine) : 0;
}

Task<> LightSleeper::Throw(Ref<PlayerController> caster) {
    constexpr float flight = 0.45f; // seconds that the book is in the air
    UnitWords::say(*unitOf(&object()), localized("Text_Battle_Noise2"));
    if (Book) clone(*Book, caster->LandPosition(), {});
    co_await battleSeconds(flight);
    if (!caster || caster->IsDead()) co_return;
    const int fine = share(caster->characterInfo->HPMaximum, Fine);
    caster->object().send("OnUseDamage", fine);
    if (caster->hud) caster->hud->OnDamage(*caster, fine, false);
}

bool LightSleeper::HasJustNoddedOff() const {
    constexpr float moment = 1.5f;
    return battleTime() < noddedOffAt + moment;
}

void LightSleeper::WatchAwake() {
    if (!std::exchange(wasAwake, true)) {
        noise = 1;
        SayWhatWokeIt();
    }
    const auto casters = Listen();
    noise = casters.empty() ? std::max(0.0f, noise - Calms * stepLength()) : 1;
    for (PlayerController* caster : casters)
        if (FineFor(*caster) > 0) start(Throw(*caster));
    if (!CanCalmDown()) return;
    if (noise == 0) return NodOff();
    // Seconds from the announcement of a skill to its blow. If the unit will fall asleep sooner, it announces no skill:
    // the player would try to stop a blow that never comes.
    constexpr float signToBlow = 4;
    PlayerController& unit = *unitOf(&object());
    if (noise > signToBlow * Calms || announcesBlow(unit)) return;
    for (auto& skill : unit.skills)
        if (skill) skill->SetSkillTime(std::min(skill->skillTime, skill->Cost - BlowNotice::Longest()));
}

void LightSleeper::SayWhatWokeIt() const {
    const bool byBlow = object().component<Woken>()->byBlow;
    UnitWords::say(*unitOf(&object()), localized(byBlow ? "Text_Battle_Struck" : "Text_Battle_Woken"));
}

void LightSleeper::NodOff() {
    PlayerController& unit = *unitOf(&object());
    Battle& battle = *Battle::Current();
    if (battle.bAllKeyMob && std::exchange(unit.KeyMob, false)) battle.keyMobLength--;
    UnitWords::say(unit, localized("Text_Battle_Asleep"));
    for (auto& skill : unit.skills)
        if (skill) skill->SetSkillTime(0); // withdraws an announced skill without showing it as stopped
    noddedOffAt = battleTime();
    wasAwake = false;
    object().component<Woken>()->remove();
    object().add<Sleeper>();
    eachUnit(unit.EnemyTag(), [&](PlayerController& enemy) { // heroes stop fighting the unit, or they would wake it
        if (auto* order = enemy.object().component<StandingOrder>(); order && order->IsAgainst(object()))
            order->Forget();
        if (enemy.selectedTarget.get() == &object()) enemy.selectedTarget = nullptr;
        if (enemy.attackTarget.get() != &object()) return;
        enemy.attackTarget = nullptr;
        if (enemy.StateName() == "Attack") enemy.SetState(enemy.DoNextAI());
    });
}

static const UnitSigns lightSleepers([](const PlayerController& unit) -> std::optional<UnitSign> {
    const auto* sleeper = unit.object().component<LightSleeper>();
    if (!sleeper || (!unit.object().component<Sleeper>() && !sleeper->CanCalmDown())) return {};
    const bool isAwake = unit.object().component<Woken>(), isTense = !isAwake && sleeper->SecondsToWait() > 0;
    return UnitSign{.icon = StatusKind::Of(EffectType::Sleep).Icon(),
                    // Danger: the next skill would wake the unit, so the skill buttons are dark.
                    .meaning = isTense ? UnitSign::Meaning::Danger : UnitSign::Meaning::Spare,
                    .ready = clamp01(sleeper->Noise())};
});

// A danger that the tutorial explains: the next skill could wake this sleeper.
static const DangerSigns words({{"FoeHears", foeNumbered<Sleeper, LightSleeper>, isNumbered}});

REGISTER(LightSleeper, Component) { FIELDS(Loud, Fades, Calms, Fine, Book); }

} // namespace game
