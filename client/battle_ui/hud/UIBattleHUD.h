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

// The screen of a battle: what players see of the fight, and how they steer it. It is on the root of the screen, and each
// zone has its own. The battle and its units tell it what happens; see BattleDisplay. One source for each heading.
//
// Everything that the template sets may be null: what is missing is not shown.
class UIBattleHUD final : public BattleDisplay {
public:
    static UIBattleHUD* Current(); // null outside a battle

    // ---- Set-up and frame (UIBattleHUD.cpp) ----

    struct ZoneInfoPanel {
        Ref<Object> zoneBG; // the strip of a stage with that many zones
        std::vector<Ref<Object>> zoneIcons; // one for each zone
    };

    Ref<Object> gamePanel, zonePanel;
    std::vector<ZoneInfoPanel> zoneInfoPanels; // for stages with one zone, two zones, ...
    Ref<Object> ReadyLabel, StartLabel, WonLabel;
    Ref<Object> freeCameraButton;
    Ref<Object> chatPrefab, battleResultPrefab;
    Ref<Object> WorldBossPanel;
    Ref<Object> skillContainer, stageProgressContainer, switches; // hidden while the player aims a skill
    Ref<EnterStageScript> enterStageScript; // begins the next battle from here

    std::vector<Ref<Object>> characters; // the heroes, by place
    std::vector<int> places; // in the party, of each of them: some may be empty
    Ref<Camera> uiCamera;
    bool drawZonePanel = false;
    std::vector<Ref<Object>> zoneIcons;
    Ref<Object> chatPanel, battleResultInst;
    bool bAutoRetry = false; // the time of a repeated battle was up; nothing runs any more

    void onStarted() override;
    void onFrame() override;
    void onDestroyed() override;

    void InitCharacters() override;
    void OnNewCharacter(PlayerController* unit) override;
    void OnDeadCharacter(PlayerController& unit) override;
    void GameReady() override;
    void GameStart() override;
    void FadeGamePanel(int group) override;
    void ShowResult(int result) override;
    void ResetPlayer(int placeIndex, PlayerController& unit, const std::string& nextFace) override;
    void ReloadHero(int placeIndex, PlayerController& unit, const std::string& nextFace);
    void SetUnbeatable(int placeIndex, bool on) override;
    void OnSkillUsingFx(int placeIndex, int slot) override;
    Task<> SetThumbnail(Ref<TextureWidget> faceTex, std::string faceName);

private:
    Object* MakeSelectionMarker(const PlayerController* unit) const;
    void RemoveSelectionMarkers();
    void SetUpZonePanel();
    void SetUpChat();
    size_t IndexOf(int placeIndex) const; // in the list of heroes; its size: the place is empty
    void FollowSkillDisplay(); // the setting "SkillMenuDisplay"
    void PauseWhileAway();
    bool EndRepeatedBattle(); // after 20 minutes; true: it has ended
    void UpdateInput(bool isAiming);

public:
    // ---- Health bars and the boss panel (HudBars.cpp) ----

    struct SStatusIcon {
        EffectType Type{};
        int Icon = 0;
    };
    struct HPBarInfo {
        HPBarInfo() = default;
        HPBarInfo(Object& panel, bool beyond);

        Ref<Object> Panel;
        Ref<Widget> uiSpr;
        Ref<Object> Gauges;
        Ref<ProgressBar> Loss; // shows what was just lost behind the health
        Ref<Sprite> HPBar, SPBar;
        Ref<Sprite> Coat; // over the health: what blows have to get through first
        std::vector<Ref<Sprite>> HPBars; // instead of HPBar: health in pieces
        Color HealthColor, HealthLowerColor; // of the template
        Ref<Object> LevelFrame;
        Ref<Label> LevelLabel;
        Ref<Sprite> PropertySpr;
        Ref<Object> AggroMarker;
        Ref<Object> Badge; // what the player can act on, see UnitSign
        bool isWarning = false; // it announces a blow
        double LastTime = std::numeric_limits<double>::lowest(); // game time of the last change
        float Share = 1; // of its health, at that time
        bool isFoe = false;
        bool isSmall = false; // for crowds
        bool isQuiet = false; // only what the player can act on
        bool tellsValues = true; // also signs of what only changes values
        bool isWeak = false;
        float FullCoat = 0; // when it was new
        double DeathTime = 0; // game time; 0 while the unit lives
        Vector3 Point; // of the head on the screen
        float Lift = 0; // pixels above it
        float Aside = 0; // units beside it
        int UntoldDamage = 0, UntoldHealing = 0; // too little for a number so far

