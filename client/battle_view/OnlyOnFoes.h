#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// A part of an effect that would hide a hero's figure: players have to see from afar which foe has it.
class OnlyOnFoes final : public Component {
public:
    void SetTarget(Object* unit);
};

} // namespace game
