#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Shows a part of an effect on enemies only. Players have to see from afar which enemy has the effect. On a hero, the
// part is left out, since it would hide him.
class OnlyOnFoes final : public Component {
public:
    void SetTarget(Object* unit);
};

} // namespace game
