#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class LineRenderer;
}

namespace game {

class EffectController;

// A pale arc that joins a unit and the victim of its skill for a moment, from chest to chest, if the skill hits from
// afar. It belongs beside a LineRenderer.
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
