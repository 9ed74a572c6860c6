#include "client/battle/SkillHarm.h"

#include <algorithm>

#include "client/battle/Battle.h"
#include "client/battle/LightSleeper.h"
#include "client/battle/Skill.h"
#include "client/battle/Sleeper.h"
#include "client/battle/StatusKind.h"
#include "client/battle/Units.h"

namespace game {

static std::optional<SkillHarm> priceOf(const PlayerController& caster) {
    if (!caster.Status.IsActive()) return {};
    for (const StatusKind& kind : StatusKind::All())
        if (kind.price && caster.Has(kind.type))
            return SkillHarm{.icon = kind.Icon(), .health = kind.price(caster, caster.Status[kind.type].Amount)};
    return {};
}

// Each skill is a noise for light sleepers, and keeps those awake who would nod off again. Others wake when it strikes them.
static std::optional<SkillHarm> noiseOf(const Skill& skill) {
    const std::string icon = StatusKind::Of(EffectType::Sleep).Icon();
    const auto isThere = [](const Component& part) { return isAlive(Ref<Object>(part.object())); };
    for (const LightSleeper& sleeper : componentsOf<LightSleeper>())
        if (isThere(sleeper) && (sleeper.object().component<Sleeper>() || sleeper.CanCalmDown()))
            return SkillHarm{.icon = icon, .weight = std::min(1.0f, sleeper.Noise() + sleeper.Loud)};
    const bool strikesMany = skill.Target() != Skill::TargetType::Team && skill.TargetCount != 1;
    for (const Sleeper& sleeper : componentsOf<Sleeper>())
        if (strikesMany && isThere(sleeper)) return SkillHarm{.icon = icon};
    return {};
}

std::optional<SkillHarm> harmOf(const Skill& skill) {
    if (!skill.Owner() || Battle::ArenaMode()) return {};
    const auto price = priceOf(*skill.Owner());
    return price ? price : noiseOf(skill);
}

} // namespace game
