#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Collider;
}

namespace game {

// On a camera: sends OnPress and OnClick to objects with colliders, as widgets get them.
class ClickTrigger : public Component {
public:
    void onFrame() override;

private:
    Ref<Collider> Hit() const;
    Ref<Collider> hitCollider;
};

} // namespace game
