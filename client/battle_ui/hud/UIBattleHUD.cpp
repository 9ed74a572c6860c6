// The battle's screen: its set-up, what it does in each frame, and the list of heroes.
#include "client/battle_ui/hud/UIBattleHUD.h"

#include <algorithm>
#include <utility>

#include "client/assets/AssetBundleManager.h"
#include "client/battle/EnterBattleInfo.h"
#include "client/battle/Units.h"
#include "client/battle/entry/EnterStageScript.h"
#include "client/battle/signs/BattleCamera.h"
#include "client/battle_ui/hud/KVMeterLabelComponent.h"
#include "client/battle_ui/hud/SkillButton.h"
#include "client/battle_ui/result/ResultScript.h"
#include "client/battle_ui/statistics/DamageMetorScript.h"
#include "client/battle_ui/statistics/UIWorldBossDamageMeter.h"
#include "client/battle_ui/statistics/UIWorldBossImmuneInfo.h"
#include "client/battle_ui/way/BattleZoneProgressScript.h"
#include "client/data/GameDataTable.h"
#include "client/places/PlaceGround.h"
#include "client/presentation/UtilScene.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/RepeatedBattle.h"
#include "client/settings/SettingChoice.h"
#include "client/social/chat/ChatScript.h"
#include "client/story/tutorial/TutorialScript.h"
#include "client/ui/QuitQuestion.h"
#include "engine/base/Format.h"
#include "engine/core/Application.h"
#include "engine/draw/Camera.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/Shader.h"
#include "engine/input/Input.h"
#include "engine/widgets/Anchors.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Localized.h"
#include "engine/widgets/ProgressBar.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"
#include "engine/widgets/Touches.h"
#include "engine/widgets/TweenAlpha.h"
#include "engine/widgets/TweenRotation.h"

