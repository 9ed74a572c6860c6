#pragma once

#include "engine/draw/Mesh.h"
#include "engine/draw/ObjectRenderer.h"

namespace engine {

// What meshes with and without bones have in common. Each part of the mesh is drawn with the material of its place;
// materials beyond the last part draw the whole mesh once more, an outline for example.
class MeshDrawing : public ObjectRenderer {
public:
    Ref<Mesh> mesh;

    void collect(const View& view, DrawList& list, float distance) override;
    void draw(const View& view, int part) override;

protected:
    virtual const ShaderValues* values() { return nullptr; }
};

class MeshRenderer final : public MeshDrawing {
public:
    Box bounds() const override;
};

// A mesh that follows bones: objects below its skeleton that are called like them.
class SkinRenderer final : public MeshDrawing {
public:
    Ref<Object> skeleton; // none: its own object

    Box bounds() const override; // around what the bones carry now
    Object* bone(int index) const;

protected:
    const ShaderValues* values() override;

private:
    mutable std::vector<Ref<Object>> found;
    mutable Ref<Mesh> foundFor;
    ShaderValues bones;
    uint32_t frame = 0; // in which they were taken
};

} // namespace engine
