#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"
#include "engine/draw/Material.h"

namespace game {

// Gives the ring of its object another material under a hero who obeys an order of the player, and under an enemy to
// whom a hero is sent.
class OrderedRing final : public Component {
public:
    Ref<Material> ordered;

    void onFrame() override;

private:
    Ref<Material> usual;
};

} // namespace game
