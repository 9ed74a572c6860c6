#pragma once

#include "client/Game.h"
#include "engine/base/Vector.h"
#include "engine/core/Component.h"

namespace game {

// Lets the player drag a tall object up and down. Arrows show in which directions there is more.
class TowerScrollScript : public Component {
public:
    Ref<Object> scrollObject;
    float MinY = 0, MaxY = 0; // MinY is the highest position of scrollObject, MaxY the lowest
    float ScrollFactor = 1;
    Ref<Object> availUpArrow, availDownArrow;

    void OnDrag(Vector2 delta);
    void MoveTo(float y);
    void onFrame() override;
};

// On a button: passes drags on to the scroll script, so that the player can also drag from there.
class TowerScrollDrag : public Component {
public:
    Ref<TowerScrollScript> destScrollScript;
    void OnDrag(Vector2 delta);
};

} // namespace game
