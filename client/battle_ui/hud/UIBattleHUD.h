#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "client/battle/Battle.h"
#include "client/battle/signs/BattleDisplay.h"
#include "client/battle_ui/hud/Advice.h"
#include "client/battle_ui/hud/ChoiceLooks.h"
#include "client/battle_ui/hud/FacePlaces.h"
#include "client/battle_ui/hud/Gestures.h"
#include "client/battle_ui/hud/HPBarInfo.h"
#include "client/battle_ui/hud/Pointing.h"
#include "client/battle_ui/hud/TargetTouch.h"
#include "client/battle_ui/hud/Urgency.h"
#include "engine/core/Event.h"
#include "engine/core/Object.h"
#include "engine/core/Task.h"
#include "engine/draw/Rect.h"

namespace engine {
class Camera;
class Grid;
class Label;
class Material;
class Panel;
class ProgressBar;
class Shader;
class Sprite;
class TextureWidget;
class Toggle;
class Tween;
class Widget;
} // namespace engine

namespace game {

class AI_Base;
class DamageMetorScript;
class EnterStageScript;
class KVMeterLabelComponent;
class SkillButton;
class UIWorldBossDamageMeter;
class UIWorldBossImmuneInfo;
struct UnitSign;

// The screen of a battle: it shows the fight, and lets the player steer it. This component is on the root object of the
// UI, and each zone of a stage has a new one. The battle calls it when something happens, see BattleDisplay.
//
// Members that the template sets may be null: what is missing is not shown.
//
// Words of this folder: a plate shows a hero's face and his skill buttons (SkillButton.h). A sign over a unit announces
// something that the player can react to, such as a blow (UnitSign.h). A portrait hangs over each unit that he can
// choose as a target. The text band is a strip that names and describes skills (SkillInfoPanel).
class UIBattleHUD final : public BattleDisplay {
public:
    static UIBattleHUD* Current(); // null outside a battle

    // ---- What the player does ----

    bool IsSteered() const; // whether the player touches the screen, aims a skill, or has chosen a group
    // Whether the player is busy with an order, or has chosen a group of heroes after the real time `since`.
    bool IsGivingOrders(double since) const;
    // Whether the player has sent heroes out of danger by a touch on the LeaveSign, since this real time.
    bool HasSentOut(double since) const { return sentOutAt > since; }
    Object* PickObject() const { return pickingObject.get(); } // the hero whom the player has picked
    int GetSelectedPC() const; // index in characters; 9: no hero is selected
    bool PickDragMode() const { return bPickDragModeValue; } // the player drags the picked hero
    bool bPickDragMode() const { return PickDragMode(); }
    bool HasGroup() const { return !group.empty(); } // the player has chosen several heroes with a box
    bool IsChosen(const Object* hero) const;
    void EndGroup() { Choose({}); }
    void EndFreeCamera(); // turns off the free camera: drags on the ground draw boxes again

    // Called by the tutorial: while this sign is shown, a touch on the hero picks him, even if others hide him.
    void Seek(Object& hero, Object& sign) { pointing.Seek(hero, sign); }
    // Called by the tutorial: while this sign is shown, each drag draws a box, even if it begins on a hero.
    void TeachBox(Object& sign) { gestures.TeachBox(sign); }

    // ---- Words over heads ----

    enum class Rank { // how important a text in the fight is, from the least important on
        Chats, // what the player can miss, for example remarks of enemies
        Tells, // what has happened
        Matters // what the player should react to now, or the effect of what he has just done
    };
    struct Word {
        Ref<Label> text;
        double time = 0; // game time at which the text appeared
        float seconds = 1; // how long the text stays
        Rank rank{};
        Ref<PlayerController> unit;
        bool isSkill = false;
        bool isLast = false; // the text reports the unit's death, so it stays although the unit is dead
        bool yields = false; // the text may disappear early, to make room for something more important
        Vector3 goal = {}; // the place to which the text glides, in screen units
        double placedAt = 0; // game time of the last search for a free place
        bool isSpoken = false; // the text is in a speech bubble
        std::optional<Vector2> fromHead = {}; // place relative to the unit's head, if the text follows the unit
    };
    std::optional<Word> word; // the text that is shown now; there is only one at a time
    Advice advice;

