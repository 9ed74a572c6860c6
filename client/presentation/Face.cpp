#include "client/presentation/Face.h"

#include <utility>

#include "engine/base/Format.h"
#include "engine/core/Object.h"
#include "engine/draw/Material.h"
#include "engine/draw/MeshDrawing.h"
#include "engine/draw/Texture.h"

namespace game {

void Face::onStarted() {
    if (mood != FACE_MOOD::Plain) Show(mood);
}

void Face::Show(FACE_MOOD wanted) {
    const auto last = std::exchange(painted, {}); // shown until the new ones are there
    mood = wanted;
    Paint();
}

void Face::Move(FACE_MOVE wanted) {
    if (std::exchange(move, wanted) != wanted) Paint();
}

void Face::Paint() {
    const bool isOwn = mood == FACE_MOOD::Plain && move == FACE_MOVE::None;
    Painted& pictures = painted[move];
    for (MeshDrawing* part : object().allBelow<MeshDrawing>(Hidden::Include))
        for (Material* material : part->ownMaterials()) {
            Texture* picture = own.try_emplace(material, material->mainTexture()).first->second.get();
            if (!picture || picture->width() != FigurePicture::Size) continue;
            if (isOwn) {
                material->setMainTexture(picture);
                continue;
            }
            const auto [known, isNew] = pictures.try_emplace(picture);
            if (isNew)
                if (Image image = inMood(picture->image(), mood, move); !image.empty()) {
                    known->second = std::make_shared<Texture>(
                        format("{0}/{1}/{2}", picture->name(), enumText(mood), enumText(move)), std::move(image));
                    known->second->setSampling(picture->sampling());
                }
            material->setMainTexture(known->second ? known->second.get() : picture);
        }
}

REGISTER(Face, Component) {
    FIELDS(mood);
    OPERATIONS(Show);
}

} // namespace game
