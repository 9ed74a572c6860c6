#include "engine/motion/CapsuleCollider.h"

#include <algorithm>

#include "engine/core/Object.h"

namespace engine {

Collider::Shape CapsuleCollider::shape() const {
    Vector3 scale = absolute(transform().scale());
    float wide = radius * std::max(scale.x, scale.z);
    return {.centre = transform().toWorld(centre), .radius = wide, .half = std::max(0.0f, height * scale.y / 2 - wide)};
}

REGISTER(CapsuleCollider, Collider) { FIELDS(height, radius); }

} // namespace engine
