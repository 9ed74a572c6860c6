// Handles the texts about dangers of a fight while they are on the screen. DangerGuide decides when they appear.
#include <algorithm>
#include <cmath>
#include <optional>
#include <utility>
#include <vector>

#include "client/battle/Battle.h"
#include "client/battle/Units.h"
#include "client/battle/dangers/FreedByHand.h"
#include "client/battle/orders/Post.h"
#include "client/battle/orders/StandingOrder.h"
#include "client/battle/units/LeftAlone.h"
#include "client/battle_ui/hud/FigureUnder.h"
#include "client/battle_ui/hud/SharedArea.h"
#include "client/battle_ui/hud/SkillButton.h"
#include "client/battle_ui/hud/UIBattleHUD.h"
#include "client/data/GameDataTable.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/StoredKeys.h"
#include "client/story/tutorial/DangerGuide.h"
#include "client/story/tutorial/DangerWords.h"
#include "client/story/tutorial/TutorialDragTarget.h"
#include "client/story/tutorial/TutorialScript.h"
#include "engine/base/Text.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/input/Input.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/Touches.h"
#include "engine/widgets/TweenPosition.h"
#include "engine/widgets/UIRoot.h"

namespace game {

bool TutorialScript::IsDanger(const TutorialData& step) { return equalsIgnoringCase(step.Behavior, "DANGER"); }
bool TutorialScript::ShowsDanger() const { return shown && IsDanger(*shown); }

void TutorialScript::TellDanger() {
    PauseBattle(true);
    if (shown) PlayerPrefsScript::SetInt(StoredKeys::Saw(shown->Condition), 1);
}

// Returns the button under the player's finger if the tutorial marks it with a hand or a frame, otherwise null.
Object* TutorialScript::AnswerUnder() const {
    const Object* touched = Touches::hovered();
    const auto isTouched = [&](const Ref<Object>& answer) {
        return touched && answer && answer->isActive() && touched->isBelow(*answer);
    };
    const auto other = std::ranges::find_if(alternatives, isTouched);
    const Ref<Object> target = Target();
    return other != alternatives.end() ? other->get() : isTouched(target) ? target.get() : nullptr;
}

// Presses the button at which the tutorial's hand points, if the player's finger has just missed it. Returns whether
// the button was pressed.
bool TutorialScript::PressBeside() {
    constexpr float beside = 24; // maximum distance from the button, in UI units
    const Ref<Object> target = Target();
    const Widget* widget = target && target->isActive() ? target->component<Widget>() : nullptr;
    const Object* touched = Touches::hovered();
    if (!widget || !target->component<Button>() || (touched && touched->above<Button>())) return false;
    const Rect around = Touches::screenRect(*widget).grown(beside * UIRoot::pixelsFor(*target));
    if (!around.contains(Input::pointer())) return false;
    PauseBattle(false);
    Touches::dropAll();
    target->send("OnClick");
    return true;
}

static TutorialDragTarget* shownDrag() {
    for (TutorialDragTarget& drag : componentsOf<TutorialDragTarget>())
        if (drag.object().isActive()) return &drag;
    return nullptr;
}
static TutorialDragTarget* shownBox() {
    TutorialDragTarget* drag = shownDrag();
    return drag && drag->HasBox() ? drag : nullptr;
}

void TutorialScript::AwaitOrderFor(PlayerController& hero) { awaited.emplace_back(hero); }

bool TutorialScript::AwaitsOrders() {
    // Maximum age of an order, in seconds of battle time. Battle time stands still while a text is shown.
    constexpr float justNow = 0.1f;
    std::erase_if(awaited,
                  [](auto& hero) { return !hero || hero->IsDead() || wasSentSince(*hero, battleTime() - justNow); });
    return !awaited.empty();
}

// Lets the player drag several heroes out of danger, one after the other. The fight stands still until all of them have
// an order, or until the player does something else. Returns false if the player's touch is no such drag.
bool TutorialScript::LeadsOneByOne(UIBattleHUD& hud) {
    TutorialDragTarget* drag = shownDrag();
    if (awaited.empty() || !drag || !shown) return false;
    if (hud.bPickDragMode() || (isLeading && Input::pointerIsDown())) {
        isLeading = true;
        drag->Repeat(); // hides the hand while the player drags
        return true;
    }
    if (!std::exchange(isLeading, false)) return false;
    pressedAt = touchedAt = 0;
    if (hud.HasGroup()) return true; // the player has chosen several heroes with a box, and now has to send them
    const size_t before = awaited.size();
    if (!AwaitsOrders() || awaited.size() == before) return OnNext(), true;
    const auto danger = Danger::Read(shown->BehaviorValue);
    const auto help = danger ? danger->Help(*awaited.front()) : std::nullopt;
    if (!help || !help->hero) return OnNext(), true;
    drag->SetDestroy();
    ShowDrag(*help->hero, help->to, false);
    SpeakOfNext(*awaited.front());
    return true;
}

// Shows the text for the next hero. Heroes who have their order lose their marks: that shows the player that the order
// counts, though nobody moves while the fight stands still.
void TutorialScript::SpeakOfNext(const PlayerController& hero) {
    for (Object& mark : objectsWithTag("TutorialObject"))
        if (const PlayerController* unit = unitOf(mark.parent());
            unit && std::ranges::find(awaited, unit, &Ref<PlayerController>::get) == awaited.end())
            mark.destroy();
    const auto* rows = GameDataTable::Instance().GetTutorialData().find(shown->Condition);
    if (!rows) return;
    auto step = make<TutorialData>(*shown);
    step->Description_Nimue = dangerWords(rows->front()->Description_Nimue, {"", localized(hero.characterInfo->NAME)});
    shown = step;
    ShowGuide(*step);
    shownOn = {}; // makes onFrame() place the text again, since the buttons that were hidden during the drag are back
}

static constexpr int maxMisses = 3; // the text ends after this many touches that don't follow its advice

// Called in each frame while the hand shows a drag. Ends the step when the player has given the order. After a touch
// without an order, the hand shows the drag again.
void TutorialScript::FollowDrag(TutorialDragTarget& drag) {
    const UIBattleHUD* hud = UIBattleHUD::Current();
    if (drag.IsAnswered() && !AwaitsOrders()) return OnNext();
    if (Input::pointerWentDown() && realTime() - shownAt > readingTime) touchedAt = realTime();
    // In the frame in which the finger is lifted, the battle's screen may not have handled the touch yet.
    const bool isDown = Input::pointerIsDown() || Input::pointerWentUp();
    if (touchedAt <= shownAt || isDown) return;
    touchedAt = 0;
    if (hud && hud->HasGroup()) return; // the player has drawn the box, and still has to touch the enemy
    if (++refusals >= maxMisses) OnNext();
    else drag.Repeat();
}

// Ends the text, since the player was about to press something else, and repeats it later.
void TutorialScript::Withdraw() {
    if (auto* guide = findAny<DangerGuide>()) guide->TellLater(shown->Condition);
    GiveUp();
}

// Called in each frame. Decides what touches do while a text about a danger or a step with the TouchType "through" is
// shown. That depends on what the player touches:
//     what the text advises     is done, and the text ends
//     a skill to be saved       is not cast, but the text ends
//     another button or unit    reacts as usual, and the text ends
//     the ground                is ignored until the player has had time to read the text
// A long press doesn't end the text, since the player is reading or thinking.
void TutorialScript::LetTouchesThrough() {
    Widget* cover = nextTouch ? nextTouch->component<Widget>() : nullptr;
    if (!cover) return;
    constexpr double quickGlance = 0.7; // seconds after which a touch on the text itself ends it
    constexpr double onItsWay = 0.45; // seconds; earlier touches were not meant for the text
    const bool passesTouches = shown && shown->TouchType == "through", isDanger = ShowsDanger(),
               isEarly = realTime() - shownAt <= (isDanger ? onItsWay : readingTime);
    cover->touchable = !passesTouches && !isDanger;
    if (TutorialDragTarget* drag = shownDrag(); drag && !nextTouch->isShown())
        return realTime() - shownAt > glance ? FollowDrag(*drag) : void();
    if (!nextTouch->isActive() || !(passesTouches || isDanger)) return;
    if (answer && Touches::isPressed(*answer)) return; // the player holds a skill's button to read what it does
    if (std::exchange(answer, nullptr) && Input::pointerWentUp()) {
        PauseBattle(false);
        return OnNext();
    }
    UIBattleHUD* hud = UIBattleHUD::Current();
    const bool isAboutAuto = hud && hud->autoSkillButton && hud->autoSkillButton.get() == Target();
    const auto leave = [&] { isAboutAuto ? Withdraw() : OnNext(); };
    if (hud && hud->HasSentOut(shownAt)) return leave();
    if (hud && LeadsOneByOne(*hud)) return;
    const PlayerController* touched = hud ? unitOf(hud->PickObject()) : nullptr;
    const auto* freed = touched ? touched->object().component<FreedByHand>() : nullptr;
    if ((hud && hud->bPickDragMode()) || (freed && freed->WasJustTouched())) return leave();
    if (pressedAt > 0 && !Input::pointerIsDown()) {
        constexpr double held = 0.6; // seconds after which a held button shows what its skill does
        if (realTime() - std::exchange(pressedAt, 0) < held) return leave();
    }
    const bool isOnWidget = Touches::isOverWidget();
    if (TutorialDragTarget* box = shownBox(); box && !isOnWidget) return FollowDrag(*box);
    if (!Input::pointerWentDown() || (hud && hud->pauseButton && Touches::isPointerOver(hud->pauseButton->object())))
        return;
    if (passesTouches && !isOnWidget && hud && hud->HasGroup())
        return leave(); // the touch is an order for the chosen heroes
    if (Object* under = AnswerUnder()) {
        if (passesTouches) return void(answer = under);
        Touches::dropAll();
        if (!isEarly) pressedAt = realTime();
        return;
    }
    if (passesTouches && PressBeside()) return OnNext();
    const bool isOnGround = !isOnWidget && !touched;
    if (isDanger && isOnGround && realTime() - shownAt <= (IsOnWords() ? quickGlance : glance)) return;
    if (isAboutAuto && !isOnWidget) return ++refusals < maxMisses ? void(restartTweens(*oldFingerContainer)) : OnNext();
    if (!isEarly) return void(pressedAt = realTime());
    if (!isOnWidget) return;
    if (isDanger) Withdraw();
    else Touches::dropAll();
}

// Returns the areas of the screen that the text must not cover, for example marked units and both ends of a drag.
// `pixels` is the size of a UI unit.
static std::vector<Rect> areasToKeepFree(const TutorialData& step, float pixels) {
    const Camera* camera = Camera::main();
    std::vector<Rect> things;
    if (!camera) return things;
    const auto around = [&](Vector3 place, float half) {
        const Vector3 at = camera->worldToScreen(place);
        return Rect{at.x - half * pixels, at.y - half * pixels, 2 * half * pixels, 2 * half * pixels};
    };
    const auto add = [&](const PlayerController* unit) {
        if (!unit) return;
        const float height = unit->RealHPBarHeight() * unit->transform().scale().y;
        const Vector3 head = camera->worldToScreen(unit->transform().position() + Vector3::up() * height);
        things.push_back(Rect{head.x - 60 * pixels, head.y - 10 * pixels, 120 * pixels, 100 * pixels});
        things.push_back(figureRect(*camera, *unit));
    };
    for (const Object& mark : objectsWithTag("TutorialObject")) add(unitOf(mark.parent()));
    for (const LeftAlone& sleeper : componentsOf<LeftAlone>()) add(unitOf(&sleeper.object()));
    for (const TutorialDragTarget& drag : componentsOf<TutorialDragTarget>())
        if (drag.HasBox()) {
            eachUnit(names::Player, [&](const PlayerController& hero) { add(&hero); });
            if (const auto box = drag.ShownBox()) {
                const Vector2 begin = drag.BeginOf(*box);
                things.push_back({begin.x - 50 * pixels, begin.y - 50 * pixels, 100 * pixels, 100 * pixels});
            }
        } else if (drag.object().isActive())
            for (const Vector3 end : {drag.sourcePos + Vector3::up() * 0.6f, drag.targetPos})
                things.push_back(around(end, 50));
    const auto danger = Danger::Read(step.BehaviorValue);
    if (danger && danger->IsAtPost())
        for (const Post& post : componentsOf<Post>())
            things.push_back(around(post.Foot(), 50).around(around(post.Top(), 50)));
    return things;
}

static bool coversSkills(const Rect& figure) {
    constexpr float much = 0.3f; // a button counts as covered if more than this share of its area is covered
    for (const SkillButton& plate : componentsOf<SkillButton>())
        for (auto& button : plate.subButtons) {
            const Widget* area = button && button->isActive() ? button->component<Widget>() : nullptr;
            const Rect box = area ? Touches::screenRect(*area) : Rect();
            if (sharedArea(figure, box) > much * box.width * box.height) return true;
        }
    return false;
}

namespace {
struct SpeechBox {
    float x = 0; // from the middle of the screen to the middle of the box
    float width = 0, height = 0;
    float covers = 0;
};
} // namespace
static constexpr float speechMargin = 50, aboveSpeech = 10;

// Returns a place for the text at the top of the screen, where it covers as little as possible of `things`. The text
// gets three lines only if two lines would cover too much.
static std::optional<SpeechBox> boxFor(Label& words, const std::vector<Rect>& things, float side, float pixels,
                                       float top) {
    constexpr float usual = 150, // first tried distance to the side of the screen's middle, in UI units
        step = 20, // UI units between two tried places
        pause = 90, // UI units that stay free for the pause button
        slight = 2000; // covered area that doesn't matter, in square UI units
    const Vector2 screen = UIRoot::sizeFor(words.object());
    std::optional<SpeechBox> best;
    for (const float width : {660.0f, 560.0f, 460.0f}) {
        words.width = static_cast<int>(width - speechMargin);
        const float text = words.contentSize().y;
        if (best && best->covers <= slight * pixels * pixels && text > 2.5f * static_cast<float>(words.size)) continue;
        const float height = std::max(112.0f, text + speechMargin), y = screen.y - top - height,
                    room = (screen.x - width) / 2;
        const auto consider = [&](float x) {
            if (x < 2 * aboveSpeech - room || x > room - pause) return;
            const Rect box{(screen.x / 2 + x - width / 2) * pixels, y * pixels, width * pixels, height * pixels};
            float covers = 0;
            for (const Rect& thing : things) covers += sharedArea(box, thing);
            if (!best || covers < best->covers) best = {x, width, height, covers};
        };
        for (float far = 0; far < screen.x; far += step)
            for (const float way : {-far, far}) consider(side * (usual + way));
    }
    return best;
}

// Keeps the fight visible while a danger is explained. The guide stands at the edge of the screen, or is hidden if
// something important would be covered. The text gets a free place at the top.
void TutorialScript::StandAside() const {
    // The guide's scale (`size`), distance from the middle of the scene (`edge`), and share of the screen's width.
    constexpr float size = 0.8f, edge = 1.32f, figureShare = 0.16f;
    const bool isRight = shown && shown->NimueType == "RIGHT";
    Object* guide = (isRight ? NimueObjectRight : NimueObject).get();
    Object* speech = (isRight ? NimueSpeechRightContainer : NimueSpeechContainer).get();
    if (!ShowsDanger() || !guide || !speech) return;
    const float side = isRight ? 1 : -1;
    guide->transform().setLocalScale(Vector3::one() * size);
    for (auto* way : guide->all<TweenPosition>()) way->to.x = side * edge;
    const Object* text = speech->find("Text");
    auto* words = text ? text->component<Label>() : nullptr;
    auto* plate = speech->component<Sprite>();
    const float pixels = UIRoot::pixelsFor(*speech);
    if (!words || !plate || pixels <= 0) return;
    words->size = 26;
    const std::vector<Rect> things = areasToKeepFree(*shown, pixels);
    constexpr float bossPanel = 112; // height in UI units
    const UIBattleHUD* hud = UIBattleHUD::Current();
    const float top = hud && hud->IsTopTaken() ? bossPanel : aboveSpeech;
    const auto box = boxFor(*words, things, side, pixels, top);
    if (!box) return;
    const Vector2 screen = UIRoot::sizeFor(*speech) * pixels;
    const float taken = figureShare * screen.x;
    const Rect figure{isRight ? screen.x - taken : 0, 0, taken, screen.y - box->height * pixels};
    const float maxShare = shownBox() ? 0 : 0.1f; // share of each area in `things` that the guide may cover
    constexpr float headTop = 190; // UI units from the top of the screen to the guide's head
    const bool isOverWords = top + box->height > headTop &&
                             side * box->x + box->width / 2 > UIRoot::sizeFor(*speech).x * (0.5f - figureShare);
    const bool isInTheWay = isOverWords || coversSkills(figure) || std::ranges::any_of(things, [&](auto& thing) {
                                return sharedArea(figure, thing) > maxShare * thing.width * thing.height;
                            });
    guide->show(!isInTheWay);
    words->width = static_cast<int>(box->width - speechMargin);
    plate->width = static_cast<int>(box->width);
    plate->height = static_cast<int>(box->height);
    speech->transform().setLocalPosition({box->x, (UIRoot::sizeFor(*speech).y - box->height) / 2 - top, 0});
    setShown(Ref<Object>(speech->find("Name")), false); // the player knows the guide's name by now
    if (Object* tip = speech->find("Tip")) { // the tip of the speech bubble points towards the guide
        const float beside = side * 400 - box->x, end = box->width / 2 - 80;
        tip->show(!isInTheWay && std::abs(beside) <= end + 100);
        tip->transform().setLocalPosition({std::clamp(beside, -end, end), -box->height / 2 - 3, 0});
        tip->transform().setLocalRotation({});
    }
    const Ref<Object> hint = nextTouch ? nextTouch->find("Hint") : nullptr;
    setShown(hint, shown->TouchType != "through"); // "Touch to go on": not needed if a hand shows what to touch
}

} // namespace game
