#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/base/Vector.h"
#include "engine/core/Component.h"

namespace engine {
class DrawnAside;
}

namespace game {

class PlayerController;

// Draws fighters a little to the side if they stand one behind the other or inside a boss, so that the player sees all
// of them. The units keep their positions, so the fight doesn't depend on this component. It belongs on the camera.
class StepAside final : public Component {
public:
    float most = 0.4f; // metres by which a hero is drawn to the side at most
    float mostOfFoes = 0.7f;
    float speed = 7; // rate per second at which the remaining distance shrinks
    float passing = 0.3f; // metres by which a fighter must have passed another before their models swap sides

    void onLateFrame() override;

private:
    struct Fighter {
        DrawnAside* figure;
        bool isHero, stays;
        float height, radius;
        Vector3 out; // offset that takes the model out of a boss's body, and nearer to the fighter's victim
        // x: position in the picture, from left to right. depth: metres in front of the camera.
        float x, depth;
        float now, goal; // metres by which the model is shifted to the right: now, and as planned
    };
    std::vector<Fighter> Fighters() const;
    float MissingGap(const Fighter& left, const Fighter& right) const; // metres by which the two stand too close
    float MostFor(const Fighter& fighter) const { return fighter.isHero ? most : mostOfFoes; }
    bool IsLeft(const Fighter& a, const Fighter& b) const;
    void BendShots() const;

    std::vector<Fighter> fighters;
    float pitchSin = 0, pitchCos = 1;
};

} // namespace game
