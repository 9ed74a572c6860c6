#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Collider;
}

namespace game {

// Belongs on a camera. Sends objects with colliders the messages OnPress and OnClick, as if they were widgets.
class ClickTrigger : public Component {
public:
    void onFrame() override;

private:
    Ref<Collider> Hit() const;
    Ref<Collider> hitCollider;
};

} // namespace game
