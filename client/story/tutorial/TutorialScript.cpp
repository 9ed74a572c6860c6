#include "client/story/tutorial/TutorialScript.h"

#include <algorithm>
#include <ranges>
#include <utility>

#include "client/battle/Battle.h"
#include "client/battle_ui/hud/UIBattleHUD.h"
#include "client/data/GameDataTable.h"
#include "client/lobby/Greetings.h"
#include "client/model/PlayerSession.h"
#include "client/model/Tutorial.h"
#include "client/model/UserDataManager.h"
#include "client/presentation/UtilScene.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/StoredKeys.h"
#include "client/ui/QuitQuestion.h"
#include "engine/base/Text.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/input/Input.h"
#include "engine/motion/Animator.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Touches.h"
#include "engine/widgets/Tween.h"
#include "engine/widgets/UIRoot.h"

namespace game {

// If a tutorial has shown nothing for this time, it no longer blocks anything. It goes on when its event comes, unless
// another tutorial has begun by then.
static constexpr double patience = 4; // seconds
// If the player doesn't do what a banner or a mark in the battle asks for, the tutorial ends after these seconds.
static constexpr double maxOrderTime = 25;
// Touches that a step doesn't ask for are refusals. After this many of them in one step, the tutorial ends.
static constexpr int maxRefusals = 4;
static int reached = 0; // index of the furthest step so far; StepBack() returns to earlier steps
static double lastAsked = -patience; // real time at which a step has last asked the player for something

// Events that report that the player has done what a tutorial is for. From then on, the condition of that tutorial is
// false, but its last texts are still shown.
static constexpr std::string_view deeds[] = {"EVENT_SUMMON_HERO_BACK", "EVENT_HERO_INV_ENHACE_COMPLETE",
                                             "EVENT_ITEM_INV_EQUIP"};

// ---- The present group ----

bool TutorialScript::IsForgotten() { return realTime() - lastAsked > patience; }

bool TutorialScript::IsInTutorials() {
    const UserDataManager* player = UserDataManager::Instance.get();
    return !Tutorial::bNoTutorial && player && !player->bTutorialEnd;
}

bool TutorialScript::IsPlayingTutorial() {
    return !Tutorial::bNoTutorial && !currentTutorials.empty() && !IsForgotten();
}

void TutorialScript::ResetTutorial() {
    currentTutorials.clear();
    tutorial_offset = reached = 0;
    isOrdered = false;
}

static bool waitsFor(const Rows<TutorialData>& group, int step, const std::string& event) {
    const auto index = static_cast<size_t>(step);
    return index < group.size() && equalsIgnoringCase(group[index]->TriggerEvent, event);
}

// Begins the first group that waits for this event and whose condition holds. Units send an event with every attack, so
// the quick comparison of names comes first.
void TutorialScript::Begin(const std::string& event) {
    for (auto& [key, rows] : GameDataTable::Instance().GetTutorialData()) {
        if (!waitsFor(rows, 0, event)) continue;
        if (!UserDataManager::Instance || !UtilFunctions::GetUIRoot()) return;
        if (!MayBegin(key)) continue;
        currentTutorials = rows;
        tutorial_offset = reached = 0;
        isOrdered = false;
        return;
    }
}

// Returns the index of the step that waits for this event, or else of the next step. After StepBack(), the event can
// belong to a later step, which the player has reached before.
static int stepAfter(const std::string& event) {
    const auto& steps = TutorialScript::currentTutorials;
    for (int step = TutorialScript::tutorial_offset; step <= reached; step++)
        if (waitsFor(steps, step, event)) return step;
    return TutorialScript::tutorial_offset;
}

// The result screen of a battle is no fight: the player can open other screens from it, as in the town.
bool TutorialScript::IsInFight() { return Battle::Current() && !Battle::Current()->LEVEL_ENDED(); }

// Ends the tutorial if the player has made it pointless, for example by selling the sword that he should wear. That can
// only happen outside battles.
void TutorialScript::EndIfPointless(const std::string& event) {
    if (currentTutorials.empty() || IsInFight()) return;
    const int step = stepAfter(event), taken = step + waitsFor(currentTutorials, step, event);
    const auto isDeed = [](auto& row) { return std::ranges::count(deeds, upper(row->TriggerEvent)) > 0; };
    if (std::ranges::any_of(currentTutorials | std::views::take(taken), isDeed) || IsStillDue()) return;
    const Object* there = findObject("Tutorial");
    if (auto* overlay = there ? there->component<TutorialScript>() : nullptr) overlay->GiveUp();
    else ResetTutorial();
}

bool TutorialScript::Awaits(const std::string& event) {
    if (Tutorial::bNoTutorial || !Lessons::areOn) return false;
    if (!currentTutorials.empty()) return waitsFor(currentTutorials, tutorial_offset, event);
    return std::ranges::any_of(GameDataTable::Instance().GetTutorialData(),
                               [&](auto& group) { return waitsFor(group.second, 0, event) && MayBegin(group.first); });
}

bool TutorialScript::WillAskForSkill() {
    if (Tutorial::bNoTutorial || !Lessons::areOn) return false;
    const auto isOnSkill = [](auto& step) { return step->ScreenData.find("/SkillPanel/") != std::string::npos; };
    return std::ranges::any_of(currentTutorials | std::views::drop(tutorial_offset), isOnSkill);
}

void TutorialScript::DoTutorial(const std::string& event) {
    if (Tutorial::bNoTutorial || !Lessons::areOn) return;
    EndIfPointless(event);
    if (currentTutorials.empty() || (IsForgotten() && !waitsFor(currentTutorials, tutorial_offset, event)))
        Begin(event);
    if (currentTutorials.empty()) return;
    if (static_cast<size_t>(tutorial_offset) >= currentTutorials.size()) return ResetTutorial();
    const int step = stepAfter(event);
    if (!waitsFor(currentTutorials, step, event)) return;
    tutorial_offset = step;
    TutorialScript* overlay = Overlay();
    if (!overlay) return ResetTutorial();
    // OnNext() does nothing if StepBack() has already chosen a step, so that choice is dropped.
    if (!overlay->isLastStep) overlay->currentData = nullptr;
    overlay->OnNext();
}

void TutorialScript::Play(const Rows<TutorialData>& steps) {
    ResetTutorial();
    currentTutorials = steps;
    if (TutorialScript* overlay = Overlay()) overlay->OnNext();
    else ResetTutorial();
}

TutorialScript* TutorialScript::Overlay() {
    if (Object* there = findObject("Tutorial")) return there->component<TutorialScript>();
    const Object* source = loadTemplate("story/Tutorial");
    if (!source) return nullptr;
    const Vector3 place = Battle::Current() ? Vector3{-51, 0, 0} : Vector3{0.01384735f, -0.002738953f, 0};
    Object& overlay = clone(*source, place);
    overlay.setName("Tutorial");
    overlay.show();
    return overlay.component<TutorialScript>();
}

void TutorialScript::ForceStopArenaTutorial() {
    const Object* there = findObject("Tutorial");
    auto* overlay = there ? there->component<TutorialScript>() : nullptr;
    if (!overlay) return;
    overlay->DoBehavior("DESTROY", "");
    ResetTutorial();
    PlayerPrefsScript::SetInt("FORCE_STOP_ARENA_TUTORIAL", 1);
}

void TutorialScript::ApplyTutorial(const std::string& group, int id) {
    const auto* rows = GameDataTable::Instance().GetTutorialData().find(group);
    if (!rows || rows->empty()) return;
    currentTutorials = *rows;
    tutorial_offset = reached = 0;
    isOrdered = true;
    lastAsked = realTime();
    if (id == 0) {
        Tutorial::bNoTutorial = false;
        return DoTutorial(rows->front()->TriggerEvent);
    }
    const auto step = std::ranges::find_if(*rows, [&](auto& row) { return row->ID == id; });
    tutorial_offset = static_cast<int>(step - rows->begin());
}

bool TutorialScript::IsOnScreen() {
    const Object* there = findObject("Tutorial");
    const auto* overlay = there ? there->component<TutorialScript>() : nullptr;
    return overlay && overlay->OnOffContainer && overlay->OnOffContainer->isShown();
}

// ---- The next step ----

void TutorialScript::OnNext() {
    if (currentData) return;
    refusals = 0;
    if (static_cast<size_t>(tutorial_offset) < currentTutorials.size()) {
        lastAsked = realTime();
        currentData = currentTutorials[static_cast<size_t>(tutorial_offset)];
        isLastStep = static_cast<size_t>(tutorial_offset) + 1 == currentTutorials.size();
        if (isLastStep) ResetTutorial(); // ends the group now, so that the last step no longer blocks map and chat
    } else if (currentTutorials.empty()) {
        setShown(OnOffContainer, false);
        setShown(NimueCamera, false);
        HideFinger();
        shown = nullptr;
    }
}

// Whether the next step has to wait until the player has finished what he is doing in the fight: his next touch must
// not close a text that he hasn't seen. Texts about dangers don't wait: DangerGuide has chosen a free moment for them,
// and since the fight stands still from then on, waiting might never end.
bool TutorialScript::WaitsForHand() const {
    const UIBattleHUD* hud = IsInFight() && !IsDanger(*currentData) ? UIBattleHUD::Current() : nullptr;
    const bool holds = equalsIgnoringCase(currentData->Behavior, "DO_TUTORIAL_BATTLE");
    return hud && hud->IsSteered() && (holds || !equalsIgnoringCase(currentData->TouchType, "zone"));
}

void TutorialScript::RealSetTutorial() {
    const Row<TutorialData> step = shown = currentData;
    lastAsked = shownAt = realTime();
    isAside = false;
    answer = nullptr;
    pressedAt = 0;
    touches = 0;
    setShown(OnOffContainer, true);
    ShowGuide(*step);
    RestoreTutorialStats(*step);
    setShown(BannerLabel, !step->Description_Banner.empty());
    if (!step->Description_Banner.empty()) {
        setText(BannerLabel, step->BANNER());
        setShown(TutorUICamera, true);
    }
    setShown(nextTouch, !equalsIgnoringCase(step->TouchType, "zone"));
    // For the last step of a group, OnNext() has already reset tutorial_offset.
    if (!isLastStep && ++tutorial_offset > reached) {
        reached = tutorial_offset;
        stepsBack = 0;
    }
    DoBehavior(step->Behavior, step->BehaviorValue);
    currentData = nullptr;
    if (step->AutoNext) OnNext();
}

// Whether the player has touched the text itself. Such a touch closes the text sooner than a touch beside it.
static bool isTextTouched = false;
bool TutorialScript::IsOnWords() const {
    const Ref<Object> all[] = {NimueSpeechContainer, NimueSpeechRightContainer, IntroSpeechContainer};
    return std::ranges::any_of(all, [](auto& words) {
        return words && words->isActive() && Touches::isPointerOver(*words);
    });
}

bool TutorialScript::HasToWait() {
    const UIBattleHUD* hud = UIBattleHUD::Current();
    return QuitQuestion::IsOpen() || (hud && (hud->bPauseMenu || hud->skillCard));
}

void TutorialScript::onFrame() {
    // If the player leaves the battle, ends the tutorial's pause: the loading screen fades only while game time runs.
    if (hasPaused && findObject("Loading_PageDoor")) ReleaseBattle();
    const bool hasToWait = HasToWait();
    if (std::exchange(isWaiting, hasToWait) != hasToWait) {
        for (Camera* camera : object().allBelow<Camera>(Hidden::Include)) camera->setEnabled(!hasToWait);
        for (auto& rim : rims) setShown(rim, !hasToWait);
        setShown(oldFingerContainer, !hasToWait);
    }
    if (hasToWait) {
        shownAt += realFrameTime(); // the time while the step is hidden doesn't count as reading time
        return;
    }
    if (currentData && WaitsForHand()) lastAsked = realTime();
    else if (currentData) RealSetTutorial();
    if (hideGuideAt > 0 && realTime() >= hideGuideAt) InvokeNimueHide();
    if (const Vector2 screen = UIRoot::sizeFor(object()); std::exchange(shownOn, screen) != screen) StandAside();
    PlaceFinger();
    PlaceSpeech();
    setShown(IntroSpeechBackPane, !screenInfo.bShowRoundedBox && !ShowsDanger());
    SetAside();
    // Closing the pause menu also ends the tutorial's pause, so the battle is paused again.
    if (hasPaused && Battle::Current() && !Battle::Current()->bPause) PauseBattle(true);
    if (auto* next = nextTouch ? nextTouch->component<Button>() : nullptr) {
        const double seenFor = realTime() - shownAt;
        next->setEnabled(seenFor > glance);
        if (!next->isEnabled() && Input::pointerWentDown())
            isTextTouched = !ShowsDanger() && !Touches::isHasty() && IsOnWords();
        if (seenFor > readingTime && std::exchange(isTextTouched, false) && nextTouch->isActive()) OnNext();
        const bool hasHand = ShowsDanger() && shown->TouchType == "through";
        if (Object* hint = nextTouch->find("Hint")) hint->show(next->isEnabled() && !hasHand);
    }
    CountTouches();
    LetTouchesThrough();
    const bool isOrder = objectWithTag("TutorialObject") || IsBannerAlone();
    const bool mayWait = ShowsDanger() && !Battle::IsAutoMode(); // the Auto mode must go on without the player
    if (isOrder && !mayWait && realTime() - shownAt > maxOrderTime) {
        // The next fight shows the text again.
        if (ShowsDanger()) PlayerPrefsScript::SetInt(StoredKeys::Saw(shown->Condition), 0);
        return GiveUp();
    }
    if (!IsAsking() || !Input::wentDown(Key::Back)) return;
    Input::use(Key::Back);
    if (nextTouch && nextTouch->isActive()) OnNext();
    else OnElsewhere();
}

// Whether the step asks the player for something that he can do now.
bool TutorialScript::IsAsking() const {
    if (nextTouch && nextTouch->isShown()) return OnOffContainer && (OnOffContainer->isShown() || isAside);
    return CanBePressed() || objectWithTag("TutorialObject") || IsBannerAlone();
}

// Whether the step has only a banner: no hand, no box.
bool TutorialScript::IsBannerAlone() const {
    return shown && !shown->Description_Banner.empty() && shown->ScreenData.empty();
}

// Whether the present step asks for the target of a skill, but the player has cancelled that skill.
bool TutorialScript::IsSkillCancelled() const {
    const UIBattleHUD* hud = IsInFight() ? UIBattleHUD::Current() : nullptr;
    return hud && !hud->CurrentSkillObject() && shown && !currentData &&
           equalsIgnoringCase(shown->TriggerEvent, "EVENT_BATTLE_SKILL_BUTTON");
}

// Hides the step while the player can't press the button at which the hand points, for example because a message covers
// the button. Shows the step again afterwards.
void TutorialScript::SetAside() {
    if (IsSkillCancelled()) return StepBack();
    // Seconds until the step is hidden: after a touch, the next screen needs a moment to open. But if a message covers
    // the button, the guide disappears at once.
    const bool isCovered = Target() && Target()->isActive();
    const double moment = isCovered ? 0 : 0.5;
    if (IsAsking()) {
        lastAsked = realTime();
        if (std::exchange(isAside, false)) setShown(OnOffContainer, true);
        return;
    }
    if (OnOffContainer && OnOffContainer->isShown() && realTime() - lastAsked >= moment) {
        OnOffContainer->hide();
        isAside = true;
    }
    if (!IsForgotten() || !shown) return;
    if (HoldsBattle()) return GiveUp(); // otherwise the battle would never go on
    if (isCovered) return;
    if (currentTutorials.empty()) OnNext(); // the shown step is the last one, and ends together with its screen
    else if (frameNumber() % 20 == 0) StepBack();
}

void TutorialScript::OnElsewhere() {
    if (++refusals < maxRefusals) {
        if (oldFingerContainer) restartTweens(*oldFingerContainer);
        return;
    }
    if (shown && !IsInFight()) NoteRefusal(shown->Condition);
    GiveUp();
}

// Ends the tutorial. It can begin again with its first event, unless the player has refused it.
void TutorialScript::GiveUp() {
    ResetTutorial();
    currentData = nullptr;
    ReleaseBattle();
    DoBehavior("DESTROY", "");
}

// ---- The guide ----

static std::vector<Tween*> tweensOf(const Ref<Object>& part) {
    return part ? part->all<Tween>() : std::vector<Tween*>();
}

static void showPart(const Ref<Object>& part) {
    setShown(part, true);
    for (Tween* tween : tweensOf(part)) tween->PlayForward();
}

void TutorialScript::ShowGuide(const TutorialData& step) {
    if (step.Description_Nimue.empty()) return HideGuide();
    const bool isRight = step.NimueType == "RIGHT", isLeft = step.NimueType == "LEFT";
    for (auto& [part, on] :
         {std::pair(NimueObject, isLeft), std::pair(NimueSpeechContainer, isLeft), std::pair(NimueObjectRight, isRight),
          std::pair(NimueSpeechRightContainer, isRight), std::pair(IntroSpeechContainer, !isLeft && !isRight)})
        if (on) showPart(part);
        else setShown(part, false);
    const Ref<Object>& guide = isRight ? NimueObjectRight : NimueObject;
    if (auto* figure = guide && (isLeft || isRight) ? guide->below<Animator>() : nullptr)
        figure->play(isLeft && !step.Description_Hand.empty() ? Name("Present") : Name("Talk"));
    setText(isLeft ? NimueSpeech_Label : isRight ? NimueSpeechRight_Label : IntroSpeech_Label, step.NIMUE_TALK());
    StandAside();
    setShown(NimueCamera, true);
    hideGuideAt = 0;
    bNimueHided = false;
}

void TutorialScript::HideGuide() {
    const bool isIntro = IntroSpeechContainer && IntroSpeechContainer->isShown();
    if (!NimueCamera || !NimueCamera->object().isShown() || isIntro) return InvokeNimueHide();
    bNimueHided = false;
    hideGuideAt = 0;
    for (auto& part : {NimueSpeechContainer, NimueSpeechRightContainer, NimueObject, NimueObjectRight})
        for (Tween* tween : tweensOf(part)) {
            tween->PlayReverse();
            hideGuideAt = realTime() + tween->duration;
        }
    if (hideGuideAt == 0) InvokeNimueHide();
}

void TutorialScript::InvokeNimueHide() {
    hideGuideAt = 0;
    setShown(NimueCamera, false);
    for (auto& part : {NimueSpeechContainer, NimueSpeechRightContainer, IntroSpeechContainer}) setShown(part, false);
    bNimueHided = true;
}

// ---- Questions and events from the rest of the game ----

static const bool isAnswering[] = {
    Tutorial::awaits.always([](std::string_view event) { return TutorialScript::Awaits(std::string(event)); }),
    Tutorial::notice.always([](std::string_view event) { TutorialScript::DoTutorial(std::string(event)); }),
    Tutorial::isPlaying.always(&TutorialScript::IsPlayingTutorial),
    Tutorial::isInTutorials.always(&TutorialScript::IsInTutorials),
    Tutorial::isAtStep.always([](std::string_view key) { return TutorialScript::CheckCondition(std::string(key)); }),
};

static const SessionState endsLesson([] {
    TutorialScript::ResetTutorial();
    lastAsked = -patience;
});

REGISTER(TutorialScript, Component) {
    FIELDS(OnOffContainer, NimueCamera, TutorUICamera, NimueObject, NimueObjectRight, NimueSpeechContainer,
           NimueSpeechRightContainer, IntroSpeechContainer, NimueSpeech_Label, NimueSpeechRight_Label,
           IntroSpeech_Label, IntroSpeechBackPane, nextTouch, TutorialClipContainer, BannerLabel, fingerDefaultParent,
           FingerAllContainer, TutorialHeroCursor, TutorialDragCursor);
    OPERATIONS(OnNext);
}

} // namespace game
