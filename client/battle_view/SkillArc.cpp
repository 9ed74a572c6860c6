#include "client/battle_view/SkillArc.h"

#include "client/battle_view/EffectController.h"
#include "engine/base/Number.h"
#include "engine/core/Time.h"
#include "engine/draw/LineRenderer.h"

namespace game {

void SkillArc::Join(EffectController& attacker, EffectController& victim) {
    from = attacker, to = victim;
    line = object().component<LineRenderer>();
    if (line) color = line->startColor;
    begin = gameTime();
}

bool SkillArc::Joins(const EffectController& attacker, const EffectController& victim) const {
    return from == &attacker && to == &victim;
}

// Lets the arc grow from the attacker to the victim, then fade.
void SkillArc::onLateFrame() {
    constexpr int parts = 14;
    constexpr float flight = 0.12f; // seconds
    const float age = gameTime() - begin;
    if (!from || !to || !line || age >= seconds) return object().destroy();
    const Vector3 start = from->CenterPosition(), end = to->CenterPosition();
    const float height = rise * distance(start, end), reached = clamp01(age / flight);
    line->points.clear();
    for (int i = 0; i <= parts; i++) {
        const float share = reached * static_cast<float>(i) / parts;
        line->points.push_back(mix(start, end, share) + Vector3::up() * (4 * height * share * (1 - share)));
    }
    const float left = clamp01(2 * (1 - age / seconds));
    line->startColor = color.withAlpha(0.5f * color.a * left);
    line->endColor = color.withAlpha(color.a * left);
    line->startWidth = thin;
    line->endWidth = std::lerp(thin, thick, reached);
}

REGISTER(SkillArc, Component) { FIELDS(seconds, rise, thin, thick); }

} // namespace game
