#pragma once

#include <algorithm>
#include <vector>

#include "client/battle/PlayerController.h"
#include "engine/core/World.h"

namespace game {

// Calls f for each unit with the tag, the oldest first. Units may die or appear meanwhile.
template <class F>
void eachUnit(Name tag, F&& f) {
    for (PlayerController& unit : componentsOf<PlayerController>())
        if (unit.object().tag() == tag) f(unit);
}

// The clock for every time that decides a fight, in seconds. It counts physics steps and rests between two zones, so
// that a battle is the same at any frame rate and however long its zones take to load.
float battleTime();
Task<> battleSeconds(float seconds); // a wait by this clock

inline PlayerController* unitOf(const Object* object) {
    return object ? object->component<PlayerController>() : nullptr;
}

bool isOnField(const PlayerController& unit); // or a blow has thrown it beside it. The next ones are still on their way
bool isTotem(const PlayerController& unit); // by its name
bool isLed(const PlayerController& unit); // by a player, who can help. In the arena both sides fight alike
bool isTaunted(const PlayerController& unit); // a skill draws it to an enemy, which comes before orders
inline bool isSummonHero(const PlayerController& unit) { return unit.characterInfo->No % 10 == 5; } // by its number

constexpr float usualBody = 1; // the move_radius of all but bosses

inline bool isAlive(const Ref<Object>& object) {
    const PlayerController* unit = unitOf(object.get());
    return unit && !unit->IsDead();
}
inline bool anyAlive(const std::vector<Ref<Object>>& units) { return std::ranges::any_of(units, isAlive); }

// Calls f for each living unit of the list, which may change meanwhile.
template <class F>
void eachAlive(std::vector<Ref<Object>> units, F&& f) {
    for (auto& object : units)
        if (isAlive(object)) f(*unitOf(object.get()));
}

// The middle of the body, or the place of an object that is no unit.
Vector3 centreOf(const Object& object);
// What lines to the unit follow: the middle of its figure, or the unit itself.
Object& centreObjectOf(const PlayerController& unit);

// The identifiers of the sides and of the animations' parameters.
namespace names {
inline constexpr Name Player = "Player", Monster = "Monster";
inline constexpr Name Move = "Move", Attack = "Attack", AttackParam = "AttackParam", Hit = "Hit", Crush = "Crush",
                      Victory = "Victory", FlyDamage = "FlyDamage", HealthWarn = "HealthWarn", Groggy = "Groggy";
} // namespace names

} // namespace game