namespace game {

// A change of this setting reaches an open screen at once through follow; onStarted() reads the
// value for a new one.
static const SettingChoice healthBars(
    {.name = "HPBar", .key = "HPBarDisplay", .standard = 0, .ofPlayer = true, .follow = [](int mode) {
         if (UIBattleHUD* hud = UIBattleHUD::Current()) hud->HPBarDisplay = mode;
     }});
// This one has no follow: FollowSkillDisplay() compares the value in each frame instead.
static const SettingChoice skillMenus(
    {.name = "Skill", .key = "SkillMenuDisplay", .standard = 1, .ofPlayer = true}); // 0: selected hero, 1: all heroes

// Null if there is no UI root, or if the root carries no battle screen, so callers must check.
UIBattleHUD* UIBattleHUD::Current() {
    const Object* root = UtilFunctions::GetUIRoot();
    return root ? root->component<UIBattleHUD>() : nullptr;
}

// ---- Set-up ----

void UIBattleHUD::onStarted() {
    PlaceGround::measureFloors();
    if (hpBar) uiCamera = hpBar->above<Camera>();
    with(skillWarningLine, [&](Object& line) { skillWarningLine_OriginalScale = line.transform().localScale(); });
    HPBarDisplay = healthBars.value();
    if (gamePanel && findAny<BattleCamera>()) // the panel stays invisible during the battle's opening
        for (auto* tween : gamePanel->all<TweenAlpha>())
            if (tween->group == 0) tween->finish(0);
    InitCharacters();
    if (freeCameraButton)
        if (auto* toggle = freeCameraButton->below<Toggle>(Hidden::Include))
            toggle->set(PlayerPrefsScript::GetInt("freecam") != 0);

    const WORLD_TYPE world = Battle::World();
    const EnterBattleInfo* entry = Battle::BATTLE_INFO();
    const int act = entry ? entry->Act : 0;
    const bool isWorldBoss = world == WORLD_TYPE::WORLDBOSS;
    // While this is false, UpdateInput() and FadeGamePanel() leave the zone panel alone as well.
    drawZonePanel = !isWorldBoss;
    if (drawZonePanel) SetUpZonePanel();
    Initialize_AutoButton();
    InitializeStatusTextureMap();
    setShown(optionLockObj, WhyNoMenu() != nullptr);
    if (world == WORLD_TYPE::GOLDENCAT) {
        setShown(GoldencatCoinContainer, true);
        UpdateGoldencatCoin();
    }
    SetUpChat();
    const bool isCovered = findObject("Loading_PageDoor") || findAny<BattleZoneProgressScript>();
    if (!isCovered) SetBlackBoard(true); // nothing else covers the new scene, so it fades in from black
    // Without battle info, act is 0, so the button stays hidden then, as it does in the prologue.
    SetAutoStopButton(!Battle::ArenaMode() && isBattleRepeated() && act >= 1);
    with(BattleDPSMetor, [](DamageMetorScript& meter) { meter.Initialize(); });
    setShown(WorldBossPanel, isWorldBoss);
    if (damageLabel_WorldBoss) damageLabel_WorldBoss->object().parent()->show(isWorldBoss);
    if (isWorldBoss) {
        if (entry) worldBossRank = entry->WorldBossScoreTable;
        SetWorldbossDamageMeter();
        if (auto* band = SkillInfoPanel ? SkillInfoPanel->component<Anchors>() : nullptr)
            band->upper = {1, -112}; // the damage meter is at the text band's usual place
        setShown(BattleDPSMetor, false);
    }
}

void UIBattleHUD::onDestroyed() { RemoveSelectionMarkers(); }

static int placeOf(const Ref<Object>& object) { // -1: no unit; such objects are sorted first
    const PlayerController* unit = unitOf(object.get());
    return unit && unit->characterInfo ? unit->characterInfo->PLACE_INDEX : -1;
}
// Stable, so heroes with equal places, such as several without a unit, keep the order in which
// they came.
static void sortByPlace(std::vector<Ref<Object>>& heroes) { std::ranges::stable_sort(heroes, {}, placeOf); }

// Puts a marker below the unit's object, so that it moves along with the unit. Returns null
// without a prefab or unit.
Object* UIBattleHUD::MakeSelectionMarker(const PlayerController* unit) const {
    if (!selectionMarkerPrefab || !unit) return nullptr;
    Object& marker = clone(*selectionMarkerPrefab, unit->object());
    marker.transform().setLocalScale(selectionMarkerPrefab->transform().localScale() * unit->move_radius());
    // The particles' size follows the diameter, not the radius: at a move_radius of 0.5 they keep
    // the prefab's size, at 1 they double.
    for (auto* particles : marker.allBelow<ParticleSystem>(Hidden::Include))
        particles->startSize *= 2 * unit->move_radius();
    return &marker;
}

void UIBattleHUD::RemoveSelectionMarkers() {
    // The list is emptied before the markers are destroyed. A marker may be gone already, for
    // example together with the hero it was attached to.
    for (auto& marker : std::exchange(selectionMarkers, {}))
        if (marker) marker->destroy();
}

// Called at the start, and again when a new party replaces the one that has lost.
void UIBattleHUD::InitCharacters() {
    const Battle* battle = Battle::Current();
    characters = battle ? battle->Players() : std::vector<Ref<Object>>();
    // Without a battle, or before it knows its players, the heroes are found by their tag.
    if (characters.empty())
        for (Object& hero : objectsWithTag(names::Player)) characters.emplace_back(hero);
    sortByPlace(characters);
    // places runs parallel to characters: the same index means the same hero. IndexOf() and
    // ResetPlayer() rely on this, so both lists must be filled in the same order, after sorting.
    places.clear();
    for (auto& hero : characters) places.push_back(placeOf(hero));

    RemoveSelectionMarkers(); // left by the last party
    Lighten();
    // One entry for each hero, in the order of characters; it is null if no marker could be made.
    // In forced auto mode the list stays empty.
    if (!battle || !Battle::ForceAutoMode())
        for (auto& hero : characters) selectionMarkers.emplace_back(MakeSelectionMarker(unitOf(hero.get())));
    InitSkillInteraction();
    displayType = skillMenus.value();
    lastPCIndex = GetSelectedPC();
    // -1 shows the skills of all heroes, any other number those of one hero. lastPCIndex must be
    // set before, since FollowSkillDisplay() compares the selection with it.
    SetSkillDisplayMode(displayType != 0 ? -1 : lastPCIndex);
}

// Hides all panels, then picks the one that fits this battle and takes its icons into zoneIcons,
// which GameStart() uses. A test battle only borrows the icons of the first panel, without showing
// it.
void UIBattleHUD::SetUpZonePanel() {
    for (auto& panel : zoneInfoPanels) setShown(panel.zoneBG, false);
    const Battle* battle = Battle::Current();
    const EnterBattleInfo* entry = Battle::BATTLE_INFO();
    if (battle && battle->TestGame) {
        if (!zoneInfoPanels.empty()) zoneIcons = zoneInfoPanels.front().zoneIcons;
    } else if (Battle::ArenaMode()) {
        ZonePanelArenaSetting();
    } else if (entry) {
        const auto& tables = GameDataTable::Instance();
        const WORLD_TYPE world = entry->TableWorld();
        const int count = tables.GetZoneCount(world, entry->Act, entry->Stage, entry->difficult);
        // There is one panel for each possible number of zones: a stage with 3 zones uses the
        // panel at index 2. If the number is 0 or larger than the list, no panel is shown and
        // zoneIcons stays as it is.
        if (count > 0 && count <= static_cast<int>(zoneInfoPanels.size())) {
            const ZoneInfoPanel& panel = zoneInfoPanels[static_cast<size_t>(count - 1)];
            zoneIcons = panel.zoneIcons;
            const std::string name = tables.GetStageName(world, entry->Act, entry->Stage, entry->difficult);
            Label *stage = nullptr, *subject = nullptr;
            // In the prologue, the tutorial shows its texts at this place.
            const bool isFree = entry->Act > 0 || world != WORLD_TYPE::DUNGEON;
            if (panel.zoneBG && !name.empty() && isFree) {
                const bool isStory = world == WORLD_TYPE::DUNGEON;
                // For example "2-5" for act 2, stage 5. Other worlds show only the name, so the
                // label is emptied.
                if (UtilFunctions::GetChildComponentByName(panel.zoneBG.get(), "Stage", stage))
                    stage->text = isStory ? format("{0}-{1}", entry->Act, entry->Stage) : "";
                if (UtilFunctions::GetChildComponentByName(panel.zoneBG.get(), "Subject", subject))
                    setKey(subject->object().need<Localized>(), name); // the language can change during the fight
            }
            setShown(panel.zoneBG, true);
        }
    }
    // If the screen is set up when the battle is already past its first zone, the panel has to
    // catch up. Its tweens are finished at once, so that the player doesn't see the change as an
    // animation.
    if (!battle || Battle::Zone <= 1) return;
    ExpressZone();
    if (zonePanel)
        for (auto* tween : zonePanel->all<Tween>()) tween->finish();
}

void UIBattleHUD::SetUpChat() {
    const EnterBattleInfo* entry = Battle::BATTLE_INFO();
    // A scenario has no chat. The check of chatPanel keeps a second call from making a second
    // window.
    if (!chatPrefab || chatPanel || (entry && entry->bScenarioGame)) return;
    Object& window = clone(*chatPrefab, uiCamera ? uiCamera->object() : object());
    window.setName("ChatInst");
    window.show();
    chatPanel = window;
}

// ---- Each frame ----

void UIBattleHUD::onFrame() {
    // Must come before the return below: it also has to run while the pause menu is open, to
    // notice that the player is back and to reset hasPausedWhileAway.
    PauseWhileAway();
    if (bPauseMenu || bAutoRetry || EndRepeatedBattle()) return;
    ShowPauseButton();
    FollowSkillDisplay();
    UpdateStageProgress();
    UpdateSkillRange();
    UpdatePortrait();
    // Taken only at the moment of the press, so it holds for the whole drag, even if the finger
    // leaves the widget later.
    if (Input::pointerWentDown()) bPressOnWidget = Touches::isOverWidget();
    targetTouch.Update(); // a touch may choose the target of a skill
    UpdateMonsterStatus();
    UpdateDamageInfos();
    UpdateWords();
    UpdateGoldencatCoin();
    UpdateGlobalAttackUp();
    UpdateThinkBox();
    UpdateDPS();
    // The skill interaction is updated first, and its result tells UpdateInput() whether the
    // player is aiming in this frame.
    UpdateInput(UpdateSkillInteraction());
    // While the player chooses a target, health bars don't show the health that was just lost: it would look like the
    // damage of the skill.
    if (IsAiming() || WaitsForOrder())
        for (auto* gauge : object().allBelow<ProgressBar>()) gauge->forgetLoss();
}

// Changes the skill buttons when the setting changes or, if only the selected hero's skills are
// shown, when another hero is selected. If nobody is selected, the buttons of the last hero stay.
void UIBattleHUD::FollowSkillDisplay() {
    const int wanted = skillMenus.value(), selected = GetSelectedPC();
    if (wanted != displayType) {
        displayType = wanted;
        lastPCIndex = selected;
        SetSkillDisplayMode(displayType != 0 ? -1 : selected);
    } else if (displayType == 0 && selected != lastPCIndex && !GetSelectedControllers().empty()) {
        lastPCIndex = selected;
        SetSkillDisplayMode(selected);
    }
    FitSkillButtons();
}

// Ends a repeated battle as lost if it takes too long, so that the next one can begin. Returns whether it has ended.
bool UIBattleHUD::EndRepeatedBattle() {
    // In seconds of PlayTime(), so 1200.
    constexpr float longest = 20 * 60;
    Battle* battle = Battle::Current();
    if (!battle || !battle->IsPlaying() || battle->PlayTime() < longest) return false;
    if (!isBattleRepeated() || !isSeriesOptionOn("RetryAfter20Min")) return false;
    // From the next frame on, onFrame() returns early because of this flag. Whatever the player is
    // in the middle of must therefore be ended here: aiming, a group, a dragged hero, and the
    // camera's movement.
    bAutoRetry = true;
    if (IsAiming()) CancelSkillInteraction();
    EndGroup(); // also ends the slow motion, which nothing else would do from now on
    EndPick();
    EndCameraInput();
    battle->TestGame = true; // so that no further wave or zone comes
    if (Object* root = objectWithTag("UIRoot")) root->send("ShowResult", static_cast<int>(Battle::LOSE));
    return true;
}

static bool isGuideAtRight() {
    const auto* tutorial = findAny<TutorialScript>();
    return tutorial && tutorial->NimueObjectRight && tutorial->NimueObjectRight->isActive();
}

void UIBattleHUD::UpdateInput(bool isAiming) {
    // While the player draws a box, the skill buttons are hidden, since more heroes may stand behind them.
    const bool isChoosingGroup = isBoxDrawn && HasGroup();
    // Any of the three gestures hides the buttons and the stage's progress: aiming, dragging a
    // hero, and drawing a box that has caught somebody. An empty box hides nothing.
    const bool isShown = !isAiming && !bPickDragModeValue && !isChoosingGroup;
    setShown(skillContainer, isShown);
    const bool isTopFree = HasRoomForWords(); // false: the tutorial shows its text there
    setShown(stageProgressContainer, isShown && isTopFree);
    // The switches stay during a drag or a box, unlike the buttons above. They only make room for
    // aiming and for the guide at the right.
    setShown(switches, !isAiming && !isGuideAtRight());
    if (drawZonePanel) setShown(zonePanel, isShown && isTopFree);
    UpdateGroup(isAiming);
    pointing.RememberHeroes();
    if (isAiming) {
        UpdateSelectionMarker();
    } else {
        const Battle* battle = Battle::Current();
        UpdateSkillDesc();
        if (battle && !battle->IsPlaying()) {
            // The exchange empties the list, so looks.End() runs only in the first frame after the
            // fight has stopped, and not again in each later one.
            if (!std::exchange(broughtOut, {}).empty()) looks.End();
            EndCameraInput();
            return UpdateSelectionMarker();
        }
        UpdateSelectionMarker();
        UpdatePickupSelection();
        BringOutSought();
        // The camera follows the finger only if no hero is dragged and the press didn't begin
        // during something else, see the end of this method.
        if (!bPickDragModeValue && !bLastCamUpdateButtonDown) return UpdateCameraInput();
    }
    EndCameraInput();
    // Remembers a button that is held while the camera may not move. If the player ends his aiming
    // with the finger still down, the camera therefore stays still until he has lifted it, instead
    // of jumping along with the rest of the gesture.
    bLastCamUpdateButtonDown = getMouseButton();
}

// Opens the pause menu when the player leaves the window, or is asked whether to quit. If he has left before the fight
// begins, the menu opens as soon as it begins.
void UIBattleHUD::PauseWhileAway() {
    const bool isAway = Application::isLeft() || QuitQuestion::IsOpen();
    // The menu opens once per absence. The flag is cleared only when the player is back, so a menu
    // that was closed while he is still away doesn't open again.
    if (!isAway) hasPausedWhileAway = false;
    const Battle* battle = Battle::Current();
    // Returns without setting the flag while the battle isn't playing, so the question is asked
    // again in each frame until the fight begins.
    if (!isAway || hasPausedWhileAway || bPauseMenu || !battle || !battle->IsPlaying() || WhyNoMenu()) return;
    if (Battle::World() == WORLD_TYPE::GUILDRAID || ChatScript::IsOpened || isBattleRepeated()) return;
    hasPausedWhileAway = true;
    OpenPauseMenu();
}

// ---- What the battle reports ----

void UIBattleHUD::OnNewCharacter(PlayerController* unit) {
    // May be called repeatedly for the same unit: a second bar is never added, and a dead unit
    // gets none.
    if (unit && !unit->IsDead() && !characterBars.contains(unit)) AddBar(*unit);
}

void UIBattleHUD::OnDeadCharacter(PlayerController& unit) {
    // A unit without a bar is ignored, so a second report of the same death does nothing.
    HPBarInfo* bar = characterBars.find(unit);
    if (!bar) return;
    bar->UpdateStatus({}, StatusTextureMap); // also removes the status icons from the boss panel
    if (bar->Panel) bar->Panel->destroy();
    characterBars.remove(unit);
}

void UIBattleHUD::GameReady() { setShown(ReadyLabel, true); }

void UIBattleHUD::GameStart() {
    callLater("AnnounceBoss", 1.2f); // when the banner of the start is gone
    setShown(ReadyLabel, false); // at double speed, this label would still be visible
    if (!StartLabel) return;
    StartLabel->show();
    // Zones count from 1, icons from 0. If Zone were 0, the cast would turn -1 into a huge number,
    // which the comparison with the size below rejects.
    const auto zone = static_cast<size_t>(Battle::Zone - 1);
    if (Battle::ArenaMode() || Battle::World() == WORLD_TYPE::WORLDBOSS || zone >= zoneIcons.size()) return;
    with(zoneIcons[zone], [](Object& icon) {
        icon.show();
        icon.send("SetStart");
    });
}

// Starts only the tweens of the given group. The zone panel follows in two cases: it plays forward
// with group 0 in zone 1, and back with group 1 in zone 3. In between it stays as it is.
void UIBattleHUD::FadeGamePanel(int group) {
    if (!gamePanel) return;
    for (auto* tween : gamePanel->all<TweenAlpha>())
        if (tween->group == group) tween->setEnabled(true);
    if (!drawZonePanel || !zonePanel || !Battle::Current()) return;
    for (auto* tween : zonePanel->all<TweenAlpha>()) {
        if (group == 0 && Battle::Zone == 1) tween->PlayForward();
        if (group == 1 && Battle::Zone == 3) tween->PlayReverse();
    }
}

void UIBattleHUD::ShowResult(int result) {
    // The battle can end a second time behind the result screen: the heroes may die after the time was up.
    if (battleResultInst || !battleResultPrefab) return;
    // Placed below the UI camera if there is one, otherwise below this screen.
    Object& screen = clone(*battleResultPrefab, uiCamera ? uiCamera->object() : object());
    battleResultInst = screen;
    // The number is cast without a check, so callers must pass one that eRESULT knows.
    if (auto* script = screen.component<ResultScript>()) script->Initialize(static_cast<ResultScript::eRESULT>(result));
}

// ---- The world boss: heroes of the next party replace dead ones ----

size_t UIBattleHUD::IndexOf(int placeIndex) const {
    // Returns places.size() if no hero has this place, so the result must be compared with the
    // size before it is used as an index.
    return static_cast<size_t>(std::ranges::find(places, placeIndex) - places.begin());
}

// The new hero takes over the place of the dead one: only the entry in characters changes, while
// places stays, so later calls with the same placeIndex find him.
void UIBattleHUD::ResetPlayer(int placeIndex, PlayerController& unit, const std::string& nextFace) {
    const size_t index = IndexOf(placeIndex);
    if (index < characters.size()) characters[index] = unit.object();
    ReloadHero(placeIndex, unit, nextFace);
}

void UIBattleHUD::ReloadHero(int placeIndex, PlayerController& unit, const std::string& nextFace) {
    SkillButton* button = PlateOf(placeIndex);
    if (!button) return; // the setting SkillMenuDisplay can limit the plates to the selected hero
    Object& plate = button->object();
    // A hidden plate is shown and filled directly. A visible one still shows the last hero, so it
    // takes the new one through ReloadHero() and turns around.
    if (!plate.isShown()) {
        plate.show();
        return button->ReloadSkills(&unit.object(), nextFace);
    }
    button->ReloadHero(&unit.object(), nextFace);
    if (auto* turn = plate.component<TweenRotation>()) turn->PlayForward();
}

// Does nothing if the hero has no plate or it is hidden, for example because only the selected
// hero's skills are shown.
void UIBattleHUD::SetUnbeatable(int placeIndex, bool on) {
    SkillButton* plate = PlateOf(placeIndex);
    if (plate && plate->object().isShown()) plate->SetReviveFx(on);
}
void UIBattleHUD::OnSkillUsingFx(int placeIndex, int slot) {
    if (SkillButton* plate = PlateOf(placeIndex)) plate->OnSkillUsingFx(slot);
}

// Both parameters are taken by value, since a coroutine can outlive its caller's variables. The
// task ends one frame after the texture was set.
Task<> UIBattleHUD::SetThumbnail(Ref<TextureWidget> faceTex, std::string faceName) {
    setTexture(faceTex, AssetBundleManager::GetIcon(faceName));
    co_await nextFrame();
}

RECORD(UIBattleHUD::ZoneInfoPanel) { FIELDS(zoneBG, zoneIcons); }
RECORD(UIBattleHUD::SStatusIcon) { FIELDS(Type, Icon); }
REGISTER(UIBattleHUD, BattleDisplay) {
    FIELDS(gamePanel, zonePanel, zoneInfoPanels, ReadyLabel, StartLabel, WonLabel, freeCameraButton, chatPrefab,
           battleResultPrefab, WorldBossPanel, skillContainer, stageProgressContainer, switches, enterStageScript);
    FIELDS(hpBar, monsterHPBar, bossHPBar, bossContainer, BossAggroMarkerPrefab, StatusEffectInfos, BuffIcons,
           DebuffIcons);
    FIELDS(portrait_template, portrait_line);
    FIELDS(damageObject, enemyDamageObject, criticalDamageObject, tiedDamageObject, healObject, enemySkillNameObject,
           dangerObject, fallObject, spokenObject, physResistObject, physImmuneObject, magicResistObject,
           magicMissObject, skillCancelPrefab, playTime, sandglass, GlobalAttackUpLabel, meterArenaOwner,
           meterArenaEnemy, BattleDPSMetor, battleDPSContainer, battleDPSLabels, damageLabel_WorldBoss,
           rankLabel_WorldBoss, worldBossDamageMeter, worldBossImmuneInfo);
    FIELDS(FingerAdjustValue, selectionMarkerPrefab, dragTargetMarker, dragTargetLine, attackTargetMarker,
           attackTargetLine, healTargetMarker, healTargetLine, monsterMarkerPrefab, playerMakerPrefab,
           locationMarkerPrefab, CharacterAlphaShader, CharacterOutlineShader, DragRect, GroupTime);
    FIELDS(skillButton, SkillInfoPanel);
    FIELDS(skillDragTarget, SkillCancelButton, AimTime, skillInteractionPullPrefab, skillInteractionDestBG,
           skillInterractionDestOtherBG, SkillInteractionCoolTime_Target_Point, SkillInteractionCoolTime_Land_Point,
           SkillInteractionCoolTime_Sliding);
    FIELDS(pauseButton, pauseMenu, optionLockObj, optionPrefab, MailNotify, BattleMenuLocks, autoStopButton,
           speedButton, autoSkillButton);
    FIELDS(skillWarningMarker, skillWarningLine, ThinkBox, BlackBoard, ResultBoardFront, GoldencatCoinContainer,
           GoldencatCoinLabel, GoldencatCoinTween, GoldencatPlayTimeTween, appreanceCatObject, boxObject, ArenaZone);
    // GameStart() calls AnnounceBoss later by its name as a string, so a new name must be changed
    // in both places.
    OPERATIONS(AnnounceBoss, HideWorldBossRankLabel, CloseSkillDesc, HideWarningMarker, CloseWarningMarker,
               HideWarningLine, CloseWarningLine, HideBlackboard, TutorEventTimer_Cat, OnPressPortrait,
               CancelSkillInteraction, OpenPauseMenu, ClosePauseMenu, OnOptionMenu, OnGiveupButton, OnRestartButton,
               OpenChatMenu, OpenMailMenu, CloseMailMenu, OnAutoBattleStop, OnClickedAutoSkill, OnClickedSpeedMode,
               OnClickedFreeCamera);
}

} // namespace game
