/*
 * Poses a mesh by the objects that stand for its bones. bone() finds these objects by name and
 * keeps them; bounds() and carriers() read their current transforms. The matrices of carriers()
 * serve both values(), for the shader, and vertices(), which computes the same pose on the CPU.
 */
#include "engine/draw/SkinRenderer.h"

#include "engine/core/Object.h"
#include "engine/core/Time.h"

namespace engine {

Object* SkinRenderer::bone(int index) const {
    if (foundFor != mesh) {
        foundFor = mesh;
        found.clear();
        Object& root = skeleton ? *skeleton : object();
        // Bones without an object get an entry, too, so that indices match mesh->bones().
        if (mesh)
            for (const Mesh::Bone& bone : mesh->bones()) found.emplace_back(root.find(bone.name));
    }
    // A negative index becomes huge here and gives null.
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
        // The first reach replaces the starting point, which would otherwise stretch the box to
        // the renderer's own position.
        all = begun ? all.with(reach) : reach;
        begun = true;
    }
    return all;
}

// Requires a mesh.
std::vector<Matrix> SkinRenderer::carriers() const {
    std::vector<Matrix> all;
    for (size_t i = 0; i < mesh->bones().size(); i++) {
        Object* there = bone(static_cast<int>(i));
        // The right factor applies first: from mesh space to the bone, then into the world. A bone
        // without an object follows the renderer.
        all.push_back((there ? there->transform().world() : transform().world()) * mesh->bones()[i].toBone);
    }
    return all;
}

std::vector<Vector3> SkinRenderer::vertices() const {
    std::vector<Vector3> places;
    if (!mesh) return places;
    const auto ways = carriers();
    for (const Mesh::Vertex& vertex : mesh->vertices()) {
        Vector3 place;
        float sum = 0;
        for (size_t i = 0; i < vertex.bones.size(); i++) {
            if (vertex.weights[i] <= 0 || vertex.bones[i] >= ways.size()) continue;
            place += ways[vertex.bones[i]].point(vertex.place) * vertex.weights[i];
            sum += vertex.weights[i];
        }
        // Dividing by the sum makes up for skipped or incomplete weights, such as 0.5 and 0.25.
        // Vertices without weights follow the renderer.
        places.push_back(sum > 0 ? place / sum : transform().world().point(vertex.place));
    }
    return places;
}

const ShaderValues* SkinRenderer::values() {
    // The matrices are computed once per frame, so later calls in the same frame reuse the pose of
    // the first.
    if (frame == frameNumber()) return &bones;
    frame = frameNumber();
    const auto ways = carriers();
    bones.set("bones", ways.data(), static_cast<int>(ways.size()));
    return &bones;
}

REGISTER(SkinRenderer, MeshDrawing) { FIELDS(skeleton); }

} // namespace engine