        // Icons of its statuses; those of bosses are also in the panel.
        Ref<Grid> StatusGrid, StatusProgressGrid;
        Ref<Object> StatusBase, StatusProgress; // of which icons are copies
        bool bossHPProgress = false;
        std::vector<Ref<Object>> statusObjects, statusObjectsProgress;
        struct Sign { // of equal statuses
            EffectType type{};
            int strength = 0; // has an icon of its own
            int count = 0;
            float amount = 0, duration = 0; // the sum, and the longest one
        };
        std::vector<Sign> signs, shownSigns;
        void UpdateStatus(const std::vector<StatusEffectManager::Status>& list,
                          const OrderedMap<EffectType, std::string>& names,
                          const std::string& told = {}); // the badge shows this icon, larger
        void SetHealth(float share);
        void SetCoat(float amount); // of InvincibilityHealth
        float Prominence(float share, bool isAlwaysSeen); // its alpha
        void SetSmall(bool on, bool keepsSigns); // the signs of what harms
        void SetWeak(bool on); // amber
        void ShowBadge(const UnitSign* sign, bool isUrgent); // null: none
        float BadgeRoom() const; // units above the gauge
        Rect Room() const; // that it takes around its place, in units of the screen
        bool HasSigns() const;
    };

    Ref<Object> hpBar, monsterHPBar, bossHPBar, bossContainer, BossAggroMarkerPrefab;
    int HPBarDisplay = 0; // 0: of those who are hurt, 1: all, with details, 2: only while the player aims a skill
    std::vector<StatusEffectInfo> StatusEffectInfos; // become EffectInfos
    std::vector<SStatusIcon> BuffIcons, DebuffIcons; // of a template, instead of those in StatusKind.cpp

    OrderedMap<EffectType, std::string> StatusTextureMap;
    OrderedMap<Ref<PlayerController>, HPBarInfo> characterBars;
    Ref<PlayerController> urgent; // see mostUrgent
    Advice advice; // that the player is reading
    std::vector<Ref<PlayerController>> bossPC; // also dead ones
    std::vector<Ref<Sprite>> bossHP;
    Ref<ProgressBar> bossLoss;
    Ref<Object> bossArrival; // tells its name for a moment
    Ref<Sprite> bossSkillGauge, bossCoat;
    Ref<Label> worldBossCrazyLabel;
    int initialBossHPWidth = 0, initialSkillGaugeWidth = 0;
    float lastRate = 1, currentRate = 1;
    double lastRateTime = 0;
    Ref<Object> bossCurrentAggroTarget, bossCurrentAggroMarker;

    static float SeenHealth(float share); // whoever still fights has some left that can be seen
    void InitializeStatusTextureMap();
    bool Tells(const PlayerController& unit, EffectType type) const override;
    bool TellsValues() const; // over all heads
    void UpdateMonsterStatus();
    void AnnounceBoss(); // the first one, as soon as it can be seen in the fight
    bool IsTopTaken() const; // by the boss's panel or the names of two parties

private:
    void AddBar(PlayerController& unit);
    void SetUpBossPanel(PlayerController& boss, HPBarInfo& bar);
    void HideStageName();
    void KeepStageNameFrom(const Rect& word); // which is more urgent
    AI_Base* UpdateBossPanel(); // of the boss whose target is marked
    void UpdateBossAggroMarker(const AI_Base* boss);
    void UpdateBar(PlayerController& unit, HPBarInfo& bar, const Object* bossTarget);
    void PlaceBars();
    void FadeSigns();
    void KeepOffFaces(const std::vector<HPBarInfo*>& bars) const;
    std::optional<Rect> BandAbove() const; // that of skills, in units from the middle of the screen
    bool IsBarShown(const PlayerController& unit, const AI_Base* ai) const;

public:
    // ---- Portraits over heads (HudPortraits.cpp) ----

