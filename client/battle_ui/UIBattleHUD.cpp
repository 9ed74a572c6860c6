// Set-up, the frame, and who takes part.
#include "client/battle_ui/UIBattleHUD.h"

#include "client/battle/EnterStageScript.h"
#include "client/battle_ui/DamageMetorScript.h"
#include "client/battle_ui/KVMeterLabelComponent.h"
#include "client/battle_ui/UIWorldBossDamageMeter.h"
#include "client/battle_ui/UIWorldBossImmuneInfo.h"
#include "client/presentation/UtilScene.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Shader.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/TextureWidget.h"
#include "engine/widgets/Toggle.h"
#include "engine/widgets/Tween.h"

namespace game {

UIBattleHUD* UIBattleHUD::Current() {
    const Object* root = UtilFunctions::GetUIRoot();
    return root ? root->component<UIBattleHUD>() : nullptr;
}

void UIBattleHUD::onStarted() {
    if (hpBar) uiCamera = hpBar->above<Camera>();
}

void UIBattleHUD::onFrame() {}
void UIBattleHUD::onDestroyed() {}
void UIBattleHUD::onFocused(bool focused) {}
void UIBattleHUD::InitCharacters() {}
void UIBattleHUD::OnNewCharacter(PlayerController* unit) {}
void UIBattleHUD::OnDeadCharacter(PlayerController& unit) {}
void UIBattleHUD::GameReady() {}
void UIBattleHUD::GameStart() {}
void UIBattleHUD::FadeGamePanel(int group) {}
void UIBattleHUD::ShowResult(int result) {}
void UIBattleHUD::ResetPlayer(int slot, PlayerController& unit, const std::string& nextFace) {}
void UIBattleHUD::ReloadHero(int slot, PlayerController& unit, const std::string& nextFace) {}
void UIBattleHUD::SetUnbeatable(int placeIndex, bool on) {}
void UIBattleHUD::OnSkillUsingFx(int placeIndex, int slot) {}
Task<> UIBattleHUD::SetThumbnail(Ref<TextureWidget> faceTex, std::string faceName) { co_return; }
void UIBattleHUD::SetUpZonePanel() {}
void UIBattleHUD::SetUpChat() {}
void UIBattleHUD::FollowSkillDisplay() {}
bool UIBattleHUD::EndRepeatedBattle() { return {}; }
void UIBattleHUD::UpdateInput(bool isAiming) {}

RECORD(UIBattleHUD::ZoneInfoPanel) { FIELDS(zoneBG, zoneIcons); }
RECORD(UIBattleHUD::SStatusIcon) { FIELDS(Type, Icon); }
REGISTER(UIBattleHUD, BattleDisplay) {
    FIELDS(gamePanel, zonePanel, zoneInfoPanels, ReadyLabel, StartLabel, freeCameraButton, chatPrefab,
           battleResultPrefab, WorldBossPanel, skillContainer, stageProgressContainer, enterStageScript);
    FIELDS(hpBar, monsterHPBar, bossHPBar, bossContainer, BossAggroMarkerPrefab, StatusEffectInfos, BuffIcons,
           DebuffIcons);
    FIELDS(portrait_template, portrait_line);
    FIELDS(damageObject, enemyDamageObject, criticalDamageObject, healObject, physResistObject, physImmuneObject,
           magicResistObject, magicMissObject, skillCancelPrefab, playTime, sandglass, GlobalAttackUpLabel,
           meterArenaOwner, meterArenaEnemy, BattleDPSMetor, battleDPSContainer, battleDPSLabels, damageLabel_WorldBoss,
           rankLabel_WorldBoss, worldBossDamageMeter, worldBossImmuneInfo);
    FIELDS(FingerAdjustValue, selectionMarkerPrefab, dragTargetMarker, dragTargetLine, attackTargetMarker,
           attackTargetLine, healTargetMarker, healTargetLine, monsterMarkerPrefab, playerMakerPrefab,
           locationMarkerPrefab, CharacterShader, CharacterAlphaShader, CharacterOutlineShader, DragRect);
    FIELDS(skillButton, SkillInfoPanel);
    FIELDS(skillDragTarget, SkillCancelButton, skillInteractionDestBG, skillInterractionDestOtherBG,
           SkillInteractionCoolTime_Target_Point, SkillInteractionCoolTime_Land_Point,
           SkillInteractionCoolTime_Sliding);
    FIELDS(pauseMenu, optionLockObj, optionPrefab, mailPanel, MailNotify, PartyPrefab, BattleMenuLocks, autoStopButton,
           speedButton, autoSkillButton);
    FIELDS(skillWarningMarker, skillWarningLine, ThinkBox, BlackBoard, ResultBoardFront, GoldencatCoinContainer,
           GoldencatCoinLabel, GoldencatCoinTween, GoldencatPlayTimeTween, appreanceCatObject, boxObject, ArenaZone);
    OPERATIONS(HideWorldBossRankLabel, CloseSkillDesc, HideWarningMarker, CloseWarningMarker, HideWarningLine,
               CloseWarningLine, HideBlackboard, TutorEventTimer_Cat, OnPressPortrait, CancelSkillInteraction,
               OpenPauseMenu, ClosePauseMenu, OnOptionMenu, OnGiveupButton, OnRestartButton, OpenChatMenu, OpenMailMenu,
               CloseMailMenu, OnAutoBattleStop, OnClickedAutoSkill, OnClickedSpeedMode, OnClickedFreeCamera);
}

} // namespace game
