#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Shows a part of an effect on enemies only. Players have to see from afar which enemy has the effect; on a hero, the
// part would hide his figure.
class OnlyOnFoes final : public Component {
public:
    void SetTarget(Object* unit);
};

} // namespace game
