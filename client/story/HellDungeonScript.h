#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Lists the stages of an act at the highest difficulty, on the panel over the story's map.
class HellDungeonScript : public Component {
public:
    void Initialize(int act);
};

} // namespace game
