#pragma once

#include <vector>

#include "client/battle/statuses/EffectType.h"
#include "engine/base/OrderedMap.h"
#include "engine/core/Name.h"
#include "engine/core/Reference.h"

namespace game {

class PlayerController;

// The timed status effects of one unit, in the order of their application. Effects of the same type add up. Whether an
// effect may reach the unit is the unit's decision, before it calls ActiveStatus.
class StatusEffectManager {
public:
    enum eExStatus {
        amountSkillType_1 = 1, // strength classes of the amount, shown by the status icons
        amountSkillType_2 = 2,
        AddictedPostDamage = 4 // the amount is a rate until the damage of the hit is known
    };
    struct Status {
        EffectType type{};
        float duration = 0; // seconds left
        float Amount = 0;
        bool isActive = false;
        int exInfo = 0; // eExStatus
        Ref<PlayerController> Attacker;
        bool operator==(const Status&) const = default;
    };

    static bool IsAllow(EffectType type);                // can last
    static bool IsBuff(EffectType type);
    static bool IsDebuff(EffectType type);               // Stone is neither a buff nor a debuff
    static bool IsReflectionEffectType(EffectType type); // StatusReflection sends it back

    explicit StatusEffectManager(Ref<PlayerController> owner) : Owner(std::move(owner)) {}

    // ---- Questions ----

    Status operator[](EffectType type) const; // the sums of the active entries of the type
    OrderedMap<Ref<PlayerController>, float> GetStatus_Attacker(EffectType type, int& count) const; // amounts
    bool IsActive() const { return !StatusCount.empty(); } // any entry at all
    const std::vector<Status>& GetStatusList() const { return StatusList; } // also entries that have just ended

    // ---- Changes. Ended entries stay until the next StatusProcess, which reports them with "OnStatusEnd". ----

    void ActiveStatus(EffectType type, float amount, float duration, Ref<PlayerController> attacker,
                      int amountSkillType = 0);
    void StatusProcess(float deltaTime);
    void Clear();
    void ClearStatus(EffectType type);
    // Ends the entries without an attacker that are neither stronger nor longer than a new one with these values.
    void ClearOutdone(EffectType type, float amount, float duration);
    void ModifyStatusAmount(EffectType type, float factor); // rates become amounts
    float DecAmount(EffectType type, float decAmount);      // returns what the pool did not absorb
    void IncDuration(EffectType type, float seconds);
    bool IncDurationBuff(float seconds) { return Lengthen(IsBuff, seconds); }
    bool IncDurationDebuff(float seconds) { return Lengthen(IsDebuff, seconds); }

    // These end up to `count` entries: the oldest ones, or random ones that are returned as they were.
    bool RemoveBuff(int count);
    bool RemoveDebuff(int count);
    std::vector<Status> StealBuff(int count, bool isBuff);
    std::vector<Status> ShareDebuff(int count) { return StealBuff(count, false); }
    int buffChange(int count, bool isBuff) { return static_cast<int>(StealBuff(count, isBuff).size()); }

private:
    using Test = bool (*)(EffectType);
    static void End(Status& entry);
    bool Lengthen(Test test, float seconds);
    void Send(Name message, Status entry) const;

    std::vector<Status> StatusList;
    OrderedMap<EffectType, int> StatusCount; // entries by type, ended ones included
    Ref<PlayerController> Owner;
};

} // namespace game