    bool IsAnnouncing() const; // whether a large announcement is shown, for example at the start
    bool HasFloor(Rank rank) const; // whether a text of this rank can be shown now
    void Say(PlayerController& unit, const Ref<Label>& source, const std::string& text, float seconds,
             Rank rank = Rank::Tells, int width = 0);
    bool SayBeside(PlayerController& unit, const Ref<Label>& source, const std::string& text, float seconds);
    void Speak(PlayerController& unit, const std::string& text, float seconds); // shows the text in a speech bubble
    void EndWord();
    static bool HasToldOfElements(); // whether the player has been told that one element beats another one

    // ---- Skills ----

    std::vector<Ref<Object>> skillButtons;
    bool IsAiming() const { return aim.has_value(); } // the player chooses the target of a skill
    Skill* CurrentSkillInteractionObject() const; // the skill that the player aims, or null
    Object* CurrentSkillObject() const override; // not the skill, but its caster; null if the player doesn't aim
    Ref<Object> skillCard; // describes the skill whose button the player holds down

    bool IsCallingForHelp() const;
    bool Advises(const Skill& skill) const; // the skill would save a hero who is nearly dead: its button is lit
    void OnSkillButton(Object* target, bool pressed);
    // Remembers that the choice of a target has opened by itself: the player had touched the skill before it was ready.
    void OnOpenedItself() {
        if (aim) aim->hasOpenedItself = true;
    }
    Task<> HoldTimeFor(Ref<Object> card); // nearly stops the fight as long as the card is open
    void ShowMessage(PlayerController* unit, const std::string& title, const std::string& text = "");

    // ---- Menus, and battles that repeat ----

    bool bPauseMenu = false; // the menu is open, or the player gives up: the fight stands still
    bool bAutoRetry = false; // a repeated battle took too long and was ended: the screen stands still

    void OpenPauseMenu();
    void ClosePauseMenu();
    void OnOptionMenu() { OpenOptionMenu(); }
    void OpenChatMenu(Object* chatBtn);
    void OpenMailMenu();
    void CloseMailMenu();
    void SetAutoStopButton(bool bActive);
    bool IsAskingToStop() const { return isAskingToStop; }

    // ---- What can be seen ----

    Ref<Camera> uiCamera;
    Ref<PlayerController> urgent; // the unit with the most urgent sign, see mostUrgent

    bool IsTopTaken() const; // whether the boss panel or, in the arena, the players' names are at the top
    static float SeenHealth(float share); // raises small shares, so that the bar of a living unit never looks empty
    // Whether the point, in pixels, is on a visible part of a bar, sign or portrait.
    static bool IsPartUnder(const Object* mark, Vector2 point);

    // ---- What the battle and its units call ----

    void InitCharacters() override;
    void OnNewCharacter(PlayerController* unit) override;
    void OnDeadCharacter(PlayerController& unit) override;
    void ResetPlayer(int placeIndex, PlayerController& unit, const std::string& nextFace) override;
    void SetUnbeatable(int placeIndex, bool on) override;
    void ResetSelectionMarker(int placeIndex) override;
    void GameReady() override;
    void GameStart() override;
    void FadeGamePanel(int group) override;
    void ShowZoneProgress(int zone) override;
    void ShowResult(int result) override;

    void OnDamage(PlayerController& unit, int amount, bool critical) override;
    void OnTiedBlow(PlayerController& unit) override;
    void OnHeal(PlayerController& unit, int amount) override;
    void OnImmune(PlayerController& unit, ImmuneType type) override;
    void OnMagicResist(PlayerController& unit) override;
    void OnMagicMiss(PlayerController& unit) override;
    void OnMissed(PlayerController& unit) override;
    void ShowWarningMessage(Object& unit) override;
    void ShowDeadMessage(PlayerController& unit) override;
    bool Tells(const PlayerController& unit, EffectType type) const override;

    void ShowSkillDesc(Skill& skill) override;
    void OnSkillUsingFx(int placeIndex, int slot) override;
    void OnSkillCancel(PlayerController& unit) override;
    void OnSkillLost(Skill& skill) override;
    void OnTurnLost(const Skill& strike) override;
    bool SetSkillInteraction(Skill& skill) override;
    void StartBlackout(Skill& skill) override;
    void EndBlackout(Skill& skill) override;
    void SetBlackBoard(bool fadeIn) override;
    void PlayBlackBoard(bool bReverse) override;

    void SetDamage_WorldBoss(int64_t total) override;
    void ShowRage(const std::string& caption) override;
    void SetImmune(int flags) override;
    void UpdateDamageMeter(int64_t hero, int64_t total, int damage) override;
    void RefreshDamageMeter(int64_t hero, bool isFriend, int64_t total) override;
    void DieHero(int64_t hero) override;
    void SetGoldencatCoin(int coin) override;
    void SetGoldencatTimeWarn() override;
    void OnAppearanceCat() override;
    void OpenBox(int totalCount) override;