    using PortraitTouchDelegate = std::function<void(Object& unit)>;
    struct PortraitInfo {
        Ref<Object> portrait, target, LineObject;
        Vector3 screenPos;
        std::optional<Vector3> place; // while the player chooses: a face does not move away below his finger
        float CurrentTime = 0; // of its fade
        bool bDestroy = false, bDestroyAtEndFade = false;
        bool bSelected = false; // grows while it fades
        PortraitTouchDelegate delegateFunc;
        Vector3 creationScale{1, 1, 1};
    };

    Ref<Object> portrait_template, portrait_line;
    bool portrait_line_mode = false;
    OrderedMap<Ref<Object>, Shared<PortraitInfo>> portraits;
    std::vector<Shared<PortraitInfo>> sorted_portrait_infos; // by place on the screen
    Vector2 portraitScreen; // its size, for which they are placed
    double PrevRealTime = 0;

    void SpawnPortrait(Object& character, bool enableCollider, PortraitTouchDelegate func);
    void SetDestroyPortrait(Object& character, bool bSelected, bool bDestroyAtEndFade);
    void SetAllDestroyPortraits();
    void DestroyPortrait(Ref<Object> character);
    void UpdatePortrait();
    void OnPressPortrait(Object* touched);
    void OnSelectPortrait(Object& badge);
    Vector3 GetPortraitScreenPos(Object& character, bool colliderMode);
    int GetPortraitCount() const; // without those that fade away
    static bool IsPartUnder(const Object* mark, Vector2 point); // of a bar or a face, in pixels; null: no

private:
    bool HasFace(const PlayerController& unit) const; // which shows its health and its sign
    void FadePortraits(float seconds);
    FaceRoom RoomForFaces() const;
    void PlacePortraits();
    Vector2 ForeheadOf(const PlayerController& unit, const Camera& camera) const; // in pixels
    void ShowWay(const PortraitInfo& entry, const Camera& camera) const;
    Object* ChoiceUnder(Vector2 point) const;
    void ShowChoice(Object* unit); // null: nobody
    Ref<Object> pointedAt; // the finger would choose this unit
    std::vector<Ref<Object>> struckWith; // this one, and whom his skill would strike around it
    bool isChoosing = false; // the finger went down during the choice
    bool mayBeGesture = false; // the choice has opened by itself just before: the finger may be about to drag somebody
    Vector2 pressedAt; // in pixels
    std::optional<Vector2> gestureFrom; // where a gesture that the choice has given way to went down, in this frame
    double touchedSkillsAt = 0; // real time of the last touch on a skill
    bool CallHiddenSkill(Vector2 point); // true: there is the button of one
    void TouchUnits();

public:
    // ---- Numbers and read-outs (HudTexts.cpp) ----

    struct DamageInfo {
        Ref<Label> text;
        bool bDamage = false, bEnemy = false, bCritical = false;
        double time = 0; // game time of its last blow
        double begun = 0, popped = 0; // game time of its first blow, and at which it last popped up
        int amount = 0;
        int greatest = 0; // of the blows that it adds up
        Ref<Object> target;
        bool isPlain = false; // and leaves soon
        bool isFaint = false; // there is something more important to see
        double leftAt = 0; // game time at which something more important came there; 0: it stands
        bool IsActive() const;
        bool Grows() const; // with the next blow
        bool IsLike(const DamageInfo& other) const; // of the same kind
    };

    Ref<Label> damageObject, enemyDamageObject, criticalDamageObject, healObject;
    Ref<Label> tiedDamageObject; // the colours of what has struck somebody else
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

    std::vector<DamageInfo> damageInfos;
    Ref<PlayerController> tiedUnit; // feels the next damage for another one
    int prev_arena_globalMode = 0;
    OrderedMap<int64_t, int64_t> worldBossRank; // damage that a rank takes
    int worldBossRankIndex = -1; // the best one so far
    int64_t nextworldBossRankDamage = 0;

