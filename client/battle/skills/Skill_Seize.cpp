#include "client/battle/skills/Skill_Seize.h"

#include <algorithm>
#include <functional>

#include "client/battle/Units.h"
#include "client/battle/blows/AI_Base.h"
#include "client/battle/orders/StandingOrder.h"
#include "client/data/UtilRandom.h"

namespace game {

bool Skill_Seize::IsFree(const PlayerController& enemy) const {
    return !enemy.IsDead() && !enemy.IsInvisible() && !enemy.Has(Status1_Type) && !wasSentTo(enemy, *owner);
}

// Keeps the earlier choice if possible, since a ring already shows it to the player.
PlayerController* Skill_Seize::OwnChoice(PlayerController* before) const {
    if (before && IsFree(*before)) return before;
    constexpr bool onlyInside = true;
    auto units = FindCharacters(owner->EnemyTag(), onlyInside);
    std::erase_if(units, [&](auto* unit) { return !IsFree(*unit); });
    const auto isPreferred = [&](const PlayerController* unit) { return unit->bHealer() == HealersFirst; };
    if (std::ranges::any_of(units, isPreferred)) std::erase_if(units, std::not_fn(isPreferred));
    return UtilFunctions::GetRandValue(units);
}

bool Skill_Seize::AutoSelect() {
    const auto* ai = object().component<AI_Base>();
    target = OwnChoice(unitOf(ai ? ai->AggroTarget() : nullptr));
    return target != nullptr;
}

REGISTER(Skill_Seize, Skill_AddStatus) { FIELDS(HealersFirst); }

} // namespace game
