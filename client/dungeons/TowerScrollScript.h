#pragma once

#include "client/Game.h"
#include "engine/base/Vector.h"
#include "engine/core/Component.h"

namespace game {

// Lets the player drag something tall up and down. Arrows tell whether there is more.
class TowerScrollScript : public Component {
public:
    Ref<Object> scrollObject;
    float MinY = 0, MaxY = 0; // its highest and its lowest place
    float ScrollFactor = 1;
    Ref<Object> availUpArrow, availDownArrow;

    void OnDrag(Vector2 delta);
    void MoveTo(float y);
    void onFrame() override;
};

// Hands the drags on a button over to it.
class TowerScrollDrag : public Component {
public:
    Ref<TowerScrollScript> destScrollScript;
    void OnDrag(Vector2 delta);
};

} // namespace game
