#include "client/presentation/Face.h"

#include <algorithm>
#include <list>
#include <set>
#include <utility>

#include "engine/base/Format.h"
#include "engine/core/Object.h"
#include "engine/draw/Material.h"
#include "engine/draw/MeshDrawing.h"
#include "engine/draw/Texture.h"

namespace game {

// Painting takes as long as several frames have, and the same people speak in scene after scene. Null if it is no face.
static std::shared_ptr<Texture> paintedFace(const Texture& picture, FACE_MOOD mood, FACE_MOVE move) {
    constexpr size_t most = 32; // each takes a megabyte; a scene needs about twenty
    static auto& recent = *new std::list<std::shared_ptr<Texture>>; // the last one first
    const std::string name = format("{0}/{1}/{2}", picture.name(), enumText(mood), enumText(move));
    const auto known = std::ranges::find(recent, name, [](auto& texture) { return texture->name(); });
    if (known != recent.end()) {
        recent.splice(recent.begin(), recent, known);
        return *known;
    }
    Image image = inMood(picture.image(), mood, move);
    if (image.empty()) return nullptr;
    recent.push_front(std::make_shared<Texture>(name, std::move(image)));
    recent.front()->setSampling(picture.sampling());
    if (recent.size() > most) recent.pop_back();
    return recent.front();
}

void Face::onStarted() {
    if (mood != FACE_MOOD::Plain) Show(mood);
}

void Face::Show(FACE_MOOD wanted) {
    const auto last = std::exchange(painted, {}); // shown until the new ones are there
    mood = wanted;
    Paint();
}

void Face::Prepare(FACE_MOOD coming) {
    std::set<Texture*> pictures;
    for (MeshDrawing* part : object().allBelow<MeshDrawing>(Hidden::Include))
        for (Material* material : part->ownMaterials())
            pictures.insert(own.try_emplace(material, material->mainTexture()).first->second.get());
    for (const Texture* picture : pictures)
        if (picture && picture->width() == FigurePicture::Size)
            for (const FACE_MOVE each : enumValues<FACE_MOVE>())
                if (coming != FACE_MOOD::Plain || each != FACE_MOVE::None) paintedFace(*picture, coming, each);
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
            if (isNew) known->second = paintedFace(*picture, mood, move);
            material->setMainTexture(known->second ? known->second.get() : picture);
        }
}

REGISTER(Face, Component) {
    FIELDS(mood);
    OPERATIONS(Show);
}

} // namespace game
