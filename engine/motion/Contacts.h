#pragma once

#include <vector>

#include "engine/motion/Collider.h"

namespace engine {

// Finds out in each physics step who touches whom, and tells them.
class Contacts {
public:
    static void add(Collider& collider);
    static void remove(Collider& collider);
    static const std::vector<Collider*>& active();
    static void step();
};

} // namespace engine
