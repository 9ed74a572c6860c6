#pragma once

#include <map>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "client/Game.h"
#include "client/data/Row.h"
#include "client/data/Story.h"
#include "engine/base/Enum.h"
#include "engine/core/Object.h"

namespace engine {
class Camera;
class Label;
class Sprite;
class Tween;
class Widget;
} // namespace engine

namespace game {

class PlayerController;
class TutorialDragTarget;
class TutorialFingerContainerScript;
class UIBattleHUD;

// Where a step of the tutorial points. The table contains this record as JSON with "|" in place of ",".
struct TutorialScreenInfo {
    bool bShowRoundedBox = false;
    double fingerContainerX = 0, fingerContainerY = 0, fingerContainerZ = 0;    // relative to the parent
    double fingerContainerSX = 0, fingerContainerSY = 0, fingerContainerSZ = 0; // scale; 0: neither hand nor box
    double roundBoxX = 0, roundBoxY = 0;
    int roundBoxWidth = 0, roundBoxHeight = 0; // 0: the size of the parent's widget
    std::string fingerSpeechType; // the side of the box where the hand is: UP, BOT_LEFT and so on
    std::string roundBoxParentPath; // for example "PartySetupPanel/Main/Top/Back/"
};

// Runs the tutorials. Each tutorial is a group of rows in the table TutorialData, one row for each step. Screens report
// what the player does as events. An event begins the first group whose condition holds and whose first step waits for
// this event. Each further step waits for an event of its own. docs/story.md describes the rows.
//
// The present group is static, so it outlives scenes. The object "Tutorial" has a component of this class, which shows
// one step of the group. The object is created in any scene that needs it. "The guide" is the character at the left or
// right edge of the screen who speaks the texts.
class TutorialScript : public Component {
public:
    using ScreenCaptureInfo = TutorialScreenInfo;
    MEMBER_ENUM(EVENT, EVENT_SUMMON_POPUP_OPEN, EVENT_SUMMON_POPUP_OK, EVENT_SUMMON_HERO_BACK,
                EVENT_HERO_INV_ENHANCE_OPEN, EVENT_HERO_INV_ENHANCE_ADD_MATERIAL, EVENT_HERO_INV_ENHANCE_NOTICE,
                EVENT_HERO_INV_ENHACE_COMPLETE, EVENT_HERO_INV_PROMOTE_OPEN, EVENT_HERO_INV_PROMOTE_ADD_MATERIAL,
                EVENT_HERO_INV_PROMOTE_NOTICE, EVENT_HERO_INV_PROMOTE_COMPLETE, EVENT_ITEM_INV_OPEN,
                EVENT_ITEM_INV_CLOSE, EVENT_ITEM_INV_SETMENU_BUTTON, EVENT_ITEM_INV_SET_BUTTON,
                EVENT_ITEM_INV_SELECT_ITEM, EVENT_ITEM_INV_EQUIP, EVENT_ITEM_INV_ENHANCE_MENU,
                EVENT_ITEM_INV_ADD_MATERIAL, EVENT_ITEM_INV_ENHANCE_CONFIRM_BUTTON, EVENT_ITEM_INV_ENHANCED,
                EVENT_ITEM_SELECT_EQUIP, EVENT_PARTY, EVENT_PARTY_REMOVE, EVENT_PARTY_LEADER_CHANGE, EVENT_PARTY_ADD,
                EVENT_PARTY_LEADER_BTN_ON, EVENT_BATTLE_ENTER, EVENT_BATTLE_PLAYERATTACK, EVENT_BATTLE_PLAYERMOVE,
                EVENT_BATTLE_RESULT, EVENT_BATTLE_REWARD_POPUP_OPEN, EVENT_BATTLE_REWARD_POPUP_CLOSE,
                EVENT_BATTLE_DO_SKILL, EVENT_BATTLE_SKILL_BUTTON, EVENT_BATTLE_SKILL_ATTACK_END, EVENT_LOBBY,
                EVENT_DUNGEON, EVENT_ADVENTURE, EVENT_SHOP_SUBMENU_OPEN, EVENT_SHOP_SUBMENU_CLICK, EVENT_SHOP_OPEN,
                EVENT_HERO_INV_OPEN, EVENT_BATTLEINFO, EVENT_ARENA, EVENT_ARENA_DECK, EVENT_SOUL, EVENT_GOLDENCAT,
                EVENT_GOLDENCAT_APPEAR, EVENT_PROP, EVENT_GUERILLA, EVENT_EXAM, EVENT_CHAPTER_REWARD_ALL_CLEAR,
                EVENT_CHAPTER_REWARD_RECEIVE_OPEN, EVENT_CHAPTER_REWARD_RECEIVE_CLOSE, EVENT_QUEST_SHORTCUT_OPEN,
                EVENT_QUEST_SHORTCUT_CLOSE, EVENT_QUEST_OPEN, EVENT_QUEST_REWARD_OPEN, EVENT_QUEST_REWARD_CLOSE,
                EVENT_BATTLE_START, EVENT_BATTLE_MOMENT, EVENT_BOMB_SKILL_START, EVENT_BOMB_SKILL_BOMB,
                EVENT_INTRO_CAMERA_END)

