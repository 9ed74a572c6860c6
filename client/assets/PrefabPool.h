#pragma once

#include <deque>
#include <functional>

#include "client/Game.h"
#include "engine/base/Vector.h"
#include "engine/core/Reference.h"

namespace engine {
class Object;
}

namespace game {

// Reuses clones of a template instead of making new ones.
class PrefabPool {
public:
    // reset is called if the clone was used before.
    Object& Request(Object& target, Vector3 position, Quaternion rotation, std::function<void(Object&)> reset = {});
    // Places the clone like the target. If isPrefab is false, the clone also gets the target's parent.
    Object& Request(Object& target, bool isPrefab);
    void Return(Object& instance, std::function<void(Object&)> returned = {});
    void Release();

private:
    std::deque<Ref<Object>> m_pool;
};

} // namespace game
