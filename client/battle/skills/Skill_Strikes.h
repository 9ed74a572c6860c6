#pragma once

#include "client/battle/Skill.h"

namespace game {

// Strikes places on the ground. Each OnSkillAttack of the animation begins a "series": one marked place that is struck
// GlobalAttackCount times, even after the animation has ended. Derived classes choose the places.
class Skill_Strikes : public Skill {
public:
    std::string AnimName_End;
    float DamagePower = 1;     // factor for the knockback
    Ref<Object> GlobalEffect;  // template of the mark on the ground
    float GlobalWake = 0;      // seconds from the mark to the first strike
    int GlobalAttackCount = 4; // strikes of each series
    float GlobalDelay = 1;     // seconds between two strikes
    bool GlobalWait = false;   // the caster stays busy until all series have ended
    bool CanBeSpoilt = false;   // whatever stops the caster also ends all series
    bool StrikesFriends = false; // the caster's allies on the marked place are struck, too
    std::string WordsBackfired; // text key: what the caster says when only allies are struck
    // Seconds for which the caster lies dazed after hitting nobody, or mostly enemies with the status Shield; 0: never.
    float DazedTime = 0;
    std::string WordsMissed; // text key: what the caster says after hitting nobody

    std::span<const AttackInfo> Series() const override { return AttackInfos; }
    bool LeavesTime() const override { return GlobalWake >= 1; }
    bool WaitsInSight() const override { return CanBeSpoilt; }
    float SeenFor() const override { return WaitsInSight() ? GlobalWake : 0; }
    // Whether the series would strike the unit if it stood at this place.
    bool Strikes(const PlayerController& unit, Vector3 place, const AttackInfo& series) const;

    bool HasShownAll() const override { return Skill::HasShownAll() && AttackInfos.empty(); }
    void onPhysicsStep() override;
    void OnSkillCancel() override;
    virtual void SetAttackInfo(AttackInfo info); // adds a series of strikes
    virtual void ApplyDamage(PlayerController& unit, Object* impact);

protected:
    AttackInfo MakeSeries(int impact) const; // returns a series of strikes around the caster
    void Mark(AttackInfo& info) const;
    void Mark(AttackInfo& info, const Object& effect, float seconds) const;
    virtual void OnMissed();
    // Makes the caster lie dazed and say the text with this key, or another text if shields stopped most hits.
    void LieDazed(const std::string& words);
    bool HasHurt() const { return reached > 0 && !HasBounced(); }
    bool HasBounced() const { return 2 * shielded > reached; }
    virtual bool Reaches(const PlayerController& unit) const;
    virtual HitInfo MakeStrikeInfo(PlayerController& unit, Object* impact);

    std::vector<AttackInfo> AttackInfos;
    // `reached` counts the hits on enemies by the present series, `shielded` those on enemies with the status Shield.
    int reached = 0, shielded = 0;
    // castAt of the last cast for which a hero was praised.
    float praisedFor = -1;

private:
    void Strike(const AttackInfo& series);
    void RemoveMarks();
};

} // namespace game
