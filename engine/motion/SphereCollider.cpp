/*
 * Computes a sphere's centre and radius in world space from the transform of its object.
 */
#include "engine/motion/SphereCollider.h"

#include <algorithm>

#include "engine/core/Object.h"

namespace engine {

Collider::Shape SphereCollider::shape() const {
    Vector3 scale = absolute(transform().scale());
    // A sphere stays round, so the largest scale counts: radius 0.5 at scale (1, -3, 2) gives 1.5.
    return {.centre = transform().toWorld(centre), .radius = radius * std::max({scale.x, scale.y, scale.z})};
}

REGISTER(SphereCollider, Collider) { FIELDS(radius); }

} // namespace engine
