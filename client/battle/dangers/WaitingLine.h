#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/base/Vector.h"
#include "engine/core/Component.h"

namespace game {

class PlayerController;

// Whoever has a ticket from this unit walks up to it and waits there, one behind the other. When it falls or
// lets go of them, they are angry.
class WaitingLine : public Component {
public:
    float First = 1.1f, Space = 0.85f; // metres from the unit to the first one, and between two
    float Speed = 2.4f; // metres per second

    float Anger = 0.5f, AngerTime = 8; // share of their attack that they gain then; seconds

    void onPhysicsStep() override;
    void OnLetGo();

private:
    struct Waiting {
        Ref<PlayerController> unit;
        bool walks = false;
    };
    void Update(const PlayerController& owner);
    void Walk(Waiting& one, Vector3 to, Vector3 front) const;

    std::vector<Waiting> line; // in the order of their tickets
    Vector3 way; // along the line, away from the unit
};

} // namespace game
