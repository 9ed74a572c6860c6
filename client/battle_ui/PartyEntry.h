#pragma once

#include "client/Hook.h"
#include "client/data/Enumerations.h"

namespace engine {
class Object;
}

namespace game {

// What the result of a battle asks of the party screen, which sets these hooks. `screen` has its component.
struct PartyEntry {
    WORLD_TYPE world{};
    int act = 0;
    int stage = 0;
    DUNGEON_DIFFICULTY difficult{};
    bool bUseWorldMapData = false;
    bool bIgnoreAutoBattle = false;

    static inline Hook<void(Object& screen, const PartyEntry& entry)> initialize; // fills it and brings it to the front
    static inline Hook<bool(Object& screen)> isAutoReady; // a repeated battle can begin
    static inline Hook<void(Object& screen)> enterDungeon; // presses its button
};

} // namespace game
