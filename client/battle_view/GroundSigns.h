#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"
#include "engine/core/Name.h"

namespace game {

class PlayerController;
struct UnitSign;

// Shows on the ground whom the signs of units reach, and the strikes that are about to fall somewhere: a circle that fills
// until it happens, and a ring under everybody whom it would strike now, in gold if that is what the player wants.
class GroundSigns final : public Component {
public:
    Ref<Object> circle, ring, foeRing; // templates
    Ref<Object> way; // from whoever can still be stopped to the place where he will strike

    void onFrame() override;

private:
    struct Marks { // copies that are used again
        std::vector<Ref<Object>> copies;
        size_t used = 0;
    };
    Object* Next(Marks& marks, const Ref<Object>& source, Vector3 place);
    void Show(const PlayerController& unit, const UnitSign& sign);
    void ShowStrikes(const PlayerController& unit);
    void ShowLanterns();
    void Ring(const PlayerController& struck);
    void ShowVictims(const PlayerController& foe);
    void Lay(Vector3 centre, float reach, float ready, Name struck, const PlayerController* spared);
    void Draw(Vector3 centre, float reach, float ready, Color color, bool hasTeeth);
    Marks circles, ways, rings, foeRings;
    std::vector<const PlayerController*> ringed; // in this frame
    bool areMany = false; // circles, in the last one
};

} // namespace game
