#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
}

namespace game {

// These follow all the time: a label's text, a widget's texture, a text in the world.
class UILabelReferenced : public Component {
public:
    Ref<Label> ReferenceLabel;
    void onLateFrame() override;
};

} // namespace game
