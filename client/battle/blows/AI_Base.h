#pragma once

#include <string>
#include <vector>

#include "client/Game.h"
#include "client/battle/blows/BlowNotice.h"
#include "engine/base/Enum.h"
#include "engine/core/Component.h"
#include "engine/core/Task.h"

namespace game {

class PlayerController;
class CSVRow;
class Skill;
struct CHeroAIData;
struct HitInfo;

// Decides which skill a unit casts, when, and at whom. It follows an attack pattern, or casts the skills in turn.
// Monsters always have it run, others only with UseAI. Walking and plain attacks are the unit's own.
class AI_Base : public Component {
public:
    MEMBER_ENUM(ConditionType, HP, Time); // health rate at most, or battle time at least
    MEMBER_ENUM(RepeatType, Loop, Once, Random);
    MEMBER_ENUM(AggroType, None, Melee, Ranged, Support, Healer, MinAggroValue, MaxAggroValue, MaxHP, MinHP, Farthest,
                Random, Boss, Totem); // at whom
    struct SequenceData {
        ConditionType Condition{};
        float ConditionValue = 0;
        std::string Speech;
        // Parallel lists. A cool time above 0 replaces the skill's cost.
        std::vector<int> Skills;
        std::vector<float> CoolTimes;
        std::vector<AggroType> AggroTypes;
        RepeatType Repeat{};
    };

    bool DisableHPBar = false;
    bool DisableMarker = false;
    bool UseAI = false;
    std::vector<SequenceData> Sequence; // empty without a pattern

    void ApplyData(const CHeroAIData& data);
    // One row of a pattern. Throws when it cannot be read; adds the names of unknown columns to the list.
    static SequenceData ReadStep(const CSVRow& row, std::vector<std::string>& unknown);
    const Skill* NextSkill() const; // the one that it waits for or casts; null between two
    void HurryNextSkill(float seconds = 3); // it is ready then; a sign that warns of it is still seen before
    void LeaveTime(float seconds) { notice.LeaveTime(seconds); } // before the blow that its sign announces
    virtual float SkillReadyAmount() const; // 0 to 1, of that skill
    virtual Object* AggroTarget() const;
    const BlowNotice& Notice() const { return notice; } // of that skill
    float ActsFor() const; // battle time since it has come and the fight has begun

    void onCreated() override;
    void onStarted() override;
    void OnSkillCancel(); // something has stopped the unit
    void OnHit(HitInfo hit);

protected:
    virtual Task<> ReadySkill(int slotNo); // before each cast
    virtual Task<> PlaySkill(int slotNo, float coolTime, AggroType aggroType);
    virtual Task<> AI();
    virtual Task<> OnlySkill(); // of a summoned unit that casts by itself
    bool MayAct(); // it has come, and nobody holds it; from then on it acts

    Ref<PlayerController> Owner;
    std::vector<Ref<Skill>> Skills;
    int SequenceIndex = -1;     // the first step that still counts
    int CurrentSkillIndex = -1; // in Skills
    Ref<Object> CurrentAggroTarget;

private:
    Task<> PlayStep(size_t index);
    int NextStep(float playTime) const;
    Object* ChooseTarget(const Skill& skill, AggroType rule) const;

    bool Spoil(); // the blow that a sign announces; false if there is none, or it can't be stopped any more
    bool EndStrikes(PlayerController& by);
    bool WasFasterThan(const Skill& answer) const;

    BlowNotice notice;
    float actsSince = -1; // battle time
    bool wasStopped = false; // before that skill
    float waitsSince = 0; // battle time since which it has waited for that skill, or casts it
    float toldLate = 0; // battle time of the player's last cast that came too late
};

} // namespace game
