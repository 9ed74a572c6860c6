#pragma once

#include "engine/motion/Collider.h"

namespace engine {

class CapsuleCollider final : public Collider { // always upright
public:
    float height = 2; // including both caps
    float radius = 0.5f;
    Shape shape() const override;
};

} // namespace engine
