#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Camera;
}

namespace game {

// Belongs on the root object of a screen whose background covers everything. While the screen is shown, the cameras of
// the covered scene draw nothing, which saves about a third of the time of each frame.
class FullScreen : public Component {
public:
    void onEnabled() override;
    void onDisabled() override;

private:
    std::vector<Ref<Camera>> covered;
};

} // namespace game
