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

// The mood of a figure, on the figure's object or above it:
//
//     [Speaker] : Animator controller=Hero : Figure model=Knight : Face mood=Worried
//
// A face that has not been shown lately is painted on another thread first: until then the last one stays.
class Face : public Component {
public:
    FACE_MOOD mood = FACE_MOOD::Plain;

    void Show(FACE_MOOD mood);
    void Move(FACE_MOVE move); // until the next one
    void Prepare(FACE_MOOD coming); // paints what a mood needs, so that it can be shown at once
    bool IsReady() const { return !isComing; }
    void onStarted() override;
    void onFrame() override;

private:
    void Paint();
    using Painted =
        std::map<Texture*, std::shared_ptr<Texture>>; // by the figure's own pictures, which several parts share

    FACE_MOVE move = FACE_MOVE::None;
    bool isComing = false; // what the face should show is being painted
    struct Shown {
        Ref<Material> where;
        Ref<Texture> own; // the figure's picture
        std::shared_ptr<Texture> painting; // in its place, also while the next one is being painted
    };
    Texture* PictureBehind(Texture* shown) const; // the figure's own one; null for a material without a face

    std::vector<Shown> shown;
    std::map<FACE_MOVE, Painted> painted; // in the present mood; a mouth opens many times
};

} // namespace game
