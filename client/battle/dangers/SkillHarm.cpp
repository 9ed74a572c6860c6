#include "client/battle/dangers/SkillHarm.h"

#include <algorithm>
#include <vector>

#include "client/battle/Battle.h"
#include "client/battle/Skill.h"
#include "client/battle/Units.h"
#include "client/battle/blows/DamageReflection.h"
#include "client/battle/dangers/LightSleeper.h"
#include "client/battle/dangers/Sleeper.h"
#include "client/battle/orders/MeantTarget.h"
#include "client/battle/orders/StandingOrder.h"
#include "client/battle/statuses/StatusKind.h"

namespace game {

static std::optional<SkillHarm> priceOf(const PlayerController& caster) {
    if (!caster.Status.IsActive()) return {};
    for (const StatusKind& kind : StatusKind::All())
        if (kind.price && caster.Has(kind.type))
            return SkillHarm{.icon = kind.Icon(), .health = kind.price(caster, caster.Status[kind.type].Amount)};
    return {};
}

static std::string sleepIcon() { return StatusKind::Of(EffectType::Sleep).Icon(); }

template <class Kind>
static std::vector<const Kind*> living() {
    std::vector<const Kind*> found;
    for (const Kind& one : componentsOf<Kind>())
        if (isAlive(Ref<Object>(one.object()))) found.push_back(&one);
    return found;
}

// Returns how many skills the player has ordered that have not begun yet.
static int orderedSkills(const PlayerController& caster) {
    int count = 0;
    eachUnit(caster.MemberTag(), [&](const PlayerController& hero) { count += !hero.IsDead() && aimedSkillOf(hero); });
    return count;
}

// Returns the harm that the noise of a skill would do. A LightSleeper would wake up or, if it is awake, throw a book at
// the caster. Empty: no harm.
static std::optional<SkillHarm> noiseOf(const PlayerController& caster) {
    for (const LightSleeper* lightSleeper : living<LightSleeper>()) {
        const bool isAsleep = lightSleeper->object().component<Sleeper>();
        if (const float seconds = isAsleep ? lightSleeper->SecondsToWait(orderedSkills(caster)) : 0; seconds > 0)
            return SkillHarm{.icon = sleepIcon(), .seconds = seconds};
        if (const int fine = lightSleeper->FineFor(caster)) return SkillHarm{.icon = sleepIcon(), .health = fine};
    }
    return {};
}

// ---- Blows ----

bool wouldStrike(const Skill& skill, const PlayerController& foe, const PlayerController& aimedAt, float beside) {
    if (&foe == &aimedAt) return true;
    // A skill for a single target, or one without damage, strikes nobody else.
    if ((skill.TargetCount == 1 && !skill.Pierces()) || skill.Amount == 0) return false;
    const Skill::Area area = skill.AreaOfBlow(aimedAt);
    const float gap = distance(foe.LandPosition(), area.centre) - area.reach - foe.move_radius();
    return area.reach <= 0 || gap <= beside;
}

static bool mightWake(const Skill& skill, const PlayerController& aimedAt) {
    constexpr float near = 1; // metres beside the struck area: units may still move into it
    return skill.Target() != Skill::TargetType::Team && std::ranges::any_of(living<Sleeper>(), [&](auto* sleeper) {
               return wouldStrike(skill, *unitOf(&sleeper->object()), aimedAt, near);
           });
}

// Returns the units at whom the skill could be cast now. A skill that the player doesn't aim strikes around the enemy
// whom its caster fights, or else around the caster.
static std::vector<const PlayerController*> targetsOf(const Skill& skill) {
    if (skill.Interaction == Skill::InteractionType::None) {
        const PlayerController* target = skill.UnaimedTarget();
        return {target ? target : skill.Owner()};
    }
    std::vector<const PlayerController*> foes;
    eachUnit(skill.Owner()->EnemyTag(), [&](const PlayerController& foe) {
        if (canBeChosen(foe) && !foe.object().component<Sleeper>()) foes.push_back(&foe);
    });
    return foes;
}

// Whether the skill could wake a sleeper, whichever target the player chooses.
static bool wouldWake(const Skill& skill) {
    const auto targets = targetsOf(skill);
    return !targets.empty() && std::ranges::all_of(targets, [&](auto* target) { return mightWake(skill, *target); });
}

// ---- All kinds of harm ----

std::optional<SkillHarm> harmOf(const Skill& skill) {
    if (!skill.Owner() || Battle::ArenaMode()) return {};
    if (const auto price = priceOf(*skill.Owner())) return price;
    if (const auto noise = noiseOf(*skill.Owner())) return noise;
    return wouldWake(skill) ? std::optional(SkillHarm{.icon = sleepIcon()}) : std::nullopt;
}

bool couldWake(const Skill& skill, const PlayerController& foe) {
    if (!skill.Owner() || Battle::ArenaMode()) return false;
    const auto noise = noiseOf(*skill.Owner());
    const bool isLoud = noise && noise->seconds > 0;
    return isLoud || (reflectsDamage(foe) && skill.Amount > 0) || mightWake(skill, foe);
}

} // namespace game