    void onStarted() override;
    void onFrame() override;
    void onDestroyed() override;

    // ---- What the template sets ----

    struct ZoneInfoPanel {
        Ref<Object> zoneBG; // the strip with all zones of the stage
        std::vector<Ref<Object>> zoneIcons; // one for each zone
    };
    struct SStatusIcon {
        EffectType Type{};
        int Icon = 0;
    };

    Ref<Object> gamePanel, zonePanel;
    std::vector<ZoneInfoPanel> zoneInfoPanels; // for stages with one zone, two zones, ...
    Ref<Object> ReadyLabel, StartLabel, WonLabel;
    Ref<Object> freeCameraButton;
    Ref<Object> chatPrefab, battleResultPrefab;
    Ref<Object> WorldBossPanel;
    Ref<Object> skillContainer, stageProgressContainer, switches; // hidden while the player aims a skill
    Ref<EnterStageScript> enterStageScript; // starts the next battle from this screen

    Ref<Object> hpBar, monsterHPBar, bossHPBar, bossContainer, BossAggroMarkerPrefab;
    std::vector<StatusEffectInfo> StatusEffectInfos; // set by the template; added to EffectInfos
    std::vector<SStatusIcon> BuffIcons, DebuffIcons; // set by a template; they replace those in StatusKind.cpp
    Ref<Object> portrait_template, portrait_line;

    Ref<Label> damageObject, enemyDamageObject, criticalDamageObject, healObject;
    Ref<Label> tiedDamageObject; // has the colours for damage that a unit takes because a linked ally was hit
    Ref<Label> enemySkillNameObject, dangerObject, fallObject;
    Ref<Label> spokenObject; // the template of speech bubbles
    Ref<Object> physResistObject, physImmuneObject, magicResistObject, magicMissObject, skillCancelPrefab;
    Ref<Label> playTime;
    Ref<Sprite> sandglass;
    Ref<Label> GlobalAttackUpLabel;
    Ref<KVMeterLabelComponent> meterArenaOwner, meterArenaEnemy;
    Ref<DamageMetorScript> BattleDPSMetor;
    Ref<Object> battleDPSContainer;
    std::vector<Ref<Label>> battleDPSLabels;
    Ref<Label> damageLabel_WorldBoss, rankLabel_WorldBoss;
    Ref<UIWorldBossDamageMeter> worldBossDamageMeter;
    Ref<UIWorldBossImmuneInfo> worldBossImmuneInfo;

    Vector3 FingerAdjustValue{0, 50, 0}; // the player aims at a point this far above the finger, in screen units
    Ref<Object> selectionMarkerPrefab;
    Ref<Object> dragTargetMarker, dragTargetLine, attackTargetMarker, attackTargetLine, healTargetMarker,
        healTargetLine;
    Ref<Object> monsterMarkerPrefab, playerMakerPrefab, locationMarkerPrefab;
    Ref<Shader> CharacterAlphaShader, CharacterOutlineShader; // fade or highlight units, see ChoiceLooks
    Ref<TextureWidget> DragRect;
    Ref<Object> GroupTime; // shows how long the fight still waits for an order to the group

    Ref<Object> skillButton; // the first hero's plate (SkillButton); the other heroes get copies of it
    Ref<Object> SkillInfoPanel;
    Ref<Object> skillDragTarget, SkillCancelButton;
    Ref<Object> AimTime; // shows how much time the player has left to choose a target
    Ref<Object> skillInteractionPullPrefab; // an arrow that the player draws, see SkillInteractionPull
    // Objects that get dark together with the layer Background, while the caster of a skill stands in the light.
    Ref<Object> skillInteractionDestBG;
    std::vector<Ref<Object>> skillInterractionDestOtherBG;
    float SkillInteractionCoolTime_Target_Point = 10; // real seconds in which the player has to choose
    float SkillInteractionCoolTime_Land_Point = 10, SkillInteractionCoolTime_Sliding = 10;

    Ref<Widget> pauseButton;
    Ref<Object> pauseMenu, optionLockObj, optionPrefab, MailNotify;
    std::vector<Ref<Object>> BattleMenuLocks;
    Ref<Object> autoStopButton, speedButton, autoSkillButton;

