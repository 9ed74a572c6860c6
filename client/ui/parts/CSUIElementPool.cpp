/*
 * Moves copies of object_base between a free list and a used list, and makes a new copy only when
 * no free one is left. The copy released last is lent first.
 */
#include "client/ui/parts/CSUIElementPool.h"

#include <algorithm>

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/core/World.h"

namespace game {

Object& CSUIElementPool::GetObject() {
    std::erase_if(object_pools, [](auto& object) { return !object; });
    if (object_pools.empty()) {
        Object& copy = cloneBeside(*object_base);
        // The first copy of "Item" is named "Item_200", the next "Item_201".
        copy.setName(format("{0}_{1:D3}", object_base->name(), amount_of_pools++));
        copy.hide();
        copy.setParent(object());
        object_pools.push_back(copy);
    }
    used_object.push_back(object_pools.back());
    object_pools.pop_back();
    return *used_object.back();
}

void CSUIElementPool::Release(Object& object) {
    // An object that was not lent, or is released twice, must not enter the free list.
    if (std::erase(used_object, Ref<Object>(object)) == 0) {
        log::error("[]{0} is not my object", object.name());
        return;
    }
    object.setParent(this->object());
    object.hide();
    object_pools.push_back(object);
}

REGISTER(CSUIElementPool, Component) { FIELDS(object_base); }

} // namespace game
