#include "client/battle_ui/Urgency.h"

#include <algorithm>
#include <vector>

#include "client/battle/UnitSign.h"
#include "client/battle/Units.h"

namespace game {

static constexpr float sameMoment = 0.2f; // seconds

Urgency Urgency::Now() {
    std::vector<float> clocks;
    for (const Name side : {names::Player, names::Monster})
        eachUnit(side, [&](const PlayerController& unit) {
            for (const UnitSign& sign : UnitSign::Of(unit))
                if (sign.seconds && sign.ThreatensHeroes()) clocks.push_back(*sign.seconds);
        });
    if (clocks.empty()) return {};
    const float first = std::ranges::min(clocks);
    const auto isFirst = [&](float seconds) { return seconds <= first + sameMoment; };
    return {first, static_cast<int>(std::ranges::count_if(clocks, isFirst))};
}

bool Urgency::IsFirst(const UnitSign& sign) const {
    return first && sign.seconds && sign.ThreatensHeroes() && *sign.seconds <= *first + sameMoment;
}

float Urgency::SizeOf(const UnitSign& sign) const {
    constexpr int few = 2; // of more, none stands out
    if (sign.isForFinger) return 1.15f;
    if (IsFirst(sign)) return together > few ? 0.72f : 1.15f;
    if (sign.ThreatensHeroes()) return 0.8f;
    return sign.IsRank() ? (first ? 0.6f : 0.9f) : 0.75f;
}

} // namespace game