    // ---- The present group (TutorialScript.cpp) ----

    static inline Rows<TutorialData> currentTutorials; // the steps of the present group; empty: no tutorial is running
    static inline int tutorial_offset = 0; // index of the next step

    static void DoTutorial(const std::string& event); // called with each event: begins a tutorial, or continues it
    static bool Awaits(const std::string& event); // a tutorial would begin or go on with this event
    static bool WillAskForSkill(); // a coming step of the present group points at the button of a skill
    static bool IsInTutorials(); // the player has not finished the first tutorials
    static bool IsPlayingTutorial(); // a tutorial is running; callers then block the back key, the map and the chat
    static bool IsOnScreen(); // the player sees a step
    // Whether tutorials are hidden, because the pause menu, the description of a skill or the question whether to quit
    // is open.
    static bool HasToWait();
    static void ResetTutorial();
    static void ForceStopArenaTutorial();
    static void Play(const Rows<TutorialData>& steps); // ends the present group, and shows these steps instead
    static TutorialScript* Overlay(); // creates the object "Tutorial" if it is missing; null: there is no template

    static bool CheckCondition(const std::string& key); // whether this group is useful now (TutorialConditions.cpp)
    // Whether this group is useful now, and the player hasn't refused it since he last won a new stage of the story.
    static bool MayBegin(const std::string& key);
    static void NoteRefusal(const std::string& key); // the player has refused this group
    // Whether there is a condition for this group. A group without a condition never begins.
    static bool HasCondition(const std::string& key);
    static bool IsStillDue(); // the player can still do what the present group is about

    // ---- Set by the template "story/Tutorial" ----

    Ref<Object> OnOffContainer; // the parent of all that is shown
    Ref<Camera> NimueCamera; // shows the guide
    Ref<Camera> TutorUICamera; // shows the banner and the clips
    Ref<Object> NimueObject, NimueObjectRight; // the guide at the left and at the right edge
    Ref<Object> NimueSpeechContainer, NimueSpeechRightContainer, IntroSpeechContainer;
    Ref<Label> NimueSpeech_Label, NimueSpeechRight_Label, IntroSpeech_Label;
    Ref<Object> IntroSpeechBackPane; // darkens the screen while nothing is highlighted
    Ref<Object> nextTouch; // covers the screen: a touch leads to the next step
    Ref<Object> TutorialClipContainer; // has a child for each clip, and the background "BG"
    Ref<Label> BannerLabel;
    Ref<Object> fingerDefaultParent;
    Ref<Object> FingerAllContainer; // hand and box, copied for each step
    Ref<Object> TutorialHeroCursor, TutorialDragCursor; // copied for each marked unit and each drag

    // ---- A step on the screen (TutorialScript.cpp) ----

    Row<TutorialData> currentData; // the step that is shown from the next frame on; null: none
    const Row<TutorialData>& ShownStep() const { return shown; }
    Ref<Object> oldFingerContainer;
    ScreenCaptureInfo screenInfo;
    bool bNimueHided = false;

    void OnNext();
    void OnElsewhere(); // called when the player touches something else than what the step asks for
    void ApplyTutorial(const std::string& group, int id); // for developers: goes to this step; 0: the first one
    void SetTutorial(const Row<TutorialData>& step) { currentData = step; }
    void InvokeNimueHide();
    void onFrame() override;

    // ---- The finger and its box (TutorialFinger.cpp) ----

