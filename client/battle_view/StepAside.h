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
    float most = 0.4f; // metres for heroes: the player has to see whether a hero stands in a marked circle
    float mostOfFoes = 0.7f;
    float speed = 7; // share of the remaining distance per second
    float passing = 0.3f; // metres by which a fighter must have passed another one before their models change sides

    void onLateFrame() override;

private:
    struct Fighter {
        DrawnAside* figure;
        bool isHero, stays;
        float height, radius;
        Vector3 out; // the way out of a boss's body, and a step towards the victim
        float x, depth; // metres to the right of the camera (see usualDistance), and in front of it
        float now, goal; // metres to the side: as drawn now, and wanted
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
