#pragma once

#include <vector>

#include "engine/motion/Collider.h"

namespace engine {

// Finds the colliders that touch in each physics step and calls the contact hooks.
class Contacts {
public:
    static void add(Collider& collider);
    static void remove(Collider& collider);
    static const std::vector<Collider*>& active();
    static void step();
};

} // namespace engine