    Ref<Object> skillWarningMarker, skillWarningLine;
    Ref<Object> ThinkBox, BlackBoard, ResultBoardFront;
    Ref<Object> GoldencatCoinContainer;
    Ref<Label> GoldencatCoinLabel;
    Ref<Tween> GoldencatCoinTween, GoldencatPlayTimeTween;
    Ref<Object> appreanceCatObject, boxObject, ArenaZone;

    // ---- What buttons and delayed calls call by name ----

    void AnnounceBoss(); // shows the name of the first boss as soon as he is on the battlefield
    void OnPressPortrait(Object* touched);
    void CancelSkillInteraction(); // closes the choice of a target without a cast
    void CloseSkillDesc();
    void OnGiveupButton(Object* button);
    void OnRestartButton(Object* button);
    void OnAutoBattleStop();
    void OnClickedAutoSkill(Toggle* toggle);
    void OnClickedSpeedMode(Toggle* toggle);
    void OnClickedFreeCamera(Toggle* toggle);
    void HideWorldBossRankLabel();
    void HideWarningMarker();
    void CloseWarningMarker();
    void HideWarningLine();
    void CloseWarningLine();
    void HideBlackboard();
    void TutorEventTimer_Cat();

    // ---- Public only because tests and tools use it ----

    OrderedMap<Ref<PlayerController>, HPBarInfo> characterBars;
    // The player's setting. 0: hurt units have a bar. 1: all units have a bar, with details. 2: units have a bar only
    // while the player aims a skill.
    int HPBarDisplay = 0;
    std::vector<Ref<PlayerController>> bossPC; // all bosses so far, also dead ones
    std::vector<Ref<Sprite>> bossHP;
    int initialBossHPWidth = 0;
    Ref<Object> bossCurrentAggroMarker;
    OrderedMap<EffectType, std::string> StatusTextureMap;
    void UpdateMonsterStatus();

    using PortraitTouchDelegate = std::function<void(Object& unit)>;
    struct PortraitInfo {
        Ref<Object> portrait, target, LineObject;
        Vector3 screenPos;
        std::optional<Vector3> place; // in pixels; fixed while the player chooses, so that he can touch the portrait
        float CurrentTime = 0; // seconds; grows while the portrait fades in, and shrinks while it fades out
        bool bDestroy = false, bDestroyAtEndFade = false;
        bool bSelected = false; // the player has chosen this unit: the portrait grows while it fades out
        PortraitTouchDelegate delegateFunc;
        Vector3 creationScale{1, 1, 1};
    };
    OrderedMap<Ref<Object>, Shared<PortraitInfo>> portraits;
    void SpawnPortrait(Object& character, bool enableCollider, PortraitTouchDelegate func);
    void SetDestroyPortrait(Object& character, bool bSelected, bool bDestroyAtEndFade);
    void SetAllDestroyPortraits();
    void UpdatePortrait();
    int GetPortraitCount() const; // without portraits that fade away

    struct DamageInfo {
        Ref<Label> text;
        bool bDamage = false, bEnemy = false, bCritical = false;
        double time = 0; // game time of the last hit in this number
        double begun = 0; // game time of the first hit in this number
        double popped = 0; // game time at which the number last popped up
        int amount = 0;
        int greatest = 0; // the largest hit in this number
        Ref<Object> target;
        bool isPlain = false; // a small hit: the number fades sooner
        bool isFaint = false; // small and pale, since something more important is on the screen
        double leftAt = 0; // game time at which the number gave way to something more important; 0: never
        bool IsActive() const;
        void Add(int hit, int sum);
        bool Grows() const; // the next hit is added to this number
        bool IsLike(const DamageInfo& other) const; // whether bDamage, bEnemy and bCritical are equal
    };
    std::vector<DamageInfo> damageInfos;
    void SpawnDamageInfo(Object& target, Vector3 pos, bool bDamage, int amount, bool is_critical);
    void UpdateDamageInfos();

    std::vector<Ref<Object>> characters; // the heroes, sorted by their position in the party
    std::vector<Ref<Object>> selectionMarkers; // one for each of the characters
    Ref<Object> pickingObject;
    bool bPickDragModeValue = false;
    Ref<Object> lastTargetObject, locationMarker;
    void SetPickDragMode(bool on);
    bool IsDragSelecting() const;
    void UpdateSelectionMarker();

