#pragma once

#include <string>
#include <vector>

#include "client/battle/statuses/EffectType.h"
#include "client/data/Enumerations.h"
#include "engine/base/OrderedMap.h"
#include "engine/core/Component.h"

namespace game {

class PlayerController;
class Skill;

// What a battle shows on the screen. The rules call these functions, and the component on the UI root implements them.
// A battle without a screen runs the same.
class BattleDisplay : public Component {
public:
    struct StatusEffectInfo {
        EffectType Type{};
        Ref<Object> Marker; // shown over the unit for a moment when the status begins
        Ref<Object> Body; // the effect that lasts as long as the status
    };
    OrderedMap<EffectType, StatusEffectInfo> EffectInfos;
    // Whether an icon over the unit's head shows this status.
    virtual bool Tells(const PlayerController& unit, EffectType type) const { return true; }

    // Returns the caster while the player chooses the target of a skill, and null at other times.
    virtual Object* CurrentSkillObject() const { return nullptr; }
    std::vector<Ref<Object>> choiceTargets; // the units among which the player chooses

    // Templates of the rings under the units.
    Ref<Object> allyMarkerPrefab, allyMarkerPrefab_beyond;
    Ref<Object> enemyMarkerPrefab, enemyMarkerPrefab_beyond;
    Ref<Object> bossMarkerPrefab, eliteEnemyMarkerPrefab;

    virtual void OnDamage(PlayerController& unit, int amount, bool critical) {}
    // Called just before OnDamage if the unit takes the damage of a hit on another unit (Skill_LinkTeam).
    virtual void OnTiedBlow(PlayerController& unit) {}
    virtual void OnHeal(PlayerController& unit, int amount) {}
    virtual void OnImmune(PlayerController& unit, ImmuneType type) {}
    virtual void OnMagicResist(PlayerController& unit) {}
    virtual void OnMagicMiss(PlayerController& unit) {}
    virtual void OnMissed(PlayerController& unit) {} // an attack on it has missed, for example by a blind unit
    virtual void OnDeadCharacter(PlayerController& unit) {}
    virtual void ShowWarningMessage(Object& unit) {} // a hero is nearly dead
    virtual void ShowDeadMessage(PlayerController& unit) {}
    virtual void ResetSelectionMarker(int placeIndex) {}
    virtual void SetUnbeatable(int placeIndex, bool on) {}
    // Called when `unit` has replaced a dead hero in the battle against the world boss. `nextFace`: portrait of the
    // hero who will replace `unit`.
    virtual void ResetPlayer(int placeIndex, PlayerController& unit, const std::string& nextFace) {}

    virtual void ShowSkillDesc(Skill& skill) {}
    virtual void OnTurnLost(const Skill& strike) {} // this skill has just stunned a hero or taken control of him
    virtual void OnSkillUsingFx(int placeIndex, int slot) {}
    virtual void OnSkillCancel(PlayerController& unit) {}
    virtual void OnSkillLost(Skill& skill) {} // the player has touched it, but it has lost its target and isn't cast
    virtual void StartBlackout(Skill& skill) {}
    virtual void EndBlackout(Skill& skill) {}
    // Lets the player choose a target, then calls Skill::SelectedSkillInteraction. Returns false without a screen.
    virtual bool SetSkillInteraction(Skill& skill) { return false; }

    // ---- Messages to the root of the screen ----

    virtual void GameReady() {} // the opening of the battle is nearly over
    virtual void GameStart() {}
    virtual void FadeGamePanel(int group) {} // 0: shows the panels of the fight, 1: hides them
    virtual void OnNewCharacter(PlayerController* unit) {}
    virtual void InitCharacters() {} // the party has changed
    virtual void OnAppearanceCat() {}
    virtual void SetGoldencatTimeWarn() {}
    virtual void SetGoldencatCoin(int total) {} // coins so far
    virtual void OpenBox(int count) {} // treasure boxes so far
    virtual void PlayBlackBoard(bool darkens) {} // true: a dark board covers the fight, false: it goes away
    virtual void SetBlackBoard(bool fadeIn) {} // true: the scene appears from behind a dark board, false: it is covered
    virtual void ShowZoneProgress(int zone) {} // index of the zone that has ended, from 0
    virtual void ShowResult(int result) {} // Battle::Result

    // ---- The world boss ----

    virtual void SetDamage_WorldBoss(int64_t total) {}
    virtual void ShowRage(const std::string& caption) {}
    virtual void SetImmune(int flags) {} // a sum of ImmuneType

    virtual void UpdateDamageMeter(int64_t hero, int64_t total, int damage) {}
    virtual void RefreshDamageMeter(int64_t hero, bool isFriend, int64_t total) {}
    virtual void DieHero(int64_t hero) {}
};

} // namespace game
