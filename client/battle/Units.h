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

// The clock for all times that decide a fight, in seconds. It counts physics steps and stops between two zones, so that
// a battle is the same at any frame rate and however long its zones take to load.
float battleTime();
Task<> battleSeconds(float seconds); // waits for this much battle time

inline PlayerController* unitOf(const Object* object) {
    return object ? object->component<PlayerController>() : nullptr;
}

bool isOnField(const PlayerController& unit); // the unit has arrived on the battlefield and hasn't left it
bool isTotem(const PlayerController& unit); // the name contains "Totem"
bool isLed(const PlayerController& unit); // a hero who obeys the player; always false in the arena
bool isTaunted(const PlayerController& unit); // a skill makes the unit fight a certain enemy, against all orders
// Whether the unit was summoned: the IDs (No) of summoned units end with 5.
inline bool isSummonHero(const PlayerController& unit) { return unit.characterInfo->No % 10 == 5; }

constexpr float usualBody = 1; // metres: move_radius() of all units except bosses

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

// Returns the centre of the unit's body. For other objects, returns their position.
Vector3 centreOf(const Object& object);
// Returns the object at the centre of the unit's body, or the unit's own object if it has none.
Object& centreObjectOf(const PlayerController& unit);

// Tags of the two sides, and parameters of the animations.
namespace names {
inline constexpr Name Player = "Player", Monster = "Monster";
inline constexpr Name Move = "Move", Attack = "Attack", AttackParam = "AttackParam", Hit = "Hit", Crush = "Crush",
                      Victory = "Victory", FlyDamage = "FlyDamage", HealthWarn = "HealthWarn", Groggy = "Groggy";
} // namespace names

} // namespace game
