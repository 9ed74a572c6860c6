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

namespace {

// A figure's picture with another face. The same people are seen in place after place.
std::shared_ptr<Texture> paintingOf(const Texture& picture, FACE_MOOD mood, FACE_MOVE move) {
    constexpr size_t most = 24; // a scene needs about twenty
    static auto& recent = *new std::list<std::shared_ptr<Texture>>; // the last one first
    const std::string name = format("{0}/{1}/{2}", picture.name(), enumText(mood), enumText(move));
    const auto known = std::ranges::find(recent, name, [](auto& one) { return one->name(); });
    if (known != recent.end()) {
        recent.splice(recent.begin(), recent, known);
        return recent.front();
    }
    const auto paint = [own = picture.reader(), mood, move] {
        Image plain = own(), painted = inMood(plain, mood, move);
        return std::move(painted.empty() ? plain : painted); // some have no face
    };
    recent.push_front(std::make_shared<Texture>(name, picture.width(), picture.height(), paint));
    recent.front()->setSampling(picture.sampling());
    if (recent.size() > most) recent.pop_back();
    return recent.front();
}

} // namespace

void Face::onStarted() {
    if (mood != FACE_MOOD::Plain) Show(mood);
}
void Face::onFrame() {
    if (isComing) Paint();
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
                if (coming != FACE_MOOD::Plain || each != FACE_MOVE::None)
                    paintingOf(*picture, coming, each)->decodeAhead();
}

void Face::Move(FACE_MOVE wanted) {
    if (std::exchange(move, wanted) != wanted) Paint();
}

void Face::Paint() {
    const bool isOwn = mood == FACE_MOOD::Plain && move == FACE_MOVE::None;
    Painted& pictures = painted[move];
    isComing = false;
    for (MeshDrawing* part : object().allBelow<MeshDrawing>(Hidden::Include))
        for (Material* material : part->ownMaterials()) {
            Texture* picture = own.try_emplace(material, material->mainTexture()).first->second.get();
            if (!picture || picture->width() != FigurePicture::Size) continue;
            if (isOwn) {
                material->setMainTexture(picture);
                continue;
            }
            std::shared_ptr<Texture>& painting = pictures[picture];
            if (!painting) painting = paintingOf(*picture, mood, move);
            if (painting->decodeAhead()) material->setMainTexture(painting.get());
            else isComing = true;
        }
}

REGISTER(Face, Component) {
    FIELDS(mood);
    OPERATIONS(Show);
}

} // namespace game
