/*
 * A collider in the shape of a sphere around an inherited centre.
 */
#pragma once

#include "engine/motion/Collider.h"

namespace engine {

class SphereCollider final : public Collider {
public:
    // Before scaling; shape() multiplies it by the largest scale.
    float radius = 0.5f;
    Shape shape() const override;
};

} // namespace engine
