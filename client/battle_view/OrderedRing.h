#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"
#include "engine/draw/Material.h"

namespace game {

// Changes the material of the ring under a hero who carries out an order of the player, and under the enemy whom he has
// to attack.
class OrderedRing final : public Component {
public:
    Ref<Material> ordered;

    void onFrame() override;

private:
    Ref<Material> usual;
};

} // namespace game
