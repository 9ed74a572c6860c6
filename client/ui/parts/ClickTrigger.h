#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Collider;
}

namespace game {

// Belongs on a camera. Sends OnPress and OnClick to touched objects with colliders, as widgets get them.
class ClickTrigger : public Component {
public:
    void onFrame() override;

private:
    Ref<Collider> Hit() const;
    Ref<Collider> hitCollider;
};

} // namespace game
