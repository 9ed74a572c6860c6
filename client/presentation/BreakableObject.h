#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/base/Enum.h"
#include "engine/core/Component.h"

namespace engine {
class ClipPlayer;
}

namespace game {

class ObjectShake;

// Scenery that breaks. The pieces sink into the ground, and something may remain.
class BreakableObject : public Component {
public:
    MEMBER_ENUM(OBJECT_STATE, DEFAULT, BREAKING, BROKE_OBJECT_HIDING, END);

    // Filled by the scene.
    Ref<Object> baseObject;                   // the whole one
    std::vector<Ref<Object>> breakingObjects; // its pieces
    Ref<Object> nonBreakableObject;           // what remains
    float brokeObjectHeight = 0.5f;           // how deep the pieces sink
    float hidingTime = 3;                     // and how long it takes
    int hp = 1;

    void OnDamage();
    void onStarted() override;
    void onFrame() override;

    OBJECT_STATE state = OBJECT_STATE::DEFAULT;

private:
    void ShowWhole(bool on);

    Ref<ClipPlayer> animationComponent;
    Ref<ObjectShake> objShake;
    double brokeTime = 0;
};

} // namespace game
