// Numbers and read-outs.
#include "client/battle_ui/UIBattleHUD.h"

namespace game {

bool UIBattleHUD::DamageInfo::IsActive() const { return {}; }
void UIBattleHUD::OnDamage(PlayerController& unit, int amount, bool critical) {}
void UIBattleHUD::OnHeal(PlayerController& unit, int amount) {}
void UIBattleHUD::OnPhysResist(PlayerController& unit) {}
void UIBattleHUD::OnImmune(PlayerController& unit, ImmuneType type) {}
void UIBattleHUD::OnMagicResist(PlayerController& unit) {}
void UIBattleHUD::OnMagicMiss(PlayerController& unit) {}
void UIBattleHUD::OnSkillCancel(PlayerController& unit) {}
void UIBattleHUD::SpawnDamageInfo(Object& target, Vector3 pos, bool bDamage, int amount, bool is_critical) {}
Vector3 UIBattleHUD::GetInfoWorldPoint(PlayerController& target, float offset) { return {}; }
void UIBattleHUD::UpdateDamageInfos() {}
void UIBattleHUD::UpdateStageProgress() {}
void UIBattleHUD::UpdateGlobalAttackUp() {}
void UIBattleHUD::UpdateDPS() {}
void UIBattleHUD::SetWorldbossDamageMeter() {}
void UIBattleHUD::SetDamage_WorldBoss(int64_t total) {}
bool UIBattleHUD::GetNextRank_WorldBoss(int64_t damage) { return {}; }
void UIBattleHUD::HideWorldBossRankLabel() {}
void UIBattleHUD::ShowRage(const std::string& caption) {}
void UIBattleHUD::SetImmune(int flags) {}
void UIBattleHUD::UpdateDamageMeter(int64_t hero, int64_t total, int damage) {}
void UIBattleHUD::RefreshDamageMeter(int64_t hero, bool isFriend, int64_t total) {}
void UIBattleHUD::DieHero(int64_t hero) {}
void UIBattleHUD::ShowNotice(PlayerController& target, const Ref<Object>& source) {}

} // namespace game
