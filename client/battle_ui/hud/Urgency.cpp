#include "client/battle_ui/hud/Urgency.h"

#include <limits>

#include "client/battle/Units.h"
#include "client/battle/signs/UnitSign.h"

namespace game {

PlayerController* mostUrgent() {
    constexpr float afterBlows = 1000; // seconds, for signs that announce no blow: they come last
    PlayerController* first = nullptr;
    float soonest = std::numeric_limits<float>::max();
    for (const Name side : {names::Player, names::Monster})
        eachUnit(side, [&](PlayerController& unit) {
            const auto signs = UnitSign::Of(unit);
            if (signs.empty()) return;
            const UnitSign& sign = signs.front();
            const bool strikes = sign.seconds && sign.ThreatensHeroes() && !sign.isBeingStopped;
            const bool helpsFriends = sign.meaning == UnitSign::Meaning::First && sign.ready;
            const float left = strikes ? *sign.seconds : afterBlows;
            if ((strikes || sign.isForFinger || helpsFriends) && left < soonest) soonest = left, first = &unit;
        });
    return first;
}

bool isOverHead(const PlayerController& urgent) {
    const auto signs = UnitSign::Of(urgent);
    return !signs.empty() && !signs.front().place;
}

} // namespace game
