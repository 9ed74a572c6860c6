/*
 * Replaces the textures of a character's materials with versions that have another face. Show and
 * Move set what is wanted; Paint then looks for each painted texture in this component's
 * `painted`, next in a list shared by all characters, and creates it if both lack it. While a
 * texture isn't decoded yet, isComing is true and onFrame calls Paint again. `shown` records which
 * original lies behind each replaced texture.
 */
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

// Returns a character's texture with the face for a mood and a movement. The textures used last are kept, since the
// player meets the same characters in many scenes.
std::shared_ptr<Texture> paintingOf(const Texture& picture, FACE_MOOD mood, FACE_MOVE move) {
    constexpr size_t most = 24; // textures; a scene needs about twenty
    // Allocated and not freed, so that no texture is destroyed while the program exits.
    static auto& recent = *new std::list<std::shared_ptr<Texture>>; // the texture used last comes first
    const std::string name = format("{0}/{1}/{2}", picture.name(), enumText(mood), enumText(move));
    const auto known = std::ranges::find(recent, name, [](auto& one) { return one->name(); });
    if (known != recent.end()) {
        recent.splice(recent.begin(), recent, known);
        return recent.front();
    }
    const auto paint = [own = picture.reader(), mood, move] {
        Image plain = own(), painted = inMood(plain, mood, move);
        return std::move(painted.empty() ? plain : painted); // some characters have no face
    };
    recent.push_front(std::make_shared<Texture>(name, picture.width(), picture.height(), paint));
    recent.front()->setSampling(picture.sampling());
    // The texture lives on if a Face still holds it in `painted` or `shown`.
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
    // The keys are movement and texture, without the mood, so old entries would show the old mood.
    // `shown` still holds the textures in use.
    painted.clear();
    mood = wanted;
    Paint();
}

void Face::Prepare(FACE_MOOD coming) {
    std::set<Texture*> pictures;
    for (const MeshDrawing* part : object().allBelow<MeshDrawing>(Hidden::Include))
        for (auto& material : part->materials)
            if (Texture* picture = material ? OriginalOf(material->mainTexture()) : nullptr) pictures.insert(picture);
    for (const Texture* picture : pictures)
        for (const FACE_MOVE each : enumValues<FACE_MOVE>())
            if (coming != FACE_MOOD::Plain || each != FACE_MOVE::None)
                paintingOf(*picture, coming, each)->decodeAhead();
}

void Face::Move(FACE_MOVE wanted) {
    if (std::exchange(move, wanted) != wanted) Paint();
}

Texture* Face::OriginalOf(Texture* texture) const {
    if (!texture || texture->width() != FigurePicture::Size) return nullptr;
    // A painted texture is traced back to its original. Painting from a painted one would take the
    // altered look stored in it for the character's own.
    const auto known = std::ranges::find(shown, texture, [](auto& one) { return one.painting.get(); });
    return known == shown.end() ? texture : known->own.get();
}

void Face::Paint() {
    const bool isOwn = mood == FACE_MOOD::Plain && move == FACE_MOVE::None;
    Painted& pictures = painted[move];
    isComing = false;
    std::erase_if(shown, [](auto& one) { return !one.where; });
    for (MeshDrawing* part : object().allBelow<MeshDrawing>(Hidden::Include))
        for (int i = 0; i < static_cast<int>(part->materials.size()); i++) {
            const Material* worn = part->material(i);
            Texture* picture = worn ? OriginalOf(worn->mainTexture()) : nullptr;
            if (!picture) continue; // not a character's texture: an outline, for example, keeps its shared material
            std::shared_ptr<Texture> painting;
            if (!isOwn) {
                auto& known = pictures[picture];
                if (!known) known = paintingOf(*picture, mood, move);
                painting = known;
            }
            // This material keeps its last texture for now, while others whose textures are ready
            // already change.
            if (painting && !painting->decodeAhead()) {
                isComing = true;
                continue;
            }
            Material& material = *part->ownMaterial(i);
            material.setMainTexture(isOwn ? picture : painting.get());
            // Done after the material has its new texture, since erasing can free the old one. It
            // also keeps `shown` to one entry for each material.
            std::erase_if(shown, [&](auto& one) { return one.where.get() == &material; });
            if (painting) shown.push_back({material, picture, painting});
        }
}

REGISTER(Face, Component) {
    FIELDS(mood);
    OPERATIONS(Show);
}

} // namespace game
