#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/base/Vector.h"
#include "engine/core/Component.h"

namespace game {

class PlayerController;

// Heroes to whom this unit has given the status "Ticket" line up beside it and wait. When the unit dies or lets go of
// them, they are angry, and stronger for a while.
class WaitingLine : public Component {
public:
    float First = 1.1f, Space = 0.85f; // metres from the unit to the first hero, and between two heroes
    float Speed = 2.4f; // metres per second at which heroes walk in the line

    // The freed heroes' attack rises by the share Anger for AngerTime seconds.
    float Anger = 0.5f, AngerTime = 8;

    void onPhysicsStep() override;
    void OnLetGo();

private:
    struct Waiting {
        Ref<PlayerController> unit;
        bool walks = false;
    };
    void Update(const PlayerController& owner);
    void Walk(Waiting& one, Vector3 to, Vector3 front) const;

    std::vector<Waiting> line;
    Vector3 lineDirection; // from the unit to the end of the line
};

} // namespace game
