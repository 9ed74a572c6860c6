#include "client/battle/signs/UnitSign.h"

#include <algorithm>
#include <tuple>
#include <utility>

#include "client/battle/Battle.h"
#include "client/battle/Units.h"

namespace game {

bool isOutside(const PlayerController& unit) {
    const Battle* battle = Battle::Current();
    return battle && unit.LandPosition().length() > battle->GroundSize + unit.move_radius();
}

static std::vector<UnitSigns::Rule>& rules() {
    static std::vector<UnitSigns::Rule> list;
    return list;
}
UnitSigns::UnitSigns(Rule rule) { rules().push_back(rule); }

bool UnitSign::ThreatensHeroes() const { return meaning == Meaning::Danger && struck != names::Monster; }

std::vector<UnitSign> UnitSign::Of(const PlayerController& unit) {
    std::vector<UnitSign> signs;
    if (unit.IsDead()) return signs;
    for (const auto rule : rules())
        if (auto sign = rule(unit)) signs.push_back(std::move(*sign));
    const auto means = [](UnitSign::Meaning meaning) {
        return [meaning](const UnitSign& sign) { return sign.meaning == meaning; };
    };
    // A unit that should be left alone, or that nobody can strike now, gets no sign to strike it first.
    if (unit.IsInvisible() || std::ranges::any_of(signs, means(UnitSign::Meaning::Spare)))
        std::erase_if(signs, means(UnitSign::Meaning::First));
    const auto urgency = [](const UnitSign& sign) {
        return std::tuple(sign.meaning, -sign.ready.value_or(0), sign.rank);
    };
    std::ranges::sort(signs, {}, urgency);
    return signs;
}

std::vector<UnitSign> UnitSign::Over(const PlayerController& unit) {
    std::vector<UnitSign> signs = Of(unit);
    std::erase_if(signs, [](const UnitSign& sign) { return sign.place.has_value(); });
    return signs;
}

} // namespace game
