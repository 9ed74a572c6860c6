#pragma once

#include "client/Hook.h"
#include "client/data/Enumerations.h"

namespace engine {
class Object;
}

namespace game {

// What the title screen needs of the battle loader. Both hooks return whether another scene is going to load.
struct StageEntry {
    static constexpr const char* panel = "StartEnterPanel";

    // Plays the part of the story before or after a stage.
    static inline Hook<bool(Object* panel, WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficulty,
                            SCENE_TYPE scene)>
        DoScenario;
    static inline Hook<bool(Object* panel, bool goTown)> ToWorld; // loads the lobby; goTown: opens the town there
};

} // namespace game
