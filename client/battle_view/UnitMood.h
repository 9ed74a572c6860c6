#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

class Actor;
class PlayerController;

// The face of a fighting unit: startled by a hard blow, glad of healing, proud after a last blow, worried when hardly any
// health is left. It only looks at the unit. Crowds keep their faces.
class UnitMood final : public Component {
public:
    float hard = 0.04f, healing = 0.05f; // shares of the health that it feels
    float little = 0.1f; // share of the health with which it worries

    void BeProud();

    void onFrame() override;

private:
    bool IsSeen();
    void Snore(bool on) const;

    Ref<PlayerController> unit;
    Ref<Actor> actor; // null until the face can be seen
    bool isInCrowd = false;
    int health = 0; // in the last step
    double calmUntil = 0; // game time; the unit is not startled again before
};

} // namespace game