    void OnDamage(PlayerController& unit, int amount, bool critical) override;
    void OnTiedBlow(PlayerController& unit) override;
    void OnHeal(PlayerController& unit, int amount) override;
    void SpawnDamageInfo(Object& target, Vector3 pos, bool bDamage, int amount, bool is_critical);
    void UpdateDamageInfos();
    void UpdateStageProgress();
    void UpdateGlobalAttackUp();
    void UpdateDPS();
    void SetWorldbossDamageMeter();
    void SetDamage_WorldBoss(int64_t total) override;
    bool GetNextRank_WorldBoss(int64_t damage);
    void HideWorldBossRankLabel();
    void ShowRage(const std::string& caption) override;
    void SetImmune(int flags) override;
    void UpdateDamageMeter(int64_t hero, int64_t total, int damage) override;
    void RefreshDamageMeter(int64_t hero, bool isFriend, int64_t total) override;
    void DieHero(int64_t hero) override;

private:
    bool IsCrowded() const;
    const Ref<Label>& SourceOf(const DamageInfo& number) const; // of which it is a copy
    DamageInfo* GrowingNumber(const DamageInfo& blow);
    DamageInfo& FreeNumber(const DamageInfo& blow);
    void WriteNumber(DamageInfo& info, bool isNew);
    int AddTrifles(PlayerController& unit, bool bDamage, int amount);
    int NumberSize(const Label& source, float share) const;
    bool PutNumber(Label& label, bool isNew);
    int lastNumberDepth = 0;

public:
    // ---- Words over heads (HudWords.cpp) ----

    enum class Rank { // of what is said in the fight, from the least important on
        Chats, // what foes say, and what is nice to know
        Tells, // what has happened
        Matters // what the player has to answer now, or has just answered
    };
    struct Word {
        Ref<Label> text;
        double time = 0; // game time at which it was shown
        float seconds = 1; // for which it stays
        Rank rank{};
        Ref<PlayerController> unit;
        bool isSkill = false;
        bool isLast = false; // it is about his fall, and stays after it
        bool yields = false; // to what is more important, once it can have been read
        Vector3 goal = {}; // its place, in units of the screen, to which it glides
        double placedAt = 0; // game time at which it has last looked for a free one
        bool isSpoken = false; // in a bubble
        std::optional<Vector2> beside = {}; // of what stays at the unit: from its head
    };

    Ref<Label> enemySkillNameObject, dangerObject, fallObject;
    Ref<Label> spokenObject; // the same in a bubble: what somebody says aloud
    Ref<Object> physResistObject, physImmuneObject, magicResistObject, magicMissObject, skillCancelPrefab;

    std::optional<Word> word; // one at a time

    bool HasFloor(Rank rank) const; // whoever says something now is heard
    void Say(PlayerController& unit, const Ref<Label>& source, const std::string& text, float seconds,
             Rank rank = Rank::Tells, int width = 0);
    bool SayBeside(PlayerController& unit, const Ref<Label>& source, const std::string& text, float seconds);
    static bool HasToldOfElements(); // what one of them beats, at least
    void SayWithNote(PlayerController& unit, const Ref<Label>& source, const std::string& text, float seconds,
                     const std::string& note, Rank rank);
    void Speak(PlayerController& unit, const std::string& text, float seconds); // in a bubble
    void EndWord();
    void UpdateWords();
    bool IsAnnouncing() const; // large words in the middle of the screen, such as those at the start
    void OnPhysResist(PlayerController& unit);
    void OnImmune(PlayerController& unit, ImmuneType type) override;
    bool hasToldOfWeight = false; // that some foes can't be thrown
    void OnMagicResist(PlayerController& unit) override;
    void OnMagicMiss(PlayerController& unit) override;
    void OnMissed(PlayerController& unit) override;
    void OnSkillCancel(PlayerController& unit) override;

private:
    struct Speech {
        Ref<PlayerController> unit;
        Ref<Label> source;
        std::string text;
        float seconds = 1;
        Rank rank{};
        int width = 0; // 0: in one line
        bool isLast = false; // see Word
        double since = 0; // game time
    };
    std::optional<Speech> waiting; // for the floor
    Ref<Skill> unexplained; // that a sign announces
    bool HasRoomToExplain() const;
    void ExplainSign();
    void Show(const Speech& speech);
    static void ColorBubble(Label& text); // of a foe
    void PutBeside(PlayerController& unit);
    Vector3 AboveHead(PlayerController& unit, Label& label);
    Vector3 AboveSign(PlayerController& unit, Label& label); // or above the head
    Vector3 HeadFor(PlayerController& unit, Label& label);
    void FollowSpeaker();
    void MakeWay();
    void ShowNotice(PlayerController& target, const Ref<Object>& source, const std::string& words = {});
    void UpdateNotices();
    std::vector<Ref<Label>> notices;
    bool HasRoomForWords() const;

