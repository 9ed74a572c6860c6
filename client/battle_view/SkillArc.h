#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class LineRenderer;
}

namespace game {

class EffectController;

// A pale arc from the chest of a unit to the chest of its victim, shown for a moment when a skill hits from afar. The
// component belongs beside a LineRenderer.
class SkillArc final : public Component {
public:
    float seconds = 0.45f;
    float rise = 0.12f; // height, as a share of the arc's length
    float thin = 0.03f, thick = 0.1f; // width in metres, at the attacker and at the victim

    void Join(EffectController& attacker, EffectController& victim);
    bool Joins(const EffectController& attacker, const EffectController& victim) const;

    void onLateFrame() override;

private:
    Ref<EffectController> from, to;
    Ref<LineRenderer> line;
    Color color;
    double begin = 0; // game time
};

} // namespace game
