#include "client/battle/Skill_Seize.h"

#include <algorithm>

#include "client/battle/Units.h"
#include "client/data/UtilRandom.h"

namespace game {

bool Skill_Seize::AutoSelect() {
    auto units = FindCharacters(owner->EnemyTag(), true, true);
    std::erase_if(units, [&](auto* unit) { return unit->IsInvisible() || unit->Has(Status1_Type); });
    if (std::ranges::any_of(units, [](auto* unit) { return !unit->bHealer(); }))
        std::erase_if(units, [](auto* unit) { return unit->bHealer(); });
    target = UtilFunctions::GetRandValue(units);
    return target != nullptr;
}

REGISTER(Skill_Seize, Skill_AddStatus) {}

} // namespace game