    // ---- Who stands where over the battlefield (HudRoom.cpp) ----

    // Whoever wants to stand there asks for a place. What counts less moves aside, leaves, or isn't shown.
    enum class Standing { Body, Gauge, Number, Face, Word, Sign, Panel }; // from the least important on
    struct Thing {
        Rect room; // in units from the middle of the screen
        Standing standing{};
        const Label* label = nullptr; // of a number or a word
    };
    static constexpr float popScale = 1.5f; // of a new number
    static constexpr float topRoom = 110; // units, of a boss or the names of two parties
    static constexpr Vector2 clockRoom{345, 84};
    static Rect RoomAt(const Label& label, Vector3 place, float scale); // while it has grown by a factor
    Vector3 GetInfoWorldPoint(PlayerController& target, float offset);
    Rect InUnits(const Rect& pixels) const; // from the middle of the screen
    std::optional<Rect> RoomOf(const Widget* widget) const; // empty: it is hidden
    std::optional<Rect> FaceOf(const PlayerController& unit) const; // empty: it has no head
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
    float BesideSigns(const Label& words, Vector3 place, Vector2 edges) const; // x, between the edges
    float numberSide = 1; // -1: numbers that step aside try the left first

public:
    // ---- Picking and dragging heroes, and the camera (HudPicking.cpp) ----

    Vector3 FingerAdjustValue{0, 50, 0}; // keeps the aim above the finger; units of a screen 720 high
    Ref<Object> selectionMarkerPrefab;
    Ref<Object> dragTargetMarker, dragTargetLine, attackTargetMarker, attackTargetLine, healTargetMarker,
        healTargetLine;
    Ref<Object> monsterMarkerPrefab, playerMakerPrefab, locationMarkerPrefab;
    Ref<Shader> CharacterAlphaShader, CharacterOutlineShader; // while the player chooses, see ChoiceLooks
    Ref<TextureWidget> DragRect;

    std::vector<Ref<Object>> selectionMarkers; // one for each of the characters
    Ref<Object> pickingObject;
    Vector3 pickMousePosition;
    bool bPickDragModeValue = false;
    Ref<Object> lastTargetObject, targetMarker, targetLine, locationMarker, curDragObject;
    bool bShowTargetMarker = false;
    Vector3 firstCameraInput, lastCameraInput;
    bool bCameraInput = false, bLastCamUpdateButtonDown = false;
    bool bSkillButtonPressed = false;

