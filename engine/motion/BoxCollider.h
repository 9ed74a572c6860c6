#pragma once

#include "engine/motion/Collider.h"

namespace engine {

class BoxCollider final : public Collider { // rotates with its object
public:
    Vector3 size{1, 1, 1};
    Shape shape() const override;
};

} // namespace engine
