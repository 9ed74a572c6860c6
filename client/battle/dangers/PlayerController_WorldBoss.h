#pragma once

#include <vector>

#include "client/battle/PlayerController.h"

namespace game {

// The boss that several parties wear down. Instead of falling it rages: it strikes all heroes, recovers and grows. Each
// damage counts for the player's score.
class PlayerController_WorldBoss : public PlayerController {
public:
    struct IncreaseValue { // growth with each rage
        float ATK = 0, HP = 0; // shares
        float CriRate = 0, CriDmgRate = 0;
        int DEF = 0, AccuracyRate = 0, ResistRate = 0;
    };
    enum CrazyType { Frost = 1, Stone = 2, Stun = 4, Sleep = 8 };

    // Filled by the template.
    std::vector<Ref<Object>> crazyFXList; // its aura before the first rage, and after each; null: none
    IncreaseValue increaseValue;
    float crazyHPRate = 0; // it rages below this share of its health; 0: it can be killed
    int LimitDamage = 0; // of one hit or tick; 0: none
    std::vector<int> crazyImmuneList; // ImmuneType flags, like crazyFXList; the last ones stay
    int crazySkillEffect = 0; // CrazyType: what a rage does to the heroes
    float crazySkillEffectDuration = 0;
    float crazyEffectPower = 0; // of the push
    float specialDieHeroTime = 0; // battle time at which all heroes die; 0: never
    EffectType weaknessType = EffectType::None; // this status makes it weak
    bool weaknessCritical = false, weaknessIgnoreDefPoint = false; // how hits are then

    void Initialize() override;
    void SetPushPower(Vector3 power, bool limit) override {}
    void OnHit(HitInfo hit) override;
    bool IsWorldBoss() const override { return true; }
    int DamageLimit() const override { return LimitDamage; }
    void TakeDamage(const HITReportInfo& report, int& total, bool bDotDamage, int limit) override;
    void UpdateDotDamage() override;
    void SetDotDps(EffectType type, int& running, int damageValue) override;
    bool CheckHPRate(float rate, uint32_t damage) override;
    void CheckSpecialTime(float now) override;
    bool IsRecovery() const override { return bCrazy; }

    int curCrazyStep = 0;
    bool bCrazy = false; // recovers

private:
    void Rage();
    Task<> Recovery();
    bool SetCrazyFX(); // false: it has no further form
    void IncreaseStat();
    void ShowAura();
    void TakeImmunities();

    Ref<Object> curFX;
    bool bSpecialTime = false; // has passed
};

} // namespace game