    static Vector3 getMousePosition();
    static bool getMouseButton();
    std::vector<int> GetSelectedControllers() const;
    int GetSelectedPC() const; // 9: no hero is selected
    bool IsSelected(const Object* unit) const { return pickingObject.get() == unit; }
    Object* PickObject() const { return pickingObject.get(); }
    bool PickDragMode() const { return bPickDragModeValue; }
    bool bPickDragMode() const { return PickDragMode(); } // the same
    bool IsSteered() const; // the player touches the screen, aims a skill or owes a group its order
    bool IsGivingOrders(double since) const; // or has just given one, or chosen a group since that real time
    void SetPickDragMode(bool on);
    bool IsDragSelecting() const;
    void OnSkillButton(Object* target, bool pressed);
    Object* TargetMarker() const;
    Object* TargetLine() const;
    void SetTargetMarker(const Ref<Object>& marker);
    void SetTargetLine(const Ref<Object>& line);
    void ShowTargetMarker(bool bEnable);
    void UpdateTargetLine(Object* targetObject, Object* ownerObject, Object* pickObject);
    void SetChoiceMaterial(bool bEnable, const std::vector<Ref<Object>>* targets); // null: no targets
    void ResetSelectionMarker(int placeIndex) override;
    // The guide means this hero while its sign is shown: a finger on him takes him, whoever stands before him.
    void Seek(Object& hero, Object& sign);
    // While this sign shows how to draw a box, each drag draws one, also if it begins on a hero.
    void TeachBox(Object& sign) { boxTaughtBy = sign; }
    void UpdateSelectionMarker();
    void UpdatePickupSelection();
    void UpdateCameraInput();
    bool IsFreeCam() const;
    bool HasSentOut(double since) const { return sentOutAt > since; } // with the running man; real time

private:
    struct Pick { // what is under the finger: a unit, a place on the ground, or nothing
        Object* object = nullptr;
        std::optional<Vector3> point;
    };
    Pick FindPick() const;
    bool IsOnHero(const Pick& hit) const;
    void TouchWaiting(const Object* taken) const;
    void SendOutOfCircles();
    Pick FindHero(const Camera& camera) const;
    static std::vector<PlayerController*> OwnHeroes(); // who can be given an order
    struct SeenHero {
        double at; // real time
        Ref<PlayerController> hero;
        Rect figure; // on the screen
    };
    std::vector<SeenHero> seenHeroes; // the oldest first
    void RememberHeroes();
    PlayerController* JustSeenUnder(Vector2 point, const std::vector<PlayerController*>& heroes) const;
    Pick FindGoal(const Camera& camera, const PlayerController& dragged) const;
    void PlaceMarks();
    void ShowDrag(const Pick& hit);
    void MarkTarget(Object* target);
    void GiveOrder(const std::vector<PlayerController*>& heroes, const Pick& hit);
    void EndPick();
    void BringOut(Object& unit);
    void BringOutSought();
    Object* Sought() const;
    PlayerController* SoughtUnder(Vector2 point, const std::vector<PlayerController*>& units) const;
    Ref<Object> soughtHero, soughtBy, soughtFoe;
    bool IsBoxTaught() const { return boxTaughtBy && boxTaughtBy->isActive(); }
    Ref<Object> boxTaughtBy;
    bool isFromHero = false; // the box that is drawn while it is taught
    std::vector<Ref<Object>> broughtOut; // whom the guide means, and who strikes next
    double broughtOutAt = 0;
    void EndCameraInput();
    ChoiceLooks looks;
    bool bPressOnWidget = false; // the finger went down on something that is not the world
    double onWorldAt = -1; // real time at which a finger was last there

public:
    // ---- Several heroes at once (HudGroup.cpp) ----

    Ref<Object> GroupTime; // shows with a ProgressBar how long time waits for their order

    bool HasGroup() const { return !group.empty(); }
    bool IsChosen(const Object* hero) const;
    void EndGroup() { Choose({}); }

private:
    void Choose(std::vector<Ref<Object>> heroes);
    void ChooseIn(const Rect& box); // in pixels
    bool IsDrawnRoundHeroes(const Rect& box) const; // several, and not only those who are chosen already
    void DrawBoxInstead(); // of dragging whoever stands beside its corner
    bool IsMarked(const Object* hero) const { return !isAiming && IsChosen(hero); } // then only the caster is
    bool WaitsForOrder() const { return bPickDragModeValue || (HasGroup() && doesTimeWait); }
    void LetTimeRun();
    void UpdateGroup(bool isAiming);
    std::vector<PlayerController*> Led() const; // the group, or the dragged hero
    Pick FindTouched(const Camera& camera) const;
    bool TouchForGroup(const Pick& hit); // true: the order begins
    void ShowWays(const std::vector<PlayerController*>& heroes); // of all but the first one
    float DragBegins() const; // pixels
    std::vector<Ref<Object>> group; // chosen with a box
    double groupTouchedAt = 0, groupChosenAt = 0; // real time
    bool doesTimeWait = true; // for its order
    std::vector<Ref<Object>> ways; // copies of the line in use
    Ref<Object> wayOf; // that line
    bool isOnLeaveSign = false; // the finger went down there
    double sentOutAt = -1; // real time of the last touch on the running man
    bool isTouchOrder = false; // the finger has not come from a hero, and points at what is below it
    bool isBoxDrawn = false; // since the finger went down
    bool mayBecomeBox = false; // the drag has not begun on a hero, but beside one or on a foe

public:
    // ---- Skill buttons and the description (HudSkills.cpp) ----

    Ref<Object> skillButton; // of which the others are copies
    Ref<Object> SkillInfoPanel;

