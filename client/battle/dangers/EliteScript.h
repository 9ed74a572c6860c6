#pragma once

#include "client/Game.h"
#include "engine/base/Enum.h"
#include "engine/core/Component.h"

namespace game {

class PlayerController;

// An elite protects the allies around it, or grows with each one that falls.
class EliteScript : public Component {
public:
    MEMBER_ENUM(EliteType, None, Aura_Invincibility, Grow_AttackSpeed, Grow_AttackPoint);

    // Filled by the template.
    EliteType Type = EliteType::None;
    float Amount = 1; // of one growth
    float Radius = 1; // of the aura
    float Lasts = 0; // seconds after which the aura rests for a moment; 0: it never does
    bool ExcludeSelf = false;
    float Startles = 0; // seconds for which those whom the aura protects stand dizzy when the unit falls
    Ref<Object> RadiusEffect;
    int AllowFlags = -1;
    Ref<Object> Effect; // shown with each status that it gives

    bool IsAllow(int flag) const { return flag & AllowFlags; }
    bool HasGrown() const { return hasGrown; } // since a friend has fallen
    void Initialize();
    void onCreated() override { Initialize(); }
    void onStarted() override;
    void onFrame() override;

private:
    bool IsResting() const;
    void ShareAura();
    void EndAura();
    void Grow();
    void Give(PlayerController& unit, float amount, float duration) const;

    Ref<Object> radiusEffect;
    Ref<PlayerController> PC; // its unit
    float auraLastTime = 0, auraBeganAt = 0;
    int lastCount = 0;
    bool hasFallen = false, hasGrown = false;
};

} // namespace game
