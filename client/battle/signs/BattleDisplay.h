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

// What the battle tells the screen, beside its messages. The screen's component on the UI root derives from it. A battle
// without a screen runs the same.
class BattleDisplay : public Component {
public:
    struct StatusEffectInfo {
        EffectType Type{};
        Ref<Object> Marker; // a short mark over the unit
        Ref<Object> Body; // the effect that lasts as long as the status
    };
    OrderedMap<EffectType, StatusEffectInfo> EffectInfos;
    virtual bool Tells(const PlayerController& unit, EffectType type) const { return true; } // by a sign over its head

    // While the player aims a skill: its object, and the units that it would reach.
    Ref<Object> CurrentSkillObject;
    std::vector<Ref<Object>> choiceTargets;

    // Templates of the rings under the units.
    Ref<Object> allyMarkerPrefab, allyMarkerPrefab_beyond;
    Ref<Object> enemyMarkerPrefab, enemyMarkerPrefab_beyond;
    Ref<Object> bossMarkerPrefab, eliteEnemyMarkerPrefab;

    virtual void OnDamage(PlayerController& unit, int amount, bool critical) {}
    virtual void OnTiedBlow(PlayerController& unit) {} // whose damage, which follows, comes from a blow on another one
    virtual void OnHeal(PlayerController& unit, int amount) {}
    virtual void OnImmune(PlayerController& unit, ImmuneType type) {}
    virtual void OnMagicResist(PlayerController& unit) {}
    virtual void OnMagicMiss(PlayerController& unit) {}
    virtual void OnMissed(PlayerController& unit) {} // somebody who sees nothing has struck beside it
    virtual void OnDeadCharacter(PlayerController& unit) {}
    virtual void ShowWarningMessage(Object& unit) {} // a hero has little health left
    virtual void ShowDeadMessage(PlayerController& unit) {}
    virtual void ResetSelectionMarker(int slot) {}
    virtual void SetUnbeatable(int placeIndex, bool on) {}
    virtual void ResetPlayer(int slot, PlayerController& unit, const std::string& nextFace) {} // who fights on there

    virtual void ShowSkillDesc(Skill& skill) {}
    virtual void OnTurnLost(const Skill& strike) {} // which has just stunned a hero, or the like
    virtual void OnSkillUsingFx(int placeIndex, int slot) {}
    virtual void OnSkillCancel(PlayerController& unit) {}
    virtual void OnSkillLost(Skill& skill) {} // the player has touched it, and it will not come
    virtual void StartBlackout(Skill& skill) {}
    virtual void EndBlackout(Skill& skill) {}
    // The player picks a target; Skill::SelectedSkillInteraction is called with it. Returns false without a screen.
    virtual bool SetSkillInteraction(Skill& skill) { return false; }

    // ---- Messages to the root of the screen ----

    virtual void GameReady() {} // the opening is nearly over
    virtual void GameStart() {}
    virtual void FadeGamePanel(int group) {} // 0: the fight begins, 1: it is won
    virtual void OnNewCharacter(PlayerController* unit) {}
    virtual void InitCharacters() {} // the party has changed
    virtual void OnAppearanceCat() {}
    virtual void SetGoldencatTimeWarn() {}
    virtual void SetGoldencatCoin(int coins) {} // in all
    virtual void OpenBox(int count) {} // treasure boxes so far
    virtual void PlayBlackBoard(bool forward) {} // the board behind the result
    virtual void SetBlackBoard(bool on) {}
    virtual void ShowZoneProgress(int zone) {} // the one that is left, from 0
    virtual void ShowResult(int result) {} // Battle::Result

    // ---- The world boss ----

    virtual void SetDamage_WorldBoss(int64_t total) {}
    virtual void ShowRage(const std::string& caption) {}
    virtual void SetImmune(int flags) {} // ImmuneType

    virtual void UpdateDamageMeter(int64_t hero, int64_t total, int damage) {}
    virtual void RefreshDamageMeter(int64_t hero, bool isFriend, int64_t total) {}
    virtual void DieHero(int64_t hero) {}
};

} // namespace game
