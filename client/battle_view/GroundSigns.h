#pragma once

#include <functional>
#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"
#include "engine/core/Name.h"

namespace game {

class PlayerController;

// A circle on the ground for each place in danger, which fills until it happens, and a red ring under each hero whom a blow
// would strike if it fell now. A golden circle is what the player wants.
class GroundSigns final : public Component {
public:
    Ref<Object> circle, ring; // templates

    void onFrame() override;

private:
    struct Marks { // copies that are used again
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
    std::vector<const PlayerController*> ringed; // in this frame
    bool areMany = false; // circles, in the last one
};

} // namespace game
