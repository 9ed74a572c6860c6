#pragma once

#include <optional>

#include "client/battle/Skill.h"

namespace game {

// Strikes places on the ground. A blow of the animation begins a series of strikes, which goes on when the action has
// ended. The kinds say where and when.
class Skill_Strikes : public Skill {
public:
    struct AttackInfo { // a series
        float StartTime = 0; // game time of the next strike
        Vector3 Position, Forward;
        Vector3 Row; // the direction of a row of places that belong together; zero: it stands alone
        int AttackCount = 0; // strikes so far
        Ref<Object> Impact;  // the effect of its hits
        float EffectTime = 0; // game time at which its place is marked
        bool isMarked = false;
        Ref<Object> mark;
    };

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

    const std::vector<AttackInfo>& Series() const { return AttackInfos; } // that are not over
    bool LeavesTime() const { return GlobalWake >= 1; } // for an answer, from the mark until the first strike
    virtual bool WaitsInSight() const { return CanBeSpoilt; } // so that a skill can stop it in time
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

// A circle in which an enemy of the unit is about to strike, and in which it stands.
struct MarkedPlace {
    Vector3 centre;
    float reach = 0; // up to the middle of the unit
    Vector3 row; // see AttackInfo
    int foe = 0; // the number of whoever strikes there
    Ref<PlayerController> by; // himself

    Vector3 Outside(Vector3 from) const; // the nearest free place
};
std::optional<MarkedPlace> markedPlaceOf(const PlayerController& unit);

} // namespace game
