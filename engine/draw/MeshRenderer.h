/*
 * Completes MeshDrawing with bounds taken from its mesh.
 */
#pragma once

#include "engine/draw/MeshDrawing.h"

namespace engine {

class MeshRenderer final : public MeshDrawing {
public:
    Box bounds() const override;
};

} // namespace engine
