#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "engine/draw/Model.h"

namespace engine {

// Puts a model into the world: its bones and meshes become objects below this one, called as in the model, and an
// Animator here or above gets its clips. What the template already has below it by such a name is taken as it is, so
// that things can hang on bones:
//
//     [Knight] : Animator controller=Hero : Figure model=knight
//       [Hand_R]
//         [Torch] use=Torch
class Figure : public Component {
public:
    Ref<Model> model;
    Ref<Texture> colors;              // instead of the model's own main texture
    std::vector<Ref<Material>> extra; // on all of its meshes: an outline

    void onCreated() override;

private:
    void dress(class MeshDrawing& part, const Model::Part& from) const;
};

} // namespace engine
