// Menus, and the buttons for speed, skills and camera.
#include "client/battle/entry/EnterStageScript.h"
#include "client/battle_ui/hud/UIBattleHUD.h"
#include "client/data/GameDataTable.h"
#include "client/data/Stages.h"
#include "client/model/BattleKind.h"
#include "client/model/PartyScreen.h"
#include "client/model/Tutorial.h"
#include "client/model/UserDataManager.h"
#include "client/records/ArenaRecords.h"
#include "client/records/LobbyRecords.h"
#include "client/records/RewardInformation.h"
#include "client/records/UserInfo.h"
#include "client/records/UserPlayData.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/RepeatedBattle.h"
#include "client/settings/StoredKeys.h"
#include "client/social/chat/ChatScript.h"
#include "client/ui/MessageBox.h"
#include "client/ui/OptionScript.h"
#include "client/ui/Screens.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"
#include "engine/widgets/Tween.h"

namespace game {

// ---- The menu and the pause ----

const char* UIBattleHUD::WhyNoMenu() {
    const EnterBattleInfo* info = Battle::BATTLE_INFO();
    if (!info) return nullptr;
    const bool isLesson = info->world == WORLD_TYPE::DUNGEON && info->Act == 0;
    return isLesson ? "Text_BattleMenu_TutorialBattle" : kindOf(info->world).noMenu;
}

static void showHint(const Ref<Object>& beside, const std::string& text, bool isMirrored) {
    if (beside) UtilFunctions::CreateTooltipBox(beside->transform().position(), text, isMirrored, isMirrored);
}

// Shows the pause button only during the fight: not before it, in its last close-up, or on the way to the next zone.
void UIBattleHUD::ShowPauseButton() const {
    constexpr float seconds = 0.2f;
    const Battle* battle = Battle::Current();
    const float step = realFrameTime() / seconds;
    with(pauseButton, [&](Widget& button) {
        button.setAlpha(clamp01(button.alpha() + (battle && battle->IsPlaying() ? step : -step)));
    });
}

// Whether the tutorial keeps the player in this battle, and why. After three minutes he may leave, since some parties
// can never win, for example a party of healers.
static bool isKeptByTutorial(std::string* why = nullptr) {
    constexpr float longest = 3 * 60;
    const Battle* battle = Battle::Current();
    return battle && battle->PlayTime() < longest && Tutorial::IsLock(Tutorial::LOCK_CATEGORY::REPEAT_BATTLE, why);
}

void UIBattleHUD::OpenPauseMenu() {
    if (const char* reason = WhyNoMenu()) return showHint(optionLockObj, localized(reason), true);
    const Battle* battle = Battle::Current();
    if (!battle || !battle->IsPlaying() || bPauseMenu) return;
    if (skillCard) EndHold(); // ends the slow motion, which would otherwise return after the pause
    bPauseMenu = true;
    with(pauseMenu, [](Object& menu) {
        menu.show();
        restartTweens(menu);
    });
    start(PauseGame());
    CloseMailMenu(); // only updates the icon for new letters

    const bool isLocked = isKeptByTutorial();
    for (size_t i = 0; i < BattleMenuLocks.size(); i++)
        setShown(BattleMenuLocks[i], isLocked || (i == 1 && kindOf(Battle::World()).noReplay));
}

void UIBattleHUD::ClosePauseMenu() {
    setShown(pauseMenu, false);
    bPauseMenu = false;
}

// Stops the time until the menu closes. The loop is needed, since the battle sets its own speed in each frame.
Task<> UIBattleHUD::PauseGame() {
    const float speed = timeScale(), step = stepLength();
    while (bPauseMenu) {
        setTimeScale(0);
        SkillInteractionStartTime += realFrameTime(); // the time to choose a target stands still, too
        co_await nextFrame();
    }
    setTimeScale(speed);
    setStepLength(step);
}

void UIBattleHUD::OpenOptionMenu() {
    if (!optionPanel && optionPrefab && uiCamera) optionPanel = &clone(*optionPrefab, uiCamera->object());
    with(optionPanel, [](Object& panel) {
        if (auto* options = panel.component<OptionScript>()) options->OpenOptionMenu();
    });
}
static const bool optionsEndPause = OptionScript::closePauseMenu.always([] {
    if (UIBattleHUD* hud = UIBattleHUD::Current()) hud->ClosePauseMenu();
});

// ---- Giving up ----

// Returns true, and shows the reason at the button, while the tutorial keeps the player in the battle.
static bool isLockedByTutorial(Object* button) {
    std::string why;
    if (!button || !isKeptByTutorial(&why)) return false;
    showHint(button, why, false);
    return true;
}

void UIBattleHUD::OnGiveupButton(Object* button) {
    if (!isLockedByTutorial(button)) start(GiveupGame());
}

// Returns the text key of the question whether to give up. The question says what the player loses, for example the
// price of the entry.
static const char* questionBeforeGivingUp() {
    const EnterBattleInfo* info = Battle::BATTLE_INFO();
    if (!info || info->bScenarioGame) return "Ask_Giveup";
    const BattleKind& kind = kindOf(info->world);
    if (kind.givingUp) return kind.givingUp;
    const auto& tables = GameDataTable::Instance();
    const int cost = tables.GetStageRewardInfo(info->world, info->Act, info->Stage, info->difficult).cost;
    return kind.price && cost > 0 ? "Ask_Giveup_Paid" : "Ask_Giveup";
}

Task<> UIBattleHUD::GiveupGame() {
    if (isGivingUp) co_return;
    const During givingUp(isGivingUp);
    if (!co_await MessageBox::Confirm(questionBeforeGivingUp(), "Text_Giveup", "Text_Cancel")) co_return;

    ClosePauseMenu();
    if (drawZonePanel) setShown(zonePanel, false);
    setBattleRepeated(false);
    const Ref<Battle> battle = Battle::Current();
    if (battle && battle->EndEarly()) co_return; // the battle against the world boss ends with its result screen
    with(battle, [](Battle& fight) { fight.Abandon(); });
    bPauseMenu = true; // nothing moves until the player has left
    const EnterBattleInfo* info = Battle::BATTLE_INFO();
    const WORLD_TYPE world = Battle::World();
    const bool isStory = info && info->bScenarioGame;
    if (!isStory || world == WORLD_TYPE::ARENA_OFFENSE || world == WORLD_TYPE::WORLDBOSS)
        co_await EnterStageScript::Surrender(world, info ? info->Act : 0);
    co_await nextFrame();
    bPauseMenu = false;
    with(battle, [](Battle& fight) { fight.ReturnToLobby(); });
}

// ---- Starting over ----

void UIBattleHUD::OnRestartButton(Object* button) {
    if (isLockedByTutorial(button)) return;
    const WORLD_TYPE world = Battle::World();
    if (const char* refusal = kindOf(world).noReplay) {
        MessageBox::Tell(refusal);
        return;
    }
    // The present battle ends only when the player starts the next one from the party screen.
    if (const EnterBattleInfo* info = Battle::BATTLE_INFO())
        OpenPartyPanel(world, info->Act, info->Stage, info->difficult);
}

void UIBattleHUD::OpenPartyPanel(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficult) {
    const UserDataManager* player = UserDataManager::Instance.get();
    if (player && player->HasHeroFull()) {
        MessageBox::Tell("Text_HeroFull_Message");
        return;
    }
    if (player && world == WORLD_TYPE::GUERILLA && !player->IS_GUERILLA()) {
        MessageBox::Tell("Text_Guerilla_Closed");
        return;
    }
    if (PartyScreen::Open({.world = world, .act = act, .stage = stage, .difficulty = difficult}))
        setBattleRepeated(false);
    else log::warning("PartyPrefab Not Find");
}

Object* UIBattleHUD::InstantiateToOthers(const Ref<Object>& source) {
    if (!source || !pauseMenu || !pauseMenu->parent()) return nullptr;
    Object& copy = clone(*source, *pauseMenu->parent());
    copy.show();
    return &copy;
}

// ---- Chat and mail ----

void UIBattleHUD::OpenChatMenu(Object* chatBtn) {
    if (chatPanel) {
        chatPanel->show();
        ChatScript::OpenAny(chatBtn);
    } else if (chatBtn) {
        showHint(chatBtn, localized("Text_PrologueNotChat"), true);
    }
}

void UIBattleHUD::OpenMailMenu() {
    if (Object* mails = OpenPopup("MailPanel")) raiseDepths(*mails, 2000); // over the battle's screen
}
void UIBattleHUD::CloseMailMenu() { setShown(MailNotify, UserDataManager::Instance && user().hasNewMailEvent()); }

// ---- The end of repeated battles ----

void UIBattleHUD::OnAutoBattleStop() { start(AutoBattleStopProcess()); }

Task<> UIBattleHUD::AutoBattleStopProcess() {
    if (isAskingToStop) co_return;
    const During askingToStop(isAskingToStop);
    if (!co_await MessageBox::Confirm("Text_AutoBattle_Stop")) co_return;
    SetAutoStopButton(false);
    setBattleRepeated(false);
}

void UIBattleHUD::SetAutoStopButton(bool bActive) {
    if (!autoStopButton) return;
    Object* button = autoStopButton->find("StopButton");
    if (bActive || !autoStopButton->isShown() || !button) autoStopButton->show(bActive);
    else button->hide(); // the panel stays, since it lists the rewards so far
}

// ---- The switches ----

static bool isFirstFight() {
    const EnterBattleInfo* info = Battle::BATTLE_INFO();
    return info && info->world == WORLD_TYPE::DUNGEON && info->Act == 0 && info->Stage == 1 && Battle::Zone == 1;
}

static void setToggle(const Ref<Object>& button, bool on) {
    if (Toggle* toggle = button ? button->below<Toggle>(Hidden::Include) : nullptr) toggle->setQuietly(on);
}

void UIBattleHUD::Initialize_AutoButton() {
    const Battle* battle = Battle::Current();
    const bool hasSpeed = !battle || battle->AllowSpeedMode;
    setShown(speedButton, hasSpeed);
    setShown(autoSkillButton, !battle || (battle->AllowAuto && !Battle::ForceAutoMode()));
    with(speedButton, [](Object& button) {
        if (Grid* row = button.above<Grid>()) row->RepositionLater(); // closes the gap that a hidden button leaves
    });

    const WORLD_TYPE world = Battle::World();
    if (isFirstFight() && hasSpeed) PlayerPrefsScript::SetInt(StoredKeys::SpeedMode(world), 0);
    if (isFirstFight()) PlayerPrefsScript::SetInt(StoredKeys::AutoSkill(world), 0);
    if (hasSpeed) setToggle(speedButton, PlayerPrefsScript::GetInt(StoredKeys::SpeedMode(world)) == 1);
    setToggle(autoSkillButton, battle && Battle::IsAutoMode());
    initializedAutoButton = true;
}

static void store(Toggle& toggle, const std::string& key) {
    if (Battle::CAN_AUTO_B2XMODE()) return PlayerPrefsScript::SetInt(key, toggle.isOn());
    if (toggle.isOn()) showHint(toggle.object(), localized("Text_BattleMenu_TutorialBattle"), false);
    toggle.set(false);
}

void UIBattleHUD::OnClickedAutoSkill(Toggle* toggle) {
    if (initializedAutoButton) store(*toggle, StoredKeys::AutoSkill(Battle::World()));
}
void UIBattleHUD::OnClickedSpeedMode(Toggle* toggle) {
    if (initializedAutoButton) store(*toggle, StoredKeys::SpeedMode(Battle::World()));
}
void UIBattleHUD::OnClickedFreeCamera(Toggle* toggle) {
    const Battle* battle = Battle::Current();
    const bool wasFree = IsFreeCam();
    if (!battle || !battle->IsPlaying()) return toggle->set(wasFree);
    PlayerPrefsScript::SetInt("freecam", toggle->isOn());
    if (toggle->isOn() && !wasFree) showHint(toggle->object(), localized("Text_Battle_Camera_Drag"), false);
}
void UIBattleHUD::EndFreeCamera() {
    PlayerPrefsScript::SetInt("freecam", 0);
    if (auto* toggle = freeCameraButton ? freeCameraButton->below<Toggle>(Hidden::Include) : nullptr)
        toggle->set(false);
}

} // namespace game
