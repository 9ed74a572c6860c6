#pragma once

#include "client/Game.h"
#include "engine/draw/ObjectRenderer.h"

namespace game {

// A flat picture on the ground, such as the ring or shadow of a unit. It lies in the x-y plane of its object and is one
// metre wide. All marks with the same material are drawn with one draw call.
class GroundMark final : public ObjectRenderer {
public:
    // The mark fades while its parent rises, and disappears at this height in metres. 0: the mark never fades.
    float fadesWithin = 0;

    GroundMark() { shadow = Shadow::Never; }
    Box bounds() const override;
    void collect(const View& view, DrawList& list, float distance) override;
    void draw(const View& view, int part) override;
};

} // namespace game
