#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Collider;
}

namespace game {

// On a camera: what it sees hears OnPress and OnClick as widgets do.
class ClickTrigger : public Component {
public:
    void onFrame() override;

private:
    Ref<Collider> Hit() const;
    Ref<Collider> hitCollider;
};

} // namespace game
