#pragma once

#include <span>

#include "client/battle/EffectType.h"
#include "client/data/Enumerations.h"

namespace game {

// How a status effect behaves towards the unit that it reaches.
struct StatusKind {
    enum Sign { Bad, Good, Neither };
    enum Resistance { Ignores, Halves, Avoids }; // what the resistance of the unit does

    EffectType type{};
    bool lasts = false; // else it only happens
    Sign sign = Bad;
    Resistance resistance = Ignores;
    ImmuneType immunity{}; // what protects from it; 0: nothing
    bool isReflected = false; // StatusReflection sends it back
    bool stopsSkills = false;
    // The place among the statuses that take control of a unit, the strongest is 1; 0: takes none. A weaker one does not
    // begin while a stronger one lasts, and ends when a stronger one begins.
    int control = 0;

    static const StatusKind& Of(EffectType type);
    static std::span<const StatusKind> All();
};

} // namespace game
