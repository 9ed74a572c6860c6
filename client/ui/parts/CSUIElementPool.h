#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Lends copies of one object, and reuses them after Release.
class CSUIElementPool : public Component {
public:
    Ref<Object> object_base; // set by the object's template

    Object& GetObject(); // returns a hidden copy of object_base
    void Release(Object& object);

private:
    std::vector<Ref<Object>> object_pools, used_object;
    int amount_of_pools = 200; // number in the name of the next copy that is made
};

} // namespace game
