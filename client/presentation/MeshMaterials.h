#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Object.h"
#include "engine/draw/Material.h"

namespace game {

using Materials = std::vector<Ref<Material>>;

// Both functions return the object's own copies of its materials. Other objects don't use these copies.
Materials firstMaterials(Object& object, bool withChildren); // the first material of each mesh
Materials materialsWith(Name property, Object& object, bool withChildren);

template <class T>
void setAll(const Materials& materials, Name property, const T& value) {
    for (auto& material : materials)
        if (material) material->set(property, value);
}

} // namespace game
