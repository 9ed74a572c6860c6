/*
 * Hands out returned clones, the longest waiting first, and makes a new one when none in the queue
 * is still alive. The queue does not record which target a clone came from, so one pool must serve
 * only one template.
 */
#include "client/assets/PrefabPool.h"

#include "engine/core/World.h"

namespace game {

Object& PrefabPool::Request(Object& target, Vector3 position, Quaternion rotation, std::function<void(Object&)> reset) {
    while (!m_pool.empty()) {
        Ref<Object> used = m_pool.front();
        m_pool.pop_front();
        if (!used) continue; // destroyed with its scene
        used->transform().setPosition(position);
        used->transform().setRotation(rotation);
        if (reset) reset(*used);
        return *used;
    }
    Object& fresh = clone(target, position, rotation);
    fresh.setName(target.name());
    return fresh;
}

Object& PrefabPool::Request(Object& target, bool isPrefab) {
    Object& instance = Request(target, target.transform().localPosition(), target.transform().localRotation());
    if (!isPrefab) instance.setParent(target.parent(), Place::Keep);
    instance.transform().setLocalScale(target.transform().localScale());
    return instance;
}

void PrefabPool::Return(Object& instance, std::function<void(Object&)> returned) {
    m_pool.push_back(instance);
    if (returned) returned(instance);
}

void PrefabPool::Release() {
    // Only clones waiting in the queue are destroyed; those handed out and not yet returned live
    // on.
    for (auto& instance : m_pool) with(instance, [](Object& object) { object.destroyNow(); });
    m_pool.clear();
}

} // namespace game
