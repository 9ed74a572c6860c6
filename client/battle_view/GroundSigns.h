#pragma once

#include <functional>
#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"
#include "engine/core/Name.h"

namespace game {

class PlayerController;

// Draws circles on the ground where blows will strike, and rings under the heroes who would be hit.
class GroundSigns final : public Component {
public:
    Ref<Object> circle, ring; // templates

    void onFrame() override;

private:
    struct Marks { // copies of a template, reused in each frame
        std::vector<Ref<Object>> copies;
        size_t used = 0;
    };
    Object* Next(Marks& marks, const Ref<Object>& source, Vector3 place);
    void ShowStrikes(const PlayerController& unit);
    void ShowLanterns();
    void RingVictim(const PlayerController& foe);
    void RingAll(Name side, const std::function<bool(const PlayerController& unit)>& isStruck);
    void Lay(Vector3 centre, float reach, float ready, Name struck);
    void Draw(Vector3 centre, float reach, float ready, Color color, bool hasTeeth);
    Marks circles, rings;
    std::vector<const PlayerController*> ringed; // heroes who have a ring in this frame
    bool hasManyCircles = false; // there were more than two circles in the last frame
};

} // namespace game
