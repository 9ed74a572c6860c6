#pragma once

#include "client/data/Enumerations.h"
#include "engine/core/Component.h"

namespace game {

// The panel over the story's map: which act and difficulty is shown, and what it gives.
class WorldInfoScript : public Component {
public:
    WORLD_TYPE WORLD() const { return world; }
    int CHAPTER() const { return chapter; }
    int ACT() const { return act; }
    DUNGEON_DIFFICULTY DIFFICULT() const { return difficult; }

    void Initialize();

    WORLD_TYPE world = WORLD_TYPE::DUNGEON;
    int chapter = 1, act = 1;
    DUNGEON_DIFFICULTY difficult{};
};

} // namespace game
