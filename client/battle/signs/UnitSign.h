#pragma once

#include <optional>
#include <string>
#include <vector>

#include "client/Game.h"
#include "engine/base/Enum.h"
#include "engine/base/Vector.h"
#include "engine/core/Component.h"
#include "engine/core/Name.h"

namespace game {

class PlayerController;

bool isOutside(const PlayerController& unit); // neither a sign nor a gauge is shown over it yet

// What the player can act on: a sign over a unit, and a circle on the ground around it. A rule of the fight declares in its
// own source when a unit shows one. The screen asks for each picture anew, and nothing in the fight depends on it:
//
//     static const UnitSigns thieves([](const PlayerController& unit) -> std::optional<UnitSign> {
//         if (!unit.object().component<Thief>()) return {};
//         return UnitSign{.icon = "icon.thief", .meaning = UnitSign::Meaning::First};
//     });
struct UnitSign {
    // Something bad is about to happen; strike this one before the others; better leave it alone.
    MEMBER_ENUM(Meaning, Danger, First, Spare);

    std::string icon; // a sprite of the theme, or StatusKind::Icon()
    Meaning meaning = Meaning::Danger;
    std::optional<float> ready; // 0 to 1, when it happens: a gauge around the icon fills
    float reach = 0; // metres, up to the bodies of those whom it strikes, like the Radius of a skill; 0: no circle
    Name struck; // the side that it strikes there: names::Player or names::Monster
    std::optional<float> seconds; // until it happens
    int times = 1; // that it happens, one after the other
    bool isCarried = false; // it lies on the unit, which has to get away from others or rid of it
    bool isForFinger = false; // a touch on the unit helps now
    bool canBeStopped = false; // by a skill of the other side: BlowStopping.h
    bool isBeingStopped = false; // a hero is on his way to do so
    std::optional<Vector3> place; // that it strikes, if people can leave it: then LeaveSign tells it there
    std::string status; // StatusKind::Icon() of what it means in a picture of its own; empty: it has none
    int rank = 0; // among those of the unit that are equally urgent

    bool ThreatensHeroes() const;
    bool IsStatus() const { return !icon.starts_with("icon."); } // shows what the unit does to others, or has itself
    bool IsForbidden() const { return meaning == Meaning::Spare && !IsStatus(); } // what nobody should do to him
    bool IsRank() const { return !IsStatus() && !ready; } // a crown, a sword: nothing is about to happen
    static std::vector<UnitSign> Of(const PlayerController& unit); // the most urgent one first
    static std::vector<UnitSign> Over(const PlayerController& unit); // its head: without those of places
};

struct UnitSigns {
    using Rule = std::optional<UnitSign> (*)(const PlayerController& unit); // nothing: it shows no sign
    explicit UnitSigns(Rule rule);
};

} // namespace game
