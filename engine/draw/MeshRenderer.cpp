/*
 * Moves the mesh's bounds into world space; without a mesh they shrink to the object's position.
 */
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/MeshDrawing.h"

#include "engine/core/Object.h"

namespace engine {

Box MeshRenderer::bounds() const {
    return mesh ? mesh->bounds().moved(transform().world()) : Box{transform().position(), transform().position()};
}

REGISTER(MeshRenderer, MeshDrawing) {}

} // namespace engine
