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

// Where a step of the tutorial points. The table writes it as JSON with "|" in place of ",".
struct TutorialScreenInfo {
    bool bShowRoundedBox = false;
    double fingerContainerX = 0, fingerContainerY = 0, fingerContainerZ = 0;    // below the parent
    double fingerContainerSX = 0, fingerContainerSY = 0, fingerContainerSZ = 0; // scale; 0: nothing points
    double roundBoxX = 0, roundBoxY = 0;
    int roundBoxWidth = 0, roundBoxHeight = 0; // 0: the box lies around the widget of the parent
    std::string fingerSpeechType; // UP, BOT_LEFT and so on: on which side of the box the hand is
    std::string roundBoxParentPath; // "PartySetupPanel/Main/Top/Back/"
};

// The guide's lessons. Screens report what the player does as events; the first group of the table "TutorialData" whose
// condition holds and whose first step waits for that event begins, and each step waits for its own. docs/story.md
// describes the rows.
//
// The present group belongs to the whole run and outlives scenes. What the player sees of a step is the object "Tutorial",
// which is made in whatever scene needs it.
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

    static inline Rows<TutorialData> currentTutorials; // empty: none
    static inline int tutorial_offset = 0; // of the next step

    static void DoTutorial(const std::string& event); // the player has done something
    static bool Awaits(const std::string& event); // it would be followed by a step of a lesson
    static bool IsInTutorials(); // he has not finished the lessons of the beginning
    static bool IsPlayingTutorial(); // a lesson holds back the back key, the map and the chat
    static bool IsOnScreen(); // the player sees a step
    // A lesson must not lie over the pause menu, over what the player reads or over the question whether to quit.
    static bool HasToWait();
    static void ResetTutorial();
    static void ForceStopArenaTutorial();
    static void Play(const Rows<TutorialData>& steps); // that no table has as a group; the first one begins at once
    static TutorialScript* Overlay(); // makes it if there is none; null without its template

    static bool CheckCondition(const std::string& key); // of a group (TutorialConditions.cpp)
    static bool HasCondition(const std::string& key); // else the group never begins
    static bool IsStillDue(); // the player can do what the present group asks for, and has not done it yet

    // ---- Set by the template "story/Tutorial" ----

    Ref<Object> OnOffContainer; // all that is shown
    Ref<Camera> NimueCamera; // shows the guide
    Ref<Camera> TutorUICamera; // shows the banner and the clips
    Ref<Object> NimueObject, NimueObjectRight; // the guide at the left and at the right
    Ref<Object> NimueSpeechContainer, NimueSpeechRightContainer, IntroSpeechContainer;
    Ref<Label> NimueSpeech_Label, NimueSpeechRight_Label, IntroSpeech_Label;
    Ref<Object> IntroSpeechBackPane; // darkens the screen while nothing is highlighted
    Ref<Object> nextTouch; // goes on when it is touched
    Ref<Object> TutorialClipContainer; // a child for each clip, and "BG"
    Ref<Label> BannerLabel;
    Ref<Object> fingerDefaultParent;
    Ref<Object> FingerAllContainer; // copied for each step
    Ref<Object> TutorialHeroCursor, TutorialDragCursor; // copied for units

    // ---- A step on the screen (TutorialScript.cpp) ----

    Row<TutorialData> currentData; // waits for the next frame; null: none
    const Row<TutorialData>& ShownStep() const { return shown; }
    Ref<Object> oldFingerContainer;
    ScreenCaptureInfo screenInfo;
    bool bNimueHided = false;

    void OnNext();
    void OnElsewhere(); // the player touches something else than what the step asks for
    void ApplyTutorial(const std::string& group, int id); // for developers; 0 begins the group
    void SetTutorial(const Row<TutorialData>& step) { currentData = step; }
    void InvokeNimueHide();
    void onFrame() override;

    // ---- The finger and its box (TutorialFinger.cpp) ----

    void RestoreTutorialStats(const TutorialData& step);
    std::string CopyTutorialStats() const; // what the table needs to show the finger as it is now
    void UpdateFingerPos(const ScreenCaptureInfo& info);
    void MoveFingerRoundToObject(Object& parent);
    void FixFingerRoundSize(const Widget& widget);
    Object* CreateFingerInst();
    static std::string BuildPath(const Object& object); // "UI Root/Bottom/Heroes/"
    Object* ParsePath(const std::string& path);

    // ---- What a step does (TutorialBehaviours.cpp) ----

    static bool HasBehavior(const std::string& behavior, const std::string& value); // true for no name, too
    static bool IsDanger(const TutorialData& step); // see DangerGuide
    void DoBehavior(const std::string& behavior, const std::string& value);
    void OpenClip(const std::string& name);
    void MarkUnit(Object& unit) const;
    void ShowDrag(Object& hero, Vector3 to, bool isAttack) const;
    // A box around everybody, then a touch on the foe, or there if there is none. This hero can also go alone.
    void ShowBox(Object& hero, Vector3 to, Object* foe) const;
    void AwaitOrderFor(PlayerController& hero); // a drag of another one is not enough
    void AlsoShow(Object& button); // a touch on it is an answer, too
    void StandAside() const; // after the marks: the words about a danger must not cover them

private:
    using Behavior = void (*)(TutorialScript& lesson, const std::string& name, const std::string& value);
    static const std::map<std::string_view, Behavior>& Behaviors();
    void PauseBattle(bool on);
    void MarkUnits(const std::string& name) const;
    void Destroy();

    static constexpr double readingTime = 0.3; // seconds: a sooner touch was meant for what stood there before
    static constexpr double glance = 1.4; // seconds until a touch beside her words ends them
    static inline bool isOrdered = false; // by a developer: the present group goes on whatever the player has done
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

    // TutorialDanger.cpp
    bool ShowsDanger() const;
    void TellDanger();
    void LetTouchesThrough();
    void FollowDrag(TutorialDragTarget& drag);
    bool LeadsOneByOne(UIBattleHUD& hud);
    void SpeakOfNext(const PlayerController& hero);
    bool AwaitsOrders();
    std::vector<Ref<PlayerController>> awaited; // all of them have to be sent
    bool isLeading = false; // the player drags somebody
    void Withdraw();
    Object* AnswerUnder() const; // the finger
    bool PressBeside();
    bool IsOnWords() const; // the finger
    Ref<Object> answer; // the finger is on it, and has not been lifted yet
    std::vector<Ref<Object>> alternatives; // to what the hand points at
    std::vector<Ref<Object>> rims; // around these

    void HideFinger();
    void PlaceFinger();
    void FollowListed();
    void FitBox(const Object& parent);
    Object* Target() const;
    void PlaceSpeech();
    TutorialFingerContainerScript* Finger() const;

    Row<TutorialData> shown; // the step on the screen
    Ref<Object> listed; // the finger shows this row of a list, and stands outside
    std::string listedPath; // of what `listed` is
    double hideGuideAt = 0; // in real time; 0: it stays
    Vector2 shownOn; // the size of the screen
    double shownAt = 0;
    double touchedAt = 0; // while it shows a drag
    double pressedAt = 0; // beside the answer; 0: the finger has been lifted
    int refusals = 0;
    int touches = 0; // of what the hand shows, since this step has come
    int returns = 0; // of the hand, since the player has reached something new
    bool isLastStep = false; // currentData ends its group
    bool hasPaused = false; // the battle
    bool isAside = false; // OnOffContainer is hidden for a while
    bool makesRoom = false; // all of the lesson is
    std::set<std::string> missingPaths; // already logged
};

} // namespace game