    std::vector<Ref<Object>> skillSelectionObjects;
    bool bSkillInteractionPull = false; // the player draws an arrow; no skill of the game asks for that yet
    Ref<Object> skillInteractionPull_Eff;
    bool bSkillBGMtlUpdate = false; // the scenery is dark around the caster of a skill
    Vector3 LastCurrentForward{0, 0, 1};
    void SelectedSkillInteraction(Object& unit); // the player has chosen this target: HudTargeting.cpp
    void SetSkillDisplayMode(int charIdx = -1);
    void ReloadHero(int placeIndex, PlayerController& unit, const std::string& nextFace);

    Ref<Object> optionPanel;
    Vector3 skillWarningLine_OriginalScale{1, 1, 1};
    int goldencat_CurrentCoins = 0;
    OrderedMap<int64_t, int64_t> worldBossRank; // key: rank; value: the damage that the rank requires
    int worldBossRankIndex = -1; // the best rank so far; -1: none
    void Initialize_AutoButton();
    void UpdateStageProgress();
    void ZonePanelArenaSetting();
    bool GetNextRank_WorldBoss(int64_t damage);
    void SetWarningMarker(Vector3 pos, float radius, float times);
    void SetWarningLine(Vector3 s, Vector3 e, float times);
    // Shows what the dragged hero will do where the finger is. `more` is added at the end of the text.
    void ShowThinkBox(const char* key, Color color, const std::string& more = "");
    void HideThinkBox();
    Vector3 GetHPScreenPoint(const PlayerController& pc) const; // a point over the unit's head, within the screen

private: // Each heading names the source file of its functions.
    // ---- Set-up and frame (UIBattleHUD.cpp) ----

    // The party position of each hero in `characters`. These numbers can have gaps, since positions may be empty.
    std::vector<int> places;
    bool drawZonePanel = false;
    std::vector<Ref<Object>> zoneIcons;
    Ref<Object> chatPanel, battleResultInst;

    Task<> SetThumbnail(Ref<TextureWidget> faceTex, std::string faceName);
    Object* MakeSelectionMarker(const PlayerController* unit) const;
    void RemoveSelectionMarkers();
    void SetUpZonePanel();
    void SetUpChat();
    size_t IndexOf(int placeIndex) const; // index in characters; characters.size(): nobody has this position
    void FollowSkillDisplay(); // applies the setting "SkillMenuDisplay"
    void PauseWhileAway();
    bool EndRepeatedBattle(); // ends a repeated battle after 20 minutes; returns whether it has ended
    void UpdateInput(bool isAiming);

    // ---- Health bars and the boss panel (HudBars.cpp) ----

    Ref<ProgressBar> bossLoss;
    Ref<Object> bossArrival; // shows the name of the boss for a moment
    Ref<Sprite> bossSkillGauge, bossCoat;
    Ref<Label> worldBossCrazyLabel;
    int initialSkillGaugeWidth = 0;
    float lastRate = 1, currentRate = 1;
    double lastRateTime = 0;
    Ref<Object> bossCurrentAggroTarget;

    void InitializeStatusTextureMap();
    bool TellsValues() const; // whether bars also show statuses that only change values, such as the speed
    void AddBar(PlayerController& unit);
    void SetUpBossPanel(PlayerController& boss, HPBarInfo& bar);
    void HideStageName();
    void KeepStageNameFrom(const Rect& word); // hides the name if this text would cover it
    AI_Base* UpdateBossPanel(); // returns the AI of the boss whose target is marked, or null
    void UpdateBossAggroMarker(const AI_Base* boss);
    void UpdateBar(PlayerController& unit, HPBarInfo& bar, const Object* bossTarget);
    void PlaceBars();
    void FadeSigns();
    void KeepOffFaces(const std::vector<HPBarInfo*>& bars) const;
    std::optional<Rect> BandAbove() const; // area of the text band, or empty if it isn't at the top
    bool IsBarShown(const PlayerController& unit, const AI_Base* ai) const;

    // ---- Portraits over heads (HudPortraits.cpp) ----

    std::vector<Shared<PortraitInfo>> sorted_portrait_infos; // from left to right
    Vector2 portraitScreen; // size of the screen for which the portraits were placed
    double PrevRealTime = 0;
    friend class TargetTouch;
    TargetTouch targetTouch{*this};
    double touchedSkillsAt = 0; // real time of the last touch on a skill

