#pragma once

#include "engine/draw/MeshDrawing.h"

namespace engine {

// Draws a mesh that follows its bones: the objects of the same names below the skeleton.
class SkinRenderer final : public MeshDrawing {
public:
    Ref<Object> skeleton; // null: its own object

    Box bounds() const override; // in the current pose
    Object* bone(int index) const;
    std::vector<Vector3> vertices() const; // where those of the mesh are in the current pose

protected:
    const ShaderValues* values() override;

private:
    std::vector<Matrix> carriers() const; // from the mesh into the world, one for each bone

    mutable std::vector<Ref<Object>> found;
    mutable Ref<Mesh> foundFor;
    ShaderValues bones;
    uint32_t frame = 0; // in which the bones were read
};

} // namespace engine
