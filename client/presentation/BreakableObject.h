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

// Scenery that breaks when it is hit. Its pieces sink into the ground, and a part of it can remain.
class BreakableObject : public Component {
public:
    MEMBER_ENUM(OBJECT_STATE, DEFAULT, BREAKING, BROKE_OBJECT_HIDING, END);

    Ref<Object> baseObject;                   // the whole object, shown until it breaks
    std::vector<Ref<Object>> breakingObjects; // its pieces, shown when it breaks
    Ref<Object> nonBreakableObject;           // the part that remains; can be null
    float brokeObjectHeight = 0.5f;           // metres by which the pieces sink
    float hidingTime = 3;                     // seconds until the pieces have sunk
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