    std::vector<Ref<Object>> skillButtons;
    int displayType = 0; // 1: buttons of all heroes, 0: of the selected one
    int lastPCIndex = -1;
    double showSkillDescTime = 0;
    Ref<PlayerController> callsLater; // a hero in trouble: the player aims, or another one is worse off
    double calledForHelpAt = 0;
    Ref<PlayerController> caller; // whose call is shown; it leaves as soon as somebody has helped
    Ref<Skill> advised; // the skill that it names
    std::optional<Vector2> usualBand; // where the description lies while the player aims, if it lies elsewhere now

    void SetSkillDisplayMode(int charIdx = -1);
    SkillButton* PlateOf(int placeIndex) const; // null: it is not there
    void FitSkillButtons(); // to the width of the screen
    bool Advises(const Skill& skill) const; // it helps whoever is nearly down: its button is lit
    void ShowMessage(PlayerController* unit, const std::string& title, const std::string& text = "");
    void ColorBand(bool isAlarm);
    std::optional<Color> bandColor; // its usual one
    void PlaceBand(bool isShort, const PlayerController* unit, float length);
    float PlateEdge(const PlayerController* unit) const;
    void ShowFace(Object& band, const PlayerController& unit);
    void ShowSkillDesc(Skill& skill) override;
    void OnTurnLost(const Skill& strike) override;
    void OnSkillLost(Skill& skill) override;
    void ShowWarningMessage(Object& unit) override;
    void ShowDeadMessage(PlayerController& unit) override;
    void HideSkillDesc();
    void CloseSkillDesc();
    void UpdateSkillDesc();
    bool IsCallingForHelp() const;
    bool IsTellingNews() const;

    // ---- Aiming a skill, and the darkness around its caster (HudTargeting.cpp) ----

    Ref<Object> skillDragTarget, SkillCancelButton;
    Ref<Object> AimTime; // shows with a ProgressBar how long time waits
    // Beside all that is in the layer Background: a ground that shows the circle of light, and what else gets dark.
    Ref<Object> skillInteractionDestBG;
    std::vector<Ref<Object>> skillInterractionDestOtherBG;
    float SkillInteractionCoolTime_Target_Point = 10; // real seconds to choose
    float SkillInteractionCoolTime_Land_Point = 10, SkillInteractionCoolTime_Sliding = 10;

    Ref<Skill> CurrentSkillInteractionObject; // the skill that the player aims; set it by SetCurrentSkill
    double SkillInteractionStartTime = 0;
    bool bSkillInteractionUpdateMode = false, bSkillInteractionPull = false;
    Ref<Object> skillInteractionPullPrefab; // an arrow, see SkillInteractionPull
    Ref<Object> skillInteractionPull_Eff;
    std::vector<Ref<Object>> skillSelectionObjects, skillTargets;
    std::vector<Ref<Material>> skillInteractionBGMaterials, skillInteractionOtherBGMaterials;
    std::vector<Color> skillInteractionOtherBGMaterialColors; // before the darkness
    bool bSkillBGMtlUpdate = false, bFocusOutTiming = false; // it is dark around the caster; the darkness fades out
    double SkillBGMtlStartRealTime = 0;
    float fLastFactor = 0;
    Vector3 LastCurrentPosition, LastCurrentForward{0, 0, 1};

    void InitSkillInteraction();
    bool SetSkillInteraction(Skill& skill) override;
    void SelectedSkillInteraction(Object& unit);
    void EndSkillInteraction();
    void CancelSkillInteraction();
    void OnOpenedItself() { hasOpenedItself = isAiming; } // the choice, for a skill that was touched earlier
    bool UpdateSkillInteraction(); // whether the player aims a skill
    void HoldTime();
    Ref<Object> skillCard; // tells what a held skill does
    Task<> HoldTimeFor(Ref<Object> card); // as long as it is open
    void EndHold(); // closes it
    void ShowTimeLeft();
    void RunOutOfTime();
    void UpdateSkillInteractionTargetPoint();
    void UpdateSkillInteractionPull();
    void StartBlackout(Skill& skill) override;
    void EndBlackout(Skill& skill) override;
    void UpdateSkillRange();

private:
    void SetCurrentSkill(Skill* skill);
    std::vector<Ref<Object>> SpawnSkillInteractionUI();
    void PlaceAimTime(const std::vector<PlayerController*>& choice);
    bool isTimeAbove = false; // the time that waits is shown at the top
    std::vector<Ref<Object>> candidates; // of the skill
    void LeaveOutFallen();
    void SpawnSkillRange();
    void LeaveSkillInteraction();
    void EndSkillRange();
    void Darken(Skill& around);
    void Lighten();
    void RestoreBackground();
    bool isAiming = false;
    bool hasOpenedItself = false;
    void LetGestureGoFirst(); // such a choice has just come between
    Ref<Skill> focusSkill; // the one in the light

public:
    // ---- Menus, and the buttons for speed, skills and camera (HudMenus.cpp) ----

