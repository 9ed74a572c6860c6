#pragma once

#include "client/Hook.h"
#include "client/data/Enumerations.h"

namespace engine {
class Object;
}

namespace game {

// What the panel "StartEnterPanel" does for start-up. Both report whether the scene changes.
struct StageEntry {
    static constexpr const char* panel = "StartEnterPanel";

    // Plays the story of a stage.
    static inline Hook<bool(Object* panel, WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficulty,
                            SCENE_TYPE scene)>
        DoScenario;
    static inline Hook<bool(Object* panel, bool goTown)> ToWorld; // leaves for the lobby
};

} // namespace game
