#include "engine/draw/Figure.h"

#include <algorithm>

#include "engine/core/Object.h"
#include "engine/draw/MeshDrawing.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/SkinRenderer.h"
#include "engine/motion/Animator.h"

namespace engine {

void Figure::onCreated() {
    if (!model) return;
    std::vector<Object*> built;
    for (const Model::Part& part : model->parts) {
        Object& above = part.parent < 0 ? object() : *built[static_cast<size_t>(part.parent)];
        Object* there = nullptr;
        for (Object& child : object().children())
            if (!there) there = child.find(part.name);
        if (!there) there = &above.addChild(part.name);
        else if (there->parent() != &above) there->setParent(above, Place::Local);
        built.push_back(there);
        there->setLayer(object().layer());
        there->transform().setLocalPosition(part.place);
        there->transform().setLocalRotation(part.rotation);
        const bool isLeftOut = std::ranges::find(without, part.name) != without.end();
        there->transform().setLocalScale(isLeftOut ? Vector3() : part.scale);
        if (!part.mesh || there->component<MeshDrawing>()) continue;
        if (part.mesh->bones().empty()) {
            dress(there->add<MeshRenderer>(), part);
        } else {
            auto& renderer = there->add<SkinRenderer>();
            renderer.skeleton = object();
            dress(renderer, part);
        }
    }
    Animator* animator = object().above<Animator>();
    if (!animator) return;
    for (auto& clip : model->clips)
        if (std::ranges::none_of(animator->clips, [&](auto& own) { return own && own->name() == clip->name(); }))
            animator->clips.emplace_back(*clip);
}

void Figure::dress(MeshDrawing& part, const Model::Part& from) const {
    part.mesh = from.mesh;
    part.materials = from.materials;
    if (colors)
        for (Material* own : part.ownMaterials()) own->setMainTexture(colors.get());
    part.materials.insert(part.materials.end(), extra.begin(), extra.end());
}

REGISTER(Figure, Component) { FIELDS(model, colors, extra, without); }

} // namespace engine
