#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"
#include "engine/draw/Material.h"

namespace game {

// Beside the ring under a unit: it has another look while a hero obeys an order of the player, and while a foe is meant by one.
class OrderedRing final : public Component {
public:
    Ref<Material> ordered;

    void onFrame() override;

private:
    Ref<Material> usual;
};

} // namespace game
