#pragma once

#include "client/battle/Skill.h"

namespace game {

// Strikes places on the ground. A blow of the animation begins a series of strikes, which goes on when the action has
// ended. The kinds say where and when.
class Skill_Strikes : public Skill {
public:
    std::string AnimName_End;
    float DamagePower = 1;     // of the push
    Ref<Object> GlobalEffect;  // marks the place
    float GlobalWake = 0;      // seconds until the first strike
    int GlobalAttackCount = 4; // strikes of a series
    float GlobalDelay = 1;     // seconds between them
    bool GlobalWait = false;   // the action lasts until no series is left
    bool CanBeSpoilt = false;   // whatever stops the caster also ends all series
    bool StrikesFriends = false; // whoever stands there is struck
    std::string WordsBackfired; // the key of what the caster says when it strikes only friends
    float DazedTime =
        0; // seconds for which the caster lies dazed if he has struck nobody, or only shields; 0: he stands
    std::string WordsMissed; // the key of what he says then

    std::span<const AttackInfo> Series() const override { return AttackInfos; }
    bool LeavesTime() const override { return GlobalWake >= 1; }
    bool WaitsInSight() const override { return CanBeSpoilt; }
    float SeenFor() const override { return WaitsInSight() ? GlobalWake : 0; }
    bool Strikes(const PlayerController& unit, Vector3 place, const AttackInfo& series) const; // if he stands there

    bool HasShownAll() const override { return Skill::HasShownAll() && AttackInfos.empty(); }
    void onPhysicsStep() override;
    void OnSkillCancel() override;
    virtual void SetAttackInfo(AttackInfo info); // begins a series
    virtual void ApplyDamage(PlayerController& unit, Object* impact);

protected:
    AttackInfo MakeSeries(int impact) const; // here and now
    void Mark(AttackInfo& info) const;
    void Mark(AttackInfo& info, const Object& effect, float seconds) const;
    virtual void OnMissed();
    void LieDazed(const std::string& words); // if shields are the cause, he says that instead
    bool HasHurt() const { return reached > 0 && !HasBounced(); }
    bool HasBounced() const { return 2 * shielded > reached; }
    virtual bool Reaches(const PlayerController& unit) const;
    virtual HitInfo MakeStrikeInfo(PlayerController& unit, Object* impact);

    std::vector<AttackInfo> AttackInfos;
    int reached = 0, shielded = 0; // enemies whom the series since the last pause have struck
    float praisedFor = -1; // the cast from which somebody has escaped

private:
    void Strike(const AttackInfo& series);
    void RemoveMarks(); // with what was to come there
};

} // namespace game
