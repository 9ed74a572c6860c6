#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
}

namespace game {

// Copies the text of another label every frame.
class UILabelReferenced : public Component {
public:
    Ref<Label> ReferenceLabel;
    void onLateFrame() override;
};

} // namespace game