    Ref<Widget> pauseButton;
    Ref<Object> pauseMenu, optionLockObj, optionPrefab, MailNotify;
    std::vector<Ref<Object>> BattleMenuLocks;
    Ref<Object> autoStopButton, speedButton, autoSkillButton;

    bool hasPausedWhileAway = false; // once for each time that the player leaves
    bool bPauseMenu = false; // the menu is open, or the player gives up: nothing runs
    Ref<Object> optionPanel;
    bool initializedAutoButton = false;

    static const char* WhyNoMenu(); // the key of a text; null: the battle can be paused
    void OpenPauseMenu();
    void ClosePauseMenu();
    Task<> PauseGame();
    void OnOptionMenu() { OpenOptionMenu(); }
    void OpenOptionMenu();
    void OnGiveupButton(Object* button);
    Task<> GiveupGame();
    void OnRestartButton(Object* button);
    void OpenPartyPanel(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficult);
    Object* InstantiateToOthers(const Ref<Object>& source);
    void OpenChatMenu(Object* chatBtn);
    void OpenMailMenu();
    void CloseMailMenu();
    void OnAutoBattleStop();
    bool IsAskingToStop() const { return isAskingToStop; }
    Task<> AutoBattleStopProcess();
    void SetAutoStopButton(bool bActive);
    void Initialize_AutoButton();
    void OnClickedAutoSkill(Toggle* toggle);
    void OnClickedSpeedMode(Toggle* toggle);
    void OnClickedFreeCamera(Toggle* toggle);
    void EndFreeCamera(); // drags on the ground draw boxes again

private:
    void ShowPauseButton() const;
    bool isGivingUp = false, isAskingToStop = false; // a question is open

public:
    // ---- Warnings and side panels (HudPanels.cpp) ----

    Ref<Object> skillWarningMarker, skillWarningLine;
    Ref<Object> ThinkBox, BlackBoard, ResultBoardFront;
    Ref<Object> GoldencatCoinContainer;
    Ref<Label> GoldencatCoinLabel;
    Ref<Tween> GoldencatCoinTween, GoldencatPlayTimeTween;
    Ref<Object> appreanceCatObject, boxObject, ArenaZone;

    Vector3 skillWarningLine_OriginalScale{1, 1, 1};
    Running<> warningLineScaling;
    int goldencat_Coins = 0, goldencat_CurrentCoins = 0;
    float goldencat_UpdateT = 0;

    void SetWarningMarker(Vector3 pos, float radius, float times);
    void HideWarningMarker();
    void CloseWarningMarker();
    void SetWarningLine(Vector3 s, Vector3 e, float times);
    void HideWarningLine();
    void CloseWarningLine();
    Task<> StartScaleXIn(Ref<Object> obj);
    Task<> StartScaleXOut(Ref<Object> obj);
    void ScaleWarningLine(Task<> scaling); // instead of what still scales it
    void ShowThinkBox(const char* key, Color color,
                      const std::string& more = ""); // what the dragged hero will do there
    void HideThinkBox();
    void UpdateThinkBox();
    Vector3 GetHPScreenPoint(const PlayerController& pc) const; // over its head, within the screen
    void SetBlackBoard(bool fadeIn) override;
    void HideBlackboard();
    void PlayBlackBoard(bool bReverse) override;
    void SetGoldencatCoin(int coin) override;
    void UpdateGoldencatCoin();
    void SetGoldencatTimeWarn() override;
    void OnAppearanceCat() override;
    void TutorEventTimer_Cat();
    void OpenBox(int totalCount) override;
    void ShowZoneProgress(int zone) override;
    void ZonePanelArenaSetting();
    void ExpressZone();
};

} // namespace game
