#include "engine/motion/BoxCollider.h"

#include <algorithm>

#include "engine/core/Object.h"

namespace engine {

Collider::Shape BoxCollider::shape() const {
    constexpr float thinnest = 0.00001f; // a box of size 0 must not look like a sphere to Shape::isBox
    Vector3 half = absolute(size * transform().scale()) / 2;
    return {.centre = transform().toWorld(centre),
            .turned = transform().rotation(),
            .reach = {std::max(half.x, thinnest), std::max(half.y, thinnest), std::max(half.z, thinnest)}};
}

REGISTER(BoxCollider, Collider) { FIELDS(size); }

} // namespace engine