    // Switches the button of a portrait on or off. While it is off, touches reach what lies behind the portrait.
    static void AllowTouch(const Ref<Object>& badge, bool on);
    void DestroyPortrait(Ref<Object> character);
    void OnSelectPortrait(Object& badge);
    Vector3 GetPortraitScreenPos(Object& character, bool colliderMode);
    bool HasFace(const PlayerController& unit) const; // whether a portrait over the unit shows its health and sign
    void FadePortraits(float seconds);
    FaceRoom RoomForFaces() const;
    void PlacePortraits();
    Vector2 ForeheadOf(const PlayerController& unit, const Camera& camera) const; // in pixels
    void ShowWay(const PortraitInfo& entry, const Camera& camera) const;

    // ---- Numbers and read-outs (HudTexts.cpp) ----

    Ref<PlayerController> tiedUnit; // the unit whose next damage comes from a hit on a linked ally, see OnTiedBlow
    int prev_arena_globalMode = 0;
    int64_t nextworldBossRankDamage = 0;
    int lastNumberDepth = 0;

    void UpdateGlobalAttackUp();
    void UpdateDPS();
    void SetWorldbossDamageMeter();
    bool IsCrowded() const;
    const Ref<Label>& SourceOf(const DamageInfo& number) const; // the template of this number
    DamageInfo* GrowingNumber(const DamageInfo& wanted);
    DamageInfo& FreeNumber(const DamageInfo& wanted);
    DamageInfo& BeginNumber(const DamageInfo& wanted, Vector3 place);
    void WriteNumber(DamageInfo& info, bool isNew);
    float LeastShare(const PlayerController& unit, bool bDamage) const;
    int AddSmallHits(PlayerController& unit, bool bDamage, int amount);
    int NumberSize(const Label& source, float share) const;
    bool PutNumber(Label& label, bool isNew);

    // ---- Words over heads (HudWords.cpp) ----

    struct Speech {
        Ref<PlayerController> unit;
        Ref<Label> source;
        std::string text;
        float seconds = 1;
        Rank rank{};
        int width = 0; // screen units at which the text wraps; 0: it has a single line
        bool isLast = false; // the text reports the unit's death
        double since = 0; // game time at which the text began to wait
    };
    std::optional<Speech> waiting; // the next text, while the present one is read
    Ref<Skill> unexplained; // an enemy's announced skill that still has to be explained
    std::vector<Ref<Label>> notices;
    bool hasToldOfWeight = false; // the player has read that some enemies are too heavy to be thrown

    void OnPhysResist(PlayerController& unit);
    void SayWithNote(PlayerController& unit, const Ref<Label>& source, const std::string& text, float seconds,
                     const std::string& note, Rank rank);
    void UpdateWords();
    bool HasRoomToExplain() const;
    void ExplainSign();
    void Show(const Speech& speech);
    static void ColorBubble(Label& text); // gives the speech bubble the colour of enemies
    void TieToHead(PlayerController& unit);
    Vector3 AboveHead(PlayerController& unit, Label& label);
    // Moves the label above the unit's sign, or above its head if it has no sign. Returns the label's place.
    Vector3 AboveSign(PlayerController& unit, Label& label);
    Vector3 PlaceOver(PlayerController& unit, Label& label);
    void FollowSpeaker();
    void MakeWay();
    void ShowNotice(PlayerController& target, const Ref<Object>& source, const std::string& words = {});
    void UpdateNotices();
    bool HasRoomForWords() const;

    // ---- Room for texts over the battlefield (HudRoom.cpp) ----

    // Numbers and words look for a free place. Those that matter less move aside, leave early, or are not shown.
    enum class Standing { Body, Gauge, Number, Face, Word, Sign, Panel }; // from the least important on
    struct Thing {
        Rect room; // in screen units, from the middle of the screen
        Standing standing{};
        const Label* label = nullptr; // only for numbers and words
    };
    static constexpr float popScale = 1.5f; // largest scale of a new number, while it pops up
    static constexpr float topRoom = 110; // screen units: height of the boss panel, or of the names in the arena
    static constexpr Vector2 clockRoom{345, 84};
    float numberSide = 1; // -1: numbers that step aside try the left first

