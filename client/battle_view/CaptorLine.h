#pragma once

#include "client/battle/statuses/StatusEffectManager.h"
#include "engine/core/Component.h"

namespace game {

// Ties a unit to the enemy by whose fall it gets free.
class CaptorLine : public Component {
public:
    Ref<Object> line; // a template with a LineEffect

    void OnStatusActive(StatusEffectManager::Status entry);
    void OnStatusEnd(StatusEffectManager::Status entry);

private:
    Ref<Object> drawn;
};

} // namespace game
