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

// Draws fighters who stand one behind the other a little apart, and those in the body of a boss beside it, so that the
// player sees them all. The units themselves, and with them the fight, keep their places. It belongs on the camera.
class StepAside final : public Component {
public:
    float most = 0.4f; // metres for heroes, since the player judges by them whether they stand in a circle
    float mostOfFoes = 0.7f;
    float speed = 7; // shares of the rest of the way in a second
    float passing = 0.3f; // metres by which one must have passed the other before the two figures change sides

    void onLateFrame() override;

private:
    struct Fighter {
        DrawnAside* figure;
        bool isHero, stays;
        float height, radius;
        Vector3 out; // the way out of a boss
        float x, depth; // as the camera sees it
        float now, goal; // how far it stands aside
    };
    std::vector<Fighter> Fighters() const;
    float Missing(const Fighter& left, const Fighter& right) const; // to the gap in which both are seen
    float MostFor(const Fighter& fighter) const { return fighter.isHero ? most : mostOfFoes; }
    bool IsLeft(const Fighter& a, const Fighter& b) const;
    void BendShots() const;

    std::vector<Fighter> fighters;
    float pitchSin = 0, pitchCos = 1;
};

} // namespace game