    void RestoreTutorialStats(const TutorialData& step);
    std::string CopyTutorialStats() const; // the present layout of hand and box, in the format of the table
    void UpdateFingerPos(const ScreenCaptureInfo& info);
    void MoveFingerRoundToObject(Object& parent);
    void FixFingerRoundSize(const Widget& widget);
    Object* CreateFingerInst();
    static std::string BuildPath(const Object& object); // for example "UI Root/Bottom/Heroes/"
    Object* ParsePath(const std::string& path);

    // ---- What a step does (TutorialBehaviours.cpp) ----

    static bool HasBehavior(const std::string& behavior, const std::string& value);
    static bool IsDanger(const TutorialData& step); // the step explains a danger, see DangerGuide
    void DoBehavior(const std::string& behavior, const std::string& value);
    void OpenClip(const std::string& name);
    void MarkUnit(Object& unit) const;
    void ShowDrag(Object& hero, Vector3 to, bool isAttack) const;
    // Shows how to draw a box around all heroes, and then to touch the enemy `foe`. If `foe` is null, the hand touches
    // the place `to`, and the player may also drag single heroes there.
    void ShowBox(Object& hero, Vector3 to, Object* foe) const;
    void AwaitOrderFor(PlayerController& hero); // the step lasts until this hero has an order
    void AlsoShow(Object& button); // marks another button that would help as well
    void StandAside() const; // finds room for a danger's text beside the marks, so add all marks before

private:
    using Behavior = void (*)(TutorialScript& lesson, const std::string& name, const std::string& value);
    static const std::map<std::string_view, Behavior>& Behaviors();
    void PauseBattle(bool on);
    void MarkUnits(const std::string& name) const;
    void Destroy();

    static constexpr double readingTime = 0.3; // minimum seconds before a touch can close a step
    static constexpr double glance = 1.4; // minimum seconds before a touch beside the text can close a step
    // Whether a developer has started the present tutorial. The tutorial then continues even if its condition is false.
    static inline bool isOrdered = false;
    static void Begin(const std::string& event);
    static void EndIfPointless(const std::string& event);
    static bool IsForgotten();
    static bool IsInFight();
    bool WaitsForHand() const;
    void RealSetTutorial();
    void ShowGuide(const TutorialData& step);
    void HideGuide();
    void GiveUp();
    void ReleaseBattle();
    bool HoldsBattle() const;
    bool IsAsking() const;
    bool IsBannerAlone() const;
    bool IsSkillCancelled() const;
    void SetAside();
    void StepBack();
    void CountTouches();
    bool CanBePressed() const;

    // For steps that explain a danger (TutorialDanger.cpp).
    bool ShowsDanger() const;
    void TellDanger();
    void LetTouchesThrough();
    void FollowDrag(TutorialDragTarget& drag);
    bool LeadsOneByOne(UIBattleHUD& hud);
    void SpeakOfNext(const PlayerController& hero);
    bool AwaitsOrders();
    std::vector<Ref<PlayerController>> awaited; // heroes who still need an order
    bool isLeading = false; // the player is dragging a hero
    void Withdraw();
    Object* AnswerUnder() const; // the button under the player's finger, if the tutorial marks it
    bool PressBeside();
    bool IsOnWords() const; // the player's finger is on the text
    Ref<Object> answer; // the marked button that the player is pressing
    std::vector<Ref<Object>> alternatives; // buttons that the player can press instead of the button with the hand
    std::vector<Ref<Object>> rims; // the frames around the alternatives

    void HideFinger();
    void PlaceFinger();
    void FollowListed();
    void FitBox(const Object& parent);
    Object* Target() const;
    void PlaceSpeech();
    TutorialFingerContainerScript* Finger() const;

    Row<TutorialData> shown; // the step on the screen
    Ref<Object> listed; // the part of a list at which the hand points; null: the target is in no list
    std::string listedPath;
    double hideGuideAt = 0; // real time; 0: the guide stays
    Vector2 shownOn; // the size of the screen for which the text was placed
    double shownAt = 0;
    double touchedAt = 0; // real time of the last touch while a drag is shown
    double pressedAt = 0; // real time of a touch that may close the text; 0: none
    int refusals = 0;
    int touches = 0; // how often the player has touched what this step shows
    int stepsBack = 0; // calls of StepBack() since the last new step
    bool isLastStep = false; // currentData is the last step of its group
    bool hasPaused = false; // the tutorial has paused the battle
    bool isAside = false; // OnOffContainer is hidden, because something covers what the step shows
    bool isWaiting = false; // everything is hidden, see HasToWait()
    std::set<std::string> missingPaths; // paths that were not found, each logged once
};

} // namespace game
