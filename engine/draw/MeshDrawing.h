#pragma once

#include "engine/draw/Mesh.h"
#include "engine/draw/ObjectRenderer.h"

namespace engine {

// Base of MeshRenderer and SkinRenderer. Each part of the mesh is drawn with the material of the same index; additional
// materials draw the whole mesh again, an outline for example.
class MeshDrawing : public ObjectRenderer {
public:
    Ref<Mesh> mesh;

    void collect(const View& view, DrawList& list, float distance) override;
    void draw(const View& view, int part) override;
    void drawWith(const Material& material, const View& view); // draws the whole mesh with this single material
    static void draw(const View& view, const Mesh& mesh, Mesh::Part part, const Material& material, const Matrix& world,
                     const ShaderValues* own = nullptr);

protected:
    virtual const ShaderValues* values() { return nullptr; }
};

} // namespace engine
