#pragma once

#include "engine/draw/MeshDrawing.h"

namespace engine {

// Draws a mesh with bones: each bone moves with the descendant of `skeleton` that has the same name.
class SkinRenderer final : public MeshDrawing {
public:
    Ref<Object> skeleton; // null: the object of this renderer

    Box bounds() const override; // in the current pose
    Object* bone(int index) const;
    std::vector<Vector3> vertices() const; // positions of the mesh's vertices in the world, in the current pose

protected:
    const ShaderValues* values() override;

private:
    std::vector<Matrix> carriers() const; // one for each bone: moves vertices from mesh space into the world

    mutable std::vector<Ref<Object>> found;
    mutable Ref<Mesh> foundFor;
    ShaderValues bones;
    uint32_t frame = 0; // number of the frame in which `bones` was filled
};

} // namespace engine
