#pragma once

#include "client/Game.h"
#include "engine/base/Enum.h"
#include "engine/core/Component.h"

namespace game {

class Modifier;

// A thing such as a banner that stands in the battle for some time and strengthens the units of its side around it. The
// tag of its object names the side.
class AgentController : public Component {
public:
    MEMBER_ENUM(AgentType, BuffDef, BuffPower);

    // Set by the template.
    AgentType Type = AgentType::BuffDef;
    int HP = 100;
    float LifeTime = 10;
    float Radius = 5;
    float IncreaseRate = 0.3f; // share by which defence (BuffDef) or attack (BuffPower) grows
    Ref<Object> ExplosionEffect;
    Ref<Object> Marker;

    void onCreated() override;
    void onStarted() override;
    void onFrame() override;
    void Terminate(); // destroys the object; units near it keep their bonus for the rest of the battle

private:
    Object& Show(const Object& effect) const;

    Shared<Modifier> modifier;
};

} // namespace game
