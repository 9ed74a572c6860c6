#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

class Actor;
class PlayerController;

// Gives a fighting unit the face of its mood: startled by a hard blow, glad of a heal, proud when it has killed
// somebody, worried when hardly any health is left. Moods don't affect the fight. Monsters in a large group have none.
class UnitMood final : public Component {
public:
    float hard = 0.04f, healing = 0.05f; // the smallest loss and gain that change the face, as shares of full health
    float little = 0.1f; // share of full health at which the unit begins to look worried

    void BeProud();

    void onFrame() override;

private:
    bool ShowsMoods();
    void Snore(bool on) const;

    Ref<PlayerController> unit;
    Ref<Actor> actor; // null until the unit shows moods
    bool isInCrowd = false;
    int health = 0; // hit points in the last frame
    double calmUntil = 0; // game time until which the face ignores losses and gains of health
};

} // namespace game
