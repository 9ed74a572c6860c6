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
// Monsters always use it, other units only with UseAI. Walks and plain attacks are decided in NextStep.cpp.
class AI_Base : public Component {
public:
    // When a step of the attack pattern may begin. HP: the unit's share of health has fallen to ConditionValue. Time:
    // Battle::PlayTime() has reached ConditionValue.
    MEMBER_ENUM(ConditionType, HP, Time);
    MEMBER_ENUM(RepeatType, Loop, Once, Random);
    MEMBER_ENUM(AggroType, None, Melee, Ranged, Support, Healer, MinAggroValue, MaxAggroValue, MaxHP, MinHP, Farthest,
                Random, Boss, Totem); // whom a cast prefers
    struct SequenceData {
        ConditionType Condition{};
        float ConditionValue = 0;
        std::string Speech;
        // These lists have one entry for each cast. A cool time above 0 replaces Skill::Cost.
        std::vector<int> Skills;
        std::vector<float> CoolTimes;
        std::vector<AggroType> AggroTypes;
        RepeatType Repeat{};
    };

    bool DisableHPBar = false;
    bool DisableMarker = false;
    bool UseAI = false;
    std::vector<SequenceData> Sequence; // the attack pattern; empty: none

    void ApplyData(const CHeroAIData& data);
    // Reads one row of a pattern. Throws if a value is invalid; adds the names of unknown columns to `unknown`.
    static SequenceData ReadStep(const CSVRow& row, std::vector<std::string>& unknown);
    const Skill* NextSkill() const; // the skill that the unit waits for or casts; null: none
    void HurryNextSkill(float seconds = 3);
    void LeaveTime(float seconds) { notice.LeaveTime(seconds); } // an announced skill waits for at least `seconds`
    virtual float SkillReadyAmount() const; // charge of NextSkill(), from 0 to 1
    virtual Object* AggroTarget() const;
    const BlowNotice& Notice() const { return notice; } // the announcement of NextSkill()
    float ActsFor() const; // seconds of battle time since MayAct() was true for the first time

    void onCreated() override;
    void onStarted() override;
    void OnSkillCancel(); // called when a hit or a status interrupts the unit
    void OnHit(HitInfo hit);

protected:
    virtual Task<> ReadySkill(int slotNo); // called before each cast
    virtual Task<> PlaySkill(int slotNo, float coolTime, AggroType aggroType);
    virtual Task<> AI();
    virtual Task<> OnlySkill(); // runs in place of AI() for summoned units that cast by themselves
    bool MayAct(); // whether the unit may cast: it has arrived, the fight runs, and the tutorial doesn't hold it

    Ref<PlayerController> Owner;
    std::vector<Ref<Skill>> Skills;
    int SequenceIndex = -1; // steps of Sequence before this index are over; -1: none is over
    int CurrentSkillIndex = -1; // index of NextSkill() in Skills; -1: none
    Ref<Object> CurrentAggroTarget;

private:
    Task<> PlayStep(size_t index);
    int NextStep(float playTime) const;
    Object* ChooseTarget(const Skill& skill, AggroType rule) const;

    bool StopAnnounced(); // stops the announced skill; returns false if it can't be stopped
    bool EndStrikes(PlayerController& by);
    bool WasFasterThan(const Skill& answer) const;

    BlowNotice notice;
    float actsSince = -1; // battle time at which MayAct() was first true; -1: not yet
    bool wasStopped = false; // the announced skill was stopped before it began
    float waitsSince = 0; // battle time at which the unit began to wait for NextSkill()
    // Battle time of the last cast that came too late to stop this unit. The hero comments on each such cast only once.
    float lateCastAt = 0;
};

} // namespace game
