#pragma once

#include <vector>

#include "client/battle/PlayerController.h"

namespace game {

// The world boss, whom several parties fight one after the other. At low health he does not die but rages: he strikes
// all heroes, heals himself and gets stronger. All damage counts for the player's score.
class PlayerController_WorldBoss : public PlayerController {
public:
    struct IncreaseValue { // what each rage adds to the boss's values
        float ATK = 0, HP = 0; // shares of the current value
        float CriRate = 0, CriDmgRate = 0;
        int DEF = 0, AccuracyRate = 0, ResistRate = 0;
    };
    enum CrazyType { Frost = 1, Stone = 2, Stun = 4, Sleep = 8 };

    // Templates of the boss's aura, by the number of rages so far. Null: no aura.
    std::vector<Ref<Object>> crazyFXList;
    IncreaseValue increaseValue;
    float crazyHPRate = 0; // the boss rages below this share of his health; 0: never
    int LimitDamage = 0; // maximum damage of a hit, or of damage over time per 2 seconds; 0: no limit
    // ImmuneType flags, by the number of rages so far. After the end of the list, the last flags stay.
    std::vector<int> crazyImmuneList;
    int crazySkillEffect = 0; // a CrazyType: the status that each rage gives to the heroes
    float crazySkillEffectDuration = 0;
    float crazyEffectPower = 0; // how strongly a rage pushes the heroes back
    float specialDieHeroTime = 0; // seconds of Battle::PlayTime() after which all heroes die; 0: never
    EffectType weaknessType = EffectType::None; // while the boss has this status, the next two fields make him weaker
    bool weaknessCritical = false, weaknessIgnoreDefPoint = false; // all hits are critical; all hits ignore his defence

    void Initialize() override;
    void SetPushPower(Vector3 power, bool limit) override {}
    void OnHit(HitInfo hit) override;
    bool IsWorldBoss() const override { return true; }
    int DamageLimit() const override { return LimitDamage; }
    void LoseHitPoints(const HITReportInfo& report, int& total, const DamageOptions& how) override;
    void UpdateDotDamage() override;
    void SetDotDps(EffectType type, int& running, int damageValue) override;
    bool CheckHPRate(float rate, uint32_t damage) override;
    void CheckSpecialTime(float now) override;
    bool IsRecovery() const override { return bCrazy; }

    int curCrazyStep = 0;
    bool bCrazy = false; // the boss rages and heals himself

private:
    void Rage();
    Task<> Recovery();
    bool SetCrazyFX(); // returns false if crazyFXList has no further aura
    void IncreaseStat();
    void ShowAura();
    void TakeImmunities();

    Ref<Object> curFX;
    bool bSpecialTime = false; // specialDieHeroTime has passed, or is 0 (never)
};

} // namespace game
