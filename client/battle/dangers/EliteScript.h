#pragma once

#include "client/Game.h"
#include "engine/base/Enum.h"
#include "engine/core/Component.h"

namespace game {

class PlayerController;

// An elite protects the allies around it, or gets stronger whenever any of its allies dies.
class EliteScript : public Component {
public:
    MEMBER_ENUM(EliteType, None, Aura_Invincibility, Grow_AttackSpeed, Grow_AttackPoint);

    // Filled by the template.
    EliteType Type = EliteType::None;
    float Amount = 1; // strength of the status that the elite gets for each dead ally
    float Radius = 1; // metres around the elite in which its aura protects
    float Lasts = 0; // seconds after which the aura pauses; 0: it never pauses
    bool ExcludeSelf = false;
    float Startles = 0; // seconds for which protected allies are stunned when the elite dies
    Ref<Object> RadiusEffect;
    int AllowFlags = -1;
    Ref<Object> Effect; // template, shown on each unit to which the elite gives a status

    bool IsAllow(int flag) const { return flag & AllowFlags; }
    bool HasGrown() const { return hasGrown; } // an ally's death has made the elite stronger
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
    Ref<PlayerController> PC; // the elite itself
    float auraLastTime = 0, auraBeganAt = 0;
    int lastCount = 0;
    bool hasDied = false, hasGrown = false;
};

} // namespace game
