#include "engine/draw/MeshRenderer.h"

#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/draw/Graphics.h"

namespace engine {

void MeshDrawing::collect(const View&, DrawList& list, float distance) {
    if (!mesh || mesh->triangles().empty()) return;
    for (size_t i = 0; i < materials.size(); i++)
        if (materials[i] && materials[i]->shader())
            list.add(*this, static_cast<int>(i), materials[i]->queue(), distance, order);
}

// Transparent meshes that write depth are drawn twice, depth first, so that only their front surface shows.
static const Material& depthOnly() {
    static auto* shader = new Shader("depth",
                                     "#pragma blend mix\n#pragma depth write\n#pragma use body\n#ifdef VERTEX\n"
                                     "void main() { stand(); }\n#else\nvoid main() { color = vec4(0); }\n#endif\n");
    static auto* material = new Material("depth", *shader);
    return *material;
}

void MeshDrawing::draw(const View& view, int part) {
    auto index = static_cast<size_t>(part);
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

Box MeshRenderer::bounds() const {
    return mesh ? mesh->bounds().moved(transform().world()) : Box{transform().position(), transform().position()};
}

// ---- Bones ----

Object* SkinRenderer::bone(int index) const {
    if (foundFor != mesh) {
        foundFor = mesh;
        found.clear();
        Object& root = skeleton ? *skeleton : object();
        if (mesh)
            for (const Mesh::Bone& bone : mesh->bones()) found.emplace_back(root.find(bone.name));
    }
    auto at = static_cast<size_t>(index);
    return at < found.size() ? found[at].get() : nullptr;
}

Box SkinRenderer::bounds() const {
    Box all{transform().position(), transform().position()};
    bool begun = false;
    for (size_t i = 0; mesh && i < mesh->bones().size(); i++) {
        const Mesh::Bone& own = mesh->bones()[i];
        Object* there = bone(static_cast<int>(i));
        if (!there || own.reach == Box()) continue;
        Box reach = own.reach.moved(there->transform().world());
        all = begun ? all.with(reach) : reach;
        begun = true;
    }
    return all;
}

const ShaderValues* SkinRenderer::values() {
    if (frame == frameNumber()) return &bones;
    frame = frameNumber();
    static std::vector<Matrix> carriers;
    carriers.clear();
    for (size_t i = 0; i < mesh->bones().size(); i++) {
        Object* there = bone(static_cast<int>(i));
        carriers.push_back((there ? there->transform().world() : transform().world()) * mesh->bones()[i].toBone);
    }
    bones.set("bones", carriers.data(), static_cast<int>(carriers.size()));
    return &bones;
}

REGISTER(MeshDrawing, ObjectRenderer) { FIELDS(mesh); }
REGISTER(MeshRenderer, MeshDrawing) {}
REGISTER(SkinRenderer, MeshDrawing) { FIELDS(skeleton); }

} // namespace engine
