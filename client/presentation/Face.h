#pragma once

#include <map>
#include <memory>
#include <vector>

#include "client/Game.h"
#include "client/presentation/FacePainting.h"
#include "engine/core/Component.h"

namespace engine {
class Material;
class Texture;
} // namespace engine

namespace game {

// Shows the mood of a character on its face. The component is on the character's object or on an ancestor. An example
// from a scene:
//
//     [Speaker] : Animator controller=Hero : Figure model=Knight : Face mood=Worried
//
// A face that has not been shown lately is painted on a background thread. Until the new face is ready, the character
// keeps its last face.
class Face : public Component {
public:
    FACE_MOOD mood = FACE_MOOD::Plain;

    void Show(FACE_MOOD mood);
    void Move(FACE_MOVE move); // lasts until the next call
    void Prepare(FACE_MOOD coming); // paints the faces of this mood in advance, so that it can be shown without delay
    bool IsReady() const { return !isComing; }
    void onStarted() override;
    void onFrame() override;

private:
    void Paint();
    // The painted texture for each original texture of the character.
    using Painted = std::map<Texture*, std::shared_ptr<Texture>>;

    FACE_MOVE move = FACE_MOVE::None;
    bool isComing = false; // the face that should be shown is still being painted
    struct Shown {
        Ref<Material> where;
        Ref<Texture> own; // the character's original texture
        std::shared_ptr<Texture> painting; // shown instead of the original, until the next one is painted
    };
    Texture* OriginalOf(Texture* shown) const; // returns null if `shown` isn't a character's texture

    std::vector<Shown> shown;
    std::map<FACE_MOVE, Painted> painted; // faces of the present mood, kept since a mouth opens many times
};

} // namespace game
