#pragma once

#include <vector>

#include "client/battle/statuses/EffectType.h"
#include "engine/base/OrderedMap.h"
#include "engine/core/Name.h"
#include "engine/core/Reference.h"

namespace game {

class PlayerController;

// The timed status effects of one unit, in the order in which they began. Effects of the same type add up. Resistance
// and immunity are checked before, by PlayerController::ActiveStatus.
class StatusEffectManager {
public:
    enum eExStatus {
        amountSkillType_1 = 1, // the status has the strength 1, which its icon shows
        amountSkillType_2 = 2,
        AddictedPostDamage = 4 // the amount is still a share of the damage, which isn't known yet
    };
    struct Status {
        EffectType type{};
        float duration = 0; // seconds left
        float Amount = 0;
        bool isActive = false;
        int exInfo = 0; // bits of eExStatus
        Ref<PlayerController> Attacker;
        bool operator==(const Status&) const = default;
    };

    static bool IsAllow(EffectType type);                // true: the effect lasts for some time
    static bool IsBuff(EffectType type);
    static bool IsDebuff(EffectType type);               // Stone is neither a buff nor a debuff
    static bool IsReflectionEffectType(EffectType type); // StatusReflection sends such a status back to the attacker

    explicit StatusEffectManager(Ref<PlayerController> owner) : Owner(std::move(owner)) {}

    // ---- Questions ----

    Status operator[](EffectType type) const; // sums up the amounts and durations of the active entries
    // Returns the sum of the amounts for each attacker. `count` gets the number of entries.
    OrderedMap<Ref<PlayerController>, float> GetStatus_Attacker(EffectType type, int& count) const;
    bool IsActive() const { return !StatusCount.empty(); } // whether there are entries, also ended ones
    const std::vector<Status>& GetStatusList() const { return StatusList; } // including entries that have just ended

    // ---- Changes. Ended entries stay until the next StatusProcess, which reports them with "OnStatusEnd". ----

    void ActiveStatus(EffectType type, float amount, float duration, Ref<PlayerController> attacker,
                      int amountSkillType = 0);
    void StatusProcess(float deltaTime);
    void Clear();
    void ClearStatus(EffectType type);
    // Ends earlier entries of protect() (without an attacker) that are no stronger and no longer than the new one.
    void ClearOutdone(EffectType type, float amount, float duration);
    // Called when the damage of a hit is known. Multiplies the amounts that were stored as shares of this damage.
    void ModifyStatusAmount(EffectType type, float factor);
    float DecAmount(EffectType type, float decAmount); // subtracts from the amounts; returns what they can't cover
    void IncDuration(EffectType type, float seconds);
    bool IncDurationBuff(float seconds) { return Lengthen(IsBuff, seconds); }
    bool IncDurationDebuff(float seconds) { return Lengthen(IsDebuff, seconds); }

    // Each of these ends at most `count` entries. RemoveBuff and RemoveDebuff choose the oldest ones, the others choose
    // at random. StealBuff and ShareDebuff return the entries.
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
