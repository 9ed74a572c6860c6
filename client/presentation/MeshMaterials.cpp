/*
 * Finds the renderers of an object, or of everything below it, and returns references to their
 * materials. Both public functions get their renderers from meshes(), so materials of skinned
 * meshes come before those of plain ones.
 */
#include "client/presentation/MeshMaterials.h"

#include "engine/draw/MeshRenderer.h"
#include "engine/draw/SkinRenderer.h"

namespace game {

template <class T>
static void collect(std::vector<ObjectRenderer*>& into, Object& object, bool withChildren) {
    if (!withChildren) {
        if (auto* own = object.component<T>()) into.push_back(own);
        return;
    }
    // Hidden parts are included, so that they have the right values when they are shown later.
    for (auto* renderer : object.allBelow<T>(Hidden::Include)) into.push_back(renderer);
}

static std::vector<ObjectRenderer*> meshes(Object& object, bool withChildren) {
    std::vector<ObjectRenderer*> all;
    collect<SkinRenderer>(all, object, withChildren);
    collect<MeshRenderer>(all, object, withChildren);
    return all;
}

Materials firstMaterials(Object& object, bool withChildren) {
    Materials all;
    // Unlike in materialsWith(), a null material isn't left out here: the list has one entry for
    // each mesh, and setAll() tests for null.
    for (auto* mesh : meshes(object, withChildren)) all.emplace_back(mesh->ownMaterial());
    return all;
}

Materials materialsWith(Name property, Object& object, bool withChildren) {
    Materials all;
    for (auto* mesh : meshes(object, withChildren))
        for (Material* material : mesh->ownMaterials())
            if (material && material->has(property)) all.emplace_back(material);
    return all;
}

} // namespace game
