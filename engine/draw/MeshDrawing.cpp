/*
 * Lists the parts of a mesh that can be drawn and draws them later, one call for each list entry.
 * collect() enters the index of a material as the part number, and draw(view, part) uses that same
 * number to find both the material and the range of triangles. The ways of drawing meet in the
 * static draw(), which puts a depth pass before the material's own pass where the shader's state
 * calls for it.
 */
#include "engine/draw/MeshDrawing.h"

#include "engine/core/Object.h"
#include "engine/draw/Graphics.h"

namespace engine {

void MeshDrawing::collect(const View&, DrawList& list, float distance) {
    if (!mesh || mesh->triangles().empty()) return;
    for (size_t i = 0; i < materials.size(); i++)
        if (materials[i] && materials[i]->shader())
            list.add(*this, static_cast<int>(i), materials[i]->queue(), distance, order);
}

// Returns a material that only writes depth. Transparent meshes that write depth are first drawn with it, then with
// their own material, so that only their front surface is seen.
static const Material& depthOnly() {
    static auto* shader = new Shader("depth",
                                     "#pragma blend mix\n#pragma depth write\n#pragma use body\n#ifdef VERTEX\n"
                                     "void main() { stand(); }\n#else\nvoid main() { color = vec4(0); }\n#endif\n");
    static auto* material = new Material("depth", *shader);
    return *material;
}

void MeshDrawing::draw(const View& view, int part) {
    auto index = static_cast<size_t>(part);
    // A material beyond the last part gets the default range, first 0 and count -1, so with 2
    // parts the material at index 2 draws the whole mesh.
    Mesh::Part range = index < mesh->parts().size() ? mesh->parts()[index] : Mesh::Part();
    draw(view, *mesh, range, *materials[index], transform().world(), values());
}

void MeshDrawing::drawWith(const Material& material, const View& view) {
    if (mesh) draw(view, *mesh, {}, material, transform().world(), values());
}

void MeshDrawing::draw(const View& view, const Mesh& mesh, Mesh::Part part, const Material& material,
                       const Matrix& world, const ShaderValues* own) {
    const DrawState& state = material.shader()->state();
    if (state.blend == DrawState::Blend::Mix && state.depthWrite)
        Graphics::draw(view, mesh.geometry(), depthOnly(), world, own, part.first, part.count);
    Graphics::draw(view, mesh.geometry(), material, world, own, part.first, part.count);
}

REGISTER(MeshDrawing, ObjectRenderer) { FIELDS(mesh); }

} // namespace engine
