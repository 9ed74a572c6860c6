#include "client/presentation/Face.h"

#include <algorithm>
#include <functional>
#include <list>
#include <mutex>
#include <set>
#include <utility>

#include "engine/base/Format.h"
#include "engine/core/Background.h"
#include "engine/core/Object.h"
#include "engine/draw/Material.h"
#include "engine/draw/MeshDrawing.h"
#include "engine/draw/Texture.h"

namespace game {

namespace {

// One picture of a figure with another face. Painting takes as long as several frames have, so another thread does it.
struct Painting {
    std::string name;
    std::shared_ptr<Image> image; // empty if the picture shows no face
    Background work;
    std::shared_ptr<Texture> texture; // once the work is done
};

// A figure's own picture. The first thread that paints on it decodes it.
class Original {
public:
    explicit Original(const Texture& picture) : name(picture.name()), read(picture.reader()) {}
    const Image& image() {
        std::call_once(isRead, [this] { decoded = std::exchange(read, nullptr)(); });
        return decoded;
    }
    const std::string name;

private:
    std::function<Image()> read;
    std::once_flag isRead;
    Image decoded;
};

std::shared_ptr<Original> originalOf(const Texture& picture) { // several moods follow each other
    constexpr size_t most = 8;
    static auto& recent = *new std::list<std::shared_ptr<Original>>;
    const auto known = std::ranges::find(recent, picture.name(), [](auto& one) { return one->name; });
    if (known != recent.end()) return *known;
    recent.push_front(std::make_shared<Original>(picture));
    if (recent.size() > most) recent.pop_back();
    return recent.front();
}

// The same people are seen in place after place.
Painting& paintingOf(const Texture& picture, FACE_MOOD mood, FACE_MOVE move) {
    constexpr size_t most = 24; // each takes 2.3 MiB; a scene needs about twenty
    static auto& recent = *new std::list<Painting>; // the last one first
    const std::string name = format("{0}/{1}/{2}", picture.name(), enumText(mood), enumText(move));
    const auto known = std::ranges::find(recent, name, &Painting::name);
    if (known != recent.end()) {
        recent.splice(recent.begin(), recent, known);
    } else {
        Painting& made = recent.emplace_front(name, std::make_shared<Image>());
        made.work = Background(
            [from = originalOf(picture), to = made.image, mood, move] { *to = inMood(from->image(), mood, move); });
        if (recent.size() > most) recent.pop_back();
    }
    Painting& painting = recent.front();
    if (!painting.texture && painting.work.isDone() && !painting.image->empty()) {
        painting.texture = std::make_shared<Texture>(name, std::move(*painting.image));
        painting.texture->setSampling(picture.sampling());
    }
    return painting;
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
                if (coming != FACE_MOOD::Plain || each != FACE_MOVE::None) paintingOf(*picture, coming, each);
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
            auto known = pictures.find(picture);
            if (known == pictures.end()) {
                const Painting& painting = paintingOf(*picture, mood, move);
                if (!painting.work.isDone() || (painting.texture && !painting.texture->decodeAhead())) {
                    isComing = true;
                    continue;
                }
                known = pictures.emplace(picture, painting.texture).first;
            }
            material->setMainTexture(known->second ? known->second.get() : picture);
        }
}

REGISTER(Face, Component) {
    FIELDS(mood);
    OPERATIONS(Show);
}

} // namespace game
