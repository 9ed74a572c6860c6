#include "client/battle_view/CaptorLine.h"

#include <utility>

#include "client/battle/Units.h"
#include "client/battle/statuses/StatusKind.h"
#include "client/presentation/LineEffect.h"
#include "engine/draw/Graphics.h"

namespace game {

void CaptorLine::OnStatusActive(StatusEffectManager::Status entry) {
    const PlayerController* unit = unitOf(&object());
    if (!StatusKind::Of(entry.type).endsWithCaster || !entry.Attacker || !unit || !line || drawn) return;
    if (Graphics::mode() == Graphics::Mode::None) return;
    drawn = clone(*line, transform().position());
    if (auto* effect = drawn->component<LineEffect>()) {
        effect->SetParent(&centreObjectOf(*entry.Attacker));
        effect->SetTarget(&centreObjectOf(*unit));
    }
}

void CaptorLine::OnStatusEnd(StatusEffectManager::Status entry) {
    if (!StatusKind::Of(entry.type).endsWithCaster) return;
    if (const Ref<Object> ended = std::exchange(drawn, nullptr)) ended->send("SetDuration", 0.0f);
    for (auto& other : unitOf(&object())->Status.GetStatusList()) // another enemy may still hold the unit
        if (other.isActive && StatusKind::Of(other.type).endsWithCaster) return OnStatusActive(other);
}

REGISTER(CaptorLine, Component) {
    FIELDS(line);
    OPERATIONS(OnStatusActive, OnStatusEnd);
}

} // namespace game
