#pragma once

#include "client/Game.h"
#include "engine/base/Box.h"
#include "engine/core/Component.h"

namespace game {

// Passes a touch on the town to the hero under the finger. If nothing is under the finger, the heroes nearby look at
// the touched point.
class ModelTouchAnimScript : public Component {
public:
    void OnTouchAnim();

    Ref<Object> previewModelInst; // the object that was touched last

private:
    static void LookThere(const Ray& ray);
};

} // namespace game