    static Rect RoomAt(const Label& label, Vector3 place, float scale); // area of the label at this place and scale
    Vector3 GetInfoWorldPoint(PlayerController& target, float offset);
    Rect InUnits(const Rect& pixels) const; // in screen units from the middle of the screen
    std::optional<Rect> RoomOf(const Widget* widget) const; // empty: the widget is hidden
    std::optional<Rect> FaceOf(const PlayerController& unit) const; // empty: the unit has no head
    bool HasBadge(const Ref<PlayerController>& unit) const;
    bool BringsSign(const PlayerController& foe) const;
    std::optional<Rect> RoomOfSign(const PlayerController& unit, const HPBarInfo& bar) const;
    void AddPanels(std::vector<Thing>& things) const;
    void AddTexts(std::vector<Thing>& things) const;
    void AddUnits(std::vector<Thing>& things) const;
    std::vector<Thing> Things() const;
    bool IsWord(const Label& label) const;
    bool MakesRoomFor(const Label& label, const Thing& thing) const;
    bool IsInTheWay(const Label& label, Vector3 place, const std::vector<Thing>& things) const;
    float HighestPlace(const Label& label, float x) const;
    Vector3 PlaceFor(const Label& label, Vector3 wanted, const std::vector<Thing>& things) const;
    // Returns an x at which the words hide no sign. `edges`: the lowest and the highest x that are allowed.
    float BesideSigns(const Label& words, Vector3 place, Vector2 edges) const;

    // ---- Selected heroes, the marks of their orders, and the camera (HudPicking.cpp) ----

    friend class Gestures;
    Pointing pointing{*this};
    Gestures gestures{*this, pointing};
    Vector3 pickMousePosition;
    Ref<Object> targetMarker, targetLine;
    bool bShowTargetMarker = false;
    Vector3 firstCameraInput, lastCameraInput;
    bool bCameraInput = false, bLastCamUpdateButtonDown = false;
    bool isBoxDrawn = false; // the finger has drawn a box since it went down
    bool bSkillButtonPressed = false;
    std::vector<Ref<Object>> broughtOut; // highlighted units, see BringOutSought
    double broughtOutAt = 0;
    ChoiceLooks looks;
    bool bPressOnWidget = false; // the finger went down on a button or another widget
    double onWorldAt = -1; // real time of the last touch that was on no widget

    static Vector3 getMousePosition();
    static bool getMouseButton();
    std::vector<int> GetSelectedControllers() const;
    bool IsSelected(const Object* unit) const { return pickingObject.get() == unit; }
    Object* TargetMarker() const;
    Object* TargetLine() const;
    void SetTargetMarker(const Ref<Object>& marker);
    void SetTargetLine(const Ref<Object>& line);
    void ShowTargetMarker(bool bEnable);
    void UpdateTargetLine(Object* targetObject, Object* ownerObject, Object* pickObject);
    void SetChoiceMaterial(bool bEnable, const std::vector<Ref<Object>>* targets); // null: all enemies are targets
    void UpdatePickupSelection();
    void UpdateCameraInput();
    bool IsFreeCam() const;
    void SendOutOfCircles();
    void PlaceMarks();
    void ShowDrag(const Pick& hit);
    void MarkTarget(Object* target);
    void GiveOrder(const Pick& hit); // orders the group, or the dragged hero, to this unit or place
    void EndPick();
    void BringOut(Object& unit);
    void BringOutSought();
    void EndCameraInput();

    // ---- Several heroes at once (HudGroup.cpp) ----

    std::vector<Ref<Object>> group; // heroes whom the player has chosen with a box
    double groupChosenAt = 0; // real time
    double groupWaitsSince = 0; // real time
    bool doesTimeWait = true; // time nearly stands still until the group has its order
    // Lines to the goal for all heroes of a group but the first: copies of wayOf.
    std::vector<Ref<Object>> ways;
    Ref<Object> wayOf; // the line from the first hero to the goal
    double sentOutAt = -1; // real time at which the player last sent heroes out of danger; -1: never

    void Choose(std::vector<Ref<Object>> heroes);
    void ChooseIn(const Rect& box); // in pixels
    bool IsDrawnRoundHeroes(const Rect& box) const; // the box holds several heroes, and at least one isn't chosen
    void DrawBoxInstead(); // ends the drag of a hero: the finger draws a box from now on
    // Whether the hero is marked as chosen. False while the player aims a skill: only its caster is marked then.
    bool IsMarked(const Object* hero) const { return !IsAiming() && IsChosen(hero); }
    bool WaitsForOrder() const { return bPickDragModeValue || (HasGroup() && doesTimeWait); }
    void LetTimeRun();
    void UpdateGroup(bool isAiming);
    std::vector<PlayerController*> Led() const; // who gets the next order: the group, or the dragged hero
    void ShowWays(const std::vector<PlayerController*>& heroes); // lines to the goal, for all but the first hero

    // ---- The heroes' plates with their skill buttons, and the text band (HudSkills.cpp) ----

