#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/base/Vector.h"
#include "engine/core/Component.h"

namespace game {

class PlayerController;

// Heroes who have got a ticket from this unit line up in front of it and wait. When it dies or lets go of them, they
// are angry, and stronger for a while.
class WaitingLine : public Component {
public:
    float First = 1.1f, Space = 0.85f; // metres from the unit to the first hero, and between two heroes
    float Speed = 2.4f; // metres per second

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

    std::vector<Waiting> line; // in the order in which the heroes got their tickets
    Vector3 lineDirection; // away from the unit
};

} // namespace game
