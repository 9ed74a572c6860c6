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

bool isOutside(const PlayerController& unit); // the unit still walks into the scene, without an icon or health bar

// An icon over a unit, and perhaps a circle on the ground around it, for something to which the player can react. Signs
// only inform the player: the fight doesn't depend on them. Each rule of the battle declares its signs in its own
// source:
//
//     static const UnitSigns thieves([](const PlayerController& unit) -> std::optional<UnitSign> {
//         if (!unit.object().component<Thief>()) return {};
//         return UnitSign{.icon = "icon.thief", .meaning = UnitSign::Meaning::First};
//     });
struct UnitSign {
    // Danger: something bad is about to happen. First: strike this unit before the others. Spare: leave it alone.
    MEMBER_ENUM(Meaning, Danger, First, Spare);

    std::string icon; // a sprite of the theme, or StatusKind::Icon()
    Meaning meaning = Meaning::Danger;
    std::optional<float> ready; // 0 to 1: how full the ring around the icon is; empty: nothing is about to happen
    // Metres: radius of the circle on the ground. The blow strikes all bodies that reach into it. 0: no circle.
    float reach = 0;
    Name struck; // the side that is struck in the circle: names::Player or names::Monster
    std::optional<float> seconds; // time until the blow or explosion
    int times = 1; // number of blows, one after the other
    bool isCarried = false; // the unit carries the danger, for example a bomb, and has to get away from its friends
    bool isForFinger = false; // the player should touch the unit now
    bool canBeStopped = false; // a skill of the other side can stop the blow (BlowStopping.h)
    bool isBeingStopped = false; // a hero is on his way to stop the blow
    // Where the blow falls, if heroes can leave that place: the sign is shown there (LeaveSign), not over the unit.
    std::optional<Vector3> place;
    // The status icon that this sign replaces on the screen, if it isn't the same as `icon`.
    std::string status;
    int rank = 0; // order among equally urgent signs of the unit, the lowest first

    bool ThreatensHeroes() const;
    bool IsStatus() const { return !icon.starts_with("icon."); } // shows a status that the unit has or will cause
    bool IsForbidden() const { return meaning == Meaning::Spare && !IsStatus(); } // shown crossed out: don't do this
    bool IsRank() const { return !IsStatus() && !ready; } // a lasting mark, such as a crown
    static std::vector<UnitSign> Of(const PlayerController& unit); // the most urgent one first
    static std::vector<UnitSign> Over(const PlayerController& unit); // only signs over the unit's head
};

struct UnitSigns {
    using Rule = std::optional<UnitSign> (*)(const PlayerController& unit); // empty: the unit has no such sign
    explicit UnitSigns(Rule rule);
};

} // namespace game
