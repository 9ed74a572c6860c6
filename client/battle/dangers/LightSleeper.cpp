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

// What its enemies have cast before, in the zones behind them, was no noise here.
void LightSleeper::onStarted() { heardUntil = battleTime(); }

// In whole skills, as the player counts them: one that has faded by a part still counts.
static float louder(float noise, float by) {
    constexpr float rounding = 0.001f;
    return by * (std::ceil(noise / by - rounding) + 1);
}

float LightSleeper::SecondsToWait(int others) const {
    constexpr float rounding = 0.001f;
    const float most = Loud * (std::ceil(1 / Loud - rounding) - 2); // that one more does not raise to 1
    float then = noise;
    for (int i = 0; i < others; i++) then = louder(then, Loud);
    return std::max(0.0f, then - most) / std::max(Fades, 0.01f);
}

std::vector<PlayerController*> LightSleeper::Listen() {
    const float now = battleTime(), since = std::exchange(heardUntil, now); // others cast later in a step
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
    for (auto& skill : unit->skills)
        if (skill) skill->SetSkillTime(0); // or it would announce a blow before it has said anything
    if (!unit->IsSleep() || !object().component<Sleeper>()) return;
    noise = std::max(0.0f, noise - Fades * stepLength());
    const auto casters = Listen();
    if (casters.empty()) return;
    for (size_t i = 0; i < casters.size(); i++) noise = louder(noise, Loud);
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

// Also when its friends have fallen: then the fight ends with that.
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
    constexpr float flight = 0.45f; // seconds, as the book takes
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
        GetUp();
    }
    const auto casters = Listen();
    noise = casters.empty() ? std::max(0.0f, noise - Calms * stepLength()) : 1;
    for (PlayerController* caster : casters)
        if (FineFor(*caster) > 0) start(Throw(*caster));
    if (!CanCalmDown()) return;
    if (noise == 0) return NodOff();
    constexpr float blow = 4; // seconds from its sign on: nobody has to stop what would never come
    PlayerController& unit = *unitOf(&object());
    if (noise > blow * Calms || announcesBlow(unit)) return;
    for (auto& skill : unit.skills)
        if (skill) skill->SetSkillTime(std::min(skill->skillTime, skill->Cost - BlowNotice::Longest()));
}

// It says what has woken it. Whoever lets it sleep again soon never sees its skill.
void LightSleeper::GetUp() const {
    const bool byBlow = object().component<Woken>()->byBlow;
    UnitWords::say(*unitOf(&object()), localized(byBlow ? "Text_Battle_Struck" : "Text_Battle_Woken"));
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

// Each skill is a noise, and the next one could wake it.
static const DangerSigns words({{"FoeHears", foeNumbered<Sleeper, LightSleeper>, isNumbered}});

REGISTER(LightSleeper, Component) { FIELDS(Loud, Fades, Calms, Fine, Book); }

} // namespace game
