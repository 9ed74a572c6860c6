#include "client/battle/Skill_Seize.h"

#include <algorithm>
#include <functional>

#include "client/battle/StandingOrder.h"
#include "client/battle/Units.h"
#include "client/data/UtilRandom.h"

namespace game {

bool Skill_Seize::AutoSelect() {
    auto units = FindCharacters(owner->EnemyTag(), true, true);
    std::erase_if(units, [&](auto* unit) {
        return unit->IsInvisible() || unit->Has(Status1_Type) || wasSentTo(*unit, *owner);
    });
    const auto isPreferred = [&](const PlayerController* unit) { return unit->bHealer() == HealersFirst; };
    if (std::ranges::any_of(units, isPreferred)) std::erase_if(units, std::not_fn(isPreferred));
    target = UtilFunctions::GetRandValue(units);
    return target != nullptr;
}

REGISTER(Skill_Seize, Skill_AddStatus) { FIELDS(HealersFirst); }

} // namespace game