    int displayType = 0; // 1: shows the buttons of all heroes, 0: only those of the selected hero
    int lastPCIndex = -1;
    double showSkillDescTime = 0;
    Ref<PlayerController> callsLater; // a hero in trouble whose call for help has to wait
    double calledForHelpAt = 0;
    Ref<PlayerController> caller; // the hero whose call for help is shown, until he is out of trouble
    Ref<Skill> advised; // the skill that the call for help recommends; null: none
    std::optional<Vector2> usualBand; // the text band's usual place; set only while the band is elsewhere
    std::optional<Color> bandColor; // the usual colour of the text band

    SkillButton* PlateOf(int placeIndex) const; // the plate of the hero with this party position, or null
    void FitSkillButtons(); // scales the plates to the width of the screen
    void ColorBand(bool isAlarm);
    void PlaceBand(bool isShort, const PlayerController* unit, float length);
    float PlateEdge(const PlayerController* unit) const;
    void ShowFace(Object& band, const PlayerController& unit);
    void HideSkillDesc();
    void UpdateSkillDesc();
    void NameOverHead(Skill& skill);
    void NameOnBand(Skill& skill);
    bool IsTellingNews() const;

    // ---- Aiming a skill (HudTargeting.cpp) ----

    struct Aim {
        Ref<Skill> skill; // null if its caster has disappeared: then the choice closes in the next frame
        bool hasOpenedItself; // the skill was queued, and the choice has opened without a new touch
    };
    std::optional<Aim> aim; // the choice of a skill's target; empty: the player doesn't aim
    double SkillInteractionStartTime = 0; // real time at which the choice has opened
    bool isTimeAbove = false; // AimTime is at the top, since its usual place would hide a unit

    void EndSkillInteraction(); // casts the skill by Skill::SelectedSkillInteraction, and closes the choice
    void ShortenSkillDesc(Skill* skill);
    void CloseChoice(); // common part of EndSkillInteraction and CancelSkillInteraction
    bool UpdateSkillInteraction(); // returns whether the player aims a skill
    void HoldTime();
    void EndHold(); // closes skillCard, and ends the slow motion
    void ShowTimeLeft();
    void RunOutOfTime();
    void UpdateSkillInteractionTargetPoint();
    void UpdateSkillInteractionPull();
    void EndPull();
    std::vector<Ref<Object>> SpawnSkillInteractionUI();
    void PlaceAimTime(const std::vector<PlayerController*>& choice);
    bool QueueHiddenSkill(Vector2 point);
    void LetGestureGoFirst(Vector2 from); // closes the choice of a target, so that the player can drag a hero

    // ---- The darkness around the caster of a skill (HudDarkness.cpp) ----

    Ref<Skill> focusSkill; // the skill whose caster stands in the light, while all else is dark
    std::vector<Ref<Material>> skillInteractionBGMaterials, skillInteractionOtherBGMaterials;
    std::vector<Color> skillInteractionOtherBGMaterialColors; // colours before the scenery got dark
    bool bFocusOutTiming = false; // the darkness fades out
    double SkillBGMtlStartRealTime = 0;
    float fLastFactor = 0;
    Vector3 LastCurrentPosition;

    void InitSkillInteraction();
    void SpawnSkillRange();
    void UpdateSkillRange();
    void EndSkillRange();
    void Darken(Skill& around);
    void Lighten();
    void RestoreBackground();

    // ---- Menus, and the buttons for speed, skills and camera (HudMenus.cpp) ----

    bool hasPausedWhileAway = false; // the pause menu was opened when the player left the window
    bool initializedAutoButton = false;
    bool isGivingUp = false; // the player is asked whether he gives up, or is already leaving the battle
    bool isAskingToStop = false; // the player is asked whether he stops repeating the battle

    static const char* WhyNoMenu(); // text key: why the menu is locked; null: it can be opened
    void ShowPauseButton() const;
    Task<> PauseGame();
    void OpenOptionMenu();
    Task<> GiveupGame();
    void OpenPartyPanel(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficult);
    Object* InstantiateToOthers(const Ref<Object>& source);
    Task<> AutoBattleStopProcess();

    // ---- Warnings and side panels (HudPanels.cpp) ----

    Running<> warningLineScaling;
    int goldencat_Coins = 0;
    float goldencat_UpdateT = 0;

    Task<> StartScaleXIn(Ref<Object> obj);
    Task<> StartScaleXOut(Ref<Object> obj);
    void ScaleWarningLine(Task<> scaling);
    void UpdateThinkBox();
    void UpdateGoldencatCoin();
    void ExpressZone();
};

} // namespace game
