#pragma once

#include "client/battle/statuses/StatusEffectManager.h"
#include "engine/core/Component.h"

namespace game {

// Draws a line between a unit and the enemy whose death would free it from a status.
class CaptorLine : public Component {
public:
    Ref<Object> line; // a template with a LineEffect

    void OnStatusActive(StatusEffectManager::Status entry);
    void OnStatusEnd(StatusEffectManager::Status entry);

private:
    Ref<Object> drawn;
};

} // namespace game
