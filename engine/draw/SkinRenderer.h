#pragma once

#include "engine/draw/MeshDrawing.h"

namespace engine {

// Draws a mesh that follows bones: each bone of the mesh moves with the object of the same name below `skeleton`.
class SkinRenderer final : public MeshDrawing {
public:
    Ref<Object> skeleton; // null: the object of this renderer

    Box bounds() const override; // in the current pose
    Object* bone(int index) const;
    std::vector<Vector3> vertices() const; // positions of the mesh's vertices in the world, in the current pose

protected:
    const ShaderValues* values() override;

private:
    std::vector<Matrix> carriers() const; // one matrix for each bone, from the mesh into the world

    mutable std::vector<Ref<Object>> found;
    mutable Ref<Mesh> foundFor;
    ShaderValues bones;
    uint32_t frame = 0; // number of the frame in which `bones` was filled
};

} // namespace engine
