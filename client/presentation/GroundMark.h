#pragma once

#include "client/Game.h"
#include "engine/draw/ObjectRenderer.h"

namespace game {

// A flat picture on the ground, one metre wide and turned like the mesh "square". All that have the same material are
// drawn together, so that the rings and shadows of a crowd cost no more than those of one unit.
class GroundMark final : public ObjectRenderer {
public:
    // A shadow becomes fainter as the figure to which it belongs rises above it. Metres up to which it can be seen; 0: any.
    float fadesWithin = 0;

    GroundMark() { shadow = Shadow::Never; }
    Box bounds() const override;
    void collect(const View& view, DrawList& list, float distance) override;
    void draw(const View& view, int part) override;
};

} // namespace game
