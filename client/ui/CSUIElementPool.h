#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Copies of one object that are lent and come back.
class CSUIElementPool : public Component {
public:
    Ref<Object> object_base;

    Object& GetObject(); // hidden
    void Release(Object& object);

private:
    std::vector<Ref<Object>> object_pools, used_object;
    int amount_of_pools = 200; // the number in the name of the next one
};

} // namespace game
