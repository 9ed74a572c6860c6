#include "engine/draw/SkinRenderer.h"

#include "engine/core/Object.h"
#include "engine/core/Time.h"

namespace engine {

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

REGISTER(SkinRenderer, MeshDrawing) { FIELDS(skeleton); }

} // namespace engine
