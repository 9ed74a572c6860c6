#include "client/presentation/Face.h"

#include "engine/core/Object.h"
#include "engine/draw/Material.h"
#include "engine/draw/MeshDrawing.h"
#include "engine/draw/Texture.h"

namespace game {

void Face::onStarted() {
    if (mood != FACE_MOOD::Plain) Show(mood);
}

void Face::Show(FACE_MOOD wanted) {
    mood = wanted;
    std::map<Texture*, std::shared_ptr<Texture>> painted; // several parts share a picture
    for (MeshDrawing* part : object().allBelow<MeshDrawing>(Hidden::Include))
        for (Material* material : part->ownMaterials()) {
            Texture* picture = own.try_emplace(material, material->mainTexture()).first->second.get();
            if (!picture || picture->width() != FigurePicture::Size) continue;
            auto& changed = painted[picture];
            if (!changed && mood != FACE_MOOD::Plain)
                if (Image image = inMood(picture->image(), mood); !image.empty()) {
                    changed = std::make_shared<Texture>(picture->name() + "/" + enumText(mood), std::move(image));
                    changed->setSampling(picture->sampling());
                }
            material->setMainTexture(changed ? changed.get() : picture);
        }
    shown = std::move(painted);
}

REGISTER(Face, Component) {
    FIELDS(mood);
    OPERATIONS(Show);
}

} // namespace game
