/*
 * Declares a component that follows another text in the world, late in each frame.
 */
#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class WorldText;
}

namespace game {

class TextMeshReferenced : public Component {
public:
    Ref<WorldText> ReferenceTarget;
    void onLateFrame() override;
};

} // namespace game
