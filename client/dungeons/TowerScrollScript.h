#pragma once

#include "client/Game.h"
#include "engine/base/Vector.h"
#include "engine/core/Component.h"

namespace game {

// Lets the player drag a tall object up and down. Arrows show in which directions there is more.
class TowerScrollScript : public Component {
public:
    Ref<Object> scrollObject;
    float MinY = 0, MaxY = 0; // limits for the y of scrollObject; MinY is the larger number
    float ScrollFactor = 1;
    Ref<Object> availUpArrow, availDownArrow;

    void OnDrag(Vector2 delta);
    void MoveTo(float y);
    void onFrame() override;
};

// Lets the player scroll by dragging the button that has this component.
class TowerScrollDrag : public Component {
public:
    Ref<TowerScrollScript> destScrollScript;
    void OnDrag(Vector2 delta);
};

} // namespace game
