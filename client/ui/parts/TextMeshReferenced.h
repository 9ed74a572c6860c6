#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class WorldText;
}

namespace game {

// Copies the text of another WorldText every frame.
class TextMeshReferenced : public Component {
public:
    Ref<WorldText> ReferenceTarget;
    void onLateFrame() override;
};

} // namespace game
