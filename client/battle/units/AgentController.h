#pragma once

#include "client/Game.h"
#include "engine/base/Enum.h"
#include "engine/core/Component.h"

namespace game {

class Modifier;

// Something that stands in the battle for a while and strengthens the units of its side around it. The tag of its object
// is the side.
class AgentController : public Component {
public:
    MEMBER_ENUM(AgentType, BuffDef, BuffPower);

    // Filled by the template.
    AgentType Type = AgentType::BuffDef;
    int HP = 100;
    float LifeTime = 10;
    float Radius = 5;
    float IncreaseRate = 0.3f; // of defence or attack
    Ref<Object> ExplosionEffect;
    Ref<Object> Marker;

    void onCreated() override;
    void onStarted() override;
    void onFrame() override;
    void Terminate(); // units keep what it has lent them

private:
    Object& Show(const Object& effect) const;

    Shared<Modifier> modifier;
};

} // namespace game
